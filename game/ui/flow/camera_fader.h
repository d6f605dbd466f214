#pragma once
#include <cstdint>
#include <memory>

#include "engine/base/event.h"
#include "engine/render/texture.h"
#include "game/core/singleton.h"

namespace korvanta {

using fadeCompleted = Callback<>;
using transitionNotifier = Callback<>;

// Covers the whole screen with one texture, and clears it again. Clears itself 30 frames after it was made, and so
// ends fades that began before.
class CameraFader final : public SceneSingleton<CameraFader> {
public:
    static void Describe(Fields<CameraFader>& f);
    void OnFrame() override;
    void OnGui() override;

    void FadeIn(float time, fadeCompleted cb = {}) { Begin(time, 1, -1, std::move(cb)); }   // from covered to clear
    void FadeOut(float time, fadeCompleted cb = {}) { Begin(time, 0, 1, std::move(cb)); }
    void SetAlpha(float alphaValue) { alpha = alphaValue, fadeDir = 0; }   // ends a fade without a word
    float GetAlpha() const { return alpha; }
    bool IsFadeOut() const { return alpha > 0.9f; }   // covered, as good as
    bool IsFadeIn() const { return alpha < 0.1f; }

    std::shared_ptr<Texture> fadeOutTexture;

protected:
    void Initialize() override;

private:
    void Begin(float time, float from, int direction, fadeCompleted callback);

    float fadeTargetTime = 1, alpha = 0;
    int fadeDir = 0;
    fadeCompleted cb;
    std::int64_t lastFrameCount = 0;
    bool mustInit = true;
};

// One fade from its start to its end.
class Transition : public Tracked {
public:
    virtual void Start(float time, transitionNotifier onEnd);
    virtual void Update() {}
    bool IsFinished() const { return isFinished; }

protected:
    void End();
    float transitionTime = 0;
    bool isFinished = false;
    transitionNotifier OnEnd;
};

class TransitionFadeIn final : public Transition {
public:
    void Start(float time, transitionNotifier onEnd) override;
};

class TransitionFadeOut final : public Transition {
public:
    void Start(float time, transitionNotifier onEnd) override;
};

enum class TransitionType { FaderFadeIn, FaderFadeOut };

// Starts fades by their kind.
class TransitionManager final : public SceneSingleton<TransitionManager> {
public:
    void OnFrame() override;
    void StartTransition(TransitionType tt, float time, transitionNotifier onEnd = {});

private:
    std::unique_ptr<Transition> tr;   // started last
};

// Wipes with a growing circle: its object grows.
class CircleTransition final : public Component {
public:
    static void Describe(Fields<CircleTransition>& f);
    void OnFrame() override;

    void StartTransition() { transitionOn = true; }
    void StopTransition();
    void Reset();
    void SetProgress(float progress);

    float transitionTime = 1;
    float initialScale = 0.1f, finalScale = 0.6f;

private:
    float currentTime = 0;
    bool transitionOn = false;
};

}   // namespace korvanta
