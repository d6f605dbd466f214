/*
 * Shows stadiums and light test scenes to developers, one at a time, by number keys.
 * StadiumSequenceLoader loads its stadiums in a chain, where each loaded scene asks for the next;
 * they stay hidden until the last is in, and then the camera sequence starts. InGameMenu leads
 * back to the main menu. BakedSceneLoader instead unloads the old scene before it loads another.
 */
#include "game/tools/cheats/test_loaders.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/input/input.h"
#include "engine/scene/value_types.h"
#include "game/app/scene_loader.h"
#include "game/core/cheats.h"
#include "game/match/world/stadium_cameras.h"
#include "game/ui/norl_ui_canvas.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

// --- stadiums ---

void StadiumSequenceLoader::Describe(Fields<StadiumSequenceLoader>& f) {
    f("exampleStadium", &StadiumSequenceLoader::exampleStadium);
    f("sequenceCamera", &StadiumSequenceLoader::sequenceCamera).Required();
}

void StadiumSequenceLoader::OnStart() {
    SetActive(exampleStadium, false);
    // Listening starts before the first load, so that its arrival isn't missed and the chain can
    // go on.
    Scenes::Loaded().Add(this, &StadiumSequenceLoader::OnSceneLoaded);
    LoadNext();
}

// The number follows from what has arrived: with 2 scenes held, Stadium3 is next.
void StadiumSequenceLoader::LoadNext() { Scenes::LoadAdditive(Format("Stadium{0}", scenes.size() + 1)); }

void StadiumSequenceLoader::OnSceneLoaded(Scene& scene, bool) {
    // The event may also come for scenes loaded later, which must not join a full list.
    if (scenes.size() == kStadiums) return;
    scenes.emplace_back(scene);
    // Walks a copy, since destroying roots may change the scene's own list.
    for (Object* root : std::vector(scene.Roots())) {
        // Only the viewer's own camera films.
        if (root->Name() == "IntroSignManager" || root->Name() == "Main Camera") Destroy(*root);
        root->SetActive(false);
    }
    if (scenes.size() < kStadiums) return LoadNext();
    sequenceCamera->StartSequence();
    ShowStadium(0);
}

void StadiumSequenceLoader::ShowStadium(int sceneIndex) {
    // A negative index turns into a huge unsigned number, fails the range check and gives null.
    const auto at = [this](int index) { return static_cast<std::size_t>(index) < scenes.size() ? scenes[index].Get() : nullptr; };
    Scene* next = at(sceneIndex);
    if (!next || scenes.size() < kStadiums) return;
    // The old stadium is hidden before the new one shows, so the two don't overlap. Choosing the
    // current one again hides nothing.
    if (Scene* last = at(currentStadium); last && last != next) ToggleSceneObjects(*last, false);
    currentStadium = sceneIndex;
    Scenes::SetActive(*next);
    ToggleSceneObjects(*next, true);
}

void StadiumSequenceLoader::ToggleSceneObjects(const Scene& scene, bool value) {
    for (Object* root : std::vector(scene.Roots())) root->SetActive(value);
}

void StadiumSequenceLoader::OnFrame() {
    // The last stadium's number wraps to 0 and gets Digit0; 3, if not the last, gets Digit3. This
    // needs consecutive digit keys and at most ten stadiums.
    for (int number = 1; number <= kStadiums; ++number)
        if (Cheats::KeyDown(static_cast<Key>(static_cast<int>(Key::Digit0) + number % kStadiums))) return ShowStadium(number - 1);
}

// --- the way back ---

void InGameMenu::Describe(Fields<InGameMenu>& f) {
    f("igm", &InGameMenu::igm).Required();
    f.Operation("Show", &InGameMenu::Show), f.Operation("Hide", &InGameMenu::Hide);
    f.Operation("ReturnToMainMenu", &InGameMenu::ReturnToMainMenu);
}

void InGameMenu::ReturnToMainMenu() {
    Log::Info("ReturnToMainMenu");
    // Clock and canvases are put right before the load, so a pause or a veil isn't carried into
    // the menu.
    Clock::SetScale(1);
    for (const auto& canvas : NorlUIManager::Instance()->Canvases()) canvas->Owner().isVeiled = false;
    SceneLoader::Instance().ReloadStadium({});
}

// --- baked light ---

void BakedSceneLoader::OnStart() { Scenes::Loaded().Add(this, &BakedSceneLoader::OnSceneLoaded); }

void BakedSceneLoader::OnFrame() {
    const char* selected = Cheats::KeyDown(Key::Digit1)   ? "LightMapsTestScene"
                           : Cheats::KeyDown(Key::Digit2) ? "LightMapsTestScene2"
                                                          : nullptr;
    if (!selected) return;
    UnloadCurrentScene();
    Scenes::LoadAdditive(selected);
}

void BakedSceneLoader::UnloadCurrentScene() {
    // The exchange empties the name, so another call does nothing until a name is set again. The
    // scene may also be gone already, and then Find gives null.
    if (Scene* last = lastSceneLoaded.empty() ? nullptr : Scenes::Find(std::exchange(lastSceneLoaded, {}))) Scenes::Unload(*last);
}

}   // namespace korvanta
