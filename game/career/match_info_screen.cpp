/*
 * Shows both teams before a match, restores tired players for a price and starts the match.
 * InitCommon makes sure that StartMatchInfo has two teams, then fills both sides with pooled
 * portraits; the rest of the screen reads the teams from there unchecked. ShowRival also finds the
 * match's entry, whose energy cost goes to the play button and is charged in OnPlay. Later
 * refreshes rebuild the user's side alone, as the rival does not change.
 */
#include "game/career/match_info_screen.h"

#include <algorithm>
#include <ranges>

#include "engine/base/enums.h"
#include "engine/base/text.h"
#include "engine/canvas/rect.h"
#include "engine/scene/value_types.h"
#include "game/app/scene_loader.h"
#include "game/app/tutorials/menu_lessons.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/audio_manager.h"
#include "game/core/pool.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/krv_analytics.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/icon_factory.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/team_face.h"
#include "game/progress/missions/match_missions_manager.h"
#include "game/squad/ball_manager.h"
#include "game/squad/balls/ball_selector_popup.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/player_portrait.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/recovery.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/lineup/team_screen.h"
#include "game/store/energy_drinks.h"
#include "game/store/shop/price_tag.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/toast.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/widgets/norl_ui_button.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

void MatchInfoScreen::Side::Describe(Fields<Side>& f) {
    f("crest", &Side::crest).Required(), f("name", &Side::name).Required();
    f("formation", &Side::formation).Required(), f("slots", &Side::slots);
}

void MatchInfoScreen::Describe(Fields<MatchInfoScreen>& f) {
    using M = MatchInfoScreen;
    f("home", &M::home), f("away", &M::away);
    f("ballImage", &M::ballImage).Required(), f("playButton", &M::playButton).Required();
    f("restoreButton", &M::restoreButton).Required(), f("restoreCost", &M::restoreCost).Required();
    f.Operation("OnBall", &M::OnBall);
    f.Operation("OnEditTeam", &M::OnEditTeam);
    f.Operation("OnRestorePlayers", &M::OnRestorePlayers);
}

void MatchInfoScreen::InitCommon() {
    if (!StartMatchInfo::team1Def || !StartMatchInfo::team2Def) StartMatchInfo::SetCareerMatch();   // nobody has prepared one
    // Without both teams the screen stays empty, since everything below dereferences them.
    if (!StartMatchInfo::team1Def || !StartMatchInfo::team2Def) return;
    UpdateBall();
    TellLesson<TutorialPlayCup>(TutorialPlayCup::Step::WAITING_OPEN_MATCH_INFO);
    ShowTeams();
    // Must follow ShowTeams: ShowRival, called from there, sets the requirement that the button
    // gets.
    playButton->Init(energyDrinkRequirement, {this, &MatchInfoScreen::OnPlay}, false);
}

void MatchInfoScreen::OnFrame() {
    // The selection can change while this screen is open, so it is compared every frame and the
    // icon is fetched only when the id differs.
    if (BallManager::IsAvailable() && BallManager::Instance()->GetSelectedBallId() != currentBallId) UpdateBall();
}

// Not before: it is seen while it fades.
void MatchInfoScreen::OnDisable() {
    ReturnToPool(userPortraitsList);
    ReturnToPool(npcPortraitsList);
}

// --- line-ups ---

void MatchInfoScreen::ShowTeams() {
    ShowRival();
    RefreshPortraits();
}

void MatchInfoScreen::RefreshPortraits() {
    // The old portraits go back first; otherwise they would stay in their slots under the new
    // ones.
    ReturnToPool(userPortraitsList);
    ShowUserTeam();
    UpdateRestoreCost();
}

// Maps a slot on the screen to a player's id. With 7 starters, slot 0 is the keeper, slot 6 is
// players[5] and slot 7 is alternatePlayers[0]. A slot past the end of its list gives an empty id.
static std::string PlayerAt(const TeamData& team, int slot) {
    const auto at = [](const std::vector<std::string>& ids, int i) { return i < static_cast<int>(ids.size()) ? ids[i] : std::string(); };
    return slot == 0                        ? team.goalKeeper
           : slot < TeamData::START_PLAYERS ? at(team.players, slot - 1)
                                            : at(team.alternatePlayers, slot - TeamData::START_PLAYERS);
}

