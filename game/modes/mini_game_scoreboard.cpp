/*
 * Keeps the running totals of a mini-game and shows them with the clock and the latest prize.
 * Amounts are added to the totals at once, while OnFrame lets the counters for skullies and gems
 * catch up, moves the clock and lifts the prize panel. Reset readies all of it for the selected
 * mini-game and leaves the clock standing until StartTimer. The time is kept as a share of the
 * whole, and IsTimeOver is true once that share reaches 1.
 */
#include "game/modes/mini_game_scoreboard.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/canvas/canvas.h"
#include "engine/scene/value_types.h"
#include "game/app/how_to_play_screen.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/core/audio_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/world/game_camera.h"
#include "game/modes/mini_games_master_list.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/team_data.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

static constexpr int kBeeps = 5;   // one for each of the last seconds

void MiniGameScoreboard::Describe(Fields<MiniGameScoreboard>& f) {
    using M = MiniGameScoreboard;
    f("scoreboardContainer", &M::scoreboardContainer).Required(), f("howToPlayButton", &M::howToPlayButton).Required();
    f("layout", &M::layout).Required();
    f("skulliesAmount", &M::skulliesAmount).Required(), f("gemsAmount", &M::gemsAmount).Required();
    f("xpAmount", &M::xpAmount).Required();
    f("scoreText", &M::scoreText).Required(), f("hiscoreText", &M::hiscoreText).Required();
    f("timeLeftBar", &M::timeLeftBar).Required(), f("useTimeLeft", &M::useTimeLeft), f("clockPulse", &M::clockPulse).Required();
    f("shout", &M::shout).Required(), f("shoutText", &M::shoutText).Required();
    f("prizePanel", &M::prizePanel).Required(), f("itemIcon", &M::itemIcon).Required(), f("itemText", &M::itemText).Required();
    f("gemIcon", &M::gemIcon), f("skullyIcon", &M::skullyIcon);
    f.Operation("ShowHowToPlay", &M::ShowHowToPlay);
}

void MiniGameScoreboard::OnStart() {
    Listen<EvnPauseEnter, &MiniGameScoreboard::OnPauseEnter>(*this);
    Listen<EvnPauseExit, &MiniGameScoreboard::OnPauseExit>(*this);
    // The button is there only if this mini-game build has a help screen to open.
    howToPlayButton->SetActive(NorlUIManager::Instance()->HasPrefab("HowToPlayScreen"));
    prizePanel->Owner().SetActive(false);
    // With no mini-game selected the board stays hidden, and OnFrame does nothing either.
    if (!StartMatchInfo::miniGameSelected) return Hide();
    Show();
    Reset();
}

void MiniGameScoreboard::Show() {
    // An event's layout goes before the choice between time and no time.
    layout->LoadFromLayout(EventChallengeManager::IsPlayingEvent() ? "EventChallenge" : useTimeLeft ? "UsingTime" : "NotUsingTime");
    scoreboardContainer->SetActive(true);
}

void MiniGameScoreboard::Reset() {
    skullies = gems = {};
    xp = 0;
    for (const auto& text : {skulliesAmount, gemsAmount, xpAmount}) text->SetTags({0});
    const auto& team = StartMatchInfo::team1Def;
    const auto kicker = team && !team->players.empty() ? Squad().GetPlayerData(team->players.front()) : nullptr;
    // The whole row goes, not just the number, when the kicker can't gain experience. If no kicker
    // is found the row stays.
    xpAmount->Owner().Parent()->SetActive(!kicker || !kicker->HasReachedMaxLevel());
    timeLeftAccumTime = 0;
    timeLeftBar->SetValue(1);
    timeLeftBar->ShowAtOnce();
    timerStarted = false;
    notifyOnSecond = kBeeps;
    score = 0;
    const auto& game = StartMatchInfo::miniGameSelected;
    const auto profile = UserDataManager::Instance().UserDataInfo();
    // Without a game the total is 0, which RunClock takes as time already over.
    maxTimeInSecs = game ? static_cast<float>(game->totalTimeInSecs) : 0;
    // initialHiscore keeps the value from before play, while hiscore climbs along with the score.
    initialHiscore = hiscore = game && profile ? game->GetHighScore(*profile) : 0;
    ShowScore();
}

// --- points and prizes ---

void MiniGameScoreboard::AddScore(int points) {
    score += points;
    // In an event the score leaves the shown high score where it was.
    if (!EventChallengeManager::IsPlayingEvent()) hiscore = std::max(hiscore, score);
    ShowScore();
}

void MiniGameScoreboard::ShowScore() {
    scoreText->SetTags({score});
    hiscoreText->SetTags({hiscore});
}

