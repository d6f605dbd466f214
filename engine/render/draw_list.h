#pragma once
#include <array>
#include <memory>
#include <span>
#include <vector>

#include "engine/render/renderers.h"
#include "engine/render/shaders.h"

namespace engine {

// From where, and by which light, a list is drawn.
struct Viewpoint {
    Mat4 viewProjection{1};
    Vec3 eye{0}, right = kRight, up = kUp, forward = kForward;
    bool isOrthographic = false;

    float DistanceTo(Vec3 point) const { return glm::dot(point - eye, forward); }
};

// A corner of the flat things that face the camera, in world space.
struct Corner {
    Vec3 position{0};
    Vec2 uv{0};
    std::array<std::uint8_t, 4> color{255, 255, 255, 255};
};
std::array<std::uint8_t, 4> ToBytes(const Color& color);

// What one camera sees: renderers put their triangles here, and it draws them in the best order.
class DrawList {
public:
    Viewpoint view;

    // A mesh at `place`, bent by `pose`, if any. Both must stay until the list has been drawn.
    void AddMesh(const Renderer& by, Mesh& mesh, const Mat4& place, std::span<const Mat4> pose = {});
    // Quads to be filled before the next call. Corners go round: low left, high left, high right, low right.
    // `center` decides what lies in front.
    std::span<Corner> AddQuads(const Renderer& by, const std::shared_ptr<Texture>& texture, std::size_t quads, Vec3 center);

    void Clear();
    bool IsEmpty() const { return items.empty(); }
    bool NeedsSunlight() const { return needsSunlight; }

    // For the render room.
    struct Light {
        Vec3 toSun = kUp;
        Vec4 light{1}, shade{1}, rim{0};
        ShadowQuality shadows = ShadowQuality::Off;
        unsigned shadowMap = 0;
        Mat4 shadowPlace{1};   // from the world to the map
        float offset = 0;      // of look-ups from the surface
        std::span<const Box3> casters;
    };
    void DrawSolid(const Light& light);
    void DrawBlended(const Light& light);
    void DrawCasters(bool isSimple);
    std::span<const Box3> Casters() const { return casters; }   // around what was drawn there

private:
    struct Item {
        const Renderer* by = nullptr;
        const Material* material = nullptr;
        Texture* texture = nullptr;
        Mesh* mesh = nullptr;   // none: quads
        const Mat4* place = nullptr;
        std::span<const Mat4> pose;
        std::size_t firstCorner = 0, corners = 0;
        ShaderMake make;
        bool blends = false;
        int sortingOrder = 0, id = 0;
        float distance = 0;
    };
    gl::Program& Prepare(const Item& item, const Light& light, ShadowQuality shadows);
    void DrawMesh(const Item& item, gl::Program& program, bool isSimple = false);
    void SendQuads();

    std::vector<Item> items;
    std::vector<Item*> sorted;   // those that are drawn now
    std::vector<Corner> corners, sortedCorners;
    std::vector<Vec4> rows;   // of the pose that is sent
    std::vector<Box3> casters;
    bool needsSunlight = false;
};

}   // namespace engine
