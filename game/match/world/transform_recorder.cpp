/*
 * Records an object's position and rotation into a ring of timed samples and plays them back onto
 * it. While recording, Update appends samples, and the oldest give way once the ring is full. In
 * playback it advances a time, and MoveCursorToTime finds the samples around it and applies a
 * blend of the two. firstIdx and lastIdx mark the oldest and newest sample, and playbackCursor
 * remembers where the last search ended.
 */
#include "game/match/world/transform_recorder.h"

#include <algorithm>

#include "engine/base/clock.h"

namespace korvanta {

void TransformRecorder::StartRecording(Object& toRecord, int frameCount) {
    recorded = toRecord;
    // At least two entries, because AddData sets firstIdx to 1 when the ring first wraps.
    recData.assign(static_cast<std::size_t>(std::max(frameCount, 2)), {});
    playbackOrRecTime = recorderStartTime = recorderStopTime = 0;
    firstIdx = lastIdx = playbackCursor = 0;
    recData[0] = Sample(0);
    // Written as a negation so that zero, negative numbers and NaN all fall back to the clock's
    // step.
    if (!(playbackTimeStep > 0)) playbackTimeStep = Clock::kStep;
    state = State::Recording;
}

void TransformRecorder::StartPlayback(RecorderReplayEnd replayEnd) {
    // From a pause it resumes where it stood, and the callback given earlier stays in force.
    if (state != State::Paused) {
        onReplayEnd = std::move(replayEnd);
        FirstFrame();
    }
    state = State::Playback;
}

void TransformRecorder::PausePlayback() {
    if (state == State::Playback) state = State::Paused;
}

void TransformRecorder::Update(float dt) {
    if (state == State::Recording && recorded) {
        recorderStartTime = recData[firstIdx].time;
        playbackOrRecTime += dt;
        AddData(playbackOrRecTime);
        recorderStopTime = recData[lastIdx].time;
    } else if (state == State::Playback) {
        // Playback goes on by its own step for each call, whatever dt is.
        playbackOrRecTime += playbackTimeStep;
        if (MoveCursorToTime(playbackOrRecTime)) return;
        // Set before the callback, so that a playback or recording begun there is not switched off
        // again.
        state = State::Offline;
        onReplayEnd();
    }
}

void TransformRecorder::AddData(float time) {
    const int size = static_cast<int>(recData.size());
    // In a ring of 4, the fifth sample overwrites index 0 and index 1 becomes the oldest; the
    // sixth goes to 1 and the oldest moves on to 2.
    if (++lastIdx == size) {
        firstIdx = 1;
        lastIdx = 0;
    } else if (lastIdx == firstIdx) {
        firstIdx = (lastIdx + 1) % size;
    }
    recData[lastIdx] = Sample(time);
}

TransformRecorder::RecData TransformRecorder::Sample(float time) const { return {time, recorded->Position(), recorded->Rotation()}; }

void TransformRecorder::Apply(const RecData& data) const {
    if (!recorded) return;
    recorded->SetPosition(data.pos);
    recorded->SetRotation(data.rot);
}

void TransformRecorder::FirstFrame() {
    if (recData.empty()) return;
    playbackOrRecTime = recorderStartTime;
    playbackCursor = firstIdx;
    Apply(recData[firstIdx]);
}

void TransformRecorder::LastFrame() {
    if (recData.empty()) return;
    playbackOrRecTime = recorderStopTime;
    playbackCursor = lastIdx;
    Apply(recData[lastIdx]);
}

void TransformRecorder::Step(float seconds) {
    // Otherwise the next Update would carry a running playback on from the place stepped to.
    PausePlayback();
    playbackOrRecTime += seconds;
    MoveCursorToTime(playbackOrRecTime);
}

int TransformRecorder::Next(int index) const {
    // The newest sample has no successor, even though the ring goes on to the oldest one behind
    // it.
    if (index == lastIdx) return kNone;
    return (index + 1) % static_cast<int>(recData.size());
}

int TransformRecorder::Previous(int index) const {
    if (index == firstIdx) return kNone;
    return index > 0 ? index - 1 : static_cast<int>(recData.size()) - 1;
}

// The samples on both sides of the time; playback finds them beside the last ones.
std::pair<int, int> TransformRecorder::GetCursorForTime(float time) {
    const auto timeOf = [this](int index) { return recData[index].time; };
    const int cursor = playbackCursor;
    // With samples at 0.04 and 0.06 and the cursor on the first, a time of 0.05 stops the search
    // at 0.06 and returns that pair. Backwards, the first sample not later than the time ends it.
    if (time > timeOf(cursor)) {
        for (int i = Next(cursor); i != kNone; i = Next(i)) {
            if (timeOf(i) < time) continue;
            playbackCursor = Previous(i);
            return {playbackCursor, i};
        }
    } else {
        for (int i = Previous(cursor); i != kNone; i = Previous(i)) {
            if (timeOf(i) > time) continue;
            playbackCursor = i;
            return {i, Next(i)};
        }
    }
    // No neighbour on that side fits, so the same sample stands for both ends.
    return {cursor, cursor};
}

bool TransformRecorder::MoveCursorToTime(float time) {
    // Outside the recorded span the object is left untouched; Update takes the false as the end of
    // the replay. NaN is refused too.
    if (recData.empty() || !(time >= recorderStartTime && time <= recorderStopTime)) return false;
    const auto [before, after] = GetCursorForTime(time);
    const RecData& from = recData[before];
    const RecData& to = recData[after];
    // Equal times would make the share below a division by zero.
    if (from.time == to.time) {
        Apply(from);
    } else {
        const float share = (time - from.time) / (to.time - from.time);
        Apply({time, Lerp(from.pos, to.pos, share), Slerp(from.rot, to.rot, share)});
    }
    return true;
}

bool TransformRecorder::MoveCursorToNormalizedTime(float normTime) {
    // On a recording from 2 to 10 seconds, 0.25 means second 4.
    playbackOrRecTime = Lerp(recorderStartTime, recorderStopTime, normTime);
    return MoveCursorToTime(playbackOrRecTime);
}

float TransformRecorder::GetPlaybackNormalizedTime() const { return InverseLerp(recorderStartTime, recorderStopTime, playbackOrRecTime); }

}   // namespace korvanta
