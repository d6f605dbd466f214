/*
 * Puts a team together and sends it out as a tab-separated row or as a picture of its shirt. The
 * manager reads the catalogues, then asks for the server's crests, and opens the menu when they
 * have answered. The menu picks or creates the shared currentTeam, which must be set before the
 * editor is shown. Showing the editor starts a small state machine in coming, which OnFrame moves
 * on: wait for the crest cache, ask for this team's crest, fill the screen. Colour and pattern
 * edits stay in two KitData and reach a TeamData only in the copy made by DressedTeam.
 */
#include "game/tools/makers/team_editor.h"

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "engine/base/files.h"
#include "engine/base/random.h"
#include "engine/device/clipboard.h"
#include "engine/scene/value_types.h"
#include "game/core/math_utils.h"
#include "game/core/string_util.h"
#include "game/data/net/black_norl.h"
#include "game/identity/crests/emblem_cache.h"
#include "game/identity/crests/emblem_catalogs.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/players/player_parts_factory.h"
#include "game/identity/players/player_ui_camera.h"
#include "game/identity/players/portrait_generator.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/cards/team_master_list.h"
#include "game/tools/makers/color_pickers.h"
#include "game/tools/makers/popup_loading.h"
#include "game/tools/makers/team_editor_kit.h"
#include "game/tools/makers/team_editor_lists.h"

