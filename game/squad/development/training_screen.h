#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "game/squad/cards/player_level_ui.h"
#include "game/squad/cards/player_portrait.h"
#include "game/ui/countdown_pace.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/popups/norl_ui_msg_box.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

// One treadmill: free, with somebody on it, running, or done. Who runs is saved, and his time goes on without the game.
class TrainingSlot final : public Component {
public:
    static void Describe(Fields<TrainingSlot>& f);
    void OnFrame() override;

    void Init(int newIndex);
    const std::string& PlayerId() const { return playerId; }

    Ref<Object> freePart, readyPart, runningPart, donePart;   // one of them is seen
    Ref<PlayerPortraitElement> portrait;
    Ref<Object> nameTag;            // over his head
    std::vector<Ref<Image>> pips;   // there, one for each quality up to his
    Ref<Object> growth;             // with his level
    Ref<PlayerLevelUI> afterXP;
    Ref<NorlUIMeshText> durationText, gainText, priceText, offerText, timeText, instantText, doneText;
    Ref<ProgressBar> timeBar;

private:
    enum class State { Free, Ready, Running, Done };
    void Show(State newState);
    void ChoosePlayer();
    void OnChosen(NorlUIMsgBox* popup, MsgBoxResult result);
    void StartTraining();
    void AskToFinish();
    void AskToStop();
    void Finish();   // at once, for gems
    void Leave();
    std::shared_ptr<PlayerDataProps> Card() const;

    State state = State::Free;
    std::string playerId;
    int index = 0;
    CountdownPace pace;
};

// The gym: three treadmills that make players better while the club does other things.
class TrainingScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "TrainingScreen";
    static void Describe(Fields<TrainingScreen>& f);
    void OnDisable() override;

    static bool IsPlayerOnSlot(const std::string& playerId);   // also one who has not started

    std::vector<Ref<TrainingSlot>> slots;

protected:
    void InitCommon() override;
};

}   // namespace korvanta
