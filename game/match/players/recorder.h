#pragma once
#include "game/match/world/transform_recorder.h"

namespace engine {
class PoseRecorder;
}

namespace korvanta {

// Records a player's way over the pitch and his movements, and plays both back in step.
class Recorder final : public Component {
public:
    static void Describe(Fields<Recorder>&) {}
    void OnFrame() override;

    void StartRecording(int frameCount);
    void StopRecording();
    void StartPlayback();
    void StopPlayback();

    TransformRecorder way;   // leads: jumps and speeds are told to it alone

private:
    Ref<PoseRecorder> movements;   // none without a model
};

}   // namespace korvanta
