#pragma once
#include <memory>
#include <vector>

#include "engine/motion/clips.h"
#include "game/store/packs/card_stage.h"
#include "game/store/vocabulary.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

enum class AdResult;

// An opened pack before the player's eyes: card by card, the best one last. A tap hurries whatever goes on, and one skips it
// all. What is in the pack is his, whichever way he leaves.
class BoosterPackScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "BoosterPackScreen";
    static void Describe(Fields<BoosterPackScreen>& f);
    static void ShowOnly(BoosterPackType type) { typeToShow = type; }   // before it opens: one such pack; None for all that wait
    static void ClearConsecutiveAdRerollaction() { consecutiveAdRerollaction = 0; }   // before each pack but those for a video
    void OnFrame() override;
    void OnDisable() override { ReturnCards(); }

    void OnContinueButton();
    void SkipReveal();
    void OnShowVideo();
    void CloseAndContinueToMainMenu();

    Ref<CardStage> stage;
    Ref<Object> nextPlace;   // the frame round the place of the card that is shown
    Ref<ClipPlayer> packAnimation;
    Ref<Image> packTop, packBottom;
    Ref<Label> packCount;
    Ref<NorlUIMeshText> continueText;
    Ref<NorlUIButton> continueButton, skipButton, closeButton, showVideoButton;

protected:
    void InitCommon() override;
    void OnAboutToBeHidden() override { Give(); }

private:
    using Cards = std::vector<Ref<BoosterPackCard>>;

    void ShowPack();   // from its beginning
    void CreateCards();
    BoosterPackCard& AddCard();
    void PutInOrder();
    void OnPackEvent(const std::string& event);
    void DealCards();
    void OnCardShown();
    void PutAside();
    void ShowSummary();
    void FitCards();   // to another width of the screen
    void FrameNextPlace();
    void RefreshVideoButton();
    void OnVideoEnd(AdResult result);
    void Give();
    void Close();
    void ReturnCards();

    CardPlace PlaceInRow(std::size_t index) const;
    std::vector<CardPlace> PlacesInSummary() const;

    std::shared_ptr<BoosterPackContent> content;
    Cards rewardCards;               // in the order in which they are turned
    std::size_t cardsRevealed = 0;   // with the one that is shown
    bool isDealt = false, isSummary = false;
    float accumTime = 0;   // since the last look for a video
    static inline int consecutiveAdRerollaction = 0;
    static inline BoosterPackType typeToShow = BoosterPackType::None;
};

}   // namespace korvanta
