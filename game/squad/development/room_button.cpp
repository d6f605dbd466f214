#include "game/squad/development/room_button.h"

#include <algorithm>

#include "engine/scene/value_types.h"
#include "engine/store/settings.h"
#include "game/core/audio_manager.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/progress/user_unlocks_data.h"
#include "game/squad/cards/player_data_props.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

void RoomButton::Describe(Fields<RoomButton>& f) {
    f("room", &RoomButton::room);
    f("locked", &RoomButton::locked).Required();
    f("marksNew", &RoomButton::marksNew).Required(), f("news", &RoomButton::news).Required();
    f.Operation("OnClick", &RoomButton::OnClick);
}

void RoomButton::OnEnable() {
    Listen<&RoomButton::OnUserLevelUp>(*this);
    Refresh();
}

void RoomButton::OnFrame() {
    if (pace.IsDue()) Refresh();
}

void RoomButton::OnDisable() { StopListening<&RoomButton::OnUserLevelUp>(*this); }

bool RoomButton::IsUnlocked() const {
    const auto& unlocks = UserUnlocksData::Instance();
    return room == Room::Training ? unlocks.IsTrainingRoomUnlocked() : unlocks.IsScoutingRoomUnlocked();
}

// Until the player lets them go they cannot play.
static std::ptrdiff_t CountFinishedWorkouts() {
    return std::ranges::count_if(Profile().workingOutSlots, [](const auto& id) {
        const auto card = Squad().GetPlayerData(id);
        return card && card->IsTrainingTimeFinished();
    });
}

void RoomButton::Refresh() {
    if (!UserDataManager::Instance().UserDataInfo()) return;
    const bool wasVisited = Settings::GetInt(room == Room::Training ? "TrainingFirstVisit" : "ScoutingFirstVisit") != 0;
    const auto finished = room == Room::Training ? CountFinishedWorkouts() : 0;
    locked->SetActive(!IsUnlocked());
    marksNew->SetActive(IsUnlocked() && (finished > 0 || !wasVisited));
    news->SetText(finished > 0 ? std::to_string(finished) : "!");
}

void RoomButton::OnClick() {
    if (IsUnlocked())
        return NorlUIManager::Instance()->ExecuteTransition({.name = room == Room::Training ? "trainingscreen" : "scoutingscreen"});
    const bool isGym = room == Room::Training;
    const int level = isGym ? UserUnlocksData::TRAINING_CENTER_LEVEL : UserUnlocksData::SCOUTING_LEVEL;
    NorlUIMsgBoxManager::Instance()->ShowPopup(
        {.name = "MessagePopup",
         .title = isGym ? Text("TrainingScreen", "Title") : Text("ScoutingScreen", "Title"),
         .text = Format(isGym ? Text("TrainingScreen", "LockMessage") : Text("ScoutingScreen", "LockMessage"), level)});
}

}   // namespace korvanta
