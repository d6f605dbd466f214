#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/canvas/button.h"
#include "engine/canvas/mask.h"
#include "game/ui/widgets/norl_ui_scroll.h"

namespace korvanta {

// A list of pooled rows of one kind: a derived class says how many there are and fills each. Shown by Show(). Hidden or
// switched off it gives its rows back: one that stands in a tab is shown anew whenever the tab opens.
template <class TItem> class NorlUIScrollList : public NorlUIScrollBase {
public:
    static void Describe(Fields<NorlUIScrollList>& f) {
        f.template Base<NorlUIScrollBase>();
        f("scrollBackButton", &NorlUIScrollList::scrollBackButton);
        f("scrollNextButton", &NorlUIScrollList::scrollNextButton);
        f("poolItemTemplate", &NorlUIScrollList::poolItemTemplate);
    }
    void OnCreate() override {
        // If SetUp() fails, the paging buttons stay unconnected.
        if (!SetUp()) return;
        if (scrollNextButton) scrollNextButton->onClick.Add(this, [this] { ScrollPage(1); });
        if (scrollBackButton) scrollBackButton->onClick.Add(this, [this] { ScrollPage(-1); });
    }
    void OnEnable() override { ShowPagingButtons(true); }
    void OnDisable() override {
        NorlUIScrollBase::OnDisable();
        ShowPagingButtons(false);
    }

    void ScrollTo(TItem* item, bool smooth, float smoothDuration) {
        NorlUIScrollBase::ScrollTo(item ? &item->Owner() : nullptr, smooth, smoothDuration);
    }
    void ScrollPage(int) {}   // a list has no pages: fingers move it
    const std::vector<Ref<TItem>>& Items() const { return items; }

    Ref<Button> scrollBackButton, scrollNextButton;
    std::shared_ptr<Template> poolItemTemplate;

protected:
    virtual int GetItemsCount() const = 0;
    virtual void InitItemFromPool(int n, TItem& item) = 0;

    void AddItem(TItem& item) {
        items.push_back(item);
        TakeIn(item.Owner());
    }
    void AddItems() final {
        for (int i = 0; i < GetItemsCount(); ++i) AddItemOf(i);
    }
    // Returns false, after a report, when no row could be had. No place is held open for it, so
    // the next row moves up into its index in items.
    bool AddItemOf(int n) {
        TItem* row = GetItem(n);
        if (row) AddItem(*row);
        else Report("GetItem() returned null instead of an item", *this);
        return row;
    }
    // Takes a row from the pool and fills it before it joins the list: InitItemFromPool() runs
    // before AddItem() puts the row into items and hands it to TakeIn(). Null comes back when
    // there is no pool, when the pool gives nothing or when the object carries no TItem.
    virtual TItem* GetItem(int n) {
        PooledObject* pooled = pool ? pool->Retrieve() : nullptr;
        TItem* row = pooled ? pooled->Owner().template Get<TItem>() : nullptr;
        if (row) InitItemFromPool(n, *row);
        return row;
    }
    void ReturnItems() final {
        // Refs that have become empty are skipped; clear() drops them along with the returned
        // rows, so a second call finds nothing to return.
        for (const auto& item : items)
            if (item) ReturnItem(*item);
        items.clear();
    }
    virtual void ReturnItem(TItem& item) {
        if (!GiveBack(item.Owner())) Report("Item " + item.ToText() + " has no PooledObject and cannot be returned", item);
    }

    Rows RowObjects() const override {
        Rows rows;
        for (const auto& item : items)
            if (item) rows.push_back(&item->Owner());
        return rows;
    }
    void Report(const std::string& text, const Component& about) const override { Log::Error("{0} ({1})", text, about.ToText()); }
    void FoundParts() override {
        // Either object may carry the mask, but both must be set by now, since each may be
        // dereferenced here.
        if (!maskObject->template Get<RectMask>() && !viewObject->template Get<RectMask>())
            Report("Missing RectMask on the mask object or on the view object", *this);
        // Without a template no pool is loaded here, so a derived class then has to supply its
        // rows through its own GetItem().
        if (!poolItemTemplate) return;
        LoadPool(*poolItemTemplate);
        if (!poolItemTemplate->template Get<TItem>())
            Report("No item of type " + PlainName(typeid(TItem)) + " found in item " + poolItemTemplate->Root().ToText(), *this);
    }

    std::vector<Ref<TItem>> items;

private:
    void ShowPagingButtons(bool on) {
        for (const auto& button : {scrollNextButton, scrollBackButton}) SetActive(button, on);
    }
};

// A row that shows a record and reports clicks on it.
template <class TDataItem> class NorlUIScrollListItem : public Component {
public:
    using Record = std::shared_ptr<TDataItem>;
    static void Describe(Fields<NorlUIScrollListItem>& f) { f("button", &NorlUIScrollListItem::button); }
    void OnCreate() override {
        // Connected once per object, not per record: a pooled row that is filled again keeps this
        // handler, which reads whatever record and callback Init() stored last.
        if (button) button->onClick.Add(this, &NorlUIScrollListItem::OnButtonClick);
    }

    const Record& DataItem() const { return dataItem; }
    void Init(Record newDataItem, Callback<const Record&> newOnClicked) {
        dataItem = std::move(newDataItem);
        onClicked = std::move(newOnClicked);
        // Both fields are set before this call, so an override can already read DataItem().
        OnInit();
    }
    virtual void OnButtonClick() { onClicked(dataItem); }
    virtual void OnInit() {}   // shows the record

    Ref<Button> button;

private:
    Record dataItem;
    Callback<const Record&> onClicked;
};

// A row for each record.
template <class TItem, class TDataItem> class NorlUIScrollListData : public NorlUIScrollList<TItem> {
public:
    using Record = std::shared_ptr<TDataItem>;
    using Base = NorlUIScrollList<TItem>;
    static void Describe(Fields<NorlUIScrollListData>& f) { f.template Base<Base>(); }

    const std::vector<Record>& DataItems() const { return dataItems; }
    void Init(std::vector<Record> newDataItems, Callback<const Record&> newOnClicked) {
        // The old rows go back before the records change; Show() then builds rows for the new
        // ones.
        if (this->Visible()) this->Hide();
        dataItems = std::move(newDataItems);
        onClicked = std::move(newOnClicked);
        this->Show();
    }
    // Appends one row without rebuilding the list: with 3 records the new one gets index 3, and
    // AddItemOf(3) fills its row. From there the base class calls its own AddItem(TItem&), not
    // this one.
    void AddItem(Record dataItem) {
        dataItems.push_back(std::move(dataItem));
        this->AddItemOf(GetItemsCount() - 1);
    }
    // The index counts for records and rows alike, so it must lie within both vectors, and the
    // list must be shown with a row for every record.
    void SetDataItem(int index, Record dataItem) {
        dataItems[index] = dataItem;
        this->items[index]->Init(std::move(dataItem), onClicked);
    }
    TItem* GetItemFromDataItem(const Record& dataItem) const {
        // Compares pointers, not contents: a copy of a record with equal fields finds no row.
        for (const auto& item : this->items)
            if (item && item->DataItem() == dataItem) return item.Get();
        return nullptr;
    }

protected:
    int GetItemsCount() const override { return static_cast<int>(dataItems.size()); }
    void InitItemFromPool(int n, TItem& item) override { item.Init(dataItems[n], onClicked); }

private:
    std::vector<Record> dataItems;
    Callback<const Record&> onClicked;
};

}   // namespace korvanta
