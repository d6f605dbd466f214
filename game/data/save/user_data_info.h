#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/ref.h"
#include "game/app/vocabulary.h"
#include "game/data/save/bit_shift_storage.h"
#include "game/data/save/profile_records.h"
#include "game/data/save/profile_section.h"
#include "game/data/save/user_session_data.h"
#include "game/match/vocabulary.h"
#include "game/store/vocabulary.h"

namespace korvanta {

class UserDataOld;

// The player's profile but for crest, kit and squad: level, currencies, packs, cups, missions, unlocks. Everybody reads
// and changes the fields in place; whoever changes them asks the user-data manager to save. Times are ticks of the game clock.
class UserDataInfo : public ProfileSection, public Tracked {
public:
    static constexpr int TEAM_SIZE = 10, FIELD_PLAYERS_AMOUNT = 6, START_PLAYERS_AMOUNT = 7, ALTERNATE_PLAYERS_AMOUNT = 3;
    static constexpr int MAX_BOOSTER_PACK_SLOTS = 4, MAX_WORKING_OUT_SLOTS = 3, MAX_XP_CANS = 3, MINI_GAME_DIFFICULTIES = 6;
    static constexpr const char* DEFAULT_TEAM_NAME = "Your Team";

    // The table of user levels must be loaded: a new player starts with all energy drinks of level 1.
    UserDataInfo(std::int64_t userId, std::string_view socialId = {}, std::string_view socName = {});
    static std::shared_ptr<UserDataInfo> ConvertFromUserDataLegacy(const UserDataOld& userDataOld);

    bool SaveToLocal();                                     // false when nothing was written
    static std::shared_ptr<UserDataInfo> ReadFromLocal();   // none when missing; throws when damaged
    // What came from disk or server, brought within what the game can show and play: lengths, levels, indexes.
    void MendLimits();

    bool HasSocialId() const { return !userSocId.empty(); }
    bool CompareSocialPlatform(std::string_view socialId, SocialPlatformType platform) const {
        return userSocId == socialId && platform == socialPlatformType;
    }

    // Currencies may fall below zero: callers check first.
    void ChangeSoftCurrency(int change, bool delayFlyingObjects = false);
    void ChangeHardCurrency(int change, bool delayFlyingObjects = false);
    void ChangeSoftAndHardCurrency(int softCurrencyChange, int hardCurrencyChange, bool delayFlyingObjects = false);
    void ResetCash() { ChangeSoftAndHardCurrency(-softCurrency, -hardCurrency); }

    // Experience and level
    void AddXP(int xpAmount);   // one level at most
    float GetRelativeXP() const;
    float GetAbsoluteXP() const { return static_cast<float>(absUserXP); }
    float GetReqRelativeXPForLevelUp() const;
    float GetReqRelativeXPForPreviousLevelUp() const;   // from level 2 on
    float GetXpPercentage() const;                      // 0 to 1
    void CheckLevelCap();
    void ResetLevel() { userLevel = 1, absUserXP = 0; }
    void AddXpToLevelUp();   // for developers
    void CheckNewChallenge();
    int GetEnergyMaxForLevelUp() const;

    int GetXpCanAmount(int index) const;
    void ChangeXPCan(int index, int change);

    // Packs that wait to be opened. Of those behind an opened one only the packs move up: whoever opens it moves the rest.
    void SetBoosterPackSlotActive(int slotIndex, std::int64_t dateTimeTicks, std::int64_t openTimeInTicks);
    void ResetBoosterPackSlotActive() { slotActive = -1, slotActiveStartTime = 0; }
    void AddSlotReadyToOpen(int slotIndex) { slotsReadyToOpen |= Bit(slotIndex); }
    bool IsSlotReadyToOpen(int slotIndex) const { return (slotsReadyToOpen & Bit(slotIndex)) != 0; }
    void RemoveSlotReadyToOpen(int slotIndex) { slotsReadyToOpen ^= Bit(slotIndex); }   // flips it: only for one that is ready
    void OnOpenSlot(int slotIndex);
    bool AreAllSlotsOccupied() const { return boosterPackSlots.size() >= MAX_BOOSTER_PACK_SLOTS; }
    int GetLastOccupiedSlotIndex() const { return static_cast<int>(boosterPackSlots.size()) - 1; }
    void ResetAllBoosterPackSlots();

    // The album
    bool HasCard(std::string_view playerId) const;
    void AddAllCards();      // for developers
    void RemoveAllCards();   // for developers

    // Cups
    bool IsPlayingATournament() const { return currentTournamentPlayedIndex != -1; }
    void SetCurrentTournament(int tournamentIndex, int difficultyLevel);
    void LeaveCurrentTournament();
    void SetLastTournamentUnlocked();

    // Missions
    void AddMissionPoint(int amount);
    bool HasDailyMissions() const { return HasMission(MissionType::DAILY_MISSION); }
    bool HasChallenge() const { return HasMission(MissionType::CHALLENGE); }
    void TryDeleteDailyMission(int index);   // never one of the last three
    static void SaveDailyMissionsAndChallengesProgress();
    std::shared_ptr<MissionProgressData> GetMissionProgressData(std::string_view id) const;
    bool IsChallengeCompleted(std::string_view id) const;
    bool WasOneTimeRewardClaimed(std::string_view matchId) const;
    void AddOneTimeRewardAsClaimed(std::string_view matchId) { oneTimeRewardsClaimed.emplace_back(matchId); }

