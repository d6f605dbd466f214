/*
 * Commands gather in the client's active queue, leave together as one JSON batch and get their
 * answers by id. Update drives this: it first lets the dispatcher finish a request that is done,
 * then sends the next queue if one is due. While a batch is under way its queue belongs to the
 * dispatcher, and new commands collect in a fresh one. A reply, a failed request, a missing
 * network and a disconnect end alike in the dispatcher's HandleResponses, which frees it for the
 * next batch.
 */
#include "game/data/net/game_server_client.h"

#include <stdexcept>

#include "engine/base/clock.h"
#include "engine/base/guard.h"
#include "engine/net/reachability.h"
#include "game/core/mini_json_utils.h"
#include "game/data/net/game_server.h"

namespace korvanta {

constexpr const char* kUnreadable = "Error while parsing received server response";

// --- what travels ---

Json GameServerBatchCommands::ToJson() const {
    Json list = Json::List();
    for (const auto& command : commands) {
        Json item;
        item.Set("id", command->Id());
        item.Set("name", command->Name());
        item.Set("parameters", command->Parameters());
        list.Add(std::move(item));
    }
    Json batch;
    batch.Set("cookie", cookie);
    batch.Set("playerId", playerId);
    batch.Set("commands", std::move(list));
    return batch;
}

// Only the status and the list of responses are demanded of the batch. A single answer without id,
// status or parameters rejects the whole reply, and ReadReply then gives every command of the
// batch an error.
std::optional<GameServerBatchCommandsResponse> GameServerBatchCommandsResponse::FromJson(const Json& json) {
    const Json* answers = json.Find("responses");
    if (!json.Find("status") || !answers || !answers->IsList()) return std::nullopt;
    GameServerBatchCommandsResponse reply{
        .status = json["status"].AsInteger(), .time = json["time"].AsInteger(), .cpuTime = json["cpuTime"].AsInteger()};
    for (const Json& answer : answers->Items()) {
        const Json* parameters = answer.Find("parameters");
        if (!parameters || !answer.Find("id") || !answer.Find("status")) return std::nullopt;
        // A status that we do not know is no success.
        const auto status = answer["status"].AsInteger(-1);
        // With three known values, 0 to 2 are kept, while 3 or -1 becomes ServerError.
        const bool known = status >= 0 && status <= static_cast<int>(GameServerCommandResponseStatus::ServerError);
        // An id of -1 matches no command, since EnqueueCommand counts up from 0.
        reply.responses.emplace_back(
            answer["id"].AsInteger(-1), parameters->IsObject() ? *parameters : Json(),
            known ? static_cast<GameServerCommandResponseStatus>(status) : GameServerCommandResponseStatus::ServerError);
    }
    return reply;
}

// --- the queue ---

void GameServerCommandQueue::HandleResponses(std::vector<GameServerCommandResponse>& responses) {
    for (auto& response : responses) {
        const auto found =
            std::find_if(commands.begin(), commands.end(), [&](const auto& command) { return command->Id() == response.Id(); });
        // An answer to nobody is dropped; a command that gets none is told so in ClearCommands.
        if (found == commands.end()) continue;
        const auto command = *found;
        Guard("The answer to \"" + command->Name() + "\"", [&] { command->HandleResponse(response); });
    }
}

void GameServerCommandQueue::ClearCommands() {
    for (const auto& command : commands) {
        // This has to come before Clear, which drops the name and the error callback that an
        // OnUnanswered override may still call.
        if (!command->IsAnswered()) Guard("The end of \"" + command->Name() + "\"", [&] { command->OnUnanswered(); });
        command->Clear();
    }
    commands.clear();
}

// --- one batch on its way ---

void GameServerCommandDispatcher::Dispatch(std::shared_ptr<GameServerCommandQueue> newQueue) {
    // Taking a second queue now would lose the first one before its commands are answered.
    if (waiting) throw std::logic_error("Dispatch() called while ClientProtocol still waiting last resposne");
    queue = std::move(newQueue);
    // Set before DoDispatch, because without a network the batch is answered inside that call and
    // waiting is reset there. Set afterwards, it would stay true and block later batches.
    waiting = true;
    DoDispatch(queue->GetCommands());
}

void GameServerCommandDispatcher::DoDispatch(GameServerCommands newCommands) {
    if (CurrentReachability() == Reachability::None) return HandleResponses(BuildServerErrorResponseForEachCommand(newCommands, ""));
    // Kept beside the queue so that ReadReply and DoDisconnect can build an error for each
    // command.
    commands = std::move(newCommands);
    const std::string batch = GameServerBatchCommands{.commands = commands}.ToJson().ToText();
    www = HttpRequest::Post(GameServer::Instance()->GetURL(), {{"op", "batch"}, {"cmds", batch}});
}

void GameServerCommandDispatcher::DoUpdate() {
    if (!www || !www->IsDone()) return;
    // Taken out first: an answer's receiver may disconnect.
    const auto request = std::exchange(www, nullptr);
    auto responses = ReadReply(*request);
    // Not earlier, as ReadReply builds its error answers from this list.
    commands.clear();
    HandleResponses(std::move(responses));
}

void GameServerCommandDispatcher::DoDisconnect() {
    if (!www) return;
    std::exchange(www, nullptr)->Cancel();
    HandleResponses(BuildServerErrorResponseForEachCommand(std::exchange(commands, {}), "Disconnected"));
}

std::vector<GameServerCommandResponse> GameServerCommandDispatcher::ReadReply(const HttpRequest& request) const {
    auto* server = GameServer::Instance();
    if (request.Failed()) {
        const std::string description = "www.error -> " + request.Error();
        server->SetError(description, GameServerErrorType::ConnectivityError);
        return BuildServerErrorResponseForEachCommand(commands, description);
    }
    Json::Problem problem;
    const auto json = Json::Parse(request.Body(), &problem);
    if (!json) {
        server->SetError(kUnreadable, GameServerErrorType::Error);
        Log::Error("{0}: {1}", kUnreadable, problem.text);
    }
    // An unreadable body goes on as a null value, so it and a reply of the wrong shape share the
    // fallback below.
    auto reply = GameServerBatchCommandsResponse::FromJson(json.value_or(Json()));
    return reply ? std::move(reply->responses) : BuildServerErrorResponseForEachCommand(commands, kUnreadable);
}

void GameServerCommandDispatcher::HandleResponses(std::vector<GameServerCommandResponse> responses) {
    queue->HandleResponses(responses);
    queue->ClearCommands();
    // Lifted last: a callback that flushes meanwhile only leaves the flush flag set, and a later
    // Update sends its commands.
    waiting = false;
}

// Stands in for a reply, so that failures take the same path as answers. A cached command still
// turns such an error into its cached result.
std::vector<GameServerCommandResponse> GameServerCommandDispatcher::BuildServerErrorResponseForEachCommand(
    const GameServerCommands& commands, std::string_view description) {
    std::vector<GameServerCommandResponse> responses;
    for (const auto& command : commands) {
        Json parameters = Json::Object();
        if (!description.empty()) parameters.Set(GameServerCommand::PARAMETER_ERROR_DESCRIPTION, description);
        responses.emplace_back(command->Id(), std::move(parameters), GameServerCommandResponseStatus::ServerError);
    }
    return responses;
}

// --- the client ---

void GameServerClient::EnqueueCommand(std::shared_ptr<GameServerCommand> command) {
    command->id = nextCommandId++;
    activeCommandQueue->EnqueueCommand(std::move(command));
}

void GameServerClient::FlushQueue(bool immediate) {
    // The flag outlasts an empty queue: a command added later then leaves with the next Update.
    flush = true;
    if (immediate) Update();
}

void GameServerClient::Update() {
    // Comes first, so that a batch just answered makes room for the next one in the same call.
    commandDispatcher.DoUpdate();
    if (flush || Clock::RealNow() > nextFlushTime) Flush();
}

void GameServerClient::Flush() {
    // The time is left alone here. After a batch at 10 s, a command added at 12 s waits until 15 s
    // has passed, but one added at 40 s leaves with the next Update.
    if (activeCommandQueue->IsEmpty()) return;
    if (commandDispatcher.IsWaiting()) {
        flush = true;
        return;
    }
    // Cleared before Dispatch, which may run callbacks at once when there is no network; a flush
    // they ask for must survive.
    flush = false;
    nextFlushTime = Clock::RealNow() + FLUSH_TIME;
    commandDispatcher.Dispatch(std::exchange(activeCommandQueue, std::make_shared<GameServerCommandQueue>()));
}

}   // namespace korvanta
