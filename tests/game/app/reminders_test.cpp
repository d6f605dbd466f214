/*
 * Checks for which states of the profile the reminders of full drinks and of a finished pack are
 * planned, and that the device's list agrees with the manager's. The tests set the profile or a
 * constant and then ask through Reminds, which plans everything anew.
 */
#include "engine/base/clock.h"
#include "engine/device/notifications.h"
#include "game/app/local_notification_manager.h"
#include "game/data/catalog/game_constants.h"
#include "game/store/booster_pack_slots.h"
#include "game/store/energy_drinks.h"
#include "tests/game/progress/club_test.h"

namespace korvanta {

using enum LocalNotificationType;

class RemindersTest : public ClubTest {
protected:
    RemindersTest() { FillPacks(R"("UnlockTime":1)"); }

    // Plans first and then looks, so the answer fits the profile as it is now. No entry of the
    // type means no reminder.
    bool Reminds(LocalNotificationType type) {
        reminders.ReprogramDeviceNotifications();
        return reminders.GetNotificationByType(type) != nullptr;
    }
    LocalNotificationManager& reminders = club.Add<LocalNotificationManager>();
};

TEST_F(RemindersTest, DrinksAreWorthOneWhenTheyTakeOverHalfAnHour) {
    // What counts is drinks times seconds against 1800: 1 x 1800 is not over it, 1 x 1801 is, and
    // so is 3 x 601 = 1803. With none missing, or two more than full, there is nothing to wait
    // for.
    const struct {
        int missing, seconds;
        bool reminds;
    } cases[] = {{1, 1800, false}, {1, 1801, true}, {3, 601, true}, {0, 5000, false}, {-2, 5000, false}};
    for (const auto& [missing, seconds, reminds] : cases) {
        GameConstants::energyDrinksChargeTime = seconds;
        profile->energyDrinks = GetEnergyMaxForLevelUp(*profile) - missing;
        EXPECT_EQ(Reminds(EnergyDrinksFull), reminds) << missing << " x " << seconds;
    }
}

TEST_F(RemindersTest, APackIsWorthOneWhileItsTimeRuns) {
    EXPECT_FALSE(Reminds(BoosterPackOpen));
    profile->boosterPackSlots = {BoosterPackType::Gold};
    EXPECT_FALSE(Reminds(BoosterPackOpen));
    for (const int left : {-60, 10, 11, 3600}) {
        // Puts the start so far back that of an hour just these seconds are left: for 10 it began
        // 3590 seconds ago. Ten seconds are too few for a reminder, eleven are enough.
        SetBoosterPackSlotActive(*profile, 0, Clock::LocalNow().AddSeconds(left - 3600).Ticks());
        EXPECT_EQ(Reminds(BoosterPackOpen), left > 10) << left;
    }
}

TEST_F(RemindersTest, TheDeviceHasEachOnceAndNoneWhileThePlayerIsHere) {
    reminders.ReprogramDeviceNotifications();
    // Planned twice, so entries that were added instead of replaced would make the device's number
    // too high.
    reminders.ReprogramDeviceNotifications();
    EXPECT_EQ(Notifications::Scheduled().size(), reminders.GetNotificationList().size());
    EXPECT_EQ(reminders.GetNotificationByType(NextEvent)->locDateTicks, DateTime::kMaxTicks);   // there is none
    reminders.ClearAllDeviceNotifications();
    EXPECT_TRUE(Notifications::Scheduled().empty());
    EXPECT_TRUE(reminders.GetNotificationList().empty());
}

}   // namespace korvanta
