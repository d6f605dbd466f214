/*
 * Plays the opening of a pack: first the closed pack, then its cards face down in a row, then one
 * after another turned on the stage, and at last all of them in a summary. ShowPack fetches the
 * content and starts the animation; its events and the buttons drive things on, with isDealt,
 * cardsRevealed and isSummary telling how far it is. Closing the summary grants the content and
 * may go on to the next pack; a finished video has the content rerolled and played anew.
 */
#include "game/store/packs/booster_pack_screen.h"

#include <algorithm>
#include <array>

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/canvas/size_watch.h"
#include "engine/motion/tween.h"
#include "engine/scene/resources.h"
#include "engine/scene/value_types.h"
#include "game/app/tutorials/menu_lessons.h"
#include "game/core/audio_manager.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/pool.h"
#include "game/data/login/user_data_manager.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_properties.h"
#include "game/store/ads_manager.h"
#include "game/store/booster_pack_content.h"
#include "game/store/booster_pack_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/widgets/floodlights.h"

namespace korvanta {

namespace {

constexpr float kGap = 20, kSide = 24;
constexpr Vec2 kCard{216, 304};
constexpr float kRowAt = -421, kRowHeight = 146, kSummaryTop = 571, kSummaryFoot = -505;   // from the middle of the screen

}   // namespace

struct BoosterPackScreen::Wanted final : NorlUIScreenParameters {
    BoosterPackType only = BoosterPackType::None;
    bool isLastOpened = false;
};

bool BoosterPackScreen::Open(std::shared_ptr<Wanted> wanted) {
    // The count is static and outlives the screen, so a new visit has to set it back.
    consecutiveAdRerollaction = 0;
    return NorlUIManager::IsAvailable() && NorlUIManager::Instance()->ActivateGUI({.name = GUIName, .parameters = std::move(wanted)});
}

bool BoosterPackScreen::Show(BoosterPackType only) {
    const auto wanted = std::make_shared<Wanted>();
    wanted->only = only;
    return Open(wanted);
}

bool BoosterPackScreen::ShowLastOpened() {
    const auto wanted = std::make_shared<Wanted>();
    wanted->isLastOpened = true;
    return Open(wanted);
}

void BoosterPackScreen::Describe(Fields<BoosterPackScreen>& f) {
    using S = BoosterPackScreen;
    f("stage", &S::stage).Required(), f("nextPlace", &S::nextPlace).Required();
    f("packAnimation", &S::packAnimation).Required();
    f("packTop", &S::packTop).Required(), f("packBottom", &S::packBottom).Required();
    f("packCount", &S::packCount).Required();
    f("continueText", &S::continueText).Required();
    f("continueButton", &S::continueButton).Required(), f("skipButton", &S::skipButton).Required();
    f("closeButton", &S::closeButton).Required(), f("showVideoButton", &S::showVideoButton).Required();
    f.Operation("OnContinueButton", &S::OnContinueButton);
    f.Operation("SkipReveal", &S::SkipReveal);
    f.Operation("OnShowVideo", &S::OnShowVideo);
    f.Operation("CloseAndContinueToMainMenu", &S::CloseAndContinueToMainMenu);
}

void BoosterPackScreen::InitCommon() {
    if (content) return;   // the next one comes when this one has been seen
    packAnimation->reached.Add(this, &BoosterPackScreen::OnPackEvent);
    stage->shown.Add(this, &BoosterPackScreen::OnCardShown);
    SizeWatch::Follow(*Rect::Of(*stage->cardsParent), {this, &BoosterPackScreen::FitCards});
    ShowPack();
}

// --- the pack ---

void BoosterPackScreen::ShowPack() {
    const auto& packs = *BoosterPackManager::Instance();
    const auto wanted = Parameters<Wanted>();
    isOnlyOne = wanted && (wanted->isLastOpened || wanted->only != BoosterPackType::None);
    content = wanted && wanted->isLastOpened ? packs.LastOpenedPackContent()
                                             : packs.GetNextOpenedPack(wanted ? wanted->only : BoosterPackType::None);
    // With nothing to show the screen closes, but by way of Delay, as this may still run inside
    // InitCommon while the screen is being opened.
    if (!content) return Delay(0, this, [this] { Close(); });
    isDealt = isSummary = false;
    cardsRevealed = 0;
    CreateCards();
    PutInOrder();
    const auto type = EnumName(content->boosterPackType);
    packTop->SetSprite(Resources::Load<Sprite>(Format("BoosterPacks/BoosterPackTop{0}", type)));
    packBottom->SetSprite(Resources::Load<Sprite>(Format("BoosterPacks/BoosterPackBottom{0}", type)));
    packCount->SetText(Format("{0}", rewardCards.size()));
    packAnimation->Owner().SetActive(true);
    // A tap during the pack before may have left the speed at 4.
    packAnimation->speed = 1;
    packAnimation->Play();
    stage->Clear();
    nextPlace->SetActive(false);
    skipButton->Owner().SetActive(true);
    continueButton->Owner().SetActive(true);
    continueText->SetMeshText("BoosterPackScreen", "Open");
    closeButton->Owner().SetActive(false);
    showVideoButton->Owner().SetActive(false);
    stage->lights->Spread(false);
    stage->lights->Light(1, 0.2f);
    PlaySound(SndId::Goal);
}

BoosterPackCard& BoosterPackScreen::AddCard() { return *rewardCards.emplace_back(BoosterPackCard::Take(*stage->cardsParent)); }

void BoosterPackScreen::CreateCards() {
    ReturnCards();
    for (std::size_t i = 0; i < content->playerDatas.size(); ++i) {
        // A player comes as ready data or, where that is null, as an id at the same index of
        // playerIdList. An id without a row in the master list makes no card, so there may be
        // fewer cards than entries.
        auto card = content->playerDatas[i];
        const auto row = card ? nullptr : PlayerPropertiesMasterList::Instance().GetEntryById(content->playerIdList[i]);
        if (row) card = std::make_shared<PlayerDataProps>(row->Id, row->appearanceId);
        if (!card) continue;
        const bool isFirstTeam = content->boosterPackType == BoosterPackType::Initial;   // there already, but not seen yet
        card->justAdded |= isFirstTeam;
        AddCard().InitWithPlayer(card, isFirstTeam);
    }
    const std::pair<PrizeItemType, int> others[] = {{PrizeItemType::SKULLIES, content->totalSoftCurrency},
                                                    {PrizeItemType::GEMS, content->totalHardCurrency},
                                                    {PrizeItemType::XP_BOOST, content->totalEnergy},
                                                    {PrizeItemType::XP_CAN_1, content->xpCan1},
                                                    {PrizeItemType::XP_CAN_2, content->xpCan2},
                                                    {PrizeItemType::XP_CAN_3, content->xpCan3},
                                                    {PrizeItemType::PATTERN_EMBLEM, content->patternEmblem},
                                                    {PrizeItemType::DECORATION_EMBLEM, content->decorationEmblem},
                                                    {PrizeItemType::SHAPE_EMBLEM, content->shapeEmblem},
                                                    {PrizeItemType::LABEL_EMBLEM, content->labelEmblem},
                                                    {PrizeItemType::BALL, content->ball},
                                                    {PrizeItemType::PLAYER_SHIRT_PATTERN, content->playerShirtPattern},
                                                    {PrizeItemType::GK_SHIRT_PATTERN, content->gkShirtPattern}};
    for (const auto& [type, amount] : others)
        if (amount > 0) AddCard().InitWithOther(amount, type);
}

// By chance, but for the best one, which is worth waiting for.
void BoosterPackScreen::PutInOrder() {
    Random::Shuffle(std::span(rewardCards));
    // Pairs compare their first part first: a player of worth 1, (true, 1), beats another prize of
    // worth 3, (false, 3). Worth decides among equals.
    const auto best =
        std::ranges::max_element(rewardCards, {}, [](const auto& card) { return std::pair(card->IsPlayer(), card->Worth()); });
    // Moves the best one to the end and closes the gap: A, best, C, D becomes A, C, D, best. An
    // empty pack yields end(), which must not be rotated.
    if (best != rewardCards.end()) std::rotate(best, best + 1, rewardCards.end());
    for (const auto& card : rewardCards) card->Owner().SetActive(false);
}

void BoosterPackScreen::OnPackEvent(const std::string& event) {
    if (event == "Landed") PlaySound(SndId::PlayerToSacrificeDrop);
    // SkipReveal deals too, hence the check that keeps the cards from being dealt twice.
    if (event == "OpenEvent" && !isDealt) DealCards();
    if (event == "ExitEvent") packAnimation->Owner().SetActive(false);
}

// Out of the torn pack into a row, face down.
void BoosterPackScreen::DealCards() {
    isDealt = true;
    PlaySound(SndId::OpenPrize);
    stage->lights->LightNow(5);
    for (std::size_t i = 0; i < rewardCards.size(); ++i) {
        BoosterPackCard& card = *rewardCards[i];
        card.Owner().SetActive(true);
        card.ShowSmallPrint(false);
        // A flight of no length sets the starting point for the one that follows. The delay grows
        // by 0.066 s a card, so the fifth leaves 0.264 s after the first.
        card.FlyTo({{0, 160}, 0.4f}, 0);
        card.FlyTo(PlaceInRow(i), 0.6f, 0.066f * static_cast<float>(i), 420);
    }
    continueText->SetMeshText("BoosterPackScreen", TutorialManager::Teaches(TutorialType::UI_BOOSTER_PACK) ? "All" : "Next");
}

// --- card by card ---

void BoosterPackScreen::OnContinueButton() {
    // The order of these checks decides what a tap means: hurry the pack, skip to the summary in
    // the lesson, end a running reveal, then turn the next card or, after the last, show them all.
    if (isSummary || !content) return;
    if (!isDealt) {
        packAnimation->speed = 4;
        return;
    }
    if (TutorialManager::Teaches(TutorialType::UI_BOOSTER_PACK)) return SkipReveal();
    if (stage->IsRevealing()) return stage->Finish();
    // This has to come before the count goes up, for PutAside takes the card at cardsRevealed - 1.
    PutAside();
    if (cardsRevealed == rewardCards.size()) return ShowSummary();
    // The old count is the index of the next card; from here on the shown card is at cardsRevealed
    // - 1.
    BoosterPackCard& card = *rewardCards[cardsRevealed++];
    nextPlace->SetActive(true);
    FrameNextPlace();
    // Once the count has gone up, the two numbers are equal on the last card, the best one. With a
    // worth of 1 even that is turned like the others.
    stage->Reveal(card, cardsRevealed == rewardCards.size() && card.Worth() > 1);
}

void BoosterPackScreen::FrameNextPlace() {
    // Needs a revealed card, as 0 - 1 would wrap round in an unsigned index; both callers see to
    // that.
    const CardPlace place = PlaceInRow(cardsRevealed - 1);
    Rect::Of(*nextPlace)->SetAnchoredPosition(place.at);
    Rect::Of(*nextPlace)->SetSizeDelta(kCard * place.scale);
}

void BoosterPackScreen::OnCardShown() {
    if (cardsRevealed == rewardCards.size()) continueText->SetMeshText("BoosterPackScreen", "All");
}

void BoosterPackScreen::PutAside() {
    stage->Clear();
    nextPlace->SetActive(false);
    if (cardsRevealed == 0) return;
    BoosterPackCard& card = *rewardCards[cardsRevealed - 1];
    card.ShowSmallPrint(false);
    card.FlyTo(PlaceInRow(cardsRevealed - 1), 0.25f);
}

// The row of small cards at the foot. Many of them are smaller still.
CardPlace BoosterPackScreen::PlaceInRow(std::size_t index) const {
    const float count = static_cast<float>(rewardCards.size()), room = Rect::Of(*stage->cardsParent)->Size().x - 2 * kSide, gap = 12;
    // n cards and n - 1 gaps fill the room at a width of (room + gap) / n - gap, while kRowHeight
    // caps it at about 103.7. In a room of 672, 5 cards could be 124.8 wide and get the cap; 10
    // cards are 56.4 wide, a scale of 0.26.
    const float width = std::min(kRowHeight / kCard.y * kCard.x, (room + gap) / count - gap);
    return {{(static_cast<float>(index) - (count - 1) / 2) * (width + gap), kRowAt}, width / kCard.x};
}

// --- all of them ---

void BoosterPackScreen::SkipReveal() {
    if (isSummary || !content) return;
    // PutInOrder has left the cards inactive, and DealCards is what makes them active for the
    // summary.
    if (!isDealt) DealCards();
    ShowSummary();
}

void BoosterPackScreen::ShowSummary() {
    stage->Clear();
    isSummary = true;
    nextPlace->SetActive(false);
    packAnimation->Owner().SetActive(false);
    stage->lights->LightNow(5);
    stage->lights->Spread(true);
    const auto places = PlacesInSummary();
    for (std::size_t i = 0; i < rewardCards.size(); ++i) {
        BoosterPackCard& card = *rewardCards[i];
        // With 3 revealed, index 2 leaves at once and index 3 after 0.3 s. With none revealed no
        // index matches and the delays simply go up.
        const float after = i + 1 == cardsRevealed ? 0 : 0.1f * static_cast<float>(i);   // the large one makes room first
        card.ShowSmallPrint(true);
        card.RevealCard(true);
        card.FlyTo(places[i], 0.35f, after);
        card.CountGain(after + 0.6f);
    }
    continueButton->Owner().SetActive(false);
    skipButton->Owner().SetActive(false);
    closeButton->Owner().SetActive(true);
    showVideoButton->Owner().SetActive(content->boosterPackType != BoosterPackType::Initial);
    RefreshVideoButton();
}

// Rows of up to three, for a fourth card makes all of them small on a narrow screen.
std::vector<CardPlace> BoosterPackScreen::PlacesInSummary() const {
    static const std::vector<std::vector<int>> kRows = {{0},    {1},       {2},       {3},       {2, 2},      {3, 2},
                                                        {3, 3}, {3, 2, 2}, {3, 3, 2}, {3, 3, 3}, {2, 3, 3, 2}};
    std::vector<int> rows = kRows[std::min(rewardCards.size(), kRows.size() - 1)];
    // The pattern for 10 cards serves for more, each further card widening one row in turn: for 12
    // cards, 10 % 4 and 11 % 4 add to rows 2 and 3, which gives 2, 3, 4, 3. The sum stays the
    // number of cards, so places[i] exists for all of them.
    for (std::size_t more = kRows.size() - 1; more < rewardCards.size(); ++more) ++rows[more % rows.size()];
    const float widest = static_cast<float>(std::ranges::max(rows)), lines = static_cast<float>(rows.size());
    // Reckoned for three cards at least, so one or two get no larger than three would. A parent
    // 720 wide gives (672 + 20) / 3 - 20 = 210.7, a scale of 0.98.
    const float across = (Rect::Of(*stage->cardsParent)->Size().x - 2 * kSide + kGap) / std::max(3.0f, widest) - kGap;
    const float up = (kSummaryTop - kSummaryFoot + kGap) / lines - kGap;
    // The tightest limit wins. Four rows leave (1076 + 20) / 4 - 20 = 254 for the height of a
    // card, a scale of at most 0.84.
    const float scale = std::min({1.0f, across / kCard.x, up / kCard.y}), middle = (kSummaryTop + kSummaryFoot) / 2;
    std::vector<CardPlace> places;
    for (std::size_t row = 0; row < rows.size(); ++row)
        for (int i = 0; i < rows[row]; ++i)
            places.push_back({{(static_cast<float>(i) - static_cast<float>(rows[row] - 1) / 2) * (kCard.x * scale + kGap),
                               middle - (static_cast<float>(row) - (lines - 1) / 2) * (kCard.y * scale + kGap)},
                              scale});
    return places;
}

void BoosterPackScreen::FitCards() {
    if (!isDealt) return;
    const auto places = PlacesInSummary();
    // The card on the stage keeps its large place and just its frame in the row moves. In the
    // summary no card is left out.
    const bool isOneShown = !isSummary && cardsRevealed > 0;
    if (isOneShown) FrameNextPlace();
    for (std::size_t i = 0; i < rewardCards.size(); ++i)
        if (!isOneShown || i + 1 != cardsRevealed) rewardCards[i]->FlyTo(isSummary ? places[i] : PlaceInRow(i), 0);
}

// --- another pack for a video ---

void BoosterPackScreen::OnFrame() {
    accumTime += Clock::UnscaledDelta();
    if (accumTime > 1) RefreshVideoButton();
}

void BoosterPackScreen::RefreshVideoButton() {
    accumTime = 0;
    const auto* ads = AdsManager::IfAny();
    // The button is off without an ads manager, and also once the limit of videos in a row is
    // reached.
    showVideoButton->SetInteractable(ads && ads->IsRewardedVideoReady() && consecutiveAdRerollaction < ads->AdRerollMaxConsecutiveCount());
}

void BoosterPackScreen::OnShowVideo() {
    // Counted when the video is asked for, so one that is broken off counts as well.
    ++consecutiveAdRerollaction;
    showVideoButton->SetInteractable(false);
    AdsManager::Instance()->ShowRewardedVideoAd({this, &BoosterPackScreen::OnVideoEnd});
}

void BoosterPackScreen::OnVideoEnd(AdResult result) {
    // The pack may have been given away while the video ran, so content is checked before the
    // reroll. If anything fails, the cards on the screen stay as they are.
    if (result != AdResult::Finished || !content || !BoosterPackManager::Instance()->Reroll(*content)) return;
    UserDataManager::Instance().Save();
    ShowPack();
}

// --- the end ---

void BoosterPackScreen::Give() {
    // CloseAndContinueToMainMenu and OnAboutToBeHidden both come here. Content set to null makes
    // the second call do nothing, so the screen does not grant one pack twice.
    if (content && BoosterPackManager::Instance()->GrantOpenedPack(*content)) UserDataManager::Instance().Save();
    content = nullptr;
}

void BoosterPackScreen::CloseAndContinueToMainMenu() {
    // This goes first, because ShowPack puts another content in the place of this one.
    Give();
    PlaySound(SndId::UiClose);
    TellLesson<TutorialBoosterPack>(TutorialBoosterPack::Step::WAITING_OPENING);
    if (isOnlyOne || !BoosterPackManager::Instance()->GetNextOpenedPack()) return Close();
    consecutiveAdRerollaction = 0;
    ShowPack();
}

void BoosterPackScreen::Close() {
    NorlUIManager::Instance()->DeactivateGUI(GUIName);
    Post(EvnShowFlyingObjects{.flyingObjectType = FlyingObjectTypes::UNSPECIFIED});
    Post(EvnPrizeScreenClose::notifier);
}

void BoosterPackScreen::ReturnCards() {
    // Cards are pooled, not destroyed. The list is emptied afterwards, so that OnDisable and
    // CreateCards can both call this without returning a card twice.
    for (const auto& card : rewardCards)
        if (card) card->Owner().Get<PooledObject>()->Return();
    rewardCards.clear();
}

}   // namespace korvanta
