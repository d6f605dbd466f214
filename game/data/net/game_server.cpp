/*
 * Decides which server the game talks to and sends typed requests there through one client.
 * Initialize settles the production address and starts the built-in server if there is none;
 * GetBaseURL then gives the address of the selected environment. Each named request builds a
 * command and passes it to EnqueueCommand, which ties the caller's callback to success and failure
 * before the client gets it. Update has to run each frame to drive that client.
 */
#include "game/data/net/game_server.h"

#include "engine/net/reachability.h"
#include "engine/scene/scenes.h"
#include "engine/scene/value_types.h"
#include "game/data/net/built_in_backend.h"
#include "game/data/net/game_server_commands.h"

namespace korvanta {

// The custom address is not among these fields, as SetURL supplies it while the game runs.
void GameServer::Describe(Fields<GameServer>& f) {
    f("backendAddressDev", &GameServer::backendAddressDev);
    f("backendAddressProd", &GameServer::backendAddressProd);
    f("backendAddressSandbox", &GameServer::backendAddressSandbox);
    f("clientVersion", &GameServer::clientVersion);
    f("alwaysDownloadFromServer", &GameServer::alwaysDownloadFromServer);
}

// Constructor and destructor stand here because both may have to delete the built-in backend,
// which the header only declares.
GameServer::GameServer() = default;
GameServer::~GameServer() = default;

void GameServer::Initialize() {
    Scenes::Keep(Owner().Root());
    // Each start begins with production, so a SetURL made before this does not last.
    beSelector = BackendSelector::ProdEnv;
    // The object's own address comes first, then the one chosen at the start, then the built-in
    // server. Slashes at the end are cut because paths bring their own: "/game" behind one would
    // become "//game". An address of slashes alone ends up empty and counts as none.
    if (backendAddressProd.empty()) backendAddressProd = chosenAddress;
    while (backendAddressProd.ends_with('/')) backendAddressProd.pop_back();   // as browsers show it
    ExpectServerAt(backendAddressProd);
    if (!backendAddressProd.empty()) return;
    builtIn = std::make_unique<BuiltInBackend>(servesMakers);
    // The built-in server takes the place of production, so the selector needs no value of its own
    // for it.
    backendAddressProd = builtIn->Address();
}

void GameServer::Update() {
    // An exception from the client ends only this update: it is logged and passed on, and the next
    // frame tries again. What does not derive from std::exception is not caught.
    try {
        client.Update();
    } catch (const std::exception& error) {
        Log::Error("The game server's client failed: {0}", error.what());
        exceptionCallback(error);
    }
}

std::string GameServer::GetBaseURL() const {
    switch (beSelector) {
        case BackendSelector::DevEnv: return backendAddressDev;
        case BackendSelector::SandboxEnv: return backendAddressSandbox;
        case BackendSelector::ProdEnv: return backendAddressProd;
        // Custom ends here, as would a value outside the enum.
        default: return backendAddressCustom;
    }
}

void GameServer::SetURL(std::string_view url) {
    beSelector = BackendSelector::Custom;
    // Kept exactly as given, unlike the production address, so it should come without a slash at
    // the end.
    backendAddressCustom = url;
}

void GameServer::EnqueueCommand(std::shared_ptr<GameServerCommand> cmd, Callback<bool> theEvent, bool flushQueue) {
    // Set before the client receives the command, and in place of callbacks it already had. Both
    // hold their own copy of the event, as either may be the one to run.
    cmd->onResponseOkCallback = [theEvent](const Json&, const std::any&) { theEvent(true); };
    cmd->onResponseErrorCallback = [theEvent](GameServerCommandResponseStatus, const std::string&) { theEvent(false); };
    client.EnqueueCommand(std::move(cmd));
    if (flushQueue) client.FlushQueue(false);
}

void GameServer::SetError(std::string_view description, GameServerErrorType errorType) {
    // A later error is dropped whole, so description and type always belong to the same one.
    if (serverError) return;
    serverError = true;
    serverErrorDescription = description;
    serverErrorType = errorType;
}

void GameServer::ResetError() {
    serverError = false;
    serverErrorType = GameServerErrorType::None;
    serverErrorDescription.clear();
}

void GameServer::ReadMasterListVersions(Callback<bool, std::shared_ptr<MasterListVersions>> theEvent) {
    // The record in the callback's type selects the template overload, and the last argument
    // flushes the queue at once instead of leaving the command for a later batch. The requests
    // below work the same way.
    EnqueueCommand(std::make_shared<CmdReadMasterListVersions>(clientVersion), std::move(theEvent), true);
}

void GameServer::GetRemoteUserData(Callback<bool, std::shared_ptr<RemoteUserDataResponse>> theEvent, std::string_view socialId,
                                   int socialPlatformType) {
    EnqueueCommand(std::make_shared<CmdGetRemoteUserData>(socialId, socialPlatformType), std::move(theEvent), true);
}

void GameServer::GetUserInfo(Callback<bool, std::shared_ptr<UserInfoResponse>> theEvent, std::string_view socialIds,
                             int socialPlatformType) {
    EnqueueCommand(std::make_shared<CmdGetUserInfo>(socialIds, socialPlatformType), std::move(theEvent), true);
}

void GameServer::LoginUser(Callback<bool, std::shared_ptr<LoginUserResponse>> theEvent, std::int64_t userId, bool isNewUser) {
    // The command's result must be exactly the shared pointer named in the callback; std::any_cast
    // makes no conversions and throws for another type.
    EnqueueCommand(std::make_shared<CmdLoginUser>(userId, isNewUser), std::move(theEvent), true);
}

void GameServer::SyncSocialPlatform(Callback<bool, std::shared_ptr<SyncResponse>> theEvent, std::int64_t userId, std::string_view socialId,
                                    int socialPlatformType) {
    EnqueueCommand(std::make_shared<CmdSyncSocialPlatform>(userId, socialId, socialPlatformType), std::move(theEvent), true);
}

}   // namespace korvanta
