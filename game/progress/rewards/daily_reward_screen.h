#pragma once
#include <memory>
#include <vector>

#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/canvas/layout_group.h"
#include "game/ui/back_key.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

class DailyRewardsEntry;
class PooledObject;

// One day of the calendar: had, today's, or still to come. Today's gets its tick while the player looks.
class DailyRewardItem final : public Component {
public:
    static constexpr float SECONDS_TO_TICK = 1;
    static void Describe(Fields<DailyRewardItem>& f);
    void OnFrame() override;

    void Init(const DailyRewardsEntry& entry, bool claimed, bool current);

    Ref<NorlUIMeshText> dayText, labelValue;
    Ref<Image> iconImage;
    Ref<NorlUILayout> layout;   // "CLAIMED", "ACTIVE"
    Ref<Object> today;          // marks the day
    Ref<CanvasGroup> content;   // pale once it is long had
    bool fullNames = false;     // "Silver pack" instead of "Silver"

private:
    float accumTime = 0;
    bool waitsForTick = false;
};

// The calendar with what today has brought. That was given when the game started; here it is only shown.
class DailyRewardScreen final : public NorlUIScreen, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "DailyRewards";
    static void Describe(Fields<DailyRewardScreen>& f);
    void OnDisable() override;

    void OnClose();
    bool OnBackKey() override {
        OnClose();
        return true;
    }

    Ref<Object> itemsParent;
    Ref<GridLayout> grid;         // of them
    Ref<Object> lastItemParent;   // for a day that would stand alone in its row

protected:
    void InitCommon() override;

private:
    std::vector<Ref<PooledObject>> itemsList;
    std::shared_ptr<DailyRewardsEntry> currentReward;
};

// What one day of a calendar brings, large.
class DailyRewardDetails final : public NorlUIScreen, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "DailyRewardDetails";
    static void Describe(Fields<DailyRewardDetails>& f);

    static void Show(const std::shared_ptr<DailyRewardsEntry>& entry, int day);
    void OnCloseButtonClick();
    bool OnBackKey() override {
        OnCloseButtonClick();
        return true;
    }

    Ref<NorlUIMeshText> titleText, descriptionText;
    Ref<Image> iconImage;

protected:
    void InitCommon() override;

private:
    static inline std::shared_ptr<DailyRewardsEntry> rewardEntry;
    static inline int dayNumber = 0;
};

}   // namespace korvanta
