#pragma once
#include <vector>

#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "game/core/engine.h"

namespace korvanta {

// A row of floodlights over one place. They go on one by one, the middle one first, so that nobody knows how many will.
class Floodlights final : public Graphic {
public:
    static constexpr float SECONDS_EACH = 0.133f;
    static void Describe(Fields<Floodlights>& f);
    void OnStart() override;
    void OnFrame() override;

    void Light(int amount, float after = 0);   // the others go out at once; after so many seconds
    void LightNow(int amount);
    void Spread(bool wide);   // onto all of the ground, or onto the one place

    std::vector<Ref<Image>> lamps;   // the glass that shines, from left to right
    Ref<CanvasGroup> place;          // goes when the light spreads
    int lit = 0;
    float gather = 0.1f;   // how much of a lamp's way from the middle its light keeps on the ground
    float spot = 250;      // half the width of its light there

protected:
    void Build(GraphicMesh& mesh) override;

private:
    std::vector<std::size_t> Order() const;
    float brightness[8] = {};   // of each lamp
    float clock = 0, spread = 0;
    bool isWide = false;
};

}   // namespace korvanta
