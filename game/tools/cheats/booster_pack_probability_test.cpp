/*
 * Simulates the opening of booster packs and sums up their contents in a debug window. OnStart
 * asks for the versions, OnVersions has the pack list read with them, and OpenPack does nothing
 * until that has called back. A button press opens the chosen number of packs within one call, and
 * counts gathers the results across presses until Reset. The counts also feed back: custom items
 * found so far lower the limit for the next pack.
 */
#include "game/tools/cheats/booster_pack_probability_test.h"

#include <algorithm>

#include <imgui.h>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "game/store/booster_pack_content.h"
#include "game/store/booster_pack_probability.h"
#include "game/store/booster_packs_master_list.h"
#include "game/tools/tool_window.h"

namespace korvanta {

static int NumberIn(const std::string& typed, int whenEmpty) {
    // Text without a number gives 0, and numbers are held between 0 and 1,000,000. The clamp works
    // in 64 bits, before the cast, so 5000000000 becomes 1000000 and does not overflow an int.
    return typed.empty() ? whenEmpty : static_cast<int>(std::clamp<std::int64_t>(ParseInteger(typed).value_or(0), 0, 1'000'000));
}

void BoosterPackProbabilityTest::OnStart() {
    GameServer::Instance()->ReadMasterListVersions({this, &BoosterPackProbabilityTest::OnVersions});
}

void BoosterPackProbabilityTest::OnVersions(bool success, std::shared_ptr<MasterListVersions> versions) {
    BoosterPacksMasterList::Instance().ReadMasterList(versions.get(), !success, {this, [this](bool) {
                                                                                     Log::Info("done");
                                                                                     ResetValues();
                                                                                     // Set after the counts are cleared, whatever the
                                                                                     // callback's bool says.
                                                                                     isReady = true;
                                                                                 }});
}

int BoosterPackProbabilityTest::GetAmountPacksToOpen() const { return NumberIn(infAmountPacksToOpen, 1); }

void BoosterPackProbabilityTest::OpenPack(BoosterPackType type) {
    if (!isReady) return;
    const int maxNumberOfCustoms = NumberIn(infMaxNumberOfCustoms, 1);
    for (int left = GetAmountPacksToOpen(); left > 0; --left) {
        // The limit holds for all packs since the last reset: with 198 allowed and 150 found, this
        // pack is asked for 48 at most. The max keeps that from going below 0 when the field is
        // lowered later.
        UpdateCurrentValues(*BoosterPackProbability::GetDroppables(type, std::max(maxNumberOfCustoms - counts.customItems, 0)));
        // Types other than gold and silver count as common; the buttons offer just these three.
        ++(type == BoosterPackType::Gold ? counts.goldPacks : type == BoosterPackType::Silver ? counts.silverPacks : counts.commonPacks);
    }
}

void BoosterPackProbabilityTest::UpdateCurrentValues(const BoosterPackContent& content) {
    ++counts.packsOpened;
    counts.commonPlayers += content.totalCommon, counts.rarePlayers += content.totalRare;
    counts.epicPlayers += content.totalEpic, counts.legendaryPlayers += content.totalLegendary;
    counts.totalPlayers += content.GetTotalPlayers();
    counts.skullies += content.totalSoftCurrency, counts.gems += content.totalHardCurrency;
    counts.customItems += content.totalCustomItems;
    // Skullies and gems take one card each, however many they are: 3 players, 1 custom item and
    // 500 skullies make 5 cards.
    counts.totalCards +=
        content.GetTotalPlayers() + content.totalCustomItems + (content.totalSoftCurrency > 0) + (content.totalHardCurrency > 0);
}

void BoosterPackProbabilityTest::OnGui() {
    const ToolWindow window(*this, "Packs", {20, 20});
    window.Ask("packs to open", infAmountPacksToOpen);
    window.Ask("custom items at most", infMaxNumberOfCustoms);
    for (const auto& [name, type] : {std::pair("Common", BoosterPackType::Common), std::pair("Silver", BoosterPackType::Silver),
                                     std::pair("Gold", BoosterPackType::Gold)}) {
        if (ImGui::Button(name)) OpenPack(type);
        ImGui::SameLine();
    }
    if (ImGui::Button("Reset")) ResetValues();
    window.Say("Packs opened: {0}", counts.packsOpened);
    window.Say("Common packs: {0}", counts.commonPacks);
    window.Say("Silver packs: {0}", counts.silverPacks);
    window.Say("Gold packs: {0}", counts.goldPacks);
    window.Say("Total players: {0}", counts.totalPlayers);
    window.Say("Common players: {0}", counts.commonPlayers);
    window.Say("Rare players: {0}", counts.rarePlayers);
    window.Say("Epic players: {0}", counts.epicPlayers);
    window.Say("Legendary players: {0}", counts.legendaryPlayers);
    window.Say("Skullies: {0} || Cards: {1}", counts.skullies, counts.skullies > 0 ? 1 : 0);
    window.Say("Gems: {0}     || Cards: {1}", counts.gems, counts.gems > 0 ? 1 : 0);
    window.Say("Customs: {0}  || Cards: {1}", counts.customItems, counts.customItems);
    window.Say("Total cards: {0}", counts.totalCards);
}

}   // namespace korvanta
