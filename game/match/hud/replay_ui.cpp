/*
 * Turns the buttons and the slider over a replay into calls to the MatchManager and the game
 * camera. ShowBasic puts up the label and the way into the editor; ShowControls pauses the
 * playback and opens the editor. The fields for speed, camera and pause mirror what was last asked
 * for, and the toggles choose their next step from them. Closing hides everything and posts an
 * event; it does not stop the replay by itself.
 */
#include "game/match/hud/replay_ui.h"

#include "engine/scene/value_types.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/match_manager.h"
#include "game/match/world/game_camera.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

void ReplayUI::Describe(Fields<ReplayUI>& f) {
    using R = ReplayUI;
    f("replayLabel", &R::replayLabel).Required(), f("editorButton", &R::editorButton).Required();
    f("controlsUI", &R::controlsUI).Required(), f("slider", &R::slider).Required();
    f("camTypeText", &R::camTypeText).Required(), f("camSpeedText", &R::camSpeedText).Required();
    f.Operation("ShowControls", &R::ShowControls), f.Operation("OnCloseButtonDown", &R::OnCloseButtonDown);
    f.Operation("OnRewind", &R::OnRewind), f.Operation("OnForward", &R::OnForward);
    f.Operation("OnPrevFrame", &R::OnPrevFrame), f.Operation("OnNextFrame", &R::OnNextFrame);
    f.Operation("OnPlay", &R::OnPlay), f.Operation("OnPause", &R::OnPause);
    f.Operation("ChangeCam", &R::ChangeCam), f.Operation("ChangeSpeed", &R::ChangeSpeed);
    f.Operation("SliderValueChange", &R::SliderValueChange);
}

// Touches neither the playback nor replayUIMode, so the mode keeps its last value while nothing is
// shown.
void ReplayUI::HideAll() {
    for (const auto& part : {replayLabel, editorButton, controlsUI}) part->SetActive(false);
}

// Leaves controlsUI as it is, so an open editor has to be hidden with HideAll first. The camera is
// only noted and named here, not switched.
void ReplayUI::ShowBasic() {
    replayUIMode = ReplayUIMode::Basic;
    SetSpeed(CamSpeed::Normal);
    SetCamera(CamType::Replay);
    replayLabel->SetActive(true);
    editorButton->SetActive(true);
}

void ReplayUI::ShowControls() {
    replayUIMode = ReplayUIMode::Controls;
    MatchManager::Instance()->PausePlayback();
    Tell(&GameCamera::SwitchToReplay, false);   // the one that a hand can move
    // Has to agree with the playback paused above, so that the first press on pause starts it
    // again.
    paused = true;
    editorButton->SetActive(false);
    replayLabel->SetActive(true);
    controlsUI->SetActive(true);
}

void ReplayUI::OnCloseButtonDown() {
    HideAll();
    Post(EvnWantToStopReplay::notifier, this);
}

void ReplayUI::OnRewind() { MatchManager::Instance()->FirstFrame(); }
void ReplayUI::OnForward() { MatchManager::Instance()->LastFrame(); }
void ReplayUI::OnPrevFrame() { MatchManager::Instance()->PrevFrame(); }
void ReplayUI::OnNextFrame() { MatchManager::Instance()->NextFrame(); }

void ReplayUI::OnPlay() {
    MatchManager::Instance()->StartPlayback();
    paused = false;
}

// Works as a toggle: when already paused, it hands over to OnPlay, which also resets the flag.
void ReplayUI::OnPause() {
    if (paused) return OnPlay();
    MatchManager::Instance()->PausePlayback();
    paused = true;
}

void ReplayUI::SliderValueChange(float value) { MatchManager::Instance()->MoveCursorToNormalizedTime(value); }

void ReplayUI::ChangeSpeed() {
    // Goes round from normal to very slow, to slow, and back to normal.
    SetSpeed(camSpeed == CamSpeed::Normal ? CamSpeed::VerySlow : camSpeed == CamSpeed::VerySlow ? CamSpeed::Slow : CamSpeed::Normal);
}

void ReplayUI::SetSpeed(CamSpeed speed) {
    struct Shown {
        TextId name;
        float pace;
    };
    // Indexed by the value of CamSpeed, so the rows must keep the order of that enum: VerySlow is
    // row 0, with a quarter of the normal pace.
    static constexpr Shown kSpeeds[] = {
        {{"Replay", "CamSpeedVerySlow"}, 0.25f}, {{"Replay", "CamSpeedSlow"}, 0.5f}, {{"Replay", "CamSpeedNormal"}, 1}};
    camSpeed = speed;
    const Shown& shown = kSpeeds[static_cast<int>(speed)];
    camSpeedText->SetTags({Text(shown.name)});
    MatchManager::Instance()->SetPlayBackSpeed(shown.pace);
}

void ReplayUI::ChangeCam() {
    // SetCamera comes first, so the test below already sees the new type and switches the game
    // camera to match the text.
    SetCamera(camType == CamType::Replay ? CamType::Normal : CamType::Replay);
    if (camType == CamType::Replay) Tell(&GameCamera::SwitchToReplay, false);
    else Tell(&GameCamera::SwitchToNormal, false);
}

// Changes only the field and the text; the game camera is up to the caller.
void ReplayUI::SetCamera(CamType type) {
    camType = type;
    const bool isReplay = type == CamType::Replay;
    camTypeText->SetTags({Text("Replay", isReplay ? "CamReplay" : "CamNormal")});
}

}   // namespace korvanta
