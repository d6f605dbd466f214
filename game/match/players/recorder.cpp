/*
 * Keeps two recordings in step: the way over the pitch is moved on first each frame, and the
 * movements are then set to the moment it has reached.
 */
#include "game/match/players/recorder.h"

#include "engine/base/clock.h"
#include "engine/motion/animator.h"

namespace korvanta {

void Recorder::StartRecording(int frameCount) {
    // Added beside the animator on the first recording and used again for later ones; without an
    // animator the way is recorded alone.
    if (auto* animator = Owner().GetBelow<Animator>(); animator && !movements) movements = animator->Owner().Add<PoseRecorder>();
    if (movements) movements->StartRecording(frameCount);
    way.StartRecording(Owner(), frameCount);
}

void Recorder::StopRecording() {
    if (movements) movements->StopRecording();
    way.StopRecording();
}

void Recorder::StartPlayback() {
    if (movements && !movements->IsPlayingBack()) movements->StartPlayback();
    way.StartPlayback({});
}

void Recorder::StopPlayback() {
    if (movements) movements->StopPlayback();
    way.StopPlayback();
}

void Recorder::OnFrame() {
    way.Update(Clock::Delta());
    if (movements && movements->IsPlayingBack()) movements->SetPlaybackTime(movements->StartTime() + way.PlaybackSeconds());
}

}   // namespace korvanta
