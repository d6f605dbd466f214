#include "game/data/save/user_data_emblem.h"

#include "game/data/login/user_data_manager.h"
#include "game/data/save/section_codecs.h"
#include "game/squad/cards/team_master_list.h"

namespace korvanta {

std::shared_ptr<UserDataEmblem> UserDataEmblem::CreateForNewUser(std::int64_t uid) {
    auto emblem = std::make_shared<UserDataEmblem>(uid);
    if (const auto team = TeamMasterList::Instance().GetEntryById("default")) emblem->emblemId = team->Emblem;
    return emblem;
}

bool UserDataEmblem::SaveToLocal() {
    return Store(UserDataManager::USERDATA_EMBLEM_BIN, "UserDataEmblem", [this] { return UserDataEmblemWriter::WriteToStream(*this); });
}

std::shared_ptr<UserDataEmblem> UserDataEmblem::ReadFromLocal() {
    const auto record = Load(UserDataManager::USERDATA_EMBLEM_BIN, "UserDataEmblem");
    return record ? UserDataEmblemReader::ReadFromStream(*record) : nullptr;
}

}   // namespace korvanta
