#include "game/progress/missions/mission_item.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/scene/resources.h"
#include "engine/scene/value_types.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/profile_records.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/missions/daily_missions_manager.h"
#include "game/progress/missions/mission_checker.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/missions/missions_localization_manager.h"
#include "game/store/topbar/ui_flying_objects.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

void MissionItem::Describe(Fields<MissionItem>& f) {
    using M = MissionItem;
    f("missionTitleText", &M::missionTitleText).Required(), f("missionDescText", &M::missionDescText).Required();
    f("rewardMPAmountText", &M::rewardMPAmountText).Required(), f("rewardXPAmountText", &M::rewardXPAmountText).Required();
    f("progressValueText", &M::progressValueText).Required(), f("progressBar", &M::progressBar).Required();
    f("norlUILayout", &M::norlUILayout).Required(), f("claimButton", &M::claimButton).Required();
    f("icon", &M::icon).Required(), f("words", &M::words).Required(), f("nextLevel", &M::nextLevel).Required();
    f.Operation("OnClaimButtonDown", &M::OnClaimButtonDown);
}

static const char* IconOf(MissionActionTypes action) {
    using enum MissionActionTypes;
    switch (action) {
        case GOAL: return "ball";
        case GOAL_SHOTS: return "goal";
        case SKILL_SHOTS: return "flame";
        case MAKE_PASSES:
        case MAKE_PASSES_UNINTERRUPTED:
        case RECEIVE_PASSES: return "pass";
        case NO_OPPONENT_GOAL:
        case INTERRUPT_SKILL_SHOT: return "keeper";
        case INTERCEPT_PASSES:
        case STEAL_BALL: return "defender";
        case TACKLE_SWEEP:
        case KNOCK_DOWN: return "tackle";
        case DRIBBLE_STEAL:
        case DRIBBLE_FUN: return "dribble";
        case PLAY_MATCH:
        case GOAL_DIFFERENCE: return "whistle";
        case OPEN_BOOSTER_PACK: return "pack";
        case GAIN_COINS:
        case SPEND_COINS: return "coin";
        case LEVEL_UP_PLAYER:
        case MAXIMIZE_PLAYER:
        case REACH_PLAYER_LEVEL: return "xp";
        case COLLECT_PLAYERS: return "people";
        case NONE:
        case NO_GOAL:
        case NO_INJURIES:
        case MATCH_SUBSTITUTION:
        case NO_MATCH_SUBSTITUTION:
        case AVOID_KNOCK_DOWN:
        case DONT_LOSE_BALL:
        case TEAM_SUBSTITUTION:
        case LOSE_MATCH:
        case DRAW_MATCH:
        case MINI_GAME_SCORE:
        case SACRIFICE_PLAYER:
        case HEAL_PLAYER:
        case UPGRADE_PLAYER:
        case EVOLVE_PLAYER:
        case COMPLETE_CATEGORY:
        case COMPLETE_DAILY_MISSSION:
        case FILL_MISSIONS_METER: return "star";
    }
    return "star";   // a table's number may be none of these
}

// All others are shapes without a colour of their own.
static bool IsColoured(std::string_view icon) { return icon == "coin" || icon == "xp"; }

void MissionItem::InitWithDailyMission(std::shared_ptr<MissionProgressData> record, bool onPause) {
    updateEnabled = false;
    Init(record, onPause);
}

void MissionItem::InitWithChallenge(std::shared_ptr<MissionProgressData> record, bool onPause) {
    updateEnabled = true;
    Init(record, onPause);
}

void MissionItem::Init(const std::shared_ptr<MissionProgressData>& record, bool onPause) {
    OnClaimCallback = {};
    missionProgressData = record;
    const bool isHighest = Profile().userLevel >= GameConstants::maxUserLevel;
    nextLevel->SetActive(!isHighest);
    rewardXPAmountText->Owner().SetActive(!isHighest);
    const auto row = record ? std::dynamic_pointer_cast<const LevelMissionEntry>(MissionChecker::FindEntry(*record)) : nullptr;
    if (!row) {
        missionProgressData = nullptr;
        return norlUILayout->LoadFromLayout(EMPTY_LAYOUT);
    }
    missionTitleText->SetTags({MissionsLocalizationManager::GetTitle(*row)});
    missionDescText->SetTags({MissionsLocalizationManager::GetMissionDescription(*row)});
    rewardMPAmountText->SetTags({row->missionPoints});
    rewardXPAmountText->SetTags({row->xp});
    const char* sign = IconOf(row->actionType);
    icon->SetSprite(engine::Resources::Load<engine::Sprite>(Format("Sprites/Icons/{0}", sign)));
    icon->SetColor(IsColoured(sign) ? Color() : *engine::ParseColor("ink"));
    isOnPause = onPause;
    ShowState();
}

void MissionItem::ShowState() {
    const MissionProgressData& mission = *missionProgressData;
    const int steps = std::max(mission.progressRequired, 1), done = std::min(mission.progress, steps);
    progressValueText->SetTags({done, steps});
    progressBar->SetValue(static_cast<float>(done) / static_cast<float>(steps));
    progressBar->ShowAtOnce();
    wasComplete = mission.completed;
    const bool waits = !isOnPause && mission.completed && !mission.claimed && DailyMissionsManager::Instance().IsPackReady();
    if (waits) missionDescText->SetTags({Text("Missions", "PackFirst")});
    claimButton->SetInteractable(!isOnPause && !waits);
    words->alpha = mission.claimed ? 0.55f : 1;
    norlUILayout->LoadFromLayout(mission.claimed ? DONE_LAYOUT : mission.completed ? TO_CLAIM_LAYOUT : IN_PROGRESS_LAYOUT);
}

// A challenge may be done by what happens while its row is seen.
void MissionItem::OnFrame() {
    if (!updateEnabled || wasComplete || !missionProgressData || !pace.IsDue()) return;
    if (missionProgressData->completed) ShowState();
}

void MissionItem::OnClaimButtonDown() {
    if (!missionProgressData) return;
    Tell(&UIFlyingObjectsManager::SetInitialPosition, *claimButton->Owner().Get<Rect>());
    if (!DailyMissionsManager::Instance().ClaimMission(missionProgressData->entryId)) return;
    UserDataManager::Instance().Save();
    const Callback<> tell = OnClaimCallback;   // the row may be used for another mission at once
    tell();
}

}   // namespace korvanta
