#include "game/career/fixture_screen.h"

#include <algorithm>

#include "engine/base/enums.h"
#include "engine/base/text.h"
#include "engine/canvas/look.h"
#include "engine/scene/resources.h"
#include "engine/scene/value_types.h"
#include "game/app/tutorials/menu_lessons.h"
#include "game/career/cups_screen.h"
#include "game/career/map/map_view.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/career/map/roadmap.h"
#include "game/career/match_info_screen.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/cheats.h"
#include "game/core/pool.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/profile_records.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/kits/change_kit.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/team_face.h"
#include "game/progress/missions/match_mission_item.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/progress_manager.h"
#include "game/progress/rewards/reward_element.h"
#include "game/squad/cards/player_portrait.h"
#include "game/squad/cards/team_data.h"
#include "game/store/booster_pack_slots.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

void FixtureScreen::Describe(Fields<FixtureScreen>& f) {
    using F = FixtureScreen;
    f("cupName", &F::cupName).Required(), f("cupProgress", &F::cupProgress).Required();
    f("teamAName", &F::teamAName).Required(), f("teamBName", &F::teamBName).Required();
    f("teamACrest", &F::teamACrest).Required(), f("teamBCrest", &F::teamBCrest).Required();
    f("captainA", &F::captainA).Required(), f("captainB", &F::captainB).Required();
    f("entryCost", &F::entryCost).Required(), f("ground", &F::ground).Required();
    f("roadmap", &F::roadmap).Required();
    f("rewardsPanel", &F::rewardsPanel).Required(), f("missionsParent", &F::missionsParent).Required();
    f("playButton", &F::playButton).Required(), f("transition", &F::transition).Required();
    f("difficulty", &F::difficulty).Required(), f("difficultyText", &F::difficultyText).Required(), f("difficultyPips", &F::difficultyPips);
    f.Operation("OnPlay", &F::OnPlay);
    f.Operation("OnLeave", &F::OnLeave);
}

void FixtureScreen::ShowWithTransition() {
    showTransition = true;
    NorlUIManager::Instance()->ExecuteTransition({.name = GUIName});
}

void FixtureScreen::Reset() {
    if (Cheats::IsCheatsOn()) InitCommon();
}

// Of the cup that is being played: the club goes on in it until it loses.
static NodeMapBase::Node NextKnockout() {
    const std::string& cup = StartMatchInfo::tournamentSelected->Id;
    auto match = NodesMapManager::Instance()->GetMapModel().GetFirstNodeFromCup(cup);
    const int won = ProgressManager::Instance().GetTournamentProgress(cup)->lastMatchUnlocked;
    for (int i = 0; match && i < won; ++i) match = match->GetNextNodeByType(NodeMapType::Match);
    return match;
}

void FixtureScreen::InitCommon() {
    if (std::exchange(showTransition, false)) {
        transition->Reset();
        transition->SetIntroInitialFrame();
        transition->StartIntroTransition(true);
    } else transition->SetIntroFinalFrame();
    ScreenAfterLoading::InitCommon();
    // Without a node of its own it shows the one that comes next.
    const auto parameter = Parameters<NodeMapParameter>();
    auto& map = *NodesMapManager::Instance();
    isKnockout = Parameters<KnockoutParameter>() && StartMatchInfo::tournamentSelected && map.IsLoaded();
    const auto node = isKnockout                     ? NextKnockout()
                      : parameter && parameter->node ? parameter->node
                      : map.IsLoaded()               ? map.GetNextNode()
                                                     : nullptr;
    if (!node) return;
    ShowMatch(node);
    TellLesson<TutorialPlayCup>(TutorialPlayCup::Step::WAITING_OPEN_FIXTURE);
}

// Back from the line-ups: rewards and missions have gone back to their pools meanwhile.
void FixtureScreen::OnNorlUIRefresh() { InitCommon(); }

// Not before: it is seen while it fades.
void FixtureScreen::OnDisable() {
    ScreenAfterLoading::OnDisable();
    rewardsPanel->ReturnPoolObjects();
    ReturnToPool(matchItemsList);
}

// --- what it shows ---

// Its captain, else whoever plays in front.
static std::string LeaderOf(TeamData& team) {
    if (team.IsCaptain(team.goalKeeper)) return team.goalKeeper;
    const auto captain = std::ranges::find_if(team.players, [&team](const auto& id) { return team.IsCaptain(id); });
    return captain != team.players.end() ? *captain : team.players.empty() ? "" : team.players.back();
}

static void ShowCaptain(const Ref<PlayerPortraitElement>& portrait, const std::shared_ptr<PlayerDataProps>& card,
                        const std::string& teamId) {
    portrait->Owner().SetActive(card != nullptr);
    if (card) portrait->Init({.card = card, .type = teamId.empty() ? PortraitType::INFO : PortraitType::NPC, .teamId = teamId});
}

