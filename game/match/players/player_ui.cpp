/*
 * Shows the signs that belong to a player: a ring at his feet and, on a canvas over his head,
 * name, stars, stamina bar, injury icon and ball cursor. The Show and Hide methods only switch the
 * parts. OnFrame updates the bar, the timer and the injury icon, then PlacePanel decides from
 * those switches whether the canvas is active and where it stands. Init makes the ring and hides
 * everything, while OnStart finds the canvas and fills in name and stars.
 */
#include "game/match/players/player_ui.h"

#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/canvas/label.h"
#include "engine/canvas/slider.h"
#include "engine/render/camera.h"
#include "engine/render/renderers.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/special_kick_manager.h"
#include "game/match/players/teams/team.h"
#include "game/match/world/ball.h"
#include "game/match/world/game_camera.h"
#include "game/squad/cards/player_data_props.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

void PlayerUI::Describe(Fields<PlayerUI>& f) {
    f("selectorPrefab", &PlayerUI::selectorPrefab);
    f("selectorTeam", &PlayerUI::selectorTeam);
    f("selectorControlledPlayer", &PlayerUI::selectorControlledPlayer);
    f("playerUIContainer", &PlayerUI::playerUIContainer);
    f("panelGroup", &PlayerUI::panelGroup);
    f("ballCursor", &PlayerUI::ballCursor);
    f("injuryIcon", &PlayerUI::injuryIcon);
    f("staminaBar", &PlayerUI::staminaBar);
    f("playerName", &PlayerUI::playerName);
    f("plate", &PlayerUI::plate);
    f("stars", &PlayerUI::stars);
}

void PlayerUI::Init(PlayerLogic& ofPlayer, const Team& team, bool keepsGoal) {
    player = ofPlayer;
    // Needed before the ring is marked below, as a keeper who is not selected shows none.
    isGoalKeeper = keepsGoal;
    // Though the computer may play for him at the moment.
    const bool isHumans = team.GetTeamSide() == TeamSide::Team1 && StartMatchInfo::team1CtrlBy == TeamControlledBy::Human;
    // For other teams selectorUI stays empty, and Mark then does nothing.
    if (isHumans && selectorPrefab) {
        Object& ring = Clone(*selectorPrefab, &Owner());
        ring.SetName("Selector");
        ring.SetLocalPosition({0, 0.05f, 0});
        selectorUI = ring;
        ShowControlledMarkerNotSelected();
    }
    HideAll();   // not in OnStart: whoever comes on later starts when he has been marked
}

void PlayerUI::OnStart() {
    player = Owner().Get<PlayerLogic>();
    Listen<&PlayerUI::OnBallChangeOwner>(*this);
    // Without a game camera the canvas stays empty, and PlacePanel returns at once.
    if (playerUIContainer && GameCamera::IsAvailable()) {
        canvas = Canvas::Above(playerUIContainer->Owner());
        canvas->camera = GameCamera::Instance()->GetCamera();
    }
    if (playerName) playerName->SetText(player->GetName());
    // The name of the quality value serves as the name of the layout, so the two must match.
    if (stars && player->GetPlayerData()) stars->LoadFromLayout(EnumName(player->GetPlayerData()->GetQuality()));
}

// Asks for the object's own switch and not for that of its parents. PlacePanel turns the canvas
// off itself, and a test that included parents could keep it off for good.
template <class T> static bool IsShown(const Ref<T>& thing) { return thing && thing->Owner().IsActiveSelf(); }

// Over his head, wherever the match is seen from. Most players have nothing to show: their canvas rests.
void PlayerUI::PlacePanel() {
    if (!canvas || !canvas->camera || !player) return;
    const bool hasPlate = IsShown(playerName) || IsShown(staminaBar);
    const bool isInTheAir = player->IsInSpecialKick() || Ask(&SpecialKickManager::IsInActionMode);
    const bool shows = (IsShown(ballCursor) || IsShown(injuryIcon) || hasPlate) && !isInTheAir;
    canvas->Owner().SetActive(shows);
    if (!shows) return;
    SetActive(plate, hasPlate);
    const Vec3 head = canvas->camera->WorldToScreen(player->Position() + Vec3(0, PlayerLogic::PLAYER_HEIGHT, 0));
    // Screen pixels become canvas units: 960 pixels at a scale of 2 are 480 units.
    playerUIContainer->SetAnchoredPosition(Vec2(head) / canvas->Scale());
    // Fades instead of jumping: at 6 a second, going from 1 to 0.2 takes about 0.13 s. Unscaled
    // time keeps the pace the same in slow motion.
    if (panelGroup) panelGroup->alpha = MoveTowards(panelGroup->alpha, hasPlate && HidesBall(head) ? 0.2f : 1, 6 * Clock::UnscaledDelta());
}

