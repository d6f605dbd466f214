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
    // Of the packs that wait to be seen: the oldest of a type, or one after the other. False where there are no screens.
    static bool Show(BoosterPackType only = BoosterPackType::None);
    static bool ShowLastOpened();   // whose cards are nobody's to get: a lesson's, or developers'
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

    struct Wanted;
    static bool Open(std::shared_ptr<Wanted> wanted);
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
    float accumTime = 0;      // since the last look for a video
    bool isOnlyOne = false;   // else the next one follows
    static inline int consecutiveAdRerollaction = 0;
};

}   // namespace korvanta
