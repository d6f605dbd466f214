#include "engine/canvas/scroll_view.h"

#include "engine/base/clock.h"
#include "engine/canvas/on_screen.h"
#include "engine/scene/value_types.h"

namespace engine {

constexpr float kFlying = 60;   // canvas units a second: whoever presses something that moves so fast means to stop it
constexpr float kRoom = 60;     // around what is revealed: lists reach below the screen's edge, and what is chosen has a frame

void ScrollView::Describe(Fields<ScrollView>& f) {
    f("content", &ScrollView::content).Required();
    f("viewport", &ScrollView::viewport);
    f("horizontal", &ScrollView::horizontal);
    f("vertical", &ScrollView::vertical);
    f("elasticity", &ScrollView::elasticity).Range(0, 10);
    f("inertia", &ScrollView::inertia);
    f("slowdown", &ScrollView::slowdown).Range(0, 1);
    f("wheelStep", &ScrollView::wheelStep);
    f("thumb", &ScrollView::thumb);
    f("onValueChanged", &ScrollView::onValueChanged);
    f.Operation("StopMovement", &ScrollView::StopMovement);
}

const Rect& ScrollView::View() const { return viewport ? *viewport : *Owner().Get<Rect>(); }

// The content's rectangle in the view's space.
Area ScrollView::ContentInView() const {
    const auto corners = content->WorldCorners();
    const Object& view = View().Owner();
    const Vec2 low = view.ToLocal(corners[0]), high = view.ToLocal(corners[2]);
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

float ScrollView::Excess(const Area& shown, int axis) const {
    const Area view = View().Local();
    const float low = axis == 0 ? view.x - shown.x : view.y - shown.y;
    const float high = axis == 0 ? view.Right() - shown.Right() : view.Top() - shown.Top();
    // A content smaller than the view rests at the left, at the top.
    if (shown.Size()[axis] <= view.Size()[axis]) return axis == 0 ? low : high;
    return low < 0 ? low : high > 0 ? high : 0;
}

void ScrollView::MoveContent(Vec2 by) {
    for (int axis = 0; axis < 2; ++axis)
        if (!Moves(axis)) by[axis] = 0;
    if (by != Vec2(0)) content->SetAnchoredPosition(content->AnchoredPosition() + by);
}

// --- dragged ---

void ScrollView::OnDragMayBegin(PointerEvent& event) {
    if (glm::length(velocity) > kFlying) event.mayClick = false;
    StopMovement();
}

bool ScrollView::TakesDrag(const PointerEvent& event) const {
    const Vec2 way = glm::abs(event.position - event.pressedAt);
    return way.x > way.y ? horizontal : vertical;
}

void ScrollView::OnDragBegin(PointerEvent& event) {
    if (!content || !event.canvas) return;
    isDragged = true;
    dragged = event.canvas->ScreenToLocal(event.position, View());
    contentAtDrag = content->AnchoredPosition();
}

void ScrollView::OnDrag(PointerEvent& event) {
    if (!isDragged || !content || !event.canvas) return;
    const Vec2 way = event.canvas->ScreenToLocal(event.position, View()) - dragged;
    Vec2 by = contentAtDrag + way - content->AnchoredPosition();
    Area shown = ContentInView();
    shown.x += by.x, shown.y += by.y;
    for (int axis = 0; axis < 2; ++axis) {
        const float excess = Excess(shown, axis), room = View().Size()[axis];
        // The further it is pulled over its end, the harder it gets.
        if (excess != 0 && room > 0)
            by[axis] += elasticity > 0 ? excess - std::copysign((1 - 1 / (std::abs(excess) * 0.55f / room + 1)) * room, excess) : excess;
    }
    MoveContent(by);
}

void ScrollView::OnScroll(PointerEvent& event) {
    const float by = event.scroll * wheelStep;
    ScrollBy(vertical ? Vec2(0, -by) : Vec2(by, 0));
}

// --- on its own ---

void ScrollView::OnDisable() {
    isDragged = false;   // nobody will say so
    StopMovement();
}

void ScrollView::OnLateFrame() {
    if (!content) return;
    const float seconds = Clock::UnscaledDelta();
    const Vec2 place = content->AnchoredPosition();
    if (isDragged) {
        if (seconds > 0) velocity = inertia ? Lerp(velocity, (place - lastPlace) / seconds, seconds * 10) : Vec2(0);
    } else {
        const Area shown = ContentInView();
        Vec2 by(0);
        for (int axis = 0; axis < 2; ++axis) {
            const float excess = Excess(shown, axis);
            if (!Moves(axis)) {
                velocity[axis] = 0;
            } else if (std::abs(excess) > 0.01f) {
                by[axis] = elasticity > 0 ? SmoothDamp(0, excess, velocity[axis], elasticity, seconds) : excess;
                if (std::abs(excess - by[axis]) < 0.5f) by[axis] = excess, velocity[axis] = 0;
            } else if (velocity[axis] != 0) {
                velocity[axis] *= std::pow(slowdown, seconds);
                if (std::abs(velocity[axis]) < 1) velocity[axis] = 0;
                by[axis] = velocity[axis] * seconds;
            }
        }
        MoveContent(by);
    }
    lastPlace = content->AnchoredPosition();
    ShowThumb();
    if (const Vec2 now = NormalizedPosition(); now != lastTold) {
        const bool isFirst = lastTold == Vec2(-1);
        lastTold = now;
        if (!isFirst) onValueChanged(now);
    }
}

void ScrollView::ShowThumb() {
    if (!thumb) return;
    const float all = content->Size().y, seen = View().Size().y;
    const float share = all > seen ? seen / all : 1, low = NormalizedPosition().y * (1 - share);
    thumb->SetAnchor({{0, low}, {1, low + share}});
    thumb->Owner().SetActive(share < 1);
}

// --- by code ---

Vec2 ScrollView::NormalizedPosition() const {
    const Area view = View().Local(), shown = ContentInView();
    const auto share = [](float hidden, float low) { return hidden > 0 ? Clamp01(low / hidden) : 0.0f; };
    const Vec2 hidden = shown.Size() - view.Size();
    return {share(hidden.x, view.x - shown.x), hidden.y > 0 ? share(hidden.y, view.y - shown.y) : 1};
}

void ScrollView::SetNormalizedPosition(Vec2 value) {
    if (!content) return;
    const Area view = View().Local(), shown = ContentInView();
    const Vec2 hidden = glm::max(Vec2(0), shown.Size() - view.Size());
    StopMovement();
    const bool fits = shown.height <= view.height;
    MoveContent({view.x - hidden.x * value.x - shown.x, fits ? view.Top() - shown.Top() : view.y - hidden.y * value.y - shown.y});
}

bool ScrollView::ScrollBy(Vec2 by) {
    if (!content) return false;
    const float wish = glm::length(by);
    StopMovement();
    Area shown = ContentInView();
    shown.x += by.x, shown.y += by.y;
    for (int axis = 0; axis < 2; ++axis) by[axis] = Moves(axis) ? by[axis] + Excess(shown, axis) : 0;
    MoveContent(by);
    return glm::length(by) > wish / 2;
}

Vec2 ScrollView::WayTo(const Rect& part) const {
    const auto corners = part.WorldCorners();
    const Vec2 low = View().Owner().ToLocal(corners[0]), high = View().Owner().ToLocal(corners[2]);
    const Area view = View().Local();
    const auto way = [](float partLow, float partHigh, float viewLow, float viewHigh) {
        const float room = Clamp((viewHigh - viewLow - partHigh + partLow) / 2, 0, kRoom);
        return partHigh + room > viewHigh ? viewHigh - partHigh - room : partLow - room < viewLow ? viewLow - partLow + room : 0;
    };
    return {way(low.x, high.x, view.x, view.Right()), way(low.y, high.y, view.y, view.Top())};
}

void ScrollView::Reveal(const Rect& part) {
    if (const Vec2 by = WayTo(part); by != Vec2(0)) ScrollBy(by);
}

bool ScrollView::IsNear(const Rect& part) const {
    const Vec2 way = glm::abs(WayTo(part)), view = View().Size();
    return (!horizontal || way.x <= view.x) && (!vertical || way.y <= view.y);
}

Area ScrollView::OnScreen() const { return AreaOnScreen(View()); }
bool ScrollView::IsReachable() const { return IsTouchedAt(Owner(), OnScreen()); }

ScrollView* ScrollView::Around(const Object& part, bool vertical) {
    for (const Object* object = &part; object; object = object->Parent())
        if (auto* list = object->Get<ScrollView>(); list && (vertical ? list->vertical : list->horizontal)) return list;
    return nullptr;
}

}   // namespace engine
