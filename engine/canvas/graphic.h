#pragma once
#include <memory>
#include <vector>

#include "engine/canvas/rect.h"
#include "engine/render/painter.h"

namespace engine {

class Canvas;

// The triangles of one graphic, in its rect's space.
struct GraphicMesh {
    std::vector<PaintVertex> vertices;
    std::vector<std::uint16_t> indices;

    // The indices from here on are drawn with this texture and material instead of the graphic's own: letters from
    // another page of a font, pictures within a text.
    struct Part {
        std::size_t firstIndex = 0;
        std::shared_ptr<Texture> texture;
        std::shared_ptr<Material> material;
    };
    std::vector<Part> parts;

    void Clear();
    void AddQuad(const Area& area, const Area& uv, Color color);
    // Corners bottom left, top left, top right, bottom right.
    void AddQuad(const std::array<PaintVertex, 4>& corners);
};

// Changes a graphic's triangles after it has built them: shadows, gradients, warps.
class MeshEffect : public Component {
public:
    static void Describe(Fields<MeshEffect>&) {}
    void OnEnable() override { Changed(); }
    void OnDisable() override { Changed(); }
    void Changed();   // after code has set fields
    virtual void ChangeMesh(GraphicMesh& mesh) = 0;
};

// Something visible on a canvas. Builds its triangles only when marked.
class Graphic : public Component {
public:
    static void Describe(Fields<Graphic>& f);
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    Rect& GetRect() const;
    Canvas* GetCanvas() const;   // the nearest above

    Color GetColor() const { return color; }
    void SetColor(Color value);
    void SetMaterial(std::shared_ptr<Material> value) { material = std::move(value); }
    const std::shared_ptr<Material>& GetMaterial() const { return material; }
    virtual std::shared_ptr<Texture> MainTexture() const { return nullptr; }   // none: white

    void MarkMesh();                     // build again before the next drawing
    void MarkMeshAndLayout();            // its wishes for a size have changed too
    const GraphicMesh& GetMesh();        // built when marked or when its rect has another size
    void SetMesh(GraphicMesh newMesh);   // for those who move vertices themselves; holds until the next mark

    // Whether a pointer at this point of its own space touches it.
    virtual bool Catches(Vec2 localPoint) const;

    bool raycastTarget = true;
    float reach = 0;     // how far beyond its rect a pointer still touches it
    float opacity = 1;   // times the colour's: for states and fades, which leave the colour alone

protected:
    virtual void Build(GraphicMesh& mesh) = 0;
    Color color;
    std::shared_ptr<Material> material;

private:
    mutable Rect* rect = nullptr;
    GraphicMesh mesh;
    Area builtFor;
    bool meshPending = true;
};

}   // namespace engine
