/*
 * Collects the substitutions of one side and shows them in rows for SHOW_DURATION seconds.
 * SetSubstitutions or AddSubstitution fill the list; ShowSubstitutions empties it, looks up the
 * players by their ids, fills the rows and registers the changes with the match statistics.
 * OnFrame then counts down and hides the rows.
 */
#include "game/match/hud/substitution_area.h"

#include "engine/base/clock.h"
#include "engine/canvas/text_layout.h"
#include "engine/scene/value_types.h"
#include "game/identity/players/players_resources_manager.h"
#include "game/identity/players/portrait_generator.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"

namespace korvanta {

// --- one change ---

void SubstitutionNotification::Describe(Fields<SubstitutionNotification>& f) {
    using S = SubstitutionNotification;
    f("playerInPortrait", &S::playerInPortrait).Required(), f("playerOutPortrait", &S::playerOutPortrait).Required();
    f("playerInName", &S::playerInName).Required(), f("playerOutName", &S::playerOutName).Required();
}

static void ShowPlayer(const PlayerLogic& player, Image& portrait, NorlUIMeshText& name) {
    // Escaped so that characters in a player's name are not read as markup.
    name.SetTags({EscapeMarkup(player.GetName())});
    const std::string look = player.GetPlayerAppearanceId();
    // The generator is asked first and the stored portraits are the fallback. If neither has one,
    // the image is disabled instead of showing an empty sprite.
    auto picture = Ask(&PortraitGenerator::GetPlayerPortraitSprite, look);
    if (!picture) picture = PlayersResourcesManager::Instance().GetPortrait(look);
    portrait.SetSprite(picture);
    portrait.SetEnabled(picture != nullptr);
}

void SubstitutionNotification::Show(const PlayerLogic& comes, const PlayerLogic& goes) {
    Owner().SetActive(true);
    ShowPlayer(comes, *playerInPortrait, *playerInName);
    ShowPlayer(goes, *playerOutPortrait, *playerOutName);
}

// --- all of them ---

void SubstitutionArea::Describe(Fields<SubstitutionArea>& f) { f("notifications", &SubstitutionArea::notifications); }

void SubstitutionArea::SetSubstitutions(TeamSide side, std::vector<SubstitutionData> changes) {
    teamSide = side;
    substitutions = std::move(changes);
}

void SubstitutionArea::AddSubstitution(TeamSide side, SubstitutionData change) {
    // The list belongs to one side at a time: a change for the other side drops what was waiting.
    if (side != teamSide) SetSubstitutions(side, {});
    substitutions.push_back(std::move(change));
}

void SubstitutionArea::ShowSubstitutions() {
    // Clears the rows of an earlier showing, since this one may fill fewer of them.
    Hide();
    secondsLeft = SHOW_DURATION;
    const Team* team = TeamManager::Instance()->GetTeam(teamSide);
    // Emptying the member here keeps a second call from showing and registering the same changes
    // again.
    const auto changes = std::exchange(substitutions, {});
    for (std::size_t i = 0; team && i < std::min(changes.size(), notifications.size()); ++i) {
        const PlayerLogic *comes = team->GetPlayerById(changes[i].playerIn), *goes = team->GetPlayerById(changes[i].playerOut);
        // The row of a pair with an unknown player stays hidden, and the next pair still takes the
        // next row.
        if (!comes || !goes) continue;
        notifications[i]->Show(*comes, *goes);
        MatchStatistics::RegisterMatchAction(MatchActionTypes::SUBSTITUTION, comes->GetTeamSide(), comes->GetPlayerId(),
                                             goes->GetPlayerId());
    }
}

void SubstitutionArea::Hide() {
    for (const auto& row : notifications) row->Owner().SetActive(false);
}

void SubstitutionArea::OnFrame() {
    // The first test makes Hide run once, when the countdown crosses zero, and not on every later
    // frame. Unscaled time keeps slow motion from stretching the showing.
    if (secondsLeft > 0 && (secondsLeft -= Clock::UnscaledDelta()) <= 0) Hide();
}

}   // namespace korvanta
