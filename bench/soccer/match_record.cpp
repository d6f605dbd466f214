#include "bench/soccer/match_record.h"

#include <algorithm>
#include <chrono>

#include "bench/soccer/thumb.h"
#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/canvas/look.h"
#include "engine/graph/blackboard.h"
#include "engine/input/input.h"
#include "engine/loop/frame.h"
#include "engine/scene/resources.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "game/app/register.h"
#include "game/career/register.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/random_table.h"
#include "game/core/register.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/net/register.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/register.h"
#include "game/match/flow/injuries_master_list.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/controls.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/special_actions_master_list.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/register.h"
#include "game/match/world/ball.h"
#include "game/progress/register.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/cards/team_master_list.h"
#include "game/squad/register.h"
#include "game/store/register.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/register.h"

namespace korvanta {

namespace {

constexpr float kSample = 0.1f;   // seconds

// Writes down what happens while a match runs.
class Watcher final : public Tracked {
public:
    Watcher(MatchRecord& record, float dt) : record(record), view(record.view), dt(dt) {
        Listen<&Watcher::OnGoal>(*this);
        Listen<&Watcher::OnOwner>(*this);
        Listen<EvnSpecialKick, &Watcher::OnSuperKick>(*this);
    }

    void Frame() {
        const MatchManager& match = *MatchManager::Instance();
        TeamManager& teams = *TeamManager::Instance();
        for (Team* team : {teams.GetTeam1(), teams.GetTeam2()}) {
            team->ForAll([&](PlayerLogic& player) { NoteAction(player); });
            if (std::abs(team->GetGoalKeeper()->Position().z) > 30.2f) record.inNet += dt;
        }
        view.Frame(match.IsCurrentStatePlaying());
        if (!match.IsCurrentStatePlaying()) {
            ballAt.reset();
            return;
        }
        record.seconds += dt;
        NoteShot();
        NoteBall(teams);
        NoteLooseBall(teams);
        NoteBodies(teams);
        if ((untilSample -= dt) > 0) return;
        untilSample += kSample;
        NoteShape(teams);
    }

private:
    void Write(const std::string& event) { record.events.push_back(Format("{0}: {1}", record.seconds, event)); }

    void OnGoal(const EvnGoal& event) {
        ++record.goals[static_cast<std::size_t>(event.teamSide)];
        if (hadBall == static_cast<std::size_t>(event.teamSide)) record.passesBeforeGoals += passesOfMove;
        if (lastTry && event.teamSide == TeamSide::Team1) ++lastTry->goals;
        lastTry = nullptr;
        Write("goal of side " + std::to_string(static_cast<int>(event.teamSide) + 1));
    }

    void Try(MatchRecord::Tries& kind) {
        ++kind.shots;
        lastTry = &kind;
    }
    void OnSuperKick() { Try(record.superKicks); }

    void OnOwner(const EvnBallChangeOwner& event) {
        if (!event.playerBallOwner) return;
        lastTry = nullptr;
        const PlayerLogic* now = event.playerBallOwner.Get();
        const auto side = static_cast<std::size_t>(now->GetTeamSide());
        if (hadBall != side) passesOfMove = 0;
        if (passer && passer != now) {
            if (passer->GetTeamSide() == now->GetTeamSide()) ++record.passesArrived[side], ++passesOfMove;
            passer = nullptr;
        }
        if (hadBall && *hadBall != side) ++record.changes;
        hadBall = side;
        Write("ball of " + now->GetPlayerId());
    }

    void NoteAction(PlayerLogic& player) {
        PlayerActionType& before = doing[&player];
        const PlayerActionType now = player.IsDribbling() ? PlayerActionType::Dribble : player.GetCurrentActionType();   // also as he runs
        if (now == before) return;
        before = now;
        ++record.actions[now];
        if (now != PlayerActionType::PassBall && now != PlayerActionType::PassBallGlobe && now != PlayerActionType::GoalKeeperThrowBall)
            return;
        ++record.passes[static_cast<std::size_t>(player.GetTeamSide())];
        passer = player;
    }