void FixtureScreen::ShowMatch(const NodeMapBase::Node& node) {
    auto& matches = TournamentsTeamsMasterList::Instance();
    const auto match = matches.GetEntryByIndex(node->Index());
    const auto& cups = TournamentMasterList::Instance();
    tournamentEntry = cups.GetEntryById(node->CupId());
    if (!tournamentEntry) tournamentEntry = cups.Entries().front();
    cupName->SetText(Text("Cups", tournamentEntry->Id));
    ground->SetSprite(Resources::Load<Sprite>("Map/Fixture/" + LocationTypeHelper::GetLocationTypeName(tournamentEntry->LocationId)));

    const auto progress = ProgressManager::Instance().GetTournamentProgress(tournamentEntry->Id);
    currentMatchIndex = isKnockout ? progress->lastMatchUnlocked : 0;
    StartMatchInfo::selectedDifficulty = isKnockout ? progress->currentDifficultyLevel : 0;   // the map has but one
    cupProgress->SetTags({isKnockout ? currentMatchIndex + 1 : node->Index()});
    ShowDifficulty();
    const std::string rival = match ? match->TeamId : "";
    teamAData = Squad().GetTeamData();
    teamBData = StartMatchInfo::CatalogTeam(rival);
    DressApart(*teamAData, *teamBData);
    teamAName->SetText(ShownName(*teamAData)), teamBName->SetText(ShownName(*teamBData));
    ShowCrest(teamACrest, *teamAData), ShowCrest(teamBCrest, *teamBData);

    matchEntry = matches.GetEntryById(Format("{0}-{1}-{2}", tournamentEntry->Id, rival, StartMatchInfo::selectedDifficulty + 1));
    ShowCaptain(captainA, teamAData->GetPlayerDataProps(LeaderOf(*teamAData)), "");
    ShowCaptain(captainB, MatchInfoScreen::MakeRivalCard(*teamBData, LeaderOf(*teamBData), matchEntry.get()), teamBData->ShirtsId());

    rewardsPanel->Init(matchEntry.get(), Text("FixtureScreen", "Prizes"));
    entryCost->SetTags({matchEntry ? matchEntry->EnergyDrinkRequired : 0});
    ShowRoadmap(node);
    ShowMissions(*node);
    StartMatchInfo::SetTournamentInfo(tournamentEntry, isKnockout);
}

void FixtureScreen::ShowDifficulty() {
    const int level = StartMatchInfo::selectedDifficulty;
    difficulty->SetActive(isKnockout);
    difficultyText->SetText(DifficultyName(level));
    for (std::size_t i = 0; i < difficultyPips.size(); ++i)
        difficultyPips[i]->SetColor(LookColor(static_cast<int>(i) <= level ? "ink" : "paperLine"));
}

// How far the club has come in this cup, and where this match stands.
void FixtureScreen::ShowRoadmap(const NodeMapBase::Node& node) {
    TournamentsProgressData way(node->CupId());
    int amount = 0, current = 0;
    for (auto match = NodesMapManager::Instance()->GetMapModel().GetFirstNodeFromCup(node->CupId());
         match && match->CupId() == node->CupId(); match = match->GetNextNodeByType(NodeMapType::Match), ++amount) {
        if (isKnockout ? amount < currentMatchIndex : match->IsCompleted()) way.lastMatchUnlocked = amount + 1;
        if (match == node) current = amount;
    }
    roadmap->LoadRoadmap(amount, way);
    roadmap->UpdateEmblemPosition(current);
}

void FixtureScreen::ShowMissions(const NodeMapBase& node) {
    ReturnToPool(matchItemsList);
    const auto add = [this]() -> MatchMissionItem* {
        PooledObject* taken = TakeFromPool(MISSION, *missionsParent);
        if (taken) matchItemsList.emplace_back(taken);
        return taken ? taken->Owner().Get<MatchMissionItem>() : nullptr;
    };
    if (auto* item = add()) item->InitWithWinMatch(!isKnockout && node.IsCompleted());
    if (isKnockout) return;
    for (const auto& id : node.GetMissions())
        if (const auto mission = MatchMissionsMasterList::Instance().GetEntryById(id))
            if (auto* item = add()) item->InitWithEntry(*mission);
}

// --- where it leads ---

void FixtureScreen::AskAboutFullSlots(const TournamentsTeamsEntry* match, Callback<> onPlay) {
    if (!match || !match->HasPackReward() || !AreAllSlotsOccupied(Profile())) return onPlay();
    NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "FullSlotsPopup",
                                                .title = Text("FixtureScreen", "SlotsFullTitle"),
                                                .text = Text("FixtureScreen", "SlotsFullMessage"),
                                                .onClose = [onPlay = std::move(onPlay)](NorlUIMsgBox*, MsgBoxResult result) {
                                                    if (result == MsgBoxResult::Yes) onPlay();
                                                }});
}

void FixtureScreen::OnPlay() { AskAboutFullSlots(matchEntry.get(), {this, &FixtureScreen::ShowMatchInfo}); }

void FixtureScreen::ShowMatchInfo() {
    StartMatchInfo::tournamentMatchIndex = currentMatchIndex;
    StartMatchInfo::SetMatchTeams(teamAData, teamBData);
    NorlUIManager::Instance()->ExecuteTransition({.name = "matchinfoscreen"});
}

void FixtureScreen::OnLeave() { MapViewManager::GoBack(); }

bool FixtureScreen::OnBackKey() {
    OnLeave();
    return true;
}

}   // namespace korvanta
