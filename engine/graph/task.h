#pragma once
#include <memory>
#include <string>

#include "engine/scene/fields.h"
#include "engine/scene/object.h"

namespace engine {

class Blackboard;
class GraphOwner;

// What both kinds of task have: the graph they stand in. Tasks live as long as their graph and keep their
// fields between visits. Their data is listed in Describe, like a component's.
class GraphTask : public Tracked {
public:
    GraphOwner& Graph() const { return *graph; }
    Object& Owner() const;
    Blackboard& Board() const;

    // Once, when the graph is built. A text is an error: it is logged, and the task counts as failing.
    virtual std::string OnInit() { return {}; }

private:
    friend class GraphRunner;
    GraphOwner* graph = nullptr;
    bool unusable = false;   // its OnInit failed
};

// Does something, for one frame or many. A state machine leaves the state, a tree goes on, when it has ended.
class ActionTask : public GraphTask {
public:
    virtual void OnExecute() {}   // entered
    virtual void OnUpdate() {}    // each frame after that, while it runs
    virtual void OnStop() {}      // it has ended, or was interrupted; once for each OnExecute
    virtual void OnPause() {}     // the graph has been paused

    // From any hook or callback; without effect while the task is not running. The graph moves on as soon as the
    // hook has returned; when called from elsewhere, in its next pass.
    void EndAction(bool success = true);
    bool IsRunning() const { return running; }
    float Seconds() const;   // of the game's time, since it was entered

private:
    friend class GraphRunner;
    bool entered = false;   // and not yet left: OnStop is owed
    bool running = false;   // entered, and has not ended
    bool succeeded = false;
    double enteredAt = 0;
};

// Answers a question each time the graph comes to it. In a state machine all transitions that name the same
// condition share one object, so a signal it has kept moves one step.
class ConditionTask : public GraphTask {
public:
    virtual bool OnCheck() = 0;
    virtual void OnClear() {}   // forgets a signal kept since the last check
};

// Task classes by name, for graphs in files.
class GraphTasks {
public:
    struct Type {
        std::string name;
        const FieldList* fields;
        std::unique_ptr<GraphTask> (*create)();
        void* (*data)(GraphTask&);
        bool isCondition;
    };
    template <class T> static void Register() {
        RememberFields(typeid(T), FieldsOf<T>());
        Add({PlainName(typeid(T)), &FieldsOf<T>(), []() -> std::unique_ptr<GraphTask> { return std::make_unique<T>(); },
             [](GraphTask& task) -> void* { return static_cast<T*>(&task); }, std::is_base_of_v<ConditionTask, T>});
    }
    static const Type* Find(std::string_view name);

private:
    static void Add(Type type);
};

}   // namespace engine