// In a crowd the ball may lie behind the name of somebody nearer to the viewer.
bool PlayerUI::HidesBall(Vec2 head) const {
    const auto* ball = Ball::IfAny();
    if (!ball) return false;
    const Vec2 above = (Vec2(canvas->camera->WorldToScreen(ball->Position())) - head) / canvas->Scale();
    constexpr float kAside = 65, kHeight = 80, kBall = 12;   // canvas units: of name, bar and stars, and what the ball adds
    // The box is 77 units to each side and reaches from 12 below the head point to 92 above it. A
    // ball 70 aside and 90 above counts as hidden, one 80 aside does not.
    return std::abs(above.x) < kAside + kBall && above.y > -kBall && above.y < kHeight + kBall;
}

void PlayerUI::OnFrame() {
    if (IsShown(staminaBar) && player && player->GetPlayerData()) {
        // The bar is already empty at a stamina of 0.05; 0.525 fills half of it.
        staminaBar->SetValue(InverseLerp(0.05f, 1, player->GetPlayerData()->GetMatchStamina()));
        staminaBar->ShowAtOnce();
    }
    // Zero seconds means no time limit, and the counter then does not advance.
    if (staminaSeconds > 0 && (staminaShown += Clock::UnscaledDelta()) > staminaSeconds) HideStamina();
    // Asked each frame, so an injury shows without an event of its own, but only while
    // mayShowInjury allows it.
    if (mayShowInjury && injuryIcon && player && player->GetPlayerData() && player->GetPlayerData()->IsInjured()) ShowInjuryIcon();
    // Comes last, so that the canvas follows the switches made above in the same frame.
    PlacePanel();
}

// The large ring is the human's own.
static void Mark(Object* ring, const std::shared_ptr<Material>& material, float size) {
    if (!ring) return;
    // Only width and depth grow; the height stays 1.
    ring->SetLocalScale({size, 1, size});
    if (auto* renderer = ring->GetBelow<MeshRenderer>(true)) renderer->material = material;
}

void PlayerUI::ShowAll() {
    mayShowInjury = true;
    if (player->IsTheControlledPlayer()) ShowControllerMarkerSelected();
    else ShowControlledMarkerNotSelected();
}

void PlayerUI::ShowControllerMarkerSelected() {
    Mark(selectorUI.Get(), selectorControlledPlayer, 2.6f);
    // The selected player gets his ring even as a keeper, unlike in
    // ShowControlledMarkerNotSelected.
    ShowMarker();
    SetActive(playerName, true);
    SetActive(stars, true);
}

void PlayerUI::ShowControlledMarkerNotSelected() {
    Mark(selectorUI.Get(), selectorTeam, 1.4f);
    SetActive(selectorUI, !isGoalKeeper);
    SetActive(playerName, false);
    SetActive(stars, false);
}

void PlayerUI::ShowMarker() { SetActive(selectorUI, true); }

void PlayerUI::HideMarker() { SetActive(selectorUI, false); }

void PlayerUI::Veil(bool isVeiled) {
    // Veiling uses flags apart from the active switches, so lifting the veil brings back just what
    // was shown before.
    if (canvas) canvas->Owner().isVeiled = isVeiled;
    if (auto* ring = selectorUI ? selectorUI->GetBelow<MeshRenderer>(true) : nullptr) ring->isHidden = isVeiled;
}

// Zero keeps the bar up until HideStamina is called.
void PlayerUI::ShowStamina() { ShowStaminaFor(0); }

void PlayerUI::ShowStaminaFor(float seconds) {
    // A timed request does not shorten a display without limit. A timed display does restart with
    // the new length, or loses its limit if seconds is 0.
    if (IsShown(staminaBar) && staminaSeconds == 0) return;   // who sprints on past a rival still sees what is left
    SetActive(staminaBar, true);
    staminaSeconds = seconds;
    staminaShown = 0;
}

void PlayerUI::HideStamina() {
    SetActive(staminaBar, false);
    staminaSeconds = 0;
}

void PlayerUI::ShowInjuryIcon() {
    mayShowInjury = true;
    SetActive(injuryIcon, true);
}

void PlayerUI::HideInjuryIcon() {
    // Without this, OnFrame would bring the icon back in the next frame while he is still injured.
    mayShowInjury = false;
    SetActive(injuryIcon, false);
}

void PlayerUI::HideSelection() {
    HideMarker();
    SetActive(playerName, false);
    SetActive(stars, false);
    SetActive(ballCursor, false);
}

void PlayerUI::HideAll() {
    HideSelection();
    HideStamina();
    HideInjuryIcon();
}

// Each change of owner sets the cursor on or off, so the former owner loses it by the same event.
// The first test keeps an empty player from matching an event that names nobody.
void PlayerUI::OnBallChangeOwner(const EvnBallChangeOwner& event) { SetActive(ballCursor, player && event.playerBallOwner == player); }

}   // namespace korvanta
