#pragma once
#include <any>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/event.h"
#include "engine/base/json.h"
#include "game/core/engine.h"

namespace korvanta {

enum class GameServerCommandResponseStatus { Ok = 0, Error = 1, ServerError = 2 };

// What the server says to one command. Its parameters are a JSON object, or null for none.
class GameServerCommandResponse {
public:
    GameServerCommandResponse(std::int64_t id, Json parameters, GameServerCommandResponseStatus status)
        : id(id), parameters(std::move(parameters)), status(status) {}

    std::int64_t Id() const { return id; }
    const Json& Parameters() const { return parameters; }
    GameServerCommandResponseStatus Status() const { return status; }
    void SetError(std::string_view description);   // for ValidateResponse: the answer is no good after all

private:
    std::int64_t id;
    Json parameters;
    GameServerCommandResponseStatus status;
};

// A question to the game server, one of a batch. A class of its own fixes the name and the parameters, and makes
// the result that the sender's callback receives.
class GameServerCommand {
public:
    static constexpr const char* PARAMETER_ERROR_DESCRIPTION = "error_description";

    explicit GameServerCommand(std::string name) : name(std::move(name)) {}
    virtual ~GameServerCommand() = default;
    GameServerCommand(const GameServerCommand&) = delete;
    GameServerCommand& operator=(const GameServerCommand&) = delete;

    const std::string& Name() const { return name; }
    std::int64_t Id() const { return id; }
    const Json& Parameters() const { return commandParameters; }
    bool IsAnswered() const { return answered; }   // its sender has been told, one way or the other

    virtual bool IsCached() const { return false; }
    virtual void HandleResponse(GameServerCommandResponse& response);
    virtual void ValidateResponse(GameServerCommandResponse&) {}
    // The result for the sender; none is an empty one. What it throws is logged, and the command is then as good
    // as unanswered.
    virtual std::any OnResponseOk(const Json& responseParameters) { return responseParameters; }
    virtual void OnResponseError(const GameServerCommandResponse& response, const std::string& errorDescription);
    virtual std::any OnResponseCached() { return {}; }
    // The batch is over and nothing usable came for this command. Who must not wait for ever reports a failure here.
    virtual void OnUnanswered() {}
    virtual void Clear();

    Callback<const Json&, const std::any&> onResponseOkCallback;
    Callback<const std::any&> onResponseCachedCallback;
    Callback<GameServerCommandResponseStatus, const std::string&> onResponseErrorCallback;

protected:
    Json commandParameters = Json::Object();   // texts, whole numbers and booleans

private:
    friend class GameServerClient;
    std::string name;
    std::int64_t id = 0;
    bool answered = false;
};

}   // namespace korvanta
