/*
 * Shows timed messages over the match and an arrow at the edge of the screen for the steered
 * player. The message classes fill their labels first and then call HudBand::Show, which starts
 * the slide and a countdown; the band's OnFrame runs that down and ends in Hide. The arrow works
 * apart from the bands: an event stores the player, and each frame PointFromEdge places, turns or
 * hides the icon from where he is on the screen.
 */
#include "game/match/hud/notifications.h"

#include <cmath>

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/scene/value_types.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/special_kick_manager.h"
#include "game/ui/screen_helpers.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

// --- the band ---

void HudBand::Describe(Fields<HudBand>& f) {
    f("slide", &HudBand::slide).Required();
    f("unscaledTime", &HudBand::unscaledTime);
}

// A second call replaces the time left instead of adding to it, and starts the slide afresh. The
// seconds must be above 0, since IsShown is read from the countdown: with 0 the band would slide
// in, and neither OnFrame nor Hide would send it out again.
void HudBand::Show(float seconds) {
    secondsLeft = seconds;
    slide->ComesBack = true;
    slide->SetIntroInitialFrame();
    slide->StartIntroTransition(true);
}

// The band counts as gone as soon as the outro starts, so a second call does not start it again.
void HudBand::Hide() {
    if (!IsShown()) return;
    secondsLeft = 0;
    slide->ComesBack = false;   // a pause may have sent it away before
    slide->StartOutroTransition();
}

void HudBand::OnFrame() {
    if (!IsShown()) return;
    const float delta = unscaledTime ? Clock::UnscaledDelta() : Clock::Delta();
    // Compared before subtracting, because Hide does nothing once secondsLeft is 0 or less. With
    // 0.01 s left and a frame of 0.016 s, Hide still finds a positive time and starts the outro.
    if (secondsLeft <= delta) return Hide();
    secondsLeft -= delta;
}

// --- what it says ---

namespace {

bool IsWhite(Color color) { return color == Color{1, 1, 1, 1}; }

// Callers ask for plain white, yellow and red: the look has its own.
Color InTheLook(Color color) {
    // Red is not looked at: {1, 1, 0} becomes "sun" and {1, 0, 0} becomes "bad". Where ParseColor
    // yields nothing, the caller's own colour stays.
    const bool isYellow = color.g > 0.9f && color.b < 0.1f;
    const bool isRed = color.g < 0.1f && color.b < 0.1f;
    return ParseColor(IsWhite(color) ? "paper" : isYellow ? "sun" : isRed ? "bad" : "").value_or(color);
}

// An empty text switches the label's whole object off, and the next text that is not empty
// switches it on again.
void Write(NorlUIMeshText& label, std::string_view text, Color color) {
    label.Owner().SetActive(!text.empty());
    label.SetText(std::string(text));
    label.SetColor(InTheLook(color));
}

}   // namespace

void MatchUINotification::Describe(Fields<MatchUINotification>& f) {
    f("band", &MatchUINotification::band).Required();
    f("lblNotif1", &MatchUINotification::lblNotif1).Required();
    f("lblNotif2", &MatchUINotification::lblNotif2).Required();
    f("card", &MatchUINotification::card).Required();
    f("whistle", &MatchUINotification::whistle).Required();
}

void MatchUINotification::Activate(std::string_view lbl1, Color lbl1Color, std::string_view lbl2, Color lbl2Color, float at) {
    Write(*lblNotif1, lbl1, lbl1Color);
    Write(*lblNotif2, lbl2, lbl2Color);
    // Both tests are needed: the overload for one line passes lbl1Color as lbl2Color too, so a
    // colour alone does not prove that there is a second line. Card and whistle exclude each
    // other.
    const bool isCard = !lbl2.empty() && !IsWhite(lbl2Color);
    card->SetColor(InTheLook(lbl2Color));
    card->Owner().SetActive(isCard);
    whistle->SetActive(!isCard);
    band->Show(at);
}

void GoalUIEffect::Describe(Fields<GoalUIEffect>& f) {
    f("band", &GoalUIEffect::band).Required();
    f("conceded", &GoalUIEffect::conceded).Required();
    f("lblGoal", &GoalUIEffect::lblGoal).Required();
}

