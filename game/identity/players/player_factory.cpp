/*
 * Builds a player by cloning the template for his role and purpose, then giving him a mesh, a
 * material of his own with one painted texture, and the models worn on his head. All ways of
 * making one end in the CreatePlayer that takes a look; the others first find the look, dress it
 * in a team's colours or prepare the player for a match. Shorts and socks are painted from the
 * look, so a team's colours have to be in it before the texture is built. Redress repeats only the
 * dressing and painting.
 */
#include "game/identity/players/player_factory.h"

#include "engine/base/log.h"
#include "engine/motion/skeleton.h"
#include "engine/render/renderers.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/app/quality_manager.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/core/layer.h"
#include "game/data/catalog/project_config_constants.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/players/player_parts_factory.h"
#include "game/identity/players/player_ui_attitude.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/team_data.h"

namespace korvanta {

using Config = ProjectConfigConstants;

void PlayerFactory::Describe(Fields<PlayerFactory>& f) {
    f("simplePlayerMesh", &PlayerFactory::simplePlayerMesh);
    f("simpleGoalkeeperMesh", &PlayerFactory::simpleGoalkeeperMesh);
}

// TemplateFor dereferences these without asking, so each of the six paths must lead to a template.
void PlayerFactory::Initialize() {
    inGamePlayerTemplate = Resources::Load<Template>(Config::PLAYER_TEMPLATE_PATH);
    inGameGoalkeeperTemplate = Resources::Load<Template>(Config::GK_TEMPLATE_PATH);
    tutorialGoalkeeperTemplate = Resources::Load<Template>(Config::GK_TUTORIAL_TEMPLATE_PATH);
    editorPlayerTemplate = Resources::Load<Template>(Config::PLAYER_FOR_EDITOR_TEMPLATE_PATH);
    editorGoalkeeperTemplate = Resources::Load<Template>(Config::GK_FOR_EDITOR_TEMPLATE_PATH);
    portraitPlayerTemplate = Resources::Load<Template>(Config::PLAYER_FOR_PORTRAIT_TEMPLATE_PATH);
}

const Template& PlayerFactory::TemplateFor(bool isGoalKeeper, CreationMode creationMode) const {
    switch (creationMode) {
        case CreationMode::FOR_GAME:
            if (!isGoalKeeper) return *inGamePlayerTemplate;
            return TutorialManager::IsAnyActive() ? *tutorialGoalkeeperTemplate : *inGameGoalkeeperTemplate;
        case CreationMode::FOR_UI: return isGoalKeeper ? *editorGoalkeeperTemplate : *editorPlayerTemplate;
        // Both kinds of portrait share one template, for keepers too.
        default: return *portraitPlayerTemplate;
    }
}

namespace {

enum class Detail { Full, Match, Low };   // as the models' files name their sizes

// Only matches use reduced models; menus and portraits show players close up and get the full ones
// whatever the quality setting.
Detail DetailFor(CreationMode creationMode) {
    if (creationMode != CreationMode::FOR_GAME) return Detail::Full;
    return QualityManager::Instance().GetQuality() == QualitySetting::QualityLow ? Detail::Low : Detail::Match;
}

void Attach(Object& neck, const char* folder, const char* kind, int number, Detail detail, const std::shared_ptr<Material>& material,
            bool castsShadow = true) {
    if (number < 1) return;
    const std::string name = Format("{0}{1:00}", kind, number);
    const char* const size = detail == Detail::Full ? "" : detail == Detail::Match ? "_match" : "_low";
    // Each model has a folder of its own name: hair 7 in a match is "Hair07/Hair07_match" below
    // the hair's folder, in low quality "Hair07/Hair07_low".
    auto mesh = Resources::Load<Mesh>(Format("{0}{1}/{1}{2}", folder, name, size));
    if (!mesh) {
        Log::Warning("A player goes without the model {0}, which is missing", name);
        return;
    }
    PlayerPartsFactory::PutOn(neck, name, std::move(mesh), material).Get<MeshRenderer>()->castsShadow = castsShadow;
}

// All but the teeth are coloured by the body's texture. What lies in the face throws no shadow of its own.
void AttachParts(Object& neck, const PlayerAppearance& look, Detail detail, const std::shared_ptr<Material>& body) {
    Attach(neck, Config::HAIR_MESH_PATH, "Hair", look.hairNum, detail, body);
    Attach(neck, Config::BEARD_MESH_PATH, "Beard", look.beardNum, detail, body);
    Attach(neck, Config::EYEBROWS_MESH_PATH, "Eyebrows", look.eyebrowsNum, detail, body, false);
    Attach(neck, Config::ATTACH_MESH_PATH, "Attach", look.attachNum, detail, body);
    // There is one set of teeth, so the flag becomes number 1 or, for none, 0, which Attach skips.
    Attach(neck, Config::TEETH_MESH_PATH, "Teeth", look.hasTeeth ? 1 : 0, detail, nullptr, false);
}

// A portrait is a head without its body, the picture of a shirt a body without its head.
std::shared_ptr<Mesh> Cut(const Mesh& body, int neck, bool keepsHead) {
    auto part = std::make_shared<Mesh>();
    // Vertices are copied whole, even those no longer used, so that the triangles' indices and the
    // skin's entries stay valid.
    part->vertices = body.vertices;
    part->skin = body.skin;
    // A vertex is the head's if its first bone is the neck with a weight above 127. The first
    // corner decides for the whole triangle, so those on the border go to exactly one part, and
    // head and body together make up the full mesh again.
    const auto isHead = [&](std::uint32_t vertex) { return body.skin[vertex].bones[0] == neck && body.skin[vertex].weights[0] > 127; };
    for (std::size_t i = 0; i + 2 < body.triangles.size(); i += 3)
        if (isHead(body.triangles[i]) == keepsHead)
            part->triangles.insert(part->triangles.end(), &body.triangles[i], &body.triangles[i] + 3);
    part->Apply();
    return part;
}

}   // namespace

Object& PlayerFactory::CreatePlayer(PlayerAppearance& playerAppearance, bool isGoalKeeper, const TexturePtr& playerShirt,
                                    CreationMode creationMode) {
    // Comes before everything that reads the look, so that name, texture and parts below agree
    // with it.
    Config::ConfigAppearance(playerAppearance, creationMode);
    Object& player = Clone(TemplateFor(isGoalKeeper, creationMode));
    player.SetName(Format("{0} (appearanceId)", playerAppearance.pid));
    // The template's first child has to be the model: the skeleton and the bone that carries the
    // head's parts are looked for there.
    Object& model = *player.Children().at(0);
    auto& body = *player.GetBelow<SkinnedMeshRenderer>();
    const Detail detail = DetailFor(creationMode);
    // Without a simple mesh, low quality keeps the template's own body.
    if (const auto& simple = isGoalKeeper ? simpleGoalkeeperMesh : simplePlayerMesh; detail == Detail::Low && simple) body.mesh = simple;

    // A copy, because players cloned from one template would otherwise share a material, and the
    // last one's texture would show on all of them.
    const auto material = body.ShownMaterial().Copy();
    const auto texture = BuildPlayerTexture(playerAppearance, playerShirt);
    texture->isFinal = creationMode == CreationMode::FOR_GAME;   // editors paint on those of menus
    material->texture = texture;
    body.SetSharedMaterial(material);
    // Cut makes a new mesh and leaves the template's alone, which other players still use.
    if (creationMode == CreationMode::FOR_PORTRAIT || creationMode == CreationMode::FOR_PORTRAIT_SHIRT)
        body.mesh =
            Cut(*body.mesh, model.Get<Skeleton>()->model->FindBone(Config::BONE_ATTACHMENT), creationMode == CreationMode::FOR_PORTRAIT);
    // Done after the material has its texture: hair, beard, eyebrows and attachments share it with
    // the body and take their colours from there. A shirt's picture has no head to put them on.
    if (creationMode != CreationMode::FOR_PORTRAIT_SHIRT)
        AttachParts(*model.Child(Config::BONE_ATTACHMENT), playerAppearance, detail, material);
    if (creationMode != CreationMode::FOR_GAME) {
        // Told last, when body and parts are complete. Players in matches skip this and load no
        // attitude from the menus.
        Tell(&PlayerPartsFactory::SetNewPlayer, model, body);
        if (auto* attitude = player.GetBelow<PlayerUIAttitude>()) attitude->LoadAttitudeAnimation(playerAppearance.pid);
    }
    return player;
}

Object& PlayerFactory::CreatePlayer(PlayerDataProps& playerData, bool isGoalKeeper, const TexturePtr& playerShirt,
                                    CreationMode creationMode) {
    auto look = playerData.AppearanceDefinition();
    if (!look) {
        Log::Warning("The catalog has no look {0} for {1}, who plays with another's", playerData.appearanceId, playerData.playerId);
        const auto anybody = PlayerAppearanceMasterList::Instance().GetRandomPlayerDataDefinition();
        // The substitute is stored in the card, so that the same player keeps this face next time.
        // It is a clone, since dressing him writes into the look and would otherwise change the
        // catalog's; an empty catalog gives a blank look.
        playerData.SetPlayerAppearanceDef(look = anybody ? anybody->GetClone() : std::make_shared<PlayerAppearance>());
    }
    return CreatePlayer(*look, isGoalKeeper, playerShirt, creationMode);
}

PlayerLogic& PlayerFactory::CreatePlayerFromPlayerDataForGame(const std::shared_ptr<PlayerDataProps>& playerData, bool isGoalKeeper,
                                                              const TexturePtr& playerShirt, Team& team) {
    Object& player = CreatePlayer(*playerData, isGoalKeeper, playerShirt, CreationMode::FOR_GAME);
    const bool isFirst = team.GetTeamSide() == TeamSide::Team1;
    // Tag and layer both follow the side; anything but Team1 counts as the second team.
    player.tag = isFirst ? "Team1" : "Team2";
    player.layer = isFirst ? Layer::PlayerTeam1Num : Layer::PlayerTeam2Num;
    auto& logic = *player.Get<PlayerLogic>();
    logic.SetPlayerData(playerData, team, isGoalKeeper);
    return logic;
}

// The look's own isGoalKeeper chooses between the two kits, for the colours as well as for the
// shirt.
PlayerFactory::TexturePtr PlayerFactory::DressFor(const TeamData& teamDef, PlayerAppearance& playerDef) const {
    playerDef.socksColor = playerDef.isGoalKeeper ? teamDef.gkSocksColor : teamDef.socksColor;
    playerDef.shortsColor = playerDef.isGoalKeeper ? teamDef.gkShortColor : teamDef.shortColor;
    return CreateTeamPlayerShirt(teamDef, playerDef.isGoalKeeper);
}

Object& PlayerFactory::CreatePlayerFromPlayerDataForEditor(PlayerAppearance& playerDef, bool isGoalKeeper, const TeamData* teamDef,
                                                           CreationMode creationMode) {
    // DressFor has to run before CreatePlayer, which paints shorts and socks from the look. It
    // goes by the look's flag while the template goes by isGoalKeeper, so callers should pass the
    // same value in both. Without a team the look's colours stay untouched.
    const auto shirt = teamDef ? DressFor(*teamDef, playerDef) : CreateTeamPlayerShirtFromPlayerData(playerDef);
    return CreatePlayer(playerDef, isGoalKeeper, shirt, creationMode);
}

void PlayerFactory::Redress(Object& player, PlayerAppearance& playerDef, const TeamData& teamDef) const {
    auto& body = *player.GetBelow<SkinnedMeshRenderer>(true);
    // DressFor is an argument here, so the new colours are in the look before painting begins.
    // Only the texture is replaced: mesh, parts and pose stay, and the player needn't be made
    // again.
    body.material->texture = BuildPlayerTexture(playerDef, DressFor(teamDef, playerDef));
}

}   // namespace korvanta
