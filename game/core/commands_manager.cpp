/*
 * An executed command joins the back of the queue for its kind, and the calling thread drains that
 * queue before it returns, unless a run of the same queue is already under way.
 */
#include "game/core/commands_manager.h"

namespace korvanta {

void Command::Execute() { CommandsManager::Instance().EnqueueCommand(shared_from_this()); }

void CommandsManager::EnqueueCommand(std::shared_ptr<Command> cmd) {
    const std::lock_guard issuing(enqueueHandle);
    Queue& queue = cmd->Type() == Command::CommandType::Model ? model : view;
    const std::lock_guard lock(queue.handle);
    queue.commands.push_back(std::move(cmd));
    Run(queue);
}

void CommandsManager::Run(Queue& queue) {
    // The handle is recursive, so a command that issues another of its kind gets back in here on
    // the same thread instead of blocking on itself.
    const std::lock_guard lock(queue.handle);
    if (queue.isExecuting) return;   // the one that runs is followed by the rest
    while (!queue.commands.empty()) {
        // Taken out before it runs, so that it stays alive while OnExecute appends to the deque.
        const auto command = std::move(queue.commands.front());
        queue.commands.pop_front();
        queue.isExecuting = true;
        try {
            command->OnExecute();
        } catch (const std::exception& failure) {
            Log::Error("[{0}] {1}", command->Name(), failure.what());
        }
        queue.isExecuting = false;
    }
}

}   // namespace korvanta
