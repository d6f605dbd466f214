/*
 * Makes each analytics call once as an Android device and once as the editor, and compares the
 * last event sent with an expected line of text. Such a line is the event's name followed by its
 * parameters as name=value, in the order in which they are stored. An empty line means that
 * nothing was sent.
 */
#include "game/data/login/krv_analytics.h"

#include "engine/device/analytics.h"
#include "engine/device/platform.h"
#include "game/app/vocabulary.h"
#include "game/match/vocabulary.h"
#include "game/store/vocabulary.h"
#include "tests/support/engine_test.h"

using namespace korvanta;

TEST(KrvAnalytics, EachCallIsOneEventWithItsParameters) {
    LogCapture quiet;
    // The word "same" in sentInEditor stands for the text in sent. The level start and the
    // purchase with soft cash are silent in the editor, the other two purchases are not. NONE and
    // TOTAL_AMOUNT send nothing on either platform.
    const struct {
        std::function<void()> call;
        std::string sent, sentInEditor;
    } cases[] = {
        {[] { KrvAnalytics::StartGameMode(MatchModeType::KickToTargets); }, "level_start level_name=KickToTargets", ""},
        {[] { KrvAnalytics::StoreTransactionSoftCash("bag", CurrencyType::SOFT_CASH, 12.5f, "COINS"); },
         "item_acquired acquisition_type=soft transaction_context=Store-SoftCash amount=1 item_id=bag balance=12.5 item_type=COINS", ""},
        {[] { KrvAnalytics::StoreTransactionInApp("gold", CurrencyType::IN_APP, 3, "BOOSTER_PACK"); },
         "item_acquired acquisition_type=premium transaction_context=Store-InApp amount=1 item_id=gold balance=3 item_type=BOOSTER_PACK",
         "same"},
        {[] { KrvAnalytics::StoreTransactionHardCash(4.99f, "heap"); },
         "transaction transaction_context=Store-HardCash price=4.99 item_id=heap item_type=gems", "same"},
        {[] { KrvAnalytics::TutorialStep(TutorialType::UI_BOOSTER_PACK); }, "tutorial_ui_booster_pack", "same"},
        {[] { KrvAnalytics::TutorialStep(TutorialType::NONE); }, "", ""},
        {[] { KrvAnalytics::TutorialStep(TutorialType::TOTAL_AMOUNT); }, "", ""},
        {[] { KrvAnalytics::GetIntoEvent("derby"); }, "get_into_event evn_id=derby", "same"},
    };
    for (const auto& one : cases)
        for (const bool inEditor : {false, true}) {
            Platform::Current().kind = inEditor ? PlatformKind::Editor : PlatformKind::Android;
            // Sent() keeps growing over the rounds, so a higher count is what shows that this call
            // sent something. Without it the previous round's event would be taken for this one's.
            const std::size_t before = Analytics::Sent().size();
            one.call();
            std::string sent;
            if (Analytics::Sent().size() > before) {
                sent = Analytics::Sent().back().name;
                for (const auto& [name, value] : Analytics::Sent().back().parameters) sent += " " + name + "=" + value;
            }
            EXPECT_EQ(sent, inEditor && one.sentInEditor != "same" ? one.sentInEditor : one.sent);
        }
}
