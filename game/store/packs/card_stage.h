#pragma once
#include "engine/base/event.h"
#include "engine/scene/routine.h"
#include "game/store/packs/booster_pack_card.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

class Confetti;
class Floodlights;

// Where a card is turned before everybody's eyes: it rises in the dark, as many lights go on as it has pips, and there he is.
class CardStage final : public Component {
public:
    static void Describe(Fields<CardStage>& f);
    void OnDisable() override;

    void Reveal(BoosterPackCard& card, bool isBest);   // the best one lets everybody hold his breath
    void Finish();                                     // at once, for who does not want to wait
    bool IsRevealing() const { return revealing; }
    void Clear();   // for the next one

    Event<> shown;   // he can be seen
    Ref<Floodlights> lights;
    Ref<Confetti> confetti;
    Ref<Object> cardsParent;
    Ref<NorlUIMeshText> qualityText;
    float silence = 0.8f;        // before the best card
    float anticipation = 0.6f;   // of each, between its rising and the first light

private:
    engine::Routine Run(bool isBest);
    void Cheer();

    Ref<BoosterPackCard> card;
    bool revealing = false;
};

}   // namespace korvanta
