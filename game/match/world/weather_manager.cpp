#include "game/match/world/weather_manager.h"

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/motion/clips.h"
#include "engine/render/camera.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/ui_effects.h"
#include "game/match/flow/start_match_info.h"

namespace korvanta {

namespace {

void Play(SndId sound) { PlaySound(sound); }

constexpr float kRainShare = 0.1f;                         // of the matches
constexpr float kClearEvening = 1.1f, kOvercast = 0.35f;   // so much light is left without a sun

struct Evening {
    float intensity = kClearEvening;   // of the sun; what it does not light lies in the shade
    bool clouds = false;
};

Evening EveningOf(WeatherType type) {
    switch (type) {
        case WeatherType::Clouds: return {1, true};
        case WeatherType::Rain: return {0, false};
        case WeatherType::Snow:
        case WeatherType::FireEmber: return {0.5f, false};
        default: return {};
    }
}

}   // namespace

void WeatherManager::Describe(Fields<WeatherManager>& f) {
    using W = WeatherManager;
    f("weatherType", &W::weatherType);
    f("rainFX", &W::rainFX), f("snowFX", &W::snowFX), f("fireEmberFX", &W::fireEmberFX);
    f("sceneDirLight", &W::sceneDirLight).Required(), f("otherLights", &W::otherLights);
}

void WeatherManager::OnStart() {
    lightingAnim = sceneDirLight->Owner().Get<ClipPlayer>();
    clear = {sceneDirLight->light};
    for (const auto& light : otherLights) clear.push_back(light->light);
    const bool mayRain = StartMatchInfo::gameModeType == MatchModeType::Classic7vs7 && weatherType == WeatherType::Random;
    SetWeather(mayRain && Random::Value() < kRainShare ? WeatherType::Rain : WeatherType::Sunny);
}

void WeatherManager::SetWeather(WeatherType type) {
    weatherType = type;
    if (type == WeatherType::Random) return;
    const auto [intensity, clouds] = EveningOf(type);
    Tell(clouds ? &CloudMover::Show : &CloudMover::Hide);
    Light(intensity);
    SetActive(rainFX, type == WeatherType::Rain);
    SetActive(snowFX, type == WeatherType::Snow);
    SetActive(fireEmberFX, type == WeatherType::FireEmber);
    if (type != WeatherType::Rain) return;
    LetItSound();
    accumTime = 0;
    lightingTime = Random::Range(MinLightingTime, MaxLightingTime);
}

void WeatherManager::LetItSound() {
    if (weatherType == WeatherType::Rain) Play(SndId::Rainloop);
}

void WeatherManager::Light(float intensity) {
    const auto dim = [intensity](SunLight& light, Color full) {
        light.light = Lerp(light.shade, full, Lerp(kOvercast, 1.0f, intensity / kClearEvening));
    };
    dim(*sceneDirLight, clear[0]);
    for (std::size_t i = 0; i < otherLights.size(); ++i) dim(*otherLights[i], clear[i + 1]);
}

void WeatherManager::OnFrame() {
    if (weatherType != WeatherType::Rain) return;
    accumTime += Clock::Delta();
    if (accumTime <= lightingTime) return;
    accumTime = 0;
    lightingTime = Random::Range(MinLightingTime, MaxLightingTime);
    if (lightingAnim) lightingAnim->Play();
    Play(SndId::Thunder);
}

}   // namespace korvanta
