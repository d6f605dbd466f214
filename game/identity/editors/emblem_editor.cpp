/*
 * Runs the crest editor, where one part editor serves each section and the screen joins them. The
 * tabs choose the current one, on which the toolbox, the selection marks and the colour picker
 * work. A whole crest, whether new, random, saved or loaded, is spread over the editors by
 * LoadFromData, and GetEmblemDataDefinition gathers it again for saving. The picture on the screen
 * is the live target of the stage's camera. A pause keeps a draft, and closing asks first whether
 * the crest is to be kept.
 */
#include "game/identity/editors/emblem_editor.h"

#include <algorithm>

#include "engine/scene/scenes.h"
#include "engine/scene/value_types.h"
#include "game/core/cheats.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/black_norl.h"
#include "game/data/save/user_data_emblem.h"
#include "game/identity/crests/emblem_cache.h"
#include "game/identity/crests/emblem_generator.h"
#include "game/identity/editors/color_selector_screen.h"
#include "game/identity/editors/editor_draft.h"
#include "game/tools/makers/emblem_popups.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

// --- tools ---

void EmblemToolbox::Describe(Fields<EmblemToolbox>& f) {
    using T = EmblemToolbox;
    f("toolboxLayout", &T::toolboxLayout).Required();
    f("buttons", &T::buttons);
    f("scaleUpButton", &T::scaleUpButton).Required(), f("scaleDownButton", &T::scaleDownButton).Required();
    f("layerUpButton", &T::layerUpButton).Required(), f("layerDownButton", &T::layerDownButton).Required();
    f("imgColor1", &T::imgColor1).Required(), f("imgColor2", &T::imgColor2).Required();
}

void EmblemToolbox::SetLayout(EmblemSections section) {
    // The section's number picks the name, so these stand in the order of EmblemSections; a new
    // section needs a name here too, or the index runs past the end.
    static constexpr const char* kNames[] = {"SHAPE", "PATTERN", "LABELS", "DECORATIONS"};
    toolboxLayout->LoadFromLayout(kNames[static_cast<std::size_t>(section)]);
}

void EmblemToolbox::Refresh(EmblemPartEditor& editor) {
    // OnFrame calls this each frame, so the buttons follow the chosen piece and its limits without
    // being told of a change.
    const bool hasPiece = editor.Chosen() != nullptr;
    for (const auto& button : buttons) button->SetInteractable(hasPiece);
    scaleUpButton->SetInteractable(editor.CanScale(1));
    scaleDownButton->SetInteractable(editor.CanScale(-1));
    layerUpButton->SetInteractable(editor.CanChangeOrder(1));
    layerDownButton->SetInteractable(editor.CanChangeOrder(-1));
    // A section without a colour of this number gives null, and the sample then keeps the colour
    // it had.
    if (const Color* color = editor.ColorAt(0)) imgColor1->SetColor(*color);
    if (const Color* color = editor.ColorAt(1)) imgColor2->SetColor(*color);
}

// --- the screen ---

void EmblemEditor::Describe(Fields<EmblemEditor>& f) {
    using E = EmblemEditor;
    f("editors", &E::editors), f("tabs", &E::tabs);
    f("toolbox", &E::toolbox).Required();
    f("emblemEditorLayout", &E::emblemEditorLayout).Required();
    f("imgEmblemTexture", &E::imgEmblemTexture).Required();
    f("selectors", &E::selectors);
    f("lockedHint", &E::lockedHint).Required();
    f.Operation("OnClose", &E::OnClose);
    f.Operation("AskForNew", &E::AskForNew);
    f.Operation("Random", &E::Random);
    f.Operation("OpenColorPicker1", &E::OpenColorPicker1);
    f.Operation("OpenColorPicker2", &E::OpenColorPicker2);
    f.Operation("SwitchColors", &E::SwitchColors);
    f.Operation("MoveUp", &E::MoveUp);
    f.Operation("MoveDown", &E::MoveDown);
    f.Operation("MoveLeft", &E::MoveLeft);
    f.Operation("MoveRight", &E::MoveRight);
    f.Operation("ScaleUp", &E::ScaleUp);
    f.Operation("ScaleDown", &E::ScaleDown);
    f.Operation("Rotate", &E::Rotate);
    f.Operation("FlipX", &E::FlipX);
    f.Operation("CenterElement", &E::CenterElement);
    f.Operation("ChangeOrderUp", &E::ChangeOrderUp);
    f.Operation("ChangeOrderDown", &E::ChangeOrderDown);
}

