/*
 * Takes one step per call of Update: put the cached outfield player on the stage, let a frame pass
 * so that he is drawn, take his shirt's texture, then the same for the keeper. The last step hides
 * the stage and returns to STOPPED, which HasFinished takes for done.
 */
#include "game/identity/kits/shirts_loader.h"

#include "game/identity/players/player_ui_camera.h"
#include "game/identity/players/portrait_generator.h"

namespace korvanta {

void ShirtsLoader::Update() {
    using enum LoadingSteps;
    if (currentStep == STOPPED) return;
    auto& stage = *PlayerUICamera::Instance();
    auto& photographer = *PortraitGenerator::Instance();
    switch (currentStep) {
        case CREATE_PLAYER_SHIRT_TEXTURE: stage.ShowCachedPlayer(CreationMode::FOR_PORTRAIT_SHIRT); break;
        case UPDATE_SHIRT_TEXTURE: photographer.UpdateShirtTexture1(false); break;
        case CREATE_GOAL_KEEPER_SHIRT_TEXTURE: stage.ShowCachedGK(CreationMode::FOR_PORTRAIT_SHIRT); break;
        case UPDATE_GOAL_KEEPER_SHIRT_TEXTURE:
            photographer.UpdateShirtTexture1(true);
            stage.Hide();
            currentStep = STOPPED;
            return;
        default: break;   // the stage is being drawn
    }
    // Counts on the steps having consecutive numbers in the order they run.
    currentStep = static_cast<LoadingSteps>(static_cast<int>(currentStep) + 1);
}

}   // namespace korvanta
