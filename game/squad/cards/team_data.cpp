/*
 * Answers questions about a line-up and brings in substitutes. The line-up is held twice, as cards
 * by slot in playerDatas and as ids in goalKeeper, players and alternatePlayers. Whoever moves
 * cards has to call ResetTeam afterwards, as ReplaceDisabledPlayers does, or the ids name the old
 * places.
 */
#include "game/squad/cards/team_data.h"

#include <algorithm>
#include <map>
#include <ranges>

#include "game/core/string_util.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/squad/cards/player_data_props.h"

namespace korvanta {

// A place may be empty: its card was sold.
static bool IsReady(const std::shared_ptr<PlayerDataProps>& card) { return card && card->IsReadyToUse(); }

std::shared_ptr<PlayerDataProps> TeamData::GetPlayerDataProps(std::string_view id) const {
    for (const auto& card : playerDatas)
        if (card && card->playerId == id) return card;
    return nullptr;
}

// Not const, because the first question copies the squad's captain into this line-up. A later
// change in the squad does not reach it; SetCaptain does.
bool TeamData::IsCaptain(std::string_view playerId) {
    if (captain.empty())
        if (const auto squad = UserDataManager::Instance().UserDataTeamPlayers()) captain = squad->captainId;
    return SameId(playerId, captain);
}

// Without any cards this is true, since there is nobody to fail, while HasEnoughReadyPlayers is
// then false.
bool TeamData::CanUseAllStartPlayers() const { return std::ranges::all_of(playerDatas | std::views::take(START_PLAYERS), IsReady); }

bool TeamData::HasEnoughReadyPlayers() const { return std::ranges::count_if(playerDatas, IsReady) >= START_PLAYERS; }

bool TeamData::IsSomeOneWorkingOut() const {
    return std::ranges::any_of(playerDatas, [](const auto& card) { return card && card->IsWorkingOut(); });
}

bool TeamData::HasReachedMaximumInjuredInTheMatch() const {
    if (playerDatas.empty()) return false;
    return std::ranges::count_if(playerDatas, [](const auto& card) { return card && card->IsInjured(); }) >=
           GameConstants::MaximumPlayersInjuredInMatch;
}

// Needs at least seven slots in playerDatas, empty ones included, as at() throws beyond the end.
bool TeamData::ReplaceDisabledPlayers() {
    using enum PlayerType;
    static const std::map<PlayerType, std::array<PlayerType, 4>> kLikeliest{
        {Gk, {Gk, Def, Mid, Fwd}}, {Def, {Def, Mid, Fwd, Gk}}, {Mid, {Mid, Fwd, Def, Gk}}, {Fwd, {Fwd, Mid, Def, Gk}}};
    std::vector<std::size_t> free;
    for (std::size_t slot = START_PLAYERS; slot < playerDatas.size(); ++slot) free.push_back(slot);
    // Swaps are only noted until each gap has its substitute, so a false leaves the line-up
    // untouched.
    std::vector<std::pair<std::size_t, std::size_t>> moves;

    for (std::size_t starter = 0; starter < START_PLAYERS; ++starter) {
        const auto& disabled = playerDatas.at(starter);
        if (IsReady(disabled)) continue;
        const auto choose = [&] {
            // An empty slot has no type to go by: slot 0 looks for a goalkeeper, the others for a
            // midfielder first.
            for (const PlayerType type : kLikeliest.at(disabled ? disabled->playerType : starter == 0 ? Gk : Mid))
                for (auto slot = free.begin(); slot != free.end(); ++slot)
                    if (IsReady(playerDatas[*slot]) && playerDatas[*slot]->playerType == type) return slot;
            return free.end();
        };
        const auto chosen = choose();
        if (chosen == free.end()) return false;
        moves.emplace_back(starter, *chosen);
        // Taken off the list, so that two starters cannot get the same substitute.
        free.erase(chosen);
    }
    for (const auto& [starter, substitute] : moves) std::swap(playerDatas[starter], playerDatas[substitute]);
    ResetTeam();
    return true;
}

void TeamData::ResetTeam() {
    const auto ids = [this](std::size_t from, std::size_t to) {
        std::vector<std::string> found;
        // An empty slot gives an empty id instead of being skipped; otherwise the ids behind it
        // would move up by one place.
        for (std::size_t slot = from; slot < to && slot < playerDatas.size(); ++slot)
            found.push_back(playerDatas[slot] ? playerDatas[slot]->playerId : std::string());
        return found;
    };
    // There must be at least one slot, or front() has nothing to return.
    goalKeeper = ids(0, 1).front();
    players = ids(1, START_PLAYERS);
    alternatePlayers = ids(START_PLAYERS, playerDatas.size());
}

}   // namespace korvanta
