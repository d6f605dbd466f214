#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/data/net/game_server_command.h"

// Every question to the game server but the reading of a master list, which is the catalog's own.
namespace korvanta {

class RemoteUserData;
class UserDataInfo;

enum class UserInfoStatus { Ok = 0, Error = 1 };
enum class LoginStatus { RegisteredNewId = 0, FoundUserById = 1, Error = 2 };
enum class SyncStatus { LinkedUser = 0, NewUser = 1, FoundUser = 2, AlreadyLinked = 3 };

struct RemoteUserDataResponse {
    UserInfoStatus status = UserInfoStatus::Ok;
    std::shared_ptr<RemoteUserData> userData;
};

struct UserInfo {
    std::int64_t userId = -1;
    std::string socialId, teamName, emblemDataJson;
};

struct UserInfoList {
    std::vector<UserInfo> ulist;
};

struct UserInfoResponse {
    UserInfoStatus status = UserInfoStatus::Ok;
    std::shared_ptr<UserInfoList> userList;
};

struct LoginUserResponse {
    std::shared_ptr<korvanta::UserDataInfo> UserDataInfo;
    LoginStatus loginStatus = LoginStatus::RegisteredNewId;
    std::int64_t userId = -1;
    std::string error, lastDeviceId;
};

struct SyncResponse {
    SyncStatus status = SyncStatus::LinkedUser;
    std::shared_ptr<korvanta::UserDataInfo> UserDataInfo;
};

// Which master lists are current. Start-up waits for the answer, so a failure is told in every case.
class CmdReadMasterListVersions final : public GameServerCommand {
public:
    explicit CmdReadMasterListVersions(int clientVersion);
    std::any OnResponseOk(const Json& responseParameters) override;   // std::shared_ptr<MasterListVersions>
    void OnUnanswered() override;
};

// The results of these are null when the server names an error.
class CmdGetRemoteUserData final : public GameServerCommand {
public:
    CmdGetRemoteUserData(std::string_view socialId, int socialPlatformType);
    std::any OnResponseOk(const Json& responseParameters) override;
};

class CmdGetUserInfo final : public GameServerCommand {
public:
    CmdGetUserInfo(std::string_view socialIds, int socialPlatformType);
    std::any OnResponseOk(const Json& responseParameters) override;
};

class CmdLoginUser final : public GameServerCommand {
public:
    CmdLoginUser(std::int64_t userId, bool isNewUser);
    std::any OnResponseOk(const Json& responseParameters) override;
};

class CmdSyncSocialPlatform final : public GameServerCommand {
public:
    CmdSyncSocialPlatform(std::int64_t userId, std::string_view socialId, int socialPlatformType);
    std::any OnResponseOk(const Json& responseParameters) override;
};

class CmdSaveUserData final : public GameServerCommand {   // the profile itself is not sent
public:
    CmdSaveUserData() : GameServerCommand("save_user") {}
    std::any OnResponseOk(const Json& responseParameters) override;
};

}   // namespace korvanta
