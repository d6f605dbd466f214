#include "game/core/register.h"

#include "game/core/audio_manager.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/layer.h"
#include "game/core/pool.h"

namespace korvanta {

void RegisterCore() {
    Layer::Register();
    ComponentType::Register<AudioManager>();
    ComponentType::Register<GameEventDispatcher>();
    ComponentType::Register<Pool>();
    ComponentType::Register<PooledObject>();
    ComponentType::Register<PoolManager>();
    ComponentType::Register<SoundListGame>();
}

}   // namespace korvanta
