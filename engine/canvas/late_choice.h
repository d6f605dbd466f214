#pragma once
#include "engine/scene/component.h"

namespace engine {

// On what stands around a screen's own matter: arrows and gamepads lead to all below it, but begin there only when there is
// nothing else.
class LateChoice final : public Component {
public:
    static void Describe(Fields<LateChoice>& f) { f("turn", &LateChoice::turn).Range(1, 9); }

    int turn = 1;   // among several the lowest comes first
};

}   // namespace engine
