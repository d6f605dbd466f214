#pragma once
#include <functional>
#include <memory>

#include "engine/scene/object.h"
#include "game/app/tutorials/tutorial_step.h"
#include "game/match/vocabulary.h"
#include "game/ui/texts/text_id.h"

namespace korvanta {

class PlayerLogic;

// What the lessons on the pitch have in common: things of their own on the grass, a few players where they are needed,
// and a title that says what to do.
class TutorialDrill : public ITutorialStep {
public:
    void Update() override;   // whoever hesitates is shown once more
    void ResetTutorial() override;

protected:
    explicit TutorialDrill(const char* objectsPath) : objectsPath(objectsPath) {}

    void CreateObjects();   // those of an earlier try go
    void DestroyObjects();

    // Null where there is none.
    static PlayerLogic* FieldPlayer(TeamSide side, int index);
    static PlayerLogic* Keeper(TeamSide side);
    static void HideTeam(TeamSide side);
    static void Hide(PlayerLogic* player);
    static void Place(PlayerLogic* player, Vec3 place, Vec3 lookAt);   // shown, and doing nothing
    static void GiveBall(PlayerLogic& player, bool toHuman);

    static void BeginOverlay();   // while the lesson is set up
    static void EndOverlay();     // when it is done
    static void ShowTitle(TextId text);
    void Speak(const std::string& dialogId, float delay = 0);   // and shows no more
    void ShowHow(std::function<void()> show);                   // by a drawn hand
    // How to drag: up, and by -1 to the left or by 1 to the right; as far as a run takes, or a sprint.
    void ShowStick(float aside, bool sprints = false);
    static void DrawStick(Vec2 way);

    Ref<Object> tutorialObjects;

private:
    void Draw();

    const char* objectsPath;
    std::function<void()> hint;
    float hesitation = 0;   // seconds since the player did anything or was shown
};

}   // namespace korvanta
