#pragma once
#include "game/core/singleton.h"

namespace korvanta {

// Has the club's two shirts photographed, for all portraits to stand in: six calls of Update, one a frame.
class ShirtsLoader final : public Singleton<ShirtsLoader> {
public:
    enum class LoadingSteps {
        STOPPED = 0,
        CREATE_PLAYER_SHIRT_TEXTURE = 1,
        CREATE_PLAYER_SHIRT_TEXTURE_WAIT = 2,
        UPDATE_SHIRT_TEXTURE = 3,
        CREATE_GOAL_KEEPER_SHIRT_TEXTURE = 4,
        CREATE_GOAL_KEEPER_SHIRT_TEXTURE_WAIT = 5,
        UPDATE_GOAL_KEEPER_SHIRT_TEXTURE = 6
    };

    void StartLoading() { currentStep = LoadingSteps::CREATE_PLAYER_SHIRT_TEXTURE; }
    void Update();
    bool HasFinished() const { return currentStep == LoadingSteps::STOPPED; }

private:
    LoadingSteps currentStep = LoadingSteps::STOPPED;
};

}   // namespace korvanta
