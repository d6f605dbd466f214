#pragma once
#include <string>

#include "engine/canvas/image.h"
#include "game/core/singleton.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

// What lies over a lesson on the pitch: what to do, how often it is done, and buttons to begin it anew or to skip it.
class TutorialUI final : public SceneSingleton<TutorialUI> {
public:
    static void Describe(Fields<TutorialUI>& f);
    static constexpr auto frameOrder = FrameOrder::Hud;
    void OnStart() override;
    void OnFrame() override;

    void PointTo(Object& place) { target = place; }   // from the edge of the screen, whenever it is out of sight
    void ShowTutorialTitle(const std::string& txt);
    void HideTutorialTitle();
    void SetTutorialTitle(const std::string& txt);
    void ShowPassCounter(bool resetPassCounter);
    void HidePassCounter();
    void SetNumOfPasses(int numOfPasses);
    void ToggleRetryButton(bool value);
    void ToggleSkipButton(bool value);   // only for who has once done all lessons
    void EnableButtons() { buttonsEnabled = true; }

    Ref<Object> passCounter, tutorialTitle;
    Ref<Image> arrow;
    Ref<NorlUIButton> retryButton, skipButton;
    bool buttonsEnabled = true;   // one press counts, until the lesson has begun again

private:
    void OnRetryClicked();
    void OnSkipButtonClicked();

    Ref<Object> target;
    Ref<NorlUIMeshText> meshTextPassCounter, meshTextTutorialTitle;
};

// Starts the first lessons from a screen: for its buttons.
class TutorialOptionUI final : public SceneSingleton<TutorialOptionUI> {
public:
    static void Describe(Fields<TutorialOptionUI>& f);

    void StartWithTutorial();
    void StartClassic() {}
};

}   // namespace korvanta
