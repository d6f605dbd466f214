/*
 * Keeps a list of rects, each with the size its listener last heard of, and calls the listeners
 * whose rect has another size now. Wake only sets a flag; Run does the comparing, and as a
 * listener may change further sizes, it goes round again while the flag is set anew.
 */
#include "engine/canvas/size_watch.h"

#include <algorithm>

#include "engine/canvas/rect.h"
#include "engine/scene/world.h"

namespace engine {

namespace {

struct Watched {
    Ref<Rect> rect;
    Vec2 told;
    Callback<> fit;
};

struct Watchers {
    std::vector<Watched> all;
    bool isAwake = false;
};

Watchers& TheWatchers() {
    static auto* const state = new Watchers;
    return *state;
}

constexpr int kMostRounds = 10;   // one's answer may resize another; who never settles goes on in the next frame

}   // namespace

void SizeWatch::Follow(Rect& rect, const Callback<>& fit) {
    auto& all = TheWatchers().all;
    const auto known = std::ranges::find_if(all, [&](const Watched& one) { return one.rect == &rect && one.fit == fit; });
    if (known == all.end()) all.push_back({rect, rect.Size(), fit});
    else known->told = rect.Size();
    fit();
}

void SizeWatch::Wake() { TheWatchers().isAwake = true; }

void SizeWatch::Run() {
    Watchers& state = TheWatchers();
    for (int round = 0; round < kMostRounds && std::exchange(state.isAwake, false); ++round) {
        std::erase_if(state.all, [](const Watched& one) { return !one.rect || !one.fit; });
        for (std::size_t i = 0; i < state.all.size(); ++i) {   // who is called may add others
            const Ref<Rect> rect = state.all[i].rect;
            // A rect that does not run keeps its old size in `told`, so the difference is still
            // found once it runs.
            if (!rect || !rect->IsRunning() || rect->Size() == state.all[i].told) continue;
            state.all[i].told = rect->Size();
            // A copy, because the call may add to the list and move its entries.
            const Callback<> fit = state.all[i].fit;
            World::Guard(*rect, "Fitting", [&] { fit(); });
        }
    }
}

}   // namespace engine
