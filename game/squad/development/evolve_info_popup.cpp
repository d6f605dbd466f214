/*
 * Opens a popup that shows which cards an evolution uses up and what comes out of it. Show chooses
 * the text by quality, and EvolveFrom then draws the cards into the opened popup.
 */
#include "game/squad/development/evolve_info_popup.h"

#include "engine/base/text.h"
#include "engine/scene/resources.h"
#include "engine/scene/value_types.h"
#include "game/squad/development/sacrifice.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

void EvolveInfoPopup::Describe(Fields<EvolveInfoPopup>& f) {
    f.Base<NorlUIMsgBox>();
    f("slots", &EvolveInfoPopup::slots);
    f("next", &EvolveInfoPopup::next).Required();
}

void EvolveInfoPopup::Show(PlayerQuality quality) {
    constexpr TextId kTexts[] = {{"CharacterScreen", "EvolveInfoOneStar"},
                                 {"CharacterScreen", "EvolveInfoTwoStars"},
                                 {"CharacterScreen", "EvolveInfoThreeStars"},
                                 {"CharacterScreen", "EvolveInfoFourStars"}};
    // A quality without evolution slots gets no popup. This check also guards the four texts,
    // which cover the numbers 0 to 3, and the step to the next quality in EvolveFrom.
    if (GetEvolutionSlots(quality) == 0) return;
    auto* popup = NorlUIMsgBoxManager::Instance()->ShowPopup(
        {.name = POPUP_NAME, .title = Text("CharacterScreen", "Evolve"), .text = Text(kTexts[static_cast<std::size_t>(quality)])});
    if (auto* info = dynamic_cast<EvolveInfoPopup*>(popup)) info->EvolveFrom(quality);
}

void EvolveInfoPopup::EvolveFrom(PlayerQuality quality) {
    const auto card = [](PlayerQuality of) { return Resources::Load<Sprite>(Format("Sprites/Cards/S_{0}", NameOf(of))); };
    for (std::size_t i = 0; i < slots.size(); ++i) {
        // If three cards are needed and there are five images, 0 to 2 are shown and the others
        // hidden.
        slots[i]->Owner().SetActive(static_cast<int>(i) < GetEvolutionSlots(quality));
        slots[i]->SetSprite(card(quality));
    }
    // Counts on qualities being numbered in rising order without gaps: 1 leads to the picture of
    // 2.
    next->SetSprite(card(static_cast<PlayerQuality>(static_cast<int>(quality) + 1)));
}

}   // namespace korvanta
