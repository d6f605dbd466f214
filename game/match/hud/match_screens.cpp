/*
 * Fills the screens around a match: loading, presentation and result. Each does so in its
 * InitCommon from what StartMatchInfo holds at that moment, so teams, cup or mini game must be
 * chosen before the screen opens, and the goals stored before the result is shown. An event, where
 * one is played, takes precedence for the loading picture and the title. VictoryScreen alone goes
 * further: OnContinue quiets its fanfare and moves on to the next screen.
 */
#include "game/match/hud/match_screens.h"

#include "engine/scene/value_types.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/events/event_terms.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/audio_manager.h"
#include "game/identity/icon_factory.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/team_face.h"
#include "game/modes/mini_games_master_list.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

namespace {

// Without a team, name and crest stay as they were.
void ShowSide(const Ref<NorlUIMeshText>& name, const Ref<RawImage>& crest, const std::shared_ptr<TeamData>& team) {
    if (!team) return;
    name->SetTags({ShownName(*team)});
    ShowCrest(crest, *team);
}

}   // namespace

// --- loading ---

void MatchLoadingScreen::Describe(Fields<MatchLoadingScreen>& f) {
    f.Base<GenericLoadingScreen>();
    f("levelSpritesBackgrounds", &MatchLoadingScreen::levelSpritesBackgrounds);
    f("backgroundsParent", &MatchLoadingScreen::backgroundsParent).Required();
}

void MatchLoadingScreen::InitCommon() {
    GenericLoadingScreen::InitCommon();
    const auto& cup = StartMatchInfo::tournamentSelected;
    // The first that applies wins: event, cup, mini game, and the backyard when none is chosen.
    if (EventChallengeManager::IsPlayingEvent()) SetLevelImage(EventChallengeManager::Instance()->GetCurrentLocation());
    else if (cup) SetLevelImage(cup->LocationId);
    else SetLevelImage(StartMatchInfo::miniGameSelected ? StartMatchInfo::miniGameSelected->locId : LocationType::Backyard);
}

void MatchLoadingScreen::SetLevelImage(LocationType location) {
    const auto index = static_cast<std::size_t>(location);
    // A location without a picture of its own gets the first: with four pictures, location 6 shows
    // picture 0. A negative value becomes huge as size_t and ends there too. The list must not be
    // empty, or at() throws.
    const auto& ground = levelSpritesBackgrounds.at(index < levelSpritesBackgrounds.size() ? index : 0);
    // Every image below the parent gets the same ground.
    for (Image* image : backgroundsParent->GetAllBelow<Image>()) image->SetSprite(ground);
}

// --- the presentation ---

void IntroSequenceScreen::Describe(Fields<IntroSequenceScreen>& f) {
    using S = IntroSequenceScreen;
    f("cupImage", &S::cupImage).Required();
    f("teamAName", &S::teamAName).Required(), f("teamBName", &S::teamBName).Required();
    f("cupName", &S::cupName).Required(), f("locationName", &S::locationName).Required();
    f("teamAEmblem", &S::teamAEmblem).Required(), f("teamBEmblem", &S::teamBEmblem).Required();
}

void IntroSequenceScreen::InitCommon() {
    ShowSide(teamAName, teamAEmblem, StartMatchInfo::team1Def);
    ShowSide(teamBName, teamBEmblem, StartMatchInfo::team2Def);
    const auto& cup = StartMatchInfo::tournamentSelected;
    // While an event is played, currentOpenedEvent must be set, because it is dereferenced here
    // without a check.
    cupName->SetTags({EventChallengeManager::IsPlayingEvent() ? EventHeadline(*EventChallengeManager::Instance()->currentOpenedEvent)
                      : cup                                   ? Text("Cups", cup->Id)
                                                              : Text("TazmMainMenu", "Exhibition")});
    // Only a cup brings the name of its location; otherwise a fixed one is shown.
    locationName->SetTags({cup ? Text("CupLocations", LocationTypeHelper::GetLocationTypeName(cup->LocationId)) : "El Cilindro"});
    // Empty without a cup or when no icon is found; the image then keeps its sprite and colour.
    const auto icon = cup ? Ask(&IconFactory::GetIcon, cup->CupIcon) : nullptr;
    if (!icon) return;   // any trophy will do
    cupImage->SetSprite(icon);
    // White leaves the sprite's own colours as they are, whatever tint the image had before.
    cupImage->SetColor({1, 1, 1, 1});
}

// --- the end ---

void VictoryScreen::Describe(Fields<VictoryScreen>& f) {
    using S = VictoryScreen;
    f("layout", &S::layout).Required();
    f("winTitleText", &S::winTitleText).Required(), f("notWinTitleText", &S::notWinTitleText).Required();
    f("teamANameText", &S::teamANameText).Required(), f("teamBNameText", &S::teamBNameText).Required();
    f("teamAEmblem", &S::teamAEmblem).Required(), f("teamBEmblem", &S::teamBEmblem).Required();
    f("resultText", &S::resultText).Required();
    f.Operation("OnContinue", &S::OnContinue);
}

// The scoreboard has gone with the match's screen; it has left its goals.
void VictoryScreen::InitCommon() {
    ShowSide(teamANameText, teamAEmblem, StartMatchInfo::team1Def);
    ShowSide(teamBNameText, teamBEmblem, StartMatchInfo::team2Def);
    const int ours = StartMatchInfo::goalsTeam1, theirs = StartMatchInfo::goalsTeam2;
    resultText->SetTags({ours, theirs});
    // Only more goals than the other side count as a win. At 2:2 the title says Draw, but it
    // stands in notWinTitleText and uses the NOT_WIN layout, just as a defeat does.
    const bool isWon = ours > theirs;
    // The handle is kept so that OnContinue can fade this very sound; a draw or a defeat starts
    // none.
    if (auto* audio = AudioManager::IfAny(); audio && isWon) fanfare = audio->PlaySound(SndId::MatchWin);
    (isWon ? winTitleText : notWinTitleText)->SetMeshText("VictoryScreen", isWon ? "Winner" : ours == theirs ? "Draw" : "Lose");
    layout->LoadFromLayout(isWon ? "WIN" : "NOT_WIN");
}

// The fanfare may have ended by itself or never begun, so it is faded only if MatchWin is still
// playing. The transition follows in either case.
void VictoryScreen::OnContinue() {
    // The next screen has a tune of its own.
    if (auto* audio = AudioManager::IfAny(); audio && audio->IsPlayingSound(SndId::MatchWin)) audio->FadeOutSound(fanfare, 0.3f);
    NorlUIManager::Instance()->ExecuteTransition({.name = "resultscreen"});
}

}   // namespace korvanta
