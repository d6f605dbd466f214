/*
 * Keeps the recording of the match in step across the recorders of both teams' players and the
 * ball. It moves between idle, recording and playback, and starting one of the two active modes
 * first ends a recording that still runs. While a recording is shown, control passes from the
 * human to the replay, which holds back live logic elsewhere. The ball alone reports that the
 * recording has run out; leaving playback still takes a call of StopPlayback.
 */
#include "engine/base/clock.h"
#include "engine/base/hitch.h"
#include "game/app/quality_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/match_manager.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/recorder.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"

// The last seconds of play, recorded and played back with the same players and the same ball.
namespace korvanta {

namespace {

// Shared by players and ball, so that one cursor position means the same moment for all of them.
constexpr int kFrames = 600;   // 10 s

template <class F> void ForBothTeams(F call) {
    for (Team* team : {TeamManager::Instance()->GetTeam1(), TeamManager::Instance()->GetTeam2()})
        if (team) call(*team);
}

// Recorders are added when recording starts, so a player without one is passed over.
template <class F> void ForRecorders(F call) {
    ForBothTeams([&](const Team& team) {
        team.ForAll([&](const PlayerLogic& player) {
            if (auto* recorder = player.Owner().Get<Recorder>()) call(*recorder);
        });
    });
}

}   // namespace

void MatchManager::StartRecording() {
    if (!QualityManager::Instance().HasReplays()) return;
    // Playback ends first, so that control is back with the human before new frames are taken.
    // Each call returns at once when its mode is not running.
    StopPlayback();
    StopRecording();
    ForBothTeams([](const Team& team) {
        team.ForAll([](const PlayerLogic& player) { player.Owner().GetOrAdd<Recorder>().StartRecording(kFrames); });
    });
    Ball::Instance()->StartRecording(kFrames);
    recordingState = RecordingState::Recording;
}

void MatchManager::StopRecording() {
    if (recordingState != RecordingState::Recording) return;
    ForRecorders([](Recorder& recorder) { recorder.StopRecording(); });
    Ball::Instance()->StopRecording();
    recordingState = RecordingState::Idle;
}

void MatchManager::StartPlayback() {
    // Ends the recording before the replay, so that the replay does not record itself.
    StopRecording();
    Post(EvnStartReplay::notifier, this);
    ForBothTeams([](Team& team) { team.ForceCancelAllActions(); });
    ForRecorders([](Recorder& recorder) { recorder.StartPlayback(); });
    Ball::Instance()->StartPlayback({this, &MatchManager::OnPlaybackEnd});
    matchControlledBy = MatchControlledBy::Replay;
    recordingState = RecordingState::Playback;
    // Posted after control has changed, so its listeners already find the match in replay, while
    // those of EvnStartReplay above still find it live.
    Post(EvnReplayModeEnter::notifier, this);
}

// Only announces the end; the match stays in Playback, and its last picture can still be searched
// or replayed.
void MatchManager::OnPlaybackEnd() { Post(EvnReplayFinished::notifier, this); }

void MatchManager::StopPlayback() {
    if (recordingState != RecordingState::Playback) return;
    ForRecorders([](Recorder& recorder) { recorder.StopPlayback(); });
    Ball::Instance()->StopPlayback();
    // Listeners are called while the match still counts as a replay; control returns just after.
    Post(EvnStopReplay::notifier, this);
    matchControlledBy = MatchControlledBy::Player;
    recordingState = RecordingState::Idle;
}

void MatchManager::PausePlayback() {
    if (recordingState != RecordingState::Playback) return;
    ForRecorders([](Recorder& recorder) { recorder.way.PausePlayback(); });
    Ball::Instance()->PausePlayback();
}

void MatchManager::FirstFrame() {
    ForRecorders([](Recorder& recorder) { recorder.way.FirstFrame(); });
    Ball::Instance()->FirstFrame();
}

void MatchManager::LastFrame() {
    ForRecorders([](Recorder& recorder) { recorder.way.LastFrame(); });
    Ball::Instance()->LastFrame();
}

void MatchManager::NextFrame() {
    ForRecorders([](Recorder& recorder) { recorder.way.NextFrame(); });
    Ball::Instance()->NextFrame();
}

void MatchManager::PrevFrame() {
    ForRecorders([](Recorder& recorder) { recorder.way.PrevFrame(); });
    Ball::Instance()->PrevFrame();
}

void MatchManager::MoveCursorToNormalizedTime(float normTime) {
    if (recordingState != RecordingState::Playback) return;
    ForRecorders([normTime](Recorder& recorder) { recorder.way.MoveCursorToNormalizedTime(normTime); });
    Ball::Instance()->MoveCursorToNormalizedTime(normTime);
}

float MatchManager::GetPlaybackNormalizedTime() const { return Ball::Instance()->GetPlaybackNormalizedTime(); }

// Recorders play so many seconds in each frame, and frames last as long as the screen likes.
void MatchManager::PacePlayback() {
    if (recordingState != RecordingState::Playback) return;
    // Seconds to advance in this frame: at speed 0.5 and a frame of 0.02 s the step is 0.01 s. It
    // is taken from the unscaled clock, so a slowed or stopped match does not enter into it.
    const float step = playBackSpeed * WithoutHitch(Clock::UnscaledDelta());
    ForRecorders([step](Recorder& recorder) { recorder.way.SetPlayBackSpeed(step); });
    Ball::Instance()->SetPlayBackSpeed(step);
}

}   // namespace korvanta
