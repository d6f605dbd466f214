#pragma once
#include "game/data/catalog/daily_rewards_entry.h"
#include "game/data/save/profile_records.h"
#include "game/data/save/record_codec.h"
#include "game/data/save/user_session_data.h"

// The records inside the profile: the codes of their fields. A field that changes its kind needs a new code.
namespace korvanta {

struct MatchResultListCodes {
    static constexpr std::uint8_t CodeUserGoals = 1, CodeRivalGoals = 2;
};
template <> struct SavedFields<MatchResult> {
    using Codes = MatchResultListCodes;
    static constexpr auto list = std::tuple(SavedField{Codes::CodeUserGoals, &MatchResult::userGoals},   //
                                            SavedField{Codes::CodeRivalGoals, &MatchResult::rivalGoals});
};

struct TournamentsProgressDataCodes {
    static constexpr std::uint8_t CodeTournamentId = 1, CodeLastMatchUnlocked = 2, CodeTournamentUnlocked = 3, CodeTournamentCompleted = 4,
                                  CodeCurrentDifficultyLevel = 5, CodeHighestDifficultyLevel = 6, CodeMatchResultList = 7;
};
template <> struct SavedFields<TournamentsProgressData> {
    using Codes = TournamentsProgressDataCodes;
    using Data = TournamentsProgressData;
    static constexpr auto list = std::tuple(SavedField{Codes::CodeTournamentId, &Data::tournamentId},   //
                                            SavedField{Codes::CodeLastMatchUnlocked, &Data::lastMatchUnlocked},
                                            SavedField{Codes::CodeTournamentUnlocked, &Data::tournamentUnlocked},
                                            SavedField{Codes::CodeTournamentCompleted, &Data::tournamentCompleted},
                                            SavedField{Codes::CodeCurrentDifficultyLevel, &Data::currentDifficultyLevel},
                                            SavedField{Codes::CodeHighestDifficultyLevel, &Data::highestDifficultyLevel},
                                            SavedField{Codes::CodeMatchResultList, &Data::matchResults});
};

struct MissionProgressDataCodes {
    static constexpr std::uint8_t CodeMissionType = 1, CodeMissionEntry = 2, CodeMissionPreviusProgress = 3, CodeMissionProgress = 4,
                                  CodeMissionCompletes = 5, CodeMissionClaimed = 6, CodeMissionRequired = 7;
};
template <> struct SavedFields<MissionProgressData> {
    using Codes = MissionProgressDataCodes;
    using Data = MissionProgressData;
    static constexpr auto list = std::tuple(
        SavedField{Codes::CodeMissionType, &Data::missionType},   //
        SavedField{Codes::CodeMissionEntry, &Data::entryId}, SavedField{Codes::CodeMissionPreviusProgress, &Data::previusProgress},
        SavedField{Codes::CodeMissionProgress, &Data::progress}, SavedField{Codes::CodeMissionCompletes, &Data::completed},
        SavedField{Codes::CodeMissionClaimed, &Data::claimed}, SavedField{Codes::CodeMissionRequired, &Data::progressRequired});
};

struct ScoutingItemCodes {
    static constexpr std::uint8_t CodePlayerId = 1, CodeAbsXP = 2;
};
template <> struct SavedFields<ScoutingItem> {
    using Codes = ScoutingItemCodes;
    static constexpr auto list = std::tuple(SavedField{Codes::CodePlayerId, &ScoutingItem::playerId},   //
                                            SavedField{Codes::CodeAbsXP, &ScoutingItem::absXP});
};

struct PackDailyGiftCodes {
    static constexpr std::uint8_t CodeDaysLeft = 1, CodeDailyAmount = 2, CodeLastGiftTime = 3;
};
template <> struct SavedFields<PackDailyGift> {
    using Codes = PackDailyGiftCodes;
    static constexpr auto list = std::tuple(SavedField{Codes::CodeDaysLeft, &PackDailyGift::daysLeft},   //
                                            SavedField{Codes::CodeDailyAmount, &PackDailyGift::dailyAmount},
                                            SavedField{Codes::CodeLastGiftTime, &PackDailyGift::lastGiftTime});
};

struct DailyRewardsEntryCodes {
    static constexpr std::uint8_t CodeCalendarId = 1, CodeRewardIndex = 2, CodeRewardType = 3, CodeAmount = 4, CodePrizeId = 5;
};
template <> struct SavedFields<DailyRewardsEntry> {
    using Codes = DailyRewardsEntryCodes;
    static constexpr auto list =
        std::tuple(SavedField{Codes::CodeCalendarId, &DailyRewardsEntry::calendarId},   //
                   SavedField{Codes::CodeRewardIndex, &DailyRewardsEntry::rewardIndex},
                   SavedField{Codes::CodeRewardType, &DailyRewardsEntry::rewardType},
                   SavedField{Codes::CodeAmount, &DailyRewardsEntry::amount}, SavedField{Codes::CodePrizeId, &DailyRewardsEntry::prizeId});
};

struct UserSessionDataCodes {
    static constexpr std::uint8_t CodeSessionNumber = 1, CodeLastSessionTicks = 2, CodeSessionsTimeAccum = 3, CodeLastCalendar = 4,
                                  CodeCurrentCalendar = 5, CodeCurrentRewardIndex = 6, CodeDailyRewardsEntryList = 7;
};
template <> struct SavedFields<UserSessionData> {
    using Codes = UserSessionDataCodes;
    using Data = UserSessionData;
    static constexpr auto list = std::tuple(
        SavedField{Codes::CodeSessionNumber, &Data::sessionNumber},   //
        SavedField{Codes::CodeLastSessionTicks, &Data::lastSessionTicks},
        SavedField{Codes::CodeSessionsTimeAccum, &Data::sessionsTimeAccum}, SavedField{Codes::CodeLastCalendar, &Data::lastCalendar},
        SavedField{Codes::CodeCurrentCalendar, &Data::currentCalendar},
        SavedField{Codes::CodeCurrentRewardIndex, &Data::currentRewardIndex}, SavedField{Codes::CodeDailyRewardsEntryList, &Data::rewards});
};

using MatchResultWriter = RecordWriter<MatchResult>;
using MatchResultReader = RecordReader<MatchResult>;
using MatchResultListWriter = ListWriter<MatchResult>;
using MatchResultListReader = ListReader<MatchResult>;
using TournamentsProgressDataWriter = RecordWriter<TournamentsProgressData>;
using TournamentsProgressDataReader = RecordReader<TournamentsProgressData>;
using TournamentsProgressDataListWriter = ListWriter<std::shared_ptr<TournamentsProgressData>>;
using TournamentsProgressDataListReader = ListReader<std::shared_ptr<TournamentsProgressData>>;
using MissionProgressDataWriter = RecordWriter<MissionProgressData>;
using MissionProgressDataReaders = RecordReader<MissionProgressData>;
using MissionProgressDataListWriter = ListWriter<std::shared_ptr<MissionProgressData>>;
using MissionProgressDataListReader = ListReader<std::shared_ptr<MissionProgressData>, AbsentList::ReadsAsEmpty>;
using ScoutingItemWriter = RecordWriter<ScoutingItem>;
using ScoutingItemReader = RecordReader<ScoutingItem>;
using ScoutingItemListWriter = ListWriter<ScoutingItem>;
using ScoutingItemListReader = ListReader<ScoutingItem>;
using PackDailyGiftWriter = RecordWriter<PackDailyGift>;
using PackDailyGiftReader = RecordReader<PackDailyGift>;
using PackDailyGiftListWriter = ListWriter<PackDailyGift>;
using PackDailyGiftListReader = ListReader<PackDailyGift>;
using DailyRewardsEntryWriter = RecordWriter<DailyRewardsEntry>;
using DailyRewardsEntryReader = RecordReader<DailyRewardsEntry>;
using DailyRewardsEntryListWriter = ListWriter<std::shared_ptr<DailyRewardsEntry>>;
using DailyRewardsEntryListReader = ListReader<std::shared_ptr<DailyRewardsEntry>>;
using UserSessionDataWriter = RecordWriter<UserSessionData>;
using UserSessionDataReader = RecordReader<UserSessionData>;

}   // namespace korvanta
