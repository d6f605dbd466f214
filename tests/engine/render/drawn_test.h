#pragma once
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "tests/support/engine_test.h"

namespace engine {

// With a graphics context of its own and a small screen.
class DrawnTest : public EngineTest {
protected:
    explicit DrawnTest(int width = 64, int height = 64) {
        std::string problem;
        if (!Graphics::OpenOffscreen(width, height, problem)) throw std::runtime_error(problem);
        Quality() = {};
    }
    ~DrawnTest() override { Graphics::Close(); }

    // Sees two units up and down from the middle, without perspective.
    Camera& AddCamera(float depth = 0, Camera::Clear clear = Camera::Clear::Color) {
        auto& camera = Object::Create("Camera").Add<Camera>();
        camera.Owner().SetPosition({0, 0, -10});
        camera.depth = depth;
        camera.clear = clear;
        camera.isOrthographic = true;
        camera.orthographicSize = 2;
        return camera;
    }
    // A plain square of two units.
    SpriteRenderer& AddSquare(std::uint32_t rgb, Vec3 at = Vec3(0), float alpha = 1) {
        auto& square = Object::Create("Square").Add<SpriteRenderer>();
        square.sprite = std::make_shared<Sprite>(std::make_shared<Texture>(Picture(20, 20, {})));
        square.sprite->pixelsPerUnit = 10;
        square.color = Color::FromHex(rgb).WithAlpha(alpha);
        square.Owner().SetPosition(at);
        return square;
    }
    // Of the last frame, with units as the camera above sees them.
    std::uint32_t ColorAt(float x, float y) {
        const Picture screen = Graphics::ReadScreen();
        return screen
            .At(static_cast<int>((x / 4 + 0.5f) * static_cast<float>(screen.width)),
                static_cast<int>((0.5f - y / 4) * static_cast<float>(screen.height)))
            .ToHex();
    }
};

}   // namespace engine
