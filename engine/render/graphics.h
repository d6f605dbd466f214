#pragma once
#include <memory>
#include <string>

#include "engine/render/picture.h"

namespace engine {

class RenderTexture;

// The graphics context and the screen that the frame is drawn to. Without one (tests, undrawn runs) textures
// and meshes live on in memory and nothing is drawn.
class Graphics {
public:
    // Offscreen needs no display. False with a reason the player can read.
    static bool OpenOffscreen(int width, int height, std::string& problem);
    static bool OpenForWindow(void* (*load)(const char*), int width, int height, std::string& problem);   // its context is current
    static bool IsOpen();
    static void Close();

    static Vec2 ScreenSize();   // pixels
    static void SetScreenSize(int width, int height);
    static RenderTexture& Screen();   // what cameras without a target draw into
    static Picture ReadScreen();      // the frame drawn last
    // Off: the screen is drawn only when it is read, as things stand then. Offscreen runs take few pictures.
    static void SetScreenDrawn(bool on);
    static bool IsScreenDrawn();
    // Copies the frame into the window's own buffer, on plum. The view counts from the top left.
    static void Present(int windowWidth, int windowHeight, const Area& view);
    static std::string Description();   // driver, for bug reports
    static bool DrawsInSoftware();      // there is no graphics card: each sample costs processor time
};

}   // namespace engine
