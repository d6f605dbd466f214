#pragma once
#include "engine/canvas/scroll_view.h"
#include "game/squad/development/filters_screen.h"
#include "game/squad/lineup/line_up_manager.h"
#include "game/squad/lineup/player_portrait_menu.h"

namespace korvanta {

// The squad's own line-up, and below it everybody else. What changes here is saved at once. A reserve player comes in by
// his menu: then he waits beside the pitch for the one who makes room.
class LineUpAndReserveManager final : public LineUpManager {
public:
    static void Describe(Fields<LineUpAndReserveManager>& f);

    void Init() override;
    void OnClose();
    bool StepBack() override;
    bool IsOnReplaceMode() const { return static_cast<bool>(reservePortraitToReplace); }

    void OnDragBegin(PointerEvent& event) override;

    Ref<Object> replaceArea, reserveArea;   // one of them is seen
    Ref<Object> reservePanel;               // holds the reserve players
    Ref<Object> replacePivotPoint;          // where the one waits who shall come in
    Ref<NorlUIMeshText> reserveCount;
    Ref<NorlUIMeshText> noReserve;   // said when nobody is there
    Ref<PlayerPortraitMenu> playerPortraitMenu;
    Ref<FilterButtons> filters;   // of the reserve

protected:
    AlignmentType GetAlignmentType() const override;
    std::vector<std::string> GetTeamPlayers() const override;
    bool IsCaptain(const std::string& playerId) const override;
    void LoadPortraits() override;
    void OnLineUpPortraitClick(Portrait& portrait) override;
    void Dropped() override;
    bool CheckCaptainPortrait(Portrait& portrait) override;
    void UpdateTeamData() override;
    const Object* PointOf(const Portrait& portrait) const override;
    bool IgnorePortrait(const Portrait& portrait) const override;

private:
    void OnReservePortraitClick(Portrait& portrait);
    void OnReplaceClick(Portrait& reserve);
    void CancelReplace();
    void EndReplace();
    void ReplaceLineUpPlayerWithReservePlayer(Portrait& lineUpPortrait);
    void ToReserve(Portrait& portrait);
    void ShowReserve();   // whom the filters let through

    Ref<Portrait> reservePortraitToReplace;
    int reservePortraitToReplacePreviousIndex = 0;   // in the panel
};

}   // namespace korvanta
