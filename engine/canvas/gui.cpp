#include "engine/canvas/gui.h"

#include "engine/canvas/gui_tools.h"
#include "engine/render/draw_list.h"
#include "engine/render/graphics.h"
#include "engine/render/painter.h"
#include "engine/scene/world.h"

namespace engine {

namespace {

// Kept until the next frame, since a picture of this one may be taken any time.
struct Drawn {
    int depth;
    Area area;
    std::array<std::uint8_t, 4> color;
    std::shared_ptr<Texture> texture;
};

std::vector<Drawn>& DrawnThings() {
    static auto* const things = new std::vector<Drawn>;
    return *things;
}

void Paint(Painter& painter) {
    if (DrawnThings().empty() && !GuiTools::AreOpen()) return;
    const Vec2 size = Gui::ScreenSize();
    Mat4 fromPixels(1);
    fromPixels[0][0] = 2 / size.x, fromPixels[3][0] = -1;
    fromPixels[1][1] = -2 / size.y, fromPixels[3][1] = 1;
    painter.Begin(fromPixels);
    static constexpr std::array<std::uint16_t, 6> kIndices{0, 1, 2, 0, 2, 3};
    for (const Drawn& one : DrawnThings()) {
        const auto corner = [&one](float x, float y) {
            return PaintVertex{
                .position = {one.area.x + x * one.area.width, one.area.y + y * one.area.height, 0}, .uv = {x, 1 - y}, .color = one.color};
        };
        const std::array corners{corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0)};
        painter.Triangles(corners, kIndices, Mat4(1), one.texture);
    }
    GuiTools::Paint(painter);
    painter.End();
}

}   // namespace

Vec2 Gui::ScreenSize() { return Graphics::ScreenSize(); }

void Gui::DrawTexture(const Area& area, const std::shared_ptr<Texture>& texture) {
    auto& things = DrawnThings();
    const auto place = std::upper_bound(things.begin(), things.end(), depth, [](int own, const Drawn& other) { return own > other.depth; });
    things.insert(place, {depth, area, ToBytes(color), texture});
}

void Gui::OpenTools() { GuiTools::Open(); }
bool Gui::TakesPointer() { return GuiTools::TakePointer(); }
bool Gui::TakesKeys() { return GuiTools::TakeKeys(); }

void Gui::Run() {
    SetScreenOverlay(Paint);
    DrawnThings().clear();
    GuiTools::Close();
    World::RunGui([] {
        color = {1, 1, 1, 1};
        depth = 0;
    });
    GuiTools::Finish();
}

}   // namespace engine
