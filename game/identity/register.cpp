#include "game/identity/register.h"

#include "game/identity/emblem_label.h"

namespace korvanta {

void RegisterIdentity() {
    ComponentType::Register<EmblemLabel>();
    ComponentType::Register<EmblemLabelCurveConfig>();
}

}   // namespace korvanta
