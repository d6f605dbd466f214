#pragma once
#include <memory>
#include <vector>

#include "engine/canvas/image.h"
#include "game/data/net/game_server_commands.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

class LeaderboardScreen;
class PooledObject;

// A club with its rank. Its crest comes when it has been drawn.
class LeaderboardItem final : public Component {
public:
    static void Describe(Fields<LeaderboardItem>& f);
    void OnFrame() override;
    void SetUserInfo(const UserInfo& user, int rank);

    Ref<NorlUIMeshText> TeamNameTxt, RankTxt;
    Ref<RawImage> Emblem;
    Ref<Object> LoadingIcon;

private:
    std::string socialId;
};

// One dot for each page.
class PageDot final : public Component {
public:
    static void Describe(Fields<PageDot>& f);
    void OnFrame() override;
    void OnClick();

    int PageNum = 0;
    Ref<LeaderboardScreen> screen;
    Ref<Button> button;
    bool enable = false;
};

// The clubs of the world, or of friends, ten a page. The game has no ranking: whoever brings one calls OnInitialize and
// OnGetUserInfo.
class LeaderboardScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "LeaderboardScreen";
    static void Describe(Fields<LeaderboardScreen>& f);
    void OnFrame() override;
    void OnDisable() override { RecycleItems(); }

    void OnInitialize(bool ok, int total);
    void OnGetUserInfo(bool ok, const std::shared_ptr<UserInfoResponse>& response);
    void GoPage(int page);
    void OnPrevClick() { GoPage(currentPage - 1); }
    void OnNextClick() { GoPage(currentPage + 1); }

    Ref<NorlUITab> GlobalTab, FriendsTab;
    Ref<Object> LoadingIcon, PrevBtn, NextBtn, itemsParent;
    std::vector<Ref<PageDot>> Dots;
    int RanksCount = 10;             // a page
    int RanksCountToDownload = 20;   // at most

protected:
    void InitCommon() override;

private:
    void RetrieveLeaderboards();
    void RefreshItems();
    void RecycleItems();
    void RefreshDots();

    std::vector<Ref<PooledObject>> items;
    std::vector<UserInfo> userInfo;
    int totalPositions = 0, currentPage = 0, pagesCount = 0;
};

}   // namespace korvanta
