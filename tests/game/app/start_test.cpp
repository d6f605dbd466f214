/*
 * Starts the whole game against a backend in the same process and follows it from the loader to
 * the menu, into a pause and back. Calls to the servers pass through the member answer, which a
 * test replaces to count them, refuse them or send them to a backend of its own. Several tests
 * compare the profile here with the server's copy after a pause, a quit or a change from another
 * device. Others cover a start that is refused, delayed or killed, a full disk, and the soundness
 * of the shipped files. Most have to reach LoadingFinished first, as the menu and its managers are
 * there from then on.
 */
#include "game/app/start.h"

#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include "backend/backend.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/canvas/label.h"
#include "engine/device/platform.h"
#include "engine/device/sign_in.h"
#include "engine/graph/graph_owner.h"
#include "engine/loop/frame.h"
#include "engine/net/http.h"
#include "engine/net/http_server.h"
#include "engine/net/local_server.h"
#include "engine/render/camera.h"
#include "engine/render/renderers.h"
#include "engine/scene/resources.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "engine/scene/world.h"
#include "engine/store/settings.h"
#include "game/app/game_app_manager.h"
#include "game/app/game_loader.h"
#include "game/app/scene_loader.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/sound_table.h"
#include "game/core/string_util.h"
#include "game/data/login/profile_sections.h"
#include "game/data/login/social_platform_manager.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/black_norl.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/net/game_server.h"
#include "game/data/save/user_data_container.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/data/storage/local_storage.h"
#include "game/ui/loading_screens.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/popups/toast.h"
#include "game/ui/user_select_progress_screen.h"
#include "game/ui/widgets/audio_ui_controller.h"
#include "tests/support/engine_test.h"

namespace korvanta {

// The game from its first scene on, with servers that answer as the test says.
class StartTest : public EngineTest {
protected:
    StartTest() {
        UseShippedContent();
        SetDataFolder(folder / "data");
        // The version test further down writes its rows for this version, under the id 120.
        Platform::Current().appVersion = "1.120";
    }
    ~StartTest() override { Settings::Close(); }

    void Start() { StartGame({.skipTutorials = true, .server = "http://servers.test"}); }
    // Until the loader stands at a step, or a popup is open.
    bool Reach(GameLoaderStep step, double seconds = 30) {
        // The step is looked at between frames, and once more after the loop, which may have ended
        // because the time was up.
        for (int i = 0; i < seconds * 60 && GameLoader::Instance().Step() != step; ++i) Frames();
        return GameLoader::Instance().Step() == step;
    }
    NorlUIMsgBox* WaitForPopup(std::string_view name, double seconds = 40) {
        // The manager of popups may not exist yet early in a start, so it is asked for again in
        // each pass. Null means that the time ran out.
        for (int i = 0; i < seconds * 60; ++i, Frames())
            if (auto* popups = NorlUIMsgBoxManager::Instance())
                if (auto* popup = popups->GetShowingPopup(name)) return popup;
        return nullptr;
    }

    std::shared_ptr<UserDataContainer> ServersCopy() {
        // Put to the backend directly and not through answer, so a test that counts or refuses
        // calls is not affected by it.
        const HttpForm question{{"op", "gudsocid"}, {"dt", StringUtil::EncodeTo64(Profile().userSocId)}};
        const std::string reply = servers.Answer({.post = true, .path = "/userdatacatalog", .fields = question}).body;
        // The data stand between the two marks; 5 is the length of the opening one.
        const auto from = reply.find("[res]") + 5;
        return UserDataContainer::CreateFromSeverJSON(reply.substr(from, reply.find("[/res]") - from));
    }
    int CoinsOnServer() { return ProfileSections::Decode(*ServersCopy()).info->softCurrency; }
    // The same club, which has been looked at there or has won something.
    void SendFromAnotherDevice(std::optional<int> coins = {}) {
        // Starts from the server's copy and not from the profile here, so changes made here and
        // not yet sent stay out of it. Without coins the club remains as it was and just its time
        // is new.
        const auto copy = ServersCopy();
        const ProfileSections club = ProfileSections::Decode(*copy);
        if (coins) {
            club.info->softCurrency = *coins;
            club.info->deviceMarks.push_back({1, Clock::LocalNow().Ticks()});
        }
        // Keeps the revision that the server's copy was based on and takes the present time, as a
        // device would that had loaded this copy and saved it.
        const UserDataContainer next(*club.info, *club.emblem, *club.teamKit, *club.teamPlayers, copy->baseRevision,
                                     Clock::LocalNow().Ticks(), false);
        BlackNorl::Instance()->CmdUpdateUserData(club.info->userId, next.ToJson(), {});
        Settle();
    }
    void Settle() {
        // Two seconds at least, so that work which begins some frames later is caught too, and
        // then for as long as a request is out.
        for (int i = 0; i < 120 || Http::IsBusy(); ++i) Frames();   // which are faster than a network
    }

