#include "game/data/save/stored_profile.h"

#include <algorithm>
#include <array>
#include <string>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "game/data/login/profile_history.h"
#include "game/data/login/social_platform_manager.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/data/storage/local_storage.h"
#include "game/progress/progress_manager.h"

namespace korvanta {

constexpr std::array kSectionKeys = {UserDataManager::USERDATA_INFO_BIN, UserDataManager::USERDATA_EMBLEM_BIN,
                                     UserDataManager::USERDATA_TEAMKIT_BIN, UserDataManager::USERDATA_TEAMPLAYERS_BIN};

static void KeepBackup(const char* key) {
    LocalStorage& store = LocalStorage::Instance();
    if (store.HasKey(key)) store.SetString(key + std::string(StoredProfile::BACKUP_SUFFIX), store.GetString(key, ""));
}

template <class Section> static std::shared_ptr<Section> Read(const char* key) {
    try {
        auto section = Section::ReadFromLocal();
        if (section && section->cutOff && section->userId == -1) return nullptr;   // cut off before it said whose it is
        return section;
    } catch (const std::exception& failure) {
        Log::Warning("[UserData] The stored \"{0}\" is damaged: {1}", key, failure.what());
        return nullptr;
    }
}

static std::optional<std::int64_t> StoredUserId() {
    try {
        return ParseInteger(LocalStorage::Instance().GetStringSecure(UserDataManager::USERDATA_UID, "").value_or(""));
    } catch (const std::exception&) {
        return std::nullopt;
    }
}

static std::shared_ptr<UserDataInfo> NewInfo(std::int64_t userId) {
    const SocialPlatformManager& social = SocialPlatformManager::Instance();
    auto info = std::make_shared<UserDataInfo>(userId, social.socialId, social.socialName);
    // Cups are set up in the current profile.
    UserDataManager::Instance().SetUserDataInfo(info);
    ProgressManager::Instance().ResetTournamentsProgress();
    return info;
}

bool StoredProfile::Mend() {
    LocalStorage& store = LocalStorage::Instance();
    if (!std::ranges::any_of(kSectionKeys, [&](const char* key) { return store.HasKey(key); })) return false;

    auto info = Read<UserDataInfo>(kSectionKeys[0]);
    auto emblem = Read<UserDataEmblem>(kSectionKeys[1]);
    auto kit = Read<UserDataTeamKit>(kSectionKeys[2]);
    auto squad = Read<UserDataTeamPlayers>(kSectionKeys[3]);
    if (squad && squad->players.empty()) squad = nullptr;   // cut off before its cards

    // Whose profile it is
    std::vector<std::int64_t> ids;
    if (info) ids.push_back(info->userId);
    if (emblem) ids.push_back(emblem->userId);
    if (kit) ids.push_back(kit->userId);
    if (squad) ids.push_back(squad->userId);
    auto userId = StoredUserId();
    const bool known = userId.has_value();
    if (!known && store.HasKey(UserDataManager::USERDATA_UID) && ids.size() == kSectionKeys.size()) userId = ids.front();
    if (!userId || ids.empty() || std::ranges::any_of(ids, [&](std::int64_t id) { return id != *userId; })) {
        std::ranges::for_each(kSectionKeys, KeepBackup);
        return false;
    }
    if (!known) store.SetStringSecure(UserDataManager::USERDATA_UID, ToText(*userId));

    bool mended = false;
    const auto mend = [&](const char* key, auto& section, const auto& current, const auto& make) {
        if (section && !section->cutOff) return;
        KeepBackup(key);
        // After a pause the game still has what the disk has lost.
        const bool isHere = current && current->userId == *userId;
        if (isHere) section = current;
        else if (!section) section = make();
        section->lastSavedDataCRC = 0;
        section->SaveToLocal();
        if (!isHere) ProfileHistory::RememberLost(key, section->lastSavedDataCRC);
        Log::Warning("[UserData] The stored \"{0}\" has been mended; what it was is kept", key);
        mended = true;
    };
    const UserDataManager& manager = UserDataManager::Instance();
    mend(kSectionKeys[0], info, manager.UserDataInfo(), [&] { return NewInfo(*userId); });
    mend(kSectionKeys[1], emblem, manager.UserDataEmblem(), [&] { return UserDataEmblem::CreateForNewUser(*userId); });
    mend(kSectionKeys[2], kit, manager.UserDataTeamKit(), [&] { return UserDataTeamKit::CreateForNewUser(*userId); });
    mend(kSectionKeys[3], squad, manager.UserDataTeamPlayers(), [&] { return UserDataTeamPlayers::CreateForNewUser(info, kit); });
    if (!mended) return false;
    store.SetStringSecure(UserDataManager::USERDATA_BASEREVISION, "1");
    store.Save();
    return true;
}

}   // namespace korvanta
