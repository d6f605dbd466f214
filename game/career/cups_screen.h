#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/canvas/image.h"
#include "game/ui/back_key.h"
#include "game/ui/loading_screens.h"
#include "game/ui/popups/norl_ui_msg_box.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

class CupsScreen;
class MiniGamesEntry;
class NorlUITransitionPro;
class PooledObject;
class TournamentEntry;
class TournamentsProgressData;

enum class DiffcultyNames { EASY = 0, MEDIUM = 1, HARD = 2, EXPERT = 3 };
std::string DifficultyName(int difficulty);   // in the player's language

// The place where a cup is played: in colour once it is open.
class CupElement final : public Component {
public:
    static void Describe(Fields<CupElement>& f);
    void SetTournamentInfo(const TournamentEntry& entry, const TournamentsProgressData& progress);
    void ToggleElement(bool isSeen) { Owner().SetActive(isSeen); }
    float GetWidth() const { return Owner().Get<Rect>()->Size().x; }

    Ref<Image> locationImage;
    Ref<Object> lockIcon;
    std::shared_ptr<engine::Material> matLocationBlackAndWhite;
};

// What can be played there: the cup at one of four difficulties, or a mini-game.
class SettingEventItem final : public Component {
public:
    static void Describe(Fields<SettingEventItem>& f);

    void InitWithTournamentEvent(const std::shared_ptr<TournamentEntry>& entry, bool isUnlocked, CupsScreen& screen);
    void InitWithMiniGameEvent(const std::shared_ptr<MiniGamesEntry>& miniGame, CupsScreen& screen);
    void OnPlayClick();
    void NextDifficulty() { SetDifficulty(difficultySelected + 1); }
    void PrevDifficulty() { SetDifficulty(difficultySelected - 1); }

    Ref<NorlUILayout> typeLayout, iconActiveLayout;   // "Cup", "MiniGame"; "Active", "Locked"
    Ref<NorlUIButton> playButton;
    Ref<Object> difArrowLeft, difArrowRight, difficultyGroup, difficultyBlocker;
    Ref<NorlUIMeshText> titleText, descriptionText, playButtonText, minigameScoreText, difficultyText;
    std::array<Ref<Object>, 4> difficultyPips = {};
    Ref<Image> cupImage;

private:
    void SetDifficulty(int difficulty);
    void ShowDifficulty();
    void EnterNewTournament();
    bool IsBeingPlayed() const;

    Ref<CupsScreen> cupsScreen;
    int tournamentIdx = -1, difficultySelected = 0, highestDifficulty = 0;
    std::shared_ptr<MiniGamesEntry> miniGameInfo;   // none for the cup
};

// The cups one by one, and what can be played in each.
class CupsScreen final : public ScreenAfterLoading, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "CupsScreen";
    static constexpr float TIME_TO_TRANSITION = 0.5f;
    static void Describe(Fields<CupsScreen>& f);
    void OnFrame() override;
    void OnDisable() override;

    void NextCup() { ShowCup(currentTournamentIndex + 1); }
    void PreviousCup() { ShowCup(currentTournamentIndex - 1); }
    int CurrentIndex() const { return currentTournamentIndex; }
    void OnCloseClick();   // to the career map
    bool OnBackKey() override;
    void PlayTournament(int difficulty);
    void PlayMiniGame(const std::shared_ptr<MiniGamesEntry>& miniGame);
    bool IsTransitioning() const { return doTransition || transitioning || waitingEmblemGeneration; }

    Ref<CupElement> cupElementA, cupElementB;   // the one that stands there, and the one that leaves
    Ref<Object> cupArrowLeft, cupArrowRight, eventItemsParent;
    Ref<NorlUIMeshText> cupTitleText;
    float transitionDuration = 1;

protected:
    void InitCommon() override;

private:
    void ChooseCup();
    void ShowCup(int index);
    void UpdateSetting(int from);
    void LoadEventItems();
    void TellOutcome();
    void Slide();

    std::vector<Ref<PooledObject>> eventItemsList;
    std::vector<std::shared_ptr<TournamentEntry>> tournamentsList;
    static inline int leftAt = -1;   // the cup to come back to from a match or another screen; -1 from the map
    int currentTournamentIndex = 0, slideDirection = 0;
    bool transitioning = false, doTransition = false, waitingEmblemGeneration = false;
    float currentTime = 0;
};

// What awaits those who play for more than fun.
class CupRulesPopup final : public NorlUIMsgBox {
public:
    static constexpr const char* POPUP_NAME = "CupRulesPopup";
    static void Describe(Fields<CupRulesPopup>& f);
    void EditTeam();
};

}   // namespace korvanta
