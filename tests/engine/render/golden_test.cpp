/*
 * Draws two large scenes and compares the whole screen with stored pictures, after a first test of
 * the comparison itself. One scene is made of lit meshes, toys, a line and sparks; the other is
 * painted by Poster, an overlay that registers itself when built. All that the pictures depend on
 * is fixed here: screen size, seed, number of frames and order of painting. A change to one of
 * these changes the picture too.
 */
#include "tests/support/golden.h"

#include "engine/render/painter.h"
#include "engine/render/particles.h"
#include "tests/engine/render/drawn_test.h"
#include "tests/support/toy_shapes.h"

namespace engine {
namespace {

Color Hex(std::uint32_t rgb) { return Color::FromHex(rgb); }
Mat4 At(float x, float y, float z) { return Placement({x, y, z}, kNoRotation, Vec3(1)); }

TEST(Golden, OtherDriversPassAndMovedThingsFail) {
    // Puts a small block on a plain ground and brightens one byte in seven, stopping at 255, as a
    // slightly different driver might.
    const auto draw = [](int x, int noise) {
        Picture picture(64, 64, {0.2f, 0.5f, 0.3f, 1});
        for (int y = 20; y < 30; ++y)
            for (int i = 0; i < 10; ++i) picture.Set(x + i, y, {});
        for (std::size_t i = 0; i < picture.pixels.size(); i += 7)
            picture.pixels[i] = static_cast<std::uint8_t>(std::min(255, picture.pixels[i] + noise));
        return picture;
    };
    const Picture expected = draw(20, 0);
    // Three steps of 255 on scattered bytes pass as the same picture. A block moved by two pixels
    // does not, nor does one that is gone.
    EXPECT_EQ(FindDifference(expected, draw(20, 3)), "");
    EXPECT_NE(FindDifference(expected, draw(22, 0)), "");
    EXPECT_NE(FindDifference(expected, Picture(64, 64, {0.2f, 0.5f, 0.3f, 1})), "");
}

class GoldenPictures : public DrawnTest {
protected:
    GoldenPictures() : DrawnTest(375, 667) {}

