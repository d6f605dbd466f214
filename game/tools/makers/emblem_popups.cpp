/*
 * The popups over the crest editor: text, list, id dialog and pictures. They hold little state of
 * their own; each fills its widgets in Show or Open, and a press passes the input on to
 * EmblemEditor, EmblemEditorTools or EmblemPngGenerator. Results are reported through
 * EmblemEditorTools::Say, so they can still be read after the popup has hidden itself.
 */
#include "game/tools/makers/emblem_popups.h"

#include "engine/device/clipboard.h"
#include "engine/scene/value_types.h"
#include "game/core/string_util.h"
#include "game/identity/editors/emblem_editor.h"
#include "game/tools/makers/emblem_tools.h"

namespace korvanta {

// --- as text ---

void PopupEmblemJSONLoader::Describe(Fields<PopupEmblemJSONLoader>& f) {
    using T = PopupEmblemJSONLoader;
    f("ifJSON", &T::ifJSON).Required(), f("ifBase64", &T::ifBase64).Required();
    f.Operation("LoadFromJSON", &T::LoadFromJSON), f.Operation("LoadFromBase64", &T::LoadFromBase64);
    f.Operation("CopyEncodedJson", &T::CopyEncodedJson), f.Operation("Close", &T::Hide);
}

void PopupEmblemJSONLoader::Show(const std::string& emblemJson) {
    ifJSON->SetQuietly(emblemJson);
    ifBase64->SetQuietly(StringUtil::EncodeTo64(emblemJson));
    MakersScreen::Show();
}

void PopupEmblemJSONLoader::Load(const std::string& json) {
    // The editor decides whether the text is a crest. The popup closes either way, and only the
    // message tells the outcome.
    EmblemEditorTools::Instance()->Say(EmblemEditor::Instance()->LoadFromJSON(json) ? "Loaded" : "This text is no crest");
    Hide();
}

void PopupEmblemJSONLoader::LoadFromJSON() { Load(ifJSON->GetText()); }

void PopupEmblemJSONLoader::LoadFromBase64() {
    Log::Info("{0}", ifBase64->GetText());
    // Text that cannot be decoded becomes empty text and goes the same way through Load, so the
    // editor judges it too.
    Load(std::string(AsText(FromBase64(ifBase64->GetText()).value_or(Bytes()))));
}

// Encodes the JSON field as it stands now. ifBase64 was filled in Show and does not follow later
// edits of the JSON.
void PopupEmblemJSONLoader::CopyEncodedJson() { Clipboard::SetText(StringUtil::EncodeTo64(ifJSON->GetText())); }

// --- by id ---

void PopupEmblemList::Describe(Fields<PopupEmblemList>& f) {
    f("emblemList", &PopupEmblemList::emblemList).Required();
    f.Operation("Close", &PopupEmblemList::Hide);
}

void PopupEmblemList::Show(const EmblemDefShortList& emblems) {
    // Without this, each Show would add its rows to those of the one before.
    emblemList->Clear();
    for (const auto& one : emblems.plist)
        emblemList->Add(one.eid, {this, [this, id = one.eid] {
                                      // The id is captured by value, because the list belongs to
                                      // the caller and may be gone when a row is pressed.
                                      // LoadEmblem reports the outcome itself.
                                      EmblemEditorTools::Instance()->LoadEmblem(id);
                                      Hide();
                                  }});
    MakersScreen::Show();
}

void PopupEmblemLoadSaveDialog::Describe(Fields<PopupEmblemLoadSaveDialog>& f) {
    using T = PopupEmblemLoadSaveDialog;
    f("ifEmblemId", &T::ifEmblemId).Required(), f("cmdLoadSaveText", &T::cmdLoadSaveText).Required();
    f.Operation("OnSave", &T::OnSave), f.Operation("Close", &T::Hide);
}

void PopupEmblemLoadSaveDialog::Open(bool asLoad) {
    // One dialog serves both commands: OnSave reads this flag to choose between them, so it must
    // agree with the button's text set below.
    isLoadDialog = asLoad;
    cmdLoadSaveText->SetText(asLoad ? "Load" : "Save");
    Show();
}

void PopupEmblemLoadSaveDialog::OnSave() {
    auto& tools = *EmblemEditorTools::Instance();
    isLoadDialog ? tools.LoadEmblem(ifEmblemId->GetText()) : tools.SaveToBackend(ifEmblemId->GetText());
    Hide();
}

// --- as pictures ---

void PopupEmblemShowTextures::Describe(Fields<PopupEmblemShowTextures>& f) {
    using T = PopupEmblemShowTextures;
    f("imgTex48", &T::imgTex48).Required(), f("imgTex256", &T::imgTex256).Required();
    f("ifFileName", &T::ifFileName).Required();
    f.Operation("ExportToPNG", &T::ExportToPNG), f.Operation("Close", &T::Hide);
}

void PopupEmblemShowTextures::Show(std::shared_ptr<Texture> small, std::shared_ptr<Texture> large) {
    imgTex48->SetTexture(std::move(small));
    imgTex256->SetTexture(std::move(large));
    MakersScreen::Show();
}

void PopupEmblemShowTextures::ExportToPNG() {
    const std::string& name = ifFileName->GetText();
    // Only the large texture is used: Store makes the small file by scaling it down, not from
    // imgTex48.
    const bool isStored = EmblemPngGenerator::Store(name, std::as_const(*imgTex256->MainTexture()).Pixels());
    EmblemEditorTools::Instance()->Say((isStored ? "Stored " : "Not stored: ") + name + ".png");
    Hide();
}

}   // namespace korvanta
