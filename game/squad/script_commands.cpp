/*
 * Lets a script bring a running game into a wanted state: it grants goods, changes one card of the
 * squad, shows a prize or checks the save. Each command gets the words that follow its own name
 * and answers with a text, which is empty when all went well and otherwise says what was expected.
 * The commands work on the live singletons, so giving goods and changing a card are refused until
 * there is a squad.
 */
#include "game/squad/script_commands.h"

#include "engine/base/enums.h"
#include "engine/base/text.h"
#include "engine/loop/loop.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/profile_history.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/progress/user_level.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/player_properties.h"
#include "game/store/energy_drinks.h"
#include "game/store/wallet.h"

namespace korvanta {

using Words = std::vector<std::string>;

static std::string Give(const Words& words) {
    const auto amount = words.size() == 2 ? ParseInteger(words[0]) : std::nullopt;
    if (!amount) return "it is: give 12 players";
    auto& user = UserDataManager::Instance();
    if (!user.UserDataTeamPlayers()) return "nobody plays yet: wait MainMenu";
    // One number serves as the change for every kind of goods; only the players' branch counts it
    // down.
    int left = static_cast<int>(*amount);
    if (words[1] == "skullies") ChangeSoftCurrency(*user.UserDataInfo(), left);
    else if (words[1] == "gems") ChangeHardCurrency(*user.UserDataInfo(), left);
    else if (words[1] == "drinks") ChangeEnergyDrinkAmount(*user.UserDataInfo(), left, true);
    else if (words[1] == "xp") AddXP(*user.UserDataInfo(), left);
    else if (words[1] == "cans") {
        // Each of the three sizes gets the full amount: "give 5 cans" adds 5 of size 0, 5 of size
        // 1 and 5 of size 2.
        for (int size = 0; size < 3; ++size) ChangeXPCan(*user.UserDataInfo(), size, left);
    } else if (words[1] == "players") {
        // Goes through the catalog in its order and adds the first cards that are COLLECTABLE and
        // not owned yet, so those marked NO_BOOSTER are passed over too. When fewer are left than
        // asked for, it adds those and still succeeds.
        for (const auto& player : PlayerPropertiesMasterList::Instance().Entries())
            if (left > 0 && player->collectableType == CollectableTypes::COLLECTABLE &&
                !user.UserDataTeamPlayers()->HasPlayer(player->Id)) {
                user.UserDataTeamPlayers()->AddPlayer(player->Id);
                --left;
            }
    } else return "there are players, skullies, gems, drinks, xp and cans";
    return "";
}

// Whoever loses the game now finds it again as it is.
static std::string IsSaved(const Words&) {
    const auto stored = ProfileSections::ReadFromLocal();
    const auto& live = UserDataManager::Instance().Sections();
    // Two incomplete sets of sections never count as the same game, so a missing save is reported
    // as well.
    const bool isSame = live.IsComplete() && stored.IsComplete() && ProfileHistory::IsSameGame(live, stored);
    return isSame ? "" : "the disk holds an older game";
}

// The gains of before fly to the top bar.
static std::string Fly(const Words&) {
    Post(EvnShowFlyingObjects(FlyingObjectTypes::UNSPECIFIED));
    return "";
}

// As if it had just been won: prize DIALOG_REWARD BOOSTER_PACK_GOLD, prize GENERIC SKULLIES 500
static std::string ShowPrize(const Words& words) {
    const auto from = words.empty() ? std::nullopt : EnumFromName<RewardType>(words[0]);
    const auto type = words.size() < 2 ? std::nullopt : EnumFromName<PrizeItemType>(words[1]);
    if (!from || !type) return "prize takes a source, a kind and an amount or id";
    // Without a third word the amount is 1: "prize DIALOG_REWARD BOOSTER_PACK_GOLD" adds one such
    // pack.
    const std::string amountOrId = words.size() > 2 ? words[2] : "1";
    // What reads as a number is an amount and is added with its source; anything else is taken for
    // an id and added without one.
    if (const auto amount = ParseInteger(amountOrId)) RewardsDataManager::Instance().AddReward(*type, static_cast<int>(*amount), *from);
    else RewardsDataManager::Instance().AddReward(*type, amountOrId);
    RewardsViewManager::Instance().ShowPrizeScreen(*from, *type, amountOrId, 0, 6);
    return "";
}

// To the highest level of his quality
static void Grow(PlayerDataProps& card) {
    auto& levels = PlayerLevelProgressMasterList::Instance();
    card.absLevel = levels.GetMaxAbsLevelForQuality(card.quality);
    // Uses the level set just above, so level and experience agree; the order of the two lines
    // matters.
    card.absXP = levels.GetRequiredAbsXPForLevel(card.quality, card.absLevel);
}

static std::string Change(const Words& words) {
    // A wrong count of words or a first word that is no number becomes 0, which the range check
    // below turns into the usage text.
    const std::int64_t number = words.size() == 2 ? ParseInteger(words[0]).value_or(0) : 0;
    const auto squad = UserDataManager::Instance().UserDataTeamPlayers();
    if (!squad) return "nobody plays yet: wait MainMenu";
    const auto& cards = squad->players;
    // Cards are counted from 1, so "player 3" means cards[2]. The comparison is made in 64 bits,
    // before any narrowing, so that a huge number cannot wrap round to a valid one.
    if (number < 1 || number > static_cast<std::int64_t>(cards.size())) return "it is: player 3 injured";
    PlayerDataProps& card = *cards[static_cast<std::size_t>(number - 1)];
    constexpr int kHours = 3 * 3600;
    // "fit" takes back the other states: stamina goes from the 0.1 of "tired" to 1, and injury,
    // suspension and workout are cleared. It leaves alone the level that "grown" has set.
    if (words[1] == "injured") card.SetInjury(1);
    else if (words[1] == "suspended") card.SetSuspension(kHours);
    else if (words[1] == "tired") card.UpdateStaminaValue(0.1f);
    else if (words[1] == "busy") card.SetWorkingOut(kHours);
    else if (words[1] == "fit") card.UpdateStaminaValue(1), card.ClearInjury(), card.ClearSuspension(), card.ClearWorkingOut();
    else if (words[1] == "grown") Grow(card);
    else return "he may be injured, suspended, tired, busy, fit or grown";
    return "";
}

void AddSquadScriptCommands() {
    AddScriptCommand("give", ScriptCommandKind::Once, Give);
    AddScriptCommand("saved", ScriptCommandKind::Once, IsSaved);
    AddScriptCommand("fly", ScriptCommandKind::Once, Fly);
    AddScriptCommand("prize", ScriptCommandKind::Once, ShowPrize);
    AddScriptCommand("player", ScriptCommandKind::Once, Change);
}

}   // namespace korvanta
