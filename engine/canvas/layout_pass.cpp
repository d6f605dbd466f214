#include "engine/canvas/layout_pass.h"

#include "engine/base/log.h"
#include "engine/canvas/layout_group.h"
#include "engine/scene/world.h"

namespace engine {

namespace {

struct LayoutQueue {
    std::vector<Ref<Rect>> waiting, current;
    bool runs = false;
};

LayoutQueue& TheQueue() {
    static auto* const state = new LayoutQueue;
    return *state;
}

int DepthOf(const Ref<Rect>& rect) {
    int depth = 0;
    for (const Object* object = rect ? &rect->Owner() : nullptr; object; object = object->Parent()) ++depth;
    return depth;
}

constexpr int kManyRounds = 100;   // fitters that undo each other's work must not stop the game

}   // namespace

void LayoutPass::Request(Rect& rect) {
    if (rect.layoutPending) return;
    rect.layoutPending = true;
    TheQueue().waiting.push_back(rect);
}

// What a group or fitter decides, then those below that depend on it.
void LayoutPass::Arrange(Rect& rect, int axis) {
    const Rect* above = rect.ParentRect();
    const LayoutGroup* groupAbove = above ? above->parts.layoutGroup : nullptr;
    if (!groupAbove || !groupAbove->Controls(axis)) World::Guard(rect, "Fitting", [&] { FitSize(rect, axis); });
    if (LayoutGroup* group = rect.parts.layoutGroup) {
        World::Guard(*group, "Layout", [&] { group->Place(axis); });
        if (axis == 0) group->ForgetWishes(1);   // texts wrap in their new widths
        for (Rect* member : group->Members())
            if (member->parts.layoutGroup || member->parts.fitter) Arrange(*member, axis);
    }
    if (axis == 1) rect.layoutPending = false;
}

void LayoutPass::Run() {
    LayoutQueue& state = TheQueue();
    if (state.runs || state.waiting.empty()) return;
    state.runs = true;
    for (int round = 0; !state.waiting.empty(); ++round) {
        if (round == kManyRounds) {
            Log::Error("The layout of {0} never settles", state.waiting[0] ? state.waiting[0]->ToText() : "something");
            for (const auto& rect : state.waiting)
                if (rect) rect->layoutPending = false;
            state.waiting.clear();
            break;
        }
        std::swap(state.waiting, state.current);
        // From the top down: whatever is arranged on the way need not be done again.
        if (state.current.size() > 1)
            std::stable_sort(state.current.begin(), state.current.end(),
                             [](const auto& a, const auto& b) { return DepthOf(a) < DepthOf(b); });
        for (const auto& rect : state.current) {
            if (!rect || !rect->layoutPending) continue;
            Arrange(*rect, 0);
            Arrange(*rect, 1);
        }
        state.current.clear();
    }
    state.runs = false;
}

}   // namespace engine
