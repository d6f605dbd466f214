/*
 * Keeps the list of enabled canvases, fits those that fill a view, and finds the camera each is
 * seen through. Enabling enters a canvas in the list, among the overlays and in its rect's parts,
 * where Above finds it by climbing from an object; disabling takes it out of all three. Fit runs
 * on enabling, from FitAll and before painting, and marks the rect only when the size differs from
 * fittedSize. Canvas groups are found through the rect's parts in the same way.
 */
#include "engine/canvas/canvas.h"

#include "engine/canvas/canvas_walk.h"
#include "engine/render/graphics.h"
#include "engine/scene/value_types.h"

namespace engine {

static std::vector<Canvas*>& Canvases() {
    static std::vector<Canvas*> canvases;
    return canvases;
}

void Canvas::Describe(Fields<Canvas>& f) {
    f("mode", &Canvas::mode);
    f("camera", &Canvas::camera);
    f("planeDistance", &Canvas::planeDistance).Range(0.001, 1e6);
    f("sortingOrder", &Canvas::sortingOrder);
    f("scalesWithScreen", &Canvas::scalesWithScreen);
    f("referenceSize", &Canvas::referenceSize);
    f("match", &Canvas::match).Range(0, 1);
}

void Canvas::OnCreate() { Owner().GetOrAdd<Rect>(); }

void Canvas::OnEnable() {
    Canvases().push_back(this);
    AddOverlay(*this);
    Owner().GetOrAdd<Rect>().parts.canvas = this;
    Fit();
}

void Canvas::OnDisable() {
    std::erase(Canvases(), this);
    RemoveOverlay(*this);
    Owner().GetOrAdd<Rect>().parts.canvas = nullptr;
    // A fitted size is never zero, so the first Fit after enabling marks the rect again.
    fittedSize = Vec2(0);   // its rect may be asked for a size of its own meanwhile
}

// --- its size and place ---

Area Canvas::ViewPixels() const {
    const Area pixels = camera ? camera->PixelRect() : Area{0, 0, Graphics::ScreenSize().x, Graphics::ScreenSize().y};
    // At least one pixel each way, because Scale takes logarithms of this size and Fit divides by
    // the height that comes from it.
    return {pixels.x, pixels.y, std::max(1.0f, pixels.width), std::max(1.0f, pixels.height)};
}

float Canvas::Scale() const {
    if (!scalesWithScreen || mode == Mode::World) return 1;
    const Vec2 ratio = ViewPixels().Size() / glm::max(referenceSize, Vec2(1));
    // Blended as logarithms so that doubling and halving cancel out: a view of 1500 x 667 against
    // 750 x 1334 has ratios 2 and 0.5, and match 0.5 gives exp2(0) = 1, where a plain mean would
    // give 1.25.
    return std::exp2(Lerp(std::log2(ratio.x), std::log2(ratio.y), match));
}

Vec2 Canvas::Size() const { return FillsView() ? ViewPixels().Size() / Scale() : Owner().Get<Rect>()->Size(); }

// Starts at the parent, since Above would otherwise find this canvas itself.
bool Canvas::IsPartOfAnother() const { return mode == Mode::Camera && !camera && Owner().Parent() && Above(*Owner().Parent()); }

bool Canvas::FillsView() const { return mode == Mode::Camera && !IsPartOfAnother(); }

void Canvas::Fit() {
    if (!FillsView()) return;
    const Vec2 size = Size();
    Object& owner = Owner();
    if (size != fittedSize) {
        fittedSize = size;
        owner.GetOrAdd<Rect>().MarkArea();
    }
    Camera* view = camera.Get();
    if (!view) return;
    // Moving the canvas would carry this camera along, so the camera is adapted instead. Its
    // orthographicSize is half the visible height: 1334 units at a world scale of 0.01 give 6.67.
    if (view->Owner().IsBelow(owner)) {
        view->orthographicSize = size.y / 2 * owner.WorldScale().y;
        return;
    }
    const Object& eye = view->Owner();
    // World height of the view at the canvas: a field of view of 60 degrees at distance 100 gives
    // about 115.5. Spread over 1334 units that is a scale of about 0.087, from which the parent's
    // scale is divided out because the local scale is multiplied by it again.
    const float height =
        2 * (view->isOrthographic ? view->orthographicSize : planeDistance * std::tan(glm::radians(view->fieldOfView) / 2));
    const Vec3 above = owner.Parent() ? owner.Parent()->WorldScale() : Vec3(1);
    owner.SetPosition(eye.Position() + eye.Forward() * planeDistance);
    owner.SetRotation(eye.Rotation());
    owner.SetLocalScale(Vec3(height / size.y) / above);
}

void Canvas::FitAll() {
    for (Canvas* canvas : Canvases()) canvas->Fit();
}

// --- who sees it ---

const std::vector<Canvas*>& Canvas::All() {
    const auto isBefore = [](const Canvas* a, const Canvas* b) {
        const Camera *one = a->ViewCamera(), *other = b->ViewCamera();
        // A canvas without a camera goes behind all that have one of finite depth; two without
        // compare equal here and fall through to sortingOrder.
        const float depth = one ? one->depth : -INFINITY, otherDepth = other ? other->depth : -INFINITY;
        return depth != otherDepth ? depth > otherDepth : a->sortingOrder > b->sortingOrder;
    };
    // Painted in the order they were enabled, so the last of equals lies in front.
    static std::vector<Canvas*> sorted;
    sorted.assign(Canvases().rbegin(), Canvases().rend());
    // Neighbours swap only when one is strictly before the other, so equals keep the reversed
    // order of enabling.
    for (std::size_t i = 1; i < sorted.size(); ++i)
        for (std::size_t k = i; k > 0 && isBefore(sorted[k], sorted[k - 1]); --k) std::swap(sorted[k], sorted[k - 1]);
    // One list shared by all callers and refilled at each call, so a reference kept from before
    // changes with it.
    return sorted;
}

Canvas* Canvas::Above(const Object& object) {
    Canvas* found = nullptr;
    for (const Object* one = &object; one; one = one->Parent()) {
        const Rect* rect = Rect::Of(*one);
        if (!rect || !rect->parts.canvas) continue;
        // A canvas further up replaces the one found, until one in the world or with its own
        // camera ends the climb. A label in a canvas without a camera, inside one that has a
        // camera, therefore gets the outer one.
        found = rect->parts.canvas;
        if (found->mode == Mode::World || found->camera) break;
    }
    return found;
}

Camera* Canvas::ViewCamera() const {
    if (camera || mode == Mode::Camera) return camera.Get();
    // Shifts before masking: layer 5 tests the bit worth 32.
    const auto sees = [this](const Camera& one) { return one.layers >> Owner().layer & 1; };
    if (Camera* main = Camera::Main(); main && sees(*main)) return main;
    const auto& cameras = Camera::All();
    const auto last = std::find_if(cameras.rbegin(), cameras.rend(), [&sees](const Camera* one) { return !one->target && sees(*one); });
    return last == cameras.rend() ? nullptr : *last;
}

// Without a camera a canvas in Camera mode matches no drawing camera, so it is not painted by
// itself. In World mode its own camera does not limit who draws it.
bool Canvas::IsFor(const Camera& drawing) const { return mode == Mode::World ? drawing.layers >> Owner().layer & 1 : camera == &drawing; }

void Canvas::Paint(const Camera& drawing, Painter& painter) {
    if (mode == Mode::Camera) Fit();   // code may have drawn it at once
    CanvasPainting(*this, drawing, painter).Run();
}

void Canvas::CollectHits(Vec2 pixels, std::vector<Graphic*>& hits) const {
    const Camera* view = ViewCamera();
    if (view && view->IsRunning() && !view->target && view->PixelRect().Contains(pixels)) CanvasTouch(*this, *view, pixels, hits).Run();
}

// Zero also stands for no camera or no point on the rect's plane, so callers can't tell these from
// a true zero.
Vec2 Canvas::ScreenToLocal(Vec2 pixels, const Rect& rect) const {
    const Camera* view = ViewCamera();
    return view ? CanvasView(*view).PointOn(rect.Owner(), pixels).value_or(Vec2(0)) : Vec2(0);
}

Vec2 Canvas::LocalToScreen(Vec2 point, const Rect& rect) const {
    const Camera* view = ViewCamera();
    return view ? Vec2(view->WorldToScreen(rect.Owner().ToWorld(Vec3(point, 0)))) : Vec2(0);
}

// --- groups ---

void CanvasGroup::Describe(Fields<CanvasGroup>& f) {
    f("alpha", &CanvasGroup::alpha).Range(0, 1);
    f("interactable", &CanvasGroup::interactable);
    f("blocksRaycasts", &CanvasGroup::blocksRaycasts);
    f("ignoresParentGroups", &CanvasGroup::ignoresParentGroups);
}

void CanvasGroup::OnEnable() { Owner().GetOrAdd<Rect>().parts.canvasGroup = this; }
void CanvasGroup::OnDisable() { Owner().GetOrAdd<Rect>().parts.canvasGroup = nullptr; }

bool CanvasGroup::IsInteractable(const Object& object) {
    for (const Object* one = &object; one; one = one->Parent()) {
        const Rect* rect = Rect::Of(*one);
        const CanvasGroup* group = rect ? rect->parts.canvasGroup : nullptr;
        if (!group) continue;
        if (!group->interactable) return false;
        // Checked after the group's own flag: an interactable group that ignores its parents hides
        // a blocked one above, but a blocked group still blocks.
        if (group->ignoresParentGroups) break;
    }
    return true;
}

}   // namespace engine
