/*
 * Turns match events into crowd reactions: a goal sets joy, which OnFrame counts down and passes
 * to the shaders, while saves and parries play a clap.
 */
#include "game/match/world/crowd.h"

#include "engine/base/clock.h"
#include "engine/render/material.h"
#include "game/core/audio_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"

namespace korvanta {

static void Rejoice(float share) { SetShaderValue("CrowdJoy", Vec4(share)); }

static void Applaud() {
    // A clap that still sounds is not started again.
    if (auto* audio = AudioManager::IfAny(); audio && !audio->IsPlayingSound(SndId::CrowdCalm)) audio->PlaySound(SndId::CrowdCalm);
}

void Crowd::OnEnable() {
    Listen<&Crowd::OnGoal>(*this);
    Listen<&Crowd::OnSave>(*this);
    Listen<&Crowd::OnParry>(*this);
}

void Crowd::OnDisable() {
    StopListening<&Crowd::OnGoal>(*this);
    StopListening<&Crowd::OnSave>(*this);
    StopListening<&Crowd::OnParry>(*this);
    joy = 0;
    Rejoice(0);
}

void Crowd::OnGoal(const EvnGoal&) { joy = kJoySeconds; }

void Crowd::OnSave(const EvnGoalKeeperBallCatched& save) {
    if (!save.isPenalty) Applaud();   // a penalty is cheered by what follows it
}

void Crowd::OnParry(const EvnGoalKeeperBallParried&) { Applaud(); }

void Crowd::OnFrame() {
    if (joy <= 0) return;
    joy -= Clock::Delta();
    // With 1 second left this is 0.5; the frame that passes zero still writes 0 before OnFrame
    // goes idle.
    Rejoice(Clamp01(joy / 2));   // they calm down in the last two seconds
}

}   // namespace korvanta
