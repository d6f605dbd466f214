#include "game/progress/leaderboard_screen.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/scene/value_types.h"
#include "game/core/pool.h"
#include "game/identity/crests/emblem_cache.h"

namespace korvanta {

static bool IsDrawingCrests() { return EmblemCache::IsAvailable() && !EmblemCache::Instance()->EmblemsWereGenerated(); }

// --- a row ---

void LeaderboardItem::Describe(Fields<LeaderboardItem>& f) {
    f("TeamNameTxt", &LeaderboardItem::TeamNameTxt).Required(), f("RankTxt", &LeaderboardItem::RankTxt).Required();
    f("Emblem", &LeaderboardItem::Emblem).Required(), f("LoadingIcon", &LeaderboardItem::LoadingIcon).Required();
}

void LeaderboardItem::SetUserInfo(const UserInfo& user, int rank) {
    socialId = user.socialId;
    TeamNameTxt->SetTags({EscapeMarkup(user.teamName)});
    RankTxt->SetTags({rank});
    Emblem->Owner().SetActive(false);
    LoadingIcon->SetActive(!user.emblemDataJson.empty());
}

void LeaderboardItem::OnFrame() {
    if (!LoadingIcon->IsActiveSelf()) return;
    const auto crest = EmblemCache::Instance()->GetSmallEmblemTexture(socialId);
    if (!crest) return;
    Emblem->SetTexture(crest);
    Emblem->Owner().SetActive(true);
    LoadingIcon->SetActive(false);
}

// --- a page's dot ---

void PageDot::Describe(Fields<PageDot>& f) {
    f("PageNum", &PageDot::PageNum), f("screen", &PageDot::screen).Required(), f("button", &PageDot::button).Required();
    f.Operation("OnClick", &PageDot::OnClick);
}

void PageDot::OnFrame() { button->SetInteractable(enable && !IsDrawingCrests()); }
void PageDot::OnClick() { screen->GoPage(PageNum); }

// --- the screen ---

void LeaderboardScreen::Describe(Fields<LeaderboardScreen>& f) {
    using L = LeaderboardScreen;
    f("GlobalTab", &L::GlobalTab).Required(), f("FriendsTab", &L::FriendsTab).Required();
    f("LoadingIcon", &L::LoadingIcon).Required(), f("itemsParent", &L::itemsParent).Required();
    f("PrevBtn", &L::PrevBtn).Required(), f("NextBtn", &L::NextBtn).Required(), f("Dots", &L::Dots);
    f("RanksCount", &L::RanksCount).Range(1, 100), f("RanksCountToDownload", &L::RanksCountToDownload).Range(1, 1000);
    f.Operation("OnPrevClick", &L::OnPrevClick);
    f.Operation("OnNextClick", &L::OnNextClick);
}

void LeaderboardScreen::InitCommon() {
    for (const auto& tab : {GlobalTab, FriendsTab}) tab->OnShowCallback = {this, [this](NorlUITab&) { RetrieveLeaderboards(); }};
    userInfo.clear();
    totalPositions = 0;
    RetrieveLeaderboards();
}

void LeaderboardScreen::RetrieveLeaderboards() {
    Log::Info("Retrieving Leaderboards");
    currentPage = 0;
    LoadingIcon->SetActive(true);
    RecycleItems();
    RefreshDots();
}

void LeaderboardScreen::OnInitialize(bool ok, int total) {
    LoadingIcon->SetActive(ok);
    if (!ok) return;
    totalPositions = std::min(total, RanksCountToDownload);
    RetrieveLeaderboards();
}

void LeaderboardScreen::OnGetUserInfo(bool ok, const std::shared_ptr<UserInfoResponse>& response) {
    if (ok && response && response->status == UserInfoStatus::Ok && response->userList) userInfo = response->userList->ulist;
    LoadingIcon->SetActive(false);
    RefreshItems();
}

void LeaderboardScreen::GoPage(int page) {
    currentPage = std::clamp(page, 0, std::max(pagesCount - 1, 0));
    RefreshItems();
}

void LeaderboardScreen::RecycleItems() { ReturnToPool(items); }

void LeaderboardScreen::RefreshItems() {
    RecycleItems();
    RefreshDots();
    EmblemCache::Batch crests;
    const auto first = static_cast<std::size_t>(currentPage * RanksCount);
    for (std::size_t i = first; i < std::min(userInfo.size(), first + static_cast<std::size_t>(RanksCount)); ++i) {
        PooledObject* taken = TakeFromPool("LeaderboardItem", *itemsParent);
        if (!taken) return;
        items.emplace_back(taken);
        taken->Owner().Get<LeaderboardItem>()->SetUserInfo(userInfo[i], static_cast<int>(i) + 1);
        if (userInfo[i].emblemDataJson.empty()) continue;
        crests.emblemIds.push_back(userInfo[i].socialId);
        crests.emblemsJson.push_back(userInfo[i].emblemDataJson);
    }
    if (!crests.emblemIds.empty()) EmblemCache::Instance()->GenerateEmblemsIfNecessary(std::move(crests));
}

void LeaderboardScreen::RefreshDots() {
    pagesCount = std::min((totalPositions + RanksCount - 1) / RanksCount, static_cast<int>(Dots.size()));
    for (std::size_t i = 0; i < Dots.size(); ++i) {
        Dots[i]->Owner().SetActive(static_cast<int>(i) < pagesCount);
        Dots[i]->enable = static_cast<int>(i) != currentPage;
    }
}

void LeaderboardScreen::OnFrame() {
    PrevBtn->SetActive(currentPage > 0 && !IsDrawingCrests());
    NextBtn->SetActive(currentPage < pagesCount - 1 && !IsDrawingCrests());
}

}   // namespace korvanta
