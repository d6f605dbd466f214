/*
 * Plays the crest and kit editors in the started game by pressing their buttons by object name,
 * then checks the crest or kit that results. The fixture brings the game to its main menu; from
 * there the tests move by named transitions and let frames run after each step, so that screens,
 * questions and drawing can finish. What is being drawn is read from the EmblemEditor, what is
 * saved from the UserDataManager, and several tests turn on the difference between the two.
 * Listeners on the GameEventDispatcher show when a change is announced.
 */
#include <set>

#include "engine/canvas/input_field.h"
#include "engine/canvas/toggle.h"
#include "engine/scene/world.h"
#include "engine/store/key_store.h"
#include "game/app/start.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/profile_sections.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_container.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/identity/crests/emblem_cache.h"
#include "game/identity/editors/emblem_editor.h"
#include "game/identity/players/player_turning.h"
#include "game/identity/players/player_ui_camera.h"
#include "game/squad/balls/ball_ui_camera.h"
#include "game/ui/norl_ui_manager.h"
#include "tests/support/engine_test.h"

namespace korvanta {

// The editors in the running game, used by their blocks.
class SlowEditorsTest : public EngineTest {
protected:
    SlowEditorsTest() {
        UseShippedContent();
        StartGame({.skipTutorials = true});
        // Runs a frame between checks until the main menu is active, with 600 rounds at most, so a
        // start that hangs cannot hold up the run for ever.
        for (int i = 0; i < 600 && !Ask(&NorlUIManager::IsActive, "MainMenu"); ++i) Frames();
        Seconds(0.5);
    }
    void Go(const std::string& way) {
        NorlUIManager::Instance()->ExecuteTransition({.name = way});
        Seconds(0.5);
    }
    // New() clears whatever was saved or drafted before, so the lists and numbers expected later
    // depend on the presses alone. The tab matters for the tools too: Shrink works on the shape
    // under ShapeTab and on the chosen picture under PicturesTab.
    void OpenCrest(const std::string& tab = "PicturesTab") {
        Go("editorsmenu");
        Go("emblemeditor");
        Editor().New();
        FindObject(tab)->Get<Toggle>()->Turn();
        Frames();
    }
    // Clicks the named objects in order and repeats the whole list, so Press("Up", 40) is forty
    // clicks. The button may sit on the object itself or below it. A missing name fails the test
    // but ends just this helper, because ASSERT returns from the function it stands in.
    void Press(const std::string& names, int times = 1) {
        for (; times > 0; --times)
            for (const auto& name : Split(names, " ")) {
                Object* block = FindObject(name);
                ASSERT_TRUE(block) << name;
                (block->Get<Button>() ? block->Get<Button>() : block->GetBelow<Button>())->Click();
                // The next name is looked up after this frame, so it can belong to something the
                // click has just opened.
                Frames();
            }
    }
    static EmblemEditor& Editor() { return *EmblemEditor::Instance(); }
    static EmblemDataDefinition Crest() { return Editor().GetEmblemDataDefinition(); }
    // Gives the pictures in list order, which need not be the order in which they lie on the
    // crest. Cutting ten characters takes off "decoration", so "decoration4" becomes "4 "; a
    // shorter id would make substr throw.
    static std::string Pictures() {
        std::string ids;
        for (const auto& one : Crest().decos) ids += one.decoEntryId.substr(10) + " ";
        return ids;
    }
};

TEST_F(SlowEditorsTest, ToolsStopAtTheirLimits) {
    OpenCrest();
    // Slot2 is pressed in between so that decoration2 is added beside decoration1 instead of
    // replacing it.
    Press("decoration1 Slot2 decoration2");
    const struct {
        const char* tool;
        int times;
        float DecorationDataDefinition::*value;
        float expected;
    } cases[] = {
        {"Up", 40, &DecorationDataDefinition::decoPosY, 128},       {"Left", 40, &DecorationDataDefinition::decoPosX, -128},
        {"Grow", 12, &DecorationDataDefinition::decoScale, 1},      {"Shrink", 12, &DecorationDataDefinition::decoScale, 0.2f},
        {"Turn", 11, &DecorationDataDefinition::decoRotation, 135},
    };
    // The rows build on each other, as they work on the same picture: Shrink starts from the 1
    // that Grow reached. Eleven turns of 45 degrees make 495, which is 135 after a full circle.
    for (const auto& [tool, times, value, expected] : cases) {
        Press(tool, times);
        // Compared exactly, so a limit has to be hit on the number and not passed by a rounding
        // error.
        EXPECT_EQ(Crest().decos.at(1).*value, expected) << tool;
        EXPECT_EQ(Crest().decos.at(0).*value, value == &DecorationDataDefinition::decoScale ? 0.5f : 0) << "the other one, by " << tool;
    }
    // Shrink has left the picture at 0.2, so Grow has room to change it here.
    Press("Flip Grow");
    EXPECT_TRUE(Crest().decos[1].decoFlipX) << "a larger one still looks the same way";
    // More presses than there are places to go back; the index must stop at 0 and the button
    // switch itself off there.
    Press("Behind", 9);
    EXPECT_EQ(Crest().decos[1].decoSiblingIndex, 0);
    EXPECT_FALSE(FindObject("Behind")->Get<Button>()->IsInteractable());
}

TEST_F(SlowEditorsTest, ATurnedShapeKeepsItsCorners) {
    OpenCrest("ShapeTab");
    for (const auto& [shape, aslant] : {std::pair{"shape1", 1.0f}, {"shape6", 0.86f}}) {   // a disc and a square
        Press(shape);
        // The first turn sets the square aslant and reduces its scale to about 0.86, while the
        // disc keeps 1. The second turn must restore the full scale, so the reduction may not add
        // up from turn to turn.
        Press("Turn");
        EXPECT_NEAR(Crest().shapeScale, aslant, 0.03f) << shape;
        Press("Turn");
        EXPECT_NEAR(Crest().shapeScale, 1, 0.001f) << shape;
    }
}

TEST_F(SlowEditorsTest, AChosenPictureIsReplacedAndSixHaveRoom) {
    OpenCrest();
    // The picture just added stays chosen, so decoration2 takes its place and the list holds one
    // entry.
    Press("decoration1 decoration2");
    EXPECT_EQ(Pictures(), "2 ");
    // Slot6 is still empty in each round, and pressing it lets go of the previous picture, so the
    // next one is added at the end. After five rounds all six places are taken.
    for (const char* next : {"decoration4", "decoration5", "decoration6", "decoration7", "decoration8"})
        Press(std::string("Slot6 ") + next);
    EXPECT_EQ(Pictures(), "2 4 5 6 7 8 ");
    Press("Slot6 decoration1");   // which lets go of it first
    EXPECT_EQ(Pictures(), "2 4 5 6 7 8 ");
    // Deleting closes the gap, so the second place now holds decoration5. Nothing stays chosen:
    // the next Slot2 chooses that picture, and decoration1 replaces it where it is.
    Press("Slot2 Delete");
    EXPECT_EQ(Pictures(), "2 5 6 7 8 ");
    Press("Slot2 decoration1");
    EXPECT_EQ(Pictures(), "2 1 6 7 8 ");
}

TEST_F(SlowEditorsTest, LettersAreTypedOnTheChosenPlateOnly) {
    OpenCrest("LettersTab");
    auto& field = *FindObject("Name")->Get<InputField>();
    Press("labelSquare");
    field.SetText("ŻÓŁW");
    Press("Up labelDisc");   // another plate for the same letters
    // Pressing the chosen label's own button lets go of it, so the X typed next must reach no
    // plate.
    Press("Label1");         // nothing is chosen any more
    field.SetText("X");
    const auto label = Crest().labels.at(0);
    // Changing the plate kept both the letters, which take several bytes each in UTF-8, and the 4
    // by which Up had moved them.
    EXPECT_EQ(label.labelEntryId + label.labelText, "labelDiscŻÓŁW");
    EXPECT_EQ(label.labelPosY, 4);
}

TEST_F(SlowEditorsTest, WhatWasKeptComesBackAsItWas) {
    OpenCrest();
    // One picture behind everything, another in front of letters: the order in which they are listed is not that in which they lie.
    Press("decoration1 Behind Behind Slot6 decoration2 Slot6 decoration4 Behind");
    FindObject("LettersTab")->Get<Toggle>()->Turn();
    Press("labelTiles Behind Behind");
    // The whole JSON text is compared later, which covers the list order as well as the place of
    // each part in depth.
    const std::string made = Crest().ToJson();
    std::shared_ptr<Texture> told;
    GameEventDispatcher::Instance()->AddListener(
        EvtEmblemChange::NAME, [&told](Tracked*, const GameEvent& event) { told = static_cast<const EvtEmblemChange&>(event).texture; });
    Press("Done");
    Seconds(0.5);
    Press("Ok");
    // Longer than the other waits, because the new crest has to be drawn before its texture can be
    // announced.
    Seconds(1);
    EXPECT_EQ(UserDataManager::Instance().UserDataEmblem()->emblemDataJson, made);
    EXPECT_TRUE(told);
    Go("emblemeditor");
    EXPECT_EQ(Crest().ToJson(), made);

    // Here both questions are answered differently: Ok lets New clear the crest, Cancel after Done
    // drops the result, and the saved text stays.
    Press("New");
    Seconds(0.5);
    Press("Ok");
    Seconds(0.5);
    Press("Done");
    Seconds(0.5);
    Press("Cancel");
    Seconds(0.5);
    EXPECT_EQ(UserDataManager::Instance().UserDataEmblem()->emblemDataJson, made) << "thrown away";
}

TEST_F(SlowEditorsTest, WhoClosesTheQuestionWorksOnAtHisCrest) {
    OpenCrest();
    Press("decoration1 Done");
    Seconds(0.5);
    // Close takes neither answer, so the editor must still be there with the unsaved picture in
    // it.
    Press("Close");
    Seconds(0.5);
    ASSERT_TRUE(EmblemEditor::IsReady());
    EXPECT_EQ(Pictures(), "1 ");
}

TEST_F(SlowEditorsTest, WhatIsDrawnOutlivesTheGameUntilItsEditorIsLeft) {
    const auto& users = UserDataManager::Instance();
    // Pausing the app is what stores the draft; leaving by "back" afterwards stands for a game
    // that ended before Done.
    const auto endMinimised = [this] {   // without a button pressed
        World::RunAppPause(true);
        Go("back");
    };
    const auto reopenCrest = [this] {
        Go("emblemeditor");
        const std::string seen = Pictures();
        Go("back");
        return seen;
    };
    const std::string savedCrest = users.UserDataEmblem()->emblemDataJson;
    OpenCrest();
    Press("decoration1");
    endMinimised();
    // The draft lives under its own key in the settings, apart from the saved crest, which the
    // next check finds unchanged.
    EXPECT_TRUE(KeyStore(DataFolder() / "settings.db").Has("CrestDraft"));
    EXPECT_EQ(users.UserDataEmblem()->emblemDataJson, savedCrest);
    EXPECT_EQ(reopenCrest(), "1 ");
    // The draft counts for the club that drew it and for the saved crest it was begun on. A draft
    // taken up wrongly would show as "1 " in the list.
    ++Profile().userId;
    EXPECT_EQ(reopenCrest(), "") << "by another club";
    --Profile().userId;
    users.UserDataEmblem()->emblemDataJson = EmblemDataDefinition::Random().ToJson();
    EXPECT_EQ(reopenCrest(), "") << "after another device has changed the crest";
    users.UserDataEmblem()->emblemDataJson = savedCrest;
    Go("emblemeditor");
    Press("Done");
    Seconds(0.5);
    Press("Cancel");
    // Pauses again before each of thirty frames, so no moment of the closing may write the
    // rejected crest back as a draft.
    for (int i = 0; i < 30; ++i) World::RunAppPause(true), Frames();   // at any moment on the way out
    EXPECT_EQ(reopenCrest(), "") << "thrown away";

    const auto kit = users.UserDataTeamKit();
    const auto patterns = [&kit] { return std::tuple(kit->shirtPattern, kit->gkShirtPattern, kit->emblemAlignment); };
    const auto before = patterns();
    Go("kiteditor");
    Press("ShirtPattern2 CrestMiddle");
    FindObject("KeeperTab")->Get<Toggle>()->Turn();
    Press("GKShirtPattern3");
    endMinimised();
    EXPECT_EQ(patterns(), before);
    Go("kiteditor");
    Press("Done");
    // The buttons are numbered from one and the stored patterns from zero: ShirtPattern2 is kept
    // as 1 and GKShirtPattern3 as 2.
    EXPECT_EQ(patterns(), std::tuple(1, 2, EmblemAlignment::Center));
}

TEST_F(SlowEditorsTest, PlayerAndBallOfTheClubStillMoveAfterTheirEditors) {
    Go("editorsmenu");
    for (const char* editor : {"kiteditor", "selectball"}) {
        Go(editor);
        // The ball editor has no such button, so the lookup gives null there and the click is
        // skipped.
        if (Object* pattern = FindObject("ShirtPattern2")) pattern->Get<Button>()->Click();   // for which he turns about
        Go("back");
        const auto& stage = *PlayerUICamera::Instance();
        EXPECT_TRUE(stage.cameraUI->IsActive()) << editor;
        EXPECT_TRUE(BallUICamera::Instance()->CameraUI->IsActive()) << editor;
        // Back at 180 degrees although the editor was left right after the click that makes him
        // turn.
        EXPECT_NEAR(stage.playerInfoRotator->Owner().LocalEuler().y, 180, 0.01f) << editor;
    }
}

TEST_F(SlowEditorsTest, AClubThatComesFromAnotherDeviceIsSeenInItsOwnColours) {
    auto& users = UserDataManager::Instance();
    std::shared_ptr<Texture> told;
    GameEventDispatcher::Instance()->AddListener(
        EvtEmblemChange::NAME, [&told](Tracked*, const GameEvent& event) { told = static_cast<const EvtEmblemChange&>(event).texture; });
    const auto shirts = users.portraitShirt;
    // The club's own sections go through a container and back, and then the crest alone is
    // changed, so new portrait shirts can come from nothing else.
    const ProfileSections other = ProfileSections::Decode(UserDataContainer(
        *users.UserDataInfo(), *users.UserDataEmblem(), *users.UserDataTeamKit(), *users.UserDataTeamPlayers(), 1, 1, false));
    other.emblem->emblemDataJson = EmblemDataDefinition::Random().ToJson();
    users.SelectServerUserProgress(other, 2, 2);
    Seconds(1);
    EXPECT_TRUE(told);
    EXPECT_NE(users.portraitShirt, shirts);
}

TEST_F(SlowEditorsTest, CrestsOfOthersAreTakenAsFarAsTheyGo) {
    OpenCrest("ShapeTab");
    EmblemDataDefinition crest;
    crest.shapeEntryId = "shape99", crest.shapeScale = 0.71f;
    crest.decos.assign(8, {.decoEntryId = "?", .decoScale = 0.5f});
    crest.labels.assign(3, {.labelEntryId = "?", .labelScale = 1});
    Editor().LoadFromData(crest);
    // One message for each part too many: two of the eight pictures and one of the three labels.
    // Unknown ids are not dropped but replaced by known parts.
    for (int i = 0; i < 3; ++i) ExpectLogged("is left out");
    EXPECT_EQ(Crest().shapeEntryId, "shape3");
    EXPECT_EQ(Crest().decos.size(), 6u);
    EXPECT_EQ(Crest().labels.size(), 2u);
    EXPECT_EQ(Crest().decos[5].decoEntryId + Crest().labels[1].labelEntryId, "decoration1labelHorizontalC");
    Press("Shrink");
    // From 0.71 the tool goes to 0.6 and not to 0.61, so it works in fixed steps even from a size
    // between them.
    EXPECT_EQ(Crest().shapeScale, 0.6f) << "smaller than it was, whatever it was";
    Editor().LoadFromJSON("no crest");
    ExpectLogged("cannot be read");
    // Text that cannot be read leaves the crest in the editor as it was.
    EXPECT_EQ(Crest().decos.size(), 6u);
}

TEST_F(SlowEditorsTest, OnlyMakersDrawFromPartsThatNobodyHas) {
    OpenCrest("ShapeTab");
    EXPECT_FALSE(FindObject("Random"));
    Editor().SwitchEditorMode();
    std::set<std::string> shapes;
    // Forty draws make it very unlikely that chance alone keeps the number of different shapes
    // down. Switching the mode opens the draw, not the buttons: shape7 stays locked.
    for (int i = 0; i < 40; ++i) {
        Press("Random");
        shapes.insert(Crest().shapeEntryId);
    }
    EXPECT_GT(shapes.size(), 8u) << "a new club has seven";
    EXPECT_FALSE(FindObject("shape7")->Get<Button>()->IsInteractable());
}

TEST_F(SlowEditorsTest, AKitIsSavedBeforeAnybodyDressesByIt) {
    Go("editorsmenu");
    Go("kiteditor");
    const auto kit = UserDataManager::Instance().UserDataTeamKit();
    const auto keepers = [&kit] {
        return std::tuple(kit->gkShirtPattern, kit->gkShirtColor1, kit->gkShirtColor2, kit->gkShortColor, kit->gkSocksColor);
    };
    const auto keepersBefore = keepers();
    const int before = kit->shirtPattern;
    // Shirt and Socks open the choice of colours for that part. Swatch7 settles the shirt's, and
    // Close leaves the socks' without an answer.
    Press("ShirtPattern2 CrestMiddle Shirt Swatch7 Socks");
    Press("Close");   // another colour is not wanted
    EXPECT_EQ(kit->shirtPattern, before) << "until the end";
    int heardWith = -1;
    // Reads the kit at the moment of the event, so hearing 1 proves that it was written first. The
    // -1 before it would show that no event came.
    GameEventDispatcher::Instance()->AddListener(EvnPlayerShirtChanged::NAME,
                                                 [&](Tracked*, const GameEvent&) { heardWith = kit->shirtPattern; });
    const int socks = kit->socksColor;
    Press("Swap Done");
    EXPECT_EQ(heardWith, 1);
    // Swatch7 had coloured the shirt's first colour, and Swap moved it to the second.
    EXPECT_EQ(kit->shirtColor2, 0x4FB6FF);
    EXPECT_EQ(kit->emblemAlignment, EmblemAlignment::Center);
    EXPECT_EQ(kit->socksColor, socks);
    EXPECT_EQ(keepers(), keepersBefore);
}

}   // namespace korvanta
