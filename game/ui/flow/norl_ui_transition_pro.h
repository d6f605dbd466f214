#pragma once
#include <vector>

#include "engine/canvas/graphic.h"
#include "game/ui/flow/norl_ui_transition.h"
#include "game/ui/flow/norl_ui_transition_custom_tween.h"
#include "game/ui/flow/norl_ui_tween_evaluator.h"

namespace korvanta {

enum class NorlUITweenType { Position, Scale, Color, Rotation, CustomTween, Activate, Deactivate, Size };

// One change of one thing over a part of the way in or out.
struct NorlUITransitionTween {
    static void Describe(Fields<NorlUITransitionTween>& f);
    void StartPlaying() { IsPlaying = true, HasStartedPlaying = false; }
    void StopPlaying() { IsPlaying = HasStartedPlaying = false; }

    Vec2 FromToTime{0};   // shares of the whole time
    NorlUITweenType Type = NorlUITweenType::Position;
    // Only those of its own type count.
    Vec2 StartPos{0}, EndPos{0}, StartScale{0}, EndScale{0}, StartSize{0}, EndSize{0};
    Color StartColor, EndColor;
    bool ApplyColorToChildren = true;
    Quat StartRotation = kNoRotation, EndRotation = kNoRotation;   // in the world
    NorlUITweenEvaluator Tween;

    bool IsPlaying = false, HasStartedPlaying = false;
};

// How a thing looks before its tweens begin. What is not given stays as it is.
struct NorlUITransitionPose {
    static constexpr float kAsItIs = std::numeric_limits<float>::quiet_NaN();
    enum class Activity { AsItIs, Active, Inactive };

    static void Describe(Fields<NorlUITransitionPose>& f);
    Vec3 Position{kAsItIs}, Scale{kAsItIs};   // from the anchors; its own
    engine::Color Color{kAsItIs, 0, 0, 0};    // of the first graphic
    Quat Rotation{kAsItIs, 0, 0, 0};          // in the world
    Vec2 Size{kAsItIs};
    Activity ActiveState = Activity::AsItIs;
};

// What moves, how it comes and goes, and how it looks before each. Poses that nobody has recorded are taken from the
// thing as it was designed, as far as its tweens change it.
struct NorlUITransitionObject {
    static void Describe(Fields<NorlUITransitionObject>& f);
    using Tweens = std::vector<NorlUITransitionTween>;

    Tweens& IntroTransition() { return Sorted(introTransition, introSortedTransition); }   // by their start
    Tweens& OutroTransition() { return Sorted(outroTransition, outroSortedTransition); }
    static int CompareTweenTime(const NorlUITransitionTween& a, const NorlUITransitionTween& b);
    NorlUITransitionCustomTween* GetCustomEvent();
    const std::vector<Ref<Graphic>>& GetGraphics();   // its own first

    void SetObjectIntro(Object& go) { Record(go, IntroOriginal); }
    void SetObjectOutro(Object& go) { Record(go, OutroOriginal); }
    void RecordMissingPoses();
    void Restore(const NorlUITransitionPose& pose);

    Ref<Object> targetObject;
    Tweens introTransition, outroTransition;
    NorlUITransitionPose IntroOriginal, OutroOriginal;

private:
    static Tweens& Sorted(const Tweens& designed, Tweens& sorted);
    void Record(Object& go, NorlUITransitionPose& pose);
    bool Changes(NorlUITweenType type) const;

    Tweens introSortedTransition, outroSortedTransition;
    Ref<NorlUITransitionCustomTween> customEvent;
    std::vector<Ref<Graphic>> graphics;
};

// Brings and takes away a screen's things one by one, as data says:
//   <NorlUITransitionPro introTime="0.233" outroTime="0.133">
//     <transitions>
//       <item targetObject="@sheet">
//         <introTransition><item Type="Scale" FromToTime="0 1" StartScale="0.8" EndScale="1"><Tween
//         Tween="BackOut"/></item></introTransition>
//       </item>
//     </transitions>
//   </NorlUITransitionPro>
class NorlUITransitionPro : public NorlUITransition {
public:
    static void Describe(Fields<NorlUITransitionPro>& f);

    float IntroTime() const { return introTime; }
    void SetIntroTime(float seconds) { introTime = seconds > 0 ? seconds : introTime; }
    float OutroTime() const { return outroTime; }
    void SetOutroTime(float seconds) { outroTime = seconds; }
    float TotalTime() const;   // of what runs now
    float Delay() const;

    // Still pictures. StopTransition() then ends in one.
    void SetStartProperties();
    void SetIntroStartProperties();
    void SetOutroStartProperties();
    void SetIntroInitialFrame() { ShowFrame(States::Intro, 0); }
    void SetIntroFinalFrame() { ShowFrame(States::Intro, 1); }   // after a second: of a longer one it is not the last
    void SetOutroInitialFrame() { ShowFrame(States::Outro, 0); }
    void SetOutroFinalFrame() { ShowFrame(States::Outro, 1); }
    void SetObjectsPosition(Vec3 pos);   // in the world
    void SetColor(NorlUITransitionObject& t, const NorlUITransitionTween& k, const Color& color);
    void ApplyTransition(NorlUITransitionObject& t, const NorlUITransitionTween& k, float normalizedTime);

    float DelayIntro = 0, DelayOutro = 0;
    std::vector<NorlUITransitionObject> transitions;

protected:
    void OnResetTransition() override;
    void OnStartTransition() override;
    void OnStopTransition() override;
    void OnSkipIntro() override;
    void OnUpdate(float dt) override;

private:
    bool ComesIn() const;
    NorlUITransitionObject::Tweens& PhaseTweens(NorlUITransitionObject& t) { return ComesIn() ? t.IntroTransition() : t.OutroTransition(); }
    bool UpdateObject(NorlUITransitionObject& t);   // whether it goes on
    void TellCustomTweens(void (NorlUITransitionCustomTween::*what)());
    void ShowFrame(States state, float seconds);

    float introTime = 1, outroTime = 1;
    float accumTime = 0, delayTimer = 0;
};

}   // namespace korvanta
