/*
 * Judges the club's cards by one measure, Strength, and proposes what to do next: a change in the
 * team, a player to train, or a plan for growth. The answers are ids and can sizes, which the
 * caller has to carry out. Squad and wallet are read afresh in each call, so an answer holds only
 * until either changes.
 */
#include "tests/champion/squad_sense.h"

#include <algorithm>
#include <memory>

#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/players/player_props.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/development/sacrifice.h"
#include "game/store/wallet.h"

namespace korvanta {

using Card = std::shared_ptr<PlayerDataProps>;

// The first seven ids of the team are those who play, and the first of them stands in goal.
constexpr std::size_t kPlaying = 7;

static bool KeepsGoal(const Card& card) { return card->playerType == PlayerType::Gk; }

// As his page shows it
static float Strength(const Card& card) {
    // A keeper counts by his goalkeeping alone, a field player by the plain mean of six skills.
    // The two figures measure different things, which is why FindBetterPlayer compares keepers
    // only with keepers.
    const PlayerProps props(card);
    if (KeepsGoal(card)) return props.GetGoalKeeperSkillNorm();
    return (props.GetSpeedN() + props.GetShootForceN() + props.GetShootPrecisionN() + props.GetDribblingSkillN() +
            props.GetDefenseSkillN() + props.GetPhysicSkillN()) /
           6;
}

static std::vector<Card> Playing() {
    std::vector<Card> cards;
    for (std::size_t i = 0; i < kPlaying; ++i) cards.push_back(Squad().GetPlayerData(Squad().teamPlayerIds[i]));
    return cards;
}

static std::vector<Card> Others() {
    std::vector<Card> cards;
    for (const auto& card : Squad().players)
        if (Squad().IsOnlyReservePlayer(card->playerId)) cards.push_back(card);
    return cards;
}

float GetTeamStrength() {
    float sum = 0;
    for (const auto& card : Playing()) sum += Strength(card) / kPlaying;
    return sum;
}

std::optional<std::pair<std::string, std::string>> FindBetterPlayer() {
    // Who is not ready is worth 0: he never comes in, and on the field he gives way to nearly
    // anybody who is ready.
    const auto worth = [](const Card& card) { return card->IsReadyToUse() ? Strength(card) : 0; };
    // The bar starts above zero so that near equals are not swapped, and rises with each better
    // pair. A gain of 0.02 is replaced by a later one of 0.05, while an equal one leaves the first
    // standing.
    float gain = 0.005f;
    std::optional<std::pair<std::string, std::string>> change;
    const auto now = Playing();
    for (const auto& other : Squad().players)
        for (std::size_t i = 0; i < kPlaying; ++i)
            if (std::ranges::count(now, other) == 0 && KeepsGoal(other) == (i == 0) && worth(other) - worth(now[i]) > gain) {
                gain = worth(other) - worth(now[i]);
                change = {other->playerId, now[i]->playerId};
            }
    return change;
}

// The weakest of the team who can still learn goes first. Only when none of the seven can does the
// search turn to the reserves, and there it takes the strongest.
std::string FindStudent() {
    Card student;
    for (const auto& card : Playing())
        if (!card->HasReachedMaxLevel() && card->IsReadyToUse() && (!student || Strength(card) < Strength(student))) student = card;
    if (student) return student->playerId;
    for (const auto& card : Others())
        if (!card->HasReachedMaxLevel() && card->IsReadyToUse() && (!student || Strength(card) > Strength(student))) student = card;
    return student ? student->playerId : "";
}

// As much as there is room for, as he can learn and as the club can pay.
static GrowthPlan FillPlaces(const PlayerDataProps& target, const std::vector<Card>& spare) {
    constexpr std::size_t kPlaces = 4;
    GrowthPlan plan{target.playerId, {}, {}};
    Sacrifice sacrifice;
    // Whether he is maxed is asked of what is already chosen, the price of what would be chosen.
    // So the last addition may carry him past the top, but nothing follows it.
    const auto fits = [&](const Sacrifice& more) {
        return plan.helpers.size() + plan.cans.size() < kPlaces && !GetUpgradeResult(target, sacrifice).willBeMaxed &&
               GetUpgradeResult(target, more).price <= Profile().softCurrency;
    };
    // Largest cans first. The break leaves only the inner loop, so when a large can costs too much
    // the smaller sizes still get their turn. The size is signed, or the loop could not end below
    // 0.
    for (int size = static_cast<int>(sacrifice.cans.size()) - 1; size >= 0; --size)
        for (int left = GetXpCanAmount(Profile(), size); left > 0; --left) {
            Sacrifice more = sacrifice;
            ++more.cans[static_cast<std::size_t>(size)];
            if (!fits(more)) break;
            sacrifice = more;
            plan.cans.push_back(size);
        }
    for (const auto& card : spare) {
        Sacrifice more = sacrifice;
        more.cards.push_back(card);
        // The spare cards come weakest first, and the first that does not fit ends the search.
        if (!fits(more)) break;
        sacrifice = more;
        plan.helpers.push_back(card->playerId);
    }
    return plan;
}

std::optional<GrowthPlan> FindGrowth() {
    constexpr std::size_t kKept = 6;   // for days on which others are tired
    auto others = Others();
    std::erase_if(others, [](const Card& card) { return KeepsGoal(card) || !card->IsReadyToUse(); });
    // Weakest first, which the choice of helpers and the cut further down both rely on. A stable
    // sort keeps equals in squad order.
    std::ranges::stable_sort(others, {}, Strength);
    auto playing = Playing();
    std::ranges::stable_sort(playing, {}, Strength);
    const int coins = Profile().softCurrency;
    // Who has learned all he can evolves, as soon as there are enough like him.
    for (const auto& card : playing) {
        const auto places = static_cast<std::size_t>(GetEvolutionSlots(card->quality));
        if (!card->HasReachedMaxLevel() || places == 0 || coins < GetEvolutionPrice(card->quality)) continue;
        GrowthPlan plan{card->playerId, {}, {}};
        // Takes the weakest matching cards up to the number of places. A list that stays short is
        // dropped, since evolving needs all places filled.
        for (const auto& other : others)
            if (plan.helpers.size() < places && HelpsToEvolve(*card, *other)) plan.helpers.push_back(other->playerId);
        if (plan.helpers.size() == places) return plan;
    }
    // Cans and the weakest of many help the weakest of the team. Who could once help somebody to evolve stays.
    std::erase_if(others, [](const Card& card) { return card->HasReachedMaxLevel(); });
    // Cuts the six strongest off the end: of 10 cards the 4 weakest may be given away, of 5 none.
    // It comes after the search for evolutions, which may draw on all of them.
    others.resize(others.size() - std::min(others.size(), kKept));
    // An empty plan, for somebody who is tired, maxed or too expensive, passes the turn to the
    // next weakest.
    for (const auto& card : playing)
        if (auto plan = card->IsReadyToUse() ? FillPlaces(*card, others) : GrowthPlan(); !plan.helpers.empty() || !plan.cans.empty())
            return plan;
    return std::nullopt;
}

}   // namespace korvanta
