#pragma once
#include <array>

#include "engine/scene/object.h"
#include "game/core/singleton.h"
#include "game/match/vocabulary.h"

namespace korvanta {

class NorlUIButton;

// Moments that play itself rarely brings, for the developers' keys and menus.
void FillActionMeter(TeamSide side);
void GivePenaltyTo(TeamSide side);
void FoulNearBall(TeamSide victims);   // by the opponent who has the ball, else by the nearest
void KickSpecially(SpecialActionType actionType);

// Pauses a match for a menu of what may happen to either side. In lessons it opens their own menu instead.
class CheatMenu final : public SceneSingleton<CheatMenu> {
public:
    static void Describe(Fields<CheatMenu>& f);
    void OnStart() override;

    void OpenCheatMenu();
    void OnClose();

    // Each closes the menu. 0 is the first team.
    void OnGoalInc(int teamNum);
    void OnGoalDec(int teamNum);
    void OnFillAC(int teamNum);
    void OnPenalty(int teamNum);
    void OnKickOff(int teamNum);
    void OnFreeKick(int teamNum);
    void OnGoalKick(int teamNum);

    Ref<Object> panel;
    Ref<Object> team1Buttons, team2Buttons;   // named after what they do: "GoalInc"
    Ref<Object> trailer, penaltyViews;        // tools that rest until they are asked for

private:
    void SwitchTrailer() { Switch(*trailer); }
    void SwitchPenaltyViews() { Switch(*penaltyViews); }
    void Switch(Object& tool);
};

// For films of the game: hides all but the pitch, and kicks on command. It waits until somebody switches its object on; then
// the other keys for developers rest.
class TrailerCheatsManager final : public Component {
public:
    static void Describe(Fields<TrailerCheatsManager>&) {}
    void OnEnable() override { isOn = true; }
    void OnStart() override { Owner().SetActive(false); }
    void OnFrame() override;
    void OnDisable() override { isOn = false; }
    void ToggleCanvases();

    static inline bool isOn = false;

private:
    bool canvasOn = true;
};

// Both views of a penalty, at the keys A and S.
class CameraPenaltyCheats final : public Component {
public:
    static void Describe(Fields<CameraPenaltyCheats>&) {}
    void OnStart() override;
    void OnFrame() override;
};

}   // namespace korvanta
