/*
 * Paints a canvas and finds the graphics under a pixel by walking the same tree of objects in
 * opposite orders. Both walks begin at the canvas's own object and leave out inactive or veiled
 * objects and other canvases, with all below them. What a parent passes on, its fade or whether it
 * catches touches, goes down as an argument, so siblings do not affect each other. The camera's
 * matrix and pixel rectangle are taken once at construction and hold for the whole walk.
 */
#include "engine/canvas/canvas_walk.h"

#include "engine/canvas/graphic.h"
#include "engine/canvas/mask.h"
#include "engine/scene/world.h"

namespace engine {

// A canvas that is drawn for itself, though it stands below this one.
static bool IsAnother(const Canvas* found, const Canvas& canvas) {
    // The walk begins at the canvas's own object, so finding itself must not end it. A canvas
    // below with neither world mode nor a camera is walked as part of this one.
    return found && found != &canvas && (found->mode == Canvas::Mode::World || found->camera);
}

CanvasView::CanvasView(const Camera& camera) : viewProjection(camera.Projection() * camera.View()), view(camera.PixelRect()) {}

std::optional<Vec2> CanvasView::PointOn(const Object& object, Vec2 pixels) const {
    // The point lies in the object's plane, where z is 0, so the third column of the matrix is
    // never needed.
    const Mat4 matrix = viewProjection * object.WorldMatrix();
    // Pixels become -1 to 1 across the view: in a view 800 wide that starts at 0, pixel 200 gives
    // 200 / 800 * 2 - 1 = -0.5.
    const Vec2 at = (pixels - Vec2(view.x, view.y)) / view.Size() * 2.0f - 1.0f;
    // Where a·x + b·y + c lands on `at` after the division by w.
    const auto onto = [&at](const Vec4& v) { return Vec2(v) - at * v.w; };
    const Vec2 a = onto(matrix[0]), b = onto(matrix[1]), c = onto(matrix[3]);
    const float area = a.x * b.y - b.x * a.y;
    // The determinant of the two equations. It is 0 when the plane is seen from its edge or the
    // object is scaled to nothing, and then no single point answers.
    if (area == 0 || !std::isfinite(area)) return std::nullopt;
    const Vec2 point = Vec2(b.x * c.y - c.x * b.y, c.x * a.y - a.x * c.y) / area;
    // A plane behind the camera solves the equations too; its w is not positive, which rules it
    // out.
    const float w = matrix[0].w * point.x + matrix[1].w * point.y + matrix[3].w;
    return w > 0 ? std::optional(point) : std::nullopt;
}

Vec2 CanvasView::ToPixels(Vec3 worldPoint) const {
    const Vec4 at = viewProjection * Vec4(worldPoint, 1);
    return Vec2(view.x, view.y) + (Vec2(at) / at.w + 1.0f) / 2.0f * view.Size();
}

// --- painting ---

void CanvasPainting::Run() {
    painter.Begin(viewProjection);
    Tree(canvas.Owner(), 1);
    painter.End();
}

Area CanvasPainting::PixelsOf(const Object& object, const Area& shape) const {
    // The result is an upright box around all four corners, so a turned object is clipped by its
    // bounds and not by its own slanted edges.
    Vec2 low(INFINITY), high(-INFINITY);
    for (const Vec2 corner :
         {Vec2(shape.x, shape.y), Vec2(shape.x, shape.Top()), Vec2(shape.Right(), shape.Top()), Vec2(shape.Right(), shape.y)}) {
        const Vec2 pixel = ToPixels(object.ToWorld(Vec3(corner, 0)));
        low = glm::min(low, pixel), high = glm::max(high, pixel);
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void CanvasPainting::Draw(Graphic& graphic, float alpha) {
    alpha *= graphic.opacity;
    if (alpha <= 0) return;
    const GraphicMesh* mesh = nullptr;
    // The pointer stays null unless the build gets as far as the assignment, and then nothing is
    // drawn.
    World::Guard(graphic, "Building the picture", [&] { mesh = &graphic.GetMesh(); });
    if (!mesh || mesh->indices.empty()) return;

    std::span<const PaintVertex> vertices = mesh->vertices;
    // Kept between calls to reuse its memory. The graphic's own mesh must stay unfaded, since it
    // may be drawn again with another alpha.
    static std::vector<PaintVertex> faded;
    if (alpha < 1) {
        faded.assign(vertices.begin(), vertices.end());
        for (PaintVertex& vertex : faded)
            for (auto* color : {&vertex.color, &vertex.color2})
                (*color)[3] = static_cast<std::uint8_t>(static_cast<float>((*color)[3]) * alpha + 0.5f);
        vertices = faded;
    }
    const Mat4& place = graphic.Owner().WorldMatrix();
    const auto& parts = mesh->parts;
    // Indices before the first part belong to the main texture. With 48 indices and parts from 12
    // and 30, the runs are 0 to 11, 12 to 29 and 30 to 47.
    const std::size_t firstEnd = parts.empty() ? mesh->indices.size() : parts[0].firstIndex;
    const std::span<const std::uint16_t> indices = mesh->indices;
    painter.Triangles(vertices, indices.first(firstEnd), place, graphic.MainTexture(), graphic.GetMaterial().get());
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const std::size_t end = i + 1 < parts.size() ? parts[i + 1].firstIndex : indices.size();
        // An empty run has no smallest or largest index to read below.
        if (end <= parts[i].firstIndex) continue;
        // Only its own vertices are sent.
        const auto own = indices.subspan(parts[i].firstIndex, end - parts[i].firstIndex);
        // Indices 40, 41 and 43 send vertices 40 to 43 and become 0, 1 and 3.
        const auto [low, high] = std::minmax_element(own.begin(), own.end());
        static std::vector<std::uint16_t> shifted;
        shifted.resize(own.size());
        std::transform(own.begin(), own.end(), shifted.begin(),
                       [first = *low](std::uint16_t index) { return static_cast<std::uint16_t>(index - first); });
        painter.Triangles(vertices.subspan(*low, std::size_t{*high} - *low + 1), shifted, place, parts[i].texture, parts[i].material.get());
    }
}

void CanvasPainting::Tree(const Object& object, float alpha) {
    if (!object.IsActive() || object.isVeiled) return;
    const Rect::Parts parts = Rect::Of(object) ? Rect::Of(object)->parts : Rect::Parts{};
    if (IsAnother(parts.canvas, canvas)) return;
    // A group of 0.5 below a fade of 0.5 gives 0.25, or 0.5 when it ignores its parents.
    if (parts.canvasGroup) alpha = (parts.canvasGroup->ignoresParentGroups ? 1 : alpha) * Clamp01(parts.canvasGroup->alpha);

    const bool cuts = parts.clip && !parts.clip->IsByGraphic(), masks = parts.clip && parts.clip->IsByGraphic() && parts.graphic;
    if (cuts) painter.PushClip(PixelsOf(object, parts.clip->Shape(*Rect::Of(object))));
    if (masks) {
        painter.BeginMask();
        // The mask is drawn without the inherited fade, so a fading group does not change its
        // shape.
        Draw(*parts.graphic, 1);
        painter.EndMask();
    }
    if (parts.graphic && !(masks && !parts.clip->ShowsGraphic())) Draw(*parts.graphic, alpha);
    for (const Object* child : object.Children()) Tree(*child, alpha);
    // Popped after the children, so that the mask holds for all of them and for no later sibling.
    if (masks) painter.PopMask();
    if (cuts) painter.PopClip();
}

// --- touching ---

bool CanvasTouch::Contains(const Object& object, const Area& shape) const {
    const auto point = PointOn(object, pixels);
    return point && shape.Contains(*point);
}

void CanvasTouch::Tree(const Object& object, bool catches) {
    if (!object.IsActive() || object.isVeiled) return;
    const Rect* rect = Rect::Of(object);
    const Rect::Parts parts = rect ? rect->parts : Rect::Parts{};
    if (IsAnother(parts.canvas, canvas)) return;
    // Losing the touch here does not end the walk: a group further down that ignores its parents
    // can catch again.
    if (parts.canvasGroup) catches = (parts.canvasGroup->ignoresParentGroups || catches) && parts.canvasGroup->blocksRaycasts;
    if (parts.clip && !Contains(object, parts.clip->Shape(*rect))) return;

    // Last child first and the object itself after them, so the hits begin with what was painted
    // last.
    for (std::size_t i = object.Children().size(); i > 0; --i) Tree(*object.Children()[i - 1], catches);

    Graphic* graphic = parts.graphic;
    if (!catches || !graphic || !graphic->raycastTarget) return;
    const Area area = rect->Local();
    const float reach = graphic->reach;
    const auto point = PointOn(object, pixels);
    // A rect 100 wide with a reach of 10 is tested as 120 wide; the graphic then decides about the
    // exact point.
    if (point && Area{area.x - reach, area.y - reach, area.width + 2 * reach, area.height + 2 * reach}.Contains(*point) &&
        graphic->Catches(*point))
        hits.push_back(graphic);
}

}   // namespace engine
