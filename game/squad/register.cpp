#include "game/squad/register.h"

#include "engine/scene/component.h"
#include "game/squad/ball_manager.h"

namespace korvanta {

void RegisterSquad() { ComponentType::Register<BallManager>(); }

}   // namespace korvanta
