#pragma once
#include "game/ui/norl_ui_screen.h"

namespace korvanta {

// Covers everything while the game waits for the server.
class ProcessingScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUI_NAME = "ProcessingScreen";
    static void Show();
    static void Hide();
};

}   // namespace korvanta
