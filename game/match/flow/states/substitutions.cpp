/*
 * Runs the steps of a match graph that stop play and change the line-up after an injury, an order
 * from the pause or a red card. The steps hand each other the affected player, the side that goes
 * on and the notice through the blackboard, while the wanted line-up lies in the static lists of
 * StartMatchInfo. A computer's injured player is replaced in the performing step; a human's team
 * waits there for the dialog and the line-up screen, and its changes are made in the completing
 * step. Changes are handed to the SubstitutionArea first and shown afterwards.
 */
#include <algorithm>

#include "engine/graph/blackboard.h"
#include "game/core/events/tutorial_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/flow/states/states.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/hud/substitution_area.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/game_camera.h"
#include "game/ui/flow/camera_fader.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

// What changes who is on the pitch: injuries, changes that the human has ordered, and red cards.
namespace korvanta {

namespace {

using Ids = SMBlackBoardIds;

class SubstitutionState : public KrvActionTask {
public:
    MatchStateType GetStateType() const override { return MatchStateType::Substitution; }

protected:
    // Stored as a plain int: readers such as VirtualButtons::FindDuty fetch it with GetInt and
    // compare it with a side cast in the same way.
    void SetNextSide(TeamSide side) { Board().Set(Ids::teamSideInt, static_cast<int>(side)); }
    // May be null, so each step that uses it checks first.
    PlayerLogic* Target() const { return Board().GetRef<PlayerLogic>(Ids::targetPlayer); }

    static void StopPlayers() {
        for (Team* team : {TeamManager::Instance()->GetTeam1(), TeamManager::Instance()->GetTeam2()})
            if (team) team->StopAll();
    }
    // As the human has chosen in the pause. He may have changed his mind there: told is who really comes and goes.
    static void ChangeLineUp(Team& team) {
        // Has to come before SubstitutePlayers, which takes the very lists that this corrects.
        KeepSentOff(team);
        std::vector<std::string> go = WhoPlays(team);
        team.SubstitutePlayers(StartMatchInfo::playersSubstitution, StartMatchInfo::alternatePlayersSubstitution,
                               StartMatchInfo::goalKeeperSubstitution);
        // The injury path comes through here too. An order still pending is met by this same
        // change, so it is dropped rather than carried out again at the next stop.
        MatchManager::Instance()->mustDoSubstitution = false;
        std::vector<std::string> come = WhoPlays(team);
        // Whoever is in both lists has stayed, and is struck from both at once. With A, B, C
        // before and A, D, C after, come keeps D and go keeps B.
        std::erase_if(come, [&go](const std::string& id) { return std::erase(go, id) > 0; });
        std::vector<SubstitutionData> changes;
        // Pairs are formed by position, the one who comes first and the one who goes second. The
        // shorter list sets the number, so a difference in length cannot read past an end.
        for (std::size_t i = 0; i < std::min(come.size(), go.size()); ++i) changes.push_back({come[i], go[i]});
        Tell(&SubstitutionArea::SetSubstitutions, team.GetTeamSide(), changes);
    }
    // Whom nobody else has replaced, hurt as he is. Later changes of the human's begin from this line-up.
    static void ReplaceUnfit(Team& team) {
        const auto [comes, goes] = team.AutoSubstitutePlayers();
        if (comes.empty()) return;
        Tell(&SubstitutionArea::AddSubstitution, team.GetTeamSide(), SubstitutionData{comes, goes});
        // Asks for the side and not for who controls it: with auto-play on, Team1 counts as CPU,
        // yet the lists of StartMatchInfo are still its own and must follow the change.
        if (team.GetTeamSide() == TeamSide::Team1) ExchangeInOrder(comes, goes);
    }
    static void ShowSubstitutions() { Tell(&SubstitutionArea::ShowSubstitutions); }

private:
    // Nobody comes on for somebody who has been sent off.
    static void KeepSentOff(const Team& team) {
        // Compares slot by slot: a player who is off the field and missing from the order has been
        // swapped out by the human. He gets his slot back, and the one put there takes the place
        // he had been moved to. If R was sent off from slot 3 and S was chosen for it, slot 3
        // holds R again and S stands where R stood.
        const auto& order = StartMatchInfo::playersSubstitution;
        for (std::size_t i = 0; i < std::min(order.size(), team.GetPlayers().size()); ++i) {
            const auto& player = team.GetPlayers()[i];
            if (player && !player->IsPlayingInField() && std::ranges::count(order, player->GetPlayerId()) == 0)
                ExchangeInOrder(player->GetPlayerId(), order[i]);
        }
    }
    // By value, since both may stand there.
    static void ExchangeInOrder(std::string one, std::string other) {
        // Both directions in one pass, so no placeholder is needed; ids that are neither of the
        // two stay as they are. Running it over both lists and the goalkeeper keeps the three in
        // agreement.
        const auto change = [&](std::string& id) { id = id == one ? other : id == other ? one : id; };
        std::ranges::for_each(StartMatchInfo::playersSubstitution, change);
        std::ranges::for_each(StartMatchInfo::alternatePlayersSubstitution, change);
        change(StartMatchInfo::goalKeeperSubstitution);
    }
    static std::vector<std::string> WhoPlays(const Team& team) {
        std::vector<std::string> ids;
        team.ForAll([&ids](const PlayerLogic& player) { ids.push_back(player.GetPlayerId()); });
        return ids;
    }
};

// --- injury ---

class SM_Inj_SetState final : public SubstitutionState {
public:
    static void Describe(Fields<SM_Inj_SetState>&) {}
    void OnExecute() override {
        Register();
        SetNotice(Board(), Text("MatchEvents", "Injury"));
        StopPlayers();
        EndAction();
    }
};

// The computer changes at once. For the human the coach asks, and opens the line-up; when that closes play goes on.
class SM_Inj_PerformSubstitutions final : public SubstitutionState {
public:
    static void Describe(Fields<SM_Inj_PerformSubstitutions>&) {}
    std::string OnInit() override {
        // Subscribed once at initialisation, not at each run, which is why the handler has to ask
        // whether the step is running.
        Listen<&SM_Inj_PerformSubstitutions::OnDialogEnded>(*this);
        return {};
    }
    void OnExecute() override {
        Register();
        // The step may run again for a later injury. Left at WaitForSubstitutions from the last
        // time, it would end at the first update, before the coach has been answered.
        state = State::WaitForCoach;
        const PlayerLogic* injured = Target();
        if (!injured) return EndAction();
        SetNextSide(injured->GetTeamSide());
        if (injured->GetTeam()->GetControlledBy() == TeamControlledBy::CPU) {
            ReplaceUnfit(*injured->GetTeam());
            return EndAction();
        }
        // Without a dialog manager no end of a dialog would ever arrive, and the graph would wait
        // here for good.
        if (auto* dialogs = DialogManager::IfAny()) dialogs->StartDialog("MatchSubstitutions");
        else EndAction();
    }
    // The screen reports nothing back; its closing is noticed by polling. While the coach still
    // speaks the screen is not open yet, so the state is checked first.
    void OnUpdate() override {
        if (state == State::WaitForSubstitutions && !NorlUIManager::Instance()->IsActive(kLineUpScreen)) EndAction();
    }

private:
    enum class State { WaitForCoach, WaitForSubstitutions };
    static constexpr const char* kLineUpScreen = "SwitchPlayersPauseScreen";

