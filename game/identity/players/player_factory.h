#pragma once
#include <memory>

#include "engine/render/texture.h"
#include "game/core/singleton.h"
#include "game/identity/vocabulary.h"

namespace engine {
class Mesh;
class Template;
}   // namespace engine

namespace korvanta {

class PlayerAppearance;
class PlayerDataProps;
class PlayerLogic;
class Team;
class TeamData;

// Makes players out of looks: a body, what he wears on his head, and one texture with all his colours. They belong to
// whoever asked for them.
class PlayerFactory final : public SceneSingleton<PlayerFactory> {
public:
    using TexturePtr = std::shared_ptr<Texture>;
    static void Describe(Fields<PlayerFactory>& f);

    // In a team's shirt. His shorts and socks have the colours of his look: who dresses a team writes them there first.
    Object& CreatePlayer(PlayerAppearance& playerAppearance, bool isGoalKeeper, const TexturePtr& playerShirt, CreationMode creationMode);
    Object& CreatePlayer(PlayerDataProps& playerData, bool isGoalKeeper, const TexturePtr& playerShirt, CreationMode creationMode);
    PlayerLogic& CreatePlayerFromPlayerDataForGame(const std::shared_ptr<PlayerDataProps>& playerData, bool isGoalKeeper,
                                                   const TexturePtr& playerShirt, Team& team);
    // Dressed by the team, shorts and socks too, which stay in his look; without one in the shirt of his look with the
    // club's crest.
    Object& CreatePlayerFromPlayerDataForEditor(PlayerAppearance& playerDef, bool isGoalKeeper, const TeamData* teamDef,
                                                CreationMode creationMode);
    // The same for a player made before, when kit or crest have changed.
    void Redress(Object& player, PlayerAppearance& playerDef, const TeamData& teamDef) const;

    // A body's texture with nothing but the shirt.
    TexturePtr CreateTeamPlayerShirt(const TeamData& teamData, bool isGoalKeeper) const;
    TexturePtr CreateTeamPlayerShirtFromPlayerData(const PlayerAppearance& playerDef) const;
    static TexturePtr SetEmblem(const TexturePtr& emblemTex, const TexturePtr& playerTex, EmblemAlignment alignment);

    std::shared_ptr<Mesh> simplePlayerMesh, simpleGoalkeeperMesh;   // for matches in low quality

protected:
    void Initialize() override;

private:
    const Template& TemplateFor(bool isGoalKeeper, CreationMode creationMode) const;
    TexturePtr DressFor(const TeamData& teamDef, PlayerAppearance& playerDef) const;   // answers the shirt
    TexturePtr BuildPlayerTexture(const PlayerAppearance& playerDef, const TexturePtr& playerShirt) const;

    std::shared_ptr<Template> inGamePlayerTemplate, inGameGoalkeeperTemplate, tutorialGoalkeeperTemplate, editorPlayerTemplate,
        editorGoalkeeperTemplate, portraitPlayerTemplate;
};

}   // namespace korvanta
