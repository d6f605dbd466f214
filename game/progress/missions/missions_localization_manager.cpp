#include "game/progress/missions/missions_localization_manager.h"

#include <algorithm>

#include "engine/base/enums.h"
#include "engine/base/text.h"
#include "game/core/string_util.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/store/vocabulary.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

namespace {

using Action = MissionActionTypes;
using Type = MissionRestrictionTypes;
using Operator = MissionRestrictionOperators;

std::string Named(auto value) { return std::string(EnumName(value)); }

// One thing is spoken of otherwise than many: "Score a goal", "Score 2 goals".
std::string CountedText(std::string_view table, const std::string& id, bool isOne) {
    const std::string one = isOne ? Text(table, id + "_ONE", "") : "";
    return one.empty() ? Text(table, id, "BAD TEXT") : one;
}

// "Score {0} goals" holds the number itself; behind "Steal the ball" it follows: "4 times".
bool HasPlaceForAmount(const std::string& id) { return Text("MissionsActions", id).find("{0}") != std::string::npos; }

std::string AmountOperator(const MissionRestriction& restriction) {
    const bool goesUnsaid = restriction.operators == Operator::MORE_OR_EQUAL || restriction.operators == Operator::NONE;
    return goesUnsaid ? "" : Text("MissionsOperators", Named(restriction.operators) + "_AMOUNT", "BAD TEXT");
}

// What a condition adds behind the action: "with", "at least", "3 passes".
struct Fragment {
    std::string connector, comparison, value;

    std::string ToText() const {
        if (value.empty()) return {};
        std::string text;
        for (const auto* part : {&connector, &comparison, &value})
            if (!part->empty()) text += " " + *part;
        return text;
    }
};

Fragment QualityFragment(const MissionRestriction& restriction) {
    const bool names = restriction.operators == Operator::ALL_PLAYERS || restriction.operators == Operator::ANY;
    const auto quality = names ? EnumFromName<PlayerQuality>(restriction.value).value_or(PlayerQuality::COMMON) : PlayerQuality::COMMON;
    return {Text("MissionsConnector", "WITH"), "",
            Format(Text("MissionsOperators", Named(restriction.operators), "BAD TEXT"),
                   MissionsLocalizationManager::GetQualityLocalization(quality))};
}

Fragment Describe(const MissionRestriction& restriction) {
    const std::string& parameter = restriction.value;
    const auto formatted = [&](const char* id) { return Format(Text("MissionsRestrictions", id, "BAD TEXT"), parameter); };
    switch (restriction.type) {
        case Type::AMOUNT:
            return {"", AmountOperator(restriction), Format(CountedText("MissionsRestrictions", "AMOUNT", parameter == "1"), parameter)};
        case Type::MATCH_TIME:
            return {"", Text("MissionsOperators", Named(restriction.operators) + "_TIME", "BAD TEXT"), formatted("MATCH_TIME")};
        case Type::PASSES: return {Text("MissionsConnector", "WITH"), AmountOperator(restriction), formatted("PASSES")};
        case Type::PLAYER_QUALITY: return QualityFragment(restriction);
        case Type::WIN: return {Text("MissionsConnector", "AND"), "", Text("MissionsRestrictions", "WIN")};
        case Type::BOOSTER_PACK_TYPE:
            return {"", "",
                    Text("BoosterPackNames", Named(EnumFromName<BoosterPackType>(parameter).value_or(BoosterPackType::Common)) + "FullName",
                         "BAD TEXT")};
        case Type::MINI_GAME_TYPE:
            return {"", "", Format(Text("MissionsRestrictions", "MINI_GAME_TYPE"), Text("MiniGames", parameter, "BAD TEXT"))};
        case Type::GOALS: return {"", "", formatted("GOALS")};
        default: return {};
    }
}

}   // namespace

std::string MissionsLocalizationManager::GetMissionDescription(const MissionEntry& mission) {
    const auto& conditions = mission.restrictions;
    if (conditions[0].type == Type::NO_OPPONENT_STEAL) return Text("MissionsRestrictions", "WIN_NO_OPPONENT_STEAL");
    const bool isCounted = conditions[0].type == Type::AMOUNT;
    const bool isOne = !isCounted || (conditions[0].value == "1" && AmountOperator(conditions[0]).empty());
    // "Win 2 matches": after "Play 2 matches and win", one won of two would seem enough.
    const auto isWin = [](const auto& condition) { return condition.type == Type::WIN && condition.operators != Operator::EQUAL; };
    const bool isWon = mission.actionType == Action::PLAY_MATCH && std::ranges::any_of(conditions, isWin);
    const std::string id = isWon ? "WIN_MATCH" : Named(mission.actionType);
    const bool holdsAmount = HasPlaceForAmount(id);
    std::string action = CountedText("MissionsActions", id, isOne), rest;
    if (mission.actionType == Action::REACH_PLAYER_LEVEL) return Format(action, conditions[1].value);
    if (!isCounted && holdsAmount) action = Format(action, 1);
    for (const auto& condition : conditions) {
        if (condition.type == Type::AMOUNT && holdsAmount) {
            const std::string comparison = AmountOperator(condition);
            action = Format(action, comparison + (comparison.empty() ? "" : " ") + ShownNumber(condition.value));
        } else if ((isWon && isWin(condition)) || (condition.type != Type::AMOUNT && mission.actionType == Action::NO_OPPONENT_GOAL)) {
            continue;   // the sentence says it all
        } else if (condition.type == Type::WIN && condition.operators == Operator::EQUAL) {
            auto goals = StringUtil::SplitIntArray(condition.value, ',');
            goals.resize(2);
            action = Format(Text("MissionsRestrictions", "WIN_RESULT"), goals[0], goals[1]);
        } else {
            rest += Describe(condition).ToText();
        }
    }
    return action + rest;
}

std::string MissionsLocalizationManager::GetTitle(const LevelMissionEntry& mission) {
    return Text("MissionsTitles", mission.titleId, "BAD TEXT");
}

std::string MissionsLocalizationManager::GetQualityLocalization(PlayerQuality playerQuality) {
    constexpr TextId ids[] = {{"CommonOptions", "Common"},
                              {"CommonOptions", "Rare"},
                              {"CommonOptions", "Epic"},
                              {"CommonOptions", "Legend"},
                              {"CommonOptions", "Mythical"}};
    const auto index = static_cast<std::size_t>(playerQuality);
    return index < std::size(ids) ? Text(ids[index]) : "";
}

}   // namespace korvanta
