#pragma once
#include <string>
#include <vector>

#include "engine/scene/scenes.h"
#include "game/core/engine.h"

namespace korvanta {

class StadiumSequenceCamera;

// Loads all ten stadiums, one after the other, and shows the one whose number is pressed while a camera flies past it.
class StadiumSequenceLoader final : public Component {
public:
    static constexpr int kStadiums = 10;
    static void Describe(Fields<StadiumSequenceLoader>& f);
    void OnStart() override;
    void OnFrame() override;

    void ShowStadium(int sceneIndex);   // nothing happens before it is loaded
    static void ToggleSceneObjects(const Scene& scene, bool value);

    Ref<Object> exampleStadium;   // stands in the scene while it is built
    Ref<StadiumSequenceCamera> sequenceCamera;

private:
    void LoadNext();
    void OnSceneLoaded(Scene& scene, bool additive);

    std::vector<Ref<Scene>> scenes;
    int currentStadium = 0;
};

// The way back from a scene of the makers' own.
class InGameMenu final : public Component {
public:
    static void Describe(Fields<InGameMenu>& f);
    void Show() { igm->SetActive(true); }
    void Hide() { igm->SetActive(false); }
    void ReturnToMainMenu();

    Ref<Object> igm;
};

// Swaps two test scenes of baked light, at the keys 1 and 2.
class BakedSceneLoader final : public Component {
public:
    static void Describe(Fields<BakedSceneLoader>&) {}
    void OnStart() override;
    void OnFrame() override;
    void UnloadCurrentScene();

private:
    void OnSceneLoaded(Scene& scene, bool) { lastSceneLoaded = scene.Name(); }
    std::string lastSceneLoaded;
};

}   // namespace korvanta
