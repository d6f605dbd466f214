#pragma once
#include <memory>

#include "game/squad/cards/xp_level_bar_ui.h"

namespace korvanta {

class PlayerDataProps;

// A card's level within its quality and how far the next one is; above that, what an upgrade would bring.
class PlayerLevelUI final : public XpLevelBarUI {
public:
    static void Describe(Fields<PlayerLevelUI>& f);

    void SetData(const std::shared_ptr<PlayerDataProps>& card);
    // With animateBar what he has gained last runs in; delayed until ResumeAnimation.
    void SetData(const std::shared_ptr<PlayerDataProps>& card, bool animateBar, bool delayed);
    void SkipAnimation();
    void SetUpgradeBarXP(int newAbsLevel, int newAbsXP);

    Ref<ProgressBar> upgradeXPBar;   // lies below the other
    Ref<Object> maxText;             // at the highest level of his quality
    Ref<Object> before;              // his level of today, while an upgrade would bring a higher one
    Ref<NorlUIMeshText> beforeText;

private:
    bool IsLastLevel() const override;
    void OnAnimationEnd() override { CheckMaxLevel(); }
    void CheckMaxLevel();

    std::shared_ptr<PlayerDataProps> playerData;
};

}   // namespace korvanta
