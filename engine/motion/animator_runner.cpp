/*
 * Runs a controller for one animator: it changes states, counts time in rounds of the state's
 * length and yields the pose bone by bone. Step takes transitions, advances, takes those that have
 * come due and ends in Show, which makes this object the source of the skeleton's pose. State
 * changes pass through Go, which holds back orders that behaviours give meanwhile. Leaving a state
 * freezes the visible pose in `left`, from which PlaceOf blends into the new one. Restart has to
 * come first, as it fills the values that the rest reads.
 */
#include "engine/motion/animator_runner.h"

#include "engine/base/text.h"
#include "engine/scene/world.h"

namespace engine {

constexpr int kMostStates = 16;        // passed in one step: more are a circle
constexpr double kSameMoment = 1e-4;   // of a round, so that sums of frames end when they should

AnimatorRunner::AnimatorRunner(Animator& animator, std::shared_ptr<const AnimationController> newController)
    : controller(std::move(newController)), animator(animator) {
    // Nothing is shown from here: Show needs shared_from_this(), which works only once a
    // shared_ptr owns the object. So the owner calls Restart after construction.
    for (std::size_t i = 0; i < controller->states.size(); ++i)
        for (const auto& behaviour : controller->states[i].behaviours) behaviours.emplace_back(static_cast<int>(i), behaviour.Make());
}

// --- from state to state ---

void AnimatorRunner::Restart() {
    values.clear();
    for (const auto& parameter : controller->parameters) values.push_back(parameter.initial);
    Go({.isAnew = true});
    // Inside a behaviour's call Go has merely queued the order, and the outer call shows the
    // result once the states have settled.
    if (!isSwitching) Show();
}

void AnimatorRunner::Play(int newState, float newRounds) {
    Go({newState, newRounds, 0, 0});
    if (!isSwitching) Show();
}

void AnimatorRunner::Go(const Order& order) {
    if (isSwitching) {
        // A later order replaces one that still waits, so the last one given counts.
        next = order;
        return;
    }
    isSwitching = true;
    Enter(order);
    // The order is taken out before Enter runs, so that Enter's behaviours can leave a new one.
    // What still waits after kMostStates rounds of this is dropped, which ends circles.
    for (int i = 0; next && i < kMostStates; ++i) Enter(*std::exchange(next, std::nullopt));
    next = std::nullopt;
    isSwitching = false;
}

void AnimatorRunner::Enter(const Order& order) {
    // State() must not be used until `state` is set again below. Behaviours carry indices from 0,
    // so none hears of an exit.
    if (order.isAnew) state = -1;   // none counts as left
    Leave();
    state = order.state;
    blendTime = order.blend;
    blendClock = order.late;
    // Read after Leave(), because freezing the old pose still needs the old mirroring.
    isMirrored = State().mirror >= 0 && values[State().mirror] != 0;
    for (const int parameter : State().clear) values[parameter] = controller->parameters[parameter].initial;
    FindClips();
    const float length = Length();
    // Time left over from the last state becomes rounds of this one: 0.1 s at pace 1 in a state of
    // 0.5 s begins 0.2 rounds further on. FindClips() has to run before, as Length() reads its
    // clips.
    rounds = order.rounds + (length > 0 ? order.late * Pace() / length : 0);
    Tell(&StateBehaviour::OnStateEnter);
}

void AnimatorRunner::Leave() {
    Object& owner = animator.Owner();
    const Mat4 before = owner.WorldMatrix();
    const Quat turnBefore = owner.Rotation();
    Tell(&StateBehaviour::OnStateExit);
    Freeze();
    if (!model || left.size() != model->bones.size() || before == owner.WorldMatrix()) return;
    // The object was moved to where the body has gone: the body stays where it is seen.
    for (std::size_t i = 0; i < left.size(); ++i)
        if (model->bones[i].parent < 0) {
            // Only bones without a parent are corrected; the others hang from them. If the object
            // moved 2 units along its own axis, a root frozen at 2 on that axis comes to 0 and
            // stays put in the world.
            left[i].position = owner.ToLocal(Vec3(before * Vec4(left[i].position, 1)));
            left[i].rotation = glm::inverse(owner.Rotation()) * turnBefore * left[i].rotation;
        }
}

void AnimatorRunner::Freeze() {
    // A second change before the next Show keeps the pose that was last seen.
    if (isFrozen) return;
    left.resize(model->bones.size());
    // PlaceOf may itself mix in left[i] while a blend runs, but it reads no other entry of `left`,
    // so overwriting in place works. The flag is set afterwards, else PlaceOf would hand back
    // `left` unchanged.
    for (std::size_t i = 0; i < left.size(); ++i) left[i] = PlaceOf(i);
    isFrozen = true;
}

void AnimatorRunner::Tell(void (StateBehaviour::*notice)(Animator&)) {
    for (const auto& [of, behaviour] : behaviours)
        if (of == state) World::Guard(animator, "a state's behaviour", [&] { (behaviour.get()->*notice)(animator); });
}

bool AnimatorRunner::Holds(const AnimationController::Test& test) const {
    using enum AnimationController::Relation;
    const float value = values[test.parameter];
    switch (test.relation) {
        case Equal: return value == test.value;
        case NotEqual: return value != test.value;
        case Less: return value < test.value;
        case Greater: return value > test.value;
        case AtMost: return value <= test.value;
        case AtLeast: return value >= test.value;
    }
    return false;
}

bool AnimatorRunner::TakeTransition(float seconds) {
    for (const auto& transition : State().transitions) {
        // `after` counts rounds. With 1 asked for, 0.99995 passes and 0.9998 does not.
        if (rounds < transition.after - kSameMoment) continue;
        if (!std::all_of(transition.when.begin(), transition.when.end(), [this](const auto& test) { return Holds(test); })) continue;
        // Triggers are used up only by a transition that is taken, and before Go, so that one set
        // by a behaviour on entry survives.
        for (const auto& test : transition.when)
            if (controller->parameters[test.parameter].kind == ParameterKind::Trigger) values[test.parameter] = 0;
        // What ended within this step leaves the rest of it to the next state.
        const double late = transition.after > 0 && Pace() > 0 ? (rounds - transition.after) * Length() / Pace() : 0;
        // With `after` 0.8, rounds 0.9, a length of 2 s and pace 1, `late` is 0.2 s. A step of
        // 0.25 s hands that on; after a step of 0.1 s the moment lies further back, the transition
        // was waiting for its conditions, and the next state begins at 0.
        Go({transition.target, 0, late > 0 && late <= seconds ? static_cast<float>(late) : 0, transition.blend});
        return true;
    }
    return false;
}

void AnimatorRunner::Step(float seconds) {
    int passed = TakeTransition(0);   // what code has asked for since the last frame
    Advance(seconds);
    // Runs on because leftover time can carry through several short states in one step.
    while (TakeTransition(seconds))
        if (++passed == kMostStates) {
            controller->ReportOnce(Format("leads from {0} to others without end", State().name));
            break;
        }
    Show();
}

void AnimatorRunner::Advance(float seconds) {
    blendClock += seconds;
    const float length = Length();
    const double before = rounds;
    // A state without length counts as one finished round, so that transitions waiting for its end
    // can go ahead.
    rounds = length > 0 ? rounds + seconds * Pace() / length : std::max(rounds, 1.0);
    const FieldClip* clip = State().fields.get();
    if (!clip) return;
    const auto from = static_cast<float>(before * length), to = static_cast<float>(rounds * length);
    const bool isOver = !clip->loops && to >= clip->length;
    const auto held = State().fields;
    // The step that reaches the end of a clip that does not loop looks beyond it, so that events
    // at the very end are included; `from < clip->length` keeps that to one step. `held` keeps the
    // clip alive while listeners change states.
    held->VisitEvents(from, isOver && from < clip->length ? std::numeric_limits<float>::max() : to, [this](const ClipEvent& event) {
        animator.reached(event.name);
        return true;
    });
}

// --- clips ---

void AnimatorRunner::FindClips() {
    auto* skeleton = animator.FindSkeleton();
    const auto before = std::exchange(model, skeleton ? skeleton->model : nullptr);
    if (model && model != before) {
        head = model->FindBone(controller->head);
        if (head >= 0) skeleton->Lead(head);
    }
    clips.clear();
    const Model* shared = model && controller->moves && controller->moves->HasBonesOf(*model) ? controller->moves.get() : nullptr;
    for (const auto& part : State().clips) {
        // Missing clips stay in the list as null, so that indices match State().clips and
        // FindMix() can be used on both.
        clips.push_back(model ? model->FindClip(part.name) : nullptr);
        if (!clips.back() && shared) clips.back() = shared->FindClip(part.name);
        if (!clips.back())
            controller->ReportOnce(Format("shows the clip {0}, which {1} does not have", part.name, model ? model->path : "no model"));
    }
    fields.Bind(animator.Owner(), State().fields);
}

AnimatorRunner::Mix AnimatorRunner::FindMix() const {
    const auto& parts = State().clips;
    if (parts.size() < 2 || State().blendBy < 0) return {};
    const float value = values[State().blendBy];
    std::size_t first = 0;
    while (first + 2 < parts.size() && parts[first + 1].at <= value) ++first;
    // With clips at 0, 1 and 3 and a value of 2, the loop stops at the second clip and the share
    // is 0.5. Values past the end stay with the last pair.
    return {first, InverseLerp(parts[first].at, parts[first + 1].at, value)};
}

float AnimatorRunner::Length() const {
    const auto length = [this](std::size_t clip) { return clip < clips.size() && clips[clip] ? clips[clip]->length : 0; };
    const Mix mix = FindMix();
    if (clips.empty()) return State().fields ? State().fields->length : 0;
    // Lengths mix like the poses: 1 s and 0.6 s at share 0.5 make a round of 0.8 s.
    return mix.share > 0 ? Lerp(length(mix.first), length(mix.first + 1), mix.share) : length(mix.first);
}

float AnimatorRunner::Pace() const {
    const auto& speed = State().speed;
    // Held at zero or above, so that a negative speed stops the state instead of running it
    // backwards.
    return std::max(0.0f, animator.speed * (speed.parameter < 0 ? speed.number : values[speed.parameter]));
}

bool AnimatorRunner::Loops() const { return State().loops.value_or(!clips.empty() && clips.front() && clips.front()->loops); }

void AnimatorRunner::Show() {
    if (State().fields) fields.Show(State().fields->Within(static_cast<float>(rounds * Length())));
    auto* skeleton = animator.FindSkeleton();
    if (!skeleton || !skeleton->model) return;
    if (skeleton->model != model) FindClips();   // dressed anew
    // All clips of a mix are equally far in their round, so that steps stay in time.
    const Mix mix = FindMix();
    // At 2.25 rounds a looping state shows 0.25 of its clip, and another one stays on its last
    // frame.
    const float share = static_cast<float>(Loops() ? rounds - std::floor(rounds) : std::min(rounds, 1.0));
    const auto moment = [&](std::size_t clip) { return clip < clips.size() && clips[clip] ? clips[clip]->At(share) : BoneClip::Moment(); };
    shown = {moment(mix.first), {}, 0, 0};
    if (mix.share > 0 && clips[mix.first + 1]) shown.second = moment(mix.first + 1), shown.mix = mix.share;
    // Away from the old pose at once, gently into the new one.
    const float still = IsBlending() && left.size() == model->bones.size() ? 1 - blendClock / blendTime : 0;
    // A quarter into the blend the old pose still has 0.75 squared, about 0.56; halfway it has
    // 0.25. If `left` does not fit the model's bones, there is no blend.
    shown.still = still * still;
    isFrozen = false;
    skeleton->Follow(shared_from_this());
}

BonePlace AnimatorRunner::PlaceOf(std::size_t bone) const {
    if (isFrozen) return left.size() == model->bones.size() ? left[bone] : model->bones[bone].rest;
    const std::size_t origin = isMirrored ? static_cast<std::size_t>(model->bones[bone].twin) : bone;
    const BonePlace& rest = model->bones[origin].rest;
    BonePlace place = shown.first.PlaceOf(origin, rest);
    if (shown.mix > 0) place = Lerp(place, shown.second.PlaceOf(origin, rest), shown.mix);
    if (isMirrored) place = {Mirrored(place.position), Mirrored(place.rotation), place.scale};
    // The old pose is mixed in last because it was frozen as seen, with its mirroring already
    // applied.
    return shown.still > 0 ? Lerp(place, left[bone], shown.still) : place;
}

// --- the head ---

void AnimatorRunner::LookAt(Vec3 point, float weight) {
    lookPoint = point;
    lookWeight = weight;
}

void AnimatorRunner::TurnHead(float seconds) {
    const float wanted = std::exchange(lookWeight, 0);
    // Full attention takes 0.2 s to build up or fade: a frame of 0.02 s moves the share by 0.1.
    const float lastShare = std::exchange(lookShare, MoveTowards(lookShare, Clamp01(wanted), seconds * 5));
    auto* skeleton = animator.FindSkeleton();
    if (lookShare == 0 || !skeleton || skeleton->model != model || head < 0) return;

    // The body below the head, in the model's space.
    const auto& bones = skeleton->model->bones;
    BonePlace& place = skeleton->pose[head];
    const int chest = bones[head].parent;
    Quat above = kNoRotation;
    Vec3 neck = place.position;
    // Climbs from the chest to the root, carrying the neck's position and the chest's rotation
    // into the model's space.
    for (int i = chest; i >= 0; i = bones[i].parent) {
        const BonePlace& bone = skeleton->pose[i];
        neck = bone.position + bone.rotation * (bone.scale * neck);
        above = bone.rotation * above;
    }
    // Bones may lie anyhow in a model that faces forward at rest: only how far they have turned since counts.
    const auto turnAtRest = [&bones](int bone) {
        return bone < 0 ? kNoRotation : glm::quat_cast(glm::inverse(glm::mat3(bones[bone].toBone)));
    };
    const Quat body = above * glm::inverse(turnAtRest(chest));

    // When nothing is wanted the angles stay, so the head eases back from where it last looked. A
    // look that starts from share 0 takes its angles at once.
    if (wanted > 0) {
        const Vec3 towards = glm::inverse(body) * Normalized(animator.Owner().ToLocal(lookPoint) - neck);
        // A point equally far ahead and to the side, (1, 0, 1), gives a yaw of 45 degrees before
        // the limit. The inner clamp keeps rounding from pushing asin out of its range.
        const Vec2 angles{Clamp(glm::degrees(std::atan2(towards.x, towards.z)), -controller->headTurn, controller->headTurn),
                          Clamp(-glm::degrees(std::asin(Clamp(towards.y, -1, 1))), -controller->headNod, controller->headNod)};
        // Follows softly, so that a ball that passes behind the back does not throw it round.
        lookAngles = lastShare > 0 ? Lerp(angles, lookAngles, std::exp(-12 * seconds)) : angles;
    }
    // Brought back into the space of the head's parent, where pose rotations live. With the body
    // at rest and both angles 0, this is the head's own rest rotation.
    const Quat turned = glm::inverse(above) * body * FromEuler({lookAngles.y, lookAngles.x, 0}) * turnAtRest(head);
    // The share is eased at both ends: 0.2 counts as 0.104, and 0.5 as 0.5.
    place.rotation = Lerp(place.rotation, turned, lookShare * lookShare * (3 - 2 * lookShare));
}

}   // namespace engine
