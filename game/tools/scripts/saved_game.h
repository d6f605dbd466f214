#pragma once
#include <tuple>

#include "engine/scene/component.h"
#include "game/core/engine.h"

namespace korvanta {

// Reports what was paid or won and is not on the disk a second later: whoever loses the game then loses it, too.
class SavedGameWatch final : public Component {
public:
    static void Describe(Fields<SavedGameWatch>&) {}
    static constexpr auto frameOrder = FrameOrder::Hud;   // after what changes the club
    void OnFrame() override;

private:
    using Worth = std::tuple<int, int, int, std::size_t>;   // coins, gems, experience, cards

    Worth last;
    float secondsLeft = 0;
};

}   // namespace korvanta
