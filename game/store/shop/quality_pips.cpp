/*
 * Colours a row of pips so that a higher quality lights more of them.
 */
#include "game/store/shop/quality_pips.h"

#include "engine/canvas/look.h"
#include "engine/scene/value_types.h"
#include "game/squad/cards/player_portrait.h"

namespace korvanta {

void QualityPips::Describe(Fields<QualityPips>& f) {
    f("quality", &QualityPips::quality);
    f("pips", &QualityPips::pips).Required();
}

void QualityPips::Show(PlayerQuality shown) {
    quality = shown;
    const Color on = GetColorOnPaper(quality), off = LookColor("paperLine");
    // The comparison includes the quality itself: a value of 2 lights pips 0, 1 and 2 and leaves
    // the rest in the paper's line colour.
    for (std::size_t i = 0; i < pips.size(); ++i) pips[i]->SetColor(i <= static_cast<std::size_t>(quality) ? on : off);
}

}   // namespace korvanta
