#pragma once
#include <vector>

#include "engine/canvas/layout_group.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

struct EvnPrizeScreenClose;
class NodeMapBase;
class PooledObject;

// What a match asked for, and whether it was done.
class ResultMissionItem final : public Component {
public:
    static void Describe(Fields<ResultMissionItem>& f);
    void Show(const std::string& description);   // not judged yet
    void ShowDone();
    void ShowFailed(const std::string& progress);   // of what goes on in other matches; else empty

    Ref<NorlUIMeshText> missionsText, missionsAccumText;
    Ref<NorlUILayout> marks;   // "OPEN", "DONE", "FAILED", "ACCUMULATIVE"
};

// The missions of the match that is over: first what was done long ago, then what this match has brought, star by star.
class ResultMissionsPanel final : public Component {
public:
    enum class MissionState { FAILURE, DONE, ACCOMPLISHED };   // DONE has been shown
    static void Describe(Fields<ResultMissionsPanel>& f);

    void Initialize();
    void Show();
    void Hide() { Owner().SetActive(false); }

    std::vector<Ref<ResultMissionItem>> missionsItems;             // the first one: to win
    std::vector<Ref<NorlUITransitionPro>> missionStarTransition;   // by the number of stars held before
    std::vector<Ref<Object>> starPlaces;                           // as many as there are missions

private:
    void AddMission(std::size_t row, const std::string& id);
    void SetState(std::size_t row, MissionState state);
    void ShowMissionsRecentlyCompleted();

    std::vector<MissionState> missionStates;
    std::vector<std::string> progress;   // of the rows that count on; else empty
    std::size_t amountStarsShown = 0;
};

// What the match has given. Money flies to the top bar; a prize that comes once and a pack have a moment of their own.
class ResultRewardsPanel final : public Component {
public:
    static void Describe(Fields<ResultRewardsPanel>& f);

    void Init();
    void Show();
    bool ShowNextPrize();   // at once; false when all have been shown
    void ReturnPoolObjects();

    Ref<GridLayout> rewardsParent;
    Callback<> onAllShown;   // by itself, without anybody asking for the next

private:
    void GoOn();
    void OnPrizeScreenClosed(const EvnPrizeScreenClose&) { GoOn(); }
    void FlyMoney();

    std::vector<Ref<PooledObject>> poolObjects;
    std::vector<std::size_t> prizesToShow;   // positions in the match's list
};

}   // namespace korvanta
