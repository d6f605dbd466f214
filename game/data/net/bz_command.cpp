/*
 * Sends one operation as an HTTP post and polls it until an answer, a failure or the time limit
 * ends it. Execute starts the request and the clock. Update adds up real time, cuts the payload
 * out of the tags in the body and passes it to CommandResponse, which calls the receiver. The
 * state is settled before that call, so a receiver may execute the same command again.
 */
#include "game/data/net/bz_command.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "game/core/string_util.h"
#include "game/data/net/game_server.h"

namespace korvanta {

namespace {

// Without a game server the path stands alone, as "/giftconsole". The base is read at each call,
// and a command keeps the text it was built with, so a later change of server does not reach it.
std::string Below(std::string_view path) {
    const auto* server = GameServer::Instance();
    return (server ? server->GetBaseURL() : std::string()) + std::string(path);
}

// None without both tags.
std::optional<std::string> Between(std::string_view text, std::string_view begin, std::string_view end) {
    const auto from = text.find(begin);
    if (from == text.npos) return std::nullopt;
    // The end tag is sought only behind the begin tag, so one that stands earlier is passed over.
    // "a[res]12[/res]b" gives "12", and "[res][/res]" gives an empty text, which still counts as
    // found.
    const auto inner = text.substr(from + begin.size());
    const auto to = inner.find(end);
    return to == inner.npos ? std::nullopt : std::optional<std::string>(inner.substr(0, to));
}

}   // namespace

std::string BZCommand::PlayerCatalogURL() { return Below("/playercatalog"); }
std::string BZCommand::UserDataCatalogURL() { return Below("/userdatacatalog"); }
std::string BZCommand::GiftConsoleURL() { return Below("/giftconsole"); }

BZCommand::BZCommand(BZCommandType commandType, std::string url, std::string cmdName, std::string cmdChunk, BlackNorlRes cbRes)
    : url(std::move(url)), cmdName(std::move(cmdName)), cmdChunk(std::move(cmdChunk)), cbRes(std::move(cbRes)), commandType(commandType) {}

void BZCommand::Execute() {
    // Only a running command is refused, and its receiver is not called for the refusal. A
    // finished or timed-out one may start again.
    if (state == CommandState::Executing) {
        Log::Error("Cannot execute command {0} because is still executing.", cmdName);
        return;
    }
    www = HttpRequest::Post(url, {{"op", cmdName}, {"dt", cmdChunk}});
    waiting = true;
    accumTime = 0;
    lastTime = Clock::RealNow();
    state = CommandState::Executing;
}

void BZCommand::Update() {
    if (!waiting) return;
    const double now = Clock::RealNow();
    const auto delta = static_cast<float>(now - lastTime);
    lastTime = now;
    // Asked before the limit is checked: an answer that is here by this frame counts, even if a
    // long frame has carried the wait past the limit.
    if (!www->IsDone()) {
        accumTime += delta;
        if (accumTime <= TimeOut) return;
        waiting = false;
        www = nullptr;   // it goes on, and nobody hears of it
        // The next command may start in this frame, whatever the receiver does.
        state = CommandState::TimeOut;
        CommandResponse(false, "Timeout", accumTime);
        return;
    }
    waiting = false;
    state = CommandState::Executed;
    // The member is emptied before the receiver runs, since that may call Execute and put a new
    // request there. The local pointer keeps the old one alive while its error or body is read.
    const auto request = std::exchange(www, nullptr);
    if (request->Failed()) return CommandResponse(false, request->Error(), accumTime);
    const std::string body = StringUtil::ASCIIGetString(AsBytes(request->Body()));
    // The success tags are tried first and win if a body holds both pairs. A body with neither is
    // reported whole as a failure.
    if (const auto payload = Between(body, ResBegin, ResEnd)) return CommandResponse(true, *payload, accumTime);
    if (const auto failure = Between(body, ResErrBegin, ResErrEnd)) return CommandResponse(false, *failure, accumTime);
    CommandResponse(false, Format("Unknown server response. Response: {0} Error: {1}", body, ""), accumTime);
}

void BZCommand::CommandResponse(bool res, const std::string& data, float responseTime) {
    // Most answers are not for the log: that to a login holds what tokens are made with.
    if (commandType == BZCommandType::CmdUpdateUserData)
        Log::Info("CmdUpdateUserData Server response: {0} data: {1} time: {2} secs", res, data, responseTime);
    if (commandType == BZCommandType::CmdSyncPlayerCatalog)
        Log::Info("Server response: {0} data: {1} time: {2} secs", res, data, responseTime);
    cbRes(res, data);
}

}   // namespace korvanta
