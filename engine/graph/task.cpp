#include "engine/graph/task.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/graph/graph_owner.h"

namespace engine {

Object& GraphTask::Owner() const { return graph->Owner(); }
Blackboard& GraphTask::Board() const { return graph->Board(); }

void ActionTask::EndAction(bool success) {
    if (!running) return;
    running = false;
    succeeded = success;
}

float ActionTask::Seconds() const { return static_cast<float>(Clock::Now() - enteredAt); }

static std::map<std::string, GraphTasks::Type, std::less<>>& Registered() {
    static std::map<std::string, GraphTasks::Type, std::less<>> types;
    return types;
}

void GraphTasks::Add(Type type) {
    const auto [place, added] = Registered().try_emplace(type.name, type);
    if (!added && place->second.fields != type.fields) Log::Error("Two task classes are called {0}", type.name);
}

const GraphTasks::Type* GraphTasks::Find(std::string_view name) {
    const auto found = Registered().find(name);
    return found == Registered().end() ? nullptr : &found->second;
}

}   // namespace engine
