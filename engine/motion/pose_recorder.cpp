/*
 * Records the skeleton's pose frame by frame into a ring of fixed size and shows it again at a
 * chosen time. StartRecording sets the size and OnLateFrame fills it, dropping the oldest frame
 * when full. StartPlayback hands the recorder to the Animator, and Show then blends the two frames
 * around playbackTime.
 */
#include "engine/base/clock.h"
#include "engine/motion/animator.h"
#include "engine/scene/value_types.h"

namespace engine {

void PoseRecorder::Describe(Fields<PoseRecorder>&) {}

// Throws away what was recorded before. Without a model or a positive budget, nothing is recorded
// and the buffers are empty.
void PoseRecorder::StartRecording(int frameBudget) {
    const auto* skeleton = Owner().Get<Skeleton>();
    bones = skeleton && skeleton->model ? skeleton->model->bones.size() : 0;
    recording = bones > 0 && frameBudget > 0;
    times.assign(recording ? static_cast<std::size_t>(frameBudget) : 0, 0);
    poses.resize(times.size() * bones);
    first = count = 0;
    began = Clock::Now();
}

void PoseRecorder::StopRecording() { recording = false; }

void PoseRecorder::OnLateFrame() {
    if (!recording || playingBack) return;
    auto* skeleton = Owner().Get<Skeleton>();
    // A skeleton whose bone count has changed since the start would not fit the slots.
    if (!skeleton || skeleton->pose.size() != bones) return;
    skeleton->Complete();
    // When full, the oldest frame's slot becomes the newest.
    if (count == times.size()) first = Slot(1);
    else ++count;
    const std::size_t slot = Slot(count - 1);
    // A pause is recorded too: what else is recorded frame by frame then begins at the same moment.
    times[slot] = static_cast<float>(Clock::Now() - began);
    std::copy(skeleton->pose.begin(), skeleton->pose.end(), poses.begin() + static_cast<std::ptrdiff_t>(slot * bones));
}

float PoseRecorder::StartTime() const { return count ? times[first] : 0; }
float PoseRecorder::StopTime() const { return count ? times[Slot(count - 1)] : 0; }

void PoseRecorder::StartPlayback() {
    auto* animator = Owner().Get<Animator>();
    if (!animator || count == 0) return;
    playingBack = true;
    playbackTime = StartTime();
    animator->recording = this;
}

void PoseRecorder::StopPlayback() {
    playingBack = false;
    if (auto* animator = Owner().Get<Animator>()) animator->recording = nullptr;
}

void PoseRecorder::SetPlaybackTime(float time) { playbackTime = Clamp(time, StartTime(), StopTime()); }

void PoseRecorder::Show(Skeleton& skeleton) const {
    if (count == 0 || skeleton.pose.size() != bones) return;
    skeleton.Complete();   // nothing else writes into it any more
    // The last frame that is not later.
    std::size_t low = 0, high = count;
    // Halves the range while low stays a candidate: for times 0, 0.1, 0.2, 0.3 and 0.25 wanted,
    // low ends at 2 and the share is 0.5.
    while (high - low > 1) {
        const std::size_t middle = (low + high) / 2;
        (times[Slot(middle)] <= playbackTime ? low : high) = middle;
    }
    // At the last frame both slots are the same.
    const std::size_t from = Slot(low), to = Slot(std::min(low + 1, count - 1));
    const float share = InverseLerp(times[from], times[to], playbackTime);
    for (std::size_t i = 0; i < bones; ++i) skeleton.pose[i] = Lerp(poses[from * bones + i], poses[to * bones + i], share);
}

}   // namespace engine
