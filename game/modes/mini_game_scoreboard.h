#pragma once
#include <memory>
#include <string>

#include "engine/canvas/image.h"
#include "engine/canvas/slider.h"
#include "game/core/singleton.h"
#include "game/core/ui_effects.h"
#include "game/progress/vocabulary.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

// What has been won in a mini-game so far, and the time that is left.
class MiniGameScoreboard final : public SceneSingleton<MiniGameScoreboard> {
public:
    static constexpr float IncSpeed = 0.05f;   // seconds for each coin that a counter goes up by
    static void Describe(Fields<MiniGameScoreboard>& f);
    static constexpr auto frameOrder = FrameOrder::Hud;
    void OnStart() override;
    void OnFrame() override;

    void Show();
    void Hide() { scoreboardContainer->SetActive(false); }
    void Reset();   // for the selected mini-game

    void SetTotalTime(float seconds) { maxTimeInSecs = seconds; }
    void StartTimer() { timerStarted = true; }
    void StopTimer() { timerStarted = false; }
    bool IsTimeOver() const { return timeLeftAccumTime >= 1; }

    void AddScore(int points);
    void AddSkulliesAmount(int amount) { skullies.value += amount; }
    void AddGemsAmount(int amount) { gems.value += amount; }
    void AddXPAmount(int amount);
    int GetScore() const { return score; }
    int GetInitialHiScore() const { return initialHiscore; }
    int GetSkulliesAmountValue() const { return skullies.value; }
    int GetGemsAmountValue() const { return gems.value; }
    int GetXPAmountValue() const { return xp; }

    // What a hit was worth rises from where it was scored; PrizeItemType::NONE for mere points.
    void ShowPrize(PrizeItemType item, int amount, Vec3 at);

    void Shout(const std::string& text);   // in large letters, for a second
    void ShowHowToPlay();

    Ref<Object> scoreboardContainer, howToPlayButton;
    Ref<NorlUILayout> layout;   // "EventChallenge", "UsingTime", "NotUsingTime"
    Ref<NorlUIMeshText> skulliesAmount, gemsAmount, xpAmount, scoreText, hiscoreText;
    Ref<ProgressBar> timeLeftBar;
    Ref<Pulse> clockPulse;
    bool useTimeLeft = true;
    Ref<NorlUITransitionPro> shout;
    Ref<NorlUIMeshText> shoutText;
    Ref<Rect> prizePanel;
    Ref<Image> itemIcon;
    Ref<NorlUIMeshText> itemText;
    std::shared_ptr<Sprite> gemIcon, skullyIcon;

private:
    struct Counter {
        int value = 0, shown = 0;
    };
    void CountUp(Counter& counter, const Ref<NorlUIMeshText>& text);
    void ShowScore();
    void RunClock();
    void RaisePrize();
    void OnPauseEnter() { Hide(); }
    void OnPauseExit() { Show(); }

    Counter skullies, gems;
    int xp = 0, score = 0, hiscore = 0, initialHiscore = 0;
    float timeLeftAccumTime = 0, maxTimeInSecs = 0;   // the share of the time that has gone; all of it
    float notifyOnSecond = 0;                         // the next one that beeps, from the end
    bool timerStarted = false;
    float countTime = 0;
    Vec2 prizeFrom{0};
    float prizeTime = 1;
};

}   // namespace korvanta
