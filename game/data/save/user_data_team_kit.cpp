/*
 * Creates, stores, loads and repairs the club's kit. A new user's kit is copied from a catalog
 * team, while a stored one comes back through ReadFromLocal, which does not call MendLimits by
 * itself.
 */
#include "game/data/save/user_data_team_kit.h"

#include "game/data/login/user_data_manager.h"
#include "game/data/save/section_codecs.h"
#include "game/squad/cards/team_master_list.h"

namespace korvanta {

std::shared_ptr<UserDataTeamKit> UserDataTeamKit::CreateForNewUser(std::int64_t uid) {
    auto kit = std::make_shared<UserDataTeamKit>(uid);
    if (const auto team = TeamMasterList::Instance().GetEntryById("default")) {
        kit->CopyFromTeamEntry(*team);
        // Has to follow the copy, which sets both. Without a "default" row the kit keeps its
        // zeros.
        kit->gkShortColor = kit->gkSocksColor = 0;   // the keeper's own to choose
    }
    return kit;
}

void UserDataTeamKit::CopyFromTeamEntry(const TeamEntry& teamEntry) {
    shirtPattern = teamEntry.ShirtPattern, shirtColor1 = teamEntry.ShirtColor1, shirtColor2 = teamEntry.ShirtColor2;
    shortColor = teamEntry.ShortColor, socksColor = teamEntry.SocksColor;
    gkShirtPattern = teamEntry.GKShirtPattern, gkShirtColor1 = teamEntry.GKShirtColor1, gkShirtColor2 = teamEntry.GKShirtColor2;
    gkShortColor = teamEntry.GKShortColor, gkSocksColor = teamEntry.GKSocksColor;
}

bool UserDataTeamKit::SaveToLocal() {
    return Store(UserDataManager::USERDATA_TEAMKIT_BIN, "UserDataTeamKit", [this] { return UserDataTeamKitWriter::WriteToStream(*this); });
}

std::shared_ptr<UserDataTeamKit> UserDataTeamKit::ReadFromLocal() {
    const auto record = Load(UserDataManager::USERDATA_TEAMKIT_BIN, "UserDataTeamKit");
    // Null means that there was no record to read, so callers have to check for it.
    return record ? UserDataTeamKitReader::ReadFromStream(*record) : nullptr;
}

void UserDataTeamKit::MendLimits() {
    // A number outside the enum becomes None, not the nearest valid place.
    if (emblemAlignment < EmblemAlignment::None || emblemAlignment > EmblemAlignment::Center) emblemAlignment = EmblemAlignment::None;
}

}   // namespace korvanta
