#pragma once
#include <memory>

#include "engine/canvas/graphic.h"
#include "engine/render/renderers.h"
#include "game/core/engine.h"

// Models among the pictures of a canvas: sorted, masked and tinted like them. For small meshes.
namespace korvanta {

// The mesh of the renderer beside it, as large as its rect. The renderer itself is best switched off.
class UIMeshGraphic : public Graphic {
public:
    static void Describe(Fields<UIMeshGraphic>& f);
    void OnCreate() override;
    std::shared_ptr<Texture> MainTexture() const override;

protected:
    virtual void Init();
    void Build(GraphicMesh& mesh) override;

    Ref<MeshRenderer> meshFilter;
    std::shared_ptr<Mesh> currentMesh;
};

// The same in its own measures: one metre is one canvas unit.
class UIAnimatedMeshGraphic final : public UIMeshGraphic {
public:
    static void Describe(Fields<UIAnimatedMeshGraphic>& f) { f.Base<UIMeshGraphic>(); }

protected:
    void Build(GraphicMesh& mesh) override;
};

// The skinned mesh beside it in the pose of each frame.
class UISkinnedMeshGraphic final : public Graphic {
public:
    static void Describe(Fields<UISkinnedMeshGraphic>& f) { f.Base<Graphic>(); }
    void OnCreate() override;
    void OnLateFrame() override;
    std::shared_ptr<Texture> MainTexture() const override;

protected:
    void Build(GraphicMesh& mesh) override;

private:
    Ref<SkinnedMeshRenderer> skinnedMeshRenderer;
    Mesh currentMesh;
};

}   // namespace korvanta
