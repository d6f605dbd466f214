#pragma once
#include "game/core/singleton.h"

namespace korvanta {

// What lies over a replay: its label, and for who wants it an editor with cameras and speeds.
class ReplayUI final : public SceneSingleton<ReplayUI> {
public:
    static void Describe(Fields<ReplayUI>& f);

    enum class ReplayUIMode { Basic = 0, Controls = 1 };
    ReplayUIMode GetReplayUIMode() const { return replayUIMode; }
    void HideAll();
    void ShowBasic();
    void ShowControls();

private:
    ReplayUIMode replayUIMode = ReplayUIMode::Basic;
};

}   // namespace korvanta
