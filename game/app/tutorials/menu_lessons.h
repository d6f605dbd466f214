#pragma once
#include <memory>
#include <string>

#include "game/app/tutorials/highlighted_areas.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/app/tutorials/tutorial_step.h"

namespace korvanta {

struct EvnDragPlayerBegin;
struct EvnDragPlayerEnd;

// A lesson that leads through screens. Its dialogs lead on by themselves, or wait for the player to touch the one thing
// that is lit; the screen that then opens tells so by TellLesson().
class MenuLesson : public ITutorialStep {
public:
    void Destroy() override;
    void OnUIAction() override;   // ends the dialog, and that leads on

protected:
    enum class From { Above, Below };

    template <class T = HighlightedObject> T& Light(Object& thing) {   // nothing else can be touched
        PutBack();
        T& highlighted = thing.GetOrAdd<T>();
        lit = highlighted;
        highlighted.Highlight();
        return highlighted;
    }
    void PointFrom(From side);   // at what is lit
    void PutBack();              // what was lit; the arrow goes
    static void Begin(TutorialType next);
    void GoBackAndBegin(TutorialType next);   // once the screen before stands

    Ref<HighlightedObject> lit;
};

// The first pack: its place in the menu, how it opens, what is in it.
class TutorialBoosterPack final : public MenuLesson {
public:
    enum class Step { NONE, WAITING_PACK_DETAILS, WAITING_OPENING };

    void Start() override;
    void OnDialogEnd(const std::string& dialogId) override;
    void OnUIAction() override;
    void PointAtStart(Object& button);   // of the screen with the pack's details
    void OnPackOpens();                  // a show of its own

    Step CurrentStep() const { return currentStep; }

private:
    void LightSlot();
    Step currentStep = Step::NONE;
};

// A player from the bench comes in.
class TutorialTeamManagement final : public MenuLesson {
public:
    static constexpr int FIELD_PLAYER_PORTRAIT = 6, RARE_PLAYER_PORTRAIT = 9;   // slots of the team
    enum class Step { NONE, WAITING_TEAM_SCREEN, WAITING_SUBSTITUTION };

    void Prepare() override;
    void Destroy() override;
    void Start() override;
    void OnDialogEnd(const std::string& dialogId) override;
    void OnNewDialogText(const std::string& dialogId) override;

    Step CurrentStep() const { return currentStep; }

private:
    void OnDragBegin(const EvnDragPlayerBegin&);
    void OnDragEnd(const EvnDragPlayerEnd& drag);

    Step currentStep = Step::NONE;
    Ref<TeamHighlightedObject> teamPanel;
};

// The club gets its name.
class TutorialEditTeam final : public MenuLesson {
public:
    enum class Step { NONE, WAITING_KIT_EDITOR, WAITING_NAME_CHANGE };

    void Start() override;
    void OnDialogEnd(const std::string& dialogId) override;
    void OnNewDialogText(const std::string& dialogId) override;
    void OnUIAction() override;

    bool IsAwaitingMore() const override { return currentStep == Step::WAITING_NAME_CHANGE; }

    Step CurrentStep() const { return currentStep; }

private:
    bool HasChosenName();

    Step currentStep = Step::NONE;
    std::string givenName;   // by the game, to a new club
    double askedAt = 0;      // for another
    bool hasTouchedBeside = false;
};

// To the first match of the career.
class TutorialPlayCup final : public MenuLesson {
public:
    enum class Step { NONE, WAITING_OPEN_CUP_SCREEN, WAITING_OPEN_FIXTURE, WAITING_OPEN_MATCH_INFO, WAITING_PLAY };

    void Prepare() override;
    void Destroy() override;
    void Start() override;
    void OnDialogEnd(const std::string& dialogId) override;

    Step CurrentStep() const { return currentStep; }

private:
    static void UncoverMap();
    Step currentStep = Step::NONE;
};

// A new lesson of the menus; null for those of the pitch.
std::shared_ptr<ITutorialStep> MakeMenuLesson(TutorialType type);

// Over the main menu, unless the player has had them or is having them.
void StartMenuLessons();

// The lesson that runs, if it is this one.
template <class Lesson> std::shared_ptr<Lesson> RunningLesson() {
    return TutorialManager::IsAnyActive() ? TutorialManager::Instance()->CurrentStepAs<Lesson>() : nullptr;
}

// The player has done what the lesson may be waiting for.
template <class Lesson> void TellLesson(typename Lesson::Step awaited) {
    if (const auto lesson = RunningLesson<Lesson>(); lesson && lesson->CurrentStep() == awaited) TutorialManager::Instance()->OnUIAction();
}

}   // namespace korvanta