    void OnDialogEnded(const EvnDialogEnded& event) {
        if (!IsRunning() || event.dialogId != "MatchSubstitutions") return;
        if (!NorlUIManager::Instance()->HasPrefab(kLineUpScreen)) return EndAction();   // somebody fit comes in by himself
        NorlUIManager::Instance()->ActivateGUI({.name = kLineUpScreen});
        state = State::WaitForSubstitutions;
    }

    State state = State::WaitForCoach;
};

// Finishes what the performing step has begun. For a human's team the chosen line-up goes in first
// and ReplaceUnfit second: it then deals with whoever is still unfit, and its AddSubstitution adds
// to the list that SetSubstitutions has just put down. A computer's team has been changed already
// and is merely shown.
class SM_Inj_CompleteSubstitutions final : public SubstitutionState {
public:
    static void Describe(Fields<SM_Inj_CompleteSubstitutions>&) {}
    void OnExecute() override {
        Register();
        const PlayerLogic* injured = Target();
        if (injured && injured->GetTeam()->GetControlledBy() == TeamControlledBy::Human) {
            ChangeLineUp(*injured->GetTeam());
            ReplaceUnfit(*injured->GetTeam());
            Tell(&CameraFader::SetAlpha, 1.0f);
        }
        ShowSubstitutions();
        Tell(&GameCamera::SwitchToNormal, false);
        EndAction();
    }
};

// --- a change that the human has ordered ---

class SM_Substitution_SetState final : public SubstitutionState {
public:
    static void Describe(Fields<SM_Substitution_SetState>&) {}
    void OnExecute() override {
        Register();
        // Read and cleared in one go, so one order leads to one change.
        const bool isOrdered = std::exchange(MatchManager::Instance()->mustDoSubstitution, false);
        // Written in both cases, or a true from an earlier change would still stand on the board.
        Board().Set(Ids::makeSubstitution, isOrdered);
        if (isOrdered) {
            SetNotice(Board(), Text("MatchEvents", "Substitution"));
            Board().Set(Ids::changedInMinute, Ask(&Scoreboard::MatchMinutes));
        }
        EndAction();
    }
};

// Works on Team1 alone, since the lists in StartMatchInfo describe that side.
class SM_Substitution_SetupTeams final : public SubstitutionState {
public:
    static void Describe(Fields<SM_Substitution_SetupTeams>&) {}
    void OnExecute() override {
        Register();
        ChangeLineUp(*TeamManager::Instance()->GetTeam1());
        TeamManager::Instance()->ShowAllPlayerUI();   // also of who has just come on
        ShowSubstitutions();
        EndAction();
    }
};

// --- red card ---

class SM_Exp_SetState final : public SubstitutionState {
public:
    static void Describe(Fields<SM_Exp_SetState>&) {}
    void OnExecute() override {
        Register();
        StopPlayers();
        EndAction();
    }
};

class SM_Exp_ExplusePlayer final : public SubstitutionState {
public:
    static void Describe(Fields<SM_Exp_ExplusePlayer>&) {}
    void OnExecute() override {
        Register();
        if (PlayerLogic* player = Target()) {
            player->SetRedCard();
            // Play goes on with the other side, whereas after an injury it is the injured player's
            // own side that is written.
            SetNextSide(player->GetOpposingTeamSide());
        }
        EndAction();
    }
};

}   // namespace

// The steps are hidden in the unnamed namespace, so a graph can reach them just through this
// registration; a new step needs its line here.
void RegisterSubstitutionStates() {
    GraphTasks::Register<SM_Inj_SetState>();
    GraphTasks::Register<SM_Inj_PerformSubstitutions>();
    GraphTasks::Register<SM_Inj_CompleteSubstitutions>();
    GraphTasks::Register<SM_Substitution_SetState>();
    GraphTasks::Register<SM_Substitution_SetupTeams>();
    GraphTasks::Register<SM_Exp_SetState>();
    GraphTasks::Register<SM_Exp_ExplusePlayer>();
}

}   // namespace korvanta
