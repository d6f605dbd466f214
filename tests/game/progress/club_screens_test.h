#pragma once
#include "game/app/start.h"
#include "game/core/audio_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "tests/game/data/save/profile_test.h"

namespace korvanta {

// A club with the shipped screens, and one screen that has room for the top bar.
class ClubScreensTest : public CurrentProfileTest {
protected:
    ClubScreensTest() {
        UseShippedContent();
        RegisterRooms();
        Make(
            R"(<Object name="UI"><NorlUIManager/><NorlUITransitionManager/><NorlUIMsgBoxManager/><DialogManager/><PoolManager/><AudioManager/><SoundListGame/>
            <UIFlyingObjectsManager icons="Sprites/Icons/coin, Sprites/Icons/gem, Sprites/Icons/drink, Sprites/Icons/star"/></Object>)");
        manager.SetUserDataTeamPlayers(std::make_shared<UserDataTeamPlayers>(profile, std::make_shared<UserDataTeamKit>(kUser)));
        GameConstants::energyDrinksChargeTime = 600;
    }
    template <class T> T& Screen(const char* name) { return *NorlUIManager::Instance()->ActivateGUI({.name = name})->Owner().Get<T>(); }
    Object& MakeRoomForTheBar() {
        return Make(
            R"(<Object name="Screen" size="750 88"><TopBarPlace room="@room"/><Object name="Room" id="room" size="600 56"/></Object>)");
    }
};

}   // namespace korvanta
