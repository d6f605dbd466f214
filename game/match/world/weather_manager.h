#pragma once
#include <vector>

#include "game/core/singleton.h"

namespace engine {
class ClipPlayer;
class SunLight;
}   // namespace engine

namespace korvanta {

enum class WeatherType { Random = 0, Sunny = 1, Clouds = 2, Rain = 3, Snow = 4, FireEmber = 5 };

// The evening of a match. Most are dry; in some it rains, and then there is lightning.
class WeatherManager final : public SceneSingleton<WeatherManager> {
public:
    static constexpr float MinLightingTime = 10, MaxLightingTime = 30;   // seconds from one lightning to the next
    static void Describe(Fields<WeatherManager>& f);
    void OnStart() override;
    void OnFrame() override;

    void SetWeather(WeatherType type);
    void LetItSound();   // again, after all sounds were stopped

    WeatherType weatherType = WeatherType::Random;
    Ref<Object> rainFX, snowFX, fireEmberFX;
    Ref<SunLight> sceneDirLight;
    std::vector<Ref<SunLight>> otherLights;   // of cameras with a sun of their own

private:
    void Light(float intensity);

    Ref<ClipPlayer> lightingAnim;
    std::vector<Color> clear;   // the lights of a fine evening: the scene's, then the others'
    float accumTime = 0, lightingTime = 5;
};

}   // namespace korvanta
