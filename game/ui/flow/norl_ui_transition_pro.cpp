/*
 * Plays the intro and outro of a GUI by moving, scaling, turning, colouring and switching its
 * objects along timed tweens. OnStartTransition picks the direction and puts everything at its
 * start; OnUpdate then counts the delay and the time, and UpdateObject passes each tween's
 * progress to ApplyTransition until none is left to run. Most steps depend on CurrentState, which
 * must be set before they are called. The poses recorded from the design are where each run
 * begins, and NaN in a pose marks what is left alone.
 */
#include "game/ui/flow/norl_ui_transition_pro.h"

#include "engine/scene/value_types.h"

namespace korvanta {

using Kind = NorlUITweenType;

void NorlUITransitionTween::Describe(Fields<NorlUITransitionTween>& f) {
    f("FromToTime", &NorlUITransitionTween::FromToTime);
    f("Type", &NorlUITransitionTween::Type);
    f("StartPos", &NorlUITransitionTween::StartPos);
    f("EndPos", &NorlUITransitionTween::EndPos);
    f("StartScale", &NorlUITransitionTween::StartScale);
    f("EndScale", &NorlUITransitionTween::EndScale);
    f("StartSize", &NorlUITransitionTween::StartSize);
    f("EndSize", &NorlUITransitionTween::EndSize);
    f("StartColor", &NorlUITransitionTween::StartColor);
    f("EndColor", &NorlUITransitionTween::EndColor);
    f("ApplyColorToChildren", &NorlUITransitionTween::ApplyColorToChildren);
    f("StartRotation", &NorlUITransitionTween::StartRotation);
    f("EndRotation", &NorlUITransitionTween::EndRotation);
    f("Tween", &NorlUITransitionTween::Tween);
}

// --- one thing ---

void NorlUITransitionPose::Describe(Fields<NorlUITransitionPose>& f) {
    f("Position", &NorlUITransitionPose::Position);
    f("Scale", &NorlUITransitionPose::Scale);
    f("Color", &NorlUITransitionPose::Color);
    f("Rotation", &NorlUITransitionPose::Rotation);
    f("Size", &NorlUITransitionPose::Size);
    f("ActiveState", &NorlUITransitionPose::ActiveState);
}

void NorlUITransitionObject::Describe(Fields<NorlUITransitionObject>& f) {
    f("targetObject", &NorlUITransitionObject::targetObject);
    f("introTransition", &NorlUITransitionObject::introTransition);
    f("outroTransition", &NorlUITransitionObject::outroTransition);
    f("IntroOriginal", &NorlUITransitionObject::IntroOriginal);
    f("OutroOriginal", &NorlUITransitionObject::OutroOriginal);
}

int NorlUITransitionObject::CompareTweenTime(const NorlUITransitionTween& a, const NorlUITransitionTween& b) {
    return a.FromToTime.x < b.FromToTime.x ? -1 : a.FromToTime.x > b.FromToTime.x ? 1 : 0;
}

// Sorted once and then kept: later changes to the designed list are not seen while the copy is
// filled. The stable sort leaves tweens with the same start in their designed order, and so the
// later one still has the last word.
NorlUITransitionObject::Tweens& NorlUITransitionObject::Sorted(const Tweens& designed, Tweens& sorted) {
    if (sorted.empty() && !designed.empty()) {
        sorted = designed;
        std::ranges::stable_sort(sorted, [](const auto& a, const auto& b) { return CompareTweenTime(a, b) < 0; });
    }
    return sorted;
}

NorlUITransitionCustomTween* NorlUITransitionObject::GetCustomEvent() {
    // Looked up again as long as there is none, so a component that is added later or has gone is
    // noticed.
    if (!customEvent && targetObject) customEvent = targetObject->Get<NorlUITransitionCustomTween>();
    return customEvent.Get();
}

const std::vector<Ref<Graphic>>& NorlUITransitionObject::GetGraphics() {
    // Gathered once, so graphics added later are not found, and some may have been destroyed
    // since. Users have to check each entry.
    if (graphics.empty() && targetObject)
        for (Graphic* graphic : targetObject->GetAllBelow<Graphic>(true)) graphics.push_back(graphic);
    return graphics;
}

// Looks at both directions, because a value changed only by the outro must be put back for the
// intro as well.
bool NorlUITransitionObject::Changes(Kind type) const {
    const auto isOfType = [type](const auto& tween) { return tween.Type == type; };
    return std::ranges::any_of(introTransition, isOfType) || std::ranges::any_of(outroTransition, isOfType);
}

void NorlUITransitionObject::Record(Object& go, NorlUITransitionPose& pose) {
    targetObject = go;
    // Without a Rect the position and size of the pose stay as they were.
    if (const Rect* rect = go.Get<Rect>()) {
        pose.Position = Vec3(rect->AnchoredPosition(), 0);
        pose.Size = rect->SizeDelta();
    }
    pose.Scale = go.LocalScale();
    pose.Rotation = go.Rotation();
    pose.ActiveState = go.IsActiveSelf() ? NorlUITransitionPose::Activity::Active : NorlUITransitionPose::Activity::Inactive;
    // GetGraphics fills the list that front reads from. The first graphic stands for the colour of
    // the whole object.
    if (!GetGraphics().empty()) pose.Color = graphics.front()->GetColor();
}

void NorlUITransitionObject::RecordMissingPoses() {
    for (NorlUITransitionPose* pose : {&IntroOriginal, &OutroOriginal}) {
        const NorlUITransitionPose none;
        // A scale of NaN marks a pose that has not been recorded. Record always sets the scale and
        // nothing below takes it out again, so a pose from data or from an earlier call is not
        // overwritten.
        if (!targetObject || !std::isnan(pose->Scale.x)) continue;
        Record(*targetObject, *pose);
        // What no tween touches is left to layouts and code.
        if (!Changes(Kind::Position)) pose->Position = none.Position;
        if (!Changes(Kind::Size)) pose->Size = none.Size;
        if (!Changes(Kind::Rotation)) pose->Rotation = none.Rotation;
        if (!Changes(Kind::Color)) pose->Color = none.Color;
        // Two kinds of tween switch an object, and either one is reason enough to keep its state.
        if (!Changes(Kind::Activate) && !Changes(Kind::Deactivate)) pose->ActiveState = none.ActiveState;
    }
}

// Needs a target, which the callers check. Whatever is NaN in the pose, or AsItIs, stays as it is
// on the object.
void NorlUITransitionObject::Restore(const NorlUITransitionPose& pose) {
    Object& object = *targetObject;
    Rect* rect = object.Get<Rect>();
    if (rect && !std::isnan(pose.Position.x)) rect->SetAnchoredPosition(Vec2(pose.Position));
    if (!std::isnan(pose.Scale.x)) object.SetLocalScale(pose.Scale);
    if (!std::isnan(pose.Rotation.w)) object.SetRotation(pose.Rotation);
    if (rect && !std::isnan(pose.Size.x)) rect->SetSizeDelta(pose.Size);
    if (pose.ActiveState != NorlUITransitionPose::Activity::AsItIs)
        object.SetActive(pose.ActiveState == NorlUITransitionPose::Activity::Active);
    if (!std::isnan(pose.Color.r) && !GetGraphics().empty() && graphics.front()) graphics.front()->SetColor(pose.Color);
}

// --- the transition ---

void NorlUITransitionPro::Describe(Fields<NorlUITransitionPro>& f) {
    f.Base<NorlUITransition>();
    f("introTime", &NorlUITransitionPro::introTime).Range(0.001, 60);
    f("outroTime", &NorlUITransitionPro::outroTime).Range(0.001, 60);
    f("DelayIntro", &NorlUITransitionPro::DelayIntro).Range(0, 60);
    f("DelayOutro", &NorlUITransitionPro::DelayOutro).Range(0, 60);
    f("transitions", &NorlUITransitionPro::transitions);
}

// Hide belongs to the way in, because the next start from there leads to the intro.
bool NorlUITransitionPro::ComesIn() const {
    return CurrentState == States::Intro || CurrentState == States::WaitingIntro || CurrentState == States::Hide;
}

float NorlUITransitionPro::TotalTime() const {
    if (CurrentState == States::Intro || CurrentState == States::WaitingIntro) return introTime;
    return CurrentState == States::Outro || CurrentState == States::WaitingOutro ? outroTime : 0;
}

float NorlUITransitionPro::Delay() const {
    return CurrentState == States::WaitingIntro ? DelayIntro : CurrentState == States::WaitingOutro ? DelayOutro : 0;
}

void NorlUITransitionPro::SetIntroStartProperties() {
    for (auto& t : transitions)
        if (t.targetObject) t.Restore(t.IntroOriginal);
}

void NorlUITransitionPro::SetOutroStartProperties() {
    for (auto& t : transitions)
        if (t.targetObject) t.Restore(t.OutroOriginal);
}

void NorlUITransitionPro::SetStartProperties() {
    for (auto& t : transitions) {
        if (!t.targetObject) continue;
        if (CurrentState == States::Intro || CurrentState == States::WaitingIntro) t.Restore(t.IntroOriginal);
        // In the other states no pose is restored; only the first tweens are applied below.
        if (CurrentState == States::Outro || CurrentState == States::WaitingOutro) t.Restore(t.OutroOriginal);
        // Each kind begins where its first tween does, long before that runs.
        constexpr auto kMost = std::numeric_limits<float>::max();
        // One place for each of the first four kinds. Tweens of the other kinds are made ready to
        // play but not applied before their time.
        std::array<float, 4> earliest{kMost, kMost, kMost, kMost};
        for (auto& k : PhaseTweens(t)) {
            k.StartPlaying();
            const auto kind = static_cast<std::size_t>(k.Type);
            // Of two Position tweens starting at 0.2 and 0.5 the one at 0.2 decides, in whichever
            // order they come. With equal starts the later one does.
            if (kind >= earliest.size() || k.FromToTime.x > earliest[kind]) continue;
            ApplyTransition(t, k, k.Tween.Evaluate(0));
            earliest[kind] = k.FromToTime.x;
        }
    }
}

void NorlUITransitionPro::SetObjectsPosition(Vec3 pos) {
    for (auto& t : transitions) t.targetObject->SetPosition(pos);
}

void NorlUITransitionPro::SetColor(NorlUITransitionObject& t, const NorlUITransitionTween& k, const Color& color) {
    for (const auto& graphic : t.GetGraphics()) {
        if (graphic) graphic->SetColor(color);
        // Without ApplyColorToChildren only the first graphic is coloured.
        if (!k.ApplyColorToChildren) return;
    }
}

void NorlUITransitionPro::ApplyTransition(NorlUITransitionObject& t, const NorlUITransitionTween& k, float normalizedTime) {
    Object& object = *t.targetObject;
    switch (k.Type) {
        case Kind::Position:
            if (Rect* rect = object.Get<Rect>()) rect->SetAnchoredPosition(Lerp(k.StartPos, k.EndPos, normalizedTime));
            break;
        case Kind::Scale: object.SetLocalScale(Vec3(Lerp(k.StartScale, k.EndScale, normalizedTime), 0)); break;
        case Kind::Color: SetColor(t, k, Lerp(k.StartColor, k.EndColor, normalizedTime)); break;
        case Kind::Rotation: object.SetRotation(Lerp(k.StartRotation, k.EndRotation, normalizedTime)); break;
        case Kind::CustomTween:
            if (auto* custom = t.GetCustomEvent()) {
                // UpdateObject sets HasStartedPlaying only after this call, so the start is told
                // once, just before the first update.
                if (!k.HasStartedPlaying) custom->OnTweenStart();
                custom->OnUpdate(normalizedTime);
                if (normalizedTime >= 1) custom->OnTweenEnd();
            }
            break;
        // Switching knows no progress: it happens as soon as the tween's start is reached.
        case Kind::Activate: object.SetActive(true); break;
        case Kind::Deactivate: object.SetActive(false); break;
        case Kind::Size:
            if (Rect* rect = object.Get<Rect>()) rect->SetSizeDelta(Lerp(k.StartSize, k.EndSize, normalizedTime));
            break;
    }
}

void NorlUITransitionPro::OnResetTransition() {
    // The poses have to be recorded before SetStartProperties moves anything, or the start of a
    // tween would be taken for the design.
    for (auto& t : transitions) t.RecordMissingPoses();
    accumTime = delayTimer = 0;
    CurrentState = States::Hide;
    SetStartProperties();
}

void NorlUITransitionPro::TellCustomTweens(void (NorlUITransitionCustomTween::*what)()) {
    for (auto& t : transitions)
        for (const auto& k : PhaseTweens(t))
            if (auto* custom = k.Type == Kind::CustomTween ? t.GetCustomEvent() : nullptr) (custom->*what)();
}

void NorlUITransitionPro::OnStartTransition() {
    accumTime = delayTimer = 0;
    // Started during an intro, it turns round and goes out; started during an outro, it comes in
    // again.
    const bool goes = CurrentState == States::Intro || CurrentState == States::Show || CurrentState == States::WaitingOutro;
    CurrentState = goes ? States::WaitingOutro : States::WaitingIntro;
    // Only now does CurrentState name the new direction, and the custom tweens hear of the start
    // before their objects are moved.
    TellCustomTweens(&NorlUITransitionCustomTween::OnTransitionStart);
    SetStartProperties();
}

void NorlUITransitionPro::OnStopTransition() {
    accumTime = delayTimer = 0;
    // Told while the finished direction is still set; only then does the state settle on Show or
    // Hide.
    TellCustomTweens(&NorlUITransitionCustomTween::OnTransitionEnd);
    if (CurrentState == States::Intro || CurrentState == States::WaitingIntro) CurrentState = States::Show;
    else if (CurrentState == States::Outro || CurrentState == States::WaitingOutro) CurrentState = States::Hide;
}

void NorlUITransitionPro::OnSkipIntro() {
    CurrentState = States::Intro;
    TellCustomTweens(&NorlUITransitionCustomTween::OnTransitionStart);
    SetStartProperties();
    // Puts the clock at the end, so one update finishes the tweens. With an introTime of 2, a
    // tween from 0.25 to 0.75 started at 0.5 and lasts 1; the elapsed 1.5 is clamped to a progress
    // of 1.
    accumTime = introTime;
    for (auto& t : transitions) UpdateObject(t);
    OnStopTransition();
}

void NorlUITransitionPro::OnUpdate(float dt) {
    switch (CurrentState) {
        case States::Hide:
        case States::Show: return;
        case States::WaitingIntro:
            delayTimer += dt;
            // The frame that ends the delay moves nothing yet, and time beyond the delay is not
            // carried over. Even a delay of 0 takes one frame.
            if (delayTimer >= DelayIntro) CurrentState = States::Intro;
            return;
        case States::WaitingOutro:
            delayTimer += dt;
            if (delayTimer >= DelayOutro) CurrentState = States::Outro;
            return;
        default: break;
    }
    accumTime += dt;
    bool isRunning = false;
    // The operator evaluates both sides, so every object is updated even when an earlier one is
    // still running.
    for (auto& t : transitions) isRunning |= UpdateObject(t);
    if (!isRunning) StopTransition();
}

bool NorlUITransitionPro::UpdateObject(NorlUITransitionObject& t) {
    const float total = CurrentState == States::Intro ? introTime : outroTime;
    bool isRunning = false;
    for (auto& k : PhaseTweens(t)) {
        if (!t.targetObject) return false;   // a custom tween may have ended it
        // FromToTime holds fractions of the whole time. With a total of 2 and a tween from 0.25 to
        // 0.75, an accumTime of 1 gives an elapsed 0.5 out of 1 second, a progress of 0.5.
        const float elapsed = accumTime - k.FromToTime.x * total, span = k.FromToTime.y - k.FromToTime.x;
        if (elapsed < 0) {
            // A tween that has yet to begin keeps the transition alive through a gap in which
            // nothing moves.
            isRunning = true;
            continue;
        }
        // A finished tween lets go of the object, so that a later one of the same kind is not
        // overwritten.
        if (!k.IsPlaying) continue;
        // A tween without length would divide by zero. Its progress stays 0, so it is applied on
        // each update from its start on, but does not keep the transition running.
        const float progress = span == 0 ? 0 : Clamp01(elapsed / (span * total));
        ApplyTransition(t, k, span == 0 ? 0 : k.Tween.Evaluate(progress));
        if (progress >= 1) k.IsPlaying = false;
        k.HasStartedPlaying = true;
        if (span != 0 && progress < 1) isRunning = true;
    }
    return isRunning;
}

void NorlUITransitionPro::ShowFrame(States state, float seconds) {
    // Begins from the start pose each time, so the picture does not depend on the one shown
    // before. In a waiting state the seconds count towards the delay, so tweens show only for
    // Intro and Outro.
    accumTime = 0;
    CurrentState = state;
    SetStartProperties();
    OnUpdate(seconds);
}

}   // namespace korvanta