    const std::filesystem::path shipped = KORVANTA_SOURCE "/content";
    backend::Backend servers{{.data = folder / "backend.db", .content = shipped}};
    // Looked up at each call, so a test can change how the servers behave in the midst of a run.
    std::function<HttpReply(const HttpCall&)> answer = [this](const HttpCall& call) { return servers.Answer(call); };
    LocalServer network{"http://servers.test", [this](const HttpCall& call) { return answer(call); }};
};

// The pause has to write the profile and its key to the disk, and the return has to take the key
// away without loading the older profile over the present one: 123 coins saved and 500 added make
// 623.
TEST_F(StartTest, EndsInTheMenuAndSavesWhenItIsPaused) {
    Start();
    ASSERT_TRUE(Reach(GameLoaderStep::LoadingFinished));
    Frames(5);
    EXPECT_EQ(GameAppManager::Instance()->CurrentState(), GameAppStates::MANAGING);
    EXPECT_TRUE(NorlUIManager::Instance()->IsActive("MainMenu"));
    EXPECT_TRUE(FindObject("Squad"));
    EXPECT_EQ(SocialPlatformManager::Instance().GetSocialType(), SocialPlatformType::GPGS);   // also once the profile has given its account

    auto& app = *GameAppManager::Instance();
    auto& storage = LocalStorage::Instance();
    Profile().softCurrency = 123;
    // Kept to compare after the return, when the squad must still hold the same card.
    const auto card = Squad().players.front();
    app.OnAppPause(true);
    EXPECT_EQ(storage.GetInt(GameAppManager::PAUSE_KEY, 0), 1);
    EXPECT_EQ(UserDataInfo::ReadFromLocal()->softCurrency, 123);
    Profile().softCurrency += 500;   // bought while the shop's window lay above
    app.OnAppPause(false);
    EXPECT_FALSE(storage.HasKey(GameAppManager::PAUSE_KEY));
    Seconds(5);
    EXPECT_EQ(Profile().softCurrency, 623);
    EXPECT_EQ(Squad().players.front(), card) << "screens and matches hold it";
    // Quitting out of a pause must clear the key that the pause has just set.
    app.OnAppPause(true);
    app.OnAppQuit();
    EXPECT_FALSE(storage.HasKey(GameAppManager::PAUSE_KEY));
}

// They empty purse and pack slots.
TEST_F(StartTest, GiftsWaitForTheEndOfTheFirstLessons) {
    int gifts = 0;
    answer = [&](const HttpCall& call) {
        // Adds one for a call of this kind and then lets the backend answer as usual.
        gifts += call.Field("op") == "checkForStartupGifts";
        return servers.Answer(call);
    };
    // Unlike Start, this leaves the tutorials on.
    StartGame({.server = "http://servers.test"});
    ASSERT_TRUE(Reach(GameLoaderStep::LoadingFinished));
    EXPECT_EQ(gifts, 0);
}

// Whoever closes or minimises the window from another one first comes back to it, which asks for the date.
TEST_F(StartTest, TheProfileIsSentBeforeTheGameRestsThoughAnotherQuestionIsOut) {
    Start();
    ASSERT_TRUE(Reach(GameLoaderStep::LoadingFinished));
    Seconds(2);
    int uploads = 0;
    // Replaced after the start has settled, so that the start's own uploads are not counted.
    answer = [&](const HttpCall& call) {
        uploads += call.Field("op") == "uptudc";
        return servers.Answer(call);
    };
    // Gaining the focus puts the question of the date on its way, and the pause two lines on has
    // to send the profile in spite of it.
    World::RunAppFocus(true);
    Profile().softCurrency = 123;
    World::RunAppPause(true);
    // A resting game runs no frames. The clock is moved on by hand, and RunEngineAtRest does the
    // work that goes on without them.
    for (int i = 0; i < 10; ++i) {
        Clock::Skip(1);
        RunEngineAtRest();
    }
    EXPECT_EQ(uploads, 1);
    World::RunAppPause(false);
    Seconds(5);
    EXPECT_EQ(uploads, 1) << "nothing has changed since";
    EXPECT_EQ(Profile().softCurrency, 123);
}

// The player may take up another device next.
TEST_F(StartTest, WhatWasWonLastReachesTheServerThoughNoFrameFollows) {
    Start();
    ASSERT_TRUE(Reach(GameLoaderStep::LoadingFinished));
    Settle();
    // Port 0 lets the system choose a free one, hence the address is put together afterwards. From
    // here on the game reaches the same backend through a real connection.
    const HttpServer shared("127.0.0.1", 0, [this](const HttpCall& call) { return servers.Answer(call); });
    GameServer::Instance()->SetURL(Format("http://127.0.0.1:{0}", shared.Port()));
    // Six things that may be under way when the game stops. Each is tried with a minimised and
    // with an ended game, twelve rounds in all, with coins from 101 to 112.
    const std::pair<const char*, std::function<void()>> moments[] = {
        {"nothing is under way", [] {}},
        {"an upload is", [] { UserDataManager::Instance().Save(true); }},
        {"an upload and another question are", [] { UserDataManager::Instance().Save(true), World::RunAppFocus(true); }},
        {"a login is", [this] { World::RunAppPause(true), Settle(), World::RunAppPause(false), Frames(1); }},
        {"the upload of a login is",
         [this] {
             Http::Disturb({HttpFault::Kind::Refuse}, "/userdatacatalog");   // so that it has something to send
             World::RunAppPause(true), Settle(), World::RunAppPause(false);
             const std::string sent = "UpdateUserDataOnServer...";
             // Older lines with this text are taken out of the log, or the loop below would end at
             // once on one of them and miss the upload of this login.
             std::erase_if(log.lines, [&](const LogLine& line) { return line.text.find(sent) != line.text.npos; });
             for (int i = 0; i < 600 && !log.Has(sent); ++i) Frames();
         }},
        {"another device has looked at the club", [this] { SendFromAnotherDevice(); }},
    };
    int coins = 100;
    for (const bool ends : {false, true})
        for (const auto& [moment, comes] : moments) {
            SCOPED_TRACE(Format("{0}, {1}", moment, ends ? "the game ends" : "it is minimised"));
            comes();
            Clock::Skip(1);
            // Changed after the moment has come, so it cannot be part of an upload that is already
            // out. The number is new in each round, so an earlier upload cannot pass for this one.
            Profile().softCurrency = ++coins;
            ends ? World::RunAppQuit() : World::RunAppPause(true);
            // No frame runs between the change and the check; what is left to send must go out
            // through the work at rest.
            Http::Finish(20, RunEngineAtRest);
            EXPECT_EQ(CoinsOnServer(), coins);
            // Also after a quit, so that the next round starts from a running game.
            World::RunAppPause(false);
            Settle();
            EXPECT_EQ(Profile().softCurrency, coins);
        }
}

// Nothing has changed here while the server's club has moved on, so it is taken over without a
// question, and the open settings give way to the menu.
TEST_F(StartTest, AClubThatWasPlayedOnElsewhereArrivesWhileTheGameRests) {
    Start();
    ASSERT_TRUE(Reach(GameLoaderStep::LoadingFinished));
    Settle();
    NorlUIManager::Instance()->ExecuteTransition({.name = "settingsscreen"});
    Settle();
    SendFromAnotherDevice(777);
    World::RunAppPause(true);
    // The new club has to arrive in these rounds, as the check that follows comes before the
    // return.
    for (int i = 0; i < 10; ++i) {
        Clock::Skip(1);
        RunEngineAtRest();
    }
    EXPECT_EQ(Profile().softCurrency, 777);
    World::RunAppPause(false);
    Settle();
    EXPECT_EQ(Profile().softCurrency, 777);
    EXPECT_TRUE(NorlUIManager::Instance()->IsActive("MainMenu"));
}

TEST_F(StartTest, WhichOfTwoClubsGoesOnIsAskedWhenThePlayerIsBack) {
    Start();
    ASSERT_TRUE(Reach(GameLoaderStep::LoadingFinished));
    Settle();
    SendFromAnotherDevice(777);
    // Now both sides have something the other lacks, so neither club may replace the other
    // unasked.
    Profile().hardCurrency = 5;
    World::RunAppPause(true);
    for (int i = 0; i < 10; ++i) {
        Clock::Skip(1);
        RunEngineAtRest();
    }
    World::RunAppPause(false);
    Settle();
    auto* question = NorlUIManager::Instance()->GetActiveGUIComponent<UserSelectProgressScreen>(UserSelectProgressScreen::GUIName);
    ASSERT_TRUE(question);
    // Answers through the screen's callback instead of a tap.
    question->cbSelect(UserProgressSelect::Remote);
    Settle();
    EXPECT_EQ(Profile().softCurrency, 777);
    EXPECT_FALSE(NorlUIManager::Instance()->IsActive(UserSelectProgressScreen::GUIName));
    EXPECT_TRUE(NorlUIManager::Instance()->IsActive("MainMenu"));
}

TEST_F(StartTest, TheNextStartIsAsLoudAsThePlayerHasChosen) {
    Start();
    ASSERT_TRUE(Reach(GameLoaderStep::LoadingFinished));
    Seconds(1);
    NorlUIManager::Instance()->ExecuteTransition({.name = "settingsscreen"});
    Seconds(1);
    auto& volumes = *FindComponent<AudioUIController>();
    volumes.musicSlider->SetValue(0.25f), volumes.soundSlider->SetValue(0.5f);
    // The screen is left before the settings are read back.
    NorlUIManager::Instance()->ExecuteTransition({.name = "back"});
    Seconds(1);
    // Closed and loaded again, so the values come from what was stored and not from memory. Both
    // are exact in binary, which allows an exact comparison.
    Settings::Close();
    SoundConfigParams::Load();
    EXPECT_EQ(SoundConfigParams::musicVolume, 0.25f);
    EXPECT_EQ(SoundConfigParams::soundVolume, 0.5f);
}

TEST_F(StartTest, ANewKitIsWornAtHomeAtOnce) {
    Start();
    ASSERT_TRUE(Reach(GameLoaderStep::LoadingFinished));
    Frames(5);
    // Reads one pixel of the figure's shirt texture, at column 70 and row 512 - 200 = 312.
    const auto chest = [](const char* place) {
        return FindObject(place)->GetBelow<SkinnedMeshRenderer>()->material->texture->GetPixel(70, 512 - 200).ToHex();
    };
    auto& kit = *UserDataManager::Instance().UserDataTeamKit();
    // Field player and keeper get different colours, so a figure that wears the wrong shirt is
    // noticed.
    kit.shirtPattern = kit.gkShirtPattern = 0;
    kit.shirtColor1 = 0x123456, kit.gkShirtColor1 = 0x654321;
    Post(EvnPlayerShirtChanged::notifier);
    // No frame lies between the event and these checks: the textures must be repainted while it is
    // handled.
    EXPECT_EQ(chest("Left"), 0x123456u);
    EXPECT_EQ(chest("Middle"), 0x123456u);
    EXPECT_EQ(chest("Right"), 0x654321u);
}

TEST_F(StartTest, AFullDiskIsToldBeforeMoreIsLost) {
    Start();
    ASSERT_TRUE(Reach(GameLoaderStep::LoadingFinished));
    Frames(5);
    // A write beyond the limit raises this signal, which would end the process. Ignored, it lets
    // the write fail with an error, as on a full disk.
    signal(SIGXFSZ, SIG_IGN);
    rlimit limit;
    getrlimit(RLIMIT_FSIZE, &limit);
    // Just the soft limit goes down to one byte. The hard one stays, so the old value can be set
    // again afterwards.
    const rlim_t before = std::exchange(limit.rlim_cur, 1);
    setrlimit(RLIMIT_FSIZE, &limit);
    Profile().softCurrency += 500;
    UserDataManager::Instance().SaveUserLocal();
    // Put back before anything else is written.
    limit.rlim_cur = before;
    setrlimit(RLIMIT_FSIZE, &limit);
    ExpectLogged("The profile is not on the disk");
    // The failed writes were meant to happen, so their errors are taken out of the log, where they
    // would fail the test.
    std::erase_if(log.lines, [](const LogLine& line) { return line.text.find("could not be saved") != line.text.npos; });
    // The player is told in the menu, so it is loaded once more.
    SceneLoader::Instance().LoadMenu({});
    Frames(30);
    EXPECT_TRUE(NorlUIManager::Instance()->IsActive(Toast::GUIName));
}

TEST_F(StartTest, DrawsFromTheFirstAsThePlayerChose) {
    // Stored before the start, and looked at after two frames, long before the menu.
    LocalStorage::Instance().SetInt("Quality", static_cast<int>(QualitySetting::QualityLow));
    Start();
    Frames(2);
    EXPECT_EQ(engine::Quality().shadows, ShadowQuality::Off);
}

// After 59 seconds the loader must still wait, and within the 30 that Reach then allows it must
// have gone on without an answer and finished.
TEST_F(StartTest, ASignInThatNeverAnswersHoldsItForAMinute) {
    SignIn::answering.delay = INFINITY;
    Start();
    ASSERT_TRUE(Reach(GameLoaderStep::AuthenticateSocialWaiting));
    Seconds(59);
    EXPECT_EQ(GameLoader::Instance().Step(), GameLoaderStep::AuthenticateSocialWaiting);
    EXPECT_TRUE(Reach(GameLoaderStep::LoadingFinished));
    // These settings are static and would otherwise hold for the tests that follow.
    SignIn::answering = {};
}

TEST_F(StartTest, WithoutServersThePlayerMayTryAgain) {
    bool isDown = true;
    // Reads the flag at each call, so the servers come back as soon as it is changed below.
    answer = [&](const HttpCall& call) -> HttpReply {
        if (isDown) return {.status = 503, .body = "resting"};
        return servers.Answer(call);
    };
    Start();
    NorlUIMsgBox* popup = WaitForPopup("ErrorRetryPopup");
    ASSERT_TRUE(popup);
    // The loader stays at the step that failed, from which the answer Yes lets it go on.
    EXPECT_EQ(GameLoader::Instance().Step(), GameLoaderStep::WaitingServerDateTime);
    isDown = false;
    popup->Close(MsgBoxResult::Yes);
    EXPECT_TRUE(Reach(GameLoaderStep::LoadingFinished));
}

TEST_F(StartTest, WhatTheMakersSayOfThisVersionDecides) {
    struct Case {
        int action;
        const char* text;
        bool mayGoOn;
    };
    // Version 120 as the table of versions has it, here and on the server.
    const auto content = folder / "shipped";
    // A copy, because each round writes its own table of versions into it.
    std::filesystem::copy(shipped, content, std::filesystem::copy_options::recursive);
    Resources::SetRoot(content);
    for (const auto& [action, text, mayGoOn] : {Case{1, "recommended", true}, Case{2, "few minutes", false}, Case{3, "required", false}}) {
        ASSERT_TRUE(WriteFile(content / "Catalog/versions.json", Format(R"([{{"Id":"120","Action":{0},"Platform":"All"}}])", action)));
        // Each round gets a fresh data folder and a backend of its own, so no round finds what an
        // earlier one has stored.
        Settings::Close();
        SetDataFolder(folder / Format("data{0}", action));
        backend::Backend own{{.data = folder / Format("backend{0}.db", action), .content = content}};
        answer = [&own](const HttpCall& call) { return own.Answer(call); };
        Start();
        NorlUIMsgBox* popup = WaitForPopup("VersionNotificationPopup");
        ASSERT_TRUE(popup) << text;
        // Time enough to show that the loader does not pass on behind the popup.
        Seconds(2);
        EXPECT_EQ(GameLoader::Instance().Step(), GameLoaderStep::ReadMasterListCatalogsWait);
        bool isShown = false;
        for (const auto* label : FindComponents<Label>()) isShown |= label->GetText().find(text) != std::string::npos;
        EXPECT_TRUE(isShown) << text;
        popup->Close(MsgBoxResult::Yes);
        // With action 1 the game must arrive within 30 seconds. With 2 and 3 the same answer must
        // not lead on, for which 5 seconds of waiting are enough.
        EXPECT_EQ(Reach(GameLoaderStep::LoadingFinished, mayGoOn ? 30 : 5), mayGoOn) << text;
        Scenes::Clear();
    }
}

// A game killed in one of its first frames must leave files from which the next start reaches the
// menu and has a club with a name.
TEST_F(StartTest, OneThatIsKilledOnItsWayLeavesTheNextWhole) {
    // In a process of its own, up to a frame or to the menu.
    const auto play = [&](int frames) {
        const pid_t game = fork();
        if (game == 0) {
            // Opened anew over the same file, so that the child does not work with what the parent
            // had opened before the fork.
            backend::Backend own{{.data = folder / "backend.db", .content = shipped}};
            answer = [&own](const HttpCall& call) { return own.Answer(call); };
            Start();
            for (int i = 0; i < 1800 && GameLoader::Instance().Step() != GameLoaderStep::LoadingFinished; ++i) {
                // SIGKILL cannot be caught, so nothing gets a last chance to write. With frames at
                // -1 this is never met, and the game runs to the menu.
                if (i == frames) raise(SIGKILL);
                Frames();
            }
            const auto stored = UserDataInfo::ReadFromLocal();
            // Leaves without destructors and without going on in the test runner; the parent
            // learns the outcome from the exit code alone.
            _exit(GameLoader::Instance().Step() == GameLoaderStep::LoadingFinished && stored && !stored->teamName.empty() ? 0 : 1);
        }
        int status = 0;
        waitpid(game, &status, 0);
        // The raw status tells a kill from an exit, and it is 0 for an exit with code 0.
        return status;
    };
    for (const int frames : {1, 3, 6, 10, 20}) {
        // Ended by the signal means that it was still on its way. Had it arrived earlier, the kill
        // would have tested nothing.
        EXPECT_TRUE(WIFSIGNALED(play(frames))) << "it had arrived by frame " << frames;
        EXPECT_EQ(play(-1), 0) << "after one that was killed in frame " << frames;
    }
}

TEST_F(StartTest, WhoComesBackToTheGameAndItsServerIsSoonGivenTheDate) {
    Start();
    ASSERT_TRUE(Reach(GameLoaderStep::LoadingFinished));
    const auto comeBack = [] { World::RunAppFocus(false), World::RunAppFocus(true); };
    const auto& clock = *DateTimeManager::Instance();
    comeBack();
    // The question must be out at once, and answered within the second that follows.
    EXPECT_TRUE(clock.SyncingTime());
    Seconds(1);
    EXPECT_FALSE(clock.SyncingTime());

    answer = [](const HttpCall&) { return HttpReply{.status = 503}; };
    comeBack();
    auto* popup = WaitForPopup(DateTimeManager::ERROR_POPUP, 3);
    ASSERT_TRUE(popup);
    // Comes back a second time while the popup is open. The answer given afterwards must still end
    // the wait and take the processing screen away.
    comeBack();   // after a look at the connection
    answer = [this](const HttpCall& call) { return servers.Answer(call); };
    popup->Close(MsgBoxResult::Yes);
    Seconds(1);
    EXPECT_FALSE(clock.SyncingTime());
    EXPECT_FALSE(NorlUIManager::Instance()->IsActive(ProcessingScreen::GUI_NAME));
}

// Templates, graphs and scenes with all that they name. A word that nothing knows, a broken link or a hook that
// throws is logged as an error, and so fails here.
TEST_F(StartTest, EveryShippedFileIsSound) {
    Start();
    ASSERT_TRUE(Reach(GameLoaderStep::LoadingFinished));
    for (const auto& entry : std::filesystem::recursive_directory_iterator(shipped)) {
        if (entry.path().extension() != ".xml") continue;
        // The stem ends at the first dot, so a name with two endings loses both.
        const auto name = entry.path().filename().string(), stem = name.substr(0, name.find('.'));
        // The path from the content folder without an ending, as Resources wants it.
        const auto path = (std::filesystem::relative(entry.path(), shipped).parent_path() / stem).string();
        const auto root = ParseXml(*ReadFile(entry.path()));
        ASSERT_TRUE(root) << path;
        const bool isTemplate = root->name == "Object" || root->name == "Use", isGraph = root->name == "Tree" || root->name == "Machine";
        // Files of another kind pass these two checks unread, as the first half is false for them.
        EXPECT_FALSE(isTemplate && !Resources::Load<Template>(path)) << path;
        EXPECT_FALSE(isGraph && !Resources::Load<GraphAsset>(path)) << path;
        // These scenes are left out, while the others are loaded into the running game with its
        // managers.
        const bool standsAlone = stem == "Start" || stem.ends_with("Showcase") || stem == "PortraitStudio" || stem.ends_with("Editor") ||
                                 stem == "ProfileInspector" || stem == "PoseTool" || stem == "CatalogCopy";
        if (root->name == "Scene" && !standsAlone) {
            Scenes::Load(stem);
            // A few frames, so that the hooks of the new scene run and can log their errors.
            Frames(3);
        }
    }
}

}   // namespace korvanta
