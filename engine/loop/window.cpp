#include "engine/loop/window.h"

#include <SDL.h>

#include <csignal>
#include <cstdlib>
#include <map>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/input/input.h"
#include "engine/render/graphics.h"
#include "engine/scene/resources.h"
#include "engine/scene/world.h"

namespace engine {

struct Window::Parts {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    std::map<SDL_JoystickID, SDL_GameController*> pads;
    Area view;           // of the picture in the window, in drawable pixels from the top left
    float density = 1;   // drawable pixels to one of the window's
};

namespace {

constexpr float kNarrowest = 9.0f / 21, kWidest = 9.0f / 16;

Key NamedKey(SDL_Keycode code) {
    if (code >= SDLK_a && code <= SDLK_z) return static_cast<Key>(static_cast<int>(Key::A) + (code - SDLK_a));
    if (code >= SDLK_0 && code <= SDLK_9) return static_cast<Key>(static_cast<int>(Key::Digit0) + (code - SDLK_0));
    if (code >= SDLK_F1 && code <= SDLK_F12) return static_cast<Key>(static_cast<int>(Key::F1) + (code - SDLK_F1));
    switch (code) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK: return Key::Escape;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return Key::Enter;
        case SDLK_SPACE: return Key::Space;
        case SDLK_TAB: return Key::Tab;
        case SDLK_BACKSPACE: return Key::Backspace;
        case SDLK_DELETE: return Key::Delete;
        case SDLK_LEFT: return Key::Left;
        case SDLK_RIGHT: return Key::Right;
        case SDLK_UP: return Key::Up;
        case SDLK_DOWN: return Key::Down;
        case SDLK_HOME: return Key::Home;
        case SDLK_END: return Key::End;
        case SDLK_LSHIFT: return Key::LeftShift;
        case SDLK_RSHIFT: return Key::RightShift;
        case SDLK_LCTRL: return Key::LeftControl;
        case SDLK_RCTRL: return Key::RightControl;
        case SDLK_LALT: return Key::LeftAlt;
        default: return Key::None;
    }
}

// By what stands on it; where no key of the layout writes a letter (Russian, Greek), by the place of that letter.
Key KeyOf(const SDL_Keysym& pressed) {
    const Key named = NamedKey(pressed.sym);
    if (named != Key::None) return named;
    const auto place = pressed.scancode;
    SDL_Keycode latin = SDLK_UNKNOWN;
    if (place >= SDL_SCANCODE_A && place <= SDL_SCANCODE_Z) latin = SDLK_a + (place - SDL_SCANCODE_A);
    else if (place >= SDL_SCANCODE_1 && place <= SDL_SCANCODE_9) latin = SDLK_1 + (place - SDL_SCANCODE_1);
    else if (place == SDL_SCANCODE_0) latin = SDLK_0;
    return latin != SDLK_UNKNOWN && SDL_GetScancodeFromKey(latin) == SDL_SCANCODE_UNKNOWN ? NamedKey(latin) : Key::None;
}

// -1 for the buttons at the thumb.
int ButtonOf(int button) { return button == SDL_BUTTON_LEFT ? 0 : button == SDL_BUTTON_RIGHT ? 1 : button == SDL_BUTTON_MIDDLE ? 2 : -1; }

// Small machines have old desktop graphics, and OpenGL ES as good as anybody's.
bool OpenWindow(const std::string& title, int width, int height, SDL_Window*& window, SDL_GLContext& context) {
    for (const bool embedded : {false, true}) {
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, embedded ? SDL_GL_CONTEXT_PROFILE_ES : SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, embedded ? 0 : 3);
        window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                  SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        context = window ? SDL_GL_CreateContext(window) : nullptr;
        if (context) return true;
        if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
    }
    return false;
}

volatile std::sig_atomic_t hangUps = 0;   // the terminal that the game was started from has closed

}   // namespace

void Window::ShowProblem(const std::string& title, const std::string& problem) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), problem.c_str(), nullptr);
}