void MatchInfoScreen::AddPortrait(const Side& side, int slot, const PortraitContent& content, Portraits& list) const {
    // Throws if the side has no such slot, so each side needs a place for every player shown, the
    // bench included.
    Object& place = *side.slots.at(static_cast<std::size_t>(slot));
    // Phones with a notch have a lower pitch: there full cards would hide each other's names.
    constexpr float kRoomy = 720;
    // A pitch 540 high gives 540 / 720 = 0.75, and a higher one stays at 1. The bench keeps its
    // own scale.
    if (slot < TeamData::START_PLAYERS) place.SetLocalScale(Vec3(std::min(place.Parent()->Get<Rect>()->Size().y / kRoomy, 1.0f)));
    PooledObject* taken = TakeFromPool(PORTRAIT, place);
    if (!taken) return;
    list.emplace_back(taken);
    taken->Owner().Get<PlayerPortraitElement>()->Init(content);
}

void MatchInfoScreen::ShowUserTeam() {
    const TeamData& team = *StartMatchInfo::team1Def;
    home.name->SetText(ShownName(team));
    ShowCrest(home.crest, team);
    home.formation->LoadFromLayout(EnumName(team.defAlignment));
    const auto squad = UserDataManager::Instance().UserDataTeamPlayers();
    for (int slot = 0; slot < SLOTS; ++slot) {
        // A slot whose player has no card is left empty, so a team that is not full can still be
        // shown.
        const auto card = squad->GetPlayerData(PlayerAt(team, slot));
        if (card) AddPortrait(home, slot, {.card = card, .isCaptain = card->playerId == squad->captainId}, userPortraitsList);
    }
}

void MatchInfoScreen::ShowRival() {
    ReturnToPool(npcPortraitsList);
    const TeamData& team = *StartMatchInfo::team2Def;
    const auto& cup = StartMatchInfo::tournamentSelected;
    // The difficulty is stored from 0 but counted from 1 in the ids: cup A, team B and difficulty
    // 0 ask for "A-B-1".
    const auto match = TournamentsTeamsMasterList::Instance().GetEntryById(
        Format("{0}-{1}-{2}", cup ? cup->Id : "", team.teamId, StartMatchInfo::selectedDifficulty + 1));
    // Stored even when nothing was found, so that no entry of an earlier match lingers. In that
    // case the match costs no energy drinks and the rivals are raised with level 0.
    StartMatchInfo::tournamentTeamsEntry = match;
    energyDrinkRequirement = match ? match->EnergyDrinkRequired : 0;
    away.name->SetText(ShownName(team));
    ShowCrest(away.crest, team);
    away.formation->LoadFromLayout(EnumName(team.defAlignment));
    for (int slot = 0; slot < SLOTS; ++slot) {
        const auto card = MakeRivalCard(team, PlayerAt(team, slot), match.get());
        if (card)
            AddPortrait(away, slot, {.card = card, .type = PortraitType::NPC, .teamId = team.ShirtsId(), .takesClicks = false},
                        npcPortraitsList);
    }
}

// The match will raise him from his quality's first level.
std::shared_ptr<PlayerDataProps> MatchInfoScreen::MakeRivalCard(const TeamData& team, const std::string& playerId,
                                                                const TournamentsTeamsEntry* match) {
    // A player who is not in the master list gives no card, and ShowRival leaves his slot empty.
    const auto row = PlayerPropertiesMasterList::Instance().GetEntryById(playerId);
    if (!row) return nullptr;
    const auto& levels = PlayerLevelProgressMasterList::Instance();
    auto card = std::make_shared<PlayerDataProps>(playerId, row->appearanceId);
    card->RaiseRival(match ? match->TeamLevel : 0, match && match->Difficulty > 1 && playerId != team.goalKeeper);
    // Read after RaiseRival, so that the range fits the card as raised. The last character of the
    // id picks the place in it: from 1000 to 1510, an id ending in '7', code 55, gets 1000 + 510 *
    // 55 / 255 = 1110. The unsigned cast keeps that share between 0 and 1.
    const int begin = levels.GetBaseAbsXPForLevel(card->quality, card->absLevel);
    const int end = levels.GetRequiredAbsXPForLevel(card->quality, card->absLevel);
    // Somewhere within the level, for each the same every time.
    card->absXP = begin + (end - begin) * static_cast<unsigned char>(playerId.back()) / 255;
    return card;
}

