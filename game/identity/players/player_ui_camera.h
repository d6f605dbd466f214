#pragma once
#include <memory>
#include <string>

#include "engine/render/texture.h"
#include "game/core/singleton.h"
#include "game/identity/vocabulary.h"

namespace engine {
class SkinnedMeshRenderer;
}

namespace korvanta {

class PlayerAppearance;
class PlayerInfoRotator;
class TeamData;

// A hidden stage for single players, filmed for screens or for portraits. A player and a keeper of the club are chosen for
// it, who come when they are first shown, and their bodies alone for the pictures of the club's shirts. One place is for
// anybody else.
class PlayerUICamera final : public SceneSingleton<PlayerUICamera> {
public:
    static void Describe(Fields<PlayerUICamera>& f);

    void LoadCachedPlayers();
    void CheckAndReplaceCachedPlayers();   // when their cards may have left the squad
    void UpdateShirtPlayersTexture();      // after a change of kit or crest

    // Each hides whoever was shown before.
    void ShowCachedPlayer(CreationMode creationMode) { Show(player, creationMode); }
    void ShowCachedGK(CreationMode creationMode) { Show(goalKeeper, creationMode); }
    void CreateAndShowPlayer(PlayerAppearance& playerAppearanceDef, const TeamData* teamDef, CreationMode creationMode);
    void Hide();

    void ActivateCamera(CreationMode creationMode);
    std::shared_ptr<RenderTexture> GetUIRenderTexture() const;
    std::shared_ptr<RenderTexture> GetPortraitRenderTexture() const;
    void EnableRotation();
    void DisableRotation();

    int CachedPlayerNumber() const { return NumberOf(player); }   // on his shirt
    int CachedGKNumber() const { return NumberOf(goalKeeper); }

    Ref<Object> cameraUI, cameraPortrait, playerUIParent;
    Ref<Object> portraitView, shirtView;   // where the portrait camera stands for each
    Ref<PlayerInfoRotator> playerInfoRotator;
    Vec2 uiSize{750, 900}, portraitSize{200, 200};   // of the pictures, in pixels

protected:
    void Initialize() override;

private:
    struct Cached {
        bool keepsGoal;
        std::shared_ptr<PlayerAppearance> appearance;
        Ref<Object> model, shirt;
    };
    static int NumberOf(const Cached& cached);
    Object& Build(PlayerAppearance& look, bool keepsGoal, const TeamData* team, CreationMode creationMode);
    void Choose(Cached& cached);
    void Show(Cached& cached, CreationMode creationMode);
    void HidePlayers();

    Cached player{false}, goalKeeper{true};
    Ref<Object> nonCachedPlayer;
    std::string nonCachedPlayerId;
    CreationMode nonCachedMode = CreationMode::FOR_UI;
};

}   // namespace korvanta
