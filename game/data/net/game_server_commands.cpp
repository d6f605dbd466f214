/*
 * Each command here sets its name and parameters in the constructor and turns the answer's
 * parameters into a typed result in OnResponseOk. The result travels as a std::any holding a
 * shared pointer, so a receiver must cast to that very type. Larger records arrive as text inside
 * the answer and are parsed a second time, some after Base64 decoding. The helpers throw on a
 * missing or unreadable part, which leaves the command unanswered and its success callback
 * uncalled.
 */
#include "game/data/net/game_server_commands.h"

#include <stdexcept>

#include "engine/base/log.h"
#include "engine/device/platform.h"
#include "engine/scene/fields.h"
#include "game/core/mini_json_utils.h"
#include "game/core/string_util.h"
#include "game/data/net/game_server.h"
#include "game/data/net/master_list_version_data.h"
#include "game/data/net/remote_user_data.h"
#include "game/data/save/user_data_old.h"

namespace korvanta {

namespace {

// For parts without which the answer has no meaning; optional ones are read through MiniJSONUtils
// with a default.
const Json& Required(const Json& parameters, std::string_view name) {
    const Json* found = parameters.Find(name);
    if (!found) throw std::runtime_error("the answer has no \"" + std::string(name) + "\"");
    return *found;
}

// Throws instead of returning nothing, so callers must sort out an empty text first if that is a
// valid answer.
Json Parsed(std::string_view text) {
    Json::Problem problem;
    auto json = Json::Parse(text, &problem);
    if (!json) throw std::runtime_error("the answer is no JSON: " + problem.text);
    return std::move(*json);
}

// The enum values are the numbers on the wire, so renumbering one changes what an answer means: 1
// is an error in UserInfoStatus but a found user in LoginStatus.
template <class E> E Status(const Json& parameters) { return static_cast<E>(Required(parameters, "status").AsInteger()); }

// The text of a record that travels as Base64; empty without one.
std::string Record(const Json& parameters, std::string_view name) {
    const std::string text = MiniJSONUtils::GetString(parameters, name, "");
    return text.empty() ? text : StringUtil::DecodeFrom64(text);
}

// The only JSON form that profiles have is that of the first games.
std::shared_ptr<UserDataInfo> Profile(const Json& parameters) {
    const std::string json = Record(parameters, "userDataJson");
    // No profile is a valid answer and gives null, whereas a profile that cannot be parsed throws.
    if (json.empty()) return nullptr;
    auto profile = std::make_shared<UserDataOld>();
    FromJson(*profile, Parsed(json));
    return profile;
}

}   // namespace

MasterListVersionData MasterListVersionData::FromJson(const Json& item) {
    return {.id = MiniJSONUtils::GetString(item, "id", ""),
            .version = MiniJSONUtils::GetInt32(item, "version", 0),
            .revision = MiniJSONUtils::GetInt32(item, "revision", 0)};
}

CmdReadMasterListVersions::CmdReadMasterListVersions(int clientVersion) : GameServerCommand("master_list_versions_read") {
    commandParameters.Set("clientVersion", clientVersion);
    switch (Platform::Current().kind) {
        case PlatformKind::Android: commandParameters.Set("platform", "android"); break;
        case PlatformKind::IPhone: commandParameters.Set("platform", "ios"); break;
        case PlatformKind::Editor: commandParameters.Set("platform", "editor"); break;
        // No platform is sent at all here, so the key is missing rather than empty.
        case PlatformKind::Other: break;
    }
}

std::any CmdReadMasterListVersions::OnResponseOk(const Json& responseParameters) {
    auto versions = std::make_shared<MasterListVersions>();
    // Tells a missing entry from an empty one: the first throws, the second gives an empty map
    // below.
    Required(responseParameters, "masterListVersions");
    const std::string text = MiniJSONUtils::GetString(responseParameters, "masterListVersions", "");
    if (text.empty()) return versions;
    // The list is itself a text within the answer, hence the second parse.
    const Json list = Parsed(text);
    if (!list.IsList()) throw std::runtime_error("the versions are no list");
    for (const Json& item : list.Items()) {
        // A null entry is let through, while a number, a text or a list fails the whole answer.
        if (!item.IsNull() && !item.IsObject()) throw std::runtime_error("a version is no record");
        const auto version = MasterListVersionData::FromJson(item);
        // emplace leaves the first entry in place and reports false for a repeated id, so a table
        // listed twice fails the answer instead of one version winning silently.
        if (!versions->emplace(version.id, version).second) throw std::runtime_error("two versions of \"" + version.id + "\"");
    }
    return versions;
}

// Also reached when OnResponseOk above throws, so a bad list of versions ends in the error
// callback as ServerError with an empty text.
void CmdReadMasterListVersions::OnUnanswered() { onResponseErrorCallback(GameServerCommandResponseStatus::ServerError, ""); }

CmdGetRemoteUserData::CmdGetRemoteUserData(std::string_view socialId, int socialPlatformType)
    : GameServerCommand("get_user_team_by_social_id") {
    commandParameters.Set("socialId", socialId);
    commandParameters.Set("socialPlatformType", socialPlatformType);
}

std::any CmdGetRemoteUserData::OnResponseOk(const Json& responseParameters) {
    // An empty result still counts as an answer: the sender's success callback runs and has to
    // check for it.
    if (responseParameters.Find("error")) return {};
    auto response = std::make_shared<RemoteUserDataResponse>();
    response->status = Status<UserInfoStatus>(responseParameters);
    // Without a record userData stays null and only the status tells the outcome.
    if (const std::string json = Record(responseParameters, "json"); !json.empty()) response->userData = RemoteUserData::FromJson(json);
    return response;
}

CmdGetUserInfo::CmdGetUserInfo(std::string_view socialIds, int socialPlatformType) : GameServerCommand("get_users_info_by_social_ids") {
    commandParameters.Set("socialIds", socialIds);
    commandParameters.Set("socialPlatformType", socialPlatformType);
}

std::any CmdGetUserInfo::OnResponseOk(const Json& responseParameters) {
    if (responseParameters.Find("error")) return {};
    auto response = std::make_shared<UserInfoResponse>();
    response->status = Status<UserInfoStatus>(responseParameters);
    const std::string json = Record(responseParameters, "json");
    // userList stays null here, which differs from a list that was sent but holds nobody.
    if (json.empty()) return response;
    Log::Info("{0}", json);
    response->userList = std::make_shared<UserInfoList>();
    const Json users = Parsed(json);
    // A missing field does not fail the list: a user without an id gets -1, and missing texts are
    // empty.
    for (const Json& item : users["ulist"].Items())
        response->userList->ulist.push_back({.userId = MiniJSONUtils::GetInt64(item, "userId", -1),
                                             .socialId = MiniJSONUtils::GetString(item, "socialId", ""),
                                             .teamName = MiniJSONUtils::GetString(item, "teamName", ""),
                                             .emblemDataJson = MiniJSONUtils::GetString(item, "emblemDataJson", "")});
    return response;
}

CmdLoginUser::CmdLoginUser(std::int64_t userId, bool isNewUser) : GameServerCommand("user_login") {
    // The id goes as text and the flag as "1" or "0", not as a JSON number and boolean.
    commandParameters.Set("userId", ToText(userId));
    commandParameters.Set("isNewUser", isNewUser ? "1" : "0");
}

std::any CmdLoginUser::OnResponseOk(const Json& responseParameters) {
    auto response = std::make_shared<LoginUserResponse>();
    // Unlike its neighbours, a login answer that names an error is not cut short: the error text
    // is handed on in the result. The status is therefore needed even then.
    response->loginStatus = Status<LoginStatus>(responseParameters);
    response->userId = MiniJSONUtils::GetInt64(responseParameters, "userId", -1);
    // Null when the answer carries no profile, so the receiver must check before use.
    response->UserDataInfo = Profile(responseParameters);
    response->error = MiniJSONUtils::GetString(responseParameters, "error", "");
    response->lastDeviceId = MiniJSONUtils::GetString(responseParameters, "lastDeviceId", "");
    return response;
}

CmdSyncSocialPlatform::CmdSyncSocialPlatform(std::int64_t userId, std::string_view socialId, int socialPlatformType)
    : GameServerCommand("sync_social_platform") {
    // -1 stands for no user id, as in the defaults of the answers. The command then keeps its name
    // but has no parameters.
    if (userId == -1) return;
    commandParameters.Set("userId", ToText(userId));
    commandParameters.Set("socialId", socialId);
    commandParameters.Set("socialPlatformType", socialPlatformType);
}

std::any CmdSyncSocialPlatform::OnResponseOk(const Json& responseParameters) {
    if (responseParameters.Find("error")) return {};
    auto response = std::make_shared<SyncResponse>();
    response->status = Status<SyncStatus>(responseParameters);
    response->UserDataInfo = Profile(responseParameters);
    return response;
}

std::any CmdSaveUserData::OnResponseOk(const Json& responseParameters) {
    // The error is only logged; the sender gets the same empty result with or without one.
    if (responseParameters.Find("error")) Log::Error("CmdSaveUser error: {0}", MiniJSONUtils::GetString(responseParameters, "error", ""));
    return {};
}

}   // namespace korvanta
