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
BonePlace Lerp(const BonePlace& from, const BonePlace& to, float t);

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

// The bones of one character. Children of its object that bear a bone's name follow that bone, so that code can
// hang things on a hand; no other bone is an object. The skinned mesh may stand beside it or on one of the children,
// which clips then move through the world.
class Skeleton final : public Component {
public:
    static void Describe(Fields<Skeleton>& f);
    void OnCreate() override;

    std::shared_ptr<Model> model;

    std::vector<BonePlace> pose;       // local, written by the animator
    void Settle();                     // computes all bones from the pose, moves followers, bends the mesh
    Mat4 BoneMatrix(int bone) const;   // in model space
    void ToRest();

private:
    void MoveFollowers();
    void BendMesh();

    std::vector<Mat4> matrices;
    std::vector<std::pair<Object*, int>> followers;
    std::uint64_t followersFrom = 0;   // the tree change they were listed at: none has died since
    Ref<SkinnedMeshRenderer> body;
};

}   // namespace engine
