#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/net/http.h"
#include "game/data/net/game_server_command.h"

namespace korvanta {

using GameServerCommands = std::vector<std::shared_ptr<GameServerCommand>>;

// What travels to the server in one request.
struct GameServerBatchCommands {
    std::string cookie, playerId;   // always empty
    GameServerCommands commands;
    Json ToJson() const;
};

// What comes back for it.
struct GameServerBatchCommandsResponse {
    std::int64_t status = 0, time = 0, cpuTime = 0;
    std::vector<GameServerCommandResponse> responses;
    // None when a part that must be there is missing or of another kind.
    static std::optional<GameServerBatchCommandsResponse> FromJson(const Json& json);
};

// Commands that wait for, or are under way in, the same batch.
class GameServerCommandQueue {
public:
    void EnqueueCommand(std::shared_ptr<GameServerCommand> command) { commands.push_back(std::move(command)); }
    bool IsEmpty() const { return commands.empty(); }
    GameServerCommands GetCommands() const { return commands; }
    // In the order of the answers. One that fails does not keep the others from theirs.
    void HandleResponses(std::vector<GameServerCommandResponse>& responses);
    void ClearCommands();

private:
    GameServerCommands commands;
};

// Carries one batch at a time to the server and its answers back.
class GameServerCommandDispatcher {
public:
    void Dispatch(std::shared_ptr<GameServerCommandQueue> newQueue);   // throws while one is under way
    void DoUpdate();
    void DoDisconnect();
    bool IsWaiting() const { return waiting; }

private:
    void DoDispatch(GameServerCommands newCommands);
    std::vector<GameServerCommandResponse> ReadReply(const HttpRequest& request) const;
    void HandleResponses(std::vector<GameServerCommandResponse> responses);
    static std::vector<GameServerCommandResponse> BuildServerErrorResponseForEachCommand(const GameServerCommands& commands,
                                                                                         std::string_view description);

    bool waiting = false;
    std::shared_ptr<GameServerCommandQueue> queue;
    std::shared_ptr<HttpRequest> www;
    GameServerCommands commands;
};

// Collects commands and sends them together: when somebody asks for it, or 5 s after the last batch.
class GameServerClient {
public:
    static constexpr float FLUSH_TIME = 5;

    void EnqueueCommand(std::shared_ptr<GameServerCommand> command);
    void FlushQueue(bool immediate);
    void Update();
    void Disconnect() { commandDispatcher.DoDisconnect(); }
    bool IsIdle() const { return !commandDispatcher.IsWaiting() && activeCommandQueue->IsEmpty(); }

private:
    void Flush();

    std::shared_ptr<GameServerCommandQueue> activeCommandQueue = std::make_shared<GameServerCommandQueue>();
    GameServerCommandDispatcher commandDispatcher;
    bool flush = false;
    double nextFlushTime = 0;   // of real time
    std::int64_t nextCommandId = 0;
};

}   // namespace korvanta
