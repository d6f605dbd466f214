/*
 * Registers the core layers and then the component types of this module with the engine, all in
 * one call.
 */
#include "game/core/register.h"

#include "game/core/audio_manager.h"
#include "game/core/effects.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/layer.h"
#include "game/core/pool.h"
#include "game/core/transform_motions.h"
#include "game/core/ui_effects.h"

namespace korvanta {

// The list is kept by hand: nothing here discovers types, so a new component of this module needs
// a line of its own. The type is a template argument, so a renamed or removed class stops the
// build here.
void RegisterCore() {
    Layer::Register();
    ComponentType::Register<AudioManager>();
    ComponentType::Register<GameEventDispatcher>();
    ComponentType::Register<Pool>();
    ComponentType::Register<PooledObject>();
    ComponentType::Register<PoolManager>();
    // The base SoundList has pure virtual methods and cannot be created itself, so the concrete
    // list is registered; its Describe brings in the base's fields.
    ComponentType::Register<SoundListGame>();
    ComponentType::Register<PoolableParticles>();
    ComponentType::Register<PoolableLoopedParticles>();
    ComponentType::Register<EffectsFactory>();
    ComponentType::Register<EffectsManager>();
    ComponentType::Register<ShineEffect>();
    ComponentType::Register<RotateOverAxis>();
    ComponentType::Register<OscillatePosition>();
    ComponentType::Register<OscillateRotation>();
    ComponentType::Register<DiscreteRotation>();
    ComponentType::Register<AutoRotator>();
    ComponentType::Register<LockRotation>();
    ComponentType::Register<PreserveXZ>();
    ComponentType::Register<Pulse>();
    ComponentType::Register<ScaleEffect>();
    ComponentType::Register<ScalePopupEffect>();
    ComponentType::Register<LoopScaleEffect>();
    ComponentType::Register<ShiverEffect>();
    ComponentType::Register<TranslateEffect>();
    ComponentType::Register<RollEffect>();
    ComponentType::Register<UIMoveOnSin>();
    ComponentType::Register<MoveBetweenPoints>();
    ComponentType::Register<ClockAnim>();
    ComponentType::Register<CloudMover>();
    ComponentType::Register<TreadmillAnim>();
}

}   // namespace korvanta
