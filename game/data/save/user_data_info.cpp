#include "game/data/save/user_data_info.h"

#include <algorithm>

#include "engine/base/text.h"
#include "game/data/catalog/user_level_progress.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/section_codecs.h"

namespace korvanta {

UserDataInfo::UserDataInfo(std::int64_t userId, std::string_view socialId, std::string_view socName)
    : userId(userId), userSocId(std::string(socialId)), teamName(socName.empty() ? DEFAULT_TEAM_NAME : std::string(socName)) {
    energyDrinks = UserLevelProgressMasterList::Instance().GetLevel(userLevel).MaxEnergy;
}

// --- storage ---

bool UserDataInfo::SaveToLocal() {
    return Store(UserDataManager::USERDATA_INFO_BIN, "UserDataInfo", [this] { return UserDataInfoWriter::WriteToStream(*this); });
}

std::shared_ptr<UserDataInfo> UserDataInfo::ReadFromLocal() {
    Log::Info("[UserDataManager] UserDataInfo.ReadFromLocal -----------");
    const auto record = Load(UserDataManager::USERDATA_INFO_BIN, "UserDataInfo");
    return record ? UserDataInfoReader::ReadFromStream(*record) : nullptr;
}

void UserDataInfo::MendLimits() {
    const auto within = [](std::int32_t& index, const auto& list) {
        if (index < -1 || index >= static_cast<std::int32_t>(list.size())) index = -1;
    };
    // Far more than anybody earns, and far from where counting ends.
    constexpr std::int32_t kMost = 1'000'000'000;
    for (auto* amount : {&absUserXP, &softCurrency, &hardCurrency, &trophies, &stars, &energyDrinks})
        *amount = Clamp(*amount, -kMost, kMost);
    userLevel = std::max(userLevel, 1);   // one above the table is capped together with its experience, at the start
    missionGlobalProgress = Clamp(missionGlobalProgress, 0, 100);
    lastEnergyDrinksCharge = Clamp(lastEnergyDrinksCharge, -1, DateTime::kMaxTicks);
    if (!xpCans.empty()) xpCans.resize(MAX_XP_CANS);
    if (boosterPackSlots.size() > MAX_BOOSTER_PACK_SLOTS) boosterPackSlots.resize(MAX_BOOSTER_PACK_SLOTS);
    within(slotActive, boosterPackSlots);
    within(currentTournamentPlayedIndex, tournamentsProgress);
    within(lastTournamentPlayedIndex, tournamentsProgress);
    kickToTargetsHighScore.resize(MINI_GAME_DIFFICULTIES);
    kickBallsHighScore.resize(MINI_GAME_DIFFICULTIES);
    workingOutSlots.resize(MAX_WORKING_OUT_SLOTS, SavedText::Absent());
    if (!userSessionData) userSessionData = std::make_shared<UserSessionData>();
    userSessionData->currentRewardIndex = std::max(userSessionData->currentRewardIndex, 0);
}

}   // namespace korvanta
