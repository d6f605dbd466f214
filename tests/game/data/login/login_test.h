#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "backend/backend.h"
#include "engine/net/http.h"
#include "engine/net/local_server.h"
#include "engine/scene/resources.h"
#include "game/data/login/register.h"
#include "game/data/login/social_platform_manager.h"
#include "game/data/net/black_norl.h"
#include "game/data/net/game_server.h"
#include "game/data/net/register.h"
#include "game/data/save/user_data_container.h"
#include "game/data/storage/local_storage.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/register.h"
#include "game/ui/texts/register_texts.h"
#include "game/ui/user_select_progress_screen.h"
#include "tests/game/data/save/profile_test.h"

namespace korvanta {

// Devices of one player, who signs in as "ana" on all of them, and the servers they share.
class LoginTest : public ProfileTest {
protected:
    using Result = UserDataManager::Result;

    LoginTest() {
        RegisterUI();
        RegisterTexts();
        RegisterLogin();
        RegisterNet();
        const std::string graph = Resources::ReadText("Graphs/Login", ".graph.xml");
        Resources::SetRoot(folder / "content");
        Content("Graphs/Login.graph.xml", graph);
        std::string links;
        for (const char* text :
             {"userLevel", "gems", "skullies", "trophies", "oneStar", "twoStars", "threeStars", "fourStars", "fiveStars", "medals"})
            links += std::string(" ") + text + "Text='@text'";
        Content("NorlUI/Prefabs/prefabs.txt", UserSelectProgressScreen::GUIName);
        Content("NorlUI/Prefabs/popups.txt", "");
        Content(
            "NorlUI/Prefabs/GUIs/UserSelectProgressScreen.xml",
            "<Object name='UserSelectProgressScreen'><NorlUI/><UserSelectProgressScreen remoteUserData='@remote' localUserData='@local'/>"
            "<Object name='Panel' anchor='stretch'><NorlUIPanel/><NorlUIMeshText id='text'/></Object>"
            "<Object name='Remote'><UserDataPanel id='remote'" +
                links + "/></Object><Object name='Local'><UserDataPanel id='local'" + links + "/></Object></Object>");
        Make("<Object name='UI'><NorlUIManager/><NorlUITransitionManager/></Object>");
        Make("<Object name='Server'><GameServer backendAddressProd='http://servers.test'/><BlackNorl/></Object>");
        Make("<Object name='Login'><BehaviourTreeOwner graph='Graphs/Login'/><UserDataManagerBehaviourTree/></Object>");
        Use("phone");
    }

    // The game starts on this device.
    void Use(const std::string& device, const std::string& account = "ana") {
        Settings::Close();
        SetDataFolder(folder / device);
        SocialPlatformManager::Instance().SetNotLoggedIn();
        if (!account.empty()) SocialPlatformManager::Instance().SetSocialId(account, "Ana FC", false);
    }
    // As long as it takes: every login ends.
    std::optional<Result> Login() {
        const auto result = std::make_shared<std::optional<Result>>();
        manager.InitUserData([result](Result res) { *result = res; });
        for (int seconds = 0; seconds < 200 && !*result; ++seconds) Pass(1);
        return *result;
    }
    void Pass(int seconds) {
        // Frames are faster than a network.
        for (int frame = 0; frame < seconds * 60 || Http::IsBusy(); ++frame) {
            Frames();
            if (!choice) continue;
            auto* screen = NorlUIManager::Instance()->GetActiveGUIComponent<UserSelectProgressScreen>(UserSelectProgressScreen::GUIName);
            if (!screen) continue;
            ++choices;
            if (*choice == UserProgressSelect::RequiresManualSelection)
                NorlUIManager::Instance()->DeactivateGUI(UserSelectProgressScreen::GUIName);
            else screen->cbSelect(*choice);
        }
    }

    struct Purse {
        int skullies, gems;
        bool operator==(const Purse&) const = default;
    };
    Purse Here() const { return {manager.UserDataInfo()->softCurrency, manager.UserDataInfo()->hardCurrency}; }
    void Set(Purse purse) { manager.UserDataInfo()->softCurrency = purse.skullies, manager.UserDataInfo()->hardCurrency = purse.gems; }
    void Save(Purse purse) {
        Set(purse);
        manager.Save(true);
        Pass(1);
    }
    std::shared_ptr<UserDataContainer> ServersCopy(std::string_view account = "ana") {
        std::shared_ptr<UserDataContainer> found;
        BlackNorl::Instance()->GetUserDataBySocId(
            account, [&found](bool, const std::string&, const std::shared_ptr<UserDataContainer>& copy) { found = copy; });
        Pass(1);
        return found;
    }
    Purse OnServer() {
        const ProfileSections there = ProfileSections::Decode(*ServersCopy());
        return {there.info->softCurrency, there.info->hardCurrency};
    }
    // Another device goes on from the server's copy; or it is started there, and brings a present.
    void PlayElsewhere(Purse purse, bool isPlayed = true) {
        const auto copy = ServersCopy();
        const ProfileSections there = ProfileSections::Decode(*copy);
        there.info->softCurrency = purse.skullies, there.info->hardCurrency = purse.gems;
        if (isPlayed) there.info->deviceMarks.push_back({++devices, Clock::LocalNow().Ticks()});
        ++there.info->userSessionData->sessionNumber;
        const UserDataContainer next(*there.info, *there.emblem, *there.teamKit, *there.teamPlayers, copy->baseRevision,
                                     Clock::LocalNow().Ticks(), false);
        BlackNorl::Instance()->CmdUpdateUserData(there.info->userId, next.ToJson(), {});
        Pass(1);
        ASSERT_EQ(OnServer(), purse);
    }

    const std::filesystem::path shipped = (UseShippedContent(), Resources::Root());
    std::optional<UserProgressSelect> choice;   // what the player says when asked
    int choices = 0;
    std::int64_t devices = 0;   // others than those used here
    backend::Backend servers{{.data = folder / "backend.db", .content = shipped}};
    std::function<HttpReply(const HttpCall&)> answer = [this](const HttpCall& call) { return servers.Answer(call); };
    LocalServer network{"http://servers.test", [this](const HttpCall& call) { return answer(call); }};
};

class SlowLoginTest : public LoginTest {};

}   // namespace korvanta
