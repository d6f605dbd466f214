/*
 * Turns a pose, one local place per bone, into matrices in model space, and passes these to child
 * objects named like bones and to the skinned mesh. The work has two parts. Settle handles the led
 * bones, which are the followed ones and their ancestors, and clears isBent; Bend and BoneMatrix
 * later fetch the remaining bones from the pose source and multiply them out. Both go through the
 * bones by rising index, since a bone's matrix is built on its parent's.
 */
#include "engine/motion/skeleton.h"

#include "engine/motion/clips.h"
#include "engine/scene/object.h"
#include "engine/scene/value_types.h"

namespace engine {

// --- what a file holds ---

int Model::FindBone(std::string_view name) const {
    for (std::size_t i = 0; i < bones.size(); ++i)
        if (bones[i].name == name) return static_cast<int>(i);
    return -1;
}

bool Model::HasBonesOf(const Model& other) const {
    return std::equal(bones.begin(), bones.end(), other.bones.begin(), other.bones.end(),
                      [](const Bone& own, const Bone& its) { return own.name == its.name && own.parent == its.parent; });
}

template <class T> static std::shared_ptr<T> FindNamed(const std::vector<std::shared_ptr<T>>& assets, std::string_view name) {
    const auto found = std::find_if(assets.begin(), assets.end(), [name](const auto& asset) { return asset->Name() == name; });
    return found == assets.end() ? nullptr : *found;
}

std::shared_ptr<Mesh> Model::FindMesh(std::string_view name) const { return FindNamed(meshes, name); }
std::shared_ptr<BoneClip> Model::FindClip(std::string_view name) const { return FindNamed(clips, name); }

BoneClip::Moment BoneClip::At(float share) const {
    // Places lie frame by frame, so this division needs at least one frame. Of 5 frames, share 0.6
    // gives at = 2.4: frame 2, blended 0.4 towards frame 3. Share 1 gives 4, held at frame 3 with
    // a blend of 1, so that the second pointer stays inside the data.
    const std::size_t bones = places.size() / static_cast<std::size_t>(frames);
    const float at = Clamp01(share) * static_cast<float>(frames - 1);
    const std::size_t frame = std::min(static_cast<std::size_t>(at), static_cast<std::size_t>(std::max(frames - 2, 0)));
    const BonePlace* from = places.data() + frame * bones;
    return {from, frames > 1 ? from + bones : from, bones, at - static_cast<float>(frame)};
}

// --- one character's bones ---

void Skeleton::Describe(Fields<Skeleton>& f) { f("model", &Skeleton::model).Required(); }

void Skeleton::OnCreate() {
    if (pose.empty()) ToRest();   // else an animator was here first
    Settle();
}

void Skeleton::ToRest() {
    source = nullptr;
    pose.clear();
    if (!model) return;
    for (const Bone& bone : model->bones) pose.push_back(bone.rest);
}

// --- the pose ---

// After a change of the model.
void Skeleton::Fit() {
    if (pose.size() != model->bones.size()) ToRest();
    if (fitted == model) return;
    // Bone numbers belong to one model, so a new one empties the led list and resets the stamp
    // that FindFollowers compares.
    fitted = model;
    isLed.assign(pose.size(), false);
    led.clear();
    followersFrom = 0;
}

void Skeleton::Follow(std::shared_ptr<const PoseSource> from) {
    Fit();
    source = std::move(from);
    for (const int bone : led) pose[bone] = source->PlaceOf(bone);
}

void Skeleton::Lead(int bone) {
    Fit();
    if (isLed[bone]) return;
    // Before the flags change: Complete skips led bones, so one marked first would keep a place
    // from before the last Follow.
    Complete();
    for (int i = bone; i >= 0; i = model->bones[i].parent) isLed[i] = true;
    led.clear();
    for (std::size_t i = 0; i < isLed.size(); ++i)
        if (isLed[i]) led.push_back(static_cast<int>(i));
}

void Skeleton::Complete() {
    // Taking the source away makes a second call do nothing. Led bones are left alone: Follow has
    // read them, and later edits to them survive.
    const auto from = std::exchange(source, nullptr);
    for (std::size_t i = 0; from && i < pose.size(); ++i)
        if (!isLed[i]) pose[i] = from->PlaceOf(i);
}

// --- what moves with it ---

void Skeleton::Settle() {
    if (!model) return;
    Fit();
    FindFollowers();
    FindBody();
    matrices.resize(pose.size());
    for (const int bone : led) PlaceBone(bone);
    MoveFollowers();
    isBent = false;
}

void Skeleton::PlaceBone(int bone) {
    matrices[bone] = Placement(pose[bone].position, pose[bone].rotation, pose[bone].scale);
    if (const int parent = model->bones[bone].parent; parent >= 0) matrices[bone] = matrices[parent] * matrices[bone];
}

void Skeleton::PlaceAll() {
    Complete();
    // The led bones have their matrices from Settle, so a parent's is ready before its child's
    // turn, whether it is led or not.
    for (std::size_t i = 0; i < matrices.size(); ++i)
        if (!isLed[i]) PlaceBone(static_cast<int>(i));
}

void Skeleton::FindFollowers() {
    if (followersFrom == Object::TreeChanges()) return;
    followersFrom = Object::TreeChanges();
    followers.clear();
    for (Object* child : Owner().Children())
        if (const int bone = model->FindBone(child->Name()); bone >= 0) {
            followers.emplace_back(child, bone);
            Lead(bone);
        }
}

void Skeleton::MoveFollowers() {
    for (const auto& [follower, bone] : followers) {
        // The columns' lengths are the scale. They are divided out because quat_cast expects a
        // pure rotation: column (0, 2, 0) gives scale 2 and axis (0, 1, 0).
        const glm::mat3 turn(matrices[bone]);
        const Vec3 scale{glm::length(turn[0]), glm::length(turn[1]), glm::length(turn[2])};
        if (scale.x * scale.y * scale.z == 0) continue;   // it has no direction to follow
        follower->SetLocalPlace(Vec3(matrices[bone][3]), glm::quat_cast(glm::mat3(turn[0] / scale.x, turn[1] / scale.y, turn[2] / scale.z)),
                                scale);
    }
}

void Skeleton::FindBody() {
    if (body) return;
    body = Owner().Get<SkinnedMeshRenderer>();
    for (std::size_t i = 0; !body && i < Owner().Children().size(); ++i) body = Owner().Children()[i]->Get<SkinnedMeshRenderer>();
    if (body) body->bender = this;
}

void Skeleton::Bend(SkinnedMeshRenderer& seen) {
    if (isBent || !model || matrices.size() != model->bones.size()) return;
    isBent = true;
    PlaceAll();
    seen.pose.resize(matrices.size());
    const Object& holder = seen.Owner();
    const bool isApart = &holder != &Owner();
    // The matrices are in this object's space; for a mesh on a child, the inverse of the child's
    // local place leads on into its own. One level is enough, as FindBody looks no deeper than
    // direct children.
    const Mat4 back = isApart ? glm::inverse(Placement(holder.LocalPosition(), holder.LocalRotation(), holder.LocalScale())) : Mat4(1);
    for (std::size_t i = 0; i < matrices.size(); ++i) {
        const Mat4 bend = matrices[i] * model->bones[i].toBone;
        seen.pose[i] = isApart ? back * bend : bend;
    }
}

Mat4 Skeleton::BoneMatrix(int bone) {
    // The cast makes a negative bone, such as FindBone's -1, a huge number, so it gets the
    // identity too.
    if (!model || static_cast<std::size_t>(bone) >= matrices.size()) return Mat4(1);
    PlaceAll();
    return matrices[bone];
}

}   // namespace engine
