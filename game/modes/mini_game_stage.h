#pragma once
#include "engine/motion/virtual_camera.h"
#include "game/core/singleton.h"

namespace korvanta {

class PlayerLogic;

// Where the player is seen once a mini-game is over: glad, or not.
class MiniGameStage final : public SceneSingleton<MiniGameStage> {
public:
    static void Describe(Fields<MiniGameStage>& f);

    void Show(PlayerLogic& player, bool isGlad);
    void Leave();

    Ref<VirtualCamera> view;
    Ref<Object> things;   // that belong to this picture alone

private:
    Ref<PlayerLogic> shown;
};

}   // namespace korvanta
