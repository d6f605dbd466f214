/*
 * Throws up pieces of paper, moves them every frame and draws each as a tinted quad. Burst adds
 * pieces, OnFrame moves them and removes the fallen ones, and Build draws what is left whenever
 * the mesh has been marked. FadeAway only sets a flag that OnFrame acts on. All pieces share one
 * opacity.
 */
#include "game/ui/widgets/confetti.h"

#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/render/draw_list.h"
#include "engine/scene/value_types.h"

namespace korvanta {

constexpr float kGravity = 900, kDrag = 1.6f, kSlowestFall = 130;   // canvas units and seconds

void Confetti::Describe(Fields<Confetti>& f) {
    f.Base<Graphic>();
    f("sprite", &Confetti::sprite);
    f("colors", &Confetti::colors);
    f("speed", &Confetti::speed);
}

void Confetti::Burst(int amount) {
    if (colors.empty()) return;
    // A burst during a fade drops the old pieces first, or the restored opacity would bring them
    // back at full strength. Otherwise bursts add up.
    if (std::exchange(fading, false)) pieces.clear();
    opacity = 1;
    const Vec2 middle = GetRect().Local().Center();
    for (int i = 0; i < amount; ++i) {
        // These angles all point upwards. With the default speed of 1100, a piece starts at 275 to
        // 1100 units a second.
        const float angle = glm::radians(Random::Range(10.0f, 170.0f)), pace = Random::Range(0.25f, 1.0f) * speed;
        pieces.push_back({.place = middle,
                          .velocity = Vec2(std::cos(angle), std::sin(angle)) * pace,
                          .color = Random::Pick(colors),
                          .size = Random::Range(22.0f, 38.0f),
                          .angle = Random::Range(0.0f, 360.0f),
                          .spin = Random::Range(-200.0f, 200.0f),
                          .tumble = Random::Range(0.0f, 6.0f)});
    }
    MarkMesh();
}

void Confetti::FadeAway() { fading = true; }

void Confetti::OnFrame() {
    if (pieces.empty()) return;
    // Full opacity is gone after a quarter of a second. There is no return after clearing, since
    // the mesh must be marked once more to take the last pieces off the picture.
    if (fading && (opacity -= Clock::UnscaledDelta() * 4) <= 0) pieces.clear();
    // After a stall of two seconds the pieces move by only a tenth of a second, so they do not
    // leap. They go 40 units below the rect, where even the largest, 38 wide, is out of it at any
    // angle.
    const float delta = std::min(Clock::UnscaledDelta(), 0.1f), end = GetRect().Local().y - 40;
    for (Piece& piece : pieces) {
        // The exponential keeps the drag independent of the frame rate: two steps of 0.05 slow a
        // piece as much as one of 0.1.
        piece.velocity.x *= std::exp(-kDrag * delta);
        // Falling is negative, so max limits it. Larger pieces may fall faster: 240 units a second
        // at size 22, 320 at size 38.
        piece.velocity.y = std::max(piece.velocity.y - kGravity * delta, -kSlowestFall - piece.size * 5);
        piece.place += piece.velocity * delta;
        piece.angle += piece.spin * delta;
        piece.tumble += delta * 5;
    }
    std::erase_if(pieces, [end](const Piece& piece) { return piece.place.y < end; });
    MarkMesh();
}

void Confetti::Build(GraphicMesh& mesh) {
    const Area uv = sprite ? sprite->Uv() : Area{0, 0, 1, 1};
    for (const Piece& piece : pieces) {
        const float turn = glm::radians(piece.angle);
        const Vec2 across = Vec2(std::cos(turn), std::sin(turn)) * piece.size / 2.0f;
        const Vec2 up = Vec2(-across.y, across.x) * (0.25f + 0.75f * std::abs(std::cos(piece.tumble)));   // seen more or less from its edge
        const auto tint = ToBytes(piece.color.WithAlpha(std::max(0.0f, opacity)));
        mesh.AddQuad({{{.position = Vec3(piece.place - across - up, 0), .uv = {uv.x, uv.y}, .color = tint},
                       {.position = Vec3(piece.place - across + up, 0), .uv = {uv.x, uv.Top()}, .color = tint},
                       {.position = Vec3(piece.place + across + up, 0), .uv = {uv.Right(), uv.Top()}, .color = tint},
                       {.position = Vec3(piece.place + across - up, 0), .uv = {uv.Right(), uv.y}, .color = tint}}});
    }
}

}   // namespace korvanta
