#pragma once
#include <memory>

#include "engine/canvas/image.h"
#include "game/squad/vocabulary.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

class PlayerDataProps;

// A size of the club's cans of experience: the stack in the list, or one of them under a finger and in a slot.
class CannedXpItem final : public Component {
public:
    static void Describe(Fields<CannedXpItem>& f);
    void Init(int newCanIndex, int newAmount);
    void ChangeStackAmount(int change);   // of a stack; an empty one is not seen

    Ref<Button> button;
    Ref<Image> look;
    Ref<NorlUIMeshText> xpText, cansAmountText;
    int canIndex = 0;
    int cansAmount = 0;   // 1 for a single one
};

// Room for a card or a can. What lies there is as wide as the room.
class UpgradeSlot final : public Component {
public:
    static void Describe(Fields<UpgradeSlot>& f);

    void Put(Object& newElement);
    Object* Take();   // null when nothing lies there
    bool IsFree() const { return !element; }
    float Width() const;
    std::shared_ptr<PlayerDataProps> Card() const;
    const CannedXpItem* Can() const;

    void ShowWanted(bool on) { wanted->SetActive(on); }   // a card hovers above it
    void ShowLocked(bool on) { locked->SetActive(on && IsFree()); }
    void ShowNeeded(PlayerQuality quality, bool on);   // a full-grown player of at least this one

    Ref<Object> room;   // for what is put here
    Ref<Object> wanted, locked, needed;
    Ref<Image> neededQuality;
    Ref<NorlUIButton> removeButton;

private:
    void FitElement();
    Ref<Object> element;
};

}   // namespace korvanta
