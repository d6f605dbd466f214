/*
 * Prepares the ground before kick-off and handles a goal from its announcement to the end of the
 * celebration. MS_Goal reads the scoring side from the blackboard, frees the ball and writes down
 * who kicks off next. MS_Celebration first turns the camera to the scorer, then cuts to a close-up
 * for which the players are moved. A blackboard flag for penalties, cleared before kick-off, mutes
 * the goal sound and leaves out part of the joy. The close-up ends by event, by input or by
 * timeout, and these meet in one function.
 */
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/graph/blackboard.h"
#include "engine/motion/tween.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/audio_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/celebration_points.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/flow/states/states.h"
#include "game/match/hud/controls.h"
#include "game/match/hud/notifications.h"
#include "game/match/hud/pause_button.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/hud/shot_meters.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/player_mover.h"
#include "game/match/players/player_props.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/decoration_manager.h"
#include "game/match/world/field.h"
#include "game/match/world/game_camera.h"

// The ground that a match is played on, its goals, and how they are celebrated.
namespace korvanta {

namespace {

class MS_PreKickOff final : public KrvActionTask {
public:
    static void Describe(Fields<MS_PreKickOff>&) {}
    MatchStateType GetStateType() const override { return MatchStateType::PreKickOff; }
    void OnExecute() override {
        Register();
        Tell(&Scoreboard::SetTeamsInfo);
        Tell(&VirtualButtons::Hide);
        Decorate();
        // A flag left from an earlier penalty would silence the next goal from open play.
        Board().Set(SMBlackBoardIds::wasPenaltyGoalOrMiss, false);
        EndAction();
    }

private:
    static void Decorate() {
        if (!DecorationManager::IsAvailable()) return;
        auto& stage = *DecorationManager::Instance();
        switch (StartMatchInfo::gameModeType) {
            case MatchModeType::Classic7vs7:
            case MatchModeType::TutorialFinalMatch: return stage.ChangeDecoration(static_cast<int>(GetLocation()));
            case MatchModeType::TutorialAction: return stage.ChangeDecoration(static_cast<int>(LocationType::Olympic));
            // Other modes keep the decoration that is already there.
            default: return;
        }
    }
    static LocationType GetLocation() {
        // The selected tournament decides the place. Without one it is drawn from the master list,
        // and an empty list falls back to the backyard, as there is nothing to pick from.
        if (const auto& cup = StartMatchInfo::tournamentSelected) return cup->LocationId;
        const auto& cups = TournamentMasterList::Instance().Entries();
        return cups.empty() ? LocationType::Backyard : Random::Pick(cups)->LocationId;
    }
};

class MS_Goal final : public KrvActionTask {
public:
    static void Describe(Fields<MS_Goal>&) {}
    MatchStateType GetStateType() const override { return MatchStateType::Goal; }
    void OnExecute() override {
        Register();
        Blackboard& board = Board();
        board.Set(SMBlackBoardIds::SubstitutionGoToKickOff, true);
        if (!board.GetBool(SMBlackBoardIds::wasPenaltyGoalOrMiss)) PlaySound(SndId::Goal);
        const auto scored = static_cast<TeamSide>(board.GetInt(SMBlackBoardIds::teamSideInt));
        // The screen speaks for Team1: its goal is cheered, one by Team2 is shown as conceded.
        Tell(scored == TeamSide::Team1 ? &GoalUIEffect::ActivateGoalNotification : &GoalUIEffect::ActivateConcededNotification, 3.0f);
        Tell(&Scoreboard::PauseTimer);
        Tell(&VirtualButtons::Hide);
        Tell(&ShootForceMeter::HideNow);
        // The ball is released so that nobody still holds it while the teams celebrate.
        Ball::Instance()->SetPlayerOwner(nullptr, true);
        Ball::Instance()->DeactivateFX();
        // The side that conceded kicks off: after a goal by Team1 it is Team2.
        board.Set(SMBlackBoardIds::kickOffTeamSideInt, static_cast<int>(OtherSide(scored)));
        EndAction();
    }
};

// The scorer shows himself, his side follows him, the others hang their heads. The human may cut it short.
class MS_Celebration final : public KrvActionTask {
public:
    static constexpr float CELEBRATION_TIME_TIMEOUT = 15, CAMERA_CHANGE_TIME = 2, MIN_TIME_TO_ALLOW_SKIP = 0.5f, SHOW_SCORE_TIME = 2;

