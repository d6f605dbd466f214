#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/render/particles.h"
#include "game/core/pool.h"
#include "game/core/timers.h"

namespace korvanta {

// A pooled effect: plays when it is handed out and goes home when its time is up.
class PoolableParticles : public Component, public PoolableObject<PoolableParticles> {
public:
    static void Describe(Fields<PoolableParticles>& f);
    void OnCreate() override;
    void OnFrame() override;
    void OnRetrieve(ExtendablePool<PoolableParticles>& newPool) override;
    void OnReturn() override;

    virtual bool CanReturn() { return particleLength < timeCounter; }
    void InitializeParticles(float duration) { particleLength = duration, timeCounter = 0; }
    void ForceStop();
    float CurrentParticleTime() const { return timeCounter; }
    bool Running() const { return running; }

    float particleLength = -1;   // seconds; below 0 as long as the particles' own round
    bool activateOnFirstFrame = false, returnOnFinish = true;

protected:
    Ref<ParticleSystem> ps;
    float timeCounter = 0;

private:
    Ref<ExtendablePool<PoolableParticles>> pool;
    bool running = false;
};

// Lets what is in the air fall before it goes home.
class PoolableLoopedParticles final : public PoolableParticles {
public:
    static void Describe(Fields<PoolableLoopedParticles>& f) { f.Base<PoolableParticles>(); }
    void OnRetrieve(ExtendablePool<PoolableParticles>& newPool) override;
    bool CanReturn() override;
};

// Hands out the effects in "Effects" by name.
class EffectsFactory final : public SceneSingleton<EffectsFactory> {
public:
    PoolableParticles* GetEffect(std::string_view effectID);
    PoolableParticles* GetEffect(std::string_view effectID, Vec3 position, Quat rotation);
    void Reset();   // stops all that were handed out

protected:
    void Initialize() override;

private:
    std::vector<std::shared_ptr<Template>> particles;
    std::unordered_map<std::string, std::unique_ptr<ExtendablePool<PoolableParticles>>> poolMap;
    std::vector<Ref<PoolableParticles>> activeEffects;
};

// A shine that sweeps over all materials that show it, again and again.
class ShineEffect final : public Component {
public:
    static constexpr float SHINE_TIME = 1.2f, WAIT_TIME = 1, SHINE_POS_MIN = 0.5f, SHINE_POS_MAX = 0.7f;
    static constexpr const char* SHINE_VAR = "ShinePosition";
    enum class ShineState { OFF, WAITING, SHINING };

    void OnStart() override;
    void OnFrame() override;
    void SetState(ShineState newState);
    bool IsOff() const { return currentState == ShineState::OFF; }

private:
    CounterTimer timer{0};
    float shinePosition = 0;
    ShineState currentState = ShineState::WAITING;
};

class EffectsManager final : public SceneSingleton<EffectsManager> {
public:
    static void Describe(Fields<EffectsManager>& f);
    void TurnOnShineEffect();
    void TurnOffShineEffect();

protected:
    void Initialize() override { shineEffect = Owner().Get<ShineEffect>(); }

private:
    Ref<ShineEffect> shineEffect;
};

}   // namespace korvanta
