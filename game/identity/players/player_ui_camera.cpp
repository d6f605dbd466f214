/*
 * Stages players in front of two cameras that film into textures for the menus to show. The club's
 * field player and goalkeeper are cached: LoadCachedPlayers chooses their appearances, and Show
 * builds a model the first time it is wanted. Other players go through CreateAndShowPlayer, which
 * keeps a single model and replaces it when another player or picture is asked for. Both ways hide
 * all the models before activating one, so two players never stand on the stage together.
 * Initialize has to run before the render textures are fetched.
 */
#include "game/identity/players/player_ui_camera.h"

#include "engine/render/camera.h"
#include "engine/render/renderers.h"
#include "engine/scene/value_types.h"
#include "game/core/layer.h"
#include "game/core/string_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/players/player_factory.h"
#include "game/identity/players/player_parts_factory.h"
#include "game/identity/players/player_turning.h"
#include "game/squad/cards/team_data.h"

namespace korvanta {

// The objects are marked as required because the methods below use them without testing for null.
void PlayerUICamera::Describe(Fields<PlayerUICamera>& f) {
    f("cameraUI", &PlayerUICamera::cameraUI).Required();
    f("cameraPortrait", &PlayerUICamera::cameraPortrait).Required();
    f("playerUIParent", &PlayerUICamera::playerUIParent).Required();
    f("portraitView", &PlayerUICamera::portraitView).Required();
    f("shirtView", &PlayerUICamera::shirtView).Required();
    f("playerInfoRotator", &PlayerUICamera::playerInfoRotator).Required();
    f("uiSize", &PlayerUICamera::uiSize);
    f("portraitSize", &PlayerUICamera::portraitSize);
}

void PlayerUICamera::Initialize() {
    const auto film = [](Object& camera, Vec2 size) {
        camera.Get<Camera>()->target = std::make_shared<RenderTexture>(ToInt(size.x), ToInt(size.y));
    };
    film(*cameraUI, uiSize);
    film(*cameraPortrait, portraitSize);
}

std::shared_ptr<RenderTexture> PlayerUICamera::GetUIRenderTexture() const { return cameraUI->Get<Camera>()->target; }
std::shared_ptr<RenderTexture> PlayerUICamera::GetPortraitRenderTexture() const { return cameraPortrait->Get<Camera>()->target; }
void PlayerUICamera::EnableRotation() { playerInfoRotator->EnableRotation(); }
void PlayerUICamera::DisableRotation() { playerInfoRotator->DisableRotation(); }

void PlayerUICamera::ActivateCamera(CreationMode creationMode) {
    const bool isPortrait = creationMode == CreationMode::FOR_PORTRAIT || creationMode == CreationMode::FOR_PORTRAIT_SHIRT;
    cameraUI->SetActive(!isPortrait);
    cameraPortrait->SetActive(isPortrait);
    // One camera serves both kinds of portrait, so it is moved under the view that belongs to the
    // wanted one.
    if (isPortrait) cameraPortrait->SetParent(creationMode == CreationMode::FOR_PORTRAIT ? portraitView.Get() : shirtView.Get());
}

// --- the club's ---

int PlayerUICamera::NumberOf(const Cached& cached) { return cached.appearance ? cached.appearance->playerNum : 0; }

Object& PlayerUICamera::Build(PlayerAppearance& look, bool keepsGoal, const TeamData* team, CreationMode creationMode) {
    Object& built = PlayerFactory::Instance()->CreatePlayerFromPlayerDataForEditor(look, keepsGoal, team, creationMode);
    built.SetParent(playerUIParent.Get());
    // Set for the whole tree after the build, so that parts created along with the model are on
    // the stage's layer too.
    built.SetLayerDeep(Layer::PlayerUINum);
    return built;
}

// Without such a card in the squad the old one stays.
void PlayerUICamera::Choose(Cached& cached) {
    const auto look = cached.keepsGoal ? Squad().GetRandomGoalkeeper() : Squad().GetRandomOutfieldPlayer();
    if (!look) return;
    // The reference is emptied along with the model, which makes the next Show build one for the
    // new appearance.
    engine::Destroy(std::exchange(cached.model, nullptr));
    // A clone, so the cached appearance is separate from the squad's own card.
    cached.appearance = look->GetClone();
}

void PlayerUICamera::LoadCachedPlayers() {
    for (Cached* cached : {&goalKeeper, &player}) Choose(*cached);
}

void PlayerUICamera::CheckAndReplaceCachedPlayers() {
    // Replaces only those whose card has left the squad; the others keep their models, and the
    // user does not see a new random face on each check.
    for (Cached* cached : {&player, &goalKeeper})
        if (cached->appearance && !Squad().HasPlayer(cached->appearance->pid)) Choose(*cached);
    HidePlayers();
}

void PlayerUICamera::Show(Cached& cached, CreationMode creationMode) {
    // Nobody has been chosen, as when the squad has no such card. The stage is left as it was,
    // with whoever is on it.
    if (!cached.appearance) return;
    const bool isShirt = creationMode == CreationMode::FOR_PORTRAIT_SHIRT;
    // A reference to the slot itself, so the model built below is stored in the cache.
    Ref<Object>& shown = isShirt ? cached.shirt : cached.model;
    if (!shown) {
        // Build takes the appearance by mutable reference. The shirt picture gets a clone, so that
        // its build cannot change the appearance that the full model uses.
        const auto look = isShirt ? cached.appearance->GetClone() : cached.appearance;
        shown = Build(*look, cached.keepsGoal, Squad().GetTeamData().get(), creationMode);
    }
    playerInfoRotator->ResetRotation();
    // Hides the wanted model as well, so it has to come before SetActive(true).
    HidePlayers();
    shown->SetActive(true);
    // What the editors paint
    PlayerPartsFactory::Instance()->SetNewPlayer(*shown->Children().at(0), *shown->GetBelow<SkinnedMeshRenderer>());
    ActivateCamera(creationMode);
}

void PlayerUICamera::UpdateShirtPlayersTexture() {
    const auto team = Squad().GetTeamData();
    // A model exists only after Show has found an appearance, so the appearance needs no test
    // here. Models not yet built are skipped; they get the current kit when Show builds them.
    for (const Cached* cached : {&player, &goalKeeper})
        for (const Ref<Object>& one : {cached->model, cached->shirt})
            if (one) PlayerFactory::Instance()->Redress(*one, *cached->appearance, *team);
    nonCachedPlayerId.clear();   // he wears the old one
}

// --- anybody ---

// Shown again he is still there, unless another picture of him is wanted.
void PlayerUICamera::CreateAndShowPlayer(PlayerAppearance& playerAppearanceDef, const TeamData* teamDef, CreationMode creationMode) {
    playerInfoRotator->ResetRotation();
    HidePlayers();
    // Compares the id and the mode, not the look: the same player with a changed appearance keeps
    // his model as long as the remembered id stands.
    if (!nonCachedPlayer || creationMode != nonCachedMode || !SameId(playerAppearanceDef.pid, nonCachedPlayerId)) {
        engine::Destroy(nonCachedPlayer);
        nonCachedPlayer = Build(playerAppearanceDef, playerAppearanceDef.isGoalKeeper, teamDef, creationMode);
        nonCachedPlayerId = playerAppearanceDef.pid;
        nonCachedMode = creationMode;
    }
    nonCachedPlayer->SetActive(true);
    ActivateCamera(creationMode);
}

void PlayerUICamera::HidePlayers() {
    // Switches the models off without destroying them, so they can be shown again without a new
    // build.
    for (const Ref<Object>& one : {player.model, player.shirt, goalKeeper.model, goalKeeper.shirt, nonCachedPlayer}) SetActive(one, false);
}

void PlayerUICamera::Hide() {
    cameraUI->SetActive(false);
    cameraPortrait->SetActive(false);
    HidePlayers();
    // The full models stay for the next visit. A shirt model is built anew when Show is next asked
    // for one.
    for (Cached* cached : {&player, &goalKeeper}) engine::Destroy(std::exchange(cached->shirt, nullptr));   // its picture has been taken
}

}   // namespace korvanta
