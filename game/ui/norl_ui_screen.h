#pragma once
#include <typeinfo>

#include "engine/base/log.h"
#include "game/core/engine.h"
#include "game/ui/flow/norl_ui_transition.h"
#include "game/ui/norl_ui.h"

namespace korvanta {

// What all kinds of screens share: they hear from the GUI root on their object, and wait for what brings them in.
class NorlUIScreenBase : public Component {
public:
    static void Describe(Fields<NorlUIScreenBase>&) {}
    void OnCreate() override;

protected:
    virtual void OnAwake() {}
    virtual void OnNorlUIRefresh() {}                                    // shown again as it was
    virtual void OnAboutToBeHidden() {}                                  // the screen flow leads away from it
    virtual void OnShowTransitionsEnd(bool refresh) { (void)refresh; }   // it stands where it belongs
    virtual void Init(const NorlUIParameters& parameters) = 0;

    Ref<NorlUI> norlUI;

private:
    void OnNorlUIInitInternal(NorlUI& g, const NorlUIParameters& parameters);
    void OnNorlUIRefreshInternal(NorlUI& g);
    void OnAboutToBeHiddenInternal(NorlUI& g);
    void WaitForShowTransitions(bool refresh);
    void OnShowTransitionEnd(const NorlUIOnTransitionEndEvent& evt);
    void StopListening();

    int waitingTransitionsCount = 0;
    bool waitingTransitionRefresh = false;
};

// The logic of a screen, beside its NorlUI.
class NorlUIScreen : public NorlUIScreenBase {
public:
    static void Describe(Fields<NorlUIScreen>&) {}

protected:
    virtual void InitCommon() {}   // each time it is shown anew; then one of these
    virtual void InitGameMode() {}
    virtual void InitUIFlowMode() {}
    void OnNorlUIInit();

    template <class T> std::shared_ptr<T> Parameters() const { return std::dynamic_pointer_cast<T>(norlUIScreenParameters); }
    NorlUIParameters norlUIScreenParameters;   // of the last init

private:
    void Init(const NorlUIParameters& parameters) final;
};

// Answers a T whatever was given: a fresh one for nothing or for something else.
template <class T> std::shared_ptr<T> TakeParameters(const NorlUIParameters& parameters) {
    if (auto fitting = std::dynamic_pointer_cast<T>(parameters)) return fitting;
    if (const NorlUIScreenParameters* other = parameters.get())
        Log::Error("Received parameters are not of the correct kind, expected {0} but got {1}", PlainName(typeid(T)),
                   PlainName(typeid(*other)));
    return std::make_shared<T>();
}

// A screen that always gets parameters of its own kind.
template <class T> class NorlUIScreenWithParameters : public NorlUIScreenBase {
protected:
    virtual void OnNorlUIInit(const std::shared_ptr<T>& parameters) { (void)parameters; }

private:
    void Init(const NorlUIParameters& parameters) final { OnNorlUIInit(TakeParameters<T>(parameters)); }
};

// A screen that others find by its class. T is the deriving class; its template is made at the start and kept.
template <class T> class NorlUIScreenSingleton : public NorlUIScreenBase {
public:
    void OnCreate() override {
        if (instance) Log::Error("Two instances of the same NorlUI singleton '{0}'", ToText());
        else instance = this;
        if (const NorlUI* root = Owner().template Get<NorlUI>()) {
            if (!root->Precreate) Log::Error("NorlUIScreenSingleton instance must have NorlUI.Precreate set to true");
            if (root->DestroyOnHide) Log::Error("NorlUIScreenSingleton instance must have NorlUI.DestroyOnHide set to false");
        }
        NorlUIScreenBase::OnCreate();
    }
    static T* Instance() {
        if (!instance) Log::Error("Missing NorlUI Singleton '{0}'", PlainName(typeid(T)));
        return static_cast<T*>(instance.Get());
    }
    static bool IsInitialized() { return static_cast<bool>(instance); }
    static bool IsAvailable() { return IsInitialized(); }

protected:
    virtual void OnNorlUIInit() {}
    virtual void OnShowTransitionsEnd() {}

private:
    void Init(const NorlUIParameters&) final { OnNorlUIInit(); }
    void OnShowTransitionsEnd(bool) final { OnShowTransitionsEnd(); }
    static inline Ref<NorlUIScreenSingleton> instance;
};

}   // namespace korvanta
