#include "game/identity/cheering_players.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/motion/animator.h"
#include "engine/render/camera.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/core/layer.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/player_appearance.h"
#include "game/identity/player_factory.h"
#include "game/identity/player_ui_attitude.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/team_data.h"

namespace korvanta {

static constexpr const char* kCheer = "attitude4";

void CheeringPlayers::Describe(Fields<CheeringPlayers>& f) {
    f("edge", &CheeringPlayers::edge);
    f("turn", &CheeringPlayers::turn);
}

void CheeringPlayers::OnEnable() {
    auto& picture = *Owner().Get<RawImage>();
    const auto squad = UserDataManager::Instance().UserDataTeamPlayers();
    const auto design = Resources::Load<Template>("PlayerParts/Stages/Cheers");
    picture.SetEnabled(squad && design && PlayerFactory::IsAvailable());
    if (!picture.IsEnabled()) return;
    stage = Clone(*design);
    Camera& camera = *stage->GetBelow<Camera>();
    const Vec2 size = picture.GetRect().Size();
    camera.target = std::make_shared<RenderTexture>(std::max(ToInt(size.x), 8), std::max(ToInt(size.y), 8));
    picture.SetTexture(camera.target);

    const float distance = std::abs(camera.Owner().LocalPosition().z);
    const float side = distance * std::tan(glm::radians(camera.fieldOfView / 2)) * size.x / std::max(size.y, 1.0f) - edge;
    const auto team = squad->GetTeamData();
    const auto& forwards = team->playerDatas;   // the line-up ends with them
    for (int i = 0; i < 2; ++i) {
        const auto& card = forwards[static_cast<std::size_t>(TeamData::START_PLAYERS - 1 - i)];
        if (!card || !card->AppearanceDefinition()) continue;
        PlayerAppearance& look = *card->AppearanceDefinition();
        Object& player =
            PlayerFactory::Instance()->CreatePlayerFromPlayerDataForEditor(look, look.isGoalKeeper, team.get(), CreationMode::FOR_UI);
        const float way = i == 0 ? -1.0f : 1.0f;
        player.SetParent(stage.Get());
        player.SetLocalPlace({way * side, 0, 0}, FromEuler({0, 180 + way * turn, 0}), Vec3(1));
        player.SetLayerDeep(Layer::PlayerUINum);
        if (auto* attitude = player.GetBelow<PlayerUIAttitude>()) engine::Destroy(*attitude);
        if (auto* animator = player.GetBelow<Animator>()) animator->SetTrigger(kCheer);
    }
}

void CheeringPlayers::OnDisable() {
    if (stage) engine::Destroy(*stage);
    stage = nullptr;
}

}   // namespace korvanta
