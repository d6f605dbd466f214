#include "game/squad/development/scouting_screen.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/canvas/size_watch.h"
#include "engine/scene/value_types.h"
#include "engine/store/settings.h"
#include "game/core/audio_manager.h"
#include "game/core/pool.h"
#include "game/core/string_util.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/development/scouting.h"
#include "game/store/ads_manager.h"
#include "game/store/confirm_buy.h"
#include "game/store/packs/player_reward_popup.h"
#include "game/store/topbar/top_bar_screen.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

namespace {

constexpr float kSecondsBetweenLooks = 60;

std::int64_t SecondsSince(std::int64_t& start) { return DateTimeManager::Instance()->SecondsSince(start); }
int PriceIn(const char* id, int otherwise) { return GameConstantsMasterList::Instance().GetInt32(id, otherwise); }
int RollPrice() { return PriceIn("ScoutingRollCostInGems", 80); }
int RefreshPrice() { return PriceIn("ScoutingRefreshPlayersCostInGems", 20); }
bool IsEverybodyFound() { return GetScoutingRound(false, Profile().scoutingOutItems).empty(); }

}   // namespace

// --- the offers ---

void ScoutingScreen::Describe(Fields<ScoutingScreen>& f) {
    using S = ScoutingScreen;
    f("rollFreeButton", &S::rollFreeButton).Required(), f("rollForAdsButton", &S::rollForAdsButton).Required();
    f("newPlayersIn", &S::newPlayersIn).Required(), f("refreshNowPrice", &S::refreshNowPrice).Required();
    f("rollPriceInGemsText", &S::rollPriceInGemsText).Required(), f("rollFreeText", &S::rollFreeText).Required();
    f("rollForAdsText", &S::rollForAdsText).Required();
    f("table", &S::table).Required(), f("light", &S::light).Required(), f("itemParent", &S::itemParent).Required(),
        f("blockerGO", &S::blockerGO).Required();
    f.Operation("OnRefreshButtonClick", &S::OnRefreshButtonClick);
    f.Operation("OnRollFreeButtonClick", &S::OnRollFreeButtonClick);
    f.Operation("OnRollForGemsButtonClick", &S::OnRollForGemsButtonClick);
    f.Operation("OnRollForAdsButtonClick", &S::OnRollForAdsButtonClick);
}

void ScoutingScreen::InitCommon() {
    rollPriceInGemsText->SetText(Format("<sprite=gem> {0}", RollPrice()));
    refreshNowPrice->SetText(Format("<sprite=gem> {0}", RefreshPrice()));
    SizeWatch::Follow(*table->Get<Rect>()->ParentRect(), {this, &ScoutingScreen::FitTable});
    // Whoever comes back after half a day finds new players, also within the week.
    RefreshIfDue(REFRESH_PRIZES_TIME_IN_SECS);
    const bool isLate = SecondsSince(Profile().scoutingLastRefreshTicks) > NEW_VISIT_TIME_IN_SECS;
    const bool isOld = std::ranges::count(Profile().scoutingPrizes, nullptr, MakeOfferedCard) > 0;   // a new catalog lacks some
    if (isLate || isOld || Profile().scoutingPrizes.size() < kScoutingOffers) DrawOffers();
    if (IsEverybodyFound()) Refresh();   // the game has ended before it could
    else ShowOffers();
    RefreshTimes();
    if (Settings::GetInt("ScoutingFirstVisit") != 0) return;
    Settings::SetInt("ScoutingFirstVisit", 1);
    DialogManager::Instance()->StartDialog("Scouting_1_1");
}

void ScoutingScreen::FitTable() {
    const Rect& all = *table->Get<Rect>();
    const Vec2 scale = all.ParentRect()->Size() / all.Size();
    table->SetLocalScale(Vec3(std::min(scale.x, scale.y)));
    if (!path.empty()) PutLight();
}

void ScoutingScreen::RefreshIfDue(int afterSeconds) {
    if (SecondsSince(Profile().scoutingLastRefreshTicks) > afterSeconds) Refresh();
}

void ScoutingScreen::Refresh() {
    Profile().scoutingLastRefreshTicks = GameNow().Ticks();
    DrawOffers();
    ShowOffers();
}

void ScoutingScreen::DrawOffers() {
    RenewScoutingOffers(Profile());
    UserDataManager::Instance().Save();
}

void ScoutingScreen::ShowOffers() {
    ReturnPortraits();
    Pool& pool = *PoolManager::Instance()->GetPool("PlayerPortrait");
    for (const ScoutingItem& offer : Profile().scoutingPrizes) {
        const auto card = MakeOfferedCard(offer);
        auto& portrait = *pool.Retrieve()->Owner().Get<PlayerPortraitElement>();
        portrait.Owner().SetParent(itemParent.Get());
        portrait.Owner().ToLast();
        playerPortraits.push_back(portrait);
        if (card) portrait.Init({.card = card, .type = PortraitType::NPC, .teamId = GetTeamOfOffered(*card), .takesClicks = false});
        else portrait.Owner().SetActive(false);
    }
    for (const int place : Profile().scoutingOutItems)
        if (place >= 0 && place < static_cast<int>(playerPortraits.size())) playerPortraits[place]->SetOut(true);
}

void ScoutingScreen::ReturnPortraits() {
    for (const auto& portrait : playerPortraits)
        if (portrait) portrait->Owner().Get<PooledObject>()->Return();
    playerPortraits.clear();
    path.clear();
}