    // Takes the mesh over and gives it a material of its own, so the shader chosen for one solid
    // does not touch the others.
    MeshRenderer& Show(Mesh mesh, Vec3 at = Vec3(0), const char* shader = "Toy") {
        auto& renderer = Object::Create("Solid").Add<MeshRenderer>();
        renderer.mesh = shapes::Done(std::move(mesh));
        renderer.material = std::make_shared<Material>(shader);
        renderer.Owner().SetPosition(at);
        return renderer;
    }
};

TEST_F(GoldenPictures, ToysStandInTheEveningSun) {
    auto& camera = Object::Create("Camera").Add<Camera>();
    camera.clear = Camera::Clear::Sky;
    camera.skyTop = Hex(0x5A4388), camera.background = Hex(0xFF9E7A);
    camera.fieldOfView = 28;
    camera.Owner().SetPosition({0, 2.6f, -9});
    camera.Owner().LookAt({0, 1, 0});

    Mesh grass, fence, ball, lamp, net;
    // Strips 4 deep from z = -12 to 20. The remainder of a negative odd number is -1, which also
    // counts as true, so the two greens alternate through zero.
    for (int i = -3; i < 5; ++i)
        shapes::Floor(grass, {-30, static_cast<float>(i) * 4}, {30, static_cast<float>(i) * 4 + 4}, 0, {Hex(i % 2 ? 0x86CF6E : 0x79C263)});
    Show(std::move(grass), {}, "Grass").castsShadow = false;
    for (int i = -10; i < 10; ++i) shapes::Box(fence, At(static_cast<float>(i) * 0.62f, 0, 5), {0.48f, 1.5f, 0.1f}, {Hex(0xFFF5E1)});
    Show(std::move(fence));
    shapes::Ball(ball, Mat4(1), Vec3(0.17f), 24, {Hex(0xFFF5E1)});
    Show(std::move(ball), {0, 0.17f, -1.3f});
    shapes::Ball(lamp, Mat4(1), Vec3(0.3f), 24, {Hex(0xFFE9A8), 0, 255});
    Show(std::move(lamp), {0, 2.2f, 3});
    shapes::Floor(net, {0, 0}, {6, 4}, 0, {Hex(0xFFF5E1)});
    // The floor is made lying flat. Here its uv become x and y and z is fixed, which stands it
    // upright in front of the toys.
    for (Vertex& vertex : net.vertices) vertex.position = {vertex.uv.x * 0.15f - 1.7f, vertex.uv.y * 0.15f, -1.5f};
    Show(std::move(net), {}, "Net");

    for (const float side : {-1.0f, 1.0f}) {
        auto& toy = Object::Create("Toy").Add<SkinnedMeshRenderer>();
        toy.mesh =
            shapes::Toy(Hex(side < 0 ? 0xFFC933 : 0x5A4388), Hex(side < 0 ? 0xC98556 : 0xF2C7A0), Hex(side < 0 ? 0xFF7057 : 0x3A2333), 24);
        shapes::PoseToy(toy.pose, side < 0 ? 0.25f : 0);
        toy.Owner().SetPosition({side * 0.7f, 0, 0});
        toy.Owner().SetEuler({0, 180 + side * 20, 0});
    }
    auto& line = Object::Create("Line").Add<LineRenderer>();
    line.points = {{-1.4f, 0.05f, -2}, {-0.4f, 0.05f, -2.6f}, {0.4f, 0.05f, -2}, {1.4f, 0.5f, -2}};
    line.startColor = Hex(0xFFC933), line.endColor = Hex(0x4FDB9A);
    auto& sparks = Object::Create("Sparks").Add<ParticleSystem>();
    // Off while the values are set, so that the burst starts with this seed and these numbers and
    // comes out the same each time.
    sparks.SetEnabled(false);
    sparks.seed = 7;
    sparks.Owner().SetPosition({0, 2, 0});
    // With a rate of 0 the one burst of 12 is all there is.
    sparks.rate = 0, sparks.burst = 12, sparks.speed = {0.5f, 0.5f}, sparks.size = {0.1f, 0.1f},
    sparks.shape = ParticleSystem::Shape::Sphere, sparks.colors = {Hex(0xFF7057)};
    sparks.SetEnabled(true);
    // The sparks move on with each frame, so the stored picture fits this number of frames only.
    Frames(30);
    ExpectGolden(Graphics::ReadScreen(), "toys");
}

// Plates, a mask, and two letters whose distance fields are computed here.
class Poster final : public Overlay {
public:
    Poster() {
        // From here on the frames paint it, so the object has to leave again in its destructor,
        // before its textures go.
        AddOverlay(*this);
        Picture ring(64, 64), bar(64, 64);
        for (int y = 0; y < 64; ++y)
            for (int x = 0; x < 64; ++x) {
                // The field ends 12 pixels from the edge.
                const auto field = [](float inside) { return Clamp01(0.5f + inside / 24) * Vec3(1); };
                const Vec2 at{static_cast<float>(x) - 31.5f, static_cast<float>(y) - 31.5f};
                // The field is 0.5 on the outline and reaches 1 or 0 at 12 pixels from it. The
                // ring is 12 wide around a radius of 14: in the middle of its line, 6 inside, the
                // value is 0.5 + 6 / 24 = 0.75. The bar takes the nearer of its sides, 6 and 20
                // from the middle.
                const Vec3 o = field(6 - std::abs(glm::length(at) - 14)), i = field(std::min(6 - std::abs(at.x), 20 - std::abs(at.y)));
                ring.Set(x, y, {o.x, o.y, o.z, 1});
                bar.Set(x, y, {i.x, i.y, i.z, 1});
            }
        letters = {std::make_shared<Texture>(std::move(ring)), std::make_shared<Texture>(std::move(bar))};
        // Clear outside the circle, so that the plate can serve as a round mask as well as a
        // picture.
        Picture disc(32, 32, {0, 0, 0, 0});
        for (int y = 0; y < 32; ++y)
            for (int x = 0; x < 32; ++x)
                if (glm::length(Vec2(x, y) - 15.5f) < 15.5f) disc.Set(x, y, {});
        plate = std::make_shared<Texture>(std::move(disc));
    }
    ~Poster() override { RemoveOverlay(*this); }
    bool IsFor(const Camera&) const override { return true; }

