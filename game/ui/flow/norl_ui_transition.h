#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/event.h"
#include "game/core/engine.h"
#include "game/ui/norl_ui.h"

namespace korvanta {

class NorlUIPanel;

struct NorlUIOnTransitionStartEvent : NorlUIEvent {
    static constexpr std::string_view EventName = "NorlUIOnTransitionStartEvent";
    explicit NorlUIOnTransitionStartEvent(Ref<Tracked> target = nullptr) : NorlUIEvent{target, std::string(EventName)} {}
};
struct NorlUIOnTransitionEndEvent : NorlUIEvent {
    static constexpr std::string_view EventName = "NorlUIOnTransitionEndEvent";
    explicit NorlUIOnTransitionEndEvent(Ref<Tracked> target = nullptr) : NorlUIEvent{target, std::string(EventName)} {}
};

// How a thing comes and goes. This class decides when; a derived one animates.
class NorlUITransition : public Component {
public:
    static void Describe(Fields<NorlUITransition>& f);
    // A derived class with hooks of its own calls these first.
    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    enum class States { Intro = 0, Outro = 1, Hide = 6, Show = 7, WaitingIntro = 8, WaitingOutro = 9 };

    States CurrentState = States::Hide;
    bool StartOnEnable = true;       // comes whenever its object is switched on
    bool Enabled = true;             // takes part at all
    bool ExecOutro = true;           // goes by itself when the screen flow leaves its GUI
    bool DeactivateOnHide = false;   // else it only becomes invisible
    bool ComesBack = true;           // with its screen, if it was shown when that was left
    // By the screen flow's states; an empty list asks for nothing.
    std::vector<std::string> StartOnEnableOnlyFromStates, StartOnEnableNeverFromStates;
    std::vector<std::string> ExecOutroOnlyToStates, ExecOutroNeverToStates;
    Ref<NorlUIPanel> panel;   // takes no input meanwhile

    Event<const NorlUIOnTransitionStartEvent&> TransitionStartEvent;
    Event<const NorlUIOnTransitionEndEvent&> TransitionEndEvent;   // also at once when it is asked to go and has gone already

    void Initialize();
    void Reset();                                    // as it was designed; then StartIntroTransition plays from the first frame
    void StartIntroTransition(bool force = false);   // with force also when it is shown
    void StartOutroTransition();
    void StartTransition();   // in the direction that follows
    void StopTransition();    // at its end at once
    bool IsTransitioning() const;
    bool IsOnHiddenSide() const {
        return CurrentState == States::Outro || CurrentState == States::Hide || CurrentState == States::WaitingOutro;
    }
    bool GoesTo(const std::string& state) const;   // whether the screen flow may play its outro on the way there
    void SetActive(bool isActive) { Owner().SetActive(isActive); }
    void EnableRenderers(bool enable) { Owner().isVeiled = !enable; }
    void Update(float dt);   // a frame of this length, at most 25 ms of it

protected:
    // The animation. OnStartTransition chooses the direction from CurrentState and sets the new one: out from Intro,
    // Show and WaitingOutro, in from the others, through a waiting state while a delay runs.
    virtual void OnResetTransition() {}   // the pose that CurrentState implies
    virtual void OnStartTransition() {}
    virtual void OnStopTransition() {}   // to Show or Hide, whichever lies ahead
    virtual void OnSkipIntro();          // to Show, as if it had come
    virtual void OnUpdate(float) {}      // StopTransition() when it is done

    float deltaTime = 0;     // of this frame, at most 25 ms
    bool firstTime = true;   // it has neither come nor gone yet

private:
    void FindPanel();
    void SetPanelInput(bool on);
    void Show();
    void Hide();
    bool OthersAreHidden() const;
    bool SkipsIntro() const;
    void ComeOnEnable();

    NorlUIOnTransitionStartEvent onTransitionStartEvent;
    NorlUIOnTransitionEndEvent onTransitionEndEvent;
    std::vector<Ref<NorlUITransition>> otherTransitions;   // of the same object, this one too
    States startState = States::Hide;
    bool checkEvents = true, initialized = false;
};

// A button that leads to another screen.
class NorlUITransitionButton final : public Component {
public:
    static void Describe(Fields<NorlUITransitionButton>& f);
    void OnCreate() override;
    void OnClick();

    std::string screenTransition;
    std::string soundClip;   // the click's name; may be empty
    Callback<> BeforeTransitionCallback, AfterTransitionCallback;
};

}   // namespace korvanta
