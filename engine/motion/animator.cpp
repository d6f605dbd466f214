/*
 * Lets one component play a controller through an AnimatorRunner, which is made when first needed
 * and replaced when the controller changes. Parameter calls write straight into the runner's
 * values; Play, Rebind and Step pose the skeleton and settle it at once. OnMotion instead puts the
 * animator on a shared list, and FinishPoses works that list off and empties it, so it has to run
 * after the pass's OnMotion calls.
 */
#include "engine/motion/animator.h"

#include "engine/base/clock.h"
#include "engine/motion/animator_runner.h"
#include "engine/scene/value_types.h"

namespace engine {

void Animator::Describe(Fields<Animator>& f) {
    f("controller", &Animator::controller).Required();
    f("speed", &Animator::speed).Range(0, 100);
    f("unscaledTime", &Animator::unscaledTime);
    f("reached", &Animator::reached);
}

void Animator::OnCreate() {
    if (Runner()) Step(0);
}

void Animator::OnEnable() {
    if (restarts) Step(0);
}

// What is put away begins anew when it is needed again; what only pauses goes on, and so does what nobody has seen move.
void Animator::OnDisable() { restarts = hasMoved && !Owner().IsActive(); }

Skeleton* Animator::FindSkeleton() const {
    // After a miss, the search is repeated only when the count of arrived components has changed,
    // so an animator without a skeleton costs little per frame.
    if (!bones && std::exchange(searched, Component::Arrivals()) != Component::Arrivals()) bones = Owner().Get<Skeleton>();
    return bones.Get();
}

// Speed is left out here and enters in AnimatorRunner::Pace(), so blends and the head's turn keep
// their own time.
float Animator::Delta() const { return unscaledTime ? Clock::UnscaledDelta() : Clock::Delta(); }

AnimatorRunner* Animator::Runner() const {
    if (!controller) return runner.get();
    const bool isNew = !runner || runner->controller != controller;
    if (isNew) runner = std::make_shared<AnimatorRunner>(const_cast<Animator&>(*this), controller);
    // The flag is cleared and the new runner stored before Restart, because state behaviours may
    // call back into this animator and would otherwise restart it again. The local copy keeps the
    // runner alive if one of them changes the controller.
    if (std::exchange(restarts, false) || isNew) {
        const auto running = runner;
        running->Restart();
    }
    return runner.get();
}

// --- parameters ---

float* Animator::Find(std::string_view parameter, ParameterKind kind) const {
    AnimatorRunner* running = Runner();
    if (!running) return nullptr;
    const int index = controller->FindParameter(parameter);
    // Values lie in the order of the controller's parameters. A known name of another kind is
    // reported as missing too.
    if (index >= 0 && controller->parameters[index].kind == kind) return &running->values[index];
    controller->ReportMissing(EnumName(kind), parameter);
    return nullptr;
}

void Animator::SetFloat(std::string_view name, float value) {
    if (float* found = Find(name, ParameterKind::Float)) *found = value;
}
void Animator::SetInt(std::string_view name, int value) {
    // Whole numbers are exact in a float up to 16777216; 16777217 would be stored as 16777216.
    if (float* found = Find(name, ParameterKind::Int)) *found = static_cast<float>(value);
}
void Animator::SetBool(std::string_view name, bool value) {
    if (float* found = Find(name, ParameterKind::Bool)) *found = value;
}
void Animator::SetTrigger(std::string_view name) {
    if (float* found = Find(name, ParameterKind::Trigger)) *found = 1;
}
void Animator::ResetTrigger(std::string_view name) {
    if (float* found = Find(name, ParameterKind::Trigger)) *found = 0;
}
float Animator::GetFloat(std::string_view name) const {
    const float* found = Find(name, ParameterKind::Float);
    return found ? *found : 0;
}
int Animator::GetInt(std::string_view name) const {
    const float* found = Find(name, ParameterKind::Int);
    return found ? static_cast<int>(*found) : 0;
}
bool Animator::GetBool(std::string_view name) const {
    const float* found = Find(name, ParameterKind::Bool);
    return found && *found != 0;
}

const std::vector<Animator::Parameter>& Animator::Parameters() const {
    static const std::vector<Parameter> none;
    return controller ? controller->parameters : none;
}

// --- states ---

void Animator::Play(std::string_view state, float normalizedTime) {
    // Runner() comes first so that a pending restart happens now; later it would undo the state
    // chosen here.
    if (!Runner()) return;
    const int index = controller->FindState(state);
    if (index < 0) return controller->ReportMissing("state", state);
    const auto running = runner;
    running->Play(index, normalizedTime);
    if (Skeleton* skeleton = FindSkeleton()) skeleton->Settle();
}

void Animator::Rebind() {
    // Runner() does the restart and clears the flag; without a controller the flag stays set.
    restarts = true;
    if (!Runner()) return;
    if (Skeleton* skeleton = FindSkeleton()) skeleton->Settle();
}

std::string_view Animator::CurrentState() const { return runner ? std::string_view(runner->State().name) : std::string_view(); }
float Animator::NormalizedTime() const { return runner ? runner->Rounds() : 0; }
bool Animator::IsInTransition() const { return runner && runner->IsBlending(); }

void Animator::SetLookAt(Vec3 point, float weight) {
    if (Runner()) runner->LookAt(point, weight);
}

// --- time ---

void Animator::Step(float seconds) {
    if (!Runner()) return;
    const auto running = runner;
    running->Step(seconds);
    if (Skeleton* skeleton = FindSkeleton()) skeleton->Settle();
}

// Those whose skeletons still have to settle in this pass.
static std::vector<Animator*>& Posed() {
    static std::vector<Animator*> posed;
    return posed;
}

void Animator::OnMotion() {
    // Fetched even during playback, so that a pending restart is done. With a skeleton to show the
    // recording on, the controller's time stands still.
    const auto running = Runner() ? runner : nullptr;
    hasMoved = true;
    Skeleton* skeleton = FindSkeleton();
    if (recording && skeleton) recording->Show(*skeleton);
    else if (running) running->Step(Delta());
    Posed().push_back(this);
}

void Animator::FinishPoses() {
    for (Animator* animator : Posed()) {
        if (!animator->IsReady()) continue;
        // The head is turned before the skeleton settles, since TurnHead changes the pose that
        // Settle works on.
        if (animator->runner && !animator->recording) animator->runner->TurnHead(animator->Delta());
        if (Skeleton* skeleton = animator->FindSkeleton()) skeleton->Settle();
    }
    Posed().clear();
}

}   // namespace engine
