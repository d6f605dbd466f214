/*
 * Supplies the common parts of screens: buttons that sound and lead on, repeat or open popups,
 * tabs, progress bars, and helpers that compare rectangles. Most of them are set up by described
 * fields and react to clicks, toggles or frames. Opening a screen or popup can remove the very
 * object that asked for it, so those methods check that they still exist before going on.
 */
#include "game/ui/widgets/norl_ui_button.h"

#include "engine/base/clock.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"

namespace korvanta {

void NorlUIButton::Describe(Fields<NorlUIButton>& f) {
    f.Base<Button>();
    f("ScreenTransition", &NorlUIButton::ScreenTransition);
    f("soundClip", &NorlUIButton::soundClip);
    f("Record", &NorlUIButton::Record);
    f("FullName", &NorlUIButton::FullName);
}

void NorlUIButton::OnClicked() {
    PlaySound(soundClip);
    if (ScreenTransition.empty()) return;
    // This reference tells afterwards whether the button is still there; the second callback is a
    // member and must not be touched once it is gone.
    const Ref<NorlUIButton> self = this;   // the new screen may take the place of this one's
    BeforeTransitionCallback();
    if (auto* manager = NorlUIManager::Instance()) manager->ExecuteTransition({.name = ScreenTransition});
    if (self) AfterTransitionCallback();
}

std::string NorlUIButton::GetFullName() const { return FullName.empty() ? Owner().Name() : FullName; }

std::string NorlUIButton::ComputeFullName() const {
    std::string path = Owner().Name();
    // Climbs parent by parent and puts each name in front. It stops once the object with a NorlUI
    // has been added, or at the root if there is none.
    const Object* object = &Owner();
    while (!object->Get<NorlUI>() && (object = object->Parent())) path = object->Name() + "." + path;
    return path;
}

void NorlUIToggle::Describe(Fields<NorlUIToggle>& f) {
    f.Base<Toggle>();
    f("soundClip", &NorlUIToggle::soundClip);
}

void NorlUIToggle::OnTurned() { PlaySound(soundClip); }

void NorlUIButtonRepeat::OnFrame() {
    constexpr float kFirst = 0.3f, kEach = 0.1f;
    if (!isHeld) return;
    heldSince += Clock::UnscaledDelta();
    // The first repeat comes after 0.3 seconds, the next at 0.4 and 0.5. At most one click is made
    // a frame; as the due time depends on the count, a long frame is made up for in the following
    // ones.
    if (heldSince < kFirst + kEach * static_cast<float>(clicks)) return;
    ++clicks;
    // The click comes last, because its handlers may remove this object.
    if (auto* button = Owner().Get<Button>()) button->Click();
}

void NorlUIButtonRepeat::OnPointerUp(PointerEvent& event) {
    // Once repeats have clicked, letting go must not add another. A press shorter than 0.3 seconds
    // has made none and stays an ordinary click.
    if (clicks > 0) event.mayClick = false;
    isHeld = false;
}

void NorlUIPopupButton::Describe(Fields<NorlUIPopupButton>& f) { f("popupToOpen", &NorlUIPopupButton::popupToOpen); }

void NorlUIPopupButton::OnCreate() {
    if (auto* button = Owner().Get<Button>()) button->onClick.Add(this, &NorlUIPopupButton::Open);
}

void NorlUIPopupButton::Open() {
    const Ref<NorlUIPopupButton> self = this;
    BeforePopupCallback();
    if (auto* popups = NorlUIMsgBoxManager::Instance()) popups->ShowPopup({.name = popupToOpen});
    if (self) AfterPopupCallback();
}

void NorlUITab::Describe(Fields<NorlUITab>& f) {
    f("tabObject", &NorlUITab::tabObject);
    f("soundClip", &NorlUITab::soundClip);
    f.Operation("SelectTab", &NorlUITab::SelectTab);
}

void NorlUITab::OnCreate() {
    toggle = Owner().Get<Toggle>();
    if (!toggle) return;
    // The page is hidden directly, since Hide does nothing while isActive is still false. Without
    // this, a page left visible in the scene would stay so under a toggle that is off.
    SetActive(tabObject, false);
    toggle->onValueChanged.Add(this, &NorlUITab::OnValueChange);
    // A toggle that starts on shows its page right away, with sound and callback.
    OnValueChange(toggle->IsOn());
}

void NorlUITab::SelectTab() {
    if (toggle) toggle->SetIsOn(true);
}

void NorlUITab::OnValueChange(bool value) { value ? Show() : Hide(); }

void NorlUITab::Show() {
    if (isActive) return;
    PlaySound(soundClip);
    // Set before the callback, so that IsActive already answers true inside it.
    isActive = true;
    SetActive(tabObject, true);
    OnShowCallback(*this);
}

void NorlUITab::Hide() {
    if (!isActive) return;
    isActive = false;
    SetActive(tabObject, false);
    OnHideCallback(*this);
}

void NorlUIProgressBar::Describe(Fields<NorlUIProgressBar>& f) {
    f("progress", &NorlUIProgressBar::progress);
    f("fillImage", &NorlUIProgressBar::fillImage);
    f("mode", &NorlUIProgressBar::mode);
}

void NorlUIProgressBar::Refresh() {
    // The remembered value starts at -1, so that a progress of 0 is drawn too. Without an image
    // nothing is remembered, and one that is attached later is filled at the next refresh.
    if (progress == lastRefreshProgress || !fillImage) return;
    lastRefreshProgress = progress;
    // The fill is a share, so 35 becomes 0.35. In the other mode 35 makes the image 70 wide on a
    // background of 200, and values outside 0 to 100 are clamped.
    if (mode == NorlUIProgressBarMode::Fill) fillImage->SetFillAmount(progress / 100);
    else if (const Rect* background = Owner().Get<Rect>())
        fillImage->GetRect().SetWidth(Clamp(progress, 0, 100) * background->Size().x / 100);
}

static Area Around(std::span<const Vec3> points) {
    // Starts from the first point, so there has to be at least one.
    Vec2 low = points.front(), high = low;
    for (const Vec3& point : points) low = glm::min(low, Vec2(point)), high = glm::max(high, Vec2(point));
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Area NorlUIRectUtils::GetWorldCornersRect(const Rect& rect) { return Around(rect.WorldCorners()); }

Area NorlUIRectUtils::WorldRectToLocalRect(const Rect& rect, const Area& worldRect) {
    const Object& object = rect.Owner();
    // A mirrored object swaps the corners, so Around sorts out low and high again.
    return Around(
        std::array{object.ToLocal(Vec3(worldRect.x, worldRect.y, 0)), object.ToLocal(Vec3(worldRect.Right(), worldRect.Top(), 0))});
}

// The lower left and upper right corner.
static std::pair<Vec2, Vec2> EndsOf(const Rect& rect) {
    const auto corners = rect.WorldCorners();
    return {Vec2(corners[0]), Vec2(corners[2])};
}

void RectAreaUtils::GetHeightDiff(const Rect& viewport, const Rect& child, float& bottomDiff, float& topDiff) {
    const auto view = EndsOf(viewport), inner = EndsOf(child);
    // Negative where the child sticks out: a viewport from 0 to 100 and a child from 10 to 120
    // give 10 at the bottom and -20 at the top.
    bottomDiff = inner.first.y - view.first.y;
    topDiff = view.second.y - inner.second.y;
}

void RectAreaUtils::GetWidthDiff(const Rect& viewport, const Rect& child, float& leftDiff, float& rightDiff) {
    const auto view = EndsOf(viewport), inner = EndsOf(child);
    leftDiff = inner.first.x - view.first.x;
    rightDiff = view.second.x - inner.second.x;
}

bool RectAreaUtils::CheckOverlapping(const Rect& first, const Rect& second) {
    const auto a = EndsOf(first), b = EndsOf(second);
    const auto hasEdgeWithin = [&](int axis) {
        // Edges that merely touch do not count: 0 to 10 and 10 to 20 do not overlap, and neither
        // do two equal rectangles.
        const auto isWithin = [&](float edge) { return edge > a.first[axis] && edge < a.second[axis]; };
        return isWithin(b.first[axis]) || isWithin(b.second[axis]);
    };
    return hasEdgeWithin(0) && hasEdgeWithin(1);
}

}   // namespace korvanta