    void NoteShot() {
        const Ball& ball = *Ball::Instance();
        const bool shooting = ball.IsShootingToGoal();
        if (shooting && !wasShooting) {
            ++record.shots;
            Write("shot");
            counted = false;
            const PlayerLogic* shooter = ball.GetLastPlayerOwner();
            if (shooter && shooter->GetTeamSide() == TeamSide::Team1 && !shooter->IsInSpecialKick()) Try(record.plainShots);
        }
        wasShooting = shooting;
        const Vec3 at = ball.Position();
        if (!counted && std::abs(at.z) > 28 && std::abs(at.x) < 4.3f && at.y < 3.4f) {
            ++record.onTarget;
            counted = true;
        }
    }

    // What no ball does
    void NoteBall(TeamManager& teams) {
        const Ball& ball = *Ball::Instance();
        const Vec3 at = ball.Position();
        if (ballAt) record.fastestBall = std::max(record.fastestBall, glm::distance(*ballAt, at) / dt);
        ballAt = at;

        const auto watch = [this](float& since, bool is, float& longest) {
            since = is ? since + dt : 0;
            longest = std::max(longest, since);
        };
        watch(inNet, !ball.GetBallPlayerOwner() && std::abs(at.z) > 30.2f && std::abs(at.x) < 4, record.ballInNet);
        bool isMissed = false;
        if (ball.IsFree() && ball.IsGrounded() && ball.GetSpeed() < 3)
            for (Team* team : {teams.GetTeam1(), teams.GetTeam2()})
                team->ForAll([&](PlayerLogic& player) {
                    const Vec3 way = at - player.Position();
                    if (player.IsIdleOrPerformingBasicActions() && glm::length(Vec2(way.x, way.z)) < 0.7f) isMissed = true;
                });
        watch(beside, isMissed, record.besideBall);
    }

    void NoteLooseBall(TeamManager& teams) {
        const Ball& ball = *Ball::Instance();
        bool somebodyComes = !ball.IsLoose();
        for (Team* team : {teams.GetTeam1(), teams.GetTeam2()})
            team->ForAll([&](PlayerLogic& player) {
                const Vec3 way = ball.Position() - player.Position(), before = lastPlace[&player];
                const Vec3 moved = player.Position() - before;
                lastPlace[&player] = player.Position();
                if (glm::dot(Vec3(way.x, 0, way.z), moved) > 0.01f) somebodyComes = true;
            });
        forgotten = somebodyComes ? 0 : forgotten + dt;
        record.longestForgotten = std::max(record.longestForgotten, forgotten);
    }

    // What an eye would stumble over
    void NoteBodies(TeamManager& teams) {
        constexpr float kTouch = 0.45f, kSharp = 0.64f;   // metres; cosine of 50 degrees
        const float run = 1.5f * dt;
        std::vector<Vec3> upright;
        for (Team* team : {teams.GetTeam1(), teams.GetTeam2()})
            team->ForAll([&](PlayerLogic& player) {
                const Vec3 at = player.Position();
                Way& way = ways[&player];
                const Vec3 step = at - way.at;
                const bool runs = glm::length(step) > run && glm::length(step) < 0.5f;
                if (runs && way.step != Vec3(0) && glm::dot(Normalized(step), Normalized(way.step)) < kSharp) ++record.turns;
                way = {at, runs ? step : Vec3(0)};
                if (player.Does(PlayerActionType::Tackle)) through.emplace(&player, false);
                else through.erase(&player);
                if (player.Owner().IsActive() && !player.IsFallDown() && !player.Does(PlayerActionType::Tackle) && !player.IsReacting())
                    upright.push_back(at);
            });
        for (auto& [tackler, went] : through)
            if (!went && std::ranges::any_of(upright, [&](Vec3 at) { return glm::distance(at, tackler->Position()) < kTouch; }))
                went = true, ++record.tacklesThrough;
        for (std::size_t i = 0; i < upright.size(); ++i)
            for (std::size_t k = 0; k < i; ++k)
                if (glm::distance(upright[i], upright[k]) < kTouch) {
                    ++record.overlaps;
                    return;
                }
    }

    static double ToNearestMate(const Team& team) {
        double sum = 0;
        for (const auto& player : team.GetPlayers()) {
            float least = 60;
            for (const auto& mate : team.GetPlayers())
                if (mate != player) least = std::min(least, glm::distance(player->Position(), mate->Position()));
            sum += static_cast<double>(least);
        }
        return sum / static_cast<double>(team.GetPlayers().size());
    }

