#pragma once
#include <memory>
#include <vector>

#include "engine/canvas/image.h"
#include "engine/canvas/slider.h"
#include "game/ui/back_key.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/confetti.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

class EnergyRequiredButton;
class PlayerDataProps;
class PlayerLevelUI;

// What a mini-game was good for. All of it is the club's as soon as this is seen; then it is shown step by step, and a tap
// skips to the next.
class MiniGameResultScreen final : public NorlUIScreen, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "MiniGameResultScreen";
    enum class State { WaitingToDeliver = 0, DeliveringSkullies = 1, DeliveringGems = 2, DeliveringXP = 3, End = 4 };
    static void Describe(Fields<MiniGameResultScreen>& f);
    static constexpr auto frameOrder = FrameOrder::Hud;
    void OnFrame() override;

    void Next();   // at once
    bool CanBeClosed() const { return state == State::End; }
    void BackToMainMenu();   // where the map is
    bool OnBackKey() override;

    Ref<NorlUIMeshText> emblemScore, skulliesAmount, gemsAmount, xpAmount, playerName, rating;
    Ref<Rect> skulliesIconRT, gemsIconRT;
    Ref<PlayerLevelUI> playerLevel;
    Ref<Image> corner;   // of his row
    Ref<Object> newHiScoreGO;
    Ref<NorlUITransitionPro> emblemTransition;
    Ref<NorlUILayout> layout;                                  // "WON" or "LOST": which way on is the yellow one
    std::vector<Ref<EnergyRequiredButton>> playAgainButtons;   // one for each
    Ref<Confetti> confetti;

protected:
    void InitCommon() override;

private:
    void Pay();
    void ShowCard();
    void Enter(State next);
    void PlayAgain(bool chargeEnergyDrinks);

    State state = State::End;
    float accumTime = 0;
    int score = 0, skullies = 0, gems = 0, xp = 0;
    std::shared_ptr<PlayerDataProps> card;   // who has played
};

}   // namespace korvanta
