#include "game/data/save/user_data_container.h"

#include <stdexcept>

#include "engine/base/json.h"
#include "engine/base/text.h"
#include "game/data/save/profile_section.h"
#include "game/data/save/section_codecs.h"
#include "game/data/save/user_data_info.h"

namespace korvanta {

UserDataContainer::UserDataContainer(const UserDataInfo& userDataInfo, const UserDataEmblem& userDataEmblem,
                                     const UserDataTeamKit& userDataTeamKit, const UserDataTeamPlayers& userDataTeamPlayers,
                                     std::int64_t baseRev, std::int64_t commitH, bool forceUpd)
    : userId(userDataInfo.userId),
      socId(userDataInfo.userSocId),
      teamName(userDataInfo.teamName),
      trophies(userDataInfo.trophies),
      userDataInfoBin(UserDataInfoWriter::WriteToStream(userDataInfo)),
      userDataEmblemBin(UserDataEmblemWriter::WriteToStream(userDataEmblem)),
      userDataTeamKitBin(UserDataTeamKitWriter::WriteToStream(userDataTeamKit)),
      userDataTeamPlayersBin(UserDataTeamPlayersWriter::WriteToStream(userDataTeamPlayers)),
      baseRevision(baseRev),
      commitHash(commitH),
      forceUpdate(forceUpd) {}

std::string UserDataContainer::ToJson() const {
    const Json json = Json::Object({{"userId", userId},
                                    {"socId", socId},
                                    {"socType", socType},
                                    {"teamName", teamName},
                                    {"trophies", trophies},
                                    {"userDataInfoZipB64", PackSection(userDataInfoBin)},
                                    {"userDataEmblemZipB64", PackSection(userDataEmblemBin)},
                                    {"userDataTeamKitZipB64", PackSection(userDataTeamKitBin)},
                                    {"userDataTeamPlayersZipB64", PackSection(userDataTeamPlayersBin)},
                                    {"baseRevision", baseRevision},
                                    {"commitHash", commitHash},
                                    {"forceUpdate", forceUpdate}});
    // Only texts hold a bracket here: the object has no lists.
    return Replace(json.ToText(Json::Style::Ascii), "[", "\\u005B");
}

std::shared_ptr<UserDataContainer> UserDataContainer::CreateFromSeverJSON(std::string_view userDataContainerJson) {
    const auto json = Json::Parse(userDataContainerJson);
    if (!json || !json->IsObject()) throw std::invalid_argument("the profile's copy is no JSON object");
    auto copy = std::make_shared<UserDataContainer>();
    copy->userId = (*json)["userId"].AsInteger();
    copy->socId = (*json)["socId"].AsText();
    copy->socType = (*json)["socType"].AsInteger();
    copy->teamName = (*json)["teamName"].AsText();
    copy->trophies = (*json)["trophies"].AsInteger();
    copy->userDataInfoBin = UnpackSection((*json)["userDataInfoZipB64"].AsText());
    copy->userDataEmblemBin = UnpackSection((*json)["userDataEmblemZipB64"].AsText());
    copy->userDataTeamKitBin = UnpackSection((*json)["userDataTeamKitZipB64"].AsText());
    copy->userDataTeamPlayersBin = UnpackSection((*json)["userDataTeamPlayersZipB64"].AsText());
    copy->baseRevision = (*json)["baseRevision"].AsInteger();
    copy->commitHash = (*json)["commitHash"].AsInteger();
    copy->forceUpdate = (*json)["forceUpdate"].AsBool();
    return copy;
}

}   // namespace korvanta
