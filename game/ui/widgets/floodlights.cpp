/*
 * Lights a row of lamps one after another and draws the beam of each down to the ground. Light
 * sets the count and restarts the clock; OnFrame works out each lamp's brightness from the clock
 * and its turn in Order, and moves the beams between gathered and spread. Build then reads both.
 * Brightness is indexed by the lamp's place in the row, not by its turn, and has room for eight
 * lamps.
 */
#include "game/ui/widgets/floodlights.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/render/draw_list.h"
#include "engine/scene/value_types.h"

namespace korvanta {

constexpr float kWarmUp = 0.1f, kSpreading = 0.4f;   // seconds

void Floodlights::Describe(Fields<Floodlights>& f) {
    f.Base<Graphic>();
    f("lamps", &Floodlights::lamps);
    f("place", &Floodlights::place);
    f("lit", &Floodlights::lit).Range(0, 8);
    f("gather", &Floodlights::gather);
    f("spot", &Floodlights::spot);
}

void Floodlights::OnStart() { LightNow(lit); }

// The middle, then the nearest on both sides by turns.
std::vector<std::size_t> Floodlights::Order() const {
    // Five lamps give 2, 1, 3, 0, 4. With an even count the middle is the right one of the two, so
    // the first step has to go left: four lamps give 2, 1, 3, 0, while starting right would run
    // past the end.
    std::vector<std::size_t> order;
    const int middle = static_cast<int>(lamps.size()) / 2;
    for (int i = 0; i < static_cast<int>(lamps.size()); ++i)
        order.push_back(static_cast<std::size_t>(middle + (i + 1) / 2 * (i % 2 ? -1 : 1)));
    return order;
}

void Floodlights::Light(int amount, float after) {
    lit = amount;
    // The clock starts below zero to make the wait. After 1 second the first lamp goes on, and the
    // third at about 1.27.
    clock = -after;
    std::ranges::fill(brightness, 0.0f);
    MarkMesh();
}

// A negative wait starts the clock past every lamp's turn: with five lamps at 0.665, while the
// last is due at 0.532. They still warm up, but all together.
void Floodlights::LightNow(int amount) { Light(amount, -SECONDS_EACH * static_cast<float>(lamps.size())); }

void Floodlights::Spread(bool wide) { isWide = wide; }

void Floodlights::OnFrame() {
    const float delta = Clock::UnscaledDelta(), towards = isWide ? 1.0f : 0.0f;
    clock += delta;
    bool changed = spread != towards;
    // Moves towards the target by at most one step and lands exactly on it, so the comparison
    // above can settle and the mesh is left alone.
    spread = Clamp(towards, spread - delta / kSpreading, spread + delta / kSpreading);
    if (place && changed) place->alpha = 1 - spread;
    const auto order = Order();
    for (std::size_t i = 0; i < order.size(); ++i) {
        const bool isOn = static_cast<int>(i) < lit && clock >= SECONDS_EACH * static_cast<float>(i);
        float& light = brightness[order[i]];
        const float before = light;
        light = isOn ? std::min(1.0f, light + delta / kWarmUp) : 0;
        lamps[order[i]]->opacity = light;
        if (light == before) continue;
        lamps[order[i]]->MarkMesh();
        changed = true;
    }
    if (changed) MarkMesh();
}

// Each light widens from its lamp down to the ground, where it ends in a curve.
void Floodlights::Build(GraphicMesh& mesh) {
    constexpr int kSteps = 12;
    const Area all = GetRect().Local();
    // A lamp 300 units from the middle aims at 30 with a gather of 0.1, and straight down once
    // spread. Meanwhile the half width goes to 75 and the curve flattens.
    const float middle = all.Center().x, keeps = Lerp(gather, 1, spread), width = Lerp(spot, 75, spread), round = Lerp(60, 0, spread);
    const float ground = all.y - spread * 500;   // spread, they end below the picture
    for (std::size_t i = 0; i < lamps.size(); ++i) {
        if (brightness[i] <= 0) continue;
        const Rect& lamp = lamps[i]->GetRect();
        const Vec3 at = Owner().ToLocal(lamp.Owner().Position());
        const float aim = middle + (at.x - middle) * keeps;
        const auto tint = ToBytes(color.WithAlpha(color.a * brightness[i]));
        const auto first = static_cast<std::uint16_t>(mesh.vertices.size());
        for (int step = 0; step <= kSteps; ++step) {
            // Runs from -1 to 1 across the beam. The curve adds nothing at both edges and reaches
            // deepest at 0.
            const float share = static_cast<float>(step) / kSteps * 2 - 1;
            mesh.vertices.push_back({.position = {at.x + share * 34, at.y - 12, 0}, .color = tint});
            mesh.vertices.push_back({.position = {aim + share * width, ground - round * (1 - share * share), 0}, .color = tint});
            if (step == 0) continue;
            const auto last = static_cast<std::uint16_t>(first + step * 2);
            // Every step adds an upper and a lower vertex, and last is the upper one of the newest
            // pair. With first at 0, step 1 joins 0, 1, 3 and 0, 3, 2.
            for (const int corner : {-2, -1, 1, -2, 1, 0}) mesh.indices.push_back(static_cast<std::uint16_t>(last + corner));
        }
    }
}

}   // namespace korvanta
