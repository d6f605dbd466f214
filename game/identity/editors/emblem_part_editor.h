#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/canvas/scroll_view.h"
#include "engine/scene/template.h"
#include "game/identity/crests/emblem_catalogs.h"
#include "game/identity/crests/emblem_data_definition.h"
#include "game/identity/crests/emblem_stage.h"
#include "game/identity/editors/part_button.h"

namespace korvanta {

// A part on the crest that the tools can take hold of.
struct EmblemPiece {
    std::string entryId;
    Ref<Object> object;
    EmblemPlace place;
};

// One tab of the crest editor: the parts to choose from, and what the tools do with the one that is chosen.
class EmblemPartEditor : public Component {
public:
    static constexpr float kReach = 128, kStep = 4;   // from the middle, and of a move

    static void Describe(Fields<EmblemPartEditor>& f);

    virtual void Show();   // its tab opens
    virtual void Hide() {}
    virtual void LoadFromDef(const EmblemDataDefinition& ed, EmblemStage::Order& order) = 0;
    virtual void WriteTo(EmblemDataDefinition& ed) const = 0;
    void RefreshButtons();   // what the club has found meanwhile
    bool HasLockedParts() const;

    // What the tools work on; null while nothing is chosen, and then they do nothing.
    virtual EmblemPiece* Chosen() = 0;
    void Move(int right, int up);
    void Scale(int steps);
    bool CanScale(int steps);
    virtual void Rotate();   // an eighth to the left
    void FlipX();
    void Center();
    void ChangeOrder(int steps);
    bool CanChangeOrder(int steps);

    virtual Color* ColorAt(int) { return nullptr; }   // the first or the second, if it has one
    void SetColor(int index, const Color& color);
    void SwitchColors();

protected:
    using Parts = std::vector<std::shared_ptr<EmblemPartEntry>>;
    template <class List> static Parts PartsOf() { return {List::Instance().Entries().begin(), List::Instance().Entries().end()}; }
    virtual Parts AllParts() const = 0;
    virtual std::shared_ptr<Sprite> IconOf(const EmblemPartEntry& part) const;
    virtual void OnPartClicked(const std::string& entryId) = 0;
    virtual std::span<const float> Scales() const = 0;
    virtual void Paint() {}   // in new colours
    void ShowPlace();
    void MarkChosen(const std::string& entryId);   // in the grid

    std::vector<Ref<EmblemPartButton>> buttons;

private:
    void CreateButtons();
    std::size_t ScaleIndex();   // of the nearest step

    std::shared_ptr<Template> buttonPrefab;
    Ref<Object> buttonsParent;
    Ref<ScrollView> elementsScrollRect;
};

}   // namespace korvanta
