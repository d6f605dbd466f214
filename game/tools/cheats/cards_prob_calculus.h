#pragma once
#include <array>
#include <vector>

#include "engine/scene/component.h"
#include "game/core/engine.h"

// A model of an album: how full it is, and how many cards are there twice, after so many days of packs.
namespace korvanta::ProbCalculus {

enum class BoosterPackType { Common = 0, Silver = 1, Gold = 2 };
enum class QualityType { Common = 0, Rare = 1, Epic = 2, Legend = 3 };

class CardsProbCalculus final : public Component {
public:
    using Odds = std::array<float, 4>;   // of the qualities
    static void Describe(Fields<CardsProbCalculus>& f);
    void OnFrame() override;   // one pack
    void OnGui() override;

    void StartProc();
    void StopProc() { isWorking = false; }
    void OpenBoosterPack(BoosterPackType packType);
    int GetCard(BoosterPackType packType, QualityType& selectedQuality, bool useSecondProbGroup) const;
    void InitDeck();

    // Of the album, and of the days
    int totalLegend = 24, totalEpic = 32, totalRare = 48, totalCommon = 64;
    int numCardsPerPack = 3;
    int totalDaysToSim = 50;   // below 1: until it is stopped
    int commonOpenedPerDay = 10;
    int silverOpenedPerCommon = 10;   // a silver pack follows every so many common ones

    static constexpr Odds commonPackProb{0.80f, 0.15f, 0.04f, 0.01f};
    static constexpr Odds silverPackProb{0.60f, 0.30f, 0.08f, 0.02f},
        silverPackProb2{0, 0.80f, 0.15f, 0.05f};   // second: a poor pack's last card
    static constexpr Odds goldPackProb{0.30f, 0.40f, 0.20f, 0.10f}, goldPackProb2{0, 0, 0.8f, 0.2f};

    bool isWorking = false;
    int numBoosters = 0, numDuplicates = 0, numCommonOpened = 0, numSilverOpened = 0;
    float percComplete = 0;
    Odds percCompletePerQ{};

private:
    std::array<int, 4> Totals() const { return {totalCommon, totalRare, totalEpic, totalLegend}; }
    void MeasureAlbum();

    std::vector<bool> deck;   // owned; the commons first
    bool nextShouldBeSilver = false;
};

}   // namespace korvanta::ProbCalculus
