#pragma once
#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/singleton.h"

namespace engine {
class Camera;
}

namespace korvanta {

class PlayerAppearance;

// The hidden gym that the training screen shows: a treadmill for each slot, with whoever works out there.
class UITrainingCameras final : public SceneSingleton<UITrainingCameras> {
public:
    static constexpr const char* TRAINING_ANIMATION = "Sprint";
    static constexpr int FRAME_COUNT = 5;   // that the light waits

    static void Describe(Fields<UITrainingCameras>& f);
    void OnFrame() override;

    void LoadPlayers();   // the profile's; frees the slots of those who have left the squad
    void ShowAll();
    void FitView();   // to the width of the screen
    void HideAll();
    void AddPlayer(int index, std::string_view playerId);   // stands until his training starts
    void RemovePlayer(int index);
    void StartRuning(int index);
    void Cheer(int index);              // he has done it
    void UpdateShirtPlayersTexture();   // after a change of kit or crest

    Ref<Object> gymRoomGO, lightGO;
    Ref<Camera> view;
    std::vector<Ref<Object>> playerParents;   // on treadmills; one for each slot

private:
    struct Slot {
        Ref<Object> player;
        std::shared_ptr<PlayerAppearance> appearance;
    };
    void CreatePlayer(int index, std::string_view playerId);
    void Run(int index, bool on);   // his treadmill
    void Play(int index, const char* movement);

    std::array<Slot, 3> slots;
    std::int64_t lastFrameCount = 0;
    bool turnLightsOn = false;
};

}   // namespace korvanta
