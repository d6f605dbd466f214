/*
 * Checks that what the player owns has reached the disk, once on command or steadily through a
 * watch object. Both ways read the stored sections back and compare them with the live ones. The
 * command compares the game as a whole, with health and event energies, while the watch compares
 * four totals a second after they last changed.
 */
#include "game/tools/scripts/saved_game.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/scene/scenes.h"
#include "engine/store/settings.h"
#include "game/data/login/profile_history.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/squad/cards/player_data_props.h"
#include "game/tools/scripts/subjects.h"

namespace korvanta {

// As it lies on the disk: what was only stored last, and not saved, is lost with the game.
static ProfileSections OnTheDisk() {
    using Manager = UserDataManager;
    // One unsaved key is enough to return sections without content, which the callers recognise by
    // IsComplete.
    for (const char* key :
         {Manager::USERDATA_INFO_BIN, Manager::USERDATA_TEAMPLAYERS_BIN, Manager::USERDATA_EMBLEM_BIN, Manager::USERDATA_TEAMKIT_BIN})
        if (!Settings::IsSaved(key)) return {};
    return ProfileSections::ReadFromLocal();
}

// Also who is well, and what an event's play has cost: that may have been paid for, though time would have changed it, too.
static std::string ExpectSaved() {
    const auto stored = OnTheDisk();
    const auto& live = UserDataManager::Instance().Sections();
    const auto health = [](const auto& card) { return std::pair(card->injuryType, card->stamina); };
    // IsComplete must come first, since the later parts follow pointers into the stored sections.
    // The cards are compared in order, so both lists need the same length and sequence.
    const bool isSame = stored.IsComplete() && ProfileHistory::IsSameGame(live, stored) &&
                        live.info->currentOpenedEventEnergies == stored.info->currentOpenedEventEnergies &&
                        std::ranges::equal(live.teamPlayers->players, stored.teamPlayers->players, {}, health, health);
    return isSame ? "" : "the disk holds an older game";
}

static std::string Watch() {
    Object& watch = Object::Create("SavedGameWatch");
    // Keeps the watch when the scene changes.
    Scenes::Keep(watch);
    watch.Add<SavedGameWatch>();
    return "";
}

void SavedGameWatch::OnFrame() {
    const auto worth = [](const ProfileSections& game) {
        return Worth{game.info->softCurrency, game.info->hardCurrency, game.info->absUserXP, game.teamPlayers->players.size()};
    };
    const auto& live = UserDataManager::Instance().Sections();
    if (!live.IsComplete()) return;
    // Each change starts the second anew: after changes at 0 and 0.8 seconds the disk is read at
    // 1.8.
    if (const Worth now = worth(live); now != last) {
        last = now;
        secondsLeft = 1;
        return;
    }
    // At or below zero the last change has been checked already, so the disk is read once per
    // change and not each frame.
    if (secondsLeft <= 0 || (secondsLeft -= Clock::UnscaledDelta()) > 0) return;
    const auto stored = OnTheDisk();
    const auto told = [](const Worth& w) {
        return Format("{0} coins, {1} gems, {2} experience, {3} cards", std::get<0>(w), std::get<1>(w), std::get<2>(w), std::get<3>(w));
    };
    if (!stored.IsComplete()) Log::Error("The game is not on the disk as it was last stored");
    else if (worth(stored) != last) Log::Error("The disk has {0}, the player {1}", told(worth(stored)), told(last));
}

void AddSavedGameCommand() {
    AddScriptCommand("saved", Once, [](const Words& words) {
        if (words == Words{"always"}) return Watch();
        return UserDataManager::Instance().UserDataTeamPlayers() ? ExpectSaved() : "nobody plays yet: wait MainMenu";
    });
}

}   // namespace korvanta
