/*
 * Simulates filling an album by opening packs, one per frame while isWorking is set. deck has one
 * mark per card, grouped by quality in the order of Totals, and both GetCard and MeasureAlbum find
 * the groups by adding up those totals. StartProc has to make the deck before the first pack is
 * opened, as OpenBoosterPack writes into it by index.
 */
#include "game/tools/cheats/cards_prob_calculus.h"

#include <algorithm>
#include <numeric>

#include <imgui.h>

#include "engine/base/random.h"
#include "engine/scene/value_types.h"
#include "game/tools/tool_window.h"

namespace korvanta::ProbCalculus {

void CardsProbCalculus::Describe(Fields<CardsProbCalculus>& f) {
    using T = CardsProbCalculus;
    f("totalLegend", &T::totalLegend).Range(1, 10'000), f("totalEpic", &T::totalEpic).Range(1, 10'000);
    f("totalRare", &T::totalRare).Range(1, 10'000), f("totalCommon", &T::totalCommon).Range(1, 10'000);
    f("numCardsPerPack", &T::numCardsPerPack).Range(1, 100);
    f("totalDaysToSim", &T::totalDaysToSim);
    // This and the next are divisors in OnFrame, hence at least 1. totalDaysToSim has no range,
    // since a value below 1 means a run without end.
    f("commonOpenedPerDay", &T::commonOpenedPerDay).Range(1, 10'000);
    f("silverOpenedPerCommon", &T::silverOpenedPerCommon).Range(1, 10'000);
}

void CardsProbCalculus::InitDeck() {
    const auto totals = Totals();
    deck.assign(static_cast<std::size_t>(std::accumulate(totals.begin(), totals.end(), 0)), false);
    percCompletePerQ = {};
}

void CardsProbCalculus::StartProc() {
    InitDeck();
    numBoosters = numDuplicates = numCommonOpened = numSilverOpened = 0;
    percComplete = 0;
    isWorking = true;
}

int CardsProbCalculus::GetCard(BoosterPackType packType, QualityType& selectedQuality, bool useSecondProbGroup) const {
    const Odds& odds = packType == BoosterPackType::Common   ? commonPackProb
                       : packType == BoosterPackType::Silver ? (useSecondProbGroup ? silverPackProb2 : silverPackProb)
                                                             : (useSecondProbGroup ? goldPackProb2 : goldPackProb);
    Odds sums;
    // With odds of 0.7, 0.2, 0.08 and 0.02 the sums are 0.7, 0.9, 0.98 and 1, so a draw of 0.85
    // passes the first quality and stops at the second.
    std::partial_sum(odds.begin(), odds.end(), sums.begin());
    const float draw = Random::Inclusive();
    // A chance of 0 is none, also for a draw of exactly 0.
    std::size_t quality = 0;
    // If rounding leaves the last sum just below a draw of 1, the loop runs out and quality keeps
    // the last one that has a chance.
    for (std::size_t i = 0; i < odds.size(); ++i) {
        if (odds[i] <= 0) continue;
        quality = i;
        if (draw <= sums[i]) break;
    }
    selectedQuality = static_cast<QualityType>(quality);
    const auto totals = Totals();
    // With totals of 100, 50, 20 and 10 the second quality starts at 100, and its cards are 100 to
    // 149.
    const int first = std::accumulate(totals.begin(), totals.begin() + static_cast<std::ptrdiff_t>(quality), 0);
    return first + Random::Range(0, totals[quality]);
}

void CardsProbCalculus::OpenBoosterPack(BoosterPackType packType) {
    ++numBoosters;
    QualityType last = QualityType::Common;
    for (int i = 0; i < numCardsPerPack; ++i) {
        // Worked out before GetCard overwrites last, so it speaks of the card drawn just before.
        // It matters for the final card alone, which then comes from the second odds.
        const bool isPoor = packType == BoosterPackType::Gold     ? last < QualityType::Epic
                            : packType == BoosterPackType::Silver ? last == QualityType::Common
                                                                  : false;
        const auto card = static_cast<std::size_t>(GetCard(packType, last, i == numCardsPerPack - 1 && isPoor));
        if (deck[card]) ++numDuplicates;
        deck[card] = true;
    }
    MeasureAlbum();
}

void CardsProbCalculus::MeasureAlbum() {
    const auto owned = [](auto from, auto to) { return static_cast<float>(std::count(from, to, true)) / static_cast<float>(to - from); };
    percComplete = owned(deck.begin(), deck.end());
    auto from = deck.begin();
    for (std::size_t i = 0; i < percCompletePerQ.size(); ++i) {
        const auto to = from + Totals()[i];
        percCompletePerQ[i] = owned(from, to);
        from = to;
    }
}

void CardsProbCalculus::OnFrame() {
    if (!isWorking) return;
    if (std::exchange(nextShouldBeSilver, false)) {
        OpenBoosterPack(BoosterPackType::Silver);
        ++numSilverOpened;
    } else {
        OpenBoosterPack(BoosterPackType::Common);
        // With 3 here, three common packs are followed by a silver one, which takes the next frame
        // for itself.
        nextShouldBeSilver = ++numCommonOpened % silverOpenedPerCommon == 0;
    }
    // With 10 a day and 2 days the run stops at the 20th pack, silver ones included, as 20 / 10 is
    // 2. One pack per frame means the quotient cannot jump past the target.
    isWorking = totalDaysToSim < 1 || numBoosters / commonOpenedPerDay != totalDaysToSim;
}

void CardsProbCalculus::OnGui() {
    const ToolWindow window(*this, "Album", {60, 70});
    if (ImGui::Button("Start")) StartProc();
    ImGui::SameLine();
    if (ImGui::Button("Stop")) StopProc();
    window.Say("boosters opened: {0}", numBoosters);
    window.Say(" +-- common: {0}", numCommonOpened);
    window.Say(" +-- silver: {0}", numSilverOpened);
    window.Say(" +-- gold: {0}", 0);
    window.Say("duplicates: {0}", numDuplicates);
    window.Say("days: {0}", numBoosters / commonOpenedPerDay);
    window.Say("album %: {0}", percComplete * 100);
    window.Say(" +-- album common %: {0}", percCompletePerQ[0] * 100);
    window.Say(" +-- album rare%: {0}", percCompletePerQ[1] * 100);
    window.Say(" +-- album epic %: {0}", percCompletePerQ[2] * 100);
    window.Say(" +-- album lenged %: {0}", percCompletePerQ[3] * 100);
}

}   // namespace korvanta::ProbCalculus
