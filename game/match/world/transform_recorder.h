#pragma once
#include <vector>

#include "engine/base/event.h"
#include "engine/base/maths.h"
#include "engine/scene/object.h"
#include "game/core/engine.h"

namespace korvanta {

using RecorderReplayEnd = Callback<>;

// Records where an object was in the last moments and plays that back, with steps between the samples filled in.
class TransformRecorder {
public:
    enum class State { Offline, Recording, Playback, Paused };

    void StartRecording(Object& toRecord, int frameCount);   // at least two; the oldest sample makes room
    void StopRecording() { state = State::Offline; }
    void StartPlayback(RecorderReplayEnd replayEnd);   // from the start, or on from a pause
    void PausePlayback();
    void StopPlayback() { state = State::Offline; }
    void SetPlayBackSpeed(float speed) { playbackTimeStep = speed; }   // seconds of the recording for each update
    void Update(float dt);

    void FirstFrame();
    void LastFrame();
    void NextFrame() { Step(playbackTimeStep); }
    void PrevFrame() { Step(-playbackTimeStep); }
    bool MoveCursorToTime(float time);   // false, and no change, outside the recording
    bool MoveCursorToNormalizedTime(float normTime);
    float GetPlaybackNormalizedTime() const;
    float PlaybackSeconds() const { return playbackOrRecTime - recorderStartTime; }   // since its first frame
    State GetState() const { return state; }

private:
    struct RecData {
        float time = 0;   // since the recording began
        Vec3 pos{0};
        Quat rot = kNoRotation;
    };
    static constexpr int kNone = -1;
    void AddData(float time);
    RecData Sample(float time) const;
    void Apply(const RecData& data) const;
    void Step(float seconds);
    int Next(int index) const;   // in the order of time; kNone at the end
    int Previous(int index) const;
    std::pair<int, int> GetCursorForTime(float time);

    Ref<Object> recorded;
    std::vector<RecData> recData;   // a ring
    int firstIdx = 0, lastIdx = 0, playbackCursor = 0;
    State state = State::Offline;
    float playbackOrRecTime = 0, playbackTimeStep = 0;
    float recorderStartTime = 0, recorderStopTime = 0;
    RecorderReplayEnd onReplayEnd;
};

}   // namespace korvanta