void EmblemEditor::OnStart() {
    EmblemCameraRender& stage = *EmblemCameraRender::Instance();
    constexpr float kSharpness = 2;   // drawn so much larger than it is shown: the edge of the field is smooth then
    // In pixels: a picture 300 units wide on a canvas of scale 1.5 gets a target of 300 * 1.5 * 2
    // = 900 on each side. The width alone is measured, as the target is square.
    const float side = imgEmblemTexture->GetRect().Size().x * imgEmblemTexture->GetCanvas()->Scale() * kSharpness;
    stage.renderCamera->target = std::make_shared<RenderTexture>(static_cast<int>(side), static_cast<int>(side));
    imgEmblemTexture->SetTexture(stage.renderCamera->target);
    stage.Activate();

    // Tab, editor and section share one number, so both lists must stand in the order of
    // EmblemSections. A tab turned off hides its own editor, which is why ShowSection hides none.
    for (std::size_t i = 0; i < tabs.size() && i < editors.size(); ++i)
        tabs[i]->onValueChanged.Add(this,
                                    [this, i](bool isOn) { isOn ? ShowSection(static_cast<EmblemSections>(i)) : editors[i]->Hide(); });
    // Set before New, which reads it.
    onDevsScene = Scenes::Active().Name() == "EmblemEditor";
    SetEditorMode(onDevsScene ? EmblemEditorMode::DEVS : EmblemEditorMode::USER);
    // Three layers, each replacing the whole crest: an empty one, then the saved one, then the
    // draft. A text that cannot be read changes nothing, so the last one that loads is what the
    // player sees.
    New();
    const auto own = UserDataManager::Instance().UserDataEmblem();
    if (own && !own->emblemDataJson.empty()) LoadFromJSON(own->emblemDataJson);
    // The draft counts only if it was begun from the crest that is saved now, hence the saved text
    // goes along.
    const std::string draft = own ? EditorDraft::Read(EditorDraft::CREST, own->emblemDataJson) : "";
    if (!draft.empty()) LoadFromJSON(draft);
    ShowSection(EmblemSections::SHAPE);
}

void EmblemEditor::OnFrame() {
    toolbox->Refresh(Current());
    UpdateSelectorPos();
}

void EmblemEditor::OnAppPause(bool paused) {
    // Coming back needs nothing, as the drawing is still on the screen; the draft is for the case
    // that the game does not come back.
    if (!paused || onDevsScene) return;
    EditorDraft::Keep(EditorDraft::CREST, UserDataManager::Instance().UserDataEmblem()->emblemDataJson, GetEmblemDataDefinition().ToJson());
}

void EmblemEditor::ShowSection(EmblemSections section) {
    // Comes first, since the calls of Current() below are meant for the new section.
    curSection = section;
    toolbox->SetLayout(section);
    Current().Show();
    lockedHint->SetActive(Current().HasLockedParts());
}

// The crest's stage is 256 units wide, its picture on the screen is larger.
void EmblemEditor::UpdateSelectorPos() {
    // Shape and pattern get no marks: the piece stays null for them and the loop turns the
    // selectors off.
    const bool isMovable = curSection == EmblemSections::LABELS || curSection == EmblemSections::DECORATIONS;
    const EmblemPiece* piece = isMovable ? Current().Chosen() : nullptr;
    const float unit = imgEmblemTexture->GetRect().Size().x / 256;
    for (std::size_t i = 0; i < selectors.size(); ++i) {
        selectors[i]->Owner().SetActive(piece != nullptr);
        if (!piece) continue;
        const Vec2 half = piece->object->Get<Rect>()->Size() * 0.5f * piece->place.scale;
        // The bits of i choose the corner: 0 and 1 are the upper left and right, 2 and 3 the lower
        // ones. A piece of 100 by 40 at (10, 0) with a scale of 0.5 has a half of (25, 10); on a
        // picture 512 wide a unit is 2, so selector 1 goes to (35 * 2, 10 * 2) = (70, 20).
        selectors[i]->SetAnchoredPosition((piece->place.at + half * Vec2(i % 2 ? 1 : -1, i < 2 ? 1 : -1)) * unit);
    }
}

void EmblemEditor::OpenColorPicker(int index) {
    // In the order of EmblemSections, like the names of the toolbox layouts.
    static constexpr const char* kIcons[] = {"outline", "pattern", "letters", "decoration"};
    const Color* color = Current().ColorAt(index);
    // Without a chosen piece, or a colour of this number in the section, there is nothing to paint
    // and the picker stays shut.
    if (!color || !Current().Chosen()) return;
    ColorSelectorScreen::Open({.current = *color,
                               .icon = std::string("Sprites/Icons/") + kIcons[static_cast<std::size_t>(curSection)],
                               .lit = imgEmblemTexture,
                               .onClose = {this, [this, index](std::optional<Color> picked) {
                                               // The colour is set by its number when the answer
                                               // comes, so the pointer from above is not used after
                                               // the picker has opened. No colour means the player
                                               // cancelled, and the old one stays.
                                               if (picked) Current().SetColor(index, *picked);
                                           }}});
}

// --- whole crests ---

void EmblemEditor::AskForNew() {
    const auto answer = [this](NorlUIMsgBox*, MsgBoxResult result) {
        // Any other answer leaves the crest as it is.
        if (result == MsgBoxResult::Yes) New();
    };
    NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "ConfirmLossPopup",
                                                .title = Text("EmblemEditor", "NewTitle"),
                                                .text = Text("EmblemEditor", "NewMessage"),
                                                .onClose = {this, answer}});
}

