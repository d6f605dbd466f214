#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/graph/graph_owner.h"
#include "game/core/singleton.h"
#include "game/match/vocabulary.h"
#include "game/match/world/goal.h"

namespace korvanta {

class PlayerLogic;
class Team;

enum class DebugUIState {
    Default = 0,
    ShowActions = 1,
    ShowPlayers = 2,
    ShowPlayersStats = 3,
    ShowPenaltyButtons = 4,
    EditPlayerStats = 5
};

// Over a match, at the key C: how it stands, what each player does and why, and buttons that call up set pieces. In pixels.
class DebugUI final : public SceneSingleton<DebugUI> {
public:
    static void Describe(Fields<DebugUI>&) {}
    static constexpr auto frameOrder = FrameOrder::Hud;
    void OnFrame() override;
    void OnGui() override;

    // Lines that others keep here
    int AddDebugString(std::string str);
    void UpdateString(int idx, std::string str);

    void ChangePlayerStateState(PlayerLogic& player);   // selects him; once more, nobody
    DebugUIState State() const { return state; }
    static void AimAt(int button, GoalCol& col, GoalRow& row);   // 1 to 9, as on the pad

private:
    static constexpr float butW = 120, butH = 24, butSep = 2;

    void Watch();
    void ShowHeader();
    void ShowSetPieces();
    void ShowAimingPad();
    void ShowPlayers(const Team& team);
    void ShowMarkers();
    void ShowStats();
    void Turn(DebugUIState page) { state = state == page ? DebugUIState::Default : page; }

    std::vector<std::string> externalDebugStringList;
    DebugUIState state = DebugUIState::Default;
    Ref<PlayerLogic> playerStat;
    bool showUI = false;
    float force = 0.5f, magnus = 0;

    // Why everybody does what he does: the last decision of his tree that was one.
    std::unordered_map<const PlayerLogic*, engine::GraphReason> reasons;
};

}   // namespace korvanta
