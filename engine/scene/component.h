#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <typeinfo>

#include "engine/scene/fields.h"

namespace engine {

class Object;
class Collider;
class World;
struct ComponentType;

// When a component's frame hook runs among all others; within one order the older component goes first.
enum class FrameOrder : std::uint8_t { Input, Match, Teams, Actions, Movers, Rest, Hud };

// A behaviour or a piece of data on an object. Derive, override the hooks you need, and declare
//   static constexpr auto frameOrder = FrameOrder::Match;
// where the order of frames matters. Hooks that nobody overrides cost nothing.
class Component : public Tracked {
public:
    Component() { ++arrivals; }
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;

    Object& Owner() const { return *owner; }
    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool on);
    bool IsRunning() const { return running; }               // enabled, on an object that is active in the scene
    bool IsReady() const { return ready; }                   // running, started, its scene not about to be replaced: passes run only these
    bool IsEnding() const { return life >= Life::Ending; }   // its last hooks run or have run
    std::string ToText() const;                              // "Name (Class)", for log lines

    // Grows whenever components are made or objects become active: until then, who was not found is not there.
    static std::uint64_t Arrivals() { return arrivals; }

    // In the order they are called.
    virtual void OnCreate() {}      // once, when the object first becomes active
    virtual void OnEnable() {}      // each time it begins to run
    virtual void OnStart() {}       // once, before its first frame or step, after the creation of all that came with it
    virtual void OnFixedStep() {}   // each step of 1/60 s of scaled time
    virtual void OnFrame() {}
    virtual void OnMotion() {}      // clips and whatever else moves by itself go on, after all frame hooks and graphs
    virtual void OnLateFrame() {}   // after all of these
    virtual void OnGui() {}         // draws with the immediate-mode GUI
    virtual void OnDisable() {}     // each time it ceases to run, also before its end
    virtual void OnDestroy() {}     // once, if it was created

    virtual void OnTriggerEnter(Collider&) {}
    virtual void OnLookAt() {}   // may set the head's target, after the clips have posed the body
    virtual void OnAppPause(bool) {}
    virtual void OnAppFocus(bool) {}
    virtual void OnAppQuit() {}

private:
    friend class Object;
    friend class World;
    friend class HookList;
    friend const ComponentType& TypeOf(const Component& component);
    enum class Life : std::uint8_t { New, Created, Ending, Ended };
    static inline std::uint64_t arrivals = 0;

    Object* owner = nullptr;
    const ComponentType* type = nullptr;
    std::uint64_t age = 0;   // the older, the smaller
    Life life = Life::New;
    bool enabled = true;
    bool running = false;
    bool started = false;
    bool awaitsStart = false;
    bool ready = false;
};

// Which hooks a class overrides.
// clang-format off
enum class Hook : std::uint8_t { Start, FixedStep, Frame, Motion, LateFrame, Gui, TriggerEnter, LookAt, AppPause, AppFocus, AppQuit, Count };
// clang-format on

// What the engine knows of a component class.
struct ComponentType {
    std::string name;
    std::type_index id = typeid(void);
    const FieldList* fields = nullptr;
    std::unique_ptr<Component> (*create)() = nullptr;   // null for abstract classes
    void* (*data)(Component&) = nullptr;                // the object that the fields' offsets start from
    bool (*isBaseOf)(const Component&) = nullptr;       // or the component's own class
    std::uint32_t hooks = 0;
    FrameOrder order = FrameOrder::Rest;

    bool Has(Hook hook) const { return hooks >> static_cast<int>(hook) & 1; }

    template <class T> static const ComponentType& Of();
    // Makes the class known to templates and scenes by its name.
    template <class T> static void Register() { Add(Of<T>()); }
    static const ComponentType* Find(std::string_view name);
    // The class whose fields may stand as attributes of the object itself: the canvas rect.
    static void UseForObjectAttributes(const ComponentType& type);
    static const ComponentType* ForObjectAttributes();

private:
    static void Add(const ComponentType& type);
};

const ComponentType& TypeOf(const Component& component);
// The name of a class without its namespaces.
std::string PlainName(std::type_index type);
// Lets links and events find the fields and operations of a live thing by its class.
void RememberFields(std::type_index type, const FieldList& fields);
const FieldList* FieldsOfLive(Tracked& object);

template <class T> const ComponentType& ComponentType::Of() {
    static const ComponentType type = [] {
        ComponentType made;
        made.name = PlainName(typeid(T));
        made.id = typeid(T);
        made.fields = &FieldsOf<T>();
        RememberFields(made.id, *made.fields);
        made.data = [](Component& component) -> void* { return static_cast<T*>(&component); };
        made.isBaseOf = [](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; };
        if constexpr (std::is_default_constructible_v<T>)
            made.create = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
        if constexpr (requires { T::frameOrder; }) made.order = T::frameOrder;
        const auto mark = [&made](Hook hook, bool overridden) {
            made.hooks |= static_cast<std::uint32_t>(overridden) << static_cast<int>(hook);
        };
        mark(Hook::Start, !std::is_same_v<decltype(&T::OnStart), void (Component::*)()>);
        mark(Hook::FixedStep, !std::is_same_v<decltype(&T::OnFixedStep), void (Component::*)()>);
        mark(Hook::Frame, !std::is_same_v<decltype(&T::OnFrame), void (Component::*)()>);
        mark(Hook::Motion, !std::is_same_v<decltype(&T::OnMotion), void (Component::*)()>);
        mark(Hook::LateFrame, !std::is_same_v<decltype(&T::OnLateFrame), void (Component::*)()>);
        mark(Hook::Gui, !std::is_same_v<decltype(&T::OnGui), void (Component::*)()>);
        mark(Hook::TriggerEnter, !std::is_same_v<decltype(&T::OnTriggerEnter), void (Component::*)(Collider&)>);
        mark(Hook::LookAt, !std::is_same_v<decltype(&T::OnLookAt), void (Component::*)()>);
        mark(Hook::AppPause, !std::is_same_v<decltype(&T::OnAppPause), void (Component::*)(bool)>);
        mark(Hook::AppFocus, !std::is_same_v<decltype(&T::OnAppFocus), void (Component::*)(bool)>);
        mark(Hook::AppQuit, !std::is_same_v<decltype(&T::OnAppQuit), void (Component::*)()>);
        return made;
    }();
    return type;
}

}   // namespace engine
