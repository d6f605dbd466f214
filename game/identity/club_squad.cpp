#include "game/identity/club_squad.h"

#include "engine/motion/animator.h"
#include "engine/render/mesh.h"
#include "engine/render/renderers.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/mini_json_utils.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/players/player_at_home.h"
#include "game/identity/players/player_factory.h"
#include "game/squad/ball_manager.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/team_data.h"

namespace korvanta {

void ClubSquad::Describe(Fields<ClubSquad>& f) { f("places", &ClubSquad::places), f("ball", &ClubSquad::ball); }

// He blinks while he waits, and stands differently now and then.
static void LetLive(Object& player, const PlayerDataProps& card, std::size_t place) {
    Object* neck = player.FindDeep("Character1_Neck");
    auto* animator = player.GetBelow<Animator>();
    const auto* body = player.GetBelow<SkinnedMeshRenderer>();
    if (!neck || !animator || !body) return;
    Object& lids = Object::Create("Eyelids", neck);
    auto& renderer = lids.Add<MeshRenderer>();
    renderer.mesh = Resources::Load<Mesh>("PlayerParts/Eyelids/Meshes/Eyelids01");
    renderer.material = body->material;
    lids.SetActive(false);
    auto& life = player.Add<PlayerAtHome>();
    life.animator = animator;
    life.eyelids = lids;
    const auto& row =
        card.GetPropertiesDef() ? card.GetPropertiesDef() : PlayerPropertiesMasterList::Instance().GetEntryById(card.playerId);
    life.attitudes = {row ? MiniJSONUtils::GetString(row->playerPropsDic, "AttitudeAnimation", "Idle") : "Idle",
                      "attitude" + std::to_string(11 + place), "attitude" + std::to_string(1 + place)};
}

// Unlike those of editors, nobody paints on him.
static void KeepOnlyDrawn(Object& player) {
    if (auto* body = player.GetBelow<SkinnedMeshRenderer>(true); body && body->material->texture) body->material->texture->isFinal = true;
}

void ClubSquad::OnStart() {
    members.resize(places.size());
    Listen<EvnPlayerEmblemChanged, &ClubSquad::Redress>(*this);
    Listen<EvnPlayerShirtChanged, &ClubSquad::Redress>(*this);
    Refresh();
}

void ClubSquad::ShowBall() {
    const auto chosen = Resources::Load<Template>(BallManager::GetBallTemplateName(Profile().selectedBallId));
    const auto* shape = chosen ? chosen->Root().GetBelow<MeshRenderer>() : nullptr;
    if (ball && shape) ball->mesh = shape->mesh;
}

void ClubSquad::Refresh() {
    const auto squad = UserDataManager::Instance().UserDataTeamPlayers();
    if (!squad || !PlayerFactory::IsAvailable()) return;
    ShowBall();
    const auto team = squad->GetTeamData();
    // From the forwards backwards; the line-up begins with the keeper.
    for (std::size_t i = 0; i < members.size(); ++i) {
        Member& member = members[i];
        const auto& card = team->playerDatas[i + 1 == members.size() ? 0 : TeamData::START_PLAYERS - 1 - i];
        if (member.card == card) continue;
        Destroy(member.player);
        member = {card, nullptr};
        if (!card || !card->AppearanceDefinition()) continue;
        PlayerAppearance& look = *card->AppearanceDefinition();
        member.player =
            PlayerFactory::Instance()->CreatePlayerFromPlayerDataForEditor(look, look.isGoalKeeper, team.get(), CreationMode::FOR_UI);
        member.player->SetParent(places[i].Get());
        KeepOnlyDrawn(*member.player);
        LetLive(*member.player, *card, i);
    }
}

void ClubSquad::Redress() {
    const auto team = Squad().GetTeamData();
    for (const Member& member : members) {
        if (!member.player) continue;
        PlayerFactory::Instance()->Redress(*member.player, *member.card->AppearanceDefinition(), *team);
        KeepOnlyDrawn(*member.player);
    }
}

}   // namespace korvanta
