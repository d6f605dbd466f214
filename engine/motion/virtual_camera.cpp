/*
 * Moves the real camera to where virtual cameras look from. Enabled virtual cameras stand in a
 * shared list; the brain picks one by priority and stacks it as a new view over those already
 * shown. Each step it lets the running cameras in the stack aim, drops what a finished blend
 * covers, and mixes the rest from the bottom up into one position, rotation and field of view.
 * Aiming follows targets with damping that carries state between frames, so a camera must aim only
 * once per step.
 */
#include "engine/motion/virtual_camera.h"

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/scene/value_types.h"

namespace engine {

static std::vector<VirtualCamera*>& VirtualCameras() {
    static std::vector<VirtualCamera*> cameras;
    return cameras;
}

// --- one way to look ---

void VirtualCamera::Describe(Fields<VirtualCamera>& f) {
    f("priority", &VirtualCamera::priority);
    f("follow", &VirtualCamera::follow);
    f("lookAt", &VirtualCamera::lookAt);
    f("followOffset", &VirtualCamera::followOffset);
    f("sway", &VirtualCamera::sway);
    f("offsetTurnsWithTarget", &VirtualCamera::offsetTurnsWithTarget);
    f("reach", &VirtualCamera::reach);
    f("staysInPlace", &VirtualCamera::staysInPlace);
    f("followDamping", &VirtualCamera::followDamping).Range(0, 60);
    f("lookDamping", &VirtualCamera::lookDamping).Range(0, 60);
    f("fieldOfView", &VirtualCamera::fieldOfView).Range(1, 170);
    f("holdsWidth", &VirtualCamera::holdsWidth);
    f("screenPlace", &VirtualCamera::screenPlace);
}

void VirtualCamera::OnEnable() {
    static std::uint64_t activations = 0;
    // A rising number settles ties: of two cameras with equal priority, Choose takes the one with
    // the higher number, the later enabled.
    activated = ++activations;
    snaps = true;
    VirtualCameras().push_back(this);
}

void VirtualCamera::OnDisable() { std::erase(VirtualCameras(), this); }

void VirtualCamera::Snap() { snaps = true; }

// The target went straight from where it was in this time. Solved for that, the way does not depend on the frames.
void VirtualCamera::Chaser::Follow(Vec3 newTarget, float damping, float seconds) {
    const Vec3 lastTarget = std::exchange(target, newTarget);
    if (seconds <= 0) return;
    // Chosen so that after damping seconds exp(-haste * damping) is 1/100, the part of the way
    // still left.
    const float haste = std::log(100.0f) / std::max(damping, 1e-4f);
    // How far the point trails a steadily moving target in the long run. With a damping of 1
    // second haste is about 4.6, so a target at 4.6 units per second is trailed by 1.
    const Vec3 lag = (newTarget - lastTarget) / (haste * seconds);
    position = newTarget - lag + (position - lastTarget + lag) * std::exp(-haste * seconds);
}

static Vec3 PointOf(const Object& target) {
    const auto* group = target.Get<TargetGroup>();
    return group ? group->Middle() : target.Position();
}

// The camera's rotation, without roll, that shows what lies in a direction at a place on the screen.
static Quat Facing(Vec3 direction, Vec2 screenPlace, float fieldOfView, float aspect) {
    const float half = std::tan(glm::radians(fieldOfView / 2));
    // The line of sight through the wanted screen place, in the camera's own space; the middle,
    // (0.5, 0.5), gives (0, 0, 1).
    const Vec3 seen = Normalized({(screenPlace.x * 2 - 1) * half * aspect, (screenPlace.y * 2 - 1) * half, 1});
    // First the nod that brings that line of sight to the right height, then the turn.
    const float upright = std::hypot(seen.y, seen.z);
    // A nod keeps the length of the y and z part, so it can be solved from the height alone, and
    // the turn after it leaves that height as it is. For the screen's middle and a target 30
    // degrees up, nod is -30. The clamp keeps asin defined when the direction is steeper than this
    // line of sight can reach.
    const float nod = std::atan2(seen.y, seen.z) - std::asin(Clamp(direction.y / upright, -1, 1));
    const Vec3 nodded = AngleAxis(glm::degrees(nod), kRight) * seen;
    return FromEuler({glm::degrees(nod), glm::degrees(std::atan2(direction.x, direction.z) - std::atan2(nodded.x, nodded.z)), 0});
}

float VirtualCamera::FieldOfView(float aspect) const {
    constexpr float kDesigned = 9 / 16.0f;
    if (!holdsWidth || aspect <= 0 || aspect >= kDesigned) return fieldOfView;
    // Widens the vertical angle by just what keeps the horizontal one of a 9:16 screen. At half
    // that aspect the tangent doubles, and 35 degrees become about 64.5.
    return 2 * glm::degrees(std::atan(std::tan(glm::radians(fieldOfView / 2)) * kDesigned / aspect));
}

void VirtualCamera::Aim(float seconds, float aspect) {
    Object& owner = Owner();
    // Following comes first, because the look direction below is measured from the new position.
    if (follow && !staysInPlace) {
        const Vec3 wanted =
            glm::clamp(PointOf(*follow) * sway + (offsetTurnsWithTarget ? follow->Rotation() * followOffset : followOffset), -reach, reach);
        // Setting both point and target leaves no lag behind, so damping starts from rest in the
        // next frame.
        if (snaps || followDamping <= 0) place = {wanted, wanted};
        else place.Follow(wanted, followDamping, seconds);
        owner.SetPosition(place.position);
    }
    if (lookAt) {
        const Vec3 wanted = PointOf(*lookAt) * sway;
        if (snaps || lookDamping <= 0) look = {wanted, wanted};
        else look.Follow(wanted, lookDamping, seconds);
        const Vec3 direction = Normalized(look.position - owner.Position());
        // Standing exactly on the look point gives no direction, and the old rotation stays.
        if (direction != Vec3(0)) owner.SetRotation(Facing(direction, screenPlace, FieldOfView(aspect), aspect));
    }
    snaps = false;
}

// --- the real camera ---

void CameraBlend::Describe(Fields<CameraBlend>& f) {
    f("style", &CameraBlend::style);
    f("time", &CameraBlend::time).Range(0, 60);
    f("curve", &CameraBlend::curve);
}

void CameraBrain::Describe(Fields<CameraBrain>& f) {
    f("blend", &CameraBrain::blend);
    f("unscaledTime", &CameraBrain::unscaledTime);
}

void CameraBrain::OnEnable() { views.clear(); }

float CameraBrain::View::Share() const {
    // Also keeps a blend time of 0 away from the division, as such a blend is over from the start.
    if (IsOver()) return 1;
    const float t = clock / blend.time;
    switch (blend.style) {
        case CameraBlend::Style::EaseInOut: return t * t * (3 - 2 * t);
        case CameraBlend::Style::Custom: return blend.curve.At(t);
        default: return t;
    }
}

void CameraBrain::Choose() {
    VirtualCamera* best = nullptr;
    for (VirtualCamera* camera : VirtualCameras())
        if (!best || std::pair(camera->priority, camera->activated) > std::pair(best->priority, best->activated)) best = camera;
    if (!best || best == Shown()) return;
    // One that nobody has looked through meanwhile has nothing to make up for.
    if (std::none_of(views.begin(), views.end(), [best](const View& view) { return view.camera == best; })) best->Snap();
    views.push_back({best, blend});
    // The first view has nothing beneath it to blend from.
    if (views.size() == 1) views.back().blend.style = CameraBlend::Style::Cut;
}

// Cameras nod and turn but never tilt, on their way neither: the shortest way between two views would.
static Quat Between(Quat from, Quat to, float share) {
    // Mixes the angles one by one, so two views without roll have none between them.
    const Vec3 start = ToEuler(from), end = ToEuler(to);
    const auto angle = [share](float a, float b) { return a + DeltaAngle(a, b) * share; };
    return FromEuler({angle(start.x, end.x), angle(start.y, end.y), angle(start.z, end.z)});
}

void CameraBrain::Step(float seconds) {
    Choose();
    auto* camera = Owner().Get<Camera>();
    if (!camera || views.empty()) return;
    const Vec2 size = camera->PixelRect().Size();
    const float aspect = size.y > 0 ? size.x / size.y : 1;

    for (std::size_t i = 0; i < views.size(); ++i) {
        View& view = views[i];
        // Counts on for a camera that was switched off as well, so that its blend still comes to
        // an end.
        view.clock += seconds;
        if (!view.camera || !view.camera->IsRunning()) continue;   // its last view stays
        // The same camera may stand here twice; it moves once.
        const bool isDone = std::any_of(views.begin(), views.begin() + static_cast<std::ptrdiff_t>(i),
                                        [&view](const View& other) { return other.camera == view.camera; });
        if (!isDone) view.camera->Aim(seconds, aspect);
        const Object& from = view.camera->Owner();
        view.position = from.Position();
        view.rotation = from.Rotation();
        view.fieldOfView = view.camera->FieldOfView(aspect);
    }
    // What a finished blend covers is not seen again.
    for (std::size_t i = views.size() - 1; i > 0; --i)
        if (views[i].IsOver()) {
            // Searching from the top finds the newest finished blend, which becomes the new
            // bottom. With A, B finished and C halfway, A goes and C blends over B.
            views.erase(views.begin(), views.begin() + static_cast<std::ptrdiff_t>(i));
            break;
        }

    // Each view pulls the result so far towards itself. Positions 0, 10 and 20 with shares 0.5 and
    // 0.2 for the upper two give 5, then 8.
    View seen = views.front();
    for (std::size_t i = 1; i < views.size(); ++i) {
        const float share = views[i].Share();
        // A curve may swing beyond its end.
        seen.position += (views[i].position - seen.position) * share;
        seen.rotation = Between(seen.rotation, views[i].rotation, share);
        seen.fieldOfView = LerpUnclamped(seen.fieldOfView, views[i].fieldOfView, share);
    }
    Owner().SetPosition(seen.position);
    Owner().SetRotation(seen.rotation);
    camera->fieldOfView = seen.fieldOfView;
}

void RunCameraBrains() {
    for (std::size_t i = 0; i < Camera::All().size(); ++i) {
        auto* brain = Camera::All()[i]->Owner().Get<CameraBrain>();
        if (brain && brain->IsReady()) brain->Step(brain->unscaledTime ? Clock::UnscaledDelta() : Clock::Delta());
    }
}

// --- several targets ---

void TargetGroup::Member::Describe(Fields<Member>& f) {
    f("target", &Member::target);
    f("weight", &Member::weight).Range(0, 1e6);
    f("radius", &Member::radius).Range(0, 1e6);
}

void TargetGroup::Describe(Fields<TargetGroup>& f) { f("members", &TargetGroup::members); }

Vec3 TargetGroup::Middle() const {
    Vec3 sum(0);
    float weights = 0;
    // Empty targets count in neither sum. Weight 1 at x = 0 and weight 3 at x = 4 give 12 / 4 = 3;
    // without any weight the group's own position serves.
    for (const Member& member : members) {
        if (!member.target) continue;
        sum += member.target->Position() * member.weight;
        weights += member.weight;
    }
    return weights > 0 ? sum / weights : Owner().Position();
}

}   // namespace engine
