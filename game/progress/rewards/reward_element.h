#pragma once
#include <string>
#include <vector>

#include "engine/canvas/image.h"
#include "game/progress/vocabulary.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace engine {
class GridLayout;
}

namespace korvanta {

class NorlUILayout;
class PooledObject;
class Pulse;
class TournamentsTeamsEntry;
struct MatchReward;

// One reward of a match: what it may give, with its chance or its range, or what it has given.
class RewardElement final : public Component {
public:
    enum class TextType { PERCENTAGE = 0, RANGE = 1, INFO = 2, NAME_AND_PERCENTAGE = 3 };
    static void Describe(Fields<RewardElement>& f);

    void Init(const MatchReward& matchReward);
    void InitWithInfo(PrizeItemType prizeType, const std::string& amountOrId, bool isOneTimeReward);

    void LoadIconLayout(PrizeItemType prizeType);
    void SetText(TextType textType, const std::string& desc1, const std::string& desc2 = {});
    static bool MustShowNameAndPercentage(PrizeItemType prizeType);   // packs and players: the picture alone does not say which

    Ref<Image> iconImage;
    Ref<NorlUIMeshText> percentageText, rangeText, infoText, playerNameText, playerPercentageText;
    Ref<NorlUILayout> iconLayout, textLayout;
    Ref<Object> oneTimeRewardBackground, shine;
    Ref<Pulse> pulseComponent;

private:
    std::string ShowIcon(PrizeItemType prizeType, const std::string& amountOrId);   // answers the prize's name
    void ShowOneTime(bool isOneTimeReward);
};

// All that a match can give. What it gives once stands last, until the club has it.
class RewardsMatchPanel final : public Component {
public:
    static constexpr const char* ELEMENT = "RewardElement";
    static void Describe(Fields<RewardsMatchPanel>& f);

    void Init(const TournamentsTeamsEntry* tournamentTeamEntry, const std::string& title);   // empties it without a match
    void ReturnPoolObjects();

    Ref<NorlUIMeshText> titleText;
    Ref<GridLayout> rewardsArea;

private:
    RewardElement* Add();
    std::vector<Ref<PooledObject>> rewardObjectsList;
};

}   // namespace korvanta
