/*
 * Keeps a player model for each occupied training slot and makes him sprint or cheer on his
 * treadmill. The profile's workingOutSlots, slots and playerParents are matched by one index.
 * LoadPlayers builds the models from the squad's cards and leaves the gym hidden. ShowAll reveals
 * it and picks each movement by the player's training time, and OnFrame brings the light in a few
 * frames later.
 */
#include "game/identity/players/ui_training_cameras.h"

#include "engine/base/clock.h"
#include "engine/motion/animator.h"
#include "engine/render/camera.h"
#include "engine/scene/value_types.h"
#include "game/core/layer.h"
#include "game/core/ui_effects.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/players/player_factory.h"
#include "game/identity/players/player_ui_attitude.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/team_data.h"

namespace korvanta {

void UITrainingCameras::Describe(Fields<UITrainingCameras>& f) {
    f("gymRoomGO", &UITrainingCameras::gymRoomGO).Required();
    f("lightGO", &UITrainingCameras::lightGO).Required();
    f("view", &UITrainingCameras::view).Required();
    f("playerParents", &UITrainingCameras::playerParents);
}

void UITrainingCameras::LoadPlayers() {
    auto& working = Profile().workingOutSlots;
    // The profile's list may be longer or shorter than the three slots; what has no counterpart is
    // passed over.
    for (std::size_t i = 0; i < slots.size() && i < working.size(); ++i) {
        if (working[i].empty()) continue;
        if (Squad().HasPlayer(working[i])) CreatePlayer(static_cast<int>(i), working[i]);
        else working[i] = {};
    }
    HideAll();
}

// Leaves the slot untouched when the card or its look is missing, so one that RemovePlayer has
// just emptied stays empty. Otherwise the treadmill is running at the end.
void UITrainingCameras::CreatePlayer(int index, std::string_view playerId) {
    const auto card = Squad().GetPlayerData(playerId);
    if (!card || !card->AppearanceDefinition()) return;
    Slot& slot = slots.at(static_cast<std::size_t>(index));
    slot.appearance = card->AppearanceDefinition();
    Object& player = PlayerFactory::Instance()->CreatePlayerFromPlayerDataForEditor(*slot.appearance, slot.appearance->isGoalKeeper,
                                                                                    Squad().GetTeamData().get(), CreationMode::FOR_UI);
    player.SetParent(playerParents.at(static_cast<std::size_t>(index)).Get());
    player.SetLayerDeep(Layer::PlayerUITrainingNum);
    if (auto* attitude = player.GetBelow<PlayerUIAttitude>()) engine::Destroy(*attitude);
    slot.player = player;
    Run(index, true);
}

// The treadmill sits on the parent of the object that holds the player. One without a
// TreadmillAnim is passed over, but an index beyond playerParents throws.
void UITrainingCameras::Run(int index, bool on) {
    auto* treadmill = playerParents.at(static_cast<std::size_t>(index))->Parent()->Get<TreadmillAnim>();
    if (!treadmill) return;
    if (on) treadmill->StartAnim();
    else treadmill->StopAnim();
}

void UITrainingCameras::AddPlayer(int index, std::string_view playerId) {
    RemovePlayer(index);
    CreatePlayer(index, playerId);
    // After CreatePlayer, which has started the treadmill.
    Run(index, false);
}

void UITrainingCameras::RemovePlayer(int index) {
    Slot& slot = slots.at(static_cast<std::size_t>(index));
    engine::Destroy(slot.player);
    // The appearance may stay behind, as it is read only where a player is set.
    slot.player = nullptr;
    Run(index, false);
}

void UITrainingCameras::Play(int index, const char* movement) {
    const Ref<Object>& player = slots.at(static_cast<std::size_t>(index)).player;
    if (!player || !player->IsActive()) return;   // ShowAll lets him move again
    auto& animator = *player->GetBelow<Animator>();
    animator.Rebind();   // or the pose in which he was made comes first
    animator.Play(movement);
}

void UITrainingCameras::StartRuning(int index) {
    Play(index, TRAINING_ANIMATION);
    Run(index, true);
}

void UITrainingCameras::Cheer(int index) {
    Play(index, "attitude4");
    Run(index, false);
}

void UITrainingCameras::HideAll() {
    for (const Slot& slot : slots) SetActive(slot.player, false);
    gymRoomGO->SetActive(false);
    lightGO->SetActive(false);
}

// Each treadmill stands above its panel, however wide the screen is: a third of what its margins leave.
void UITrainingCameras::FitView() {
    constexpr float kTreadmillGap = 1.62f, kScreenHeight = 1334, kMargins = 32;
    const Vec2 screen = view->TargetSize();
    // A target of 750 by 1334 gives (750 - 32) / 3 / 1.62, about 148 pixels for a metre.
    const float pixelsPerMetre = (kScreenHeight * screen.x / screen.y - kMargins) / 3 / kTreadmillGap;
    const float distance = glm::length(view->Owner().LocalPosition());
    // Half the height over the distance is the tangent of half the angle. In that example, with
    // the camera 10 metres from its parent's origin, the tangent is about 0.451 and the angle
    // about 48.6 degrees. A wider screen gets a smaller angle.
    view->fieldOfView = 2 * glm::degrees(std::atan(kScreenHeight / 2 / pixelsPerMetre / distance));
}

void UITrainingCameras::ShowAll() {
    gymRoomGO->SetActive(true);
    lightGO->SetActive(false);
    lastFrameCount = Clock::Frame();
    turnLightsOn = true;
    const auto& working = Profile().workingOutSlots;
    for (std::size_t i = 0; i < slots.size() && i < working.size(); ++i) {
        if (working[i].empty() || !slots[i].player) continue;
        // Comes before Cheer and StartRuning, since Play ignores an inactive player.
        slots[i].player->SetActive(true);
        const auto card = Squad().GetPlayerData(working[i]);
        // A player whose card is gone counts as finished.
        if (!card || card->IsTrainingTimeFinished()) Cheer(static_cast<int>(i));
        else StartRuning(static_cast<int>(i));
    }
}

void UITrainingCameras::OnFrame() {
    // If ShowAll ran in frame 100, the light comes on in the first OnFrame from frame 105 on.
    if (!turnLightsOn || Clock::Frame() - lastFrameCount < FRAME_COUNT) return;
    turnLightsOn = false;
    lightGO->SetActive(true);
}

// The models stay; they are dressed again from the looks that CreatePlayer kept and the team's
// present kit.
void UITrainingCameras::UpdateShirtPlayersTexture() {
    const auto team = Squad().GetTeamData();
    for (const Slot& slot : slots)
        if (slot.player) PlayerFactory::Instance()->Redress(*slot.player, *slot.appearance, *team);
}

}   // namespace korvanta