    static void Describe(Fields<MS_Celebration>&) {}
    MatchStateType GetStateType() const override { return MatchStateType::Celebration; }
    float DeafSeconds() const override { return MIN_TIME_TO_ALLOW_SKIP; }
    std::string OnInit() override {
        Listen<EvnGoalCelebrationIsOver, &MS_Celebration::OnCelebrated>(*this);
        return {};
    }
    void OnExecute() override {
        Register();
        const auto side = static_cast<TeamSide>(Board().GetInt(SMBlackBoardIds::teamSideInt));
        scorer = MatchManager::Instance()->GetPlayerScorer();
        // If no scorer is known, a random player of the scoring side stands in. Should that fail
        // too, the state still runs until a skip or the timeout.
        if (!scorer) scorer = PlayerLogicHelper::GetRandomPlayer(*TeamManager::Instance()->GetTeam(side));
        // The state may run again for the next goal, which must begin with the wide view.
        closeUp = false;
        Tell(&AutoPlayUI::Hide);
        Tell(&PauseButton::Hide);
        Tell(&PlayerReferenceUI::Hide);
        TeamManager::Instance()->HideAllPlayerUI();
        if (scorer) Celebrate();
    }
    // The turn to the scorer lasts from 0.4 to 1.4 seconds and stands half way at 0.9. The cut
    // follows after 2 seconds, and after 15 the state ends even if no event comes.
    void OnUpdate() override {
        // The net bulges, then one sees whose goal it was.
        if (!closeUp && scorer) Tell(&GameCamera::TurnTo, &scorer->Owner(), Apply(Ease::InOutQuad, Clamp01(Seconds() - 0.4f)));
        if (!closeUp && Seconds() > CAMERA_CHANGE_TIME) ShowScorer();
        if (Seconds() > CELEBRATION_TIME_TIMEOUT) End();
    }
    void OnTapDown(Vec2) override { OnActionPassDown(); }
    void OnCancel() override { OnActionPassDown(); }
    void OnActionPassDown() override { End(); }

private:
    // Whoever scores where he celebrates has done so before one sees him.
    void OnCelebrated() {
        if (closeUp) End();
    }
    void Celebrate() {
        const bool isOpenPlay = !Board().GetBool(SMBlackBoardIds::wasPenaltyGoalOrMiss);   // else the penalty has its own
        if (isOpenPlay) scorer->StartAction_Celebrate({}, true);
        for (const auto& mate : scorer->GetTeam()->GetPlayers())
            if (mate && mate != scorer) mate->StartAction_Celebrate({.followThisPlayer = scorer.Get()}, true);
        const Team* beaten = scorer->GetOpposingTeam();
        for (const auto& player : beaten->GetPlayers())
            if (player) player->StartAction_Defeat(false, 0.5f, true);
        // This comes after the loop, so that the keeper's own variant is the last one started for
        // him.
        if (PlayerLogic* keeper = beaten->GetGoalKeeper(); keeper && isOpenPlay) keeper->StartAction_Defeat(true, 0, false);
    }
    // The recording ends here, so that the replay shows a little of the joy.
    void ShowScorer() {
        // The score appears together with the cut, so both times must stay equal; changing one
        // alone stops the build.
        static_assert(SHOW_SCORE_TIME == CAMERA_CHANGE_TIME);
        closeUp = true;
        Tell(&GoalUIEffect::Hide);
        Tell(&ScoreUIEffect::Show);
        MatchManager::Instance()->StopRecording();
        // Takes back the turn that OnUpdate has built up, before the celebration camera takes
        // over.
        Tell(&GameCamera::TurnTo, nullptr, 0.0f);
        if (!scorer) return;
        // He must be in place first, because ClearView measures from his position and the way he
        // faces.
        TakeTheStage();
        Tell(&GameCamera::SwitchToCelebration, scorer->Owner(), true);
        for (const Team* team : {TeamManager::Instance()->GetTeam1(), TeamManager::Instance()->GetTeam2()})
            for (const auto& player : team->GetPlayers())
                if (player && player != scorer) ClearView(*player);
    }
    // The cut hides it: he is where he ran to, and comes running towards the evening sun, with room before him for the camera.
    void TakeTheStage() const {
        const Vec3 place = CelebrationPointManager::Instance()->GetClosestCelebrationPoint(scorer->Position(), scorer->GetTeamSide());
        // Points from his place towards x = 7 and 12 further along z. From x = 2 the way is (5, 0,
        // 12) with length 13, so ahead is about (0.38, 0, 0.92).
        const Vec3 ahead = Normalized(Vec3(7 - place.x, 0, 12));
        scorer->GetMover().GiveWay(place - scorer->Position());
        // Started afresh at the new place. After a penalty this is his first celebration from this
        // state, as Celebrate left him out.
        scorer->StartAction_Celebrate({}, true);
        scorer->GetMover().StartMoveNoEvade({.target = place + ahead * 5.0f, .speed = scorer->GetProps().GetSpeed(), .accelerates = false});
        scorer->FaceAt(place + ahead);
    }
    // So are the others: the beaten have nearly gone, and of his own side nobody stands before him.
    void ClearView(PlayerLogic& player) const {
        if (player.GetTeam() != scorer->GetTeam()) {
            // Leaves him 4 short of his target: with 10 still to go he is shifted by 6.
            const Vec3 way = player.GetMover().Target() - player.Position();
            return player.GetMover().GiveWay(way - Normalized(way) * 4.0f);
        }
        const Vec3 ahead = scorer->Owner().Forward(), right = scorer->Owner().Right(), away = player.Position() - scorer->Position();
        // Splits the distance to the scorer into a part in front of him and a part to his right;
        // negative values mean behind and left.
        const float before = glm::dot(away, ahead), aside = glm::dot(away, right);
        if (player.GetMover().IsFinished()) player.FaceAt(scorer->Position() + ahead * 8.0f);   // he cheered for the view of before
        // Whoever is more than 1 behind the scorer is out of the picture already and stays.
        if (before < -1) return;
        // A mate 10 in front goes to 0.15 * 10 + 3 = 4.5 behind, so those further ahead end up
        // further back and do not all share one line. He keeps his side but stands at least 1.2
        // off the middle: 0.4 to the left becomes 1.2 to the left.
        const Vec3 place = scorer->Position() - ahead * (0.15f * std::max(before, 0.0f) + 3) +
                           right * std::copysign(std::max(std::abs(aside), 1.2f), aside);
        const Vec3 way = Field::Instance()->ClampPositionToBeInsideField(place, 0.03f) - player.Position();
        // Only the ground plane counts, so the shift never lifts or sinks him.
        player.GetMover().GiveWay({way.x, 0, way.z});
    }
    void End() {
        // Taps, cancel, the event and the timeout all lead here, and a late one must not end a
        // state that is already over.
        if (!IsRunning()) return;
        // Needed for a skip before the cut, when ShowScorer has not yet stopped the recording or
        // turned the camera back.
        MatchManager::Instance()->StopRecording();
        Tell(&GameCamera::TurnTo, nullptr, 0.0f);
        Tell(&GoalUIEffect::Hide);
        Tell(&ScoreUIEffect::Hide);
        EndAction();
    }

    Ref<PlayerLogic> scorer;
    // Parts the wide view from the close-up. While it is false, the end of a celebration is
    // ignored.
    bool closeUp = false;
};

}   // namespace

// Makes the states known to the graph; one that is missing here stays hidden in the unnamed
// namespace.
void RegisterGoalStates() {
    GraphTasks::Register<MS_PreKickOff>();
    GraphTasks::Register<MS_Goal>();
    GraphTasks::Register<MS_Celebration>();
}

}   // namespace korvanta
