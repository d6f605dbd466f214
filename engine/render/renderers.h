#pragma once
#include <memory>
#include <vector>

#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "engine/scene/component.h"

namespace engine {

class Camera;
class DrawList;
class SkinnedMeshRenderer;

// What cameras see. An object's layer decides which cameras do.
class Renderer : public Component {
public:
    static void Describe(Fields<Renderer>& f);
    void OnEnable() override;
    void OnDisable() override;
    static const std::vector<Renderer*>& All();   // active

    // The own copy, made at the first call; the shared one changes for all that use it.
    Material& OwnMaterial();
    const std::shared_ptr<Material>& SharedMaterial() const { return material; }
    void SetSharedMaterial(std::shared_ptr<Material> shared);
    const Material& ShownMaterial() const { return material ? *material : StandardMaterial(); }

    std::shared_ptr<Material> material;
    int sortingOrder = 0;   // among blended things of a camera: the lower goes first
    bool castsShadow = true;
    bool isHidden = false;   // by whoever shows it in another way: the component goes on

    // Puts its triangles on the list. Called for each camera that sees its layer.
    virtual void Draw(DrawList& list) = 0;
    virtual Box3 WorldBounds() const = 0;

protected:
    virtual const Material& StandardMaterial() const;   // for those without one

private:
    std::shared_ptr<Material> own;   // another may have been put in its place since
    std::size_t place = 0;           // in the list of all
};

class MeshRenderer : public Renderer {
public:
    static void Describe(Fields<MeshRenderer>& f);
    void Draw(DrawList& list) override;
    Box3 WorldBounds() const override;

    std::shared_ptr<Mesh> mesh;
};

// Moves the bones of a mesh, and is asked for their places only when somebody looks at it.
class MeshBender {
public:
    virtual void Bend(SkinnedMeshRenderer& body) = 0;

protected:
    ~MeshBender() = default;
};

// A mesh that bends with bones.
class SkinnedMeshRenderer final : public MeshRenderer {
public:
    static void Describe(Fields<SkinnedMeshRenderer>& f);
    void Draw(DrawList& list) override;
    Box3 WorldBounds() const override;

    std::vector<Mat4> pose;   // one for each bone: bone in model space × inverse of its rest place
    Ref<MeshBender> bender;   // writes the pose, if there is one
    Mesh Bake() const;        // the mesh as posed now

private:
    const std::vector<Mat4>& Bent() const;
};

class SpriteRenderer final : public Renderer {
public:
    static void Describe(Fields<SpriteRenderer>& f);
    void Draw(DrawList& list) override;
    Box3 WorldBounds() const override;

    std::shared_ptr<Sprite> sprite;
    Color color;
    bool flipX = false;

protected:
    const Material& StandardMaterial() const override;
};

// A line of points with a width, always facing the camera.
class LineRenderer final : public Renderer {
public:
    static void Describe(Fields<LineRenderer>& f);
    void Draw(DrawList& list) override;
    Box3 WorldBounds() const override;

    std::vector<Vec3> points;
    bool inWorldSpace = true;
    float width = 0.1f;
    float textureRepeat = 0;   // units of line to one texture; 0 stretches it over the whole
    Color startColor, endColor;

protected:
    const Material& StandardMaterial() const override;
};

}   // namespace engine
