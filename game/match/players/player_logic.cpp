/*
 * Ties a card, a team and a body together and runs the player's current action frame by frame.
 * SetPlayerData comes first and builds props and actions; InitMatch follows and starts the metrics
 * and the listening for changes of ball owner. From then on OnFrame updates the current action,
 * and UpdateAction starts the queued one when that has finished. The pass lock, the stamina and
 * the fading hang on the same frame loop, so a pause holds them all. The rest answers questions
 * about him from the card, the ball and the field, or changes his looks.
 */
#include "game/match/players/player_logic.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/graph/graph_owner.h"
#include "engine/motion/animator.h"
#include "engine/render/renderers.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/identity/players/player_parts_factory.h"
#include "game/match/flow/match_manager.h"
#include "game/match/players/player_action.h"
#include "game/match/players/player_look_at.h"
#include "game/match/players/player_mover.h"
#include "game/match/players/player_props.h"
#include "game/match/players/player_ui.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_properties.h"

namespace korvanta {

namespace {
constexpr double kLongestPassLock = 1;               // seconds of the real clock
constexpr float kFading = 2, kSeenThrough = 0.25f;   // seconds; opacity in the end
}   // namespace

void PlayerLogic::Describe(Fields<PlayerLogic>& f) {
    f("playerRegularMaterial", &PlayerLogic::playerRegularMaterial);
    f("playerTransparentMaterial", &PlayerLogic::playerTransparentMaterial);
}

void PlayerLogic::OnCreate() {
    ballProxyBone = Owner().FindDeep("ExtraBone_Ball");
    attachProxyBone = Owner().FindDeep("Character1_Neck");
    handProxyBone = Owner().FindDeep("Character1_RightHand");
    // His own: they bear his picture.
    for (auto* material : {&playerRegularMaterial, &playerTransparentMaterial})
        if (*material) *material = (*material)->Copy();
}

void PlayerLogic::OnFrame() {
    const auto* match = MatchManager::IfAny();
    if (match && match->IsPaused()) {
        // Moving the start along by the paused time keeps the elapsed part the same: a lock 0.4 s
        // old when the pause begins is still 0.4 s old when it ends.
        lockStartTime += static_cast<double>(Clock::UnscaledDelta());   // whoever waits for a pass waits on afterwards
        return;
    }
    if (!match || match->IsControlledByPlayer()) {
        UpdateAction();
        Fade();
    }
    if (playerProps && Does(PlayerActionType::Idle) && match && match->IsCurrentStatePlaying())
        playerProps->UpdateStaminaDuringMatch(false, false);
    if (lockUntilReceiveBall && Clock::RealNow() - lockStartTime > kLongestPassLock) lockUntilReceiveBall = false;
}

void PlayerLogic::UpdateAction() {
    if (!currentAction) return;
    currentAction->Update();
    // Update may itself clear the current action, so the reference is tested again before it is
    // asked whether it has finished.
    if (!currentAction || !currentAction->IsActionFinished()) return;
    currentAction = nullptr;
    if (!nextAction) return;
    // The slot is emptied before StartAction, so an action queued during that call is not wiped
    // afterwards.
    PlayerAction& queued = *nextAction;
    nextAction = nullptr;
    StartAction(&queued, false);
}

void PlayerLogic::OnDisable() {
    if (HasBall()) Ball::Instance()->SetPlayerOwner(nullptr, true);
}

// The order matters: GetName reads the card, and BuildActions comes after the props have been made
// from it. Without a card he keeps the props, the super kick and the name he had.
void PlayerLogic::SetPlayerData(std::shared_ptr<PlayerDataProps> card, Team& ownTeam, bool keepsGoal) {
    playerData = std::move(card);
    team = ownTeam;
    teamSide = ownTeam.GetTeamSide();
    isGoalKeeper = keepsGoal;
    Owner().SetName(GetName());
    if (playerData) playerProps = std::make_shared<PlayerProps>(playerData);
    BuildActions();
    if (playerData)
        if (const auto& row = playerData->LoadPlayerPropertiesDef())
            superKickAction = static_cast<SpecialActionType>(row->playerPropsDic["AmAttack"].AsInteger());
    if (PlayerUI* ui = UI()) ui->Init(*this, ownTeam, keepsGoal);
}

void PlayerLogic::InitMatch() {
    metrics.Init(*this);
    Listen<&PlayerLogic::OnBallChangeOwner>(*this);
}

void PlayerLogic::OnBallChangeOwner(const EvnBallChangeOwner&) { metrics.ResetMoveDecisionTime(); }

Team* PlayerLogic::GetTeam() const { return team.Get(); }

std::string PlayerLogic::GetPlayerId() const { return playerData ? playerData->playerId : std::string(); }

std::string PlayerLogic::GetName() const {
    if (playerData) return playerData->GetName();
    Log::Info("playerData is null for player {0}", Owner().Name());
    return Owner().Name();
}

std::string PlayerLogic::GetPlayerAppearanceId() const { return playerData ? playerData->appearanceId : std::string(); }

// Without a card he counts as Gk, so searches for field players by type pass him over.
PlayerType PlayerLogic::GetPlayerType() const { return playerData ? playerData->playerType : PlayerType::Gk; }

bool PlayerLogic::IsReadyToUse() const { return playerData && playerData->IsReadyToUse(); }

Team* PlayerLogic::GetOpposingTeam() const { return team ? team->GetOpposingTeam() : nullptr; }

Vec3 PlayerLogic::Position() const { return Owner().Position(); }

Animator* PlayerLogic::FindAnimator() const {
    // Found once and kept; while there is no model the search is repeated at each call, so one
    // that is attached later is still found.
    if (!animator) animator = Owner().GetBelow<Animator>();
    return animator.Get();
}

Animator& PlayerLogic::GetAnimator() const { return *FindAnimator(); }

PlayerMover& PlayerLogic::GetMover() const { return *Owner().Get<PlayerMover>(); }

PlayerUI* PlayerLogic::UI() const { return Owner().Get<PlayerUI>(); }

bool PlayerLogic::HasBall() const { return Ask(&Ball::GetBallPlayerOwner) == this; }

bool PlayerLogic::MayUseHands() const {
    // Each side guards the area of its own number; in the other one a keeper may not use his
    // hands.
    const FieldLocation area = teamSide == TeamSide::Team1 ? FieldLocation::Area1 : FieldLocation::Area2;
    return isGoalKeeper && Field::Instance()->GetHalfOrArea(Position()) == area;
}

// Who runs with it has it at his feet.
bool PlayerLogic::HasBallInHands() const { return HasBall() && !Does(PlayerActionType::RunToDir) && MayUseHands(); }

bool PlayerLogic::TeamHasBall() const { return team && team->HasBall(); }

PlayerLogic* PlayerLogic::GetPlayerAskingForBall() {
    // Copied out before the field is cleared: a request is answered once, and a second call gives
    // null until somebody asks again.
    PlayerLogic* asking = askingForBall.Get();
    askingForBall = nullptr;
    return asking;
}

void PlayerLogic::SetYellowCard() { ++playerProps->yellowCardCount; }

void PlayerLogic::SetRedCard() {
    // ShowPlayer undoes the hiding but not this flag, so IsPlayingInField stays false even if he
    // is shown again.
    expulsed = true;
    HidePlayer();
}

void PlayerLogic::AttachCup(const Template& cup, Vec3 localPos, Quat localRot) {
    Object& held = Clone(cup, handProxyBone ? handProxyBone.Get() : &Owner());
    held.SetLocalPosition(localPos);
    held.SetLocalRotation(localRot);
}

void PlayerLogic::CatchBall(bool catchBall) {
    if (Animator* model = FindAnimator()) model->SetBool("catch", catchBall);
}

void PlayerLogic::LookAtBall(bool val) {
    if (auto* head = Owner().GetBelow<PlayerLookAt>()) head->LookAtBall(val);
}

// A mouth lies over that of the body: the laughing one he may have by nature, or a sad one.
void PlayerLogic::LookSad(bool val) {
    const auto* body = Owner().GetBelow<SkinnedMeshRenderer>();
    if (!attachProxyBone || !body) return;
    if (Object* teeth = attachProxyBone->Child("Teeth01")) teeth->SetActive(!val);
    Object* frown = attachProxyBone->Child("Frown01");
    // The frown is made the first time he has to look sad and only switched on and off after that;
    // looking up the child by name finds it again.
    if (val && !frown)
        frown = &PlayerPartsFactory::PutOn(
            *attachProxyBone, "Frown01", Resources::Load<Mesh>("PlayerParts/Frowns/Meshes/Frown01/Frown01_match"), body->SharedMaterial());
    if (frown) frown->SetActive(val);
}

bool PlayerLogic::IsTheControlledPlayer() const { return Ask(&TeamManager::GetControlledPlayer) == this; }

void PlayerLogic::StopMove() {
    if (auto* mover = Owner().Get<PlayerMover>()) mover->StopMove();
    if (Animator* model = FindAnimator()) model->SetBool("move", false);
}

void PlayerLogic::ResetAnimator() {
    if (Animator* model = FindAnimator()) model->Rebind();
}

void PlayerLogic::Think() {
    auto* tree = Owner().Get<BehaviourTreeOwner>();
    if (tree && Owner().IsActive() && !tree->IsRunning()) tree->StartGraph();
}

void PlayerLogic::LockUntilReceiveBall() {
    lockUntilReceiveBall = true;
    lockStartTime = Clock::RealNow();
    CancelAllActions(true);
}

void PlayerLogic::SetControlledPlayer(bool isControlledByPlayer, bool) {
    PlayerUI* ui = UI();
    if (!ui) return;
    // The selected marker needs a human team as well; a player steered in a computer's team gets
    // the other marker and his stamina hidden.
    if (isControlledByPlayer && team && team->GetControlledBy() == TeamControlledBy::Human) return ui->ShowControllerMarkerSelected();
    ui->ShowControlledMarkerNotSelected();
    ui->HideStamina();
}

// Looks

void PlayerLogic::ActivateFX(PlayerFX fx) {
    static constexpr const char* kTemplates[] = {"CFXM_CircularLightWall", "CFXM_Tornado",    "CFXM2_PoisonCloud", "CFXM3_Ice_Shield",
                                                 "CFXM3_Fire_Shield",      "CFXM_GroundAura", "CFXM_SmokeTrail"};
    // The names stand in the order of PlayerFX; the assertion catches a missing name, not a
    // swapped one.
    static_assert(std::size(kTemplates) == static_cast<std::size_t>(PlayerFX::TotalNum));
    // The old effect goes off first, and the kind is None until the new one is really shown, so a
    // template that fails to load leaves no effect marked as active.
    if (currentEffectType != PlayerFX::None) effects[currentEffectType]->SetActive(false);
    currentEffectType = PlayerFX::None;
    if (fx == PlayerFX::None) return;
    Ref<Object>& effect = effects[fx];   // kept: a sprint begins every few seconds
    if (!effect) {
        const auto made = Resources::Load<Template>(std::string("Particles/") + kTemplates[static_cast<std::size_t>(fx)]);
        if (!made) return;
        effect = Clone(*made, &Owner());
    }
    effect->SetActive(true);
    currentEffectType = fx;
}

void PlayerLogic::DeactivateSprintFX() {
    // Another effect may have replaced the aura since the sprint began, and that one stays.
    if (currentEffectType == PlayerFX::CircularAura) DeactivateFX();
}

// All that he wears is painted with his body's material, but for his teeth: nobody sees them from afar.
void PlayerLogic::Wear(const std::shared_ptr<Material>& material) {
    auto* body = Owner().GetBelow<SkinnedMeshRenderer>();
    if (!body || !material || body->SharedMaterial() == material) return;
    // Held by its own pointer, since the loop replaces the body's material too; the other parts
    // are recognised by sharing it.
    const auto before = body->SharedMaterial();
    material->texture = body->ShownMaterial().texture;
    for (auto* part : Owner().GetAllBelow<MeshRenderer>())
        if (part->SharedMaterial() == before) part->SetSharedMaterial(material);
}

void PlayerLogic::SwitchMaterialToTransparent() {
    if (!playerTransparentMaterial) return;
    // Back to the default colour, since an earlier fade has left its alpha low.
    playerTransparentMaterial->color = {};
    fadeLeft = kFading;
    Wear(playerTransparentMaterial);
}

void PlayerLogic::SwitchMaterialToRegular() { Wear(playerRegularMaterial); }

void PlayerLogic::Fade() {
    if (fadeLeft <= 0) return;
    fadeLeft -= Clock::UnscaledDelta();
    // With 1 s left this gives 0.25 + 0.75 * 0.5 = 0.625. The material is there whenever fadeLeft
    // is above 0, as SwitchMaterialToTransparent sets that only after testing for one.
    playerTransparentMaterial->color.a = Lerp(kSeenThrough, 1, fadeLeft / kFading);
}

}   // namespace korvanta
