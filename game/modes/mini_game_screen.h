#pragma once
#include <memory>
#include <vector>

#include "engine/canvas/image.h"
#include "engine/canvas/slider.h"
#include "game/ui/back_key.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

class EnergyRequiredButton;
class MiniGamesEntry;
class NorlUIMsgBox;
class PlayerDataProps;
class PlayerPortraitElement;
enum class MsgBoxResult;

// A mini-game before it begins: what it is about, how hard it is, who plays, and what wins its star.
class MiniGameScreen final : public NorlUIScreen, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "MiniGameScreen";
    static void Describe(Fields<MiniGameScreen>& f);

    static void ShowWithTransition();
    void ChangePlayer();
    void OnLeaveCupClick();
    bool OnBackKey() override;

    Ref<NorlUIMeshText> title, desc, descriptionText, difficultyText, timeText, highscoreText, starScore;
    Ref<Image> image, kind;
    std::vector<Ref<Image>> pips;   // one for each difficulty
    Ref<ProgressBar> starBar;       // how far the best score has come
    Ref<PlayerPortraitElement> playerPortrait;
    Ref<EnergyRequiredButton> playButton;

protected:
    void InitCommon() override;

private:
    void ShowGame(const MiniGamesEntry& row);
    void ShowPlayer(std::shared_ptr<PlayerDataProps> card);
    void OnConfirmPopupClose(NorlUIMsgBox* popup, MsgBoxResult result);
    void OnPlayButtonClick(bool chargeEnergyDrinks);
};

}   // namespace korvanta