void GoalUIEffect::ActivateGoalNotification(float at) { ActivateCustomNotification(Text("HUD", "Goal"), at); }

void GoalUIEffect::ActivateConcededNotification(float at) { conceded->Show(at); }

void GoalUIEffect::ActivateChampionNotification(float at) { ActivateCustomNotification(Text("HUD", "Champions"), at); }

// Goal, champions and custom messages share one label and one band, so a later one replaces the
// earlier. A conceded goal has a band of its own and leaves this label alone.
void GoalUIEffect::ActivateCustomNotification(std::string_view msg, float at) {
    lblGoal->SetTags({std::string(msg)});
    band->Show(at);
}

void ScoreUIEffect::Describe(Fields<ScoreUIEffect>& f) {
    f("band", &ScoreUIEffect::band).Required();
    f("scoreText", &ScoreUIEffect::scoreText).Required();
}

// The score is read here, so it has to be up to date before the call. Without a scoreboard nothing
// is shown.
void ScoreUIEffect::Show() {
    if (!Scoreboard::IsAvailable()) return;
    scoreText->SetTags({Scoreboard::Instance()->GetTeam1Score(), Scoreboard::Instance()->GetTeam2Score()});
    band->Show(DURATION);
}

// --- the edge marker ---

void PlayerReferenceUI::Describe(Fields<PlayerReferenceUI>& f) { f("icon", &PlayerReferenceUI::icon).Required(); }

// Until the first event arrives playerRef is empty, and OnFrame keeps the icon disabled.
void PlayerReferenceUI::OnStart() { Listen<&PlayerReferenceUI::OnControlledPlayerChanged>(*this); }

// Show and Hide switch the icon's object, OnFrame its enabled flag, so neither overwrites what the
// other has decided.
void PlayerReferenceUI::Show() { icon->Owner().SetActive(true); }
void PlayerReferenceUI::Hide() { icon->Owner().SetActive(false); }

void PlayerReferenceUI::OnFrame() {
    // Not while the computer plays, nor in the film of a super kick
    if (playerRef && playerRef->IsTheControlledPlayer() && !Ask(&SpecialKickManager::IsInActionMode))
        PointFromEdge(*icon, playerRef->Position());
    else icon->SetEnabled(false);
}

void PointFromEdge(Image& arrow, Vec3 place) {
    constexpr float MarginX = PlayerReferenceUI::MarginX, MarginY = PlayerReferenceUI::MarginY;
    const Camera* camera = Camera::Main();
    if (!camera) return arrow.SetEnabled(false);
    const Vec2 screen = camera->TargetSize();
    Vec3 at = camera->WorldToScreen(place);
    // A point behind the camera is projected mirrored, so x is turned round: on a screen 1920
    // wide, 500 becomes 1420. The y of 0 lies below MarginY, so such a place never counts as seen.
    if (at.z < 0) at = {screen.x - at.x, 0, 0};   // behind the camera, so beyond the lower edge
    // A little of it is seen as long as it has not gone far beyond the right and the upper edge.
    const bool isSeen = at.x >= MarginX && at.x <= screen.x + MarginX && at.y >= MarginY && at.y <= screen.y + MarginY;
    arrow.SetEnabled(!isSeen);
    Vec2 edge{Clamp(at.x, MarginX, screen.x - MarginX), 0};
    // Below the score, and in the corners below the meter and the buttons.
    const bool isInCorner = std::min(edge.x, screen.x - edge.x) * UnitsPerPixel() < 140;
    // 140, 228 and 124 are canvas units, while edge is in pixels until it is set as the anchored
    // position. With one unit a pixel and a height of 1080, the arrow stops at 852 in a corner and
    // at 956 elsewhere.
    edge.y = Clamp(at.y, MarginY, screen.y - (isInCorner ? 228 : 124) / UnitsPerPixel());
    arrow.GetRect().SetAnchoredPosition(edge * UnitsPerPixel());
    // The angle runs from the arrow to the place itself: 0 degrees when it lies straight to the
    // right, 90 when straight above.
    arrow.Owner().SetLocalEuler({0, 0, glm::degrees(std::atan2(at.y - edge.y, at.x - edge.x))});
}

}   // namespace korvanta
