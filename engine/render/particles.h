#pragma once
#include <vector>

#include "engine/render/renderers.h"

namespace engine {

// Many small sprites from one place.
class ParticleSystem final : public Renderer {
public:
    static void Describe(Fields<ParticleSystem>& f);
    void OnEnable() override;
    void OnFrame() override;
    void Draw(DrawList& list) override;
    Box3 WorldBounds() const override;

    void Play();
    void Stop();   // no new ones; the living fade out
    void Clear();
    bool IsPlaying() const { return playing; }
    bool IsAlive() const;   // playing, or some are left

    enum class Shape { Point, Sphere, Cone, Box };

    std::shared_ptr<Sprite> sprite;
    float duration = 5;
    bool loops = false, playsOnEnable = true, emits = true, inWorldSpace = true, unscaledTime = false;
    float rate = 10;   // a second
    int burst = 0;     // at the start of each round
    int maximum = 200;
    Vec2 lifetime{1, 1}, speed{1, 1}, size{0.2f, 0.2f}, spin{0, 0};   // least and most
    Shape shape = Shape::Cone;
    float shapeSize = 0.1f, coneAngle = 25;
    Vec3 boxSize{1};
    float gravity = 0, drag = 0;
    std::vector<Color> colors{Color{}};    // one is drawn for each particle
    Curve sizeOverLife, opacityOverLife;   // empty: constant
    int seed = 0;                          // the same one draws the same particles; 0: each system has its own

protected:
    const Material& StandardMaterial() const override;

private:
    struct Particle {
        Vec3 position, velocity;
        Color color;
        float size, angle, spin, age, lifetime;
    };
    void Emit(int count);
    float Chance(Vec2 range);   // from a source of its own: a match must not depend on its effects
    std::vector<Particle> particles;
    std::uint32_t chance = 0;
    float clock = 0, owed = 0;
    bool playing = false;
};

}   // namespace engine
