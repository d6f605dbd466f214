#include "game/app/scene_loader.h"

#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/loop/loop.h"
#include "engine/scene/resources.h"
#include "engine/scene/routine.h"
#include "game/app/game_app_manager.h"
#include "game/app/main_menu_screen.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/map/map_view.h"
#include "game/career/map/nodes_map_screen.h"
#include "game/core/audio_manager.h"
#include "game/core/pool.h"
#include "game/core/string_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/hud_screen.h"
#include "game/progress/rewards/start_announcements.h"
#include "game/ui/flow/norl_ui_transition_manager.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

namespace {
void Enter(GameAppStates state) { Tell(&GameAppManager::ChangeState, state); }

// Crowd and rain stay behind; the last whistle and a sigh are heard out.
void LeaveGround() {
    auto* audio = AudioManager::IfAny();
    if (!audio || Scenes::Active().Name() != SceneLoader::MATCH_SCENE) return;
    audio->StopMusic();
    for (int channel = 0; channel < AudioManager::Channels; ++channel)
        if (audio->GetChannelById(channel)->loops) audio->StopSound(channel);
}
}   // namespace

void SceneLoader::Initialize() { Scenes::Loaded().Add({this, &SceneLoader::OnSceneLoaded}); }

void SceneLoader::LoadMenu(std::string_view transition) {
    Clock::SetScale(1);
    LeaveGround();
    if (auto* events = EventChallengeManager::IfAny()) events->isPlaying = false;
    LoadStadiumScene();
    Enter(GameAppStates::MANAGING);
    // Another screen may still be coming; from that one, then.
    NorlUIManager::Instance()->ExecuteTransition({.name = transition.empty() ? "mainmenu" : std::string(transition), .enqueue = true});
}

void SceneLoader::LoadNodesMap() {
    if (std::exchange(isLoadingNodesmap, true)) return;   // the screen before still hears a second press
    Clock::SetScale(1);
    LeaveGround();
    Scenes::LoadAdditive(NODES_MAP_SCENE);
    Enter(GameAppStates::MANAGING);
    auto* ui = NorlUIManager::Instance();
    ui->ActivateGUI({.name = GENERIC_LOADING_SCREEN});
    // The map brings its own screen. Where no way leads to it, the menu lies between.
    const auto& flow = *ui->TransitionManager();
    if (!flow.HasTransition(flow.CurrentState(), NodesMapScreen::GUIName)) ui->ExecuteTransition({.name = "mainmenu"});
}

void SceneLoader::LoadMatchScene(MatchModeType matchType) {
    AudioManager::Instance()->StopMusic();
    Clock::SetScale(1);
    // At once: an event's crests and kits may have to be fetched.
    if (EventChallengeManager::IsPlayingEvent()) NorlUIManager::Instance()->ActivateGUI({.name = MATCH_LOADING_SCREEN});
    switch (matchType) {
        case MatchModeType::Classic7vs7: return StartMatchInfo::SetMatchEventChallenge({this, &SceneLoader::StartMatch});
        case MatchModeType::ShooterPenaltyChallenge:
            return StartMatchInfo::SetShooterPenaltyChallengeInfo({this, &SceneLoader::StartMatch});
        case MatchModeType::GoalkeeperPenaltyChallenge: StartMatchInfo::SetGoalkeeperPenaltyInfo(); return StartMatch();
        case MatchModeType::TutorialAction: StartMatchInfo::SetTutorialInfo(); return StartMatch();
        case MatchModeType::TutorialFinalMatch: StartMatchInfo::SetTutorialFinalMatch(); return StartMatch();
        default: break;
    }
}

