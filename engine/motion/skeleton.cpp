#include "engine/motion/skeleton.h"

#include "engine/motion/clips.h"
#include "engine/scene/object.h"
#include "engine/scene/value_types.h"

namespace engine {

BonePlace Lerp(const BonePlace& from, const BonePlace& to, float t) {
    return {Lerp(from.position, to.position, t), Lerp(from.rotation, to.rotation, t), Lerp(from.scale, to.scale, t)};
}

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

void BoneClip::Sample(float share, std::span<BonePlace> pose) const {
    const std::size_t bones = places.size() / static_cast<std::size_t>(frames);
    const float at = Clamp01(share) * static_cast<float>(frames - 1);
    const std::size_t frame = std::min(static_cast<std::size_t>(at), static_cast<std::size_t>(std::max(frames - 2, 0)));
    const BonePlace* from = &places[frame * bones];
    const BonePlace* to = frames > 1 ? from + bones : from;
    for (std::size_t i = 0; i < std::min(bones, pose.size()); ++i) pose[i] = Lerp(from[i], to[i], at - static_cast<float>(frame));
}

// --- one character's bones ---

void Skeleton::Describe(Fields<Skeleton>& f) { f("model", &Skeleton::model).Required(); }

void Skeleton::OnCreate() {
    if (pose.empty()) ToRest();   // else an animator was here first
    Settle();
}

void Skeleton::ToRest() {
    pose.clear();
    if (!model) return;
    for (const Bone& bone : model->bones) pose.push_back(bone.rest);
}

void Skeleton::Settle() {
    if (!model) return;
    if (pose.size() != model->bones.size()) ToRest();
    matrices.resize(pose.size());
    for (std::size_t i = 0; i < pose.size(); ++i) {
        matrices[i] = Placement(pose[i].position, pose[i].rotation, pose[i].scale);
        if (const int parent = model->bones[i].parent; parent >= 0) matrices[i] = matrices[parent] * matrices[i];
    }
    MoveFollowers();
    BendMesh();
}

void Skeleton::MoveFollowers() {
    if (followersFrom != Object::TreeChanges()) {
        followersFrom = Object::TreeChanges();
        followers.clear();
        for (Object* child : Owner().Children())
            if (const int bone = model->FindBone(child->Name()); bone >= 0) followers.emplace_back(child, bone);
    }
    for (const auto& [follower, bone] : followers) {
        const glm::mat3 turn(matrices[bone]);
        const Vec3 scale{glm::length(turn[0]), glm::length(turn[1]), glm::length(turn[2])};
        if (scale.x * scale.y * scale.z == 0) continue;   // it has no direction to follow
        follower->SetLocalPlace(Vec3(matrices[bone][3]), glm::quat_cast(glm::mat3(turn[0] / scale.x, turn[1] / scale.y, turn[2] / scale.z)),
                                scale);
    }
}

void Skeleton::BendMesh() {
    if (!body) body = Owner().Get<SkinnedMeshRenderer>();
    for (std::size_t i = 0; !body && i < Owner().Children().size(); ++i) body = Owner().Children()[i]->Get<SkinnedMeshRenderer>();
    if (!body) return;
    body->pose.resize(matrices.size());
    const Object& holder = body->Owner();
    const bool isApart = &holder != &Owner();
    const Mat4 back = isApart ? glm::inverse(Placement(holder.LocalPosition(), holder.LocalRotation(), holder.LocalScale())) : Mat4(1);
    for (std::size_t i = 0; i < matrices.size(); ++i) {
        const Mat4 bend = matrices[i] * model->bones[i].toBone;
        body->pose[i] = isApart ? back * bend : bend;
    }
}

Mat4 Skeleton::BoneMatrix(int bone) const { return static_cast<std::size_t>(bone) < matrices.size() ? matrices[bone] : Mat4(1); }

}   // namespace engine
