#pragma once
#include <functional>
#include <mutex>
#include <type_traits>
#include <typeinfo>
#include <utility>

#include "engine/base/log.h"
#include "engine/scene/object.h"
#include "game/core/engine.h"

namespace korvanta {

// A manager that lives on a scene object. It registers itself when it is created, or when somebody asks for it
// before that; set it up in Initialize, not in the constructor. T is the deriving class.
template <class T> class SceneSingleton : public Component {
public:
    SceneSingleton() { ++living; }
    ~SceneSingleton() override { --living; }

    // A derived class with hooks of its own calls these first.
    void OnCreate() override {
        if (IsReady()) {
            if (registered != this) Log::Error("Two instances of the same singleton '{0}'", ToText());
            return;
        }
        Register(*this);
        InitializeOnce();
    }
    void OnDestroy() override {
        Destroy();
        destroyed = true;
        needInitialization = true;
        registered = nullptr;
    }

    // Null when there is none; that is an error only until one has been there.
    static T* Instance() {
        if (!destroyed && !needInitialization)
            if (auto* ready = registered.Get()) return static_cast<T*>(ready);
        return Find();
    }
    static bool IsReady() { return !destroyed && registered; }
    static bool IsAvailable() { return IsReady() || Search(); }
    // if (auto* ui = NorlUIManager::IfAny()) ui->…; null without an error when there is none
    static T* IfAny() { return IsAvailable() ? Instance() : nullptr; }
    static void Dispose() {
        if (!IsReady()) return;
        engine::Destroy(registered->Owner());
        registered = nullptr;
    }

protected:
    virtual void Initialize() {}
    virtual void Destroy() {}
    static bool Destroyed() { return destroyed; }

private:
    static void Register(SceneSingleton& one) {
        // The last one may have gone without its last hook: found by others, then hidden before it woke.
        if (!destroyed) needInitialization = true;
        registered = one;
        destroyed = false;
    }
    static void InitializeOnce() {
        if (!needInitialization) return;
        needInitialization = false;
        initializedAtLeastOnce = true;
        registered->Initialize();
    }
    // One that has yet to wake. A search in vain is not repeated for every frame.
    static T* Search() {
        if (living == 0 || searched == Component::Arrivals()) return nullptr;
        T* found = FindComponent<T>();
        if (!found) searched = Component::Arrivals();
        return found;
    }
    static T* Find() {
        if (!IsReady())
            if (T* found = Search()) Register(*found);
        if (!IsReady()) {
            if (!initializedAtLeastOnce) Log::Error("Missing Singleton '{0}'", PlainName(typeid(T)));
            return nullptr;
        }
        InitializeOnce();
        return static_cast<T*>(registered.Get());
    }

    static inline Ref<SceneSingleton> registered;
    static inline std::uint64_t searched = 0;   // at so many arrivals
    static inline int living = 0;               // in templates, too
    static inline bool destroyed = true, initializedAtLeastOnce = false, needInitialization = true;
};

// Tells a manager something, if there is one: not every match has every part of its screen.
template <class T, class Result, class... Wanted, class... Given> void Tell(Result (T::*what)(Wanted...), Given&&... given) {
    if (T* manager = T::IfAny()) (manager->*what)(std::forward<Given>(given)...);
}

// Asks a manager by a getter or a field: Ask(&Scoreboard::IsTimeOver). Without one the answer is no, 0 or none.
template <class T, class What, class... Given> auto Ask(What T::*what, Given&&... given) {
    using Answer = std::decay_t<std::invoke_result_t<What T::*, T*, Given...>>;
    T* manager = T::IfAny();
    return manager ? Answer(std::invoke(what, manager, std::forward<Given>(given)...)) : Answer();
}

// A manager without a scene object, made when first asked for.
template <class T> class Singleton : public Tracked {
public:
    static T& Instance() {
        const std::lock_guard lock(handler);
        if (!instance) {
            // Stored first: Initialize may ask for it again.
            instance = new T;
            static_cast<Singleton*>(instance)->Initialize();
        }
        return *instance;
    }
    static void Release() {
        const std::lock_guard lock(handler);
        T* released = instance;
        if (released) static_cast<Singleton*>(released)->OnRelease();
        instance = nullptr;
        delete released;
    }

protected:
    virtual void Initialize() {}
    virtual void OnRelease() {}

private:
    static inline std::recursive_mutex handler;
    static inline T* instance = nullptr;   // until the process ends: others may use it in their last moments
};

}   // namespace korvanta
