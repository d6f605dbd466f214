#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/canvas/layout.h"
#include "engine/canvas/layout_group.h"
#include "engine/canvas/scroll_view.h"
#include "engine/scene/template.h"
#include "game/core/pool.h"

namespace korvanta {

// What lists of pooled rows have in common: three objects, one in the other (a mask that scrolls, its view, and the
// grid that holds the rows), and the ways to bring a row into view.
class NorlUIScrollBase : public Component {
public:
    static void Describe(Fields<NorlUIScrollBase>& f);
    void OnFrame() override;
    void OnDisable() override;

    void Show();   // with its rows; again after it was hidden or switched off
    void Hide();
    void Refresh();
    bool Visible() const { return visible; }
    void SetHorizontalScrollNormalizedPosition(float h);
    void SetScrollNormalizedPosition(Vec2 pos);
    void ScrollLeft() { Scroll(scrollAmount); }
    void ScrollRight() { Scroll(-scrollAmount); }
    void Scroll(float amount);
    void ResetScroll();

    Ref<Object> maskObject, viewObject, gridObject;
    Ref<Object> noItemsFeedbackContainer;   // shown when the list is empty
    float scrollAmount = 50;

protected:
    using Rows = std::vector<Object*>;
    virtual void AddItems() = 0;
    virtual void ReturnItems() = 0;
    virtual Rows RowObjects() const = 0;
    virtual void Report(const std::string& text, const Component& about) const = 0;
    virtual void FoundParts() {}   // the pool's turn, between the two halves of the checks

    bool SetUp();   // false: a part is missing, the list stays empty
    void LoadPool(const Template& itemTemplate);
    void TakeIn(Object& row);   // below the grid
    bool GiveBack(Object& row);
    void ScrollTo(const Object* item, bool smooth, float smoothDuration);

    Ref<Pool> pool;
    Ref<ScrollView> scrollRect;
    Ref<LayoutGroup> layoutGroup;
    Ref<SizeFitter> contentSizeFitter;
    bool vertical = false;

private:
    void Check();
    void Glide(Vec2 target, float seconds);
    Vec2 PlaceOf(const Rows& rows, std::size_t index) const;

    bool visible = false, smoothScrollTo = false;
    Vec2 smoothScrollToPosition{0};
    float smoothScrollToTime = 0, smoothScrollToDuration = 0;
};

// A scrolling list whose rows come from a pool. A derived class fills them in AddItems.
class NorlUIScroll : public NorlUIScrollBase {
public:
    static void Describe(Fields<NorlUIScroll>& f);
    void OnCreate() override;
    void ScrollTo(Object* item, bool smooth, float smoothDuration) { NorlUIScrollBase::ScrollTo(item, smooth, smoothDuration); }

    std::shared_ptr<Template> itemTemplate;   // named like the pool of the rows

protected:
    void ReturnItems() override;
    virtual void ReturnItem(Object& item);
    virtual Object* GetItem(int n);   // null without a pool
    void AddItem(Object& item);

    Rows RowObjects() const override;
    void Report(const std::string& text, const Component& about) const override;
    void FoundParts() override;

    std::vector<Ref<Object>> items;
};

}   // namespace korvanta
