#include "engine/canvas/selectable.h"

#include "engine/base/clock.h"
#include "engine/canvas/late_choice.h"
#include "engine/canvas/layout_group.h"
#include "engine/canvas/look.h"
#include "engine/canvas/on_screen.h"
#include "engine/canvas/scroll_view.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"

namespace engine {

static std::vector<Selectable*>& Selectables() {
    static std::vector<Selectable*> all;
    return all;
}

void Selectable::Describe(Fields<Selectable>& f) {
    f("interactable", &Selectable::interactable);
    f("face", &Selectable::face);
    f("content", &Selectable::content);
    f("edge", &Selectable::edge).Range(0, 100);
    f("breathes", &Selectable::breathes);
    f("isFirstChoice", &Selectable::isFirstChoice);
}

void Selectable::OnEnable() {
    Selectables().push_back(this);
    Show(IsInteractable() ? Look::Normal : Look::Off);
    dropTime = 1;
    Move();
}

void Selectable::OnDisable() {
    std::erase(Selectables(), this);
    isPressed = isUnderPointer = isUnderMouse = false;
    if (Pointers::Selected() == &Owner()) Pointers::Select(nullptr);
}

bool Selectable::IsInteractable() const { return interactable && CanvasGroup::IsInteractable(Owner()); }

// --- looks ---

const std::shared_ptr<Sprite>& Selectable::FormOf(Look wanted) {
    static const std::shared_ptr<Sprite> own;
    if (wanted == Look::Normal || !face->GetSprite()) return own;
    if (formsOf != face->GetSprite()) {
        formsOf = face->GetSprite();
        pressedForm = Resources::Load<Sprite>(formsOf->path + "Pressed");
        offForm = Resources::Load<Sprite>(formsOf->path + "Off");
    }
    return wanted == Look::Pressed ? pressedForm : offForm;
}

void Selectable::Show(Look newLook) {
    const bool turnsOff = newLook == Look::Off, wasOff = look == Look::Off;
    look = newLook;
    dropFrom = drop;
    dropTime = 0;
    if (face) face->Override(FormOf(look), turnsOff ? ParseColor("disabled") : std::nullopt);
    if (turnsOff == wasOff || !content) return;
    for (Image* icon : content->Owner().GetAllBelow<Image>(true)) icon->opacity = turnsOff ? 0.5f : 1;
}

void Selectable::Move() {
    const float aim = look == Look::Off ? edge : look == Look::Pressed ? std::max(0.0f, edge - 2) : 0;
    if (dropTime >= 1 && drop == aim) return;
    const float seconds = look == Look::Normal ? FindMeasure("release", 0.133f) : look == Look::Pressed ? FindMeasure("press", 0.066f) : 0;
    dropTime = seconds > 0 ? std::min(1.0f, dropTime + Clock::UnscaledDelta() / seconds) : 1;
    // Let go, it springs up a little beyond its place.
    const float back = dropTime - 1, spring = look == Look::Normal ? 1 + back * back * (2.4f * back + 1.4f) : dropTime;
    drop = dropTime < 1 ? LerpUnclamped(dropFrom, aim, spring) : aim;
    if (content) content->SetNudge({0, -drop});
}

void Selectable::Stretch(float newScale) {
    if (scale == newScale) return;
    scale = newScale;
    if (face) face->Owner().SetLocalScale(Vec3(scale));
    if (content) content->Owner().SetLocalScale(Vec3(scale));
}

// One frame for all, around what arrows and gamepads have chosen.
static Ref<Object> choiceFrame;
static Ref<Selectable> framed;

static void FrameChoice(Selectable& one) {
    framed = one;
    // A group of things on it would measure itself anew, and a lesson has lifted some buttons out of the rows that stretch them.
    Object& chosen = one.face && one.Owner().Get<LayoutGroup>() ? one.face->Owner() : one.Owner();
    if (!choiceFrame) {
        const auto kit = Resources::Load<Template>("Kit/ChosenByKeys");
        if (!kit) return;
        choiceFrame = Clone(*kit, &chosen);
    }
    if (choiceFrame->Parent() != &chosen) choiceFrame->SetParent(&chosen);
    choiceFrame->SetActive(true);
}

void Selectable::OnLateFrame() {
    const Look now = !IsInteractable() ? Look::Off : isPressed && isUnderPointer ? Look::Pressed : Look::Normal;
    if (now != look) Show(now);
    Move();

    const bool isChosen = Pointers::Selected() == &Owner() && Pointers::SelectsByKeys() && IsReachable();
    if (isChosen) FrameChoice(*this);
    else if (choiceFrame && framed == this) choiceFrame->SetActive(false);
    // Nothing else may look chosen beside it.
    const bool stirs = look != Look::Off && breathes && Pointers::IdleSeconds() > 5 && !Pointers::SelectsByKeys();
    // What lies flat gives way as a whole.
    float aim = look == Look::Pressed && edge == 0 ? 0.95f : look != Look::Off && (isUnderMouse || isChosen) ? 1.03f : 1;
    if (stirs) {
        const float pulse = FindMeasure("pulse", 1.2f), since = Pointers::IdleSeconds() - 5;
        aim += 0.04f * (0.5f - 0.5f * std::cos(2 * kPi * since / pulse));
    }
    Stretch(stirs ? aim : MoveTowards(scale, aim, 0.03f * Clock::UnscaledDelta() / 0.066f));
}

// --- keys ---

static Area AreaOnScreen(const Selectable& one) {
    const Rect* rect = one.Owner().Get<Rect>();
    return rect ? AreaOnScreen(*rect) : Area();
}

bool Selectable::IsReachable() const { return IsTouchedAt(Owner(), AreaOnScreen(*this)); }

// How far a step in a direction leads, from edge to edge. Infinite for what lies elsewhere. Screens are made of rows: to the
// sides all of the same row comes first, up and down the next row may be far aside.
static float StepTo(const Area& to, const Area& from, Vec2 direction) {
    const int along = direction.x != 0 ? 0 : 1, across = 1 - along;
    const Vec2 way = to.Center() - from.Center(), gap = glm::abs(way) - (to.Size() + from.Size()) / 2.0f;
    const float ahead = way[along] * direction[along], aside = std::max(0.0f, gap[across]);
    if (ahead <= 1 || (along == 0 && aside > 2 * ahead) || (gap[along] < 0 && gap[along] < gap[across])) return INFINITY;
    // What lies upon the other, as a button on a card, is as far as their middles.
    const float distance = gap[along] < -10 ? ahead : std::max(0.0f, gap[along]);
    return distance + 2 * aside + 0.1f * std::abs(way[across]) + (along == 0 && aside > 0 ? 1e5f : 0);
}

// From nowhere it begins where it should, else as one reads.
static float StartAt(const Selectable& one) {
    const Vec2 middle = AreaOnScreen(one).Center();
    const auto* late = one.Owner().GetAbove<LateChoice>();
    const int turn = one.isFirstChoice ? -2 : one.breathes ? -1 : late ? late->turn : 0;
    return 0.1f * middle.x - middle.y + 1e6f * static_cast<float>(turn);
}

Selectable* Selectable::FindNext(const Selectable* from, Vec2 direction) {
    const bool isKnown = from && from->IsRunning();
    ScrollView* list = isKnown ? ScrollView::Around(from->Owner(), direction.x == 0) : nullptr;
    Area start = isKnown ? AreaOnScreen(*from) : Area();
    if (list) {   // when it has been scrolled out of view, the way begins at the edge behind which it lies
        const Area view = list->OnScreen();
        start.x = Clamp(start.x, view.x - start.width, view.Right());
        start.y = Clamp(start.y, view.y - start.height, view.Top());
    }
    const auto* home = isKnown ? from->Owner().GetAbove<ScrollView>() : nullptr;   // whose hidden parts can be brought into view
    const auto find = [&](bool inList) {
        Selectable* best = nullptr;
        float nearest = INFINITY;
        for (Selectable* one : Selectables()) {
            if (!one->IsInteractable() || inList != (list && one->Owner().IsBelow(list->Owner()))) continue;
            const float cost = isKnown ? StepTo(AreaOnScreen(*one), start, direction) : StartAt(*one);
            if (cost < nearest && (inList || (home && one->Owner().IsBelow(home->Owner())) || one->IsReachable()))
                best = one, nearest = cost;
        }
        return best;
    };
    // What more its list holds that way comes first. What cannot be chosen there can at least be seen.
    Selectable* best = list ? find(true) : nullptr;
    if (!best || !list->IsNear(*best->Owner().Get<Rect>())) {
        if (list && list->Step(direction)) return from->Owner().Get<Selectable>();
        best = find(false);
    }
    for (const bool vertical : {false, true})
        if (auto* around = best ? ScrollView::Around(best->Owner(), vertical) : nullptr) around->Reveal(*best->Owner().Get<Rect>());
    return best;
}

}   // namespace engine
