#pragma once
#include <memory>
#include <vector>

#include "game/squad/cards/player_portrait.h"
#include "game/ui/back_key.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

enum class AdResult;

// The scouts' offers. A roll sends a light over them; whoever it stops on joins the club. He is his from the first moment:
// the light only shows it.
class ScoutingScreen final : public NorlUIScreen, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "ScoutingScreen";
    static constexpr int REFRESH_PRIZES_TIME_IN_SECS = 604'800, NEW_VISIT_TIME_IN_SECS = 43'200, FREE_ROLL_NOW_INTERVAL_IN_SECS = 43'200,
                         VIDEO_ROLL_INTERVAL_IN_SECS = 86'400;
    static void Describe(Fields<ScoutingScreen>& f);
    void OnFrame() override;
    void OnAppPause(bool paused) override;
    void OnDisable() override { ReturnPortraits(); }
    bool OnBackKey() override { return !path.empty(); }   // nobody runs away from a roll

    Ref<NorlUIButton> rollFreeButton, rollForAdsButton;
    Ref<PlayerPortraitElement> light;   // the one on whom it rests, above the others
    Ref<Object> table;                  // on which they lie; as large as there is room
    Ref<NorlUIMeshText> newPlayersIn, refreshNowPrice, rollPriceInGemsText, rollFreeText, rollForAdsText;
    Ref<Object> itemParent, blockerGO;

protected:
    void InitCommon() override;

private:
    void FitTable();
    void RefreshIfDue(int afterSeconds);
    void Refresh();   // begins a new week
    void DrawOffers();
    void ShowOffers();
    void ReturnPortraits();
    void RefreshTimes();

    void OnRefreshButtonClick();
    void OnRollFreeButtonClick();
    void OnRollForGemsButtonClick();
    void OnRollForAdsButtonClick();
    void StartRoll(bool isFree);
    void MoveLight();
    void PutLight();
    void EndRoll();

    std::vector<Ref<PlayerPortraitElement>> playerPortraits;
    std::vector<int> path;      // of the running roll, place by place; the last one wins
    std::vector<float> stays;   // on each of them, in seconds
    std::size_t step = 0;
    std::shared_ptr<PlayerDataProps> won;
    float accumTime = 0;   // on one of them, or since the times were shown
};

}   // namespace korvanta
