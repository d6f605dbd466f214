#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/render/texture.h"
#include "game/core/singleton.h"
#include "game/identity/vocabulary.h"

namespace engine {
class Material;
class Mesh;
class SkinnedMeshRenderer;
}   // namespace engine

namespace korvanta {

class PlayerPartsFactory;
class TeamData;

// One kind of thing that players wear on their heads, to leaf through: which one is chosen, and the one put on.
class PlayerPartChoice {
public:
    struct Kind {
        const char *name, *meshes, *textures;   // the folders; all eyebrows share one texture
        int x, y;                               // in the body's texture
    };
    PlayerPartChoice(PlayerPartsFactory& rig, const Kind& kind) : rig(rig), kind(kind) {}

    int Amount() const;   // with none, which is option 0
    int Current() const { return current; }
    void Next() { current = (current + 1) % Amount(); }
    void Prev() { current = (current + Amount() - 1) % Amount(); }
    std::shared_ptr<Mesh> GetRandom() const;   // none is among them
    std::shared_ptr<Texture> GetTexture() const;
    void SetTexture(const std::shared_ptr<Texture>& tex);   // tinted; not for option 0

    void CreateNew();   // puts the chosen one on
    void CreateNew(int option);
    void Remove();

private:
    std::shared_ptr<Mesh> MeshOf(int option) const;

    PlayerPartsFactory& rig;
    const Kind& kind;
    int current = 0;
    Ref<Object> worn;
};

// Repaints the player whom menus and editors show: every new one of theirs becomes the current one.
class PlayerPartsFactory final : public SceneSingleton<PlayerPartsFactory> {
public:
    using TexturePtr = std::shared_ptr<Texture>;
    static void Describe(Fields<PlayerPartsFactory>& f);
    PlayerPartsFactory();
    void OnStart() override;

    void SetNewPlayer(Object& model, SkinnedMeshRenderer& skinnedMeshRenderer);
    // Pattern, number and the club's own crest, whosever kit it is.
    void ApplyFullShirtTexture(const TeamData& teamData, bool editingGoalKeeper, std::string_view playerNumber);

    // Tinted parts, into the body's texture
    void SetShortsTexture(const TexturePtr& tex);
    void SetSocksTexture(const TexturePtr& tex);
    void SetShoesTexture(const TexturePtr& tex);
    void SetEyeTexture(const TexturePtr& tex);
    void SetGlovesTexture(const TexturePtr& tex);
    void SetHeadAndArmsTexture(const TexturePtr& head, const TexturePtr& arms);
    void Paste(const TexturePtr& tex, int x, int y);

    // Shirts, in steps: each answers the new texture, and the last one is applied.
    int ShirtsAmount() const;   // of field players
    TexturePtr GetShirtTexture(int idx, bool isGoalKeeper) const;
    TexturePtr SetShirtTexture(int idx, const TexturePtr& tex);
    TexturePtr SetShirtNumber(std::string_view number, const TexturePtr& shirtNumbersTex, const TexturePtr& playerTex) const;   // in place
    TexturePtr SetEmblem(const TexturePtr& emblemTex, const TexturePtr& playerTex, EmblemAlignment alignment) const;
    TexturePtr SetSponsor(const TexturePtr& sponsorTex, const TexturePtr& playerTex) const;
    void ApplyTexture(const TexturePtr& playerTex);

    // What makers step through
    void SetMeshGoalKeeper();
    void SetMeshPlayer();
    static Object& PutOn(Object& neck, std::string name, std::shared_ptr<Mesh> mesh, std::shared_ptr<Material> material);
    void EnableTeeth();
    void DisableTeeth();
    PlayerPartChoice hair, beard, attach, eyebrows;
    int currentShirt = 0;

    Object* GetAttachProxyBone() const { return attachProxyBone.Get(); }   // the neck
    std::shared_ptr<Material> PlayerMaterial() const;

    std::shared_ptr<Mesh> playerMesh, goalKeeperMesh;

private:
    TexturePtr BodyTexture() const;   // null while nobody is shown

    Ref<SkinnedMeshRenderer> body;
    Ref<Object> attachProxyBone, teeth;
};

}   // namespace korvanta
