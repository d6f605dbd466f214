#include "game/data/net/black_norl.h"

#include "engine/base/enums.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/device/platform.h"
#include "engine/net/reachability.h"
#include "engine/scene/scenes.h"
#include "game/data/net/token_helper.h"

namespace korvanta {

void BlackNorl::Initialize() { Scenes::Keep(Owner().Root()); }

void BlackNorl::ExecuteCommandNowOrQueue(std::shared_ptr<BZCommand> cmd) {
    if (!curCommand) {
        curCommand = std::move(cmd);
        curCommand->Execute();
        return;
    }
    Log::Info("Queue command. cmd: {0}", EnumName(cmd->GetCommandType()));
    commandQueue.push_back(std::move(cmd));
}

void BlackNorl::OnFrame() {
    while (const auto running = curCommand) {   // after a rest several may have been answered
        Guard("The answer to \"" + running->Name() + "\"", [&] { running->Update(); });
        if (!running->IsFinished()) return;
        curCommand = nullptr;
        if (commandQueue.empty()) return;
        curCommand = std::move(commandQueue.front());
        commandQueue.pop_front();
        Log::Info("Taking a command from queue. cmd: {0}", EnumName(curCommand->GetCommandType()));
        if (curCommand->GetState() == CommandState::NotYetExecuted) curCommand->Execute();
    }
}

void BlackNorl::OnRest() {
    OnFrame();
    for (const auto& command : commandQueue)
        if (command->GetState() == CommandState::NotYetExecuted) command->Execute();
}

std::int64_t BlackNorl::GetToken(std::int64_t userId) const { return TokenHelper::GetToken(userId, tokenSalt); }

bool BlackNorl::IsAvailable() const { return CurrentReachability() != Reachability::None; }

std::string BlackNorl::GetUsername() const { return Platform::Current().kind == PlatformKind::Editor ? editorTestUserName : std::string(); }

bool BlackNorl::IsUserAuthenticated() {
    username = GetUsername();
    return Platform::Current().kind != PlatformKind::Other;   // where no user has a name
}

void BlackNorl::SetTestUserName(std::string_view un) {
    Log::Info("SetTestUserName name: {0}", un);
    editorTestUserName = un;
}

}   // namespace korvanta
