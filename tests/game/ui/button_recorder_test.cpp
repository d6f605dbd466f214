/*
 * Plays and records button presses on a small screen and checks that a simulated click obeys the
 * same limits as a finger. The fixture lays out one free button and one covered button, writes a
 * recording that names both, and collects the full name of each button that really fires in
 * pressed. The tests read that string to tell a press that got through from one that was refused.
 */
#include "game/ui/widgets/norl_ui_button.h"
#include "game/ui/widgets/norl_ui_button_recorder.h"
#include "tests/game/ui/screens_stage.h"

namespace korvanta {

class ButtonRecorderTest : public ScreensTest {
protected:
    ButtonRecorderTest() {
        const auto block = [](const std::string& name, const char* at) {
            return "<Object name='" + name + "' size='200 100' at='" + at + "'><NorlUIButton/><Touchable/></Object>";
        };
        // Cover comes after Shop at the same spot and is larger, 300 by 200 over 200 by 100, so
        // Shop is hidden completely while Play stays free.
        Screen("Home", "",
               block("Play", "0 0") + block("Shop", "0 300") + "<Object name='Cover' size='300 200' at='0 300'><Image/></Object>");
        Content("NorlUI/BtnClickRecorder/Record.json", R"({"Loop": false, "commands": [
            {"deltaTime": 0.5, "button": "Shop", "screen": "Home"}, {"deltaTime": 1, "button": "Play", "screen": "Home"}]})");
        Start();
        NorlUIManager::Instance()->ActivateGUI({.name = "Home"});
        Flow().SetCurrentState("Home");
        Frames(2);
        // The listeners can only be added once the screen is active, because its buttons are
        // looked up among the live components.
        for (auto* button : FindComponents<NorlUIButton>())
            button->onClick.Add(button, [this, button] { pressed += button->GetFullName() + " "; });
    }
    NorlUIButton& Find(std::string_view name) { return *FindObject(name)->Get<NorlUIButton>(); }
    std::string pressed;
};

TEST_F(ButtonRecorderTest, ARecordingPressesWhatAFingerCould) {
    auto& recorder = *Make("<Object name='Recorder'><NorlUIButtonRecorder/></Object>").Get<NorlUIButtonRecorder>();
    recorder.Play();
    Seconds(0.9);
    EXPECT_EQ(pressed, "") << "something lies over the shop's button";
    // Play fires between 0.9 and 1.1 seconds. That fits its deltaTime of 1 counted from the start
    // of playing; added to Shop's 0.5 it would be due at 1.5.
    Seconds(0.2);
    EXPECT_EQ(pressed, "Play ");
    recorder.Stop();

    recorder.StartRecording();
    recorder.RecordCommand("Play");
    recorder.EndRecording();
    // Recording has ended, so this command must be dropped and the list stays at one.
    recorder.RecordCommand("Shop");
    ASSERT_EQ(recorder.commands.size(), 1u);
    EXPECT_EQ(recorder.Serialize(), R"({"Loop":false,"commands":[{"deltaTime":0.0,"button":"Play","screen":"Home"}]})");

    // Over and over.
    recorder.Loop = true;
    Content("NorlUI/BtnClickRecorder/Record.json", recorder.Serialize());
    pressed.clear();
    recorder.Play();
    // The one command has a deltaTime of 0, so a few frames are enough for the loop to come round
    // more than once.
    Frames(7);
    EXPECT_TRUE(pressed.starts_with("Play Play "));
}

TEST_F(ButtonRecorderTest, AButtonThatRestsIsNeverPressed) {
    EXPECT_TRUE(NorlUIClickSimulator::CanButtonBePressed(&Find("Play")));
    EXPECT_FALSE(NorlUIClickSimulator::CanButtonBePressed(&Find("Shop")));
    EXPECT_FALSE(NorlUIClickSimulator::CanButtonBePressed(nullptr));
    Find("Play").SetInteractable(false);
    EXPECT_FALSE(NorlUIClickSimulator::CanButtonBePressed(&Find("Play")));
    // The click goes through the same limits: Play is not interactable now, and its listener stays
    // silent.
    NorlUIClickSimulator::ClickButton(Find("Play"));
    EXPECT_EQ(pressed, "");
    const auto screen = Resources::Load<Template>("NorlUI/Prefabs/GUIs/Home");
    // This asks the loaded template, not the live screen, so the name must come from the object
    // tree alone.
    EXPECT_EQ(screen->Root().FindDeep("Play")->Get<NorlUIButton>()->ComputeFullName(), "Home.Panel.Play");
}

}   // namespace korvanta
