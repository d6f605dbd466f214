#pragma once
#include <string>

#include "engine/canvas/input_field.h"
#include "game/core/engine.h"

namespace korvanta {

class PlayerAppearance;

// Shows one player of the catalog in one pose. Its object faces the camera.
class PlayerLoaderForPoses final : public Component {
public:
    static void Describe(Fields<PlayerLoaderForPoses>& f);
    void OnStart() override;
    void OnFrame() override;

    void LoadPlayerFromBlackNorl();
    void SetPlayerData(PlayerAppearance& pd);

private:
    void Choose(const std::string&);   // as typed

    std::string playerId;
    int poseNum = 10;
    int frameCounter = 0;
    Ref<InputField> idField, poseField;
    Ref<Object> player;
};

}   // namespace korvanta