void MiniGameScoreboard::AddXPAmount(int amount) {
    xp += amount;
    // Only the shown figure has the factor. The plain sum is kept, because the result screen
    // multiplies it itself and would otherwise do so twice.
    xpAmount->SetTags({xp * GameConstants::energyDrinksModifier});   // as the result pays it
}

// All of a prize is won at once; only the eye follows it.
void MiniGameScoreboard::CountUp(Counter& counter, const Ref<NorlUIMeshText>& text) {
    if (counter.shown == counter.value) return;
    // One unit a call: a prize of 12 needs 12 calls, about 0.6 seconds at IncSpeed.
    text->SetTags({++counter.shown});
}

void MiniGameScoreboard::ShowPrize(PrizeItemType item, int amount, Vec3 at) {
    const auto* canvas = Canvas::Above(prizePanel->Owner());
    // Without a camera or canvas only the display is lost; the amounts were added separately.
    if (!GameCamera::IsAvailable() || !canvas) return;
    const Vec2 pixels(GameCamera::Instance()->GetCamera()->WorldToScreen(at));
    const Rect& room = *prizePanel->Owner().Parent()->Get<Rect>();
    // Goes from world to screen to the panel's parent, then takes off the parent's centre so that
    // the place is measured from there.
    prizeFrom = canvas->ScreenToLocal(pixels, room) - room.Local().Center();
    itemIcon->Owner().SetActive(item != PrizeItemType::NONE);
    if (item != PrizeItemType::NONE) itemIcon->SetSprite(item == PrizeItemType::GEMS ? gemIcon : skullyIcon);
    itemText->SetTags({amount});
    prizePanel->Owner().SetActive(true);
    prizeTime = 0;
    // Placed at once, so the panel doesn't appear for a frame where the last prize ended. A prize
    // still rising is simply replaced.
    RaisePrize();
}

void MiniGameScoreboard::RaisePrize() {
    constexpr float kRise = 100;   // canvas units a second
    // Ends after a second, and also as soon as the clock stands still, so no prize hangs frozen on
    // the screen in a pause.
    if (prizeTime > 1 || Clock::Scale() == 0) return prizePanel->Owner().SetActive(false);
    prizePanel->SetAnchoredPosition(prizeFrom + Vec2(0, prizeTime * kRise));
    // It fades as it climbs: at 0.25 seconds it is 25 units up and at an alpha of 0.75.
    prizePanel->Owner().Get<CanvasGroup>()->alpha = 1 - prizeTime;
}

// --- each frame ---

void MiniGameScoreboard::OnFrame() {
    if (!StartMatchInfo::miniGameSelected) return;
    if (timerStarted && useTimeLeft) RunClock();
    // Counts in fixed steps whatever the frame rate and keeps the remainder: a frame of 0.12
    // seconds from zero makes two steps and leaves 0.02.
    for (countTime += Clock::Delta(); countTime > IncSpeed; countTime -= IncSpeed) {
        CountUp(skullies, skulliesAmount);
        CountUp(gems, gemsAmount);
    }
    if (!prizePanel->Owner().IsActiveSelf()) return;
    prizeTime += Clock::Delta();
    RaisePrize();
}

void MiniGameScoreboard::RunClock() {
    if (IsTimeOver()) return;
    // Of 30 seconds, 15 played make a share of 0.5. A total of 0 or less goes straight to 1, which
    // avoids the division and ends the time at once.
    timeLeftAccumTime = maxTimeInSecs > 0 ? timeLeftAccumTime + Clock::Delta() / maxTimeInSecs : 1;
    timeLeftBar->SetValue(Clamp01(1 - timeLeftAccumTime));
    timeLeftBar->ShowAtOnce();
    // Beeps when the seconds left first drop below 5, then 4, and so on down to 1. Once
    // notifyOnSecond is 0 the clock runs out in silence.
    if (notifyOnSecond <= 0 || (1 - timeLeftAccumTime) * maxTimeInSecs >= notifyOnSecond) return;
    --notifyOnSecond;
    clockPulse->StartPulse();
    PlaySound(SndId::UiBeep);
}

void MiniGameScoreboard::Shout(const std::string& text) {
    shoutText->SetTags({text});
    // Put back to its start first, so that a shout soon after another plays in full.
    shout->Reset();
    shout->StartIntroTransition(true);
}

void MiniGameScoreboard::ShowHowToPlay() {
    MatchManager::Instance()->SetPause(true);
    // The match stays paused until the help screen calls back.
    HowToPlayScreen::ShowForMatch([] { Tell(&MatchManager::SetPause, false); });
}

}   // namespace korvanta
