#pragma once
#include <string>
#include <vector>

#include "engine/canvas/button.h"
#include "game/core/engine.h"

namespace korvanta {

// One of the parts to choose from: pressed, or grey as long as the club has not found it in a pack.
class PartButton : public Component {
public:
    static void Describe(Fields<PartButton>& f);

    void SetButtonEnabled(bool value);
    void SetSelected(bool value) { selectorGO->SetActive(value); }
    bool IsButtonEnabled() const { return button->interactable; }

    Ref<Button> button;
    Ref<Image> icon;
    std::vector<Ref<Object>> blockers;   // shown while it is locked
    Ref<Object> selectorGO;
    std::shared_ptr<Material> grayedMaterial;
};

// A part for crests, by its id in the catalog.
class EmblemPartButton final : public PartButton {
public:
    static void Describe(Fields<EmblemPartButton>& f);
    void OnCreate() override;

    std::string entryId;
    Callback<const std::string&> onClickCallback;
};

// A pattern for shirts, by its number.
class KitShirtPatternButton final : public PartButton {
public:
    static void Describe(Fields<KitShirtPatternButton>& f);
    void OnCreate() override;

    int patternIndex = 0;
    Callback<int> onClickCallback;
};

}   // namespace korvanta
