#pragma once
#include "engine/canvas/input_field.h"
#include "game/identity/editors/emblem_part_editor.h"

namespace korvanta {

// Beside the crest: something that lies on it, or room for one more.
class EmblemItem final : public Component {
public:
    static void Describe(Fields<EmblemItem>& f);
    void Show(const std::shared_ptr<Sprite>& icon, bool selected);   // without an icon it is free

    Ref<Button> selectButton, freeButton;
    Ref<Image> imgIcon;
    Ref<Object> selectedImage;
    Ref<Object> deletePivot;   // where the bin comes to
};

// A crest has some of these, or none. While one is chosen a part from the list takes its place, else it is added.
class EmblemItemsEditor : public EmblemPartEditor {
public:
    static void Describe(Fields<EmblemItemsEditor>& f);
    void OnCreate() override;
    void Show() override;
    void Hide() override { Select(-1); }
    EmblemPiece* Chosen() override { return chosen < 0 ? nullptr : &items[chosen]; }

protected:
    // Its object is null when there is nothing to make it from.
    virtual EmblemPiece Make(const std::string& entryId, const EmblemPiece* replaced) = 0;
    void OnPartClicked(const std::string& entryId) override;
    virtual void Select(int index);   // −1: none
    void Clear();
    bool Add(EmblemPiece piece);   // false, and a line in the log, when all places are taken

    std::vector<EmblemPiece> items;

private:
    void OnSlotClicked(int index);
    void RemoveItem();
    void ShowSlots();

    std::vector<Ref<EmblemItem>> slots;
    Ref<Button> deleteButton;
    int chosen = -1;
};

class EmblemDecorationsEditor final : public EmblemItemsEditor {
public:
    static void Describe(Fields<EmblemDecorationsEditor>& f) { f.Base<EmblemItemsEditor>(); }
    void LoadFromDef(const EmblemDataDefinition& ed, EmblemStage::Order& order) override;
    void WriteTo(EmblemDataDefinition& ed) const override;

protected:
    Parts AllParts() const override { return PartsOf<EmblemDecorationsMasterList>(); }
    std::shared_ptr<Sprite> IconOf(const EmblemPartEntry& part) const override;
    std::span<const float> Scales() const override;
    EmblemPiece Make(const std::string& entryId, const EmblemPiece* replaced) override;
};

// A few letters on a plate. New ones have the colours of the last.
class EmblemLabelEditor final : public EmblemItemsEditor {
public:
    static void Describe(Fields<EmblemLabelEditor>& f);
    void OnCreate() override;
    void LoadFromDef(const EmblemDataDefinition& ed, EmblemStage::Order& order) override;
    void WriteTo(EmblemDataDefinition& ed) const override;
    Color* ColorAt(int index) override { return index == 0 ? &fontLabelColor : &backgroundColor; }

protected:
    Parts AllParts() const override { return PartsOf<EmblemLabelsMasterList>(); }
    std::span<const float> Scales() const override;
    EmblemPiece Make(const std::string& entryId, const EmblemPiece* replaced) override;
    void Select(int index) override;
    void Paint() override;

private:
    void SetName(const std::string& text);

    Ref<InputField> nameInputField;
    Color fontLabelColor{1, 1, 1, 1}, backgroundColor{0, 0, 0, 1};
};

}   // namespace korvanta