void SceneLoader::StartMatch() {
    if (isStartingMatch) return;
    LeaveGround();   // to try again
    auto* ui = NorlUIManager::Instance();
    ui->ActivateGUI({.name = MATCH_LOADING_SCREEN});
    if (auto* hud = ui->GetActiveGUIComponent<HudScreen>(HudScreen::GUIName)) {
        hud->ActivateHudsByGameType();
        return LoadMatchScene();
    }
    // Only when the screen before has gone: the match is there quickly, and would lose what it shows at first.
    isStartingMatch = true;
    ui->ExecuteTransition({.name = "hud", .enqueue = true, .onEnd = [this](bool) { LoadMatchScene(); }});
}

void SceneLoader::LoadMatchScene() {
    isStartingMatch = false;
    Enter(GameAppStates::ON_MATCH);
    for (const char* menu : {"MainMenu", "ChallengesAndMissionsButtons"})
        if (NorlUI* gui = NorlUIManager::Instance()->GetActiveGUI(menu)) {
            gui->DestroyOnHide = true;   // a match needs the room
            NorlUIManager::Instance()->DeactivateGUI(menu);
        }
    StartAnnouncementsManager::Instance().isDue = true;
    SetFrameRate(FULL_FRAME_RATE);
    Scenes::Load(MATCH_SCENE);
}

void SceneLoader::LoadStadiumScene() {
    SetFrameRate(ECONOMY_FRAME_RATE);
    LoadStadium(GetStadiumNameByLevel());
}

void SceneLoader::ReloadStadium(std::string_view stadium) { LoadStadium(stadium.empty() ? GetStadiumNameByLevel() : std::string(stadium)); }

std::string SceneLoader::GetStadiumNameByLevel() const {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    for (int level = profile ? profile->userLevel : 1; level > 1; --level) {
        std::string name = Format("Stadium{0}", level);
        if (Resources::Exists("Scenes/" + name, ".xml")) return name;   // the highest levels share the last one
    }
    return "Stadium1";
}

void SceneLoader::LoadStadium(std::string stadium) {
    NorlUIManager::Instance()->ActivateGUI({.name = GENERIC_LOADING_SCREEN});
    isLoadingStadium = true;
    currentStadiumScene = std::move(stadium);
    Scenes::Load(currentStadiumScene);
}

void SceneLoader::MakeActive(Scene& scene) {
    Scene& before = Scenes::Active();
    if (&before != &scene && (before.Name() == NODES_MAP_SCENE || before.Name() == MATCH_SCENE || before.Name() == currentStadiumScene))
        Scenes::Unload(before);
    Scenes::SetActive(scene);
}

// Not before the screen that was left has gone; and after an event's play the menu only leads on to what came of it.
void SceneLoader::UncoverMenu() {
    if (isLoadingStadium || isLoadingNodesmap) return;   // what comes then uncovers itself
    auto* ui = NorlUIManager::IfAny();
    const auto* flow = ui ? ui->TransitionManager() : nullptr;
    const bool leadsOn =
        flow && flow->CurrentState() == MainMenuScreen::GUIName && Ask(&EventChallengeManager::IsCurrentEventUpdatedThisSession);
    if (leadsOn || (flow && flow->IsExecutingTransition())) return Delay(0, this, [this] { UncoverMenu(); });
    Tell(&NorlUIManager::DeactivateGUI, GENERIC_LOADING_SCREEN);
}

void SceneLoader::OnSceneLoaded(Scene& scene, bool) {
    const auto is = [&scene](std::string_view name) { return SameId(scene.Name(), name); };
    if (is(currentStadiumScene)) {
        isLoadingStadium = false;
        MakeActive(scene);
    } else if (is(MATCH_SCENE)) {
        if (auto* pools = PoolManager::IfAny()) pools->ClearPools({"PlayerPortrait"});
    } else if (is(NODES_MAP_SCENE)) {
        isLoadingNodesmap = false;
        MakeActive(scene);
        Tell(&MapViewManager::ShowMap);
    }
    Resources::ReleaseUnused();
    if (is(currentStadiumScene)) UncoverMenu();
    else Tell(&NorlUIManager::DeactivateGUI, GENERIC_LOADING_SCREEN);
}

}   // namespace korvanta
