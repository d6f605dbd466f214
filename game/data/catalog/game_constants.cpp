/*
 * Carries the text values of the constants table into the static fields of GameConstants. After
 * each build of the table, OnInit hands every row to SetValue, which finds the row's code in a map
 * of setters; the setter parses the text, scales or clamps it where needed, and writes its field.
 * The fields are shared by the whole program, and one whose row is absent or unreadable keeps the
 * value it had. GetInt32 and GetFloat bypass the setters and parse a row's text anew at each call.
 */
#include "game/data/catalog/game_constants.h"

#include <algorithm>
#include <functional>
#include <stdexcept>
#include <unordered_map>

#include "engine/base/text.h"
#include "engine/device/platform.h"
#include "game/core/frame_norl.h"

namespace korvanta {

namespace {

// Throws for text that is no integer and also for one that does not fit 32 bits, such as
// "3000000000". The setters parse before they assign, so a throw leaves the field untouched.
std::int32_t Whole(std::string_view text) {
    const auto value = ParseInteger(text);
    if (!value || !std::in_range<std::int32_t>(*value)) throw std::invalid_argument("not a whole number: \"" + std::string(text) + "\"");
    return static_cast<std::int32_t>(*value);
}

float Decimal(std::string_view text) {
    const auto value = ParseNumber(text);
    if (!value) throw std::invalid_argument("not a number: \"" + std::string(text) + "\"");
    return static_cast<float>(*value);
}

using Setter = std::function<void(std::string_view)>;
// The setter keeps a reference, so it may only be given fields that live as long as the map; the
// static members of GameConstants do.
Setter To(std::int32_t& field) {
    return [&field](std::string_view text) { field = Whole(text); };
}
// A number out of range is pulled to the nearer bound, not refused: with 0 and 100, "150" stores
// 100. Text that is no number still throws.
Setter Clamped(std::int32_t& field, int lowest, int highest) {
    return [&field, lowest, highest](std::string_view text) { field = std::clamp(Whole(text), lowest, highest); };
}
// Takes whole numbers only, as it parses with Whole: "250" stores 0.25.
Setter WholeThousandths(float& field) {
    return [&field](std::string_view text) { field = static_cast<float>(Whole(text)) / 1000.0f; };
}
// Takes decimals as well, and the scale is what the table's number is divided by: "20" with a
// scale of 100 stores 0.2.
Setter Divided(float& field, float scale) {
    return [&field, scale](std::string_view text) { field = Decimal(text) / scale; };
}

const std::unordered_map<std::string_view, Setter>& Setters() {
    using C = GameConstants;
    // Built on the first call and kept until the process ends. The keys are views, which is sound
    // because they point into string literals; a key made from a temporary string would dangle.
    static const auto setters = [] {
        std::unordered_map<std::string_view, Setter> s{
            {"defaultEmblem", [](std::string_view text) { C::defaultEmblem = text; }},
            {"exhibitionLoseXP", To(C::exhibitionLoseXP)},
            {"exhibitionWinXP", To(C::exhibitionWinXP)},
            {"exhibitionTieXP", To(C::exhibitionTieXP)},
            {"xpBoostChargeTime", To(C::energyDrinksChargeTime)},
            {"xpBoostModifier", To(C::energyDrinksModifier)},
            {"xpBoostRechargePrice", To(C::energyDrinksRechargePrice)},
            {"playerPropsBaseModifier", Divided(C::playerPropsBaseModifier, 100)},
            {"minTimeBetweenRewards", To(C::minTimeBetweenRewards)},
            {"maxTimeBetweenRewards", To(C::maxTimeBetweenRewards)},
            {"maxRewardsNumber", To(C::maxRewardsNumber)},
            {"MinStaminaSprintDecPerSecond", WholeThousandths(C::MinStaminaSprintDecPerSecond)},
            {"MaxStaminaSprintDecPerSecond", WholeThousandths(C::MaxStaminaSprintDecPerSecond)},
            {"MinStaminaRunDecPerSecond", WholeThousandths(C::MinStaminaRunDecPerSecond)},
            {"MaxStaminaRunDecPerSecond", WholeThousandths(C::MaxStaminaRunDecPerSecond)},
            {"MinStaminaIncPerSecond", WholeThousandths(C::MinStaminaIncPerSecond)},
            {"MaxStaminaIncPerSecond", WholeThousandths(C::MaxStaminaIncPerSecond)},
            {"MinStaminaMatchDecPerSecond", WholeThousandths(C::MinStaminaMatchDecPerSecond)},
            {"MaxStaminaMatchDecPerSecond", WholeThousandths(C::MaxStaminaMatchDecPerSecond)},
            {"PlayerIsInjuredProbability", Clamped(C::PlayerIsInjuredProbability, 0, 100)},
            {"MaximumPlayersInjuredInMatch", Clamped(C::MaximumPlayersInjuredInMatch, 0, 20)},
            {"RecoverFullStaminaInSeconds", To(C::recoverFullStaminaInSeconds)},
            {"TrainingCost", To(C::TrainingCost)},
            {"InstantTrainingCost", Divided(C::InstantTrainingCost, 100)},
            {"maxUserLevel", To(C::maxUserLevel)},
            {"MoreMissionsCost", To(C::refreshMissionsCost)},
            {"ActionPointsPerStealBall", Divided(C::actionPointsPerStealBall, 1000)},
            {"ActionPointsPerCatchedBall", Divided(C::actionPointsPerCatchedBall, 1000)},
            {"ActionPointsPerDribble", Divided(C::actionPointsPerDribble, 1000)},
            {"ActionPointsPerTackle", Divided(C::actionPointsPerTackle, 1000)},
            {"ActionPointsPerPass", Divided(C::actionPointsPerPass, 1000)},
        };
        // The codes count from 1 and the arrays from 0, so "TrainingSlotTime_1" sets
        // TrainingSlotTime[0].
        constexpr std::string_view slots[][3] = {{"TrainingSlotTime_1", "TrainingSlotBaseXP_1", "XPCan_1"},
                                                 {"TrainingSlotTime_2", "TrainingSlotBaseXP_2", "XPCan_2"},
                                                 {"TrainingSlotTime_3", "TrainingSlotBaseXP_3", "XPCan_3"}};
        for (std::size_t i = 0; i < 3; ++i) {
            // Dividing by 1 changes nothing; Divided is used here because the field is a float and
            // To takes only integers.
            s.emplace(slots[i][0], Divided(C::TrainingSlotTime[i], 1));
            s.emplace(slots[i][1], To(C::TrainingSlotBaseXP[i]));
            s.emplace(slots[i][2], To(C::xpCanContent[i]));
        }
        struct {
            PlayerQuality quality;
            std::string_view modifier, base, repeated;
        } constexpr qualities[] = {
            {PlayerQuality::COMMON, "upgradeXPModifier_Common", "upgradeXPBase_Common", "repeatedXPBonus_Common"},
            {PlayerQuality::RARE, "upgradeXPModifier_Rare", "upgradeXPBase_Rare", "repeatedXPBonus_Rare"},
            {PlayerQuality::EPIC, "upgradeXPModifier_Epic", "upgradeXPBase_Epic", "repeatedXPBonus_Epic"},
            {PlayerQuality::LEGENDARY, "upgradeXPModifier_Legendary", "upgradeXPBase_Legendary", "repeatedXPBonus_Legendary"},
            {PlayerQuality::MYTHICAL, "", "", "repeatedXPBonus_Mythical"},
        };
        for (const auto& [quality, modifier, base, repeated] : qualities) {
            // Into the tables only when a row comes: who asks for a missing quality must notice.
            s.emplace(repeated, [quality](std::string_view text) { C::repeatedXPBonusDict[quality] = Whole(text); });
            // Mythical has a bonus for repeats but no modifier or base; going on would register
            // setters under an empty code.
            if (modifier.empty()) continue;
            // The table holds percent: "150" stores 1.5.
            s.emplace(modifier, [quality](std::string_view text) { C::qualityXpModifierDict[quality] = Decimal(text) / 100.0f; });
            s.emplace(base, [quality](std::string_view text) { C::qualityXpBaseDict[quality] = Whole(text); });
        }
        return s;
    }();
    return setters;
}

}   // namespace

// Looks up with find, since the map's operator[] would insert a 0 for a quality that has no row.
int GameConstants::GetRepeatedXPBonus(PlayerQuality quality) {
    const auto found = repeatedXPBonusDict.find(quality);
    return found == repeatedXPBonusDict.end() ? 0 : found->second;
}

// Compares exact pixel sizes with the width as the shorter side, so a new screen has to be added
// here by its size, and one reported sideways does not match.
bool GameConstants::IsIPhoneX() {
    const auto& screen = Platform::Current();
    const auto is = [&](int width, int height) { return screen.screenWidth == width && screen.screenHeight == height; };
    return is(1125, 2436) || is(1242, 2688) || is(828, 1792);
}

void GameConstants::SetValue(std::string_view code, std::string_view value) {
    // A code without a setter is passed over in silence, because the table also carries values
    // that are only read by id.
    const auto setter = Setters().find(code);
    if (setter != Setters().end()) setter->second(value);
}

void GameConstantsMasterList::OnInit() {
    for (const auto& row : Entries()) {
        // The try stands inside the loop so that a bad value costs its own row and the rest are
        // still applied. Entries also holds rows with a repeated Id, so the last readable one sets
        // the field, while GetInt32 and GetFloat see the first.
        try {
            GameConstants::SetValue(row->Id, row->Value);
        } catch (const std::exception& failure) {
            FrameNorl::LogError(Format("{0}: the value of \"{1}\" is {2}", MasterListId(), row->Id, failure.what()));
        }
    }
}

// Never throws for a bad value, unlike Whole: a missing row, text that is no integer and a number
// beyond 32 bits all give the caller's default.
std::int32_t GameConstantsMasterList::GetInt32(std::string_view id, std::int32_t otherwise) const {
    const auto row = GetEntryById(id);
    const auto value = row ? ParseInteger(row->Value) : std::nullopt;
    return value && std::in_range<std::int32_t>(*value) ? static_cast<std::int32_t>(*value) : otherwise;
}

float GameConstantsMasterList::GetFloat(std::string_view id, float otherwise) const {
    const auto row = GetEntryById(id);
    const auto value = row ? ParseNumber(row->Value) : std::nullopt;
    return value ? static_cast<float>(*value) : otherwise;
}

}   // namespace korvanta