    // Energy drinks come back one by one while there are fewer than the level allows.
    void ChangeEnergyDrinkAmount(int change, bool dispatchEvent, bool delayFlyingObjects = false);
    void ResetEnergyDrinks() { ChangeEnergyDrinkAmount(-energyDrinks, true); }
    int GetEnergyDrinksRest() const;                     // missing to the maximum
    double GetEnergyDrinkChargeRemainingTime();          // seconds; starts the timer when none runs
    bool CheckEnergyDrinksCharge(bool dispatchEvent);    // once a second
    void CheckEnergyDrinksAtStart(bool dispatchEvent);   // for the time the game was away

    // The shop's timed offer, shown until it is bought, and what a bought one pays each day.
    void LoadCurrentPackOffer();
    bool IsPackAcquired(PackOfferType packOfferType) const { return (packsAcquired & Bit(static_cast<int>(packOfferType))) != 0; }
    void AddPackAcquired(PackOfferType packOfferType);
    void RemovePackAdquired(PackOfferType packOfferType);   // for developers
    void RemoveAllPacksAdquired();                          // for developers
    int CheckAcquiredDailyGifts();                          // the gems paid

    // Who
    std::int64_t userId;
    SavedText userName = "Your Name";
    SavedText userSocId;   // from the sign-in; empty without one
    SavedText teamName;
    SocialPlatformType socialPlatformType = SocialPlatformType::None;
    bool isNewUser = false;   // saved, and read by nobody: UserDataManager::isANewUser is the live one

    std::int32_t userLevel = 1;                        // from 1
    std::int32_t absUserXP = 0;                        // since level 1
    std::int32_t softCurrency = 0, hardCurrency = 0;   // skullies and gems
    std::int32_t trophies = 0, stars = 0;
    std::int32_t energyDrinks = 0;             // a reward may lift them above the maximum
    std::int64_t lastEnergyDrinksCharge = 0;   // when the running recharge began; -1 when none runs
    SavedList<std::int32_t> xpCans;            // by size
    bool isCheater = false;

    SavedList<BoosterPackType> boosterPackSlots;
    std::int32_t slotActive = -1;        // its pack is being unlocked; -1 for none
    std::int32_t slotsReadyToOpen = 0;   // one bit a slot
    std::int64_t slotActiveStartTime = 0;

    SavedList<std::string> playersCards;   // ids in the album

    SavedList<std::shared_ptr<TournamentsProgressData>> tournamentsProgress;
    std::int32_t currentTournamentPlayedIndex = 0;   // into the list above; -1 for none
    std::int32_t currentTournamentPlayedDifficulty = 0;
    std::int32_t lastTournamentPlayedIndex = -1;
    SavedText lastTournamentUnlocked;
    SavedList<std::string> oneTimeRewardsClaimed;   // match ids
    bool showCupFixture = false;

    BitShiftStorage playerShirtPatterns, gkShirtPatterns, balls;
    std::int32_t selectedBallId = 1;
    BitShiftStorage labelEmblems, shapeEmblems, decorationEmblems, patternEmblems;

    std::int64_t serverSaveTime = 0, saveTime = 0;   // carried along

    PackOfferType currentPackOffer = PackOfferType::NONE;
    std::int64_t currentPackOfferStartTime = 0;
    std::int32_t packsAcquired = 0;   // one bit an offer
    SavedList<PackDailyGift> packsDailyGifts;

    std::int64_t missionAssignTimestamp = 0;
    std::int32_t missionGlobalProgress = 0;   // 0 to 100
    SavedList<std::shared_ptr<MissionProgressData>> missionsData;
    SavedList<std::string> matchMissionsCompleted, challengesCompleted;

    SavedList<std::int32_t> kickToTargetsHighScore = std::vector<std::int32_t>(MINI_GAME_DIFFICULTIES);
    SavedList<std::int32_t> kickBallsHighScore = std::vector<std::int32_t>(MINI_GAME_DIFFICULTIES);

    SavedList<SavedText> workingOutSlots =
        std::vector<SavedText>(MAX_WORKING_OUT_SLOTS, SavedText::Absent());   // who trains; empty when free

    std::int64_t scoutingLastRefreshTicks = 0, scoutingLastRollFreeTicks = 0, scoutingLastRollForAdsTicks = 0;
    SavedList<ScoutingItem> scoutingPrizes;
    SavedList<std::int32_t> scoutingOutItems;   // taken ones, by index

    SavedText currentOpenedEvent = SavedText::Absent();
    std::int32_t currentOpenedEventPlays = 0, currentOpenedEventWonCount = 0, currentOpenedEventLostCount = 0;
    bool currentOpenedEventRewardClaimPending = false;
    std::int32_t currentOpenedEventStepCount = 1, currentOpenedEventPoints = 0, currentOpenedEventPointsLastShown = 0;
    std::int32_t currentOpenedEventStep = 0, currentOpenedEventEnergies = 0;
    bool currentOpenedEventIsRecoveringEnergy = false;
    std::int64_t currentOpenedEventEnergyRecoverTime = 0;
    std::int64_t eventAnnouncementLastDayShown = 0;
    SavedList<std::string> playedEvents, wonEvents;
    SavedList<std::int32_t> currentOpentEventClaimedRewards;   // spelled so in stored profiles

    InputType preferredInputType = InputType::Swipes;
    bool gameplayTutorialDone = false, uiTutorialDone = false;
    bool boughtHardCurrency = false, firstItemBoughtWithHardCurrency = false;
    SavedList<std::string> teamsPlayedAgainst;
    std::shared_ptr<UserSessionData> userSessionData = std::make_shared<UserSessionData>();
    std::int32_t lastNodeMapCompleted = -2;   // -1 for none; -2 until an older profile's cups are converted to the map
    bool enableAllEmblemParts = false;

private:
    static std::int32_t Bit(int number) { return static_cast<std::int32_t>(std::uint32_t{1} << (static_cast<unsigned>(number) & 31)); }
    bool HasMission(MissionType type) const;
};

}   // namespace korvanta