std::unique_ptr<Window> Window::Open(const std::string& title, int width, int height, std::string& problem) {
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");   // a finger is a finger
    if (height > width)
        SDL_SetHint(SDL_HINT_ORIENTATIONS, "Portrait PortraitUpsideDown");   // where devices turn, a tall picture stays tall
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");           // the desktop keeps its own effects
    const bool hasVideo = SDL_Init(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER) == 0;
    // Without a display SDL falls back to drivers that nobody can see.
    const std::string driver = hasVideo ? SDL_GetCurrentVideoDriver() : "";
    if (!hasVideo || (!std::getenv("SDL_VIDEODRIVER") && (driver == "dummy" || driver == "offscreen" || driver == "evdev"))) {
        problem = "Korvanta needs a display, and there is none.";
        return nullptr;
    }
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);   // the picture is drawn elsewhere and copied

    // As tall as the desktop allows.
    SDL_Rect desktop{0, 0, width, height};
    SDL_GetDisplayUsableBounds(0, &desktop);
    const float fit = std::min(1.0f, 0.92f * static_cast<float>(desktop.h) / static_cast<float>(height));
    auto window = std::unique_ptr<Window>(new Window);
    window->parts = std::make_unique<Parts>();
    auto& parts = *window->parts;
    if (!OpenWindow(title, ToInt(static_cast<float>(width) * fit), ToInt(static_cast<float>(height) * fit), parts.window, parts.context)) {
        problem = std::string("Korvanta needs OpenGL 3.3 or OpenGL ES 3.0: ") + SDL_GetError();
        return nullptr;
    }
    SDL_GL_SetSwapInterval(1);
    if (!Graphics::OpenForWindow(SDL_GL_GetProcAddress, width, height, problem)) return nullptr;
    window->Fit();
    window->OpenPads();
    std::signal(SIGHUP, [](int) { hangUps = 1; });
    if (auto icon = Picture::Read(Resources::Root() / "Look/window.png")) {
        SDL_Surface* surface =
            SDL_CreateRGBSurfaceWithFormatFrom(icon->pixels.data(), icon->width, icon->height, 32, icon->width * 4, SDL_PIXELFORMAT_RGBA32);
        SDL_SetWindowIcon(parts.window, surface);
        SDL_FreeSurface(surface);
    }
    return window;
}

Window::~Window() {
    if (parts) {
        for (auto& [id, pad] : parts->pads) SDL_GameControllerClose(pad);
        if (parts->context) {
            Graphics::Close();
            SDL_GL_DeleteContext(parts->context);
        }
        if (parts->window) SDL_DestroyWindow(parts->window);
    }
    SDL_Quit();
}

void Window::Fit() {
    int width = 0, height = 0, windowWidth = 0, windowHeight = 0;
    SDL_GL_GetDrawableSize(parts->window, &width, &height);
    SDL_GetWindowSize(parts->window, &windowWidth, &windowHeight);
    if (width <= 0 || height <= 0 || windowWidth <= 0) return;
    parts->density = static_cast<float>(width) / static_cast<float>(windowWidth);
    const float w = static_cast<float>(width), h = static_cast<float>(height);
    const float shape = Clamp(w / h, kNarrowest, kWidest);
    const float viewWidth = std::floor(std::min(w, h * shape)), viewHeight = std::floor(std::min(h, w / shape));
    parts->view = {std::floor((w - viewWidth) / 2), std::floor((h - viewHeight) / 2), viewWidth, viewHeight};
    Graphics::SetScreenSize(ToInt(viewWidth), ToInt(viewHeight));
}

void Window::OpenPads() {
    for (int i = 0; i < SDL_NumJoysticks(); ++i) {
        const SDL_JoystickID id = SDL_JoystickGetDeviceInstanceID(i);
        SDL_GameController* pad = SDL_IsGameController(i) && !parts->pads.contains(id) ? SDL_GameControllerOpen(i) : nullptr;
        if (pad) parts->pads[id] = pad;
    }
}

