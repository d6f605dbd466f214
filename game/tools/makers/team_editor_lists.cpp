/*
 * Fills the lists from which a team, its players and its crest are chosen, and carries the choice
 * into the shared currentTeam. Replacing a player takes two screens: the player list remembers the
 * slot, and the list of all players hands the new id back through ReplacePLayer. The crest list is
 * drawn one crest after another under the loading screen. Crests chosen there and pasted ones both
 * end in the section's OnEmblemGenerated, which stores the id, fills the cache and has the shirt
 * repainted.
 */
#include "game/tools/makers/team_editor_lists.h"

#include "engine/base/clock.h"
#include "engine/device/clipboard.h"
#include "engine/scene/value_types.h"
#include "game/identity/crests/emblem_cache.h"
#include "game/identity/crests/emblem_generator.h"
#include "game/identity/players/player_appearance.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/cards/team_master_list.h"
#include "game/tools/makers/popup_loading.h"
#include "game/tools/makers/team_editor.h"
#include "game/tools/makers/team_editor_kit.h"

namespace korvanta {

// --- teams ---

void TeamEditorListScreen::Describe(Fields<TeamEditorListScreen>& f) {
    f("teams", &TeamEditorListScreen::teams).Required();
    f.Operation("Close", &TeamEditorListScreen::Close);
}

void TeamEditorListScreen::Show() {
    MakersScreen::Show();
    // The rows are built at the first opening and kept, so later openings do not add them twice.
    if (!listLoaded) LoadList();
}

void TeamEditorListScreen::LoadList() {
    for (const auto& team : TeamMasterList::Instance().Entries())
        teams->Add(team->Id, {this, [id = team->Id] {
                                  // The row holds a copy of the id and looks the team up when
                                  // pressed. The editor needs currentTeam, so it is set before the
                                  // screen is shown.
                                  TeamEditorManager::currentTeam = TeamMasterList::Instance().GetTeamData(id);
                                  TeamEditorManager::Instance()->ShowEditorScreen();
                              }});
    listLoaded = true;
}

void TeamEditorListScreen::Close() {
    Hide();
    TeamEditorManager::Instance()->editorMenuScreen->Show();
}

// --- who plays ---

void TeamEditorPlayerList::Describe(Fields<TeamEditorPlayerList>& f) {
    using T = TeamEditorPlayerList;
    f("players", &T::players).Required(), f("goalkeeper", &T::goalkeeper).Required();
    f("alternatePlayers", &T::alternatePlayers).Required();
    f.Operation("Hide", &T::Hide);
}

void TeamEditorPlayerList::Show() {
    MakersScreen::Show();
    // Without this, a second Show would add the rows again below the old ones.
    CleanAll();
    LoadPlayers();
}

void TeamEditorPlayerList::Hide() {
    CleanAll();
    MakersScreen::Hide();
}

void TeamEditorPlayerList::CleanAll() { players->Clear(), goalkeeper->Clear(), alternatePlayers->Clear(); }

void TeamEditorPlayerList::LoadPlayers() {
    const TeamData& team = *TeamEditorManager::currentTeam;
    const auto add = [this](MakersList& list, const std::vector<std::string>& ids, TeamEditorReplacingMode mode) {
        // i++ runs once for each row, as its callback is made, so the third id keeps index 2
        // however many follow.
        for (int i = 0; const auto& id : ids) list.Add(id, {this, [this, index = i++, mode] { SetReplacePlayer(index, mode); }});
    };
    add(*players, team.players, TeamEditorReplacingMode::PLAYER);
    // One keeper goes through the same helper as a list of one. An empty id still makes a row,
    // which is what lets a team without a keeper get one.
    add(*goalkeeper, {team.goalKeeper}, TeamEditorReplacingMode::GK);
    add(*alternatePlayers, team.alternatePlayers, TeamEditorReplacingMode::ALTERNATE);
}

void TeamEditorPlayerList::SetReplacePlayer(int index, TeamEditorReplacingMode mode) {
    replacingMode = mode;
    currentReplaceIndex = index;
    // Mode and index are set before this, because Show reads the mode to decide whom to offer.
    TeamEditorAllPlayersList::Instance()->Show();
}

void TeamEditorPlayerList::ReplacePLayer(const std::string& newId) {
    // Unlike colours and patterns, this changes the current team itself, not a copy held by the
    // editor.
    TeamData& team = *TeamEditorManager::currentTeam;
    const auto index = static_cast<std::size_t>(currentReplaceIndex);
    switch (replacingMode) {
        // at() throws if the slot is not there, so the team must not be exchanged between the
        // press on a row and the choice. The keeper has one slot and needs no index.
        case TeamEditorReplacingMode::PLAYER: team.players.at(index) = newId; break;
        case TeamEditorReplacingMode::GK: team.goalKeeper = newId; break;
        case TeamEditorReplacingMode::ALTERNATE: team.alternatePlayers.at(index) = newId; break;
    }
    // The rows are built anew so that the changed slot shows its new id.
    CleanAll();
    LoadPlayers();
    auto& editor = *TeamEditor::Instance();
    editor.UpdatePlayersInfo();
    editor.SetShirtMode(editor.ShirtMode());   // he may be the one who is shown
}

void TeamEditorAllPlayersList::Describe(Fields<TeamEditorAllPlayersList>& f) {
    f("list", &TeamEditorAllPlayersList::list).Required();
    f.Operation("Hide", &TeamEditorAllPlayersList::Hide);
}

void TeamEditorAllPlayersList::Show() {
    MakersScreen::Show();
    list->Clear();
    // A keeper's slot is offered only keepers, the field and the bench only the others.
    const bool keepsGoal = TeamEditorPlayerList::Instance()->ReplacingMode() == TeamEditorReplacingMode::GK;
    for (const auto& player : PlayerAppearanceMasterList::Instance().Entries())
        if (player->playerAppearanceDefinition->isGoalKeeper == keepsGoal)
            list->Add(player->Id, {this, [this, id = player->Id] {
                                       // Comes before Hide, which clears the rows, the pressed one
                                       // with its id among them.
                                       TeamEditorPlayerList::Instance()->ReplacePLayer(id);
                                       Hide();
                                   }});
}

void TeamEditorAllPlayersList::Hide() {
    list->Clear();
    MakersScreen::Hide();
}

// --- crests ---

void TeamEditorEmblemsList::Describe(Fields<TeamEditorEmblemsList>& f) {
    f("list", &TeamEditorEmblemsList::list).Required();
    f.Operation("Show", &TeamEditorEmblemsList::Show), f.Operation("Hide", &TeamEditorEmblemsList::Hide);
}

void TeamEditorEmblemsList::Show() {
    MakersScreen::Show();
    if (!emblemsLoaded) LoadEmblems();
}

void TeamEditorEmblemsList::LoadEmblems() {
    TeamEditorManager::Instance()->loadingScreen->Show();
    // NextEmblem counts up before it reads, so the first crest gets index 0.
    currentEmblem = -1;
    frameCount = Clock::Frame();
    // emblemsLoaded is set as the loading begins, not when it ends, so opening the screen again
    // does not start a second run.
    wait = emblemsLoaded = true;
}

void TeamEditorEmblemsList::OnFrame() {
    // Lets at least two frames go by between crests: after one that is done in frame 100, the next
    // begins in frame 102 at the earliest.
    if (wait && Clock::Frame() - frameCount >= 2) NextEmblem();
}

void TeamEditorEmblemsList::NextEmblem() {
    const auto& ids = TeamEditorManager::Instance()->emblemDefList.plist;
    // Cleared before the request, so OnFrame does not start another one meanwhile. Set after it,
    // it would undo the callback's wait = true if the crest came at once, and the list would stop.
    wait = false;
    // With three crests the indices 0, 1 and 2 are drawn, and 3 takes the loading screen away.
    // With an empty list that happens at the first call. wait stays false then, which ends the
    // run.
    if (++currentEmblem == static_cast<int>(ids.size())) return TeamEditorManager::Instance()->loadingScreen->Hide();
    EmblemGenerator::Instance()->GenerateEmblemById(ids[currentEmblem].eid, {this, &TeamEditorEmblemsList::OnEmblemGenerated});
}

// One that cannot be had is left out.
void TeamEditorEmblemsList::OnEmblemGenerated(bool res, std::shared_ptr<Texture> texture) {
    if (res) {
        // currentEmblem still belongs to this answer, since the next crest is not begun until wait
        // is set below.
        const std::string id = TeamEditorManager::Instance()->emblemDefList.plist[currentEmblem].eid;
        list->Add(id, {this, [id] { TeamEditorManager::Instance()->OnEmblemSelected(id); }}).picture->SetTexture(std::move(texture));
    }
    // Set after a failure as well; otherwise one missing crest would end the run and leave the
    // loading screen standing.
    wait = true;
    frameCount = Clock::Frame();
}

void TeamEditorEmblemSection::Describe(Fields<TeamEditorEmblemSection>& f) {
    using T = TeamEditorEmblemSection;
    f("currentEmblemText", &T::currentEmblemText).Required(), f("currentEmblemTexture", &T::currentEmblemTexture).Required();
    f("loadingGO", &T::loadingGO).Required();
    f.Operation("PasteEmblem", &T::PasteEmblem);
}

void TeamEditorEmblemSection::ShowCurrent() {
    const std::string& id = TeamEditorManager::currentTeam->emblemId;
    currentEmblemText->SetText(EscapeMarkup(id));
    const auto crest = EmblemCache::Instance()->GetEmblemTexture(id);
    // If the cache has no crest for the id, the picture is hidden and the id alone is shown.
    currentEmblemTexture->Owner().SetActive(crest != nullptr);
    currentEmblemTexture->SetTexture(crest);
}

void TeamEditorEmblemSection::SetEmblem(const std::string& emblemId) {
    // The callback is given only a result and a texture, so the id is remembered here for it.
    wanted = emblemId;
    loadingGO->SetActive(true);
    currentEmblemText->SetText(EscapeMarkup(emblemId));
    EmblemGenerator::Instance()->GenerateEmblemById(emblemId, {this, &TeamEditorEmblemSection::OnEmblemGenerated});
}

void TeamEditorEmblemSection::LoadEmblem(const std::string& emblemJson) {
    // An empty wanted tells the callback to ask the generator for the id, because a pasted crest
    // comes without one.
    wanted.clear();
    loadingGO->SetActive(true);
    EmblemGenerator::Instance()->GenerateEmblemByJSON(emblemJson, {this, &TeamEditorEmblemSection::OnEmblemGenerated});
}

void TeamEditorEmblemSection::PasteEmblem() {
    std::string text = Clipboard::Text();
    // Keeps what follows the last tab. Without a tab rfind gives npos, and npos + 1 wraps to 0, so
    // nothing is erased.
    text.erase(0, text.rfind('\t') + 1);   // a whole row begins with its id
    const auto decoded = FromBase64(text);
    // Text that is not Base64 is taken for the JSON itself, so both forms can be pasted.
    LoadEmblem(decoded ? std::string(AsText(*decoded)) : text);
}

// The shirt takes it from the cache, by its id.
void TeamEditorEmblemSection::OnEmblemGenerated(bool res, std::shared_ptr<Texture>) {
    loadingGO->SetActive(false);
    const auto& generator = *EmblemGenerator::Instance();
    std::string id = wanted.empty() ? generator.GetCurrentEmblemId() : wanted;
    if (id.empty()) id = TeamEditor::Instance()->CrestId();   // nobody has saved it yet
    // The team has not been touched yet, so ShowCurrent puts back the id and picture it had before
    // the attempt.
    if (!res) {
        TeamEditorManager::Instance()->exportPopup->Say("This crest cannot be had.");
        return ShowCurrent();
    }
    // Stored before the crest goes into the cache, because ShowCurrent and SelectPattern in the
    // callback look it up by the team's emblemId.
    TeamEditorManager::currentTeam->emblemId = id;
    EmblemCache::Instance()->GenerateCustomEmblem(id, generator.GetCurrentDefinitionJson(),
                                                  {this, [this](bool, std::shared_ptr<Texture>) {
                                                       ShowCurrent();
                                                       // Choosing the same pattern again rebuilds the
                                                       // shirt, now with the new crest.
                                                       PatternSelector::Instance()->SelectPattern(PatternSelector::currentPattern);
                                                   }});
}

}   // namespace korvanta
