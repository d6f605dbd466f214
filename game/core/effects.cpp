/*
 * Plays pooled particle effects by name and drives a repeating shine. EffectsFactory builds one
 * pool for each effect name; a retrieved effect counts its own time in OnFrame and returns itself
 * to the pool it was given in OnRetrieve, or is sent back early by Reset. ShineEffect is separate:
 * a timer moves it between waiting and shining until EffectsManager turns it off.
 */
#include "game/core/effects.h"

#include "engine/base/clock.h"
#include "engine/render/material.h"
#include "engine/scene/value_types.h"

namespace korvanta {

void PoolableParticles::Describe(Fields<PoolableParticles>& f) {
    f("particleLength", &PoolableParticles::particleLength);
    f("activateOnFirstFrame", &PoolableParticles::activateOnFirstFrame);
    f("returnOnFinish", &PoolableParticles::returnOnFinish);
}

void PoolableParticles::OnCreate() {
    ps = Owner().Get<ParticleSystem>();
    // A negative length is replaced once, here, so later uses of the same object keep the value
    // taken from the particle system.
    if (ps && particleLength < 0) particleLength = ps->duration;
}

void PoolableParticles::OnRetrieve(ExtendablePool<PoolableParticles>& newPool) {
    timeCounter = 0;
    pool = newPool;
    running = false;
    // With activateOnFirstFrame the start is left to OnFrame, which sees running still false and
    // plays once.
    if (activateOnFirstFrame || !ps) return;
    ps->Clear(), ps->Stop(), ps->Play();
}

void PoolableParticles::OnReturn() {
    if (ps) ps->Clear(), ps->Stop();
}

void PoolableParticles::OnFrame() {
    // Asked before the time is added: an effect lives through the frame in which its time runs out.
    if (CanReturn() && pool && returnOnFinish) pool->Return(this);
    timeCounter += Clock::Delta();
    if (running || !activateOnFirstFrame) return;
    running = true;
    if (ps) ps->Stop(), ps->Clear(), ps->Play();
}

// Goes home whatever returnOnFinish says, which only governs the automatic return.
void PoolableParticles::ForceStop() {
    if (ps) ps->Stop(), ps->Clear();
    if (pool) pool->Return(this);
}

void PoolableLoopedParticles::OnRetrieve(ExtendablePool<PoolableParticles>& newPool) {
    // Its last use ended with the emission off.
    if (ps) ps->emits = true;
    PoolableParticles::OnRetrieve(newPool);
}

bool PoolableLoopedParticles::CanReturn() {
    // Emission ends early enough for the last particles to live out: with a length of 5 and a
    // lifetime.x of 2 it stops at 3 seconds. OnFrame asks on each frame, and this relies on that.
    if (ps && timeCounter >= particleLength - ps->lifetime.x) ps->emits = false;
    return PoolableParticles::CanReturn();
}

// --- factory ---

void EffectsFactory::Initialize() {
    for (auto& effect : Resources::LoadFolder<Template>("Effects")) {
        // Templates without the component get one with default settings, so each effect in the
        // folder can be pooled.
        auto& prefab = effect->Root().GetOrAdd<PoolableParticles>();
        poolMap[effect->Root().Name()] = std::make_unique<ExtendablePool<PoolableParticles>>(&prefab, &Owner());
        // The pool was given a pointer into this template, so the template has to be kept as long
        // as the pool.
        particles.push_back(std::move(effect));
    }
}

// An unknown name gives null without a log entry; the overload with a position logs it. Callers
// must check either way.
PoolableParticles* EffectsFactory::GetEffect(std::string_view effectID) {
    const auto found = poolMap.find(std::string(effectID));
    PoolableParticles* effect = found == poolMap.end() ? nullptr : found->second->Retrieve();
    if (effect) activeEffects.push_back(effect);
    return effect;
}

PoolableParticles* EffectsFactory::GetEffect(std::string_view effectID, Vec3 position, Quat rotation) {
    PoolableParticles* effect = GetEffect(effectID);
    if (!effect) {
        Log::Error("GetEffect(): Effect not found: {0}", effectID);
        return nullptr;
    }
    effect->Owner().SetPosition(position);
    effect->Owner().SetRotation(rotation);
    return effect;
}

void EffectsFactory::Reset() {
    // The list is emptied before the loop, so nothing done by ForceStop can disturb the iteration.
    // Refs that have gone empty and inactive effects are skipped.
    for (const auto& effect : std::exchange(activeEffects, {}))
        if (effect && effect->Owner().IsActiveSelf()) effect->ForceStop();
}

// --- shine ---

void ShineEffect::OnStart() { SetState(ShineState::OFF); }

void ShineEffect::SetState(ShineState newState) {
    currentState = newState;
    // A full round takes 2.2 seconds: 1.2 shining and 1 waiting. OFF leaves the timer alone, since
    // OnFrame returns before using it.
    if (newState == ShineState::SHINING) timer.Reset(SHINE_TIME);
    if (newState == ShineState::WAITING) timer.Reset(WAIT_TIME), shinePosition = 0;
}

void ShineEffect::OnFrame() {
    if (IsOff()) return;
    // Unscaled time keeps the shine moving at its usual pace when the game's time is slowed or
    // stopped.
    timer.Update(Clock::UnscaledDelta());
    if (currentState == ShineState::SHINING) {
        // Halfway through the sweep, at a normalized time of 0.5, the position is 0.6.
        shinePosition = Lerp(SHINE_POS_MIN, SHINE_POS_MAX, timer.NormalizedTime());
        SetShaderValue(SHINE_VAR, Vec4(shinePosition));
    }
    if (timer.Finished()) SetState(currentState == ShineState::SHINING ? ShineState::WAITING : ShineState::SHINING);
}

void EffectsManager::Describe(Fields<EffectsManager>& f) {
    f.Operation("TurnOnShineEffect", &EffectsManager::TurnOnShineEffect);
    f.Operation("TurnOffShineEffect", &EffectsManager::TurnOffShineEffect);
}

void EffectsManager::TurnOnShineEffect() {
    // Acts only from OFF, so a second call does not restart a round in progress. The first shine
    // comes after one wait.
    if (shineEffect && shineEffect->IsOff()) shineEffect->SetState(ShineEffect::ShineState::WAITING);
}

void EffectsManager::TurnOffShineEffect() {
    if (shineEffect) shineEffect->SetState(ShineEffect::ShineState::OFF);
}

}   // namespace korvanta
