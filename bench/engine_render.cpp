// A frame as a match has it, drawn offscreen with whatever driver the machine has: 16 players, pitch, goal, boards, a
// stand with its crowd, and a HUD. The driver may draw on while the next frame is prepared, as in a game.
#include <benchmark/benchmark.h>

#include "engine/loop/frame.h"
#include "engine/render/camera.h"
#include "engine/render/drawing.h"
#include "engine/render/graphics.h"
#include "engine/render/painter.h"
#include "engine/render/renderers.h"
#include "engine/scene/scenes.h"
#include "tests/support/toy_shapes.h"

namespace engine {
namespace {

Color Hex(std::uint32_t rgb) { return Color::FromHex(rgb); }
Mat4 At(float x, float y, float z) { return Placement({x, y, z}, kNoRotation, Vec3(1)); }

// Takes the mesh over, so callers move theirs in. Each call makes a material of its own, and the
// renderer is returned for settings that only some objects need, such as castsShadow.
MeshRenderer& Show(const char* name, Mesh mesh, const char* shader = "Toy") {
    auto& renderer = Object::Create(name).Add<MeshRenderer>();
    renderer.mesh = shapes::Done(std::move(mesh));
    renderer.material = std::make_shared<Material>(shader);
    return renderer;
}

void BuildPitch() {
    Mesh grass, lines, boards;
    // Forty strips, each 4 deep, cover z from -80 to 80. For negative odd numbers i % 2 is -1,
    // which still counts as true, so the two greens alternate across zero as well.
    for (int i = -20; i < 20; ++i)
        shapes::Floor(grass, {-60, static_cast<float>(i) * 4}, {60, static_cast<float>(i) * 4 + 4}, 0, {Hex(i % 2 ? 0x62C676 : 0x55B869)});
    const shapes::Paint white{Hex(0xFFF5E1)};
    // The lines lie 0.025 above the grass: at the same height the two surfaces would compete for
    // the same depth and flicker.
    for (const float x : {-10.0f, 10.0f}) shapes::Floor(lines, {x - 0.07f, -30}, {x + 0.07f, 30}, 0.025f, white);
    for (const float z : {-30.0f, -12.0f, 0.0f, 12.0f, 30.0f}) shapes::Floor(lines, {-10, z - 0.07f}, {10, z + 0.07f}, 0.025f, white);
    // Twelve boards with centres from -19.25 to 19.25. Each is 3.4 wide on a step of 3.5, which
    // leaves a gap of 0.1.
    for (int i = -6; i < 6; ++i)
        shapes::Box(boards, At(static_cast<float>(i) * 3.5f + 1.75f, 0, -33), {3.4f, 0.85f, 0.16f}, {Hex(i % 2 ? 0xCDBDEE : 0xFF7057)});
    for (const float x : {-4.0f, 4.0f}) shapes::Loft(boards, At(x, 0, -30), {{0, 0.08f, 0.08f, 2}, {3.05f, 0.08f, 0.08f, 2}}, 10, white);
    shapes::Box(boards, At(0, 3.05f, -30), {8.2f, 0.16f, 0.16f}, white);
    Show("Grass", std::move(grass), "Grass").castsShadow = false;
    Show("Lines", std::move(lines), "Grass").castsShadow = false;
    Show("Boards", std::move(boards));
    Mesh net;
    shapes::Floor(net, {-4, 0}, {4, 3}, 0, white);
    // The net is made as a floor and then stood up: its z becomes the height, so the corner at x
    // 4, z 3 ends at x 4, y 3, behind the goal at -31.5. Three times the uv repeats the pattern
    // three times as often over the same area.
    for (Vertex& vertex : net.vertices) vertex.position = {vertex.position.x, vertex.position.z, -31.5f}, vertex.uv *= 3.0f;
    Show("Net", std::move(net), "Net");
}

void BuildStand() {
    Mesh stand;
    int place = 0;
    for (int row = 0; row < 6; ++row) {
        // Each row is 0.62 higher and 1.15 further back than the one before. That is just the
        // depth of its box, so the rows join without a gap; the last is 4 high at z -40.75.
        const float height = 0.9f + static_cast<float>(row) * 0.62f, z = -35 - static_cast<float>(row) * 1.15f;
        shapes::Box(stand, At(0, 0, z), {40, height, 1.15f}, {Hex(row % 2 ? 0x4E3A78 : 0x58438A)});
        // Gives 48 seats in each row, 288 in all. The place counts on from row to row, and as 48
        // is no multiple of 5, the kits shift sideways instead of forming columns.
        for (float x = -19.5f; x < 19.7f; x += 0.82f, ++place) {
            const std::array<std::uint32_t, 5> kits{0xC99A4B, 0xB45A5E, 0xB9A7B5, 0x4C7CB8, 0x8F7CB8};
            // The remainder is taken before the 1 is added, so the value stays within 1 to 255 and
            // fits the byte. Place 7 gives 259 % 255 + 1 = 5. Neighbours are 37 steps apart, and a
            // value comes back only after 255 places.
            const auto phase = static_cast<std::uint8_t>(1 + place * 37 % 255);
            shapes::Loft(stand, At(x, height, z), {{0, 0.3f, 0.24f, 2}, {0.5f, 0.26f, 0.21f, 2}, {0.84f, 0.06f, 0.06f, 2}}, 6,
                         {Hex(kits[place % 5]), 0, 0, phase});
            shapes::Ball(stand, At(x, height + 1, z), Vec3(0.23f), 6, {Hex(place % 2 ? 0xB8917F : 0x8A5B50), 0, 0, phase});
        }
    }
    Show("Stand", std::move(stand)).castsShadow = false;
}

void BuildPlayers() {
    // Only two meshes exist: the eight players of a team share one and differ in place, turn and
    // pose.
    const std::array<std::shared_ptr<Mesh>, 2> teams{shapes::Toy(Hex(0xFFC933), Hex(0xC98556), Hex(0xFF7057)),
                                                     shapes::Toy(Hex(0x5A4388), Hex(0xF2C7A0), Hex(0x3A2333))};
    for (int i = 0; i < 16; ++i) {
        auto& player = Object::Create("Player").Add<SkinnedMeshRenderer>();
        player.mesh = teams[i % 2];
        // Spreads the players over x from -6 to 6 without random numbers, so that each run draws
        // the same picture: players 0, 1 and 2 stand at -6, 1 and -5. In z they go from -10 to
        // -29.5, just before the goal.
        player.Owner().SetPosition({static_cast<float>(i * 7 % 13) - 6, 0, -10 - static_cast<float>(i) * 1.3f});
        player.Owner().SetEuler({0, static_cast<float>(i) * 50, 0});
        shapes::PoseToy(player.pose, static_cast<float>(i) / 16);
    }
}

void BuildViews() {
    auto& camera = Object::Create("Match camera").Add<Camera>();
    camera.Owner().tag = "MainCamera";
    camera.clear = Camera::Clear::Sky;
    camera.background = Hex(0xD9607A), camera.skyTop = Hex(0x2B1A48);
    camera.fieldOfView = 35;
    camera.Owner().SetPosition({0, 14, -1});
    camera.Owner().LookAt({0, 0, -21});
    auto& sun = Object::Create("Sun").Add<SunLight>();
    sun.Owner().LookAt({-0.55f, -0.72f, -0.42f});
    auto& screen = Object::Create("HUD camera").Add<Camera>();
    screen.depth = 1;
    // The HUD goes over the picture of the match camera, which clearing would wipe out.
    screen.clear = Camera::Clear::Nothing;
    screen.isOrthographic = true;
    // Half of the 1334 pixels that OpenMatch asks for, so one unit is one pixel and the Hud can
    // place its plates in pixels from the centre.
    screen.orthographicSize = 667;
    // The plates lie at z 0, in the plane of this camera; a near limit above zero would cut them
    // off.
    screen.nearest = -10;
    screen.layers = 1 << 5;
}

// Sixty pictures in two sheets, as plates, buttons and letters of a HUD.
class Hud final : public Overlay {
public:
    // Both sheets have the same content but are separate textures, so the HUD cannot be painted
    // with a single one. The overlay registers itself by reference and therefore has to outlive
    // the frames that are drawn.
    Hud() {
        for (auto& sheet : sheets) {
            // What lies outside the disc stays transparent but white, so a filter that mixes
            // texels at the rim gets no dark colour from there.
            Picture picture(64, 64, {1, 1, 1, 0});
            for (int y = 0; y < 64; ++y)
                for (int x = 0; x < 64; ++x)
                    if (std::hypot(static_cast<float>(x) - 31.5f, static_cast<float>(y) - 31.5f) < 31) picture.Set(x, y, {});
            sheet = std::make_shared<Texture>(std::move(picture));
        }
        AddOverlay(*this);
    }
    // Depth 1 is what BuildViews gives the HUD camera; the two have to be changed together, or the
    // HUD is painted for no camera.
    bool IsFor(const Camera& camera) const override { return camera.depth == 1; }
    void Paint(const Camera& camera, Painter& painter) override {
        painter.Begin(camera.Projection() * camera.View());
        for (int i = 0; i < 10; ++i) Plate(painter, {-330 + static_cast<float>(i) * 70, 560}, {64, 72}, sheets[0], 0xFFF5E1);
        for (const auto& [at, size, color] :
             {std::tuple(Vec2(260, -540), 168.0f, 0xFFC933u), std::tuple(Vec2(90, -560), 128.0f, 0xCDBDEEu),
              std::tuple(Vec2(260, -370), 112.0f, 0xCDBDEEu), std::tuple(Vec2(-250, -530), 200.0f, 0x3E2A64u)})
            Plate(painter, at, Vec2(size), sheets[0], color);
        // Two lines of 23: picture 22 is the last at height 570, and picture 23 starts again at
        // the left at 546. They come after the row of plates because they lie on top of it.
        for (int i = 0; i < 46; ++i)
            Plate(painter, {-330 + static_cast<float>(i % 23) * 28, 570 - static_cast<float>(i / 23) * 24}, {20, 22}, sheets[1], 0x2B1A48);
        painter.End();
    }

private:
    static void Plate(Painter& painter, Vec2 center, Vec2 size, const std::shared_ptr<Texture>& texture, std::uint32_t rgb) {
        const Color color = Hex(rgb);
        const std::array<std::uint8_t, 4> bytes{static_cast<std::uint8_t>(color.r * 255), static_cast<std::uint8_t>(color.g * 255),
                                                static_cast<std::uint8_t>(color.b * 255), 255};
        std::array<PaintVertex, 4> corners;
        for (std::size_t i = 0; i < 4; ++i) {
            // The corners go round the rectangle: (0,0), (0,1), (1,1), (1,0). The two triangles
            // below rely on this order, as they share the diagonal from corner 0 to corner 2.
            const Vec2 uv{i > 1, i == 1 || i == 2};
            corners[i] = {.position = Vec3(center + (uv - 0.5f) * size, 0), .uv = uv, .color = bytes};
        }
        painter.Triangles(corners, std::array<std::uint16_t, 6>{0, 1, 2, 0, 2, 3}, Mat4(1), texture, nullptr);
    }
    std::array<std::shared_ptr<Texture>, 2> sheets;
};

// The window and the scene are made once for all qualities. A failure is remembered too, so that
// each later benchmark is skipped without another try. The quality is set on every call, outside
// of what is done once.
bool OpenMatch(RenderQuality quality) {
    static const bool opened = [] {
        std::string problem;
        if (!Graphics::OpenOffscreen(750, 1334, problem)) return false;
        RegisterEngine();
        BuildPitch();
        BuildStand();
        BuildPlayers();
        BuildViews();
        new Hud;
        return true;
    }();
    Quality() = quality;
    return opened;
}

// Calls DrawFrame alone, so nothing moves and each round draws the same scene.
void DrawMatch(benchmark::State& state, RenderQuality quality) {
    if (!OpenMatch(quality)) return state.SkipWithError("no graphics driver");
    for (int i = 0; i < 5; ++i) DrawFrame();   // shaders are compiled at first use
    // Reading a pixel back makes the driver finish what it has been given, so the warm-up frames
    // do not run on into the measured time.
    Graphics::Screen().Read(0, 0, 1, 1);
    for ([[maybe_unused]] auto _ : state) DrawFrame();
    Graphics::Screen().Read(0, 0, 1, 1);
    state.SetLabel(Graphics::Description());
}

// Real time, since the driver may draw outside this thread, where the thread's own processor time
// would miss it.
BENCHMARK_CAPTURE(DrawMatch, low, RenderQuality{.shadows = ShadowQuality::Hard, .shadowMapSize = 1024, .samples = 1})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();
BENCHMARK_CAPTURE(DrawMatch, low without shadows, RenderQuality{.shadows = ShadowQuality::Off, .samples = 1})
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();
BENCHMARK_CAPTURE(DrawMatch, high, RenderQuality{})->Unit(benchmark::kMillisecond)->UseRealTime();
// A driver without a graphics card draws on the processor, often in several threads, so the
// processor time of the whole process is measured as well.
BENCHMARK_CAPTURE(DrawMatch, high without a graphics card, RenderQuality{.shadowMapSize = 1024, .samples = 1})
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

}   // namespace
}   // namespace engine
