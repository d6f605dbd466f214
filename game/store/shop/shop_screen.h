#pragma once
#include <memory>
#include <vector>

#include "engine/canvas/scroll_view.h"
#include "game/core/pool.h"
#include "game/ui/norl_ui_screen.h"

namespace korvanta {

class ShopEntry;
class StarterPackSection;
class TimeLimitedSection;
class WeeklyOfferSection;

enum class ShopScreenSection { None = 0, Boosters = 1, Gems = 2, Skullies = 3 };

// Where the shop opens.
class ShopScreenMoveToSection final : public Singleton<ShopScreenMoveToSection> {
public:
    ShopScreenSection openOnSection = ShopScreenSection::None;   // forgotten when the list stands there
};

// All that is on sale, in one list: the offers of the moment, which live by themselves, then packs and skullies.
class ShopScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "ShopScreen";
    static void Describe(Fields<ShopScreen>& f);
    void OnFrame() override;
    void OnDisable() override { ReturnToPool(items); }

    static void Open(ShopScreenSection section);   // from any screen, also from itself
    void ForceScroll() { firstUpdate = true; }

    Ref<Object> boosterPacksCategoryContainer, gemsCategoryContainer, coinsCategoryContainer;
    Ref<ScrollView> scrollRect;
    Ref<StarterPackSection> starterPackSection;
    Ref<TimeLimitedSection> timeLimitedSection;
    Ref<WeeklyOfferSection> weeklyOfferSection;

protected:
    void InitCommon() override;
    void OnShowTransitionsEnd(bool refresh) override;

private:
    void PlaceRows();
    void OnShopItemClick(const std::shared_ptr<ShopEntry>& entry);
    void MarkNextStep();
    void ScrollToSection();
    float PlaceOf(ShopScreenSection section) const;

    std::vector<Ref<PooledObject>> items;
    float scrollFromPos = 0, scrollToPos = 0, accumTime = 0;
    bool firstUpdate = false;
};

// Beside a button: leads to a part of the shop.
class ShopDoor final : public Component {
public:
    static void Describe(Fields<ShopDoor>& f);
    void OnCreate() override;
    ShopScreenSection section = ShopScreenSection::None;
};

}   // namespace korvanta
