/*
 * Builds a match from what StartMatchInfo holds, chooses the graph that runs its states, and then
 * keeps it going frame by frame. States register themselves as the current one, and the human's
 * input is handed on to whichever is current. Pause, replay and the state's own deaf time decide
 * whether a press gets through. The graph is chosen during set-up but started by the next OnFrame,
 * so the teams and the ball are there before the first state runs.
 */
#include "game/match/flow/match_manager.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/graph/graph_owner.h"
#include "engine/input/input.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/events/events_master_list.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/krv_analytics.h"
#include "game/identity/players/players_resources_manager.h"
#include "game/match/flow/match_state.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/flow/states/final_lesson.h"
#include "game/match/hud/pause_button.h"
#include "game/match/players/teams/special_kick_manager.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/game_camera.h"
#include "game/match/world/stadium.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"

namespace korvanta {

void MatchManager::Describe(Fields<MatchManager>& f) {
    using M = MatchManager;
    f("initMatch", &M::initMatch);
    f("TotalMatchTimeInSecs", &M::TotalMatchTimeInSecs), f("TotalScoreboardMatchTime", &M::TotalScoreboardMatchTime);
    f("classicMatchFSM", &M::classicMatchFSM), f("classicPenaltiesShootoutFSM", &M::classicPenaltiesShootoutFSM);
    f("tutorialMatchFSM", &M::tutorialMatchFSM), f("shooterPenaltyChallengeFSM", &M::shooterPenaltyChallengeFSM);
    f("kickToTargetsFSM", &M::kickToTargetsFSM), f("kickBallsFSM", &M::kickBallsFSM);
    f("currentStateType", &M::currentStateType);
}

// --- set-up ---

void MatchManager::OnStart() {
    // Both are needed: the flag that the scene sets and a first team in StartMatchInfo. Without
    // either, no ball, teams or mode are set up here.
    if (initMatch && StartMatchInfo::team1Def) InitMatch(StartMatchInfo::gameModeType);
    else Log::Warning("Match is not started because initMatch at MatchManager is false");
}

void MatchManager::InitMatch(MatchModeType mode) {
    MatchStatistics::Instance().Reset();
    PlayersResourcesManager::Instance().UnloadAllCards();
    PlayersResourcesManager::Instance().UnloadAllPortraits();
    if (Ball* ball = CreateBall()) ball->InitMatch();
    const auto& rival = StartMatchInfo::tournamentTeamsEntry;
    // Stays null unless an event challenge is being played, so everything below that depends on an
    // event tests this pointer.
    const auto* event = Ask(&EventChallengeManager::isPlaying) ? EventChallengeManager::Instance() : nullptr;
    // In a season event the opponent's level comes from the event, otherwise from the tournament
    // rival, and without a rival it is 0. The cap follows the same order: a season never has it, a
    // friendly without a rival has it, and a rival has it up to Difficulty 1, so Difficulty 2
    // plays uncapped.
    const bool isSeason = event && event->currentOpenedEvent->entry->eventType == KrvEventType::EvnMatchMilestonesChallenge;
    TeamManager::Instance()->InitMatch({.team1Def = StartMatchInfo::team1Def,
                                        .team2Def = StartMatchInfo::team2Def,
                                        .team1CtrlBy = StartMatchInfo::team1CtrlBy,
                                        .team2BaseLevel = isSeason ? event->OverrideTeamOpponentLevel()
                                                          : rival  ? rival->TeamLevel
                                                                   : 0,
                                        .levelCap = !isSeason && (!rival || rival->Difficulty <= 1)});
    // Has to follow TeamManager's InitMatch, since it changes the second team that was set up
    // there.
    if (event && mode == MatchModeType::ShooterPenaltyChallenge)
        event->OverrideTeamOpponentPayerLevel(*TeamManager::Instance()->GetTeam2());
    AssignFSM(mode);
    KrvAnalytics::StartGameMode(mode);
    Listen<&MatchManager::OnBallChangeOwner>(*this);
    Tell(&NorlUIManager::DeactivateGUI, "MatchLoadingScreen");
}

// Clones the chosen ball and gives its collider to the stadium. If the chosen template cannot be
// loaded, "Ball2" takes its place; if that fails too, the result is null and InitMatch goes on
// without preparing a ball.
Ball* MatchManager::CreateBall() const {
    auto model = Resources::Load<Template>(StartMatchInfo::ballId);
    if (!model) {
        Log::Error("There is no ball {0}; the match is played with another", StartMatchInfo::ballId);
        model = Resources::Load<Template>("Ball2");
    }
    if (!model) return nullptr;
    Ball* ball = Clone(*model).Get<Ball>();
    Tell(&Stadium::SetBallCollider, ball->GetCollider());
    return ball;
}

// Modes without a graph of their own run the one that the scene has given.
void MatchManager::AssignFSM(MatchModeType mode) {
    Log::Info("AssignFSM gameModeType: {0}", static_cast<int>(mode));
    auto graph = [&]() -> std::shared_ptr<GraphAsset> {
        switch (mode) {
            case MatchModeType::Classic7vs7:
            case MatchModeType::TutorialFinalMatch: return classicMatchFSM;
            case MatchModeType::ClassicPenaltiesShootout: return classicPenaltiesShootoutFSM;
            case MatchModeType::ShooterPenaltyChallenge: return shooterPenaltyChallengeFSM;
            case MatchModeType::TutorialAction: return tutorialMatchFSM;
            case MatchModeType::KickToTargets: return kickToTargetsFSM;
            case MatchModeType::KickBalls: return kickBallsFSM;
            default: return nullptr;
        }
    }();
    // Reached by modes without a case above and by modes whose graph field is empty. A graph that
    // the owner already carries is kept; only an owner with none gets the classic one.
    if (!graph && !Machine().graph) graph = classicMatchFSM;   // better than a match that never begins
    if (graph) Machine().SetGraph(graph);
    // Makes the next OnFrame start the graph, also when another one ran before.
    fsmStarted = false;
}

StateMachineOwner& MatchManager::Machine() const { return *Owner().Get<StateMachineOwner>(); }

Blackboard& MatchManager::Board() const { return Machine().Board(); }

// --- each frame ---

void MatchManager::OnFrame() {
    // The flag keeps StartGraph to one call for each assigned graph.
    if (auto* machine = Owner().Get<StateMachineOwner>(); machine && machine->graph && !fsmStarted) {
        machine->StartGraph();
        fsmStarted = true;
    }
    WatchPad();
    if (currentState && IsControlledByPlayer()) {
        // Refreshed from the state in each live frame, because CheckBallLocation and the handling
        // of taps go by this copy. During a replay the whole block is skipped, so a recorded ball
        // that leaves the pitch causes no ruling.
        currentStateType = currentState->GetStateType();
        CheckBallLocation();
    }
    PacePlayback();
    Tell(&Ball::UpdateRecorder, Clock::Delta());
}

void MatchManager::OnFixedStep() {
    // While a recording is played back, the ball follows that recording and its own logic must not
    // move it as well.
    if (IsControlledByPlayer() && Ball::IsReady()) Ball::Instance()->UpdateLogic();
}

// Tells once of each time that the ball leaves the pitch.
void MatchManager::CheckBallLocation() {
    // Returning here leaves oobNotified as it was, so a ball that is still out when play goes on
    // is not announced a second time.
    if (!Ball::IsReady() || (!IsCurrentStatePlaying() && !IsCurrentStatePenalty())) return;
    const FieldLocation location = Ball::Instance()->GetFieldPosition();
    // A range over the enum: whatever stands between OOBRight and OOBUp counts as out, so the
    // order of those values matters.
    const bool isOut = location >= FieldLocation::OOBRight && location <= FieldLocation::OOBUp;
    // Only the step from inside to outside posts. A ball that is out for three frames gives one
    // event, and it must come back in before there can be another.
    if (isOut && !oobNotified) Post(EvnOutOfBounds{.ballFieldPosition = location}, this);
    oobNotified = isOut;
}

void MatchManager::SetCurrentState(KrvActionTask& state) {
    currentState = state;
    currentStateType = state.GetStateType();
    // A button held across a change of state keeps its meaning for one change only. If the pass
    // button ended the old state, its press is LeadsOn and becomes Heard here, so the new state
    // gets the release. If yet another state registers before the release, Heard becomes Unheard
    // and the release is dropped.
    for (Press* press : {&pass, &shot}) *press = *press == Press::LeadsOn ? Press::Heard : Press::Unheard;
}

// The state is asked directly, as its type may have changed since the last frame; once it is gone,
// the last known type still answers.
MatchStateType MatchManager::GetMatchStateType() const { return currentState ? currentState->GetStateType() : currentStateType; }

void MatchManager::OnIntroSceneEnd() {
    // The report may come when the match has already moved on, and then it must not end some other
    // state.
    if (currentStateType == MatchStateType::IntroScene && currentState) currentState->EndAction();
}

// Then nothing is played that could be missed.
bool MatchManager::IsStill() const {
    return currentStateType == MatchStateType::PreKickOff || currentStateType == MatchStateType::IntroScene ||
           currentStateType == MatchStateType::Celebration || currentStateType == MatchStateType::TimeOver;
}

// Whose gamepad is gone is as good as away, until he takes it again or something else.
void MatchManager::WatchPad() {
    // The loss is remembered while the match stands still and acted on once play resumes, unless a
    // pad is back by then. Clearing the flag before the call gives one pause for each loss, not
    // one in each frame.
    isWithoutPad = (isWithoutPad || Input::HasLostPad()) && Input::IsWithoutPad();
    if (!isWithoutPad || IsStill()) return;
    isWithoutPad = false;
    OnAppFocus(false);
}

// A goal or its replay is not gone on with afterwards: the match waits at the next kick-off. It waits for the coach, too, whose
// last word may lead to another match.
void MatchManager::OnAppFocus(bool hasFocus) {
    // Getting the focus back does nothing here, so the match stays paused until the human resumes
    // it.
    if (hasFocus || !currentState || isPaused || IsStill() || TutorialManager::IsAnyActive()) return;
    if (Ask(&DialogManager::HasActiveDialog)) return;
    const bool isShow = currentStateType == MatchStateType::Goal || currentStateType == MatchStateType::Replay;
    if (isShow && !FinalLesson::IsRunning()) {
        Tell(&GameCamera::SwitchToNormal, true);
        Machine().GoTo("Substitution");   // and on to the kick-off, with the changes that were ordered
    }
    PauseScreenManager::ShowPauseScreen();
}

void KrvActionTask::Register() { MatchManager::Instance()->SetCurrentState(*this); }

// --- pause ---

bool MatchManager::IsPaused() const { return isPaused || Clock::Frame() == unpauseFrameNum; }

void MatchManager::SetPause(bool enable) {
    // A second pause would store the scale 0 as the one to go back to, and the match would then
    // stay frozen after its end.
    if (enable == isPaused) return;
    isPaused = enable;
    if (enable) {
        pass = shot = Press::Unheard;   // he may let go unseen
        prevTimeScaleValue = Clock::Scale();
        Clock::SetScale(0);
        return Post(EvnPauseEnter::notifier, this);
    }
    Clock::SetScale(prevTimeScaleValue);
    // IsPaused stays true for the rest of this frame, so the press that closes the pause screen
    // does not also kick the ball. Listeners to the exit event still see the match as paused, too.
    unpauseFrameNum = Clock::Frame();
    Post(EvnPauseExit::notifier, this);
}

void MatchManager::SetTimeScale(float scale) {
    // The running scale has to stay 0 during a pause; the new value takes effect when the pause
    // ends.
    if (isPaused) prevTimeScaleValue = scale;
    else Clock::SetScale(scale);
}

// --- what the human does: nothing of it while the match stands still ---

bool MatchManager::HearsPresses() const {
    // A state is deaf for its first DeafSeconds: with 0.5, a press at 0.4 s is lost and one at 0.5
    // s is heard.
    return currentState && IsControlledByPlayer() && !IsPaused() && currentState->Seconds() >= currentState->DeafSeconds();
}

// Two separate packs let the arguments convert to what the handler takes. HearsPresses also makes
// sure that there is a state to call.
template <class... Wanted, class... Given> void MatchManager::Hand(void (KrvActionTask::*what)(Wanted...), Given... given) {
    if (HearsPresses()) (currentState.Get()->*what)(given...);
}

void MatchManager::BeginPress(Press& press, void (KrvActionTask::*what)()) {
    press = Press::Unheard;
    if (!HearsPresses()) return;
    const bool wasRunning = currentState->IsRunning();
    (currentState.Get()->*what)();
    // The state is looked at again after the call, because the press may have ended it or put
    // another in its place. One that was running and has stopped marks the press LeadsOn, which
    // SetCurrentState hands to its successor.
    press = wasRunning && !currentState->IsRunning() ? Press::LeadsOn : Press::Heard;
}

void MatchManager::EndPress(Press& press, void (KrvActionTask::*what)()) {
    // The exchange clears the press first, so a second release does nothing. HearsPresses is not
    // asked, so a release also arrives during the deaf time of the state that the press has led
    // to.
    if (std::exchange(press, Press::Unheard) != Press::Unheard && currentState) (currentState.Get()->*what)();
}

void MatchManager::OnMove(Vec2 deltaPos) {
    // Moving and sprinting stop only for a pause. Unlike presses they also reach a state in its
    // deaf time or during a replay, so a stick that is already held works at once.
    if (currentState && !IsPaused()) currentState->OnMove(deltaPos);
}
void MatchManager::OnSprintKeyDown() {
    if (currentState && !IsPaused()) currentState->OnSprintKeyDown();
}
void MatchManager::OnSprintKeyUp() {
    if (currentState && !IsPaused()) currentState->OnSprintKeyUp();
}

void MatchManager::OnActionPassDown() { BeginPress(pass, &KrvActionTask::OnActionPassDown); }
void MatchManager::OnActionPassUp() { EndPress(pass, &KrvActionTask::OnActionPassUp); }
void MatchManager::OnActionShootDown() { BeginPress(shot, &KrvActionTask::OnActionShootDown); }
void MatchManager::OnActionShootUp() { EndPress(shot, &KrvActionTask::OnActionShootUp); }
void MatchManager::OnSwipe(Vec2 swipeDir, Vec3 wp1, Vec3 wp2) { Hand(&KrvActionTask::OnSwipe, swipeDir, wp1, wp2); }
void MatchManager::OnDualTap() { Hand(&KrvActionTask::OnDualTap); }
void MatchManager::OnActionEnterActionModeDown() { Hand(&KrvActionTask::OnActionEnterActionModeDown); }
void MatchManager::OnDribbleDown() { Hand(&KrvActionTask::OnDribbleDown); }
void MatchManager::OnTackleDown() { Hand(&KrvActionTask::OnTackleDown); }
void MatchManager::OnCancel() { Hand(&KrvActionTask::OnCancel); }

// A tap means what the moment asks for. One that leads a dialog on has done its work.
void MatchManager::OnTapDown(Vec2 screenPos) {
    if (Ask(&DialogManager::HasActiveDialog)) return;
    // Taps go through Hand and not BeginPress, so no release follows them and the pass and shot
    // buttons keep what they remember. At a penalty a tap therefore begins a shot without ending
    // it here.
    switch (currentStateType) {
        case MatchStateType::KickOff:
            if (!Ask(&SpecialKickManager::IsInActionMode)) Hand(&KrvActionTask::OnActionPassDown);
            break;
        case MatchStateType::Playing:
        case MatchStateType::Goal:
        case MatchStateType::Celebration: Hand(&KrvActionTask::OnTapDown, screenPos); break;
        case MatchStateType::Penalty: Hand(&KrvActionTask::OnActionShootDown); break;
        default: break;
    }
}

}   // namespace korvanta
