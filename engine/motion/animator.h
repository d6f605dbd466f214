#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/clips.h"

namespace engine {

class Animator;
class AnimatorRunner;
class PoseRecorder;

// Hears of a state being entered and left; named in the controller, one object for each animator and state.
class StateBehaviour : public Tracked {
public:
    virtual void OnStateEnter(Animator&) {}
    virtual void OnStateExit(Animator&) {}

    struct Type {
        std::string name;
        const FieldList* fields;
        std::unique_ptr<StateBehaviour> (*create)();
        void* (*data)(StateBehaviour&);
    };
    template <class T> static void Register() {
        Add({PlainName(typeid(T)), &FieldsOf<T>(), []() -> std::unique_ptr<StateBehaviour> { return std::make_unique<T>(); },
             [](StateBehaviour& behaviour) -> void* { return static_cast<T*>(&behaviour); }});
    }
    static const Type* Find(std::string_view name);

private:
    static void Add(Type type);
};

enum class ParameterKind { Float, Int, Bool, Trigger };

// States, parameters and transitions from "<path>.controller.xml", shared by all who play it.
class AnimationController;

// Plays a controller's states on the skeleton beside it (or on fields, where states hold field clips).
class Animator final : public Component {
public:
    static void Describe(Fields<Animator>& f);
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnMotion() override;

    // Unknown names are reported once and change nothing.
    void SetFloat(std::string_view name, float value);
    void SetInt(std::string_view name, int value);
    void SetBool(std::string_view name, bool value);
    void SetTrigger(std::string_view name);   // stays set until a transition takes it
    void ResetTrigger(std::string_view name);
    float GetFloat(std::string_view name) const;
    int GetInt(std::string_view name) const;
    bool GetBool(std::string_view name) const;
    struct Parameter {
        std::string name;
        ParameterKind kind;
        float initial;
    };
    const std::vector<Parameter>& Parameters() const;

    void Play(std::string_view state, float normalizedTime = 0);   // seen at once
    // To the first state, all parameters as at the start. No state counts as left.
    void Rebind();
    bool IsInitialized() const { return runner != nullptr; }
    std::string_view CurrentState() const;
    float NormalizedTime() const;   // of the state; whole numbers count its rounds
    bool IsInTransition() const;
    void Step(float seconds);   // the motion pass does this; code may, to settle a pose at once

    // The head turns to the point. Set anew in each OnLookAt hook, else it lets go.
    void SetLookAt(Vec3 point, float weight = 1);

    std::shared_ptr<AnimationController> controller;
    float speed = 1;
    bool unscaledTime = false;
    Event<std::string> reached;   // events of the clips

    static void FinishPoses();   // for the motion pass, after the OnLookAt hooks: heads turn, skeletons settle

private:
    friend class PoseRecorder;
    friend class AnimatorRunner;
    Skeleton* FindSkeleton() const;
    AnimatorRunner* Runner() const;   // made, and begun anew, when first needed: code may prepare what is not active yet
    float* Find(std::string_view parameter, ParameterKind kind) const;
    float Delta() const;

    mutable std::shared_ptr<AnimatorRunner> runner;   // shared with the call that runs in it
    Ref<PoseRecorder> recording;                      // followed instead, while it plays back
    mutable bool restarts = false;
    mutable Ref<Skeleton> bones;
    mutable std::uint64_t searched = 0;   // when so many components had arrived
    bool hasMoved = false;
};

// Records what an animator shows and plays it back at any time of the recording.
class PoseRecorder final : public Component {
public:
    static void Describe(Fields<PoseRecorder>& f);

    void OnLateFrame() override;

    void StartRecording(int frameBudget);   // the oldest frames make room
    void StopRecording();
    float StartTime() const;   // of the oldest frame kept, in scaled time since recording began
    float StopTime() const;
    void StartPlayback();   // the animator follows the recording, not its controller
    void StopPlayback();
    void SetPlaybackTime(float time);
    bool IsPlayingBack() const { return playingBack; }

    void Show(Skeleton& skeleton) const;   // as it was at the playback time

private:
    std::size_t Slot(std::size_t frame) const { return (first + frame) % times.size(); }

    std::vector<float> times;       // rings of the same length
    std::vector<BonePlace> poses;   // with so many places for each frame
    std::size_t bones = 0, first = 0, count = 0;
    double began = 0;
    float playbackTime = 0;
    bool recording = false, playingBack = false;
};

}   // namespace engine