// --- who is fit ---

void MatchInfoScreen::UpdateRestoreCost() {
    const int price = GetRecoveryPrice(*StartMatchInfo::team1Def);
    restoreCost->SetText(Format("{0} <sprite=gem> {1}", Text("MatchInfo", "AllFit"), MarkPrice(*restoreButton, price)));
    // It leaves him who is in the gym there, and the team would still not be fit.
    const auto starters = StartMatchInfo::team1Def->playerDatas | std::views::take(TeamData::START_PLAYERS);
    // Empty places do not count against the team, and nor does a substitute in the gym.
    const bool canAllPlay = std::ranges::none_of(starters, [](const auto& card) { return card && card->IsWorkingOut(); });
    restoreButton->Owner().SetActive(price > 0 && canAllPlay);
}

void MatchInfoScreen::UpdatePlayersStatus() {
    // The portraits stay and only their condition is drawn anew, which is enough after a recovery
    // because the line-up is the same.
    for (const auto& portrait : userPortraitsList)
        if (portrait) portrait->Owner().Get<PlayerPortraitElement>()->RefreshPlayerCondition();
    UpdateRestoreCost();
}

// The price is worked out again once the players have recovered, which hides the button when
// nothing is left to pay.
void MatchInfoScreen::OnRestorePlayers() { AskToRecover(StartMatchInfo::team1Def, {this, &MatchInfoScreen::UpdatePlayersStatus}); }

// --- ball and team ---

void MatchInfoScreen::UpdateBall() {
    // Leaves currentBallId as it was, so OnFrame tries again until the icons can be had.
    if (!BallManager::IsAvailable() || !IconFactory::IsAvailable()) return;
    currentBallId = BallManager::Instance()->GetSelectedBallId();
    // The id is already stored, so a ball without an icon keeps the old picture and is not looked
    // up every frame.
    if (const auto icon = IconFactory::Instance()->GetIcon(BallManager::GetBallIconName(currentBallId))) ballImage->SetSprite(icon);
}

void MatchInfoScreen::OnBall() { NorlUIManager::Instance()->ActivateGUI({.name = BallSelectorPopup::GUIName}); }

void MatchInfoScreen::OnEditTeam() {
    NorlUIManager::Instance()->ExecuteTransition(
        {.name = "teamscreen", .parameters = std::make_shared<TeamScreenParams>(GameConstants::SubstitutionsOnCup)});
}

// --- kick-off ---

void MatchInfoScreen::OnPlay(bool chargeEnergyDrinks) {
    // Asked before the next line tells the lesson of the play, while its state is still untouched.
    if (RunningLesson<TutorialPlayCup>()) KrvAnalytics::TutorialCompleted();
    TellLesson<TutorialPlayCup>(TutorialPlayCup::Step::WAITING_PLAY);
    auto& users = UserDataManager::Instance();
    AudioManager::Instance()->FadeOutMusic(1, {});
    // The flag comes from the play button; when it is false, the match starts without a charge.
    if (chargeEnergyDrinks) ChangeEnergyDrinkAmount(*users.UserDataInfo(), -energyDrinkRequirement, true);
    users.Save();   // a match that is cut short has been paid for all the same
    MatchMissionsManager::Instance().LoadMatchMissions();
    // The penalty modes fill in their own details, and this has to happen before StartMatch at the
    // end.
    if (StartMatchInfo::gameModeType == MatchModeType::GoalkeeperPenaltyChallenge) StartMatchInfo::SetGoalkeeperPenaltyInfo();
    if (StartMatchInfo::gameModeType == MatchModeType::ShooterPenaltyChallenge) StartMatchInfo::SetShooterPenaltyChallengeInfo({});
    SceneLoader::Instance().StartMatch();
}

}   // namespace korvanta
