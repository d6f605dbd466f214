#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/render/mesh.h"
#include "engine/render/renderers.h"
#include "engine/scene/component.h"

namespace engine {

struct BonePlace {
    Vec3 position{0};
    Quat rotation = kNoRotation;
    Vec3 scale{1};
};
// `t` within 0..1. All numbers by hand: thousands are mixed in each frame.
inline BonePlace Lerp(const BonePlace& from, const BonePlace& to, float t) {
    const auto mix = [t](float a, float b) { return a + (b - a) * t; };
    const Quat &a = from.rotation, &b = to.rotation;
    // Both signs are the same rotation: the nearer one.
    const float first = 1 - t, second = (a.w * b.w + a.x * b.x) + (a.y * b.y + a.z * b.z) < 0 ? -t : t;
    const float w = a.w * first + b.w * second, x = a.x * first + b.x * second, y = a.y * first + b.y * second,
                z = a.z * first + b.z * second;
    const float length = std::sqrt((w * w + x * x) + (y * y + z * z)), scale = length > 0 ? 1 / length : 0;
    return {{mix(from.position.x, to.position.x), mix(from.position.y, to.position.y), mix(from.position.z, to.position.z)},
            length > 0 ? Quat{w * scale, x * scale, y * scale, z * scale} : kNoRotation,
            {mix(from.scale.x, to.scale.x), mix(from.scale.y, to.scale.y), mix(from.scale.z, to.scale.z)}};
}

// As seen in a mirror: left and right change places.
inline Vec3 Mirrored(Vec3 place) { return {-place.x, place.y, place.z}; }
inline Quat Mirrored(Quat turn) { return {turn.w, turn.x, -turn.y, -turn.z}; }

struct Bone {
    std::string name;
    int parent = -1;   // always before its children
    BonePlace rest;
    Mat4 toBone{1};   // from model space to the bone's, at rest
    int twin = 0;     // named Right for Left or the other way round; itself, when it has none
};

class BoneClip;

// What a glTF file holds: meshes, bones and clips. Mirrored into our left-handed space on loading.
// "<path>" loads as Model; as Mesh "<path>/<name>" gives the mesh of that name, and "<path>" the one named like the
// file or else all static meshes as one; as BoneClip "<path>/<clip>" gives one clip.
class Model final : public Asset {
public:
    std::vector<std::shared_ptr<Mesh>> meshes;   // each with one texture, or none
    std::vector<Bone> bones;
    std::vector<std::shared_ptr<BoneClip>> clips;

    int FindBone(std::string_view name) const;
    bool HasBonesOf(const Model& other) const;
    std::shared_ptr<Mesh> FindMesh(std::string_view name) const;
    std::shared_ptr<BoneClip> FindClip(std::string_view name) const;
};

// Knows where each bone is, and is asked for most of them only when somebody looks.
class PoseSource {
public:
    virtual ~PoseSource() = default;
    virtual BonePlace PlaceOf(std::size_t bone) const = 0;   // local
};

// The bones of one character. Children of its object that bear a bone's name follow that bone, so that code can
// hang things on a hand; no other bone is an object. The skinned mesh may stand beside it or on one of the children,
// which clips then move through the world.
class Skeleton final : public Component, public MeshBender {
public:
    static void Describe(Fields<Skeleton>& f);
    void OnCreate() override;

    std::shared_ptr<Model> model;

    std::vector<BonePlace> pose;                           // local; of bones that nobody led it may be old until it is completed
    void Follow(std::shared_ptr<const PoseSource> from);   // the led bones now, the others when they are needed
    void Lead(int bone);                                   // follows at once from now on, with all above it
    void Complete();
    void Settle();               // moves what hangs on the bones; the mesh bends when it is seen
    Mat4 BoneMatrix(int bone);   // in model space
    void ToRest();

private:
    void Fit();
    void FindFollowers();
    void PlaceBone(int bone);
    void PlaceAll();
    void MoveFollowers();
    void FindBody();
    void Bend(SkinnedMeshRenderer& seen) override;

    std::shared_ptr<const PoseSource> source;   // while the pose is not complete
    std::shared_ptr<Model> fitted;              // the model that all below belongs to
    std::vector<std::uint8_t> isLed;
    std::vector<int> led;   // parents first
    std::vector<Mat4> matrices;
    std::vector<std::pair<Object*, int>> followers;
    std::uint64_t followersFrom = 0;   // the tree change they were listed at: none has died since
    Ref<SkinnedMeshRenderer> body;
    bool isBent = false;
};

}   // namespace engine
