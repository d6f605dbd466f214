/*
 * Runs the crest makers' commands and writes pictures of the server's crests. The loader reads
 * four tables and then opens the editor. EmblemEditorTools turns menu operations into calls to
 * EmblemEditor, BlackNorl and the popups, with the loading popup up while an answer is due.
 * EmblemPngGenerator goes through the crests one at a time: it loads one into the shared
 * EmblemEditor, waits, stores its files, waits again and moves on. Its currentState decides which
 * answers and frames still count.
 */
#include "game/tools/makers/emblem_tools.h"

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/text.h"
#include "engine/device/clipboard.h"
#include "engine/scene/value_types.h"
#include "game/core/string_util.h"
#include "game/data/catalog/project_config_constants.h"
#include "game/data/net/black_norl.h"
#include "game/identity/crests/emblem_catalogs.h"
#include "game/identity/crests/emblem_generator.h"
#include "game/identity/editors/color_selector_screen.h"
#include "game/identity/editors/emblem_editor.h"
#include "game/tools/makers/emblem_popups.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

// --- the way in ---

void EmblemEditorMasterListsLoader::OnStart() {
    masterLists.Read({&EmblemShapesMasterList::Instance(), &EmblemPatternsMasterList::Instance(), &EmblemLabelsMasterList::Instance(),
                      &EmblemDecorationsMasterList::Instance()});
}

void EmblemEditorMasterListsLoader::OnFrame() {
    // HasRead stays true once the tables are there, so without finished the editor would be
    // activated anew in every frame.
    if (finished || !masterLists.HasRead()) return;
    finished = true;
    PopupEmblemLoading::Instance()->Hide();
    NorlUIManager::Instance()->ActivateGUI({.name = EmblemEditor::GUIName});
}

// --- commands ---

void EmblemEditorTools::Describe(Fields<EmblemEditorTools>& f) {
    using T = EmblemEditorTools;
    f("news", &T::news).Required();
    f.Operation("OpenJSONLoader", &T::OpenJSONLoader), f.Operation("OpenLoadDialog", &T::OpenLoadDialog);
    f.Operation("OpenSaveDialog", &T::OpenSaveDialog), f.Operation("GetEmblemList", &T::GetEmblemList);
    f.Operation("OnShowTextures", &T::OnShowTextures), f.Operation("GeneratePngs", &T::GeneratePngs);
}

void EmblemEditorTools::OnStart() {
    PopupEmblemJSONLoader::Instance()->Hide(), PopupEmblemList::Instance()->Hide(), PopupEmblemLoadSaveDialog::Instance()->Hide();
    PopupEmblemShowTextures::Instance()->Hide();
}

// The palette needs their room.
void EmblemEditorTools::OnFrame() { Owner().isVeiled = NorlUIManager::Instance()->IsActive(ColorSelectorScreen::GUIName); }

// Messages contain typed ids, and the label would otherwise take characters in them for markup.
void EmblemEditorTools::Say(const std::string& text) { news->SetText(EscapeMarkup(text)); }

void EmblemEditorTools::LoadEmblem(const std::string& emblemId) {
    PopupEmblemLoading::Instance()->Show();
    // The id is captured by value, since the answer may come after the caller's string is gone.
    // Only an id that was found is remembered, so a mistyped one is not offered next time.
    EmblemEditor::Instance()->LoadEmblem(emblemId, {this, [this, emblemId](bool res) {
                                                        PopupEmblemLoading::Instance()->Hide();
                                                        if (res) PopupEmblemLoadSaveDialog::Instance()->Remember(emblemId);
                                                        Say((res ? "Loaded " : "The server has no crest ") + emblemId);
                                                    }});
}

