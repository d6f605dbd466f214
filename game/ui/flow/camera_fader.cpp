/*
 * Runs timed fades of the whole screen, and a wipe by scale beside them, on unscaled time.
 * TransitionManager makes a Transition, which has the CameraFader do the fading and hands it End
 * as the callback. When the alpha reaches its limit the fader calls End, which tells the listener.
 * That listener may start another fade from within the call, so the order of steps matters here.
 */
#include "game/ui/flow/camera_fader.h"

#include "engine/base/clock.h"
#include "engine/canvas/gui.h"
#include "engine/scene/value_types.h"

namespace korvanta {

static constexpr std::int64_t kFramesToClear = 30;

void CameraFader::Describe(Fields<CameraFader>& f) { f("fadeOutTexture", &CameraFader::fadeOutTexture); }

void CameraFader::Initialize() {
    mustInit = true;
    lastFrameCount = Clock::Frame();
}

void CameraFader::Begin(float time, float from, int direction, fadeCompleted callback) {
    fadeTargetTime = time;
    alpha = from;
    fadeDir = direction;
    cb = std::move(callback);
}

void CameraFader::OnFrame() {
    if (mustInit && Clock::Frame() - lastFrameCount >= kFramesToClear) {
        SetAlpha(0);
        mustInit = false;
    }
    if (fadeDir == 0) return;
    // With a time of 2 s and a frame of 0.1 s the step is 0.05, so 20 such frames make a fade. A
    // time of 0 or less takes a single frame.
    const float step = fadeTargetTime > 0 ? Clock::UnscaledDelta() / fadeTargetTime : 1;
    alpha = Clamp01(alpha + static_cast<float>(fadeDir) * step);
    // Clamp01 stops at exactly 0 or 1, so comparing for equality is enough.
    if (alpha != (fadeDir > 0 ? 1.0f : 0.0f)) return;
    // Cleared before the callback runs: cleared afterwards, it would stop a fade that the callback
    // has just begun.
    fadeDir = 0;
    const fadeCompleted done = cb;   // it may begin the next
    done();
}

void CameraFader::OnGui() {
    if (alpha <= 0) return;
    Gui::color.a = alpha;
    Gui::depth = -1000;
    const Vec2 screen = Gui::ScreenSize();
    Gui::DrawTexture({0, 0, screen.x, screen.y}, fadeOutTexture);
}

// --- single fades ---

void Transition::Start(float time, transitionNotifier onEnd) {
    transitionTime = time;
    isFinished = false;
    OnEnd = std::move(onEnd);
}

void Transition::End() {
    // Set first, so that the listener already finds this transition finished.
    isFinished = true;
    OnEnd();
}

void TransitionFadeIn::Start(float time, transitionNotifier onEnd) {
    Transition::Start(time, std::move(onEnd));
    if (auto* fader = CameraFader::Instance()) fader->FadeIn(time, {this, &TransitionFadeIn::End});
}

void TransitionFadeOut::Start(float time, transitionNotifier onEnd) {
    Transition::Start(time, std::move(onEnd));
    if (auto* fader = CameraFader::Instance()) fader->FadeOut(time, {this, &TransitionFadeOut::End});
}

void TransitionManager::OnFrame() {
    // Neither fade overrides Update; the fader moves them on in its own OnFrame.
    if (tr && !tr->IsFinished()) tr->Update();
}

void TransitionManager::StartTransition(TransitionType tt, float time, transitionNotifier onEnd) {
    // The last one may be telling its listener just now, who starts the next: it lives until this has begun.
    const std::unique_ptr<Transition> last = std::move(tr);
    if (tt == TransitionType::FaderFadeIn) tr = std::make_unique<TransitionFadeIn>();
    else tr = std::make_unique<TransitionFadeOut>();
    tr->Start(time, std::move(onEnd));
}

// --- the circle ---

void CircleTransition::Describe(Fields<CircleTransition>& f) {
    // The lower bound keeps the division in OnFrame away from zero.
    f("transitionTime", &CircleTransition::transitionTime).Range(0.001, 60);
    f("initialScale", &CircleTransition::initialScale);
    f("finalScale", &CircleTransition::finalScale);
}

void CircleTransition::OnFrame() {
    if (!transitionOn) return;
    currentTime += Clock::UnscaledDelta();
    SetProgress(currentTime / transitionTime);
}

void CircleTransition::StopTransition() {
    transitionOn = false;
    Owner().SetActive(false);
}

// Needed before a second run: StartTransition leaves currentTime alone, so a wipe that had run
// through would end on its next frame.
void CircleTransition::Reset() {
    SetProgress(0);
    currentTime = 0;
    transitionOn = false;
}

void CircleTransition::SetProgress(float progress) {
    // By the default scales a progress of 0.5 gives 0.1 + 0.5 * 0.5 = 0.35.
    Owner().SetLocalScale(Vec3(Lerp(initialScale, finalScale, Clamp01(progress))));
    if (progress >= 1) transitionOn = false;
}

}   // namespace korvanta
