/*
 * Brings about match moments on demand and runs the menu that offers them. Free functions such as
 * FoulNearBall pick the players concerned and hand them to the match code. CheatMenu ties its
 * buttons to such deeds, stops the clock when its panel opens and starts it again on closing. Two
 * tools read keys by themselves: TrailerCheatsManager hides the canvases and fires special kicks,
 * and CameraPenaltyCheats changes the penalty view.
 */
#include "game/tools/cheats/match_cheats.h"

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/input/input.h"
#include "engine/scene/value_types.h"
#include "game/core/cheats.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/player_ui.h"
#include "game/match/players/special_actions_master_list.h"
#include "game/match/players/teams/special_kick_manager.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_action_manager.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/game_camera.h"
#include "game/tools/cheats/cheats_time_screens.h"
#include "game/ui/norl_ui_canvas.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

using Helper = PlayerLogicHelper;

static Team& Side(TeamSide side) { return *TeamManager::Instance()->GetTeam(side); }
// 0 means the first side; any other number counts as the second.
static TeamSide SideOf(int teamNum) { return teamNum == 0 ? TeamSide::Team1 : TeamSide::Team2; }

// --- moments ---

void FillActionMeter(TeamSide side) {
    if (auto* meter = Side(side).GetTeamActionManager()) meter->AddPoints(1);
}

void GivePenaltyTo(TeamSide side) {
    // Shooter and culprit are drawn at random from opposite sides.
    PlayerLogic *shooter = Helper::GetRandomPlayer(Side(side)), *guilty = Helper::GetRandomPlayer(Side(OtherSide(side)));
    MatchManager::Instance()->SetPenaltyForTeam(FoulSentence::FoulNoCard, shooter, guilty);
}

// The victim is chosen by nearness to the ball, so a loose ball will do. If Team1 are the victims
// and a Team1 player has the ball, he can't be guilty, and the Team2 player nearest to the victim
// takes the blame. If either player can't be found, no foul is given.
void FoulNearBall(TeamSide victims) {
    PlayerLogic *victim = Helper::GetClosestPlayerToBall(Side(victims)), *guilty = Ball::Instance()->GetBallPlayerOwner();
    // Nobody fouls his own side.
    if (victim && (!guilty || guilty->GetTeamSide() == victims)) guilty = Helper::GetClosestPlayerToPlayerOtherTeam(*victim);
    if (victim && guilty) MatchManager::Instance()->SetFoul(FoulSentence::FoulYellowCard, *victim, *guilty);
}

void KickSpecially(SpecialActionType actionType) {
    PlayerLogic* shooter = Ball::Instance()->GetBallPlayerOwner();
    const auto action = SpecialActionsMasterList::Find(actionType);
    // Checked before anything is changed, so a refused kick leaves the action meter as it was.
    if (!shooter || !action || !MatchManager::Instance()->IsCurrentStatePlaying()) return;
    // Column and row are drawn anew for each kick, in the goal of the side that the shooter plays
    // against.
    const Vec3 target = GoalInfo::GetGoalSection(shooter->GetOpposingTeamSide(), static_cast<GoalCol>(Random::Range(1, 4)),
                                                 static_cast<GoalRow>(Random::Range(0, 4)));
    if (auto* meter = shooter->GetTeam()->GetTeamActionManager()) meter->Reset();
    SpecialKickManager::Instance()->Enter(*shooter, *action);
    shooter->StartAction_SpecialAction_KickToGoal(*action, target, 0.3f, true);
}

// --- the menu ---

void CheatMenu::Describe(Fields<CheatMenu>& f) {
    f("panel", &CheatMenu::panel).Required();
    f("team1Buttons", &CheatMenu::team1Buttons).Required(), f("team2Buttons", &CheatMenu::team2Buttons).Required();
    f.Operation("OpenCheatMenu", &CheatMenu::OpenCheatMenu);
    f.Operation("OnClose", &CheatMenu::OnClose);
    f("trailer", &CheatMenu::trailer).Required(), f("penaltyViews", &CheatMenu::penaltyViews).Required();
    f.Operation("SwitchTrailer", &CheatMenu::SwitchTrailer);
    f.Operation("SwitchPenaltyViews", &CheatMenu::SwitchPenaltyViews);
}

void CheatMenu::OnStart() {
    using T = CheatMenu;
    // The names must match the child objects under team1Buttons and team2Buttons. GoalInc under
    // team2Buttons calls OnGoalInc(1). A name without a child is passed over, so a renamed button
    // simply gets no listener.
    constexpr std::pair<const char*, void (T::*)(int)> kDeeds[] = {
        {"GoalInc", &T::OnGoalInc}, {"GoalDec", &T::OnGoalDec},   {"FillAC", &T::OnFillAC},    {"Penalty", &T::OnPenalty},
        {"KickOff", &T::OnKickOff}, {"FreeKick", &T::OnFreeKick}, {"GoalKick", &T::OnGoalKick}};
    // Each listener keeps its own copies of the method pointer and the team number, because it is
    // called after this loop and its table are gone.
    for (const int teamNum : {0, 1})
        for (const auto& [name, deed] : kDeeds)
            if (const Object* button = (teamNum == 0 ? team1Buttons : team2Buttons)->Child(name))
                button->Get<NorlUIButton>()->SetListener({this, [this, does = deed, teamNum] { (this->*does)(teamNum); }});
    panel->SetActive(false);
}

