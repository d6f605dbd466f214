/*
 * Turns the player's profile and squad into plain text, one line a thing, so that two states can
 * be compared without knowing the types behind them. TellAccount writes the text; TellDifference
 * and HasPaidForNothing split two such texts into lines again. They therefore depend on its
 * layout: a word or two, then the values with a space before each, and the two currencies at the
 * top.
 */
#include "tests/champion/account.h"

#include <algorithm>
#include <vector>

#include "engine/base/enums.h"
#include "engine/base/text.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/profile_records.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/squad/cards/player_data_props.h"

namespace korvanta {

std::string TellAccount() {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    const auto squad = UserDataManager::Instance().UserDataTeamPlayers();
    if (!profile || !squad) return "";
    std::string account;
    // Writes one line, with a space before each value: say("cup", 2, 1) adds "cup 2 1" and a line
    // break.
    const auto say = [&account](const char* what, const auto&... values) {
        account += what;
        ((account += " " + Format("{0}", values)), ...);
        account += '\n';
    };
    // Coins and gems have to stay the first two lines, in this order and with the amount last,
    // because HasPaidForNothing finds them by position.
    say("coins", profile->softCurrency), say("gems", profile->hardCurrency), say("drinks", profile->energyDrinks);
    say("experience", profile->absUserXP), say("map", profile->lastNodeMapCompleted), say("stars", profile->matchMissionsCompleted.size());
    say("cup", profile->currentTournamentPlayedIndex, profile->currentTournamentPlayedDifficulty);
    for (const auto& cup : profile->tournamentsProgress)   // the map tells which have been won at their easiest
        say(cup->tournamentId.c_str(), cup->lastMatchUnlocked, cup->matchResults.size(), std::max(cup->highestDifficultyLevel, 1));
    for (const int cans : profile->xpCans) say("cans", cans);
    say("album", profile->playersCards.size()), say("opened packs", profile->openedPacks.size());
    // The number after the packs joins the slots that are ready with the one still being unlocked:
    // ready bits 1 and active slot 2 give 1 | 4 = 5. It stays the same when the active slot
    // becomes ready.
    std::string packs;
    for (const auto type : profile->boosterPackSlots)   // but a lesson's, which gives it anew when it begins again
        if (type != BoosterPackType::Initial) packs += std::string(EnumName(type)) + " ";
    // Whether one has waited long enough is up to the clock.
    say("packs", packs, profile->slotsReadyToOpen | (profile->slotActive < 0 ? 0 : 1 << profile->slotActive));
    for (const auto& mission : profile->missionsData) say("mission", std::string(mission->entryId), mission->claimed ? "claimed" : "open");
    say("mission points", profile->missionGlobalProgress);
    say("event", std::string(profile->currentOpenedEvent), profile->currentOpenedEventPoints, profile->currentOpenedEventRewardClaimPending,
        profile->currentOpenedEventPlays, profile->currentOpenedEventLostCount);
    say("events won", profile->wonEvents.size());
    say("daily reward", profile->userSessionData->currentRewardIndex);
    for (const auto& playerId : profile->workingOutSlots) say("trains", std::string(playerId));
    say("scouted", profile->scoutingOutItems.size());
    say("name", std::string(profile->teamName));
    // Two equal cards give two equal lines, so a card that is lost or doubled shows in their
    // number.
    for (const auto& card : squad->players) say("card", card->playerId, static_cast<int>(card->quality), card->absXP);
    say("team", Join(std::vector<std::string>(squad->teamPlayerIds.begin(), squad->teamPlayerIds.end()), " "));
    return account;
}

// Compares how often each line occurs and ignores the order. If a card stands twice in before and
// once in after, 1 < 2 holds for both copies, and "was card ...; " is written twice; the other
// direction adds nothing.
std::string TellDifference(const std::string& before, const std::string& after) {
    const auto lines = Split(before, "\n"), others = Split(after, "\n");
    std::string difference;
    const auto tell = [&difference](const auto& these, const auto& those, const char* sign) {
        for (const auto& line : these)
            if (std::ranges::count(those, line) < std::ranges::count(these, line)) difference += sign + std::string(line) + "; ";
    };
    tell(lines, others, "was ");
    tell(others, lines, "is ");
    return difference;
}

// The first two lines are what the club pays with.
bool HasPaidForNothing(const std::string& before, const std::string& after) {
    const auto lines = Split(before, "\n"), others = Split(after, "\n");
    // An empty account, from before the profile was read, has too few lines to compare. Otherwise
    // everything below the currencies has to be unchanged: coins falling from 100 to 40 count as
    // paid for nothing, but not if a card line has come with it.
    if (lines.size() < 2 || !std::ranges::equal(lines.begin() + 2, lines.end(), others.begin() + 2, others.end())) return false;
    const auto amount = [](const std::string& line) { return ParseInteger(Split(line, " ").back()).value_or(0); };
    return amount(others[0]) < amount(lines[0]) || amount(others[1]) < amount(lines[1]);
}

}   // namespace korvanta