// As the game's tables take it; other servers may know other ids.
static bool IsCrestOfTables(std::string_view id) { return id.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789_") == id.npos; }

void EmblemEditorTools::SaveToBackend(const std::string& emblemId) {
    if (emblemId.empty()) return Say("Not saved: a crest needs an id");
    PopupEmblemLoading::Instance()->Show();
    // A copy takes the new id, so the editor's own crest keeps its id here. The row for the
    // clipboard is built from it before the request goes out; edits made while waiting do not get
    // into it.
    EmblemDataDefinition saved = EmblemEditor::Instance()->GetEmblemDataDefinition();
    saved.eid = emblemId;
    EmblemEditor::Instance()->SaveToBackend(
        emblemId, {this, [this, emblemId, row = emblemId + "\t" + StringUtil::EncodeTo64(saved.ToJson())](bool res) {
                       PopupEmblemLoading::Instance()->Hide();
                       if (!res) return Say("Not saved: the server refuses " + emblemId);
                       // The crest is on the server by now; this decides only about the clipboard.
                       // "lion_02" gets its row, while "Lion-2" gets the hint and leaves the
                       // clipboard as it was.
                       if (!IsCrestOfTables(emblemId)) return Say("Saved. The game's ids: small letters, digits and _");
                       Clipboard::SetText(row);   // for art/catalog/emblems.tsv
                       Say("Saved " + emblemId + "; the row is on the clipboard");
                   }});
}

void EmblemEditorTools::OpenJSONLoader() {
    PopupEmblemJSONLoader::Instance()->Show(EmblemEditor::Instance()->GetEmblemDataDefinition().ToJson());
}
void EmblemEditorTools::OpenLoadDialog() { PopupEmblemLoadSaveDialog::Instance()->ShowAsLoad(); }
void EmblemEditorTools::OpenSaveDialog() { PopupEmblemLoadSaveDialog::Instance()->ShowAsSave(); }

void EmblemEditorTools::GetEmblemList() {
    PopupEmblemLoading::Instance()->Show();
    // The lambda treats a success without a list like a failure, so the popup is never given a
    // null list.
    BlackNorl::Instance()->GetEmblemList({this, [this](bool res, std::shared_ptr<EmblemDefShortList> list) {
                                              PopupEmblemLoading::Instance()->Hide();
                                              if (res && list) PopupEmblemList::Instance()->Show(*list);
                                              else Say("The server does not answer");
                                          }});
}

void EmblemEditorTools::OnShowTextures() {
    PopupEmblemLoading::Instance()->Show();
    EmblemDataDefinition bare = EmblemEditor::Instance()->GetEmblemDataDefinition();
    // Labels and decorations are removed from the copy alone. The small picture is made from this
    // bare crest, the large one from the editor's full crest.
    bare.labels.clear(), bare.decos.clear();
    // The full texture is drawn here, when the lambda is made, and not when the answer comes. Both
    // pictures thus show the crest as it was at the press.
    const auto show = [full = EmblemEditor::Instance()->GenerateTexture()](bool, std::shared_ptr<Texture> mini) {
        PopupEmblemLoading::Instance()->Hide();
        PopupEmblemShowTextures::Instance()->Show(std::move(mini), full);
    };
    EmblemGenerator::Instance()->GenerateEmblemByJSON(bare.ToJson(), {this, show});
}

void EmblemEditorTools::GeneratePngs() { EmblemPngGenerator::Instance()->LoadPngs(); }

// --- pictures of all ---

void EmblemPngGenerator::Describe(Fields<EmblemPngGenerator>& f) { f.Operation("Finish", &EmblemPngGenerator::Finish); }

std::filesystem::path EmblemPngGenerator::FileFor(const std::string& emblemId) {
    return Resources::Root() / EMBLEM_EDITOR_PATH / (emblemId + FILE_EXTENSION);
}

bool EmblemPngGenerator::Store(const std::string& emblemId, const Picture& picture) {
    const Picture small = picture.Resized(ProjectConfigConstants::EMBLEM_WIDTH, ProjectConfigConstants::EMBLEM_HEIGHT);
    // The order matters: the name is checked before any path is written to, and the large file
    // comes last. LoadEmblem takes the large file as the sign that a crest is done, so one whose
    // small file failed is tried again in the next run.
    return IsFileName(emblemId) && small.Write(FileFor(emblemId + "_small")) && picture.Write(FileFor(emblemId));
}

void EmblemPngGenerator::LoadPngs() {
    // A second press during a run does nothing; it would otherwise reset the list and index that
    // the run is using.
    if (currentState != PngGeneratorStates::NONE) return;
    currentState = PngGeneratorStates::LOADING;
    BlackNorl::Instance()->GetEmblemList({this, &EmblemPngGenerator::OnGetEmblemListRes});
}

void EmblemPngGenerator::OnGetEmblemListRes(bool res, std::shared_ptr<EmblemDefShortList> list) {
    // Finish may have been pressed while the list was on its way; the late answer is then dropped.
    if (currentState != PngGeneratorStates::LOADING) return;
    if (!res || !list) {
        currentState = PngGeneratorStates::NONE;
        return EmblemEditorTools::Instance()->Say("The server does not answer");
    }
    emblemIds.clear();
    for (const auto& one : list->plist) emblemIds.push_back(one.eid);
    currentIndex = 0;
    stored = failed = 0;
    LoadEmblem();
}

// Crests whose large file exists are passed over, so a run that was stopped can be taken up again.
// With a, b and c of which a and b are stored, the index goes from 0 to 2. To draw a crest anew,
// its large file must be deleted first.
void EmblemPngGenerator::LoadEmblem() {
    while (currentIndex < emblemIds.size() && std::filesystem::exists(FileFor(emblemIds[currentIndex]))) ++currentIndex;
    // An empty list also ends here, at once.
    if (currentIndex >= emblemIds.size()) return Finish();
    // Needed before the request: after a saved crest the state is still SAVING_PNG, and the
    // callback below would ignore its answer. It also keeps OnLateFrame idle until then.
    currentState = PngGeneratorStates::LOADING;
    EmblemEditor::Instance()->LoadEmblem(emblemIds[currentIndex], {this, [this](bool res) {
                                                                       if (currentState != PngGeneratorStates::LOADING) return;
                                                                       if (!res) return ++failed, Next();
                                                                       // Kept for the comparison in OnLateFrame, because
                                                                       // makers can go on using the same editor during the
                                                                       // wait.
                                                                       drawn = EmblemEditor::Instance()->GetEmblemDataDefinition().ToJson();
                                                                       timer.Reset(TEXTURE_TIME);
                                                                       currentState = PngGeneratorStates::GENERATING_TEXTURE;
                                                                   }});
}

void EmblemPngGenerator::Next() {
    ++currentIndex;
    LoadEmblem();
}

void EmblemPngGenerator::OnLateFrame() {
    // Relies on the order of the enum: NONE and LOADING must stand before GENERATING_TEXTURE, and
    // SAVING_PNG after it.
    if (currentState < PngGeneratorStates::GENERATING_TEXTURE) return;
    timer.Update(Clock::UnscaledDelta());
    if (!timer.Finished()) return;
    // One timer serves both waits, and the state tells which has ended. After the wait for saving
    // the next crest is due; after the wait for the texture the picture is taken.
    if (currentState == PngGeneratorStates::SAVING_PNG) return Next();
    // The index has not moved, so the same crest is loaded again. Otherwise the changed drawing
    // would be stored under this crest's id.
    if (EmblemEditor::Instance()->GetEmblemDataDefinition().ToJson() != drawn) return LoadEmblem();   // somebody has changed it
    timer.Reset(SAVING_TIME);
    currentState = PngGeneratorStates::SAVING_PNG;
    SavePng();
}

void EmblemPngGenerator::SavePng() {
    const std::string& id = emblemIds[currentIndex];
    const bool isStored = Store(id, std::as_const(*EmblemEditor::Instance()->GenerateTexture()).Pixels());
    // Raises one of the two counters. A file that cannot be written is counted with the crests
    // that would not load, and the run goes on.
    ++(isStored ? stored : failed);
    EmblemEditorTools::Instance()->Say((isStored ? "Stored " : "Not stored: ") + id + FILE_EXTENSION);
}

// Both the end of a run and the command that stops one. NONE halts OnLateFrame and makes the
// callbacks drop an answer still due; files already stored remain.
void EmblemPngGenerator::Finish() {
    currentState = PngGeneratorStates::NONE;
    EmblemEditorTools::Instance()->Say(Format("New pictures: {0}, failed: {1}", stored, failed));
}

}   // namespace korvanta