void CheatMenu::OpenCheatMenu() {
    if (!Cheats::IsCheatsOn()) return;
    const MatchModeType mode = StartMatchInfo::gameModeType;
    // Lessons get their own screen, and the clock is left alone on this path.
    if (mode == MatchModeType::TutorialAction || mode == MatchModeType::TutorialFinalMatch) {
        NorlUIManager::Instance()->ActivateGUI({.name = CheatsTutorialScreen::GUIName});
        return;
    }
    // The match stands still until OnClose. Hiding the panel without it would leave the scale at
    // 0.
    Clock::SetScale(0);
    panel->SetActive(true);
}

void CheatMenu::OnClose() {
    Clock::SetScale(1);
    panel->SetActive(false);
}

// The same button switches a tool on and off. The menu closes afterwards, so the tool works with
// the clock running.
void CheatMenu::Switch(Object& tool) {
    tool.SetActive(!tool.IsActiveSelf());
    OnClose();
}

void CheatMenu::OnGoalInc(int teamNum) {
    // The scorer is a random player of the side that gets the goal.
    MatchManager::Instance()->SetGoalForTeam(SideOf(teamNum), Helper::GetRandomPlayer(Side(SideOf(teamNum))));
    OnClose();
}

void CheatMenu::OnGoalDec(int teamNum) {
    // Taking a goal back goes to the scoreboard, whereas OnGoalInc goes through MatchManager and
    // names a scorer.
    Tell(&Scoreboard::DebugScoreDec, SideOf(teamNum));
    OnClose();
}

void CheatMenu::OnFillAC(int teamNum) {
    FillActionMeter(SideOf(teamNum));
    OnClose();
}

void CheatMenu::OnPenalty(int teamNum) {
    GivePenaltyTo(SideOf(teamNum));
    OnClose();
}

void CheatMenu::OnKickOff(int teamNum) {
    MatchManager::Instance()->ResetToKickOff(SideOf(teamNum));
    OnClose();
}

void CheatMenu::OnFreeKick(int teamNum) {
    // teamNum is the side that was fouled, not the side that fouls.
    FoulNearBall(SideOf(teamNum));
    OnClose();
}

void CheatMenu::OnGoalKick(int teamNum) {
    MatchManager::Instance()->SetGoalKick(SideOf(teamNum));
    OnClose();
}

// --- films ---

void TrailerCheatsManager::OnFrame() {
    // Each hit returns, so one key acts per frame: Q goes before R, and R before the digits.
    if (Cheats::KeyDown(Key::Q)) return ToggleCanvases();
    if (Cheats::KeyDown(Key::R)) return MatchManager::Instance()->ResetToKickOff(TeamSide::Team1);
    using enum SpecialActionType;
    constexpr std::pair<Key, SpecialActionType> kKicks[] = {{Key::Digit1, FireShoot},   {Key::Digit2, Tornado},
                                                            {Key::Digit3, Thunder},     {Key::Digit4, IceShoot},
                                                            {Key::Digit5, PoisonShoot}, {Key::Digit6, KillerShoot}};
    for (const auto& [key, kick] : kKicks)
        if (Cheats::KeyDown(key)) return KickSpecially(kick);
}

// What is shown of the players goes, too.
void TrailerCheatsManager::ToggleCanvases() {
    // This one flag decides for all canvases, whatever state each was in: the second call shows
    // them all. InGameMenu::ReturnToMainMenu lifts the veil from the canvases too.
    canvasOn = !canvasOn;
    for (const auto& canvas : NorlUIManager::Instance()->Canvases()) canvas->Owner().isVeiled = !canvasOn;
    for (const TeamSide side : {TeamSide::Team1, TeamSide::Team2})
        Side(side).ForAll([this](PlayerLogic& player) {
            // A player may have no marks to hide.
            if (auto* marks = player.UI()) marks->Veil(!canvasOn);
        });
}

// --- penalties ---

static void LookFrom(GameCameraMode mode) { Tell(&GameCamera::SwitchTo, mode, false, int{GameCamera::ActivePriority}); }

// Gives a penalty view from the start, before a key is pressed.
void CameraPenaltyCheats::OnStart() { LookFrom(GameCameraMode::PenaltyTeam1); }

void CameraPenaltyCheats::OnFrame() {
    if (Cheats::KeyDown(Key::A)) LookFrom(GameCameraMode::PenaltyTeam1);
    else if (Cheats::KeyDown(Key::S)) LookFrom(GameCameraMode::PenaltyTeam2);
}

}   // namespace korvanta
