/*
 * Draws small scenes and reads single pixels back, then checks what the same components do without
 * a graphics context. The drawn tests get their context, camera and squares from DrawnTest: they
 * set up a scene, let frames pass and ask ColorAt for places given in units of the camera. A
 * change shows only once another frame has been drawn. The tests on Undrawn work on bounds,
 * materials, poses and coordinates in memory.
 */
#include "engine/base/enums.h"
#include "engine/render/painter.h"
#include "engine/render/particles.h"
#include "tests/engine/render/drawn_test.h"
#include "tests/support/toy_shapes.h"

namespace engine {
namespace {

constexpr std::uint32_t kRed = 0xFF0000, kGreen = 0x00FF00, kBlue = 0x0000FF;

class Drawing : public DrawnTest {};

TEST_F(Drawing, CamerasFollowTheirDepthLayersAndViewports) {
    // Draws after the camera of depth 0 and keeps its picture. Layers are bits, so this one sees
    // layer 3 and nothing else.
    AddCamera(1, Camera::Clear::Nothing).layers = 1 << 3;
    AddCamera(0).background = Color::FromHex(0x404040);
    Camera& corner = AddCamera(2);
    corner.viewport = {0.75f, 0.75f, 0.25f, 0.25f};
    corner.background = Color::FromHex(kBlue);
    // Sees no layer at all, so its corner, from 1 to 2 in both x and y, holds the background
    // alone.
    corner.layers = 0;
    AddSquare(kGreen, {0, 0, -1});   // nearer, but the camera above draws the other later
    AddSquare(kRed, {0.5f, 0, 1}).Owner().layer = 3;
    Object::Create("Off").Add<SpriteRenderer>();   // nothing to show
    Frames();
    EXPECT_EQ(ColorAt(-0.8f, 0), kGreen);
    // Both squares cover this place and green is nearer, so red can only come from the later
    // camera.
    EXPECT_EQ(ColorAt(0.9f, 0), kRed);
    EXPECT_EQ(ColorAt(-1.5f, 1.5f), 0x404040u);
    EXPECT_EQ(ColorAt(1.5f, 1.5f), kBlue);
}

// Some machines have OpenGL ES 3.0, but no desktop graphics that would do. ES copies several samples only to where they are.
struct SmallMachine {
    SmallMachine() { setenv("MESA_GL_VERSION_OVERRIDE", "3.1", 1); }
    ~SmallMachine() { unsetenv("MESA_GL_VERSION_OVERRIDE"); }
};
// The order of the bases matters: SmallMachine is built first, so the variable is set when
// DrawnTest opens its context, and it is removed after that context was closed.
class DrawingOnSmallMachines : SmallMachine, public DrawnTest {};

TEST_F(DrawingOnSmallMachines, ACameraInACornerShowsWhatItSeesThere) {
    Camera& corner = AddCamera();
    corner.viewport = {0.5f, 0.5f, 0.5f, 0.5f};
    corner.background = Color::FromHex(kBlue);
    AddSquare(kRed);
    Frames();
    // ColorAt still counts over the whole screen. The middle of this viewport is at (1, 1), and
    // the square, at half size there, reaches from 0.5 to 1.5.
    EXPECT_EQ(ColorAt(1, 1), kRed);
    EXPECT_EQ(ColorAt(0.2f, 0.2f), kBlue);
}

TEST_F(Drawing, BlendedThingsGoByOrderThenByDistance) {
    AddCamera();
    SpriteRenderer& near = AddSquare(kGreen, {0, 0, -1});
    SpriteRenderer& far = AddSquare(kRed, {0, 0, 1});
    Frames();
    EXPECT_EQ(ColorAt(0, 0), kGreen);
    // The order outweighs the distance: red is farther away, but now comes later and covers green.
    far.sortingOrder = 1;
    Frames();
    EXPECT_EQ(ColorAt(0, 0), kRed);
    far.color.a = 0.4f;
    Frames();
    // Red at 0.4 over green: 255 * 0.4 = 102 = 0x66, and 255 * 0.6 = 153 = 0x99.
    EXPECT_EQ(ColorAt(0, 0), 0x669900u);
    far.isHidden = true;
    near.OwnMaterial().color = Color::FromHex(0x008000);
    Frames();
    EXPECT_EQ(ColorAt(0, 0), 0x008000u);
}

TEST_F(Drawing, ATextureShowsChangesAfterApply) {
    AddCamera();
    SpriteRenderer& square = AddSquare(0xFFFFFF);
    Frames();
    square.sprite->texture->Pixels() = Picture(20, 20, Color::FromHex(kBlue));
    Frames();
    // Writing to the pixels alone leaves the drawn texture as it was.
    EXPECT_EQ(ColorAt(0, 0), 0xFFFFFFu);
    square.sprite->texture->Apply();
    Frames();
    EXPECT_EQ(ColorAt(0, 0), kBlue);
}

// A portrait may be shown before its camera has drawn it.
TEST_F(Drawing, AFreshTargetLeavesTheDrawingAroundItAlone) {
    AddCamera().background = Color::FromHex(kBlue);
    AddSquare(kRed, {-1, 0, 2});
    // Lies between the two others in depth. Blended things go from far to near, so the fresh
    // target is needed halfway through the camera's drawing, when red is already there and green
    // is still to come.
    SpriteRenderer& portrait = AddSquare(0xFFFFFF, {0, 0, 1});
    const auto target = std::make_shared<RenderTexture>(20, 20);
    portrait.sprite->texture = target;
    AddSquare(kGreen, {1, 0, 0});
    Frames();
    EXPECT_EQ(ColorAt(-1.5f, 0), kRed);
    EXPECT_EQ(ColorAt(1.5f, 0), kGreen);
    // A target into which nothing was drawn reads as transparent.
    EXPECT_EQ(target->Read().At(10, 10).a, 0);
}

TEST_F(Drawing, APictureThatWasLongUnseenComesBack) {
    AddCamera();
    Content("Flag.png", AsText(Picture(20, 20, Color::FromHex(kGreen)).ToPng()));
    SpriteRenderer& square = AddSquare(0xFFFFFF);
    square.sprite->texture = Resources::Load<Texture>("Flag");
    // Fetched before anything shows it, so the first round waits with a picture that has not been
    // drawn yet, and the second with one that has.
    square.sprite->texture->Fetch();
    for (const char* before : {"fetched too early", "seen"}) {
        square.isHidden = true;
        Frames(300);
        square.isHidden = false;
        Frames();
        EXPECT_EQ(ColorAt(0, 0), kGreen) << before;
    }
}

TEST_F(Drawing, APictureThatWasOnlySeenSmallIsSharpWhenItGrows) {
    struct Sticker final : Overlay {
        // Registers itself and leaves again when destroyed, so it has to live as long as the
        // frames that should show it.
        explicit Sticker(std::shared_ptr<Texture> shown) : shown(std::move(shown)) { AddOverlay(*this); }
        ~Sticker() override { RemoveOverlay(*this); }
        bool IsFor(const Camera&) const override { return true; }
        void Paint(const Camera&, Painter& painter) override {
            std::array<PaintVertex, 4> corners;
            for (std::size_t i = 0; i < 4; ++i) {
                // Corners go from the lower left up, right and down: (0,0), (0,1), (1,1), (1,0).
                // The indices below make two triangles of them along the diagonal from 0 to 2.
                const Vec2 uv{i > 1, i == 1 || i == 2};
                // The screen is 64 pixels wide and spans -1 to 1, so dividing by 32 makes pixels
                // the size on the screen, counted from the lower left corner.
                corners[i] = {.position = Vec3(uv * pixels / 32.0f - 1.0f, 0), .uv = uv};
            }
            painter.Begin(Mat4(1));
            painter.Triangles(corners, std::array<std::uint16_t, 6>{0, 1, 2, 0, 2, 3}, Mat4(1), shown);
            painter.End();
        }
        std::shared_ptr<Texture> shown;
        float pixels = 16;
    };
    // Even columns are black and odd ones keep the default colour, so neighbours differ as much as
    // they can and any blur shows.
    Picture stripes(32, 32, {});
    for (int x = 0; x < 32; x += 2)
        for (int y = 0; y < 32; ++y) stripes.Set(x, y, {0, 0, 0});
    Content("Stripes.png", AsText(stripes.ToPng()));
    AddCamera();
    Sticker sticker(Resources::Load<Texture>("Stripes"));
    const auto twoPixels = [this] {
        Frames();
        const Picture screen = Graphics::ReadScreen();
        return std::pair(screen.At(6, 60).r, screen.At(7, 60).r);
    };
    // At 16 pixels two columns fall on each pixel and mix to a half. This frame also makes the
    // small size the first one seen.
    EXPECT_NEAR(twoPixels().first, 0.5f, 0.01f);
    sticker.pixels = 32;
    // At 32 pixels each column has a pixel of its own: 6 is black and 7 is white. Anything left
    // from the smaller size would be grey.
    EXPECT_EQ(twoPixels(), std::pair(0.0f, 1.0f));
}

TEST_F(Drawing, ReadsWhatACameraDrewIntoItsTarget) {
    Camera& camera = AddCamera();
    camera.target = std::make_shared<RenderTexture>(40, 20);
    camera.background = {0, 0, 0, 0};
    AddSquare(kRed, {0, 0, 0}, 0.4f);   // 10 x 10 pixels in the middle
    camera.DrawNow();
    const Picture all = camera.target->Read();
    EXPECT_EQ(all.At(0, 0), (Color{0, 0, 0, 0}));
    EXPECT_EQ(all.At(20, 10).ToHex(), kRed);   // not darkened by its opacity
    EXPECT_FLOAT_EQ(all.At(20, 10).a, 0.4f);
    // From the bottom left, and partly outside.
    const Picture part = camera.target->Read(20, -5, 20, 12);
    // The rectangle starts 5 below the target, so its top row is row 6 from the bottom. The square
    // covers rows 5 to 14 and columns 15 to 24, which puts the pixel at (0, 0) inside it. Row 8 of
    // the part lies below the target, and column 15 is column 35 of the target, beside the square.
    EXPECT_EQ(part.height, 12);
    EXPECT_EQ(part.At(0, 0).ToHex(), kRed);
    EXPECT_EQ(part.At(0, 8).a, 0);
    EXPECT_EQ(part.At(15, 0).a, 0);

    // A camera's picture is a texture like any other.
    camera.SetEnabled(false);
    // The value 2 is the bit of layer 1. The new camera therefore sees the sprite below, but not
    // the red square, which is still in the scene.
    AddCamera().layers = 2;
    SpriteRenderer& shown = AddSquare(0xFFFFFF);
    shown.Owner().layer = 1;
    shown.sprite = std::make_shared<Sprite>(camera.target);
    shown.sprite->pixelsPerUnit = 10;
    Frames();
    // Red at 0.4 gives 0x66 once. Were the opacity applied twice, it would be 0x29.
    EXPECT_EQ(ColorAt(0, 0), 0x660000u);
}

TEST_F(Drawing, AFadingBodyHidesItsOwnFarSide) {
    AddCamera().background = Color::FromHex(kBlue);
    Mesh boxes;
    // The far green box goes into the mesh first. Drawn simply in this order, it would shine
    // through the red one.
    for (const float z : {1.0f, 0.0f})
        shapes::Box(boxes, Placement({0, -1, z}, kNoRotation, Vec3(1)), {2, 2, 0.1f}, {Color::FromHex(z > 0 ? kGreen : kRed)});
    auto& body = Object::Create("Body").Add<MeshRenderer>();
    body.mesh = shapes::Done(std::move(boxes));
    body.OwnMaterial().shader = "Unlit";
    body.OwnMaterial().SetColor("_Color", {1, 1, 1, 0.4f});
    Frames();
    // Red at 0.4 over 0.6 of the blue background. There is no green, so the far box adds nothing,
    // though it lies behind a half clear one.
    EXPECT_EQ(ColorAt(0, 0), 0x660099u);
}

TEST_F(Drawing, ShadowsFallAwayFromTheSun) {
    // Looks straight down, so that x on the screen is x on the ground.
    AddCamera().Owner().SetPosition({0, 10, 0});
    Camera::All()[0]->Owner().SetEuler({90, 0, 0});
    auto& sun = Object::Create("Sun").Add<SunLight>();
    // At 45 degrees a shadow is as long as the post is high: it covers x from about 0.2 to 1.2.
    // The place at 0.7 lies in it, and the one at -0.7 is on the sunny side.
    sun.Owner().SetEuler({45, 90, 0});   // towards +x
    Mesh ground, post;
    shapes::Floor(ground, {-9, -9}, {9, 9}, 0, {{}});
    shapes::Box(post, Mat4(1), {0.4f, 1, 0.4f}, {{}});
    for (Mesh* mesh : {&ground, &post}) {
        auto& solid = Object::Create("Solid").Add<MeshRenderer>();
        solid.mesh = shapes::Done(std::move(*mesh));
        solid.castsShadow = mesh == &post;
    }
    for (const ShadowQuality quality : {ShadowQuality::Soft, ShadowQuality::Hard, ShadowQuality::Off}) {
        Quality().shadows = quality;
        Frames();
        const std::uint32_t shaded = ColorAt(0.7f, 0), lit = ColorAt(-0.7f, 0);
        // Two lit places far apart have to agree, so shading that spreads beyond the shadow would
        // show.
        EXPECT_EQ(lit, ColorAt(1.7f, 1.5f));
        if (quality == ShadowQuality::Off) EXPECT_EQ(shaded, lit);
        else EXPECT_LT(shaded >> 16, (lit >> 16) * 3 / 4) << EnumName(quality);
    }
}

// Only where a shadow may lie does the grass look for one.
class OnGrass : public DrawnTest {
protected:
    OnGrass() : DrawnTest(375, 667) {}
};

TEST_F(OnGrass, ShadowsAreWholeWhateverThrowsThem) {
    struct Block {
        Vec3 at, size;   // stands there
    };
    // The blocks of a case share one mesh. Where they stand far apart, as the flags at z = -5 and
    // 40, its bounds are mostly empty.
    const struct {
        const char* what;
        Vec2 sun;   // degrees above the horizon, and round
        std::vector<Block> blocks;
    } cases[] = {
        {"a player", {45, 90}, {{{0, 0, 0}, {0.6f, 1.6f, 0.6f}}}},
        {"flags in the corners, one mesh", {45, 90}, {{{-3, 0, -5}, {0.3f, 1.5f, 0.3f}}, {{2, 0, 40}, {0.3f, 1.5f, 0.3f}}}},
        {"boards along the sides, one mesh", {40, 120}, {{{-3, 0, 0}, {0.4f, 0.7f, 60}}, {{9, 0, 0}, {0.4f, 0.7f, 60}}}},
        {"a ball high above the view, and somebody beside it",
         {60, 0},
         {{{0, 13, -6}, {0.5f, 0.5f, 0.5f}}, {{9, 0, 1}, {0.6f, 1.6f, 0.6f}}}},
        {"who stands beside the view", {30, 90}, {{{-5.2f, 0, 0}, {0.6f, 1.6f, 0.6f}}}},
        {"a tree behind the camera, in the last light", {8, 0}, {{{0, 0, -30}, {2, 5, 2}}}},
    };
    auto& camera = Object::Create("Camera").Add<Camera>();
    camera.fieldOfView = 35;
    camera.Owner().SetPosition({0, 14, -16});
    camera.Owner().LookAt({0, 0, 0});
    auto& sun = Object::Create("Sun").Add<SunLight>();
    // Black shade makes a shadow dark enough for the limit of one half below.
    sun.shade = {0, 0, 0};
    Mesh ground;
    shapes::Floor(ground, {-60, -60}, {60, 60}, 0, {{}});
    auto& grass = Object::Create("Grass").Add<MeshRenderer>();
    grass.mesh = shapes::Done(std::move(ground));
    grass.material = std::make_shared<Material>("Grass");
    grass.castsShadow = false;
    auto& things = Object::Create("Things").Add<MeshRenderer>();
    for (const auto& [what, angles, blocks] : cases) {
        SCOPED_TRACE(what);
        sun.Owner().SetEuler({angles, 0});
        // Scaled so that y is -1. With the sun at 45 degrees and turned by 90 this is {1, -1, 0},
        // and a top 1.6 high throws its shadow 1.6 along x.
        const Vec3 fall = sun.Owner().Forward() / -sun.Owner().Forward().y;   // for each metre down
        Mesh mesh;
        for (const auto& [at, size] : blocks) shapes::Box(mesh, Placement(at, kNoRotation, Vec3(1)), size, {{}});
        things.mesh = shapes::Done(std::move(mesh));
        const auto draw = [&](bool castsShadow) {
            things.castsShadow = castsShadow;
            Frames();
            return Graphics::ReadScreen();
        };
        // The two pictures differ in nothing but the shadow, so the colours of the grass need not
        // be known.
        const Picture lit = draw(false), shaded = draw(true);
        int seen = 0;
        for (const auto& [at, size] : blocks)
            for (int i = 0; i < 81; ++i) {   // of its top
                // A grid of 9 by 9 points that stays within a fifth of the size from the middle of
                // the top, away from the edges, where a soft shadow is weaker.
                const Vec3 top = at + size * Vec3(static_cast<float>(i % 9 - 4) / 20, 1, static_cast<float>(i / 9 - 4) / 20);
                // Adding the fall once for each metre of height brings the point down to y = 0,
                // where its shadow should lie.
                const Vec3 pixel = camera.WorldToScreen(top + fall * top.y);
                // Screen coordinates count up from the bottom and rows of a picture down from the
                // top, so y is turned over.
                const int x = static_cast<int>(pixel.x), y = shaded.height - 1 - static_cast<int>(pixel.y);
                if (pixel.z < 0 || x < 0 || y < 0 || x >= shaded.width || y >= shaded.height) continue;
                ++seen;
                EXPECT_LT(shaded.At(x, y).r, lit.At(x, y).r * 0.5f) << x << " " << y;
            }
        // Points behind the camera or off the screen were skipped. Without this, a case whose
        // shadow is out of view would pass unchecked.
        EXPECT_GT(seen, 8);
    }
}

class Undrawn : public EngineTest {};

TEST_F(Undrawn, WithoutGraphicsAllLivesInMemory) {
    EXPECT_FALSE(Graphics::IsOpen());
    Graphics::SetScreenSize(100, 200);
    auto& camera = Object::Create("Camera").Add<Camera>();
    camera.target = std::make_shared<RenderTexture>(4, 3);
    camera.target->Clear(Color::FromHex(kGreen));
    auto& toy = Object::Create("Toy").Add<SkinnedMeshRenderer>();
    toy.mesh = shapes::Toy({}, {}, {});
    // A skinned mesh with no pose set is in the scene, and frames have to pass without a context
    // to draw it.
    Frames(2);
    camera.DrawNow();
    // Drawing without graphics leaves the target as Clear filled it, up to its last pixel.
    EXPECT_EQ(camera.target->Read().At(3, 2).ToHex(), kGreen);
    EXPECT_EQ(Graphics::ReadScreen().height, 200);
}

TEST_F(Undrawn, AnOwnMaterialLeavesTheSharedOnesAlone) {
    auto& one = Object::Create("One").Add<MeshRenderer>();
    const auto kit = std::make_shared<Material>(), ghost = std::make_shared<Material>();
    // The second round gives the renderer another material after it has made its own. What is
    // shown must then come from the new one, and neither shared material may change.
    for (const auto& shared : {kit, ghost}) {
        one.material = shared;
        one.OwnMaterial().color.a = 0.5f;
        EXPECT_EQ(one.ShownMaterial().color.a, 0.5f);
        EXPECT_EQ(shared->color.a, 1);
    }
}

TEST_F(Undrawn, ScenesNameLayersAndPictures) {
    const Object& made = Make(
        R"(<Object name="View" layer="UI"><Camera layers="UI 28" clear="Sky"/><SpriteRenderer sprite="Sprites/Gone" sortingOrder="3"/></Object>)");
    // Names and numbers mix in one list: bit 28 is 0x10000000, and UI is layer 5, which is 0x20.
    EXPECT_EQ(made.Get<Camera>()->layers, 0x10000020u);
    EXPECT_EQ(made.Get<SpriteRenderer>()->sprite, Sprite::Missing());
    ExpectLogged("Sprites/Gone");
}

TEST_F(Undrawn, PointsGoToTheScreenAndBack) {
    Graphics::SetScreenSize(400, 300);
    auto& camera = Object::Create("Camera").Add<Camera>();
    camera.fieldOfView = 90;
    camera.SetPixelRect({200, 0, 200, 200});
    EXPECT_EQ(camera.viewport, (Area{0.5f, 0, 0.5f, 2.0f / 3}));
    camera.Owner().SetPosition({1, 2, 3});
    camera.Owner().SetEuler({0, 180, 0});   // right on the screen is now -x
    // Straight ahead is the middle of the camera's rectangle, (300, 100), and z is the distance
    // along the view.
    EXPECT_TRUE(NearlyEqual(camera.WorldToScreen({1, 2, -7}), {300, 100, 10}));
    // With 90 degrees the view reaches 10 up at a distance of 10. The point is 5 to the right and
    // 5 up, half of that, and half of 100 pixels is 50.
    EXPECT_TRUE(NearlyEqual(camera.WorldToScreen({-4, 7, -7}), {350, 150, 10}));
    for (const bool isOrthographic : {false, true}) {
        camera.isOrthographic = isOrthographic;
        const Vec3 point{-1, 4, -5};
        EXPECT_LT(glm::distance(camera.ScreenToWorld(camera.WorldToScreen(point)), point), 1e-4f);
        const auto ray = camera.ScreenRay(Vec2(camera.WorldToScreen(point)));
        // The length of this cross product is the distance of the point from the ray, given a
        // direction of length 1.
        EXPECT_LT(glm::length(glm::cross(point - ray.origin, ray.direction)), 1e-4f);
    }
}

TEST_F(Undrawn, ASkinFollowsItsBones) {
    Mesh mesh;
    // The box stands on y = 0 and hangs on bone 1 as a whole.
    shapes::Box(mesh, Mat4(1), Vec3(1), {{}, 1});
    auto& body = Object::Create("Body").Add<SkinnedMeshRenderer>();
    body.mesh = shapes::Done(std::move(mesh), true);
    body.pose = {Mat4(1), Placement({5, 0, 0}, AngleAxis(90, kForward), Vec3(1))};
    body.Owner().SetPosition({0, 0, 10});
    const Mesh baked = body.Bake();
    // A quarter turn lays the height of the box, 0 to 1, along -x, and the bone then moves it by
    // 5, so it reaches from x = 4 to 5. The body's own place is not in the baked mesh, only in the
    // world bounds.
    EXPECT_TRUE(NearlyEqual(baked.bounds.low, {4, -0.5f, -0.5f})) << baked.bounds.low.x;
    const Box3 world = body.WorldBounds();
    EXPECT_TRUE(NearlyEqual(world.low, baked.bounds.low + Vec3(0, 0, 10)));
    EXPECT_TRUE(NearlyEqual(world.high, baked.bounds.high + Vec3(0, 0, 10)));
}

TEST_F(Undrawn, ParticlesComeGoAndDieOut) {
    auto& sparks = Object::Create("Sparks").Add<ParticleSystem>();
    // Stopped first, so that Play below starts afresh with the values set in between.
    sparks.Stop();
    sparks.rate = 60, sparks.burst = 5, sparks.maximum = 20, sparks.duration = 1, sparks.lifetime = {0.5f, 0.5f};
    sparks.speed = {2, 2}, sparks.coneAngle = 0, sparks.shapeSize = 0, sparks.size = {0, 0};
    sparks.Play();
    Seconds(0.25);
    EXPECT_NEAR(sparks.WorldBounds().high.z, 0.5f, 0.05f);   // the oldest, from the burst
    Seconds(1);
    // After 1.25 seconds the duration of 1 is over and nothing new comes. Sparks born near its end
    // live half a second more, to about 1.5, so at 1.75 all are gone.
    EXPECT_FALSE(sparks.IsPlaying());
    EXPECT_TRUE(sparks.IsAlive());
    Seconds(0.5);
    EXPECT_FALSE(sparks.IsAlive());

    // Otherwise switching the object on again would start new sparks and hide whether the old ones
    // were dropped.
    sparks.playsOnEnable = false;
    sparks.Play();
    sparks.Owner().SetActive(false);
    sparks.Owner().SetActive(true);
    EXPECT_FALSE(sparks.IsAlive()) << "hidden while it played";
}

}   // namespace
}   // namespace engine