void ScoutingScreen::RefreshTimes() {
    accumTime = 0;
    UserDataInfo& profile = Profile();
    const std::string week =
        StringUtil::IntToHMS(std::max<std::int64_t>(0, REFRESH_PRIZES_TIME_IN_SECS - SecondsSince(profile.scoutingLastRefreshTicks)));
    newPlayersIn->SetTags({std::string(Trim(week))});   // whole days end in a blank
    const std::int64_t wait = FREE_ROLL_NOW_INTERVAL_IN_SECS - SecondsSince(profile.scoutingLastRollFreeTicks);
    const bool isFree = wait < 0, hasPlaces = !GetScoutingRound(true, profile.scoutingOutItems).empty();
    const bool isForVideo = !isFree && SecondsSince(profile.scoutingLastRollForAdsTicks) > VIDEO_ROLL_INTERVAL_IN_SECS;
    rollFreeButton->Owner().SetActive(!isForVideo);
    rollForAdsButton->Owner().SetActive(isForVideo);
    rollFreeButton->SetInteractable(isFree && hasPlaces);
    const bool hasVideo = Ask(&AdsManager::IsRewardedVideoReady);
    rollForAdsButton->SetInteractable(hasPlaces && hasVideo);
    rollForAdsText->SetText(Text("ScoutingScreen", !hasPlaces ? "OnlyForGems" : hasVideo ? "Watch" : "NoVideo"));
    rollFreeText->SetText(!hasPlaces ? Text("ScoutingScreen", "OnlyForGems")
                          : isFree   ? Text("ScoutingScreen", "FreeRoll")
                                     : Format("{0} {1}", Text("ScoutingScreen", "FreeIn"), StringUtil::IntToHMS(wait)));
}

void ScoutingScreen::OnRefreshButtonClick() {
    RefreshTimes();   // the free roll may have come meanwhile, and there is never more than one
    const char* question = rollFreeButton->IsInteractable() ? "RefreshBeforeRoll" : "RefreshConfirm";
    ConfirmBuy({.title = Text("ScoutingScreen", "RefreshNow"), .text = Text("ScoutingScreen", question), .gems = RefreshPrice()},
               {this, [this] {
                    Profile().scoutingLastRollFreeTicks = 0;   // with a free roll
                    Refresh();
                    RefreshTimes();
                }});
}

// --- rolls ---

void ScoutingScreen::OnRollFreeButtonClick() {
    Profile().scoutingLastRollFreeTicks = GameNow().Ticks();
    StartRoll(true);
}

void ScoutingScreen::OnRollForGemsButtonClick() {
    ConfirmBuy({.title = Text("ScoutingScreen", "RollForGems"), .text = Text("ScoutingScreen", "RollConfirm"), .gems = RollPrice()},
               {this, [this] { StartRoll(false); }});
}

void ScoutingScreen::OnRollForAdsButtonClick() {
    AdsManager::Instance()->ShowRewardedVideoAd({this, [this](AdResult result) {
                                                     if (result != AdResult::Finished) return;
                                                     Profile().scoutingLastRollForAdsTicks = GameNow().Ticks();
                                                     StartRoll(true);
                                                 }});
}

// Price, time and player are saved together, so that nobody who leaves now loses anything.
void ScoutingScreen::StartRoll(bool isFree) {
    const auto round = GetScoutingRound(isFree, Profile().scoutingOutItems);
    if (round.empty()) return;
    stays = round.size() == 1 ? std::vector<float>{0.1f} : GetScoutingSteps(Random::Range(3.0f, 7.0f));
    path.clear();
    for (std::size_t i = 0; i < stays.size(); ++i) path.push_back(round[i % round.size()]);
    won = MakeOfferedCard(Profile().scoutingPrizes[path.back()]);
    Profile().scoutingOutItems.push_back(path.back());
    if (won) RewardsDataManager::Instance().AddPlayer(won);
    UserDataManager::Instance().Save();
    step = 0;
    accumTime = 0;
    blockerGO->SetActive(true);
    TopBarScreen::Block(true);
    MoveLight();
}

void ScoutingScreen::MoveLight() {
    PutLight();
    PlaySound(SndId::UiClick);
}

void ScoutingScreen::PutLight() {
    constexpr float kGrown = 1.2f;
    const PlayerPortraitElement& lit = *playerPortraits[path[step]];
    light->Init({.card = lit.PlayerData(),
                 .type = PortraitType::NPC,
                 .teamId = GetTeamOfOffered(*lit.PlayerData()),
                 .takesClicks = false,
                 .scale = kGrown * table->LocalScale().x});
    light->SetSelected(true);
    light->Owner().SetPosition(Vec3(NorlUIRectUtils::GetWorldCornersRect(*lit.Owner().Get<Rect>()).Center(), lit.Owner().Position().z));
}

void ScoutingScreen::EndRoll() {
    const auto portrait = playerPortraits[path.back()];
    portrait->SetOut(true);
    path.clear();
    blockerGO->SetActive(false);
    TopBarScreen::Block(false);
    PlaySound(SndId::OpenPrize);
    if (won) PlayerRewardPopup::Show(won);
    if (IsEverybodyFound()) Refresh();
    RefreshTimes();
}

// Hours may have passed.
void ScoutingScreen::OnAppPause(bool paused) {
    if (!paused && path.empty()) accumTime = kSecondsBetweenLooks;
}

void ScoutingScreen::OnFrame() {
    accumTime += Clock::Delta();
    if (path.empty()) {
        if (accumTime < kSecondsBetweenLooks) return;
        RefreshIfDue(REFRESH_PRIZES_TIME_IN_SECS);
        return RefreshTimes();
    }
    if (accumTime < stays[step]) return;
    accumTime -= stays[step];
    if (++step < path.size()) MoveLight();
    else EndRoll();
}

}   // namespace korvanta
