/*
 * Keeps a list of short-lived sprites, moves them each frame and draws them as squares that face
 * the camera. OnFrame first ages, removes and moves the living, then emits new ones, so a new
 * particle is drawn once where it was born before it moves. Everything random goes through Chance,
 * whose state starts from the seed in OnEnable. Positions and velocities are in world space or in
 * the owner's, as inWorldSpace says, and Emit, Draw and WorldBounds must agree on it.
 */
#include "engine/render/particles.h"

#include "engine/base/clock.h"
#include "engine/render/draw_list.h"
#include "engine/scene/value_types.h"

namespace engine {

void ParticleSystem::Describe(Fields<ParticleSystem>& f) {
    f.Base<Renderer>();
    f("sprite", &ParticleSystem::sprite);
    // The duration must stay above 0, because OnFrame takes the clock modulo it.
    f("duration", &ParticleSystem::duration).Range(0.01, 1e6);
    f("loops", &ParticleSystem::loops);
    f("playsOnEnable", &ParticleSystem::playsOnEnable);
    f("emits", &ParticleSystem::emits);
    f("inWorldSpace", &ParticleSystem::inWorldSpace);
    f("unscaledTime", &ParticleSystem::unscaledTime);
    f("rate", &ParticleSystem::rate).Range(0, 10000);
    f("burst", &ParticleSystem::burst).Range(0, 10000);
    f("maximum", &ParticleSystem::maximum).Range(0, 10000);
    f("lifetime", &ParticleSystem::lifetime);
    f("speed", &ParticleSystem::speed);
    f("size", &ParticleSystem::size);
    f("spin", &ParticleSystem::spin);
    f("shape", &ParticleSystem::shape);
    f("shapeSize", &ParticleSystem::shapeSize);
    f("coneAngle", &ParticleSystem::coneAngle).Range(0, 180);
    f("boxSize", &ParticleSystem::boxSize);
    f("gravity", &ParticleSystem::gravity);
    f("drag", &ParticleSystem::drag);
    f("colors", &ParticleSystem::colors);
    f("sizeOverLife", &ParticleSystem::sizeOverLife);
    f("opacityOverLife", &ParticleSystem::opacityOverLife);
    f("seed", &ParticleSystem::seed);
}

const Material& ParticleSystem::StandardMaterial() const {
    static const Material sprites("Sprite");
    return sprites;
}

void ParticleSystem::OnEnable() {
    Renderer::OnEnable();
    chance = static_cast<std::uint32_t>(seed ? seed : Owner().Id());
    particles.clear();
    playing = false;
    if (playsOnEnable) Play();
}

// Starts a new round, also when one is running. Living particles stay, and the burst comes at
// once, not with the next frame.
void ParticleSystem::Play() {
    playing = true;
    clock = owed = 0;
    if (emits) Emit(burst);
}

void ParticleSystem::Stop() { playing = false; }

void ParticleSystem::Clear() { particles.clear(); }

bool ParticleSystem::IsAlive() const { return playing || !particles.empty(); }

// One step of a linear congruential generator, whose result is then mixed because its low bits
// alone are poor. The top 24 bits over 2^24 give a share from 0 to just below 1, which a float
// holds exactly. Each call moves the state on, so an added or dropped call changes everything a
// seed draws afterwards.
float ParticleSystem::Chance(Vec2 range) {
    chance = chance * 747796405u + 2891336453u;
    const std::uint32_t mixed = ((chance >> ((chance >> 28) + 4)) ^ chance) * 277803737u;
    return LerpUnclamped(range.x, range.y, static_cast<float>(((mixed >> 22) ^ mixed) >> 8) / 0x1000000);
}

void ParticleSystem::Emit(int count) {
    constexpr Vec2 kSides{-1, 1};
    particles.reserve(static_cast<std::size_t>(std::max(0, maximum)));
    // At the maximum the rest of the count is dropped, not kept for later.
    for (; count > 0 && static_cast<int>(particles.size()) < maximum; --count) {
        // A point in the unit sphere: the first of those in its box that falls into it.
        Vec3 ball{1};
        while (glm::dot(ball, ball) > 1) ball = {Chance(kSides), Chance(kSides), Chance(kSides)};
        // The centre has no direction to normalize, so it goes up. Shape::Point keeps this
        // direction and starts at the origin.
        Vec3 at{0}, direction = ball == Vec3(0) ? kUp : Normalized(ball);
        if (shape == Shape::Sphere) at = ball * shapeSize;
        if (shape == Shape::Box) at = Vec3(Chance(kSides), Chance(kSides), Chance(kSides)) * boxSize * 0.5f, direction = kForward;
        if (shape == Shape::Cone) {   // opens along the object's forward axis
            // The root spreads the particles evenly over the disc: a quarter of them fall within
            // half the radius, as a quarter of its area does. The tilt grows with the distance: at
            // coneAngle 25 a chance of 0.25 gives away = 0.5 and a tilt of 12.5 degrees.
            const float away = std::sqrt(Chance({0, 1})), around = Chance({0, 2 * kPi}), tilt = glm::radians(coneAngle) * away;
            const Vec3 side{std::cos(around), std::sin(around), 0};
            at = side * (away * shapeSize);
            direction = side * std::sin(tilt) + kForward * std::cos(tilt);
        }
        Particle particle;
        particle.position = inWorldSpace ? Owner().ToWorld(at) : at;
        particle.velocity = (inWorldSpace ? Owner().DirectionToWorld(direction) : direction) * Chance(speed);
        // Chance stays below 1, so the index stays below the number of colours: with three, 0.5
        // gives 1.5 and so the second.
        particle.color = colors.empty() ? Color{} : colors[static_cast<std::size_t>(Chance({0, 1}) * static_cast<float>(colors.size()))];
        particle.size = Chance(size);
        particle.angle = spin == Vec2(0) ? 0 : Chance({0, 360});
        particle.spin = Chance(spin);
        particle.age = 0;
        // Draw divides by the lifetime, so it may not be 0.
        particle.lifetime = std::max(0.001f, Chance(lifetime));
        particles.push_back(particle);
    }
}

void ParticleSystem::OnFrame() {
    const float delta = unscaledTime ? Clock::UnscaledDelta() : Clock::Delta();
    if (delta <= 0) return;
    // Ages and removes in one walk. The dead go before Emit runs, so their places under the
    // maximum are free again in the same frame.
    std::erase_if(particles, [delta](Particle& particle) { return (particle.age += delta) >= particle.lifetime; });
    // An exponential makes drag independent of the frame rate: two half steps slow as much as one
    // whole.
    const float slowing = std::exp(-drag * delta);
    for (Particle& particle : particles) {
        // Along the y of the space the particles live in, so without inWorldSpace it turns with
        // the owner.
        particle.velocity.y -= gravity * delta;
        particle.velocity *= slowing;
        particle.position += particle.velocity * delta;
        particle.angle += particle.spin * delta;
    }
    if (!playing) return;
    clock += delta;
    if (emits) {
        // The fraction is carried over: at rate 10 and frames of 0.0625 s, owed is 0.625 and
        // nothing comes; then it is 1.25, one comes and 0.25 stays.
        owed += rate * delta;
        const float whole = std::floor(owed);
        owed -= whole;
        Emit(static_cast<int>(whole));
    }
    if (clock < duration) return;
    if (!loops) return Stop();
    // Keeps what went past the end, so rounds do not drift. A long frame still gives one burst:
    // clock 12 with duration 5 goes on at 2.
    clock = std::fmod(clock, duration);
    if (emits) Emit(burst);
}

void ParticleSystem::Draw(DrawList& list) {
    if (particles.empty()) return;
    const Area uv = sprite ? sprite->Uv() : Area{0, 0, 1, 1};
    const auto corners = list.AddQuads(*this, sprite ? sprite->texture : nullptr, particles.size(), WorldBounds().Center());
    std::size_t next = 0;
    for (const Particle& particle : particles) {
        const float age = particle.age / particle.lifetime, angle = glm::radians(particle.angle);
        const float half = particle.size / 2 * (sizeOverLife.Keys().empty() ? 1 : sizeOverLife.At(age));
        const float opacity = opacityOverLife.Keys().empty() ? 1 : opacityOverLife.At(age);
        const Vec3 at = inWorldSpace ? particle.position : Owner().ToWorld(particle.position);
        // The camera's own axes, turned by the particle's angle, so each square faces the view.
        const Vec3 right = (list.view.right * std::cos(angle) + list.view.up * std::sin(angle)) * half;
        const Vec3 up = (list.view.up * std::cos(angle) - list.view.right * std::sin(angle)) * half;
        const auto color = ToBytes(particle.color.WithAlpha(particle.color.a * opacity));
        corners[next++] = {at - right - up, {uv.x, uv.y}, color};
        corners[next++] = {at - right + up, {uv.x, uv.Top()}, color};
        corners[next++] = {at + right + up, {uv.Right(), uv.Top()}, color};
        corners[next++] = {at + right - up, {uv.Right(), uv.y}, color};
    }
}

Box3 ParticleSystem::WorldBounds() const {
    const Vec3 own = Owner().Position();
    Box3 box{own, own};
    float largest = 0;
    for (std::size_t i = 0; i < particles.size(); ++i) {
        const Box3 one{particles[i].position, particles[i].position};
        box = i == 0 ? one : box.With(one);
        largest = std::max(largest, particles[i].size);
    }
    if (!particles.empty() && !inWorldSpace) box = box.Moved(Owner().WorldMatrix());
    // Half the diagonal of a square is about 0.71 of its size, so a margin of the whole size
    // covers it at any angle while sizeOverLife is at most 1. Without particles this is just the
    // owner's position.
    return {box.low - Vec3(largest), box.high + Vec3(largest)};
}

}   // namespace engine