    void Paint(const Camera& camera, Painter& painter) override {
        // Positions are in units of the camera, with the origin in the middle of the screen, while
        // the clip below counts pixels from a corner.
        painter.Begin(camera.Projection() * camera.View());
        Quad(painter, {-150, 250}, {90, 90}, plate, 0xFFC933);
        Material grey("Greyscale"), glow("Additive"), text("Text");
        Quad(painter, {-50, 250}, {90, 90}, plate, 0xFFC933, &grey);
        Quad(painter, {50, 250}, {90, 90}, plate, 0x804020, &glow);
        // The plate's middle is at 187.5 + 150 = 337.5 pixels, so it spans 292.5 to 382.5 and is
        // cut at 300 and 340.
        painter.PushClip({300, 500, 40, 167});   // pixels: the right plate keeps its left half
        Quad(painter, {150, 250}, {90, 90}, plate, 0xFFC933);
        painter.PopClip();

        // A bar shows only on a disc, and a second one only where both masks lie.
        painter.BeginMask();
        // What is painted between BeginMask and EndMask becomes the mask, which holds until its
        // PopMask.
        Quad(painter, {-80, 100}, {120, 120}, plate, 0xFFFFFF);
        painter.EndMask();
        Quad(painter, {-80, 130}, {160, 40}, nullptr, 0xFF7057);
        painter.BeginMask();
        Quad(painter, {-30, 80}, {120, 120}, plate, 0xFFFFFF);
        painter.EndMask();
        Quad(painter, {-55, 80}, {200, 30}, nullptr, 0x4FDB9A);
        painter.PopMask();
        // One mask is left here, the first disc, and it cuts this bar at both ends. The square
        // after the second PopMask is whole again.
        Quad(painter, {-80, 50}, {160, 10}, nullptr, 0xCDBDEE);
        painter.PopMask();
        Quad(painter, {100, 100}, {60, 60}, nullptr, 0xCDBDEE);

        // Letters with an outline and a hard drop, then plain, bold and soft; the last grows with its place.
        const Mat4 large = Placement({0, -240, 0}, AngleAxis(10, kForward), Vec3(1.5f));
        for (int i = 0; i < 2; ++i) {
            const float x = static_cast<float>(i) * 90;
            // The drop goes first and 8 lower, with text and outline in one dark colour, and the
            // letter then covers most of it.
            Letter(painter, {x - 130, -44}, i, {24, 10, 0, 0}, 0x1A0F2E, 0x1A0F2E, text);
            Letter(painter, {x - 130, -36}, i, {24, 10, 0, 0}, 0xFFF5E1, 0x1A0F2E, text);
            // Ring and bar differ in the third length, 0 and 6, and in the line below in the
            // fourth, 0 and 12, so that one picture shows both states of each.
            Letter(painter, {x + 60, -40}, i, {24, 0, i * 6.0f, 0}, 0x2B1A48, 0, text);
            Letter(painter, {x - 45, 0}, i, {24, 6, 0, i * 12.0f}, 0xFFC933, 0xFF7057, text, large);
        }
        painter.End();
    }

private:
    static std::array<std::uint8_t, 4> Bytes(std::uint32_t rgb) {
        return {static_cast<std::uint8_t>(rgb >> 16), static_cast<std::uint8_t>(rgb >> 8), static_cast<std::uint8_t>(rgb), 255};
    }
    // Paints a rectangle around its centre: uv runs from 0 to 1, so uv - 0.5 reaches half the size
    // to either side. A null texture gives a plain colour, and a null material leaves the choice
    // to the painter.
    void Quad(Painter& painter, Vec2 center, Vec2 size, const std::shared_ptr<Texture>& texture, std::uint32_t rgb,
              const Material* material = nullptr, const Mat4& place = Mat4(1), std::uint32_t rgb2 = 0, Vec4 extra = Vec4(0)) {
        std::array<PaintVertex, 4> corners;
        for (std::size_t i = 0; i < 4; ++i) {
            const Vec2 uv{i > 1, i == 1 || i == 2};
            corners[i] = {Vec3(center + (uv - 0.5f) * size, 0), uv, Bytes(rgb), Bytes(rgb2), extra};
        }
        painter.Triangles(corners, std::array<std::uint16_t, 6>{0, 1, 2, 0, 2, 3}, place, texture, material);
    }
    // 64 pixels of the field are 128 units here, so 12 are 24.
    void Letter(Painter& painter, Vec2 center, int which, Vec4 lengths, std::uint32_t rgb, std::uint32_t rgb2, const Material& text,
                const Mat4& place = Mat4(1)) {
        Quad(painter, center, {128, 128}, letters[which], rgb, &text, place, rgb2, lengths);
    }
    std::array<std::shared_ptr<Texture>, 2> letters;
    std::shared_ptr<Texture> plate;
};

TEST_F(GoldenPictures, PaintedThingsKeepTheirOrderMasksAndOutlines) {
    auto& camera = AddCamera();
    camera.background = Hex(0x62C676);
    // Half of the screen's 667 pixels, so one unit is one pixel and the sizes in Poster can be
    // read as pixels.
    camera.orthographicSize = 333.5f;
    // Has to exist before the frame that shows it, and is gone before the fixture closes the
    // graphics.
    Poster poster;
    Frames();
    ExpectGolden(Graphics::ReadScreen(), "painted");
}

}   // namespace
}   // namespace engine
