#pragma once
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "game/core/engine.h"

namespace engine {
class Animator;
}

namespace korvanta {

// A player who has time: he blinks, and every few seconds he stands differently.
class PlayerAtHome final : public Component {
public:
    static void Describe(Fields<PlayerAtHome>& f);
    void OnStart() override;
    void OnFrame() override;

    Ref<Animator> animator;
    Ref<Object> eyelids;                  // shown while his eyes are shut
    std::vector<std::string> attitudes;   // signals of the menus' controller; the first is his own, to which he comes back

private:
    float untilBlink = 0, untilShift = 0;   // seconds
    std::size_t current = 0;
};

}   // namespace korvanta
