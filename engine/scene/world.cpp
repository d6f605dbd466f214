#include "engine/scene/world.h"

#include "engine/base/log.h"
#include "engine/scene/routine.h"
#include "engine/scene/scenes.h"

namespace engine {

// All created components that override one hook, in the order in which it is called.
class HookList {
public:
    explicit HookList(Hook hook) : hook(hook) {}

    void Add(Component& component) { orders[static_cast<std::size_t>(component.type->order)].incoming.push_back(&component); }

    template <class F> void Call(const char* name, F call) {
        for (auto& order : orders) {
            order.Merge();
            // What is made during the pass waits in `incoming` for the next one.
            for (Component* component : order.members)
                if (component->ready) World::Guard(*component, name, [&] { call(*component); });
        }
    }

    void DropEnded() {
        for (auto& order : orders) {
            order.Merge();
            std::erase_if(order.members, [](const Component* component) { return component->life == Component::Life::Ended; });
        }
    }

    const Hook hook;

private:
    struct Members {
        std::vector<Component*> members, incoming;
        void Merge() {
            if (incoming.empty()) return;
            const auto isOlder = [](const Component* a, const Component* b) { return a->age < b->age; };
            std::sort(incoming.begin(), incoming.end(), isOlder);
            const auto middle = static_cast<std::ptrdiff_t>(members.size());
            members.insert(members.end(), incoming.begin(), incoming.end());
            std::inplace_merge(members.begin(), members.begin() + middle, members.end(), isOlder);
            incoming.clear();
        }
    };
    std::array<Members, static_cast<std::size_t>(FrameOrder::Hud) + 1> orders;
};

namespace {

struct WorldState {
    std::array<HookList, 9> lists{HookList(Hook::FixedStep), HookList(Hook::Frame),     HookList(Hook::Motion),
                                  HookList(Hook::LookAt),    HookList(Hook::LateFrame), HookList(Hook::Gui),
                                  HookList(Hook::AppPause),  HookList(Hook::AppFocus),  HookList(Hook::AppQuit)};
    std::vector<Component*> awaitingStart;
    std::vector<Ref<Tracked>> doomed;              // objects and components, in the order of the requests
    std::vector<std::unique_ptr<Tracked>> ended;   // their memory goes at the end of the frame
};

WorldState& TheWorld() {
    static auto* state = new WorldState;
    return *state;
}

HookList& ListOf(Hook hook) {
    for (auto& list : TheWorld().lists)
        if (list.hook == hook) return list;
    throw std::logic_error("no such hook list");
}

// A list whose memory the next one takes over: a game switches things on and off all the time, also while it does so.
template <class T> class Borrowed : public std::vector<T> {
public:
    Borrowed() {
        if (Kept().empty()) return;
        this->swap(Kept().back());
        Kept().pop_back();
    }
    ~Borrowed() {
        this->clear();
        Kept().emplace_back().swap(*this);
    }
    Borrowed(const Borrowed&) = delete;
    Borrowed& operator=(const Borrowed&) = delete;

private:
    static std::vector<std::vector<T>>& Kept() {
        static auto* kept = new std::vector<std::vector<T>>;
        return *kept;
    }
};

constexpr int kManyRounds = 1000;   // of hooks that bring forth others: more are a fault that must not stop the game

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
    Log::Error("{0} of {1} failed: {2}", doing, component.ToText(), what);
}

// --- life of trees and components ---

void World::Settle(std::span<Object* const> trees) {
    // All flags before the first hook, so that hooks find everything that became active together.
    Borrowed<Object*> changed;
    for (Object* tree : trees) tree->UpdateActivity(changed);
    if (changed.empty()) return;
    CountTreeChange();
    // Hooks may move, add or end parts of the trees while this goes on: each is judged when its turn comes.
    for (Object* object : changed) {
        Borrowed<Component*> components;
        components.assign(object->components.begin(), object->components.end());
        for (Component* component : components) {
            if (!object->active) StopRoutines(*component);
            Settle(*component);
        }
    }
}

void World::Settle(Object& tree) {
    Object* const trees[] = {&tree};
    Settle(trees);
}

void World::Settle(Component& component) {
    if (component.life == Component::Life::New && component.owner->active) {
        component.life = Component::Life::Created;
        for (auto& list : TheWorld().lists)
            if (component.type->Has(list.hook)) list.Add(component);
        Guard(component, "OnCreate", [&] { component.OnCreate(); });
    }
    const bool runs = component.life == Component::Life::Created && component.enabled && component.owner->active;
    const bool turns = component.running != runs;
    component.running = runs;
    UpdateReady(component);
    if (turns && runs) Guard(component, "OnEnable", [&] { component.OnEnable(); });
    else if (turns) Guard(component, "OnDisable", [&] { component.OnDisable(); });
}

void World::UpdateReady(Component& component) {
    component.ready = component.running && component.started && !component.owner->leaving;
    if (!component.running || component.started || component.awaitsStart) return;
    component.awaitsStart = true;
    TheWorld().awaitingStart.push_back(&component);
}

// The last hooks of a component. References still hold inside them.
void World::SayFarewell(Component& component) {
    const bool wasCreated = component.life == Component::Life::Created;
    component.life = Component::Life::Ending;
    StopRoutines(component);
    Settle(component);
    if (wasCreated) Guard(component, "OnDestroy", [&] { component.OnDestroy(); });
}

void World::End(Component& component) {
    if (component.life >= Component::Life::Ending) return;
    SayFarewell(component);
    std::erase(component.owner->components, &component);
    component.life = Component::Life::Ended;
    Expire(component);
    TheWorld().ended.emplace_back(&component);
}

void World::End(Object& tree) {
    if (tree.ending) return;
    tree.ending = true;
    // What a disable hook puts elsewhere lives on there: pools take back what is theirs.
    Settle(tree);
    EndParts(tree);
    Scenes::Unlink(tree);
    TheWorld().ended.emplace_back(&tree);
}

bool World::EndParts(Object& tree) {
    bool any = false;
    // Last hooks may bring in more; this goes on until each part has had its own.
    for (bool more = true; more; any |= more) {
        more = false;
        for (Object* object : TreeOf(tree)) {
            if (!object->IsBelow(tree)) continue;
            object->ending = true;
            const auto components = object->components;
            for (Component* component : components) {
                if (component->life >= Component::Life::Ending) continue;
                SayFarewell(*component);
                more = true;
            }
        }
    }
    for (Object* object : TreeOf(tree)) {
        for (Component* component : object->components) {
            component->life = Component::Life::Ended;
            Expire(*component);
        }
        Expire(*object);
    }
    return any;
}

// --- passes ---

void World::RunStarts() {
    auto& awaiting = TheWorld().awaitingStart;
    // A start may bring others into being; they get theirs before the frame goes on.
    for (int round = 0; !awaiting.empty(); ++round) {
        if (round == kManyRounds) {
            Log::Error("Starts bring forth starts without end; the rest waits for the next frame");
            return;
        }
        const auto starting = std::exchange(awaiting, {});
        for (Component* component : starting) {
            component->awaitsStart = false;
            if (!component->running || component->owner->leaving) continue;
            component->started = true;
            if (component->type->Has(Hook::Start)) Guard(*component, "OnStart", [&] { component->OnStart(); });
            UpdateReady(*component);
        }
    }
}

void World::RunFixedStep() {
    ListOf(Hook::FixedStep).Call("OnFixedStep", [](Component& component) { component.OnFixedStep(); });
}

void World::RunFrame() {
    ListOf(Hook::Frame).Call("OnFrame", [](Component& component) { component.OnFrame(); });
    RunRoutines();
}

void World::RunMotion() {
    ListOf(Hook::Motion).Call("OnMotion", [](Component& component) { component.OnMotion(); });
}

void World::RunLookAt() {
    ListOf(Hook::LookAt).Call("OnLookAt", [](Component& component) { component.OnLookAt(); });
}

void World::RunLateFrame() {
    ListOf(Hook::LateFrame).Call("OnLateFrame", [](Component& component) { component.OnLateFrame(); });
}

void World::RunGui(void (*prepare)()) {
    ListOf(Hook::Gui).Call("OnGui", [prepare](Component& component) {
        prepare();
        component.OnGui();
    });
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
    auto& state = TheWorld();
    for (int round = 0; !state.doomed.empty(); ++round) {
        if (round == kManyRounds) {
            Log::Error("Last hooks doom others without end; the rest waits for the next frame");
            break;
        }
        for (const auto& doomed : std::exchange(state.doomed, {})) {
            if (auto* object = dynamic_cast<Object*>(doomed.Get())) End(*object);
            else if (auto* component = dynamic_cast<Component*>(doomed.Get())) End(*component);
        }
    }
    if (state.ended.empty()) return;
    // Code that has closed its own screen goes on, and may have put more below it since.
    for (bool more = true; more;) {
        more = false;
        for (std::size_t i = 0; i < state.ended.size(); ++i)
            if (auto* tree = dynamic_cast<Object*>(state.ended[i].get())) more |= EndParts(*tree);
    }
    for (auto& list : state.lists) list.DropEnded();
    std::erase_if(state.awaitingStart, [](const Component* component) { return component->life == Component::Life::Ended; });
    const auto memory = std::exchange(state.ended, {});   // what dies now may end others
}

// --- requests ---

void Destroy(Object& object) { TheWorld().doomed.push_back(object); }
void Destroy(Component& component) { TheWorld().doomed.push_back(component); }
void DestroyNow(Object& object) { World::End(object); }
void DestroyNow(Component& component) { World::End(component); }

}   // namespace engine
