/*
 * Declares the overlay of a replay, which has a basic mode and an editor mode. It begins with all
 * parts hidden, until ShowBasic or ShowControls puts some up. The button handlers are private and
 * reached through the operations that Describe registers.
 */
#pragma once
#include "engine/canvas/slider.h"
#include "game/core/singleton.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

// What lies over a replay: its label, and for who wants it an editor with cameras and speeds.
class ReplayUI final : public SceneSingleton<ReplayUI> {
public:
    static void Describe(Fields<ReplayUI>& f);

    enum class ReplayUIMode { Basic = 0, Controls = 1 };
    ReplayUIMode GetReplayUIMode() const { return replayUIMode; }
    void HideAll();
    void ShowBasic();
    void OnCloseButtonDown();
    void ShowControls();
    // The reverse of SliderValueChange: there the slider moves the playback, here a given position
    // moves the slider.
    void ShowPosition(float normTime) { slider->SetQuietly(normTime); }

    Ref<Object> replayLabel, editorButton, controlsUI;
    Ref<NorlUIMeshText> camTypeText, camSpeedText;
    Ref<Slider> slider;

protected:
    void Initialize() override { HideAll(); }

private:
    // The values serve as indices into the table in SetSpeed.
    enum class CamSpeed { VerySlow = 0, Slow = 1, Normal = 2 };
    enum class CamType { Normal = 0, Replay = 1 };

    void OnRewind();
    void OnPrevFrame();
    void OnPlay();
    void OnPause();   // and on again
    void OnNextFrame();
    void OnForward();
    void ChangeCam();
    void ChangeSpeed();
    void SliderValueChange(float value);
    void SetSpeed(CamSpeed speed);
    void SetCamera(CamType type);

    ReplayUIMode replayUIMode = ReplayUIMode::Basic;
    CamSpeed camSpeed = CamSpeed::Normal;
    CamType camType = CamType::Replay;
    bool paused = false;
};

}   // namespace korvanta