bool Window::TakeEvents() {
    using Kind = Input::Signal::Kind;
    const auto place = [this](float x, float y) {   // from the window's units to the picture's pixels
        return Vec2(x * parts->density - parts->view.x, parts->view.height - (y * parts->density - parts->view.y));
    };
    const auto padIndex = [this](SDL_JoystickID id) { return static_cast<int>(std::distance(parts->pads.begin(), parts->pads.find(id))); };
    // An input method keeps the letters that it gathers: it may have them only where text is meant.
    if (Input::IsTextExpected() != (SDL_IsTextInputActive() == SDL_TRUE))
        Input::IsTextExpected() ? SDL_StartTextInput() : SDL_StopTextInput();
    if (hangUps) return false;
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
            case SDL_QUIT: return false;
            case SDL_MOUSEMOTION:
                Input::Feed(
                    {.kind = Kind::PointerMove, .position = place(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y))});
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                if (ButtonOf(event.button.button) < 0) break;
                Input::Feed({.kind = Kind::PointerButton,
                             .code = ButtonOf(event.button.button),
                             .down = event.type == SDL_MOUSEBUTTONDOWN,
                             .position = place(static_cast<float>(event.button.x), static_cast<float>(event.button.y))});
                break;
            case SDL_MOUSEWHEEL: Input::Feed({.kind = Kind::Wheel, .value = event.wheel.preciseY}); break;
            case SDL_FINGERDOWN:
            case SDL_FINGERMOTION:
            case SDL_FINGERUP: {
                int width = 0, height = 0;
                SDL_GetWindowSize(parts->window, &width, &height);
                Input::Feed({.kind = Kind::Touch,
                             .code = static_cast<int>(event.tfinger.fingerId),
                             .down = event.type != SDL_FINGERUP,
                             .position = place(event.tfinger.x * static_cast<float>(width), event.tfinger.y * static_cast<float>(height)),
                             .value = event.tfinger.pressure});
                break;
            }
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                if (const Key key = KeyOf(event.key.keysym); key != Key::None)
                    Input::Feed({.kind = Kind::Key, .code = static_cast<int>(key), .down = event.type == SDL_KEYDOWN});
                break;
            case SDL_TEXTINPUT: Input::Feed({.kind = Kind::Text, .text = event.text.text}); break;
            case SDL_CONTROLLERDEVICEADDED: OpenPads(); break;
            case SDL_CONTROLLERDEVICEREMOVED:
                if (!parts->pads.contains(event.cdevice.which)) break;
                Input::Feed({.kind = Kind::PadGone, .pad = padIndex(event.cdevice.which)});
                SDL_GameControllerClose(parts->pads.extract(event.cdevice.which).mapped());
                break;
            case SDL_CONTROLLERBUTTONDOWN:
            case SDL_CONTROLLERBUTTONUP:
                Input::Feed({.kind = Kind::PadButton,
                             .code = event.cbutton.button,
                             .down = event.type == SDL_CONTROLLERBUTTONDOWN,
                             .pad = padIndex(event.cbutton.which)});
                break;
            case SDL_CONTROLLERAXISMOTION:
                Input::Feed({.kind = Kind::PadAxis,
                             .code = event.caxis.axis,
                             .value = Clamp(static_cast<float>(event.caxis.value) / 32767, -1, 1),
                             .pad = padIndex(event.caxis.which)});
                break;
            case SDL_WINDOWEVENT:
                switch (event.window.event) {
                    case SDL_WINDOWEVENT_SIZE_CHANGED: Fit(); break;
                    case SDL_WINDOWEVENT_FOCUS_LOST:
                        Input::Feed({.kind = Kind::LoseAll});
                        World::RunAppFocus(false);
                        break;
                    case SDL_WINDOWEVENT_FOCUS_GAINED: World::RunAppFocus(true); break;
                    case SDL_WINDOWEVENT_MINIMIZED:
                        minimized = true;
                        World::RunAppPause(true);
                        break;
                    case SDL_WINDOWEVENT_RESTORED:
                        if (std::exchange(minimized, false)) World::RunAppPause(false);
                        break;
                    default: break;
                }
                break;
            default: break;
        }
    }
    return true;
}

float Window::RefreshRate() const {
    SDL_DisplayMode mode;
    const int screen = SDL_GetWindowDisplayIndex(parts->window);
    return screen >= 0 && SDL_GetCurrentDisplayMode(screen, &mode) == 0 ? static_cast<float>(mode.refresh_rate) : 0;
}

bool Window::HasFocus() const { return (SDL_GetWindowFlags(parts->window) & SDL_WINDOW_INPUT_FOCUS) != 0; }

void Window::Show() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(parts->window, &width, &height);
    Graphics::Present(width, height, parts->view);
    SDL_GL_SwapWindow(parts->window);
}

}   // namespace engine