namespace korvanta {

// --- where to begin ---

void TeamEditorMenu::Describe(Fields<TeamEditorMenu>& f) {
    f("teamIdInput", &TeamEditorMenu::teamIdInput).Required();
    f.Operation("OnListTeams", &TeamEditorMenu::OnListTeams);
    f.Operation("OnNewTeamButton", &TeamEditorMenu::OnNewTeamButton);
    f.Operation("OnEditTeamButton", &TeamEditorMenu::OnEditTeamButton);
}

void TeamEditorMenu::OnListTeams() {
    // The list screen does not close the menu, so it is closed here. The other two operations
    // leave that to ShowEditorScreen.
    Hide();
    TeamEditorManager::Instance()->listScreen->Show();
}

void TeamEditorMenu::OnNewTeamButton() {
    TeamEditorManager::Instance()->CreateNewTeam();
    TeamEditorManager::Instance()->ShowEditorScreen();
}

void TeamEditorMenu::OnEditTeamButton() {
    // After a failed load the menu stays open, with LoadTeam's message standing in the id field.
    if (TeamEditorManager::Instance()->LoadTeam(*teamIdInput)) TeamEditorManager::Instance()->ShowEditorScreen();
}

void TeamEditorExportPopup::Describe(Fields<TeamEditorExportPopup>& f) {
    f("news", &TeamEditorExportPopup::news).Required();
    f.Operation("Hide", &TeamEditorExportPopup::Hide);
}

void TeamEditorExportPopup::Say(const std::string& text) {
    Show();
    // The text may quote an id that somebody typed, so it is escaped before a label reads it as
    // markup.
    news->SetText(EscapeMarkup(text));
}

// --- the scene ---

void TeamEditorManager::Describe(Fields<TeamEditorManager>& f) {
    using T = TeamEditorManager;
    f("loadingScreen", &T::loadingScreen).Required(), f("editorMenuScreen", &T::editorMenuScreen).Required();
    f("listScreen", &T::listScreen).Required(), f("emblemListScreen", &T::emblemListScreen).Required();
    f("editorScreen", &T::editorScreen).Required(), f("popupColorPicker", &T::popupColorPicker).Required();
    f("exportPopup", &T::exportPopup).Required(), f("emblemSection", &T::emblemSection).Required();
}

void TeamEditorManager::OnStart() {
    loadingScreen->Show();
    // Until the crest list has been answered, only the loading screen is to be seen; the callback
    // in OnFrame brings the menu.
    editorMenuScreen->Hide(), listScreen->Hide(), emblemListScreen->Hide(), popupColorPicker->Hide(), editorScreen->Hide();
    exportPopup->Hide(), TeamEditorPlayerList::Instance()->Hide(), TeamEditorAllPlayersList::Instance()->Hide();
    loading = true;
    loader.Read({&PlayerAppearanceMasterList::Instance(), &TeamMasterList::Instance(), &EmblemsMasterList::Instance(),
                 &EmblemShapesMasterList::Instance(), &EmblemPatternsMasterList::Instance(), &EmblemLabelsMasterList::Instance(),
                 &EmblemDecorationsMasterList::Instance()});
}

void TeamEditorManager::OnFrame() {
    // emblemsLoaded says that the crest list was asked for, loading that the answer is still out.
    // Together they make this request go out once, after the catalogues are read.
    if (!loading || emblemsLoaded || !loader.HasRead()) return;
    emblemsLoaded = true;
    // The success flag is not looked at; what counts is whether a list came. With a null list
    // emblemDefList stays as it was and the menu opens all the same, so only the crest screen has
    // less to show.
    BlackNorl::Instance()->GetEmblemList({this, [this](bool, std::shared_ptr<EmblemDefShortList> list) {
                                              if (list) emblemDefList = *list;
                                              loading = false;
                                              loadingScreen->Hide();
                                              editorMenuScreen->Show();
                                          }});
}

int TeamEditorManager::GetRandomColorInt() {
    const auto channel = [] { return Random::Range(0.0f, 1.0f); };
    const float red = channel(), green = channel(), blue = channel();
    // Alpha is fixed at 1, so the random colour is opaque.
    return ColorEx::ConvertFromColor({red, green, blue, 1});
}

void TeamEditorManager::CreateNewTeam() {
    // A new object instead of a reset, so whichever team was current before keeps its values.
    currentTeam = std::make_shared<TeamData>();
    TeamData& team = *currentTeam;
    team.teamId = team.teamName = "newId";
    team.shirtPattern = Random::Range(0, PlayerPartsFactory::Instance()->ShirtsAmount());
    for (auto* color : {&team.shirtColor1, &team.shirtColor2, &team.gkShirtColor1, &team.gkShirtColor2, &team.shortColor, &team.socksColor})
        *color = GetRandomColorInt();
    team.emblemId = "emblem1";
    // The first who fit; the last of the field waits on the bench too, until somebody is chosen.
    for (const auto& player : PlayerAppearanceMasterList::Instance().Entries()) {
        const auto& look = *player->playerAppearanceDefinition;
        // Goalkeepers are caught here even when the goal is taken, so a second one never lands in
        // the field. With ten field players in the table, 1 to 6 play, 7 and 8 go to the bench,
        // and 9 and 10 are passed over.
        if (look.isGoalKeeper) {
            if (team.goalKeeper.empty()) team.goalKeeper = player->Id;
        } else if (team.players.size() < 6) team.players.push_back(player->Id);
        else if (team.alternatePlayers.size() < 2) team.alternatePlayers.push_back(player->Id);
    }
    // In that example player 6 becomes the third on the bench. With no field players there is
    // nobody to repeat, and back() must not be called on an empty list.
    if (!team.players.empty()) team.alternatePlayers.push_back(team.players.back());
}

bool TeamEditorManager::LoadTeam(InputField& typedId) {
    const auto team = TeamMasterList::Instance().GetTeamData(typedId.GetText());
    // currentTeam changes only when the id is known, so a mistyped id leaves the team at hand in
    // place.
    if (team) currentTeam = team;
    else typedId.SetQuietly("No team with id: " + typedId.GetText());
    return team != nullptr;
}

void TeamEditorManager::ShowEditorScreen() {
    loadingScreen->Hide(), editorMenuScreen->Hide(), listScreen->Hide(), popupColorPicker->Hide();
    // Show begins the refresh from currentTeam, so callers set the team first.
    editorScreen->Show();
}

void TeamEditorManager::OnEmblemSelected(const std::string& emblemId) {
    emblemSection->SetEmblem(emblemId);
    // The list closes at once, though the crest may still be in the making; the section shows its
    // own loading sign until it is done.
    emblemListScreen->Hide();
}

// --- one team ---

void TeamEditor::Describe(Fields<TeamEditor>& f) {
    using T = TeamEditor;
    f("teamIdInput", &T::teamIdInput).Required(), f("playersInfoText", &T::playersInfoText).Required();
    f("PlayerShirtButton", &T::PlayerShirtButton).Required(), f("GKShirtButton", &T::GKShirtButton).Required();
    f("ShirtModeSelector", &T::ShirtModeSelector).Required(), f("figure", &T::figure).Required();
    f.Operation("OnLoadButton", &T::OnLoadButton), f.Operation("OnBackButton", &T::OnBackButton);
    f.Operation("OnExportButton", &T::OnExportButton), f.Operation("OnNewTeamButton", &T::OnNewTeamButton);
    f.Operation("SetPlayerShirtMode", &T::SetPlayerShirtMode), f.Operation("SetGKShirtMode", &T::SetGKShirtMode);
    f.Operation("OnEditPlayerList", &T::OnEditPlayerList), f.Operation("CreatePNG", &T::CreatePNG);
}

void TeamEditor::Show() {
    MakersScreen::Show();
    UpdateEditorTeamData();
}

// Only notes that a refresh is due; OnFrame does the work over the next frames. coming holds one
// task at a time, so a later one takes the place of the one before.
void TeamEditor::UpdateEditorTeamData() { coming = Coming::Crest; }

void TeamEditor::OnFrame() {
    auto& cache = *EmblemCache::Instance();
    if (coming == Coming::Picture) {
        // Unscaled time, so the countdown to the picture does not depend on the game's time scale.
        pictureTimer.Update(Clock::UnscaledDelta());
        if (pictureTimer.Finished()) CreatePNG2();
    } else if (coming != Coming::Nothing && cache.EmblemsWereGenerated()) {
        // The same wait is passed twice. In Crest it lets work already under way in the cache end
        // before this team's crest is asked for; in Team it means that the request below has been
        // served, so the screen can be filled.
        if (coming == Coming::Team) return UpdateEditorTeamData2();
        coming = Coming::Team;
        cache.GenerateEmblemsIfNecessary({.emblemIds = {TeamEditorManager::currentTeam->emblemId}});
    }
}

void TeamEditor::UpdateEditorTeamData2() {
    // Cleared first, or OnFrame would fill the screen again in each frame and overwrite what the
    // maker edits.
    coming = Coming::Nothing;
    const TeamData& team = *TeamEditorManager::currentTeam;
    teamIdInput->SetQuietly(team.teamId);
    UpdatePlayersInfo();
    const auto color = &ColorEx::ConvertFromInt;
    // The values follow the order of KitData's fields: pattern, two shirt colours, shorts, socks.
    // Both kits are overwritten, so edits that were not exported end with a refresh.
    playerKitData = {team.shirtPattern, color(team.shirtColor1), color(team.shirtColor2), color(team.shortColor), color(team.socksColor)};
    gkKitData = {team.gkShirtPattern, color(team.gkShirtColor1), color(team.gkShirtColor2), color(team.gkShortColor),
                 color(team.gkSocksColor)};
    TeamEditorManager::Instance()->emblemSection->ShowCurrent();
    // Comes last, because it paints figure and swatches from the kits filled above. The mode
    // chosen before is kept when another team is loaded.
    SetShirtMode(shirtMode);
}

void TeamEditor::UpdatePlayersInfo() {
    const TeamData& team = *TeamEditorManager::currentTeam;
    std::string text = "PLAYERS:\n";
    for (const auto& id : team.players) text += id + "\n";
    text += "GOAL KEEPER:\n" + team.goalKeeper + "\nALTERNATE PLAYERS:\n";
    for (const auto& id : team.alternatePlayers) text += id + "\n";
    playersInfoText->SetText(EscapeMarkup(text));
}

// --- what they wear ---

void TeamEditor::SetShirtMode(korvanta::ShirtMode mode) {
    // Set before anything is drawn: ShowFigure, GetCurrentKitData and PatternSelector read the
    // mode to know which kit is meant.
    shirtMode = mode;
    ShirtModeSelector->SetParent((mode == korvanta::ShirtMode::PLAYER_SHIRT ? PlayerShirtButton : GKShirtButton).Get());
    // The figure is created without a team, so the edited kit has to be put on it afterwards by
    // ShowKit.
    ShowFigure();
    ShowKit();
}

void TeamEditor::ShowKit() {
    const KitData kit = GetCurrentKitData();
    // For a pattern without a shirt this only logs a warning and leaves the figure's shirt alone;
    // the colours below are shown either way.
    PatternSelector::Instance()->SelectPattern(kit.pattern);
    ColorSelector::Instance()->ShowColors(kit);
}

// Somebody of the team, as far as the table knows him.
void TeamEditor::ShowFigure() {
    const TeamData& team = *TeamEditorManager::currentTeam;
    const bool keepsGoal = shirtMode == korvanta::ShirtMode::GK_SHIRT;
    const auto& looks = PlayerAppearanceMasterList::Instance();
    // The keeper is shown in his own mode, and also when the team has no field players; otherwise
    // the first of the field is.
    auto look = looks.GetPlayerAppearanceDefinitionFromId(keepsGoal || team.players.empty() ? team.goalKeeper : team.players.front());
    // A team may name somebody the table does not have. Then a random look stands in, and if there
    // is none either, the figure stays as it was.
    if (!look) look = looks.GetRandomPlayerDataDefinition();
    if (!look) return;
    // The role is changed on a clone, so dressing a field player as keeper does not touch the
    // definition by which the list of all players sorts them.
    const auto own = look->GetClone();
    own->isGoalKeeper = keepsGoal;
    PlayerUICamera::Instance()->CreateAndShowPlayer(*own, nullptr, CreationMode::FOR_UI);
    figure->SetTexture(PlayerUICamera::Instance()->GetUIRenderTexture());
}

// --- buttons ---

void TeamEditor::OnBackButton() {
    Hide();
    PlayerUICamera::Instance()->Hide();
    TeamEditorManager::Instance()->editorMenuScreen->Show();
}

void TeamEditor::OnLoadButton() {
    // The editor is already open, so a refresh is enough. After a failed load nothing is refreshed
    // and the edits stay.
    if (TeamEditorManager::Instance()->LoadTeam(*teamIdInput)) UpdateEditorTeamData();
}

void TeamEditor::OnNewTeamButton() {
    TeamEditorManager::Instance()->CreateNewTeam();
    UpdateEditorTeamData();
}

void TeamEditor::OnEditPlayerList() { TeamEditorPlayerList::Instance()->Show(); }

// --- the way out ---

// A pasted id may hold what would break the row.
std::string TeamEditor::TypedId() const {
    std::string id = teamIdInput->GetText();
    // Removes control characters, tabs and line breaks among them: an id typed as "ab", tab, "c"
    // becomes "abc". Without the cast, bytes of letters beyond ASCII would be negative where char
    // is signed, count as less than a space and vanish too.
    std::erase_if(id, [](char c) { return static_cast<unsigned char>(c) < ' '; });
    return id;
}

TeamData TeamEditor::DressedTeam() const {
    // Works on a copy, so exporting does not change currentTeam. The copy still has the old
    // teamId; the row and the picture's name take the typed one from TypedId.
    TeamData team = *TeamEditorManager::currentTeam;
    const auto number = &ColorEx::ConvertFromColor;
    // From here on the reverse of UpdateEditorTeamData2: a colour field added to KitData needs a
    // line in both.
    team.shirtPattern = playerKitData.pattern, team.gkShirtPattern = gkKitData.pattern;
    team.shirtColor1 = number(playerKitData.color1), team.shirtColor2 = number(playerKitData.color2);
    team.shortColor = number(playerKitData.shortColor), team.socksColor = number(playerKitData.socksColor);
    team.gkShirtColor1 = number(gkKitData.color1), team.gkShirtColor2 = number(gkKitData.color2);
    team.gkShortColor = number(gkKitData.shortColor), team.gkSocksColor = number(gkKitData.socksColor);
    return team;
}

// An id "red-lions" gives the crest "emblem_red_lions".
std::string TeamEditor::CrestId() const { return "emblem_" + StringUtil::Replace(TypedId(), '-', '_'); }

std::string TeamEditor::ExportRow() const {
    const TeamData team = DressedTeam();
    std::string row = TypedId();
    // Puts the separator before each value, so the row starts with the bare id and has no tab at
    // its end. The order of the calls below is the order of the columns and has to match the table
    // that takes the row.
    const auto add = [&row](const auto& value) { row += VALUE_SEPARATOR + Format("{0}", value); };
    // The name made from the typed id, not the current emblemId; the popup after the export tells
    // the maker to use it.
    add(CrestId());
    add(EnumName(team.defAlignment));
    // Several players share one cell: a, b and c become "a;b;c".
    add(StringUtil::JoinStringArray(team.players, ";")), add(team.goalKeeper), add(StringUtil::JoinStringArray(team.alternatePlayers, ";"));
    add("Left");
    // The shirts of both kits come first, then shorts and socks of both, so the columns do not
    // follow KitData's order.
    add(team.shirtPattern), add(team.shirtColor1), add(team.shirtColor2);
    add(team.gkShirtPattern), add(team.gkShirtColor1), add(team.gkShirtColor2);
    add(team.shortColor), add(team.socksColor), add(team.gkShortColor), add(team.gkSocksColor);
    return row;
}

void TeamEditor::OnExportButton() {
    Clipboard::SetText(ExportRow());
    TeamEditorManager::Instance()->exportPopup->Say(
        "The team's row is on the clipboard, for the table of teams. There its crest is called " + CrestId() + ".");
}

// The stage dresses a body without its head, which then needs a moment for its pose.
void TeamEditor::CreatePNG() {
    const TeamData team = DressedTeam();
    PlayerAppearance look;
    look.pid = team.teamId;
    look.isGoalKeeper = shirtMode == korvanta::ShirtMode::GK_SHIRT;
    // The pointer leads to this method's own copy, so the camera must not keep it after the call.
    // That copy carries the edited kits, and the look adds only an id and the role.
    PlayerUICamera::Instance()->CreateAndShowPlayer(look, &team, CreationMode::FOR_PORTRAIT_SHIRT);
    pictureTimer.Reset(PortraitGenerator::PICTURE_TIME);
    // OnFrame counts the timer down and then calls CreatePNG2, which takes the picture.
    coming = Coming::Picture;
    TeamEditorManager::Instance()->loadingScreen->Show();   // nobody changes it meanwhile
}

void TeamEditor::CreatePNG2() {
    // Cleared at once, so the finished timer does not take the picture again in the next frame.
    coming = Coming::Nothing;
    TeamEditorManager::Instance()->loadingScreen->Hide();
    // The prefix keeps a team's two pictures apart: "lions" gives portrait_lions.png and
    // portrait_gk_lions.png.
    const std::string name = (shirtMode == korvanta::ShirtMode::GK_SHIRT ? "gk_" : "") + TypedId();
    // The typed id becomes part of a file's name, so it is checked first. For one that fails, no
    // picture is taken at all.
    const bool isStored = IsFileName(TypedId()) && PortraitGenerator::Store(name, PortraitGenerator::TakeShirt());
    TeamEditorManager::Instance()->exportPopup->Say(isStored ? "Stored: portrait_" + name + ".png"
                                                             : "The picture is not stored: \"" + TypedId() + "\" cannot be written.");
    // The stage still holds the headless body from the picture; this brings back the usual figure
    // in the edited kit.
    SetShirtMode(shirtMode);
}

}   // namespace korvanta
