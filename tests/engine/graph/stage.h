#pragma once
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/graph/graph_owner.h"
#include "engine/graph/task.h"
#include "engine/loop/frame.h"

// A stage for graphs given as text, with tasks that note what happens to them.
namespace stage {

using namespace engine;

inline std::string course;                                   // what the tasks did, in order
inline std::set<std::string> truths;                         // the questions answered with yes
inline std::map<std::string, std::function<void()>> deeds;   // done inside a task's hook: "Name" on entry, "Name.OnStop", …

inline void Note(const std::string& what) { course += (course.empty() ? "" : " ") + what; }
inline void Do(const std::string& hook) {
    const auto found = deeds.find(hook);
    if (found == deeds.end()) return;
    const auto deed = found->second;   // it may take itself out
    deed();
}
inline std::string TakeCourse() { return std::exchange(course, {}); }

// Lasts some frames, or for ever when that is below 0.
class Act final : public ActionTask {
public:
    static void Describe(Fields<Act>& f) {
        f("name", &Act::name);
        f("frames", &Act::frames);
        f("fails", &Act::fails);
    }
    std::string OnInit() override { return Do(name + ".OnInit"), ""; }
    void OnExecute() override {
        left = frames;
        Note(name);
        Do(name);
        if (left == 0) EndAction(!fails);
    }
    void OnUpdate() override {
        Do(name + ".OnUpdate");
        if (--left == 0) EndAction(!fails);
    }
    void OnStop() override {
        ++stops[name];
        Do(name + ".OnStop");
    }
    static inline std::map<std::string, int> stops;

    std::string name;
    int frames = 0;
    bool fails = false;

private:
    int left = 0;
};

class Ask final : public ConditionTask {
public:
    static void Describe(Fields<Ask>& f) { f("name", &Ask::name); }
    bool OnCheck() override {
        Do(name);
        return truths.contains(name);
    }
    std::string name;
};

inline Event<> nextPressed, retryPressed;

// Keeps a signal from its event until it is asked.
template <Event<>& source> class Signal : public ConditionTask {
public:
    std::string OnInit() override {
        source.Add(this, [this] { signal = true; });
        return "";
    }
    bool OnCheck() override { return std::exchange(signal, false); }
    void OnClear() override { signal = false; }

private:
    bool signal = false;
};
class NextPressed final : public Signal<nextPressed> {};
class RetryPressed final : public Signal<retryPressed> {};

inline void Frames(int count = 1) {
    for (int i = 0; i < count; ++i) RunEngineFrame(1.0 / 60);
}

inline void Open() {
    RegisterEngine();
    Clock::UseSimulated({});
    GraphTasks::Register<Act>();
    GraphTasks::Register<Ask>();
    GraphTasks::Register<NextPressed>();
    GraphTasks::Register<RetryPressed>();
}

// An object that runs the graph from the next frame on.
template <class Owner> Owner& Play(std::string_view xml) {
    Open();
    auto& owner = Object::Create("Stage").Add<Owner>();
    owner.SetGraph(GraphAsset::Parse(xml, "Test"));
    owner.StartGraph();
    return owner;
}

}   // namespace stage
