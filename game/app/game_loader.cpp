#include "game/app/game_loader.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/device/platform.h"
#include "engine/device/sign_in.h"
#include "game/app/game_app_manager.h"
#include "game/app/scene_loader.h"
#include "game/app/tutorials/menu_lessons.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/social_platform_manager.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/black_norl.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/net/game_server.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/crests/emblem_cache.h"
#include "game/identity/crests/emblem_manager.h"
#include "game/identity/kits/shirt_pattern_manager.h"
#include "game/identity/kits/shirts_loader.h"
#include "game/identity/players/player_ui_camera.h"
#include "game/identity/players/ui_training_cameras.h"
#include "game/progress/rewards/start_up_gifts_manager.h"
#include "game/squad/ball_manager.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/team_master_list.h"
#include "game/store/ads_manager.h"
#include "game/store/booster_pack_manager.h"
#include "game/store/pack_offers.h"
#include "game/tools/makers/editor_social_id.h"

namespace korvanta {

namespace {
constexpr double kSignInSeconds = 60;
constexpr double kFrameShare = 0.008;   // seconds of a frame that loading may take before the next is shown
}   // namespace

void GameLoader::Update() {
    const double end = Clock::RealNow() + kFrameShare;
    for (auto before = GameLoaderStep::NotInited; before != loaderStep && !Finished() && Clock::RealNow() <= end;) {
        before = loaderStep;
        RunStep();
    }
}

void GameLoader::RunStep() {
    using Step = GameLoaderStep;
    switch (loaderStep) {
        case Step::AuthenticateSocial: AuthenticateSocial(); break;
        case Step::AuthenticateSocialWaiting:
            if ((Clock::LocalNow() - socialAuthStartTime).TotalSeconds() > kSignInSeconds) {
                Log::Warning("[AuthenticateSocial] Authentification timeout");
                loaderStep = Step::ReadServerDateTime;
            }
            break;
        case Step::ReadServerDateTime: ReadServerDateTime(); break;
        case Step::ReadMasterListVersions: ReadMasterListVersions(); break;
        case Step::ReadMasterListCatalogs: ReadMasterListCatalogs(); break;
        case Step::InitAdsManager:
            Log::Info("[GameLoader] Step 5 - InitAdsManager");
            AdsManager::Instance()->Start();
            NextStep();
            break;
        case Step::UserDataManager: LoadUserData(); break;
        case Step::GenerateUserEmblem:
            Log::Info("[GameLoader] Step 8 - GenerateUserEmblem");
            NextStep();
            EmblemCache::Instance()->GenerateUserEmblem(
                true, {this, [this](bool, std::shared_ptr<Texture>) { Leave(Step::GenerateUserEmblemWait, Step::ValidatePlayers); }});
            break;
        case Step::ValidatePlayers: ValidatePlayers(); break;
        case Step::CreateUICachedPlayers:
            Log::Info("[GameLoader] Step 10 - CreateUICachedPlayers");
            PlayerUICamera::Instance()->LoadCachedPlayers();
            UITrainingCameras::Instance()->LoadPlayers();
            NextStep();
            break;
        case Step::CreatePlayersShirt:
            ShirtsLoader::Instance().StartLoading();
            NextStep();
            break;
        case Step::CreatePlayersShirtUpdate:
            ShirtsLoader::Instance().Update();
            if (ShirtsLoader::Instance().HasFinished()) NextStep();
            break;
        case Step::SetCurrentBall:
            Log::Info("[GameLoader] Step 11 - SetCurrentBall");
            BallManager::Instance()->SelectBallAtStart();
            NextStep();
            break;
        case Step::CheckPlayersConsistency:   // the content check does this
            Log::Info("[GameLoader] Step 12 - CheckPlayersConsistency");
            NextStep();
            break;
        case Step::LoadingStartupGifts: LoadStartupGifts(); break;
        case Step::CheckStartRewards:
            korvanta::UserDataManager::Instance().Save();   // rewards are given when the main menu tells of them
            NextStep();
            break;
        case Step::LoadInitialScene: LoadInitialScene(); break;
        default: break;
    }
}

bool GameLoader::Leave(GameLoaderStep waiting, GameLoaderStep next) {
    if (loaderStep != waiting) return false;
    loaderStep = next;
    return true;
}

// --- who, when ---

void GameLoader::AuthenticateSocial() {
    Log::Info("[GameLoader] Step 1 - AuthenticateSocial");
    const auto* chosen = EditorSocialId::IfAny();   // takes the place of the device's sign-in
    const PlatformKind kind = chosen ? PlatformKind::Editor : Platform::Current().kind;
    if (kind == PlatformKind::Editor) {
        if (chosen && chosen->simulateSocialLogic) {
            Log::Info("[AuthenticateSocial] Editor Authentification success");
            chosen->SignIn();
        } else {
            Log::Warning("[AuthenticateSocial] Editor Authentification failed");
            SocialPlatformManager::Instance().SetNotLoggedIn();
        }
    }
    if (kind != PlatformKind::Android && kind != PlatformKind::IPhone) {
        loaderStep = GameLoaderStep::ReadServerDateTime;
        return;
    }
    socialAuthStartTime = Clock::LocalNow();
    loaderStep = GameLoaderStep::AuthenticateSocialWaiting;
    Log::Info("--- [AuthenticateSocial] Social User is logged in: {0}", SignIn::IsSignedIn());
    SignIn::Activate();
    SignIn::Authenticate({this, &GameLoader::OnSocialAuthenticated});
}

void GameLoader::OnSocialAuthenticated(bool success) {
    if (!Leave(GameLoaderStep::AuthenticateSocialWaiting, GameLoaderStep::ReadServerDateTime)) return;
    auto& social = SocialPlatformManager::Instance();
    if (success) {
        Log::Info("[AuthenticateSocial] GPGS Authentification success");
        social.SetSocialId(SignIn::Id(), SignIn::Name(), false, SocialPlatformType::GPGS);
    } else {
        Log::Warning("[AuthenticateSocial] GPGS Authentification failed");
        social.SetNotLoggedIn();
    }
}

void GameLoader::ReadServerDateTime() {
    Log::Info("[GameLoader] Step 2 - LoadServerDateTime");
    NextStep();
    DateTimeManager::Instance()->LoadServerTime(
        {this, [this](std::int64_t) { Leave(GameLoaderStep::WaitingServerDateTime, GameLoaderStep::ReadMasterListVersions); }});
}

// --- catalogs ---

void GameLoader::ReadMasterListVersions() {
    Log::Info("[GameLoader] Step 3 - ReadMasterListVersions");
    auto& server = *GameServer::Instance();
    if (server.alwaysDownloadFromServer)
        Log::Info("[Important] Catalogs are being forced to download from server becase GameServer.alwaysDownloadFromServer is true");
    loaderStep = GameLoaderStep::ReadMasterListVersionsWait;
    server.ReadMasterListVersions({this, [this](bool success, std::shared_ptr<MasterListVersions> versions) {
                                       if (!Leave(GameLoaderStep::ReadMasterListVersionsWait, GameLoaderStep::ReadMasterListCatalogs))
                                           return;
                                       forceLocal = !success;
                                       masterListVersions = std::move(versions);
                                   }});
}

void GameLoader::ReadMasterListCatalogs() {
    Log::Info("[GameLoader] Step 4 - ReadMasterListCatalogs");
    loaderStep = GameLoaderStep::ReadMasterListCatalogsWait;
    masterLists.Start(masterListVersions, forceLocal, {this, &GameLoader::NextStep});
}

// --- the profile ---

void GameLoader::LoadUserData() {
    Log::Info("[GameLoader] Step 6 - UserDataManagerInit");
    loaderStep = GameLoaderStep::UserDataManagerWait;
    korvanta::UserDataManager::Instance().SyncServer(
        {this, [this](bool isLoaded) {
             Leave(GameLoaderStep::UserDataManagerWait, isLoaded ? GameLoaderStep::GenerateUserEmblem : GameLoaderStep::UserDataManager);
         }});
}

void GameLoader::ValidatePlayers() {
    Log::Info("[GameLoader] Step 9 - ValidatePlayers");
    auto& users = korvanta::UserDataManager::Instance();
    if (skipsTutorials) Profile().gameplayTutorialDone = Profile().uiTutorialDone = true;
    TeamMasterList::Instance().ValidatePlayers();
    PlayerLevelProgressMasterList::Instance().SetMaximumLevels();
    users.UserDataTeamPlayers()->RefreshPlayersLevelIfNecessary();
    LoadCurrentPackOffer(*users.UserDataInfo());
    EmblemManager::Instance()->UpdateDefaultsToUserData();
    ShirtPatternManager::Instance()->UpdateDefaultsToUserData();
    BallManager::Instance()->UpdateDefaultsToUserData();
    // The first lessons show packs of their own; later the menu shows those that were paid for and not seen.
    BoosterPackManager::Instance()->GrantOpenedPacks(Profile().uiTutorialDone ? BoosterPackManager::MOST_UNSEEN_PACKS : 0);
    users.OnNewSession();
    NodesMapManager::Instance()->Load();
    Log::Info("userDataInfo.lastNodeMapCompleted: {0} userDataInfo.lastTournamentPlayedIndex: {1}",
              users.UserDataInfo()->lastNodeMapCompleted, users.UserDataInfo()->lastTournamentPlayedIndex);
    NextStep();
}

std::vector<std::string> GameLoader::GetInitialPlayers() const {
    using enum PlayerType;
    const auto choose = [](auto&& fits) {
        std::vector<std::string> ids;
        for (const auto& row : PlayerPropertiesMasterList::Instance().Entries())
            if (row->collectableType == CollectableTypes::NOT_COLLECTABLE && fits(*row)) ids.push_back(row->Id);
        return ids;
    };
    const auto common = [&](PlayerType type) {
        return choose([type](const auto& row) { return row.playerType == type && row.playerQuality == PlayerQuality::COMMON; });
    };
    auto goalkeepers = common(Gk), defenders = common(Def), forwards = common(Fwd);
    auto rareForwards = choose([](const auto& row) { return row.playerType == Fwd && row.playerQuality == PlayerQuality::RARE; });

    std::vector<std::string> squad;
    // A poor catalog gives others of the type, then anybody: never the same one twice, and never none.
    const auto draw = [&](std::vector<std::string>& from, PlayerType type) {
        const auto free = [&squad](std::vector<std::string> ids) {
            std::erase_if(ids, [&squad](const auto& id) { return std::ranges::find(squad, id) != squad.end(); });
            return ids;
        };
        auto candidates = free(from);
        if (candidates.empty()) {
            Log::Warning("The catalog has too few players for a new club");
            candidates = free(choose([type](const auto& row) { return row.playerType == type; }));
            if (candidates.empty()) candidates = free(choose([](const auto&) { return true; }));
            if (candidates.empty()) return;
        }
        squad.push_back(Random::Pick(candidates));
    };
    draw(goalkeepers, Gk);
    for (int i = 0; i < 3; ++i) draw(defenders, Def);
    for (int i = 0; i < 3; ++i) draw(forwards, Fwd);
    draw(goalkeepers, Gk);
    draw(defenders, Def);
    draw(rareForwards, Fwd);
    return squad;
}

// --- the last steps ---

void GameLoader::LoadStartupGifts() {
    Log::Info("[GameLoader] Step 13 - DownloadStartupGiftsInfo");
    if (!Profile().uiTutorialDone) {   // the first lessons empty purse and pack slots: gifts come with a later start
        loaderStep = GameLoaderStep::CheckStartRewards;
        return;
    }
    NextStep();
    BlackNorl::Instance()->CheckStartupGifts("noId", {this, [this](bool success, std::shared_ptr<StartupGiftsResponse> reply) {
                                                          if (success)
                                                              StartUpGiftsManager::Instance()->SetStartupGiftInfo(reply->startupGiftsInfo);
                                                          Leave(GameLoaderStep::StartupGiftsWaiting, GameLoaderStep::CheckStartRewards);
                                                      }});
}

void GameLoader::LoadInitialScene() {
    korvanta::UserDataManager::Instance().OnStarted();
    if (Profile().gameplayTutorialDone) {
        SceneLoader::Instance().LoadMenu({});
        StartMenuLessons();
    } else {
        GameAppManager::Instance()->ChangeState(GameAppStates::ON_MATCH);
        SceneLoader::Instance().LoadMatchScene(MatchModeType::TutorialAction);
    }
    NextStep();
}

}   // namespace korvanta