void EmblemEditor::New() {
    if (onDevsScene) Tell(&PopupEmblemLoadSaveDialog::Clear);
    // The pattern's colours alone are given; the other fields keep the defaults of the definition.
    LoadFromData({.patternColor1 = 0x0000FF, .patternColor2 = 0x00FF00});
}

void EmblemEditor::Random() { LoadFromData(EmblemDataDefinition::Random()); }

bool EmblemEditor::LoadFromJSON(const std::string& json) {
    // A text that gives no definition leaves the present crest untouched, and the caller learns of
    // it by false.
    const auto definition = EmblemDataDefinition::FromJson(json);
    if (definition) LoadFromData(*definition);
    return definition.has_value();
}

void EmblemEditor::LoadFromData(const EmblemDataDefinition& ed) {
    // One list goes through all the editors, and the parts are layered after the last of them.
    // Setting sibling indexes earlier would let parts made later shift those that stand already.
    EmblemStage::Order order;
    for (const auto& editor : editors) editor->LoadFromDef(ed, order);
    EmblemStage::Arrange(std::move(order));
}

EmblemDataDefinition EmblemEditor::GetEmblemDataDefinition() const {
    // Begins with the defaults, and each editor then writes its share into the same definition.
    EmblemDataDefinition ed;
    for (const auto& editor : editors) editor->WriteTo(ed);
    return ed;
}

// --- the end ---

bool EmblemEditor::OnBackKey() {
    OnClose();
    return true;
}

void EmblemEditor::OnClose() {
    if (onDevsScene) return;
    NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "KeepCrestPopup",
                                                .title = Text("EmblemEditor", "ConfirmTitle"),
                                                .text = Text("Common", "ConfirmMessage"),
                                                .onClose = {this, &EmblemEditor::OnConfirmPopupClose}});
}

void EmblemEditor::OnConfirmPopupClose(NorlUIMsgBox* popup, MsgBoxResult result) {
    // Nobody could be asked, or he went back without an answer: the crest is still his to work on.
    if (!popup || result == MsgBoxResult::No) return;
    // Yes saves and leaves, No has stayed above, and any other result leaves without saving.
    // Either way out drops the draft, or the next opening could bring back a drawing that was
    // already settled.
    if (result == MsgBoxResult::Yes) Keep();
    EditorDraft::Drop(EditorDraft::CREST);
    NorlUIManager::Instance()->ExecuteTransition({.name = "back"});
}

void EmblemEditor::Keep() {
    auto& user = UserDataManager::Instance();
    // Replaced in the profile first, as Save takes no crest of its own.
    user.UserDataEmblem()->emblemDataJson = GetEmblemDataDefinition().ToJson();
    user.Save();
    // Drawn while this screen goes: the answer is for those who stay.
    auto* cache = EmblemCache::Instance();
    cache->GenerateUserEmblem(true, {cache, [cache](bool, std::shared_ptr<Texture> texture) {
                                         // The event carries the new picture to listeners such as
                                         // ShowCurrentEmblem. Without a texture none is posted,
                                         // and they go on showing the old crest.
                                         if (texture) Post(EvtEmblemChange{.texture = std::move(texture)}, cache);
                                     }});
}

// --- makers ---

void EmblemEditor::SetEditorMode(EmblemEditorMode newMode) {
    editorMode = newMode;
    emblemEditorLayout->LoadFromLayout(OnDevsMode() ? "DEVS" : "USER");
}

void EmblemEditor::RefreshPartsBttons() {
    // With cheats off the buttons are left as they are.
    if (!Cheats::IsCheatsOn()) return;
    for (const auto& editor : editors) editor->RefreshButtons();
}

void EmblemEditor::LoadEmblem(const std::string& emblemId, Callback<bool> onDone) {
    // Outside the makers' mode nothing is asked of the backend, and onDone is not called.
    if (!OnDevsMode()) return;
    BlackNorl::Instance()->GetEmblemData(emblemId, {this, [this, onDone](bool res, std::shared_ptr<EmblemDataDefinition> ed) {
                                                        // Success alone is not enough, the definition must
                                                        // be there too; otherwise the crest stays as it was
                                                        // and onDone gets false.
                                                        if (res && ed) LoadFromData(*ed);
                                                        onDone(res && ed);
                                                    }});
}

void EmblemEditor::SaveToBackend(const std::string& emblemId, Callback<bool> onDone) {
    if (!OnDevsMode()) return;
    EmblemDataDefinition ed = GetEmblemDataDefinition();
    // The id goes into this gathered copy, not into the crest on the screen.
    ed.eid = emblemId;
    // Unlike the answer in LoadEmblem this one is not bound to the screen, as it uses nothing but
    // onDone.
    BlackNorl::Instance()->UpdateEmblem(ed, [onDone](bool res, const std::string&) {
        Log::Info("UpdateEmblem res {0}", res);
        onDone(res);
    });
}

// In the size of a crest's texture, not in that of the larger target made in OnStart, because
// TakePicture scales it down or up to kSize.
std::shared_ptr<Texture> EmblemEditor::GenerateTexture() const { return EmblemCameraRender::Instance()->TakePicture(); }

}   // namespace korvanta
