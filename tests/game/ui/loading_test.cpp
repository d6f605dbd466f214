/*
 * Checks what a player meets around loading: which tips can be drawn on this device, a loading
 * screen that has no tip to offer, and the moment music begins once a screen is open. The tips sit
 * in the single TipsMasterList instance, so each test that needs them fills it with its own rows
 * first. Screens are small prefabs written as content, named in the screens list and opened
 * through the manager that Start returns.
 */
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/scene/scenes.h"
#include "engine/store/settings.h"
#include "game/core/audio_manager.h"
#include "game/ui/loading_screens.h"
#include "game/ui/popups/tips.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "tests/game/ui/screens_stage.h"

using namespace korvanta;

namespace {

class Menu final : public ScreenAfterLoading {
public:
    static void Describe(Fields<Menu>&) {}
};

}   // namespace

class LoadingTest : public ScreensTest {};

TEST_F(LoadingTest, TipsFitTheDevice) {
    const auto tips = [](const char* rows) { return TipsMasterList::Instance().Init(1, 1, rows); };
    ASSERT_TRUE(tips(R"([{"Id": "a", "Platform": "IOS", "TextId": "A"}, {"Id": "b", "Platform": "android", "TextId": "B"},
                         {"Id": "c", "Platform": "android ", "TextId": "C"}, {"Id": "d", "TextId": "D"}])"));
    std::string drawn;
    // If the three fitting tips are equally likely, the chance that a given one is missed in 100
    // draws is (2/3)^100, about 2 in 10^18, so the test doesn't fail by bad luck.
    for (int i = 0; i < 100; ++i) {
        const std::string id = TipsMasterList::Instance().GetRandomEntry()->textId;
        if (drawn.find(id) == drawn.npos) drawn += id;
    }
    // The tips come up in random order, so the letters are sorted before they are compared.
    std::sort(drawn.begin(), drawn.end());
    EXPECT_EQ(drawn, "BCD");
}

TEST_F(LoadingTest, AScreenWithoutATipShowsNone) {
    // The only tip is meant for another platform, so the list is valid but has nothing to draw
    // from here.
    ASSERT_TRUE(TipsMasterList::Instance().Init(1, 1, R"([{"Id": "a", "Platform": "ios", "TextId": "A"}])"));
    Content("NorlUI/Prefabs/GUIs/GenericLoadingScreen.xml",
            "<Object name='GenericLoadingScreen'><NorlUI/><GenericLoadingScreen tipIcon='@icon' tipText='@text'/>"
            "<Object name='Panel'><NorlUIPanel/><Object name='Icon'><Image id='icon'/></Object><Object name='Text'><NorlUIMeshText "
            "id='text' text='{0}'/></Object></Object></Object>");
    screens = "GenericLoadingScreen";
    Start().ActivateGUI({.name = GenericLoadingScreen::GUIName});
    EXPECT_TRUE(!FindObject("Icon") && !FindObject("Text"));
}

TEST_F(LoadingTest, MusicBeginsAfterASecondOfSilence) {
    SetDataFolder(folder / "data");
    Sound::Open(Sound::Device::Rendered);
    ComponentType::Register<Menu>();
    Content("NorlUI/Prefabs/GUIs/Menu.xml", "<Object name='Menu'><NorlUI/><Menu/><Object><NorlUIPanel/></Object></Object>");
    screens = "Menu;";
    Screen("TopBarScreen");
    NorlUIManager& manager = Start();
    for (const char* mine : {"Menu", "TopBarScreen"}) Destroy(manager.CreateGUIFromPrefab(mine, true)->Owner());   // read by now
    manager.Owner().SetActive(true);
    const auto menu = Resources::Load<Template>("NorlUI/Prefabs/GUIs/Menu"),
               bar = Resources::Load<Template>("NorlUI/Prefabs/GUIs/TopBarScreen");
    UseShippedContent();   // for the music; both screens stay those of this test
    Object& owner = Object::Create("Audio");
    owner.Add<SoundListGame>();
    AudioManager& audio = owner.Add<AudioManager>();
    Frames(2);
    manager.ActivateGUI({.name = "Menu"});
    EXPECT_TRUE(manager.IsActive("TopBarScreen"));
    // The silence has to be counted in time that runs on while game time stands still. At 0.9
    // seconds it still holds, at 0.9 + 0.2 = 1.1 it is over.
    Clock::SetScale(0);
    Seconds(0.9);
    EXPECT_FALSE(audio.IsMusicPlaying());
    Seconds(0.2);
    EXPECT_TRUE(audio.IsMusicPlaying());
    // The audio objects live in the scene, so they go before the sound they play through is
    // closed.
    Scenes::Clear();
    Sound::Close();
    Settings::Close();
}
