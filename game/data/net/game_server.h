#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "game/core/singleton.h"
#include "game/data/net/game_server_client.h"

namespace korvanta {

class BuiltInBackend;
struct LoginUserResponse;
struct MasterListVersionData;
struct RemoteUserDataResponse;
struct SyncResponse;
struct UserInfoResponse;
class UserDataInfo;
using MasterListVersions = std::unordered_map<std::string, MasterListVersionData>;   // by list id

enum class GameServerErrorType { None = 0, Error = 1, UserIdle = 2, ConnectivityError = 3 };

// The way to the game server: which one it is, and the commands that travel to it in batches. The catalogs come
// from there. Its base address serves the other clients too.
class GameServer final : public SceneSingleton<GameServer> {
public:
    enum class BackendSelector { DevEnv = 0, SandboxEnv = 1, ProdEnv = 2, Custom = 3 };

    static void Describe(Fields<GameServer>& f);
    GameServer();
    ~GameServer() override;

    void OnFrame() override { Update(); }
    void Update();

    std::string GetBaseURL() const;
    std::string GetURL() const { return GetBaseURL() + "/game"; }
    void SetURL(std::string_view url);

    // The callback learns whether the server did it.
    void EnqueueCommand(std::shared_ptr<GameServerCommand> cmd, Callback<bool> theEvent, bool flushQueue);
    // It also receives what the command made of the answer: a T, or T{} for none. A result of another type is an error.
    template <class T> void EnqueueCommand(std::shared_ptr<GameServerCommand> cmd, Callback<bool, T> theEvent, bool flushQueue);
    void FlushQueue(bool immediate) { client.FlushQueue(immediate); }
    void Disconnect() { client.Disconnect(); }
    bool IsIdle() const { return client.IsIdle(); }

    // Records are null after a failure, and when the server names an error.
    void ReadMasterListVersions(Callback<bool, std::shared_ptr<MasterListVersions>> theEvent);
    void GetRemoteUserData(Callback<bool, std::shared_ptr<RemoteUserDataResponse>> theEvent, std::string_view socialId,
                           int socialPlatformType);
    void GetUserInfo(Callback<bool, std::shared_ptr<UserInfoResponse>> theEvent, std::string_view socialIds, int socialPlatformType);
    void LoginUser(Callback<bool, std::shared_ptr<LoginUserResponse>> theEvent, std::int64_t userId, bool isNewUser);
    void SyncSocialPlatform(Callback<bool, std::shared_ptr<SyncResponse>> theEvent, std::int64_t userId, std::string_view socialId,
                            int socialPlatformType);
    void SaveUser(Callback<bool>, const UserDataInfo&) {}   // profiles go to the user-data server; nobody hears of this

    // The first error since the last reset stays.
    void SetError(std::string_view description, GameServerErrorType errorType);
    void ResetError();
    bool Error() const { return serverError; }
    const std::string& ErrorDescription() const { return serverErrorDescription; }
    GameServerErrorType ErrorType() const { return serverErrorType; }
    void AddExceptionCallback(Callback<const std::exception&> callback) { exceptionCallback = std::move(callback); }

    void SetServerVersion(std::string_view version) { serverVersion = version; }
    const std::string& GetServerVersion() const { return serverVersion; }

    static inline std::string chosenAddress;   // at the game's start; counts where the scene names no production server
    static inline bool servesMakers = false;   // the built-in server lets them change the catalogs

    BackendSelector beSelector = BackendSelector::ProdEnv;
    std::string backendAddressDev, backendAddressCustom;
    std::string backendAddressProd;   // without one the game's own server runs in this process
    std::string backendAddressSandbox = "http://127.0.0.1:8888";
    int clientVersion = 1;
    bool alwaysDownloadFromServer = false;

protected:
    void Initialize() override;

private:
    GameServerClient client;
    std::unique_ptr<BuiltInBackend> builtIn;
    std::string serverVersion;
    bool serverError = false;
    std::string serverErrorDescription;
    GameServerErrorType serverErrorType = GameServerErrorType::None;
    Callback<const std::exception&> exceptionCallback;
};

template <class T> void GameServer::EnqueueCommand(std::shared_ptr<GameServerCommand> cmd, Callback<bool, T> theEvent, bool flushQueue) {
    const auto deliver = [theEvent](const std::any& result) { theEvent(true, result.has_value() ? std::any_cast<T>(result) : T{}); };
    cmd->onResponseOkCallback = [deliver](const Json&, const std::any& result) { deliver(result); };
    cmd->onResponseCachedCallback = deliver;
    cmd->onResponseErrorCallback = [theEvent](GameServerCommandResponseStatus, const std::string&) { theEvent(false, T{}); };
    client.EnqueueCommand(std::move(cmd));
    if (flushQueue) client.FlushQueue(false);
}

}   // namespace korvanta
