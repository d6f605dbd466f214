#include "engine/scene/world.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/routine.h"
#include "engine/scene/scenes.h"

namespace engine {

namespace {

constexpr std::size_t kOrders = static_cast<std::size_t>(FrameOrder::Hud) + 1;

bool IsOlder(const Component* a, const Component* b);

// All components that override one hook, in the order in which it is called.
class HookList {
public:
    explicit HookList(Hook hook) : hook(hook) {}

    void Add(Component& component, FrameOrder order) { orders[static_cast<std::size_t>(order)].incoming.push_back(&component); }

    template <class F> void Call(const char* name, F call) {
        for (auto& order : orders) {
            order.Merge();
            // What is made during the pass waits in `incoming` for the next one.
            for (Component* component : order.members) {
                if (!IsReady(*component)) continue;
                World::Guard(*component, name, [&] { call(*component); });
            }
        }
    }

    void DropDead() {
        for (auto& order : orders) {
            order.Merge();
            std::erase_if(order.members, IsDead);
        }
    }

    const Hook hook;

private:
    static bool IsReady(const Component& component);
    static bool IsDead(const Component* component);

    struct Members {
        std::vector<Component*> members, incoming;
        void Merge() {
            if (incoming.empty()) return;
            std::sort(incoming.begin(), incoming.end(), IsOlder);
            const auto middle = static_cast<std::ptrdiff_t>(members.size());
            members.insert(members.end(), incoming.begin(), incoming.end());
            std::inplace_merge(members.begin(), members.begin() + middle, members.end(), IsOlder);
            incoming.clear();
        }
    };
    std::array<Members, kOrders> orders;
};

struct State {
    std::array<HookList, 7> lists{HookList(Hook::FixedStep), HookList(Hook::Frame),    HookList(Hook::LateFrame), HookList(Hook::Gui),
                                  HookList(Hook::AppPause),  HookList(Hook::AppFocus), HookList(Hook::AppQuit)};
    std::vector<Component*> awaitingStart;
    std::vector<Ref<Object>> doomedObjects;
    std::vector<Ref<Component>> doomedComponents;
    std::vector<std::pair<Ref<Object>, double>> doomedLater;
    std::vector<Object*> deadObjects;         // ended; their memory goes at the end of the frame
    std::vector<Component*> deadComponents;
};

State& TheState() {
    static auto* state = new State;
    return *state;
}

HookList& ListOf(Hook hook) {
    for (auto& list : TheState().lists)
        if (list.hook == hook) return list;
    throw std::logic_error("no such hook list");
}

}   // namespace

// The flags of a component are the scene room's alone; this is its key to them.
struct ComponentFlags {
    static std::uint64_t Age(const Component& c) { return c.age; }
    static bool& Ready(Component& c) { return c.ready; }
    static bool& Started(Component& c) { return c.started; }
    static bool& AwaitsStart(Component& c) { return c.awaitsStart; }
    static bool& Created(Component& c) { return c.created; }
    static bool& Running(Component& c) { return c.running; }
    static bool& Silent(Component& c) { return c.silent; }
    static bool& Dying(Component& c) { return c.dying; }
    static const ComponentType& Type(const Component& c) { return *c.type; }
    static void Settle(Component& c) { c.ready = c.running && c.started && !c.silent && !c.dying; }
};
using Flags = ComponentFlags;

struct ObjectFlags {
    static bool& Active(Object& o) { return o.active; }
    static bool& Dying(Object& o) { return o.dying; }
    static bool Dormant(const Object& o) { return o.dormant; }
    static std::vector<Component*>& Components(Object& o) { return o.components; }
};

namespace {

bool IsOlder(const Component* a, const Component* b) { return Flags::Age(*a) < Flags::Age(*b); }
bool HookList::IsReady(const Component& component) { return Flags::Ready(const_cast<Component&>(component)); }
bool HookList::IsDead(const Component* component) { return Flags::Dying(const_cast<Component&>(*component)); }

void CollectTree(Object& object, std::vector<Object*>& tree) {
    tree.push_back(&object);
    for (Object* child : object.Children()) CollectTree(*child, tree);
}

std::vector<Object*> TreeOf(Object& object) {
    std::vector<Object*> tree;
    CollectTree(object, tree);
    return tree;
}

}   // namespace

void World::LogFailure(const Component& component, const char* doing, const char* what) {
    Log::Error("{0} of {1} ({2}) failed: {3}", doing, component.Owner().Name(), PlainName(typeid(component)), what);
}

// --- life of trees and components ---

void World::Run(Component& component) {
    auto& created = Flags::Created(component);
    const ComponentType& type = Flags::Type(component);
    if (!created) {
        created = true;
        for (auto& list : TheState().lists)
            if (type.Has(list.hook)) list.Add(component, type.order);
        Guard(component, "OnCreate", [&] { component.OnCreate(); });
    }
    if (!component.IsEnabled() || component.IsRunning() || Flags::Dying(component) || !component.Owner().IsActive()) return;
    Flags::Running(component) = true;
    if (!Flags::Started(component) && !Flags::AwaitsStart(component)) {
        Flags::AwaitsStart(component) = true;
        TheState().awaitingStart.push_back(&component);
    }
    Flags::Settle(component);
    Guard(component, "OnEnable", [&] { component.OnEnable(); });
}

void World::Halt(Component& component) {
    if (!component.IsRunning()) return;
    Flags::Running(component) = false;
    Flags::Settle(component);
    Guard(component, "OnDisable", [&] { component.OnDisable(); });
}

void World::Wake(Object& tree) {
    if (ObjectFlags::Dormant(tree)) return;
    CountTreeChange();
    // Hooks may move, add or end parts of the tree while this goes on: each part is judged when its turn comes.
    const auto objects = TreeOf(tree);
    for (Object* object : objects) {
        const Object* parent = object->Parent();
        ObjectFlags::Active(*object) = object->IsActiveSelf() && !ObjectFlags::Dying(*object) && (!parent || parent->IsActive());
    }
    for (Object* object : objects) {
        const auto components = object->Components();
        for (Component* component : components)
            if (object->IsActive() && !Flags::Dying(*component)) Run(*component);
    }
}

void World::Rest(Object& tree) {
    CountTreeChange();
    const auto objects = TreeOf(tree);
    for (Object* object : objects) ObjectFlags::Active(*object) = false;
    for (Object* object : objects) {
        const auto components = object->Components();
        for (Component* component : components) {
            if (component->IsRunning()) StopRoutines(*component);
            Halt(*component);
        }
    }
}

void World::Silence(Object& tree) {
    for (Object* object : TreeOf(tree))
        for (Component* component : object->Components()) {
            Flags::Silent(*component) = true;
            Flags::Settle(*component);
        }
}

// The last hooks of a component. References still hold inside them.
static void SayFarewell(Component& component) {
    StopRoutines(component);
    if (Flags::Created(component)) World::Guard(component, "OnDestroy", [&] { component.OnDestroy(); });
    Flags::Dying(component) = true;
    Flags::Settle(component);
}

void World::End(Component& component) {
    if (Flags::Dying(component)) return;
    Halt(component);
    SayFarewell(component);
    std::erase(ObjectFlags::Components(component.Owner()), &component);
    Expire(component);
    TheState().deadComponents.push_back(&component);
}

void World::End(Object& tree) {
    if (ObjectFlags::Dying(tree)) return;
    Rest(tree);
    const auto objects = TreeOf(tree);
    for (Object* object : objects) ObjectFlags::Dying(*object) = true;
    for (Object* object : objects) {
        const auto components = object->Components();
        for (Component* component : components)
            if (!Flags::Dying(*component)) SayFarewell(*component);
    }
    Scenes::Disown(tree);
    // Again, for what the last hooks have added or taken away.
    for (Object* object : TreeOf(tree)) {
        for (Component* component : object->Components()) {
            Flags::Dying(*component) = true;
            Flags::Settle(*component);
            Expire(*component);
        }
        Expire(*object);
    }
    TheState().deadObjects.push_back(&tree);
}

// --- passes ---

void World::RunStarts() {
    auto& awaiting = TheState().awaitingStart;
    // A start may bring others into being; they get theirs before the frame goes on.
    for (int round = 0; !awaiting.empty(); ++round) {
        if (round == 1000) {
            Log::Error("Starts bring forth starts without end; the rest waits for the next frame");
            return;
        }
        const auto starting = std::exchange(awaiting, {});
        for (Component* component : starting) {
            Flags::AwaitsStart(*component) = false;
            if (!component->IsRunning() || Flags::Silent(*component) || Flags::Dying(*component)) continue;
            Flags::Started(*component) = true;
            if (Flags::Type(*component).Has(Hook::Start)) Guard(*component, "OnStart", [&] { component->OnStart(); });
            Flags::Settle(*component);
        }
    }
}

void World::RunFixedStep() {
    ListOf(Hook::FixedStep).Call("OnFixedStep", [](Component& component) { component.OnFixedStep(); });
}

void World::RunFrame() {
    ListOf(Hook::Frame).Call("OnFrame", [](Component& component) { component.OnFrame(); });
    RunRoutines();
    auto& later = TheState().doomedLater;
    for (auto& [object, when] : later)
        if (object && Clock::Now() >= when) Destroy(*object), object = nullptr;
    std::erase_if(later, [](const auto& entry) { return !entry.first; });
}

void World::RunLateFrame() {
    ListOf(Hook::LateFrame).Call("OnLateFrame", [](Component& component) { component.OnLateFrame(); });
}

void World::RunGui() {
    ListOf(Hook::Gui).Call("OnGui", [](Component& component) { component.OnGui(); });
}

void World::RunAppPause(bool paused) {
    ListOf(Hook::AppPause).Call("OnAppPause", [paused](Component& component) { component.OnAppPause(paused); });
}

void World::RunAppFocus(bool focused) {
    ListOf(Hook::AppFocus).Call("OnAppFocus", [focused](Component& component) { component.OnAppFocus(focused); });
}

void World::RunAppQuit() {
    ListOf(Hook::AppQuit).Call("OnAppQuit", [](Component& component) { component.OnAppQuit(); });
}

void World::RunDeletions() {
    auto& state = TheState();
    // Last hooks may doom more.
    while (!state.doomedObjects.empty() || !state.doomedComponents.empty()) {
        for (const auto& component : std::exchange(state.doomedComponents, {}))
            if (component) End(*component);
        for (const auto& object : std::exchange(state.doomedObjects, {}))
            if (object) End(*object);
    }
    if (state.deadObjects.empty() && state.deadComponents.empty()) return;
    for (auto& list : state.lists) list.DropDead();
    std::erase_if(state.awaitingStart, [](Component* component) { return Flags::Dying(*component); });
    for (Component* component : std::exchange(state.deadComponents, {})) delete component;
    for (Object* object : std::exchange(state.deadObjects, {})) delete object;
}

// --- requests ---

void Destroy(Object& object) { TheState().doomedObjects.push_back(object); }
void Destroy(Component& component) { TheState().doomedComponents.push_back(component); }
void DestroyAfter(Object& object, float seconds) { TheState().doomedLater.emplace_back(object, Clock::Now() + seconds); }
void DestroyNow(Object& object) { World::End(object); }
void DestroyNow(Component& component) { World::End(component); }

}   // namespace engine
