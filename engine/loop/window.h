#pragma once
#include <memory>
#include <string>

namespace engine {

// The game's window. The picture keeps a phone's proportions and stands in the middle.
class Window {
public:
    static std::unique_ptr<Window> Open(const std::string& title, int width, int height, std::string& problem);
    ~Window();

    // For what keeps the game from starting: whoever clicked on it sees no terminal.
    static void ShowProblem(const std::string& title, const std::string& problem);

    bool TakeEvents();   // feeds input, tells of focus and pause; false when the player closes the window
    void Show();
    float RefreshRate() const;   // of the screen that it is on; 0 when nobody knows
    bool IsMinimized() const { return minimized; }
    bool HasFocus() const;

private:
    Window() = default;
    void Fit();
    void OpenPads();
    struct Parts;
    std::unique_ptr<Parts> parts;
    bool minimized = false;
};

}   // namespace engine
