#pragma once
#include <vector>

#include "game/store/vocabulary.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

// What the players of a pack may be, from common to legendary: the odds for each of them.
class DropRates final : public Component {
public:
    static void Describe(Fields<DropRates>& f);
    void OnEnable() override;
    void Show(BoosterPackType type);

    BoosterPackType packType = BoosterPackType::None;   // shown by itself
    Ref<NorlUIMeshText> numOfCards;
    std::vector<Ref<NorlUIMeshText>> rates, guaranteed;   // the second: how many there are in any case
    std::vector<Ref<Object>> bars;
    float barHeight = 120;   // of the likeliest
};

}   // namespace korvanta
