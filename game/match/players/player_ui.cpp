#include "game/match/players/player_ui.h"

#include "engine/base/clock.h"
#include "engine/base/seam.h"
#include "engine/canvas/image.h"
#include "engine/canvas/rect.h"
#include "engine/render/camera.h"
#include "engine/render/renderers.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/squad/cards/player_data_props.h"
#include "game/ui/norl_ui_layout.h"
#include "game/ui/norl_ui_mesh_text.h"

namespace korvanta {

template <class T> static void Show(const Ref<T>& thing, bool visible) {
    if (!thing) return;
    if constexpr (std::is_same_v<T, Object>) thing->SetActive(visible);
    else thing->Owner().SetActive(visible);
}

void PlayerUI::Describe(Fields<PlayerUI>& f) {
    f("selectorPrefab", &PlayerUI::selectorPrefab);
    f("selectorTeam", &PlayerUI::selectorTeam);
    f("selectorControlledPlayer", &PlayerUI::selectorControlledPlayer);
    f("playerUIContainer", &PlayerUI::playerUIContainer);
    f("ballCursor", &PlayerUI::ballCursor);
    f("injuryIcon", &PlayerUI::injuryIcon);
    f("staminaBar", &PlayerUI::staminaBar);
    f("staminaBarContainer", &PlayerUI::staminaBarContainer);
    f("playerName", &PlayerUI::playerName);
    f("stars", &PlayerUI::stars);
}

void PlayerUI::Init(PlayerLogic& ofPlayer, const Team& team, bool keepsGoal) {
    player = ofPlayer;
    isGoalKeeper = keepsGoal;
    if (team.GetControlledBy() == TeamControlledBy::CPU || !selectorPrefab) return;
    Object& ring = Clone(*selectorPrefab, &Owner());
    ring.SetName("Selector");
    ring.SetLocalPosition({0, 0.05f, 0});
    selectorUI = ring;
    ShowControlledMarkerNotSelected();
}

void PlayerUI::OnStart() {
    player = Owner().Get<PlayerLogic>();
    HideAll();
    mayShowInjury = true;
    Listen<&PlayerUI::OnBallChangeOwner>(*this);
    SEAM("stands on a canvas of the match camera, with his name and stars");
}

void PlayerUI::OnFrame() {
    if (staminaBar && player && player->GetPlayerData())
        staminaBar->SetFillAmount(Clamp01((player->GetPlayerData()->GetMatchStamina() - 0.05f) / 0.95f));
    if (staminaSeconds > 0 && (staminaShown += Clock::UnscaledDelta()) > staminaSeconds) HideStamina();
    if (mayShowInjury && injuryIcon && player && player->GetPlayerData() && player->GetPlayerData()->IsInjured()) ShowInjuryIcon();
}

// The large ring is the human's own.
static void Mark(Object* ring, const std::shared_ptr<Material>& material, float size) {
    if (!ring) return;
    ring->SetLocalScale({size, 1, size});
    if (auto* renderer = ring->GetBelow<MeshRenderer>(true)) renderer->material = material;
}

void PlayerUI::ShowControllerMarkerSelected() {
    Mark(selectorUI.Get(), selectorControlledPlayer, 2.6f);
    ShowMarker();
    Show(playerName, true);
    Show(stars, true);
}

void PlayerUI::ShowControlledMarkerNotSelected() {
    Mark(selectorUI.Get(), selectorTeam, 1.4f);
    Show(selectorUI, !isGoalKeeper);
    Show(playerName, false);
    Show(stars, false);
}

void PlayerUI::ShowMarker() { Show(selectorUI, true); }

void PlayerUI::HideMarker() { Show(selectorUI, false); }

void PlayerUI::ShowStamina() { ShowStaminaFor(0); }

void PlayerUI::ShowStaminaFor(float seconds) {
    Show(staminaBarContainer, true);
    staminaSeconds = seconds;
    staminaShown = 0;
}

void PlayerUI::HideStamina() {
    Show(staminaBarContainer, false);
    staminaSeconds = 0;
}

void PlayerUI::ShowInjuryIcon() {
    mayShowInjury = true;
    Show(injuryIcon, true);
}

void PlayerUI::HideInjuryIcon() {
    mayShowInjury = false;
    Show(injuryIcon, false);
}

void PlayerUI::HideAll() {
    HideMarker();
    HideStamina();
    HideInjuryIcon();
    Show(playerName, false);
    Show(stars, false);
    Show(ballCursor, false);
}

void PlayerUI::OnBallChangeOwner(const EvnBallChangeOwner& event) { Show(ballCursor, player && event.playerBallOwner == player); }

}   // namespace korvanta