    void NoteShape(TeamManager& teams) {
        const Ball& ball = *Ball::Instance();
        ++record.samples;
        int near = 0;
        for (Team* team : {teams.GetTeam1(), teams.GetTeam2()}) {
            Vec3 low(1e9f), high(-1e9f);
            for (const auto& player : team->GetPlayers()) {
                const Vec3 at = player->Position();
                low = glm::min(low, at);
                high = glm::max(high, at);
                if (!player->HasBall() && glm::distance(Vec2(at.x, at.z), Vec2(ball.Position().x, ball.Position().z)) < 3) ++near;
            }
            record.depth += high.z - low.z;
            record.toMate += ToNearestMate(*team);
            const bool isFirst = team->GetTeamSide() == TeamSide::Team1;
            if (isFirst ? low.z > 15 : high.z < -15) ++record.atHome;
            if (!team->HasBall()) continue;
            record.width += high.x - low.x;
            ++record.attacks;
        }
        record.crowd += near;
        if (near > 3) ++record.swarm;
    }

    struct Way {
        Vec3 at{0}, step{0};   // now and since the frame before
    };

    MatchRecord& record;
    ViewWatcher view;
    const float dt;   // seconds a frame
    std::map<const PlayerLogic*, Way> ways;
    std::map<const PlayerLogic*, bool> through;   // who tackles now, and whether he went through somebody
    std::map<const PlayerLogic*, PlayerActionType> doing;
    std::map<const PlayerLogic*, Vec3> lastPlace;
    std::optional<std::size_t> hadBall;
    MatchRecord::Tries* lastTry = nullptr;   // until somebody has the ball
    Ref<PlayerLogic> passer;
    bool wasShooting = false, counted = true;
    std::optional<Vec3> ballAt;   // in the frame before
    int passesOfMove = 0;
    float forgotten = 0, beside = 0, inNet = 0, untilSample = kSample;   // seconds
};

// Seven whose skills are the same on both sides, so that nothing but the play decides.
std::shared_ptr<TeamData> MakeSide(const MatchRunner::Side& side) {
    const auto team = TeamMasterList::Instance().GetTeamData("washingline");
    team->defAlignment = side.alignment;
    const auto kit = TeamMasterList::Instance().GetTeamData("default");
    team->playerDatas.clear();
    const auto take = [&](const std::string& player) {
        auto card = std::make_shared<PlayerDataProps>(player, player);
        card->absLevel = side.level;
        team->playerDatas.push_back(card);
    };
    take(team->goalKeeper);
    for (const auto& player : team->players) take(player);
    for (const auto& player : team->alternatePlayers) take(player);
    return team;
}

void LineUp(UserDataTeamPlayers& squad, const std::string& club) {
    squad.players.clear();
    std::vector<std::string> team;
    for (const auto& member : Split(club, ",")) {
        const auto words = Split(member, ":");
        const auto card = std::make_shared<PlayerDataProps>(words.front(), words.front());
        card->absLevel = std::atoi(words.back().c_str());
        squad.players.push_back(card), team.push_back(words.front());
    }
    squad.SaveTeam(team, AlignmentType::Balanced);
}

// Entrances, celebrations and replays are no soccer, and leave a thumb nothing to do.
bool SkipShow() {
    MatchManager& match = *MatchManager::Instance();
    switch (match.GetMatchStateType()) {
        case MatchStateType::Unknown: return true;
        case MatchStateType::IntroScene: match.OnCancel(); return true;
        case MatchStateType::Celebration: match.OnTapDown({}); return true;
        case MatchStateType::Replay: Post(EvnWantToStopReplay::notifier); return true;
        default: return false;
    }
}

}   // namespace

MatchRunner::MatchRunner() {
    Resources::SetRoot(KORVANTA_SOURCE "/content");
    RegisterEngine();
    ReadLook();
    RegisterCore();
    RegisterUI();
    RegisterSquad();
    RegisterCareer();
    RegisterStore();
    RegisterProgress();
    RegisterNet();
    RegisterMatch();
    RegisterIdentity();
    RegisterApp();
    Clock::UseSimulated(DateTime(2026, 1, 1));
    GameConstantsMasterList::Instance().ReadMasterList(nullptr, true, {});
    PlayerLevelProgressMasterList::Instance().ReadMasterList(nullptr, true, {});
    PlayerPropertiesMasterList::Instance().ReadMasterList(nullptr, true, {});
    PlayerAppearanceMasterList::Instance().ReadMasterList(nullptr, true, {});
    TeamMasterList::Instance().ReadMasterList(nullptr, true, {});
    SpecialActionsMasterList::Instance().ReadMasterList(nullptr, true, {});
    TournamentsTeamsMasterList::Instance().ReadMasterList(nullptr, true, {});
    InjuriesMasterList::Instance().ReadMasterList(nullptr, true, {});
    Object& managers = Clone(*Template::Parse(
        "<Object "
        "name='Managers'><GameEventDispatcher/><DateTimeManager/><SoundListGame/><AudioManager/><PlayerAssetsLoader/><PlayerFactory/>"
        "<NorlUIManager ReferenceScreenWidth='750' ReferenceScreenHeight='1334'/></Object>",
        "soccer"));
    Scenes::Keep(managers);
}

MatchRecord MatchRunner::Play(const Fixture& fixture) {
    StartMatchInfo::RefreshUserTeam(MakeSide(fixture.sides[0]));
    StartMatchInfo::team2Def = MakeSide(fixture.sides[1]);
    return Play(Run{.seed = fixture.seed, .framesPerSecond = fixture.framesPerSecond});
}

MatchRecord MatchRunner::Play(const CareerMatch& match) {
    Random::Seed(static_cast<std::uint64_t>(match.seed));
    const auto squad = UserDataTeamPlayers::CreateForNewUser(std::make_shared<UserDataInfo>(1), std::make_shared<UserDataTeamKit>(1));
    for (const auto& card : squad->players) card->absLevel += match.levelsUp;
    if (!match.club.empty()) LineUp(*squad, match.club);
    StartMatchInfo::tournamentTeamsEntry = match.rival;
    StartMatchInfo::RefreshUserTeam(squad->GetTeamData());
    StartMatchInfo::team2Def = TeamMasterList::Instance().GetTeamData(StartMatchInfo::tournamentTeamsEntry->TeamId);
    return Play(Run{.seed = match.seed, .thumb = match.way});
}

MatchRecord MatchRunner::Play(const Run& run) {
    const auto& way = run.thumb;
    const double step = 1.0 / run.framesPerSecond;
    Random::Seed(static_cast<std::uint64_t>(run.seed));
    RandomTable::SetSeed(run.seed * 37);
    Input::Reset();                                          // the last match may have ended under a thumb
    StartMatchInfo::team1CtrlBy = TeamControlledBy::Human;   // a side of the computer would raise its cards
    Scenes::Load("MatchScene");
    Scenes::RunChanges();
    Clone(*Template::Parse("<Object><Scoreboard/></Object>", "soccer"));

    MatchRecord record;
    Watcher watcher(record, static_cast<float>(step));
    RunEngineFrame(step);
    std::optional<Thumb> thumb;
    constexpr std::array kControls{"HUD_ShootBars", "HUD_VirtualControls"};
    if (way) {
        for (const char* gui : kControls) NorlUIManager::Instance()->ActivateGUI({.name = gui});
        if (*way == InputType::Swipes) VirtualButtons::Instance()->DisableButtons();
        thumb.emplace(*way);
    } else {
        TeamManager::Instance()->GetTeam1()->SetControlledBy(TeamControlledBy::CPU);
        MatchManager::Instance()->Board().Set(SMBlackBoardIds::teamSideInt, run.seed % 2);   // who kicks off has the first chance
    }
    TeamManager::Instance()->GetTeam2()->SetControlledBy(TeamControlledBy::CPU);
    const auto begun = std::chrono::steady_clock::now();
    int frames = 0;
    for (; !Scoreboard::Instance()->IsTimeOver() && frames < 200 * run.framesPerSecond; ++frames) {
        if (!SkipShow() && thumb) thumb->Frame();
        const std::size_t before = allocations;
        RunEngineFrame(step);
        if (MatchManager::Instance()->IsCurrentStatePlaying()) record.allocations += allocations - before;
        watcher.Frame();
    }
    if (way)
        for (const char* gui : kControls) NorlUIManager::Instance()->DeactivateGUI(gui);
    const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - begun;
    record.millisecondsPerFrame = took.count() / std::max(1, frames);
    return record;
}

}   // namespace korvanta
