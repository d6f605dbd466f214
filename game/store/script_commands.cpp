/*
 * Adds four commands with which scripts can fill slots, open packs, show an offer and move the
 * clock. Each handler gets the words after its command and checks them before it touches anything.
 * It answers with an empty string when it has done its work, and otherwise with a line that tells
 * the right form or what stood in the way. The pack commands share TypeOf for reading the first
 * word.
 */
#include "game/store/script_commands.h"

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "engine/base/text.h"
#include "engine/loop/loop.h"
#include "game/core/string_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/store/booster_pack_content.h"
#include "game/store/booster_pack_manager.h"
#include "game/store/booster_pack_slots.h"
#include "game/store/packs/booster_pack_details_screen.h"
#include "game/store/packs/booster_pack_screen.h"
#include "game/tools/cheats/cheats_main_menu_screen.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

using Words = std::vector<std::string>;

// A missing word and an unknown name both end as None, which the callers answer with their usage
// line.
static BoosterPackType TypeOf(const Words& words) {
    const auto type = words.empty() ? std::nullopt : EnumFromName<BoosterPackType>(words[0]);
    return type.value_or(BoosterPackType::None);
}

static std::string PutIntoSlot(const Words& words) {
    const auto type = TypeOf(words);
    if (type == BoosterPackType::None) return "it is: pack Gold, or pack Gold ready";
    UserDataInfo& profile = *UserDataManager::Instance().UserDataInfo();
    // Any second word will do. The slot after the last occupied one is made ready first: with
    // index 1 as the last, that is index 2. When all slots are taken this is passed over, and the
    // call below reports it.
    if (words.size() > 1 && !AreAllSlotsOccupied(profile)) AddSlotReadyToOpen(profile, GetLastOccupiedSlotIndex(profile) + 1);
    return CheatsMainMenuScreen::PutIntoSlot(type) ? "" : "all slots are taken";
}

static std::string Open(const Words& words) {
    const auto type = TypeOf(words);
    if (type == BoosterPackType::None) return "it is: open Gold, or open Gold legendary";
    auto& packs = *BoosterPackManager::Instance();
    auto content = packs.OpenPack(type);
    const bool wantsLegendary = words.size() > 1 && words[1] == "legendary", wantsEpic = words.size() > 1 && words[1] == "epic";
    // Rerolls until the wanted quality turns up. The bound ends the search for a pack that hardly
    // ever or never holds it, and the last content drawn is then shown. Without a wanted quality
    // the first draw stands.
    for (int i = 0; i < 100'000 && ((wantsLegendary && content->totalLegendary == 0) || (wantsEpic && content->totalEpic == 0)); ++i)
        content = packs.Reroll(*content);
    NorlUIManager::Instance()->ActivateGUI({.name = BoosterPackScreen::GUIName});
    return "";
}

static std::string Offer(const Words& words) {
    // Exactly two words are needed, and the second must parse as a whole number.
    const auto price = words.size() == 2 ? ParseInteger(words[1]) : std::nullopt;
    if (!price || TypeOf(words) == BoosterPackType::None) return "it is: offer Gold 300";
    // The shop's pack row passes its purchase where the empty braces stand, so this offer has a
    // price but no purchase tied to it.
    BoosterPackDetailsScreen::ShowWithBuyLayout(TypeOf(words), {}, CurrencyType::HARD_CASH, static_cast<int>(*price));
    return "";
}

static std::string SetClock(const Words& words) {
    // The part before the "h" is parsed: "3h" gives 3 and hands 10800 to the clock, "-3h" gives
    // -10800.
    const auto hours = words.size() == 1 ? ParseNumber(Split(words[0], "h")[0]) : std::nullopt;
    // On a clock that is not simulated nothing is set, and the script gets the usage line.
    if (!hours || !engine::Clock::IsSimulated()) return "it is: clock 3h, or clock -3h, on a simulated clock";
    engine::Clock::SetWallClock(*hours * 3600);
    return "";
}

void AddStoreScriptCommands() {
    engine::AddScriptCommand("pack", engine::ScriptCommandKind::Once, PutIntoSlot);
    engine::AddScriptCommand("open", engine::ScriptCommandKind::Once, Open);
    engine::AddScriptCommand("offer", engine::ScriptCommandKind::Once, Offer);
    engine::AddScriptCommand("clock", engine::ScriptCommandKind::Once, SetClock);
}

}   // namespace korvanta
