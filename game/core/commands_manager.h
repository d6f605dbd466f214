#pragma once
#include <deque>
#include <memory>
#include <mutex>
#include <string>

#include "game/core/singleton.h"

namespace korvanta {

// A named piece of work, on what the game knows or on what it shows.
class Command : public std::enable_shared_from_this<Command> {
public:
    enum class CommandType { Model, View };
    Command(std::string name, CommandType type) : name(std::move(name)), type(type) {}
    virtual ~Command() = default;

    virtual void OnExecute() {}
    void Execute();   // by the manager, in its turn

    const std::string& Name() const { return name; }
    CommandType Type() const { return type; }

private:
    std::string name;
    CommandType type;
};

// Runs the commands of each kind one after the other in the order given, also those that commands give.
class CommandsManager final : public Singleton<CommandsManager> {
public:
    void EnqueueCommand(std::shared_ptr<Command> cmd);
    void ExecuteFromModel() { Run(model); }
    void ExecuteFromView() { Run(view); }

private:
    struct Queue {
        std::recursive_mutex handle;
        std::deque<std::shared_ptr<Command>> commands;
        bool isExecuting = false;
    };
    void Run(Queue& queue);
    std::recursive_mutex enqueueHandle;
    Queue model, view;
};

}   // namespace korvanta
