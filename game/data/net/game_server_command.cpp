/*
 * Turns one answer into exactly one outcome for a command: its result, its cached result or an
 * error. The dispatcher's queue calls HandleResponse for an answer and Clear once the batch is
 * over. The answered flag set in between decides whether OnUnanswered is called.
 */
#include "game/data/net/game_server_command.h"

#include "engine/base/log.h"
#include "engine/scene/component.h"
#include "game/core/mini_json_utils.h"
#include "game/data/net/game_server.h"

namespace korvanta {

void GameServerCommandResponse::SetError(std::string_view description) {
    status = GameServerCommandResponseStatus::Error;
    parameters.Remove(GameServerCommand::PARAMETER_ERROR_DESCRIPTION);
    parameters.Set(GameServerCommand::PARAMETER_ERROR_DESCRIPTION, description);
}

void GameServerCommand::HandleResponse(GameServerCommandResponse& response) {
    constexpr auto kOk = GameServerCommandResponseStatus::Ok;
    if (response.Status() == kOk) ValidateResponse(response);
    // Asked again because ValidateResponse may have called SetError, which turns the answer into a
    // failure.
    if (response.Status() == kOk) {
        const std::any result = OnResponseOk(response.Parameters());
        // Set after OnResponseOk and before the callback. If OnResponseOk throws, the command
        // still counts as unanswered; if the sender's callback throws, it does not, and no second
        // report follows.
        answered = true;
        onResponseOkCallback(response.Parameters(), result);
    } else if (IsCached()) {
        const std::any result = OnResponseCached();
        answered = true;
        onResponseCachedCallback(result);
    } else {
        const std::string description = MiniJSONUtils::GetString(response.Parameters(), PARAMETER_ERROR_DESCRIPTION, "");
        if (auto* server = GameServer::Instance())
            server->SetError("Error from server handling " + PlainName(typeid(*this)) + ": " + description, GameServerErrorType::Error);
        Log::Error("[{0}] Command error: {1}", name, description);
        answered = true;
        OnResponseError(response, description);
    }
}

void GameServerCommand::OnResponseError(const GameServerCommandResponse& response, const std::string& errorDescription) {
    onResponseErrorCallback(response.Status(), errorDescription);
}

void GameServerCommand::Clear() {
    commandParameters = Json::Object();
    onResponseOkCallback = {};
    onResponseErrorCallback = {};
    name.clear();
}

}   // namespace korvanta
