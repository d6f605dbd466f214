#pragma once
#include "engine/motion/controller.h"

namespace engine {

// What one animator is doing: where it stands in its controller, and the pose that comes of it.
class AnimatorRunner final : public PoseSource, public std::enable_shared_from_this<AnimatorRunner> {
public:
    AnimatorRunner(Animator& animator, std::shared_ptr<const AnimationController> controller);

    const std::shared_ptr<const AnimationController> controller;
    std::vector<float> values;   // of the parameters

    void Restart();
    void Play(int newState, float newRounds);
    void Step(float seconds);   // follows transitions and goes on
    void Show();                // writes the pose
    void LookAt(Vec3 point, float weight);
    void TurnHead(float seconds);
    BonePlace PlaceOf(std::size_t bone) const override;   // as last shown, without the head's turn

    const AnimationController::State& State() const { return controller->states[state]; }
    float Rounds() const { return static_cast<float>(rounds); }
    bool IsBlending() const { return blendClock < blendTime; }

private:
    struct Order {
        int state = 0;
        double rounds = 0;           // to begin at
        float late = 0, blend = 0;   // seconds that have passed since
        bool isAnew = false;         // whatever it was doing
    };
    struct Mix {
        std::size_t first = 0;   // of the two clips that show
        float share = 0;         // of the second
    };

    void Go(const Order& order);
    void Enter(const Order& order);
    void Tell(void (StateBehaviour::*notice)(Animator&));
    void Leave();
    void FindClips();
    bool TakeTransition(float seconds);
    bool Holds(const AnimationController::Test& test) const;
    void Advance(float seconds);
    void Freeze();
    Mix FindMix() const;
    float Length() const;   // seconds of a round, at normal speed
    float Pace() const;
    bool Loops() const;

    Animator& animator;
    std::vector<std::pair<int, std::unique_ptr<StateBehaviour>>> behaviours;   // by state
    int state = 0;
    double rounds = 0;
    bool isSwitching = false, isMirrored = false;
    std::optional<Order> next;   // given by a behaviour while states change

    std::shared_ptr<Model> model;
    std::vector<std::shared_ptr<BoneClip>> clips;   // of this state
    int head = -1;
    std::vector<BonePlace> left;   // the pose to blend from
    float blendTime = 0, blendClock = 0;
    struct {
        BoneClip::Moment first, second;
        float mix = 0, still = 0;   // shares of the second clip and of the pose that was left
    } shown;
    bool isFrozen = true;   // between two states the pose that was left shows
    FieldMover fields;

    Vec3 lookPoint{0};
    float lookWeight = 0, lookShare = 0;   // wanted in this frame; reached so far
    Vec2 lookAngles{0};                    // yaw and pitch, against the body
};

}   // namespace engine
