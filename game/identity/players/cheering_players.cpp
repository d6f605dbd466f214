/*
 * Shows players of flesh inside flat menus: a stage with its own camera is cloned, players are put
 * on it, and the camera draws into a texture that the RawImage beside the component displays.
 * CheeringPlayers puts two of the line-up there and moves them whenever the picture's size
 * changes; PlayerFigure puts one there, chosen by id. Both own their stage and destroy it when
 * disabled, so enabling always builds a new one.
 */
#include "game/identity/players/cheering_players.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/canvas/size_watch.h"
#include "engine/motion/animator.h"
#include "engine/render/camera.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/core/layer.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/players/player_factory.h"
#include "game/identity/players/player_ui_attitude.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/team_data.h"

namespace korvanta {

static constexpr const char* kCheer = "attitude4";

// Several screens may show somebody at once: each stage has a place of its own, out of the others' sight.
static Ref<Object> OpenStage(RawImage& picture) {
    constexpr int kPlaces = 64;
    constexpr float kApart = 40;
    static int last = 0;
    const auto design = Resources::Load<Template>("PlayerParts/Stages/Cheers");
    // Without a signed-in squad, the stage's template or the factory, the picture is switched off
    // and callers get null, which they must check.
    picture.SetEnabled(UserDataManager::Instance().UserDataTeamPlayers() && design && PlayerFactory::IsAvailable());
    if (!picture.IsEnabled()) return nullptr;
    Object& stage = Clone(*design);
    // Places are handed out in a ring: the first stage moves 40 to the side, the 63rd 2520, the
    // 64th 0 again. Up to 64 stages opened in a row therefore stand apart.
    last = (last + 1) % kPlaces;
    stage.SetLocalPosition(stage.LocalPosition() + Vec3(kApart * static_cast<float>(last), 0, 0));
    const Vec2 size = picture.GetRect().Size();
    Camera& camera = *stage.GetBelow<Camera>();
    // A picture that has no size yet still gets a texture of 8 by 8.
    camera.target = std::make_shared<RenderTexture>(std::max(ToInt(size.x), 8), std::max(ToInt(size.y), 8));
    picture.SetTexture(camera.target);
    return stage;
}

// In the club's kit, and in a pose or his own
static Object& Enter(Object& stage, PlayerAppearance& look, float turn, const std::string& pose) {
    const auto team = Squad().GetTeamData();
    // The team's colours for shorts and socks are written into the look that is passed in, not
    // into a copy.
    Object& player =
        PlayerFactory::Instance()->CreatePlayerFromPlayerDataForEditor(look, look.isGoalKeeper, team.get(), CreationMode::FOR_UI);
    player.SetParent(&stage);
    player.SetLocalPlace(Vec3(0), FromEuler({0, 180 + turn, 0}), Vec3(1));
    player.SetLayerDeep(Layer::PlayerUINum);
    if (pose.empty()) return player;
    // CreatePlayer has already had this component load his own attitude; it goes, so that the pose
    // asked for is the one that counts.
    if (auto* attitude = player.GetBelow<PlayerUIAttitude>()) engine::Destroy(*attitude);
    auto* animator = player.GetBelow<Animator>();
    if (!animator) return player;
    animator->Rebind();   // his own pose would come first
    animator->SetTrigger(pose);
    return player;
}

void CheeringPlayers::Describe(Fields<CheeringPlayers>& f) {
    f("edge", &CheeringPlayers::edge);
    f("turn", &CheeringPlayers::turn);
}

void CheeringPlayers::OnEnable() {
    auto& picture = *Owner().Get<RawImage>();
    if (!(stage = OpenStage(picture))) return;
    const auto team = Squad().GetTeamData();
    const auto& forwards = team->playerDatas;   // the line-up ends with them
    for (std::size_t i = 0; i < players.size(); ++i) {
        // Player 0, on the left, is the last of the starters and player 1 the one before: with
        // eleven starters, indices 10 and 9. An empty place leaves that side empty.
        const auto& card = forwards[TeamData::START_PLAYERS - 1 - i];
        if (card && card->AppearanceDefinition()) players[i] = Enter(*stage, *card->AppearanceDefinition(), i == 0 ? -turn : turn, kCheer);
    }
    // Enter puts both players in the middle of the stage; only Fit moves them apart.
    SizeWatch::Follow(picture.GetRect(), {this, &CheeringPlayers::Fit});
}

void CheeringPlayers::Fit() {
    if (!stage) return;
    const Vec2 size = glm::max(Owner().Get<Rect>()->Size(), Vec2(8));
    const Camera& camera = *stage->GetBelow<Camera>();
    camera.target->Resize(ToInt(size.x), ToInt(size.y));
    const float distance = std::abs(camera.Owner().LocalPosition().z);
    // Half the width seen at the players' distance, less the margin. With a distance of 5, a field
    // of view of 30 degrees and a picture twice as wide as high: 5 * tan(15) * 2 = 2.68, less 0.55
    // gives 2.13 to each side.
    const float side = distance * std::tan(glm::radians(camera.fieldOfView / 2)) * size.x / size.y - edge;
    if (players[0]) players[0]->SetLocalPosition({-side, 0, 0});
    if (players[1]) players[1]->SetLocalPosition({side, 0, 0});
}

void CheeringPlayers::OnDisable() {
    if (stage) engine::Destroy(*stage);
    stage = nullptr;
}

void PlayerFigure::Describe(Fields<PlayerFigure>& f) {
    f("pose", &PlayerFigure::pose);
    f("turn", &PlayerFigure::turn);
}

// Brings back whoever was asked for last. Show can therefore be called on an inactive object: it
// keeps the id and stops before opening a stage.
void PlayerFigure::OnEnable() { Show(std::string(playerId)); }

void PlayerFigure::OnDisable() {
    if (stage) engine::Destroy(*stage);
    stage = nullptr;
}

void PlayerFigure::Show(const std::string& id) {
    // Takes down the former stage, so that repeated calls don't pile them up.
    OnDisable();
    playerId = id;
    const auto row = PlayerPropertiesMasterList::Instance().GetEntryById(id);
    PlayerDataProps card(id, row ? row->appearanceId : "");
    auto& picture = *Owner().Get<RawImage>();
    // Off until OpenStage turns it on, so each early way out below leaves no old picture standing.
    picture.SetEnabled(false);
    if (!row || !Owner().IsActive() || !card.AppearanceDefinition() || !(stage = OpenStage(picture))) return;
    Enter(*stage, *card.AppearanceDefinition(), turn, pose);
}

}   // namespace korvanta
