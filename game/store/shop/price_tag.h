#pragma once
#include <string>

#include "engine/canvas/selectable.h"
#include "game/store/vocabulary.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

// The price on a button. What the club cannot pay has red figures on paper, until it can.
class PriceTag final : public Component {
public:
    static void Describe(Fields<PriceTag>& f);
    void OnCreate() override;

    void Show(CurrencyType currency, int price);
    void SetNextStep(bool isNext);   // the yellow one of its screen
    bool CanPay() const;

    Ref<Image> face, icon;
    Ref<NorlUIMeshText> amount;

private:
    void Refresh();
    CurrencyType currency = CurrencyType::NONE;
    int price = 0;
    bool isNextStep = false;
};

// The same for a button that names its price in gems among other words: marks it, and gives back the price to be written.
std::string MarkPrice(Selectable& button, int gems);

}   // namespace korvanta
