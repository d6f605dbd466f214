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

// The player's profile but for crest, kit and squad: level, currencies, packs, cups, missions, unlocks. It only stores. What
// a rule does with it stands in the room of that rule, as a function that takes the profile: paying in game/store/wallet.h.
// Whoever changes something asks the user-data manager to save. A new field needs its line in saved_fields.h. Times are
// ticks of the game clock.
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
    SavedList<std::string> openedPacks;   // paid for and opened, and not yet given: their contents, the oldest first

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
    SavedList<DeviceMark> deviceMarks;   // kept by ProfileHistory
};

}   // namespace korvanta
