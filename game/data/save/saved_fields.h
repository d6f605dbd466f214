#pragma once
#include "game/data/catalog/daily_rewards_entry.h"
#include "game/data/save/profile_records.h"
#include "game/data/save/record_codec.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/data/save/user_session_data.h"

// What is saved of the profile: one line a field, with the code that names it on disk, in the order in which it is written.
// A new field takes a code that none before it had; so does one that changes its kind. It begins empty and is LeftOutWhenEmpty:
// else each device would take a club that lacks it for played on, and keep its own.
namespace korvanta {

// clang-format off
// --- the profile and the records inside it ---

template <> struct SavedFields<UserDataInfo> {
    using U = UserDataInfo;
    static constexpr auto Empty = AbsentList::ReadsAsEmpty;
    // Old games wrote 41, 44, 78 and 81: never use them again.
    static constexpr auto list = std::tuple(
        SavedField{1, &U::userId},
        SavedField{2, &U::userName},
        SavedField{3, &U::userSocId},
        SavedField{4, &U::teamName},
        SavedField{5, &U::socialPlatformType},
        SavedField{6, &U::isNewUser},
        SavedField{7, &U::userLevel},
        SavedField{8, &U::absUserXP},
        SavedField{9, &U::softCurrency},
        SavedField{10, &U::hardCurrency},
        SavedField{11, &U::trophies},
        SavedField{12, &U::stars},
        SavedField{13, &U::energyDrinks},
        SavedField{14, &U::lastEnergyDrinksCharge},
        SavedField{15, &U::xpCans},
        SavedField{16, &U::isCheater},
        SavedField{17, &U::boosterPackSlots, AbsentList::WrittenAsEmpty},
        SavedField{18, &U::slotActive},
        SavedField{19, &U::slotsReadyToOpen},
        SavedField{20, &U::slotActiveStartTime},
        SavedField{21, &U::playersCards, Empty},
        SavedField{22, &U::tournamentsProgress},
        SavedField{23, &U::currentTournamentPlayedIndex},
        SavedField{24, &U::currentTournamentPlayedDifficulty},
        SavedField{25, &U::lastTournamentPlayedIndex},
        SavedField{26, &U::lastTournamentUnlocked},
        SavedField{27, &U::oneTimeRewardsClaimed, Empty},
        SavedField{28, &U::showCupFixture},
        SavedField{29, &U::playerShirtPatterns},
        SavedField{30, &U::gkShirtPatterns},
        SavedField{31, &U::balls},
        SavedField{32, &U::selectedBallId},
        SavedField{33, &U::labelEmblems},
        SavedField{34, &U::shapeEmblems},
        SavedField{35, &U::decorationEmblems},
        SavedField{36, &U::patternEmblems},
        SavedField{76, &U::serverSaveTime},
        SavedField{77, &U::saveTime},
        SavedField{37, &U::currentPackOffer},
        SavedField{38, &U::currentPackOfferStartTime},
        SavedField{39, &U::packsAcquired},
        SavedField{40, &U::packsDailyGifts},
        SavedField{42, &U::missionAssignTimestamp},
        SavedField{43, &U::missionGlobalProgress},
        SavedField{45, &U::kickToTargetsHighScore},
        SavedField{46, &U::kickBallsHighScore},
        SavedField{47, &U::workingOutSlots},
        SavedField{48, &U::scoutingLastRefreshTicks},
        SavedField{49, &U::scoutingLastRollFreeTicks},
        SavedField{80, &U::scoutingLastRollForAdsTicks},
        SavedField{50, &U::scoutingPrizes},
        SavedField{51, &U::scoutingOutItems},
        SavedField{52, &U::currentOpenedEvent},
        SavedField{53, &U::currentOpenedEventPlays},
        SavedField{54, &U::currentOpenedEventWonCount},
        SavedField{55, &U::currentOpenedEventLostCount},
        SavedField{56, &U::currentOpenedEventRewardClaimPending},
        SavedField{57, &U::currentOpenedEventStepCount},
        SavedField{58, &U::currentOpenedEventPoints},
        SavedField{59, &U::currentOpenedEventPointsLastShown},
        SavedField{60, &U::currentOpenedEventStep},
        SavedField{61, &U::currentOpenedEventEnergies},
        SavedField{62, &U::currentOpenedEventIsRecoveringEnergy},
        SavedField{63, &U::currentOpenedEventEnergyRecoverTime},
        SavedField{64, &U::eventAnnouncementLastDayShown},
        SavedField{65, &U::playedEvents, Empty},
        SavedField{66, &U::wonEvents, Empty},
        SavedField{67, &U::currentOpentEventClaimedRewards},
        SavedField{68, &U::preferredInputType},
        SavedField{69, &U::gameplayTutorialDone},
        SavedField{70, &U::uiTutorialDone},
        SavedField{71, &U::boughtHardCurrency},
        SavedField{72, &U::firstItemBoughtWithHardCurrency},
        SavedField{73, &U::teamsPlayedAgainst, Empty},
        SavedField{74, &U::userSessionData},
        SavedField{75, &U::enableAllEmblemParts},
        SavedField{79, &U::lastNodeMapCompleted},
        SavedField{82, &U::missionsData, Empty},
        SavedField{83, &U::matchMissionsCompleted, Empty},
        SavedField{84, &U::challengesCompleted, Empty},
        SavedField{85, &U::deviceMarks, AbsentList::LeftOutWhenEmpty},
        SavedField{86, &U::openedPacks, AbsentList::LeftOutWhenEmpty});
};

template <> struct SavedFields<MatchResult> {
    static constexpr auto list = std::tuple(
        SavedField{1, &MatchResult::userGoals},
        SavedField{2, &MatchResult::rivalGoals});
};

template <> struct SavedFields<TournamentsProgressData> {
    using T = TournamentsProgressData;
    static constexpr auto list = std::tuple(
        SavedField{1, &T::tournamentId},
        SavedField{2, &T::lastMatchUnlocked},
        SavedField{3, &T::tournamentUnlocked},
        SavedField{4, &T::tournamentCompleted},
        SavedField{5, &T::currentDifficultyLevel},
        SavedField{6, &T::highestDifficultyLevel},
        SavedField{7, &T::matchResults});
};

template <> struct SavedFields<MissionProgressData> {
    using M = MissionProgressData;
    static constexpr auto list = std::tuple(
        SavedField{1, &M::missionType},
        SavedField{2, &M::entryId},
        SavedField{3, &M::previusProgress},
        SavedField{4, &M::progress},
        SavedField{5, &M::completed},
        SavedField{6, &M::claimed},
        SavedField{7, &M::progressRequired});
};

template <> struct SavedFields<ScoutingItem> {
    static constexpr auto list = std::tuple(
        SavedField{1, &ScoutingItem::playerId},
        SavedField{2, &ScoutingItem::absXP});
};

template <> struct SavedFields<PackDailyGift> {
    using G = PackDailyGift;
    static constexpr auto list = std::tuple(
        SavedField{1, &G::daysLeft},
        SavedField{2, &G::dailyAmount},
        SavedField{3, &G::lastGiftTime});
};

template <> struct SavedFields<DeviceMark> {
    static constexpr auto list = std::tuple(
        SavedField{1, &DeviceMark::device},
        SavedField{2, &DeviceMark::played});
};

template <> struct SavedFields<DailyRewardsEntry> {
    using R = DailyRewardsEntry;
    static constexpr auto list = std::tuple(
        SavedField{1, &R::calendarId},
        SavedField{2, &R::rewardIndex},
        SavedField{3, &R::rewardType},
        SavedField{4, &R::amount},
        SavedField{5, &R::prizeId});
};

template <> struct SavedFields<UserSessionData> {
    using S = UserSessionData;
    static constexpr auto list = std::tuple(
        SavedField{1, &S::sessionNumber},
        SavedField{2, &S::lastSessionTicks},
        SavedField{3, &S::sessionsTimeAccum},
        SavedField{4, &S::lastCalendar},
        SavedField{5, &S::currentCalendar},
        SavedField{6, &S::currentRewardIndex},
        SavedField{7, &S::rewards});
};

// --- crest, kit and squad ---

template <> struct SavedFields<UserDataEmblem> {
    using E = UserDataEmblem;
    static constexpr auto list = std::tuple(
        SavedField{1, &E::userId},
        SavedField{2, &E::emblemId},
        SavedField{3, &E::emblemDataJson});
};

template <> struct SavedFields<UserDataTeamKit> {
    using K = UserDataTeamKit;
    static constexpr auto list = std::tuple(
        SavedField{1, &K::userId},
        SavedField{2, &K::shirtPattern},
        SavedField{3, &K::shirtColor1},
        SavedField{4, &K::shirtColor2},
        SavedField{5, &K::gkShirtPattern},
        SavedField{6, &K::gkShirtColor1},
        SavedField{7, &K::gkShirtColor2},
        SavedField{8, &K::shortColor},
        SavedField{9, &K::socksColor},
        SavedField{10, &K::gkShortColor},
        SavedField{11, &K::gkSocksColor},
        SavedField{12, &K::emblemAlignment});
};

template <> struct SavedFields<UserDataTeamPlayers> {
    using S = UserDataTeamPlayers;
    static constexpr auto list = std::tuple(
        SavedField{1, &S::userId},
        SavedField{2, &S::players},
        SavedField{3, &S::captainId},
        SavedField{4, &S::teamPlayerIds},
        SavedField{5, &S::defFormation},
        SavedField{6, &S::maxPlayerAbsXpByQuality});
};

// clang-format on

}   // namespace korvanta
