/*
 * Plays a match with random input and watches that the match bears it. Each frame first checks the
 * match's state and the number of players, then lets a gesture in progress go on, and once a
 * random rest has run out begins the next deed. Pauses are checked through events: entering one
 * sets a frame count to zero, Watch takes a snapshot while it lasts, and leaving it compares that
 * snapshot with how all stands then. What goes wrong is logged as an error, and the hands carry
 * on.
 */
#include "game/tools/scripts/random_hands.h"

#include <set>

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/graph/graph_owner.h"
#include "engine/scene/world.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/injuries_master_list.h"
#include "game/match/flow/match_manager.h"
#include "game/match/hud/pause_button.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"

namespace korvanta {

namespace {

constexpr float kLongestState = 100;   // seconds: a whole match may pass without an interruption

PlayerLogic& Somebody(TeamSide side) { return *PlayerLogicHelper::GetRandomPlayer(*TeamManager::Instance()->GetTeam(side)); }

// Nobody may get lost when players change places.
std::size_t CountPlayers() {
    // A set counts a player once even if he is in more than one list or also keeps the goal; empty
    // slots together add at most one null entry.
    std::set<const PlayerLogic*> all;
    for (Team* team : {TeamManager::Instance()->GetTeam1(), TeamManager::Instance()->GetTeam2()}) {
        for (const auto* list : {&team->GetPlayers(), &team->GetAlternatePlayers()})
            for (const auto& player : *list) all.insert(player.Get());
        all.insert(team->GetGoalKeeper());
    }
    return all.size();
}

// Whatever a pause may not change.
std::string HowAllStands() {
    const MatchManager& match = *MatchManager::Instance();
    const Scoreboard& score = *Scoreboard::Instance();
    std::string all = Format("{0}, {1}:{2} at {3}", match.Owner().Get<StateMachineOwner>()->CurrentState(), score.GetTeam1Score(),
                             score.GetTeam2Score(), score.MatchMinutes());
    const auto add = [&all](const std::string& who, Vec3 at) {
        // Whole hundredths: 1.234 becomes 123, so a drift in the last digits of a float seldom
        // looks like a move.
        const Vec3 rounded = glm::round(at * 100.0f);
        all += Format(", {0} {1} {2} {3}", who, rounded.x, rounded.y, rounded.z);
    };
    add("ball", Ball::Instance()->Position());
    for (const Team* team : {TeamManager::Instance()->GetTeam1(), TeamManager::Instance()->GetTeam2()})
        for (const auto& player : team->GetPlayers())
            if (player) add(player->GetPlayerId(), player->Position());
    return all;
}

}   // namespace

void RandomHands::OnStart() {
    Listen<EvnPauseEnter, &RandomHands::OnPauseEnter>(*this);
    Listen<EvnPauseExit, &RandomHands::OnPauseExit>(*this);
    Listen<EvnTimeOver, &RandomHands::OnTimeOver>(*this);
}

void RandomHands::OnDestroy() {
    Input::Reset();
    if (ends != 1) Log::Error("A match ended {0} times", ends);
}

void RandomHands::OnFrame() {
    const auto* score = Scoreboard::IfAny();
    const bool plays = score && !score->IsTimeOver();
    if (plays) Watch();
    // Unscaled, so that gestures and rests run on when the game's time stands still; otherwise no
    // Escape would end a pause.
    const float delta = Clock::UnscaledDelta();
    if (hand.GoesOn(delta)) return;
    if ((rest -= delta) > 0) return;
    // Stands before the check of plays, so that what is still held is let go even when the match
    // is over.
    hand.LetGo();
    if (!plays) return;
    rest = Random::Range(0.02f, 0.5f);
    if (PauseScreenManager::IsPauseActive()) return Hand::Press(Key::Escape);
    Act();
}

void RandomHands::Act() {
    // One draw against rising limits: 45% drags, 25% taps, 23% keys, 4% interruptions, 3% leaving.
    // A draw of 0.95 interrupts.
    const float chance = Random::Value();
    if (chance < 0.45f) hand.DragAnywhere();
    else if (chance < 0.7f) Hand::Tap(Hand::Somewhere());
    else if (chance < 0.93f) PressKey();
    else if (chance < 0.97f) Interrupt();
    else Leave();
}

void RandomHands::PressKey() {
    constexpr std::array kKeys{Key::Left,      Key::Right, Key::Up, Key::Down, Key::Space, Key::Enter,
                               Key::LeftShift, Key::A,     Key::S,  Key::D,    Key::W};
    hand.Hold(Random::Pick(kKeys));
}

void RandomHands::Interrupt() {
    MatchManager& match = *MatchManager::Instance();
    if (!match.IsCurrentStatePlaying() || match.IsPaused()) return;
    const auto side = static_cast<TeamSide>(Random::Range(0, 2));
    PlayerLogic &one = Somebody(side), &other = Somebody(OtherSide(side));
    switch (Random::Range(0, 8)) {
        case 0: return match.SetGoalForTeam(side, nullptr);
        case 1: return match.SetPenaltyForTeam(FoulSentence::FoulNoCard, &one, &other);
        case 2: return match.SetFoul(static_cast<FoulSentence>(Random::Range(1, 4)), one, other);
        case 3: return match.SetGoalKick(side);
        case 4: return match.SetThrowIn(side, Random::Range(-29.0f, 29.0f), Random::Value() < 0.5f);
        case 5: return match.SetPlayerInjury(one, *InjuriesMasterList::Instance().GetInjuriesEntryBy(1));
        case 6: return match.ExpulsePlayer(one);
        default: return match.ResetToKickOff(side);
    }
}

void RandomHands::Leave() {
    if (Random::Value() < 0.5f) return Hand::Press(Key::Escape);
    World::RunAppFocus(false);
    World::RunAppFocus(true);
}

void RandomHands::Watch() {
    const MatchManager& match = *MatchManager::Instance();
    // Only paused frames count, and the eighth alone takes the snapshot, so what still moves in
    // the first seven is not held against the pause.
    if (match.IsPaused() && ++pausedFrames == 8) atPause = HowAllStands();
    const std::string now = match.Owner().Get<StateMachineOwner>()->CurrentState();
    since = now == state ? since + Clock::Delta() : 0;
    state = now;
    // The exchange stores the new count even when nothing is reported. In the first frame of a
    // state since is 0, so a player sent off together with a change of state, 22 to 21, passes
    // silently.
    if (const std::size_t count = CountPlayers(); count != std::exchange(players, count) && since > 0)
        Log::Error("There are {0} players in {1}", count, state);
    if (since < kLongestState) return;
    Log::Error("A match stands still in {0}", state);
    // Starts the count again, so a lasting standstill is logged every 100 seconds and not each
    // frame.
    since = 0;
}

void RandomHands::OnPauseExit() {
    // After fewer than eight paused frames atPause still belongs to an earlier pause, or to none.
    if (Scoreboard::Instance()->IsTimeOver() || pausedFrames < 8 || state == "Injury") return;   // its curtain goes on falling
    if (const std::string now = HowAllStands(); now != atPause) Log::Error("Before a pause: {0}; after it: {1}", atPause, now);
}

}   // namespace korvanta
