/*
 * Keeps the size of the screen and the texture that stands for it, opens and closes the graphics
 * context, and copies the finished frame into a window. Both ways of opening set the size before
 * they turn to the context. Reading and presenting go through Screen(), which brings the texture
 * to the current size first.
 */
#include "engine/render/graphics.h"

#include "engine/render/drawing.h"
#include "engine/render/gl/context.h"
#include "engine/render/gl/device.h"
#include "engine/render/texture.h"

namespace engine {

static Vec2 screenSize{750, 1334};
static bool screenDrawn = true;

// Everything is drawn into a texture of our own, with or without a window: so it can be read at any time.
RenderTexture& Graphics::Screen() {
    // Made at the first call and never deleted, so the reference stays good until the program
    // ends.
    static auto* const screen = new RenderTexture(static_cast<int>(screenSize.x), static_cast<int>(screenSize.y));
    screen->Resize(static_cast<int>(screenSize.x), static_cast<int>(screenSize.y));
    return *screen;
}

bool Graphics::OpenOffscreen(int width, int height, std::string& problem) {
    SetScreenSize(width, height);
    return gl::OpenOffscreenContext(problem);
}

bool Graphics::OpenForWindow(void* (*)(const char*), int width, int height, std::string& problem) {
    SetScreenSize(width, height);
    return gl::AdoptContext(problem);
}

bool Graphics::IsOpen() { return gl::ContextNumber() != 0; }
void Graphics::Close() { gl::CloseContext(); }

Vec2 Graphics::ScreenSize() { return screenSize; }
// At least one pixel each way, so that a size of 0 never reaches the texture.
void Graphics::SetScreenSize(int width, int height) { screenSize = {std::max(1, width), std::max(1, height)}; }
Picture Graphics::ReadScreen() {
    // While the screen is switched off its texture may be out of date, so one frame is drawn with
    // the flag raised, and the flag is put back afterwards.
    if (!screenDrawn) {
        screenDrawn = true;
        DrawFrame();
        screenDrawn = false;
    }
    return Screen().Read();
}
void Graphics::SetScreenDrawn(bool on) { screenDrawn = on; }
bool Graphics::IsScreenDrawn() { return screenDrawn; }
std::string Graphics::Description() { return IsOpen() ? gl::DescribeContext() : "no graphics"; }

bool Graphics::DrawsInSoftware() {
    const std::string driver = Description();
    return driver.find("llvmpipe") != driver.npos || driver.find("softpipe") != driver.npos;
}

void Graphics::Present(int windowWidth, int windowHeight, const Area& view) {
    if (!IsOpen()) return;
    // OpenGL counts rows from the bottom: in a window 1000 high, a Top() of 900 puts the lower
    // edge at 100.
    const gl::Pixels area{RoundToInt(view.x), windowHeight - RoundToInt(view.Top()), RoundToInt(view.width), RoundToInt(view.height)};
    gl::DrawInto(0, {0, 0, windowWidth, windowHeight});
    gl::ClearColor(Color::FromHex(0x2B1A48));
    gl::Copy(Screen().Framebuffer(), {0, 0, Screen().Width(), Screen().Height()}, 0, area);
}

}   // namespace engine
