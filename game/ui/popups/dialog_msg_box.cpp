#include "game/ui/popups/dialog_msg_box.h"

#include "engine/base/clock.h"
#include "engine/base/hitch.h"
#include "engine/canvas/pointer.h"
#include "engine/canvas/size_watch.h"
#include "engine/input/input.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/match/hud/controls.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

constexpr float kLeastSize = 22;   // that the look allows

static std::string CharacterOf(const std::string& character) { return character.substr(0, character.find('_')); }

void DialogMsgBoxBase::Describe(Fields<DialogMsgBoxBase>& f) {
    f.Base<NorlUIMsgBox>();
    f("SkipDialogButton", &DialogMsgBoxBase::SkipDialogButton);
    f("SkipTextButton", &DialogMsgBoxBase::SkipTextButton);
    f("leadsOn", &DialogMsgBoxBase::leadsOn);
    f("CharacterObjects", &DialogMsgBoxBase::CharacterObjects);
}

void DialogMsgBoxBase::OnAwake() {
    if (SkipDialogButton) SkipDialogButton->onClick.Add(this, &DialogMsgBoxBase::OnSkipDlg);
    if (SkipTextButton) SkipTextButton->onClick.Add(this, &DialogMsgBoxBase::OnSkipText);
}

// --- the speaker ---

Object* DialogMsgBoxBase::GetCharacterObject(std::string_view name) const {
    for (const auto& object : CharacterObjects)
        if (object && object->Name() == name) return object.Get();
    return nullptr;
}

void DialogMsgBoxBase::SetCharacter(const std::string& character) {
    for (const auto& object : CharacterObjects) SetActive(object, false);
    currentCharacter = GetCharacterObject(CharacterOf(character));
    if (!currentCharacter) return;
    currentCharacter->SetActive(true);
    const auto& parts = currentCharacter->Children();
    if (auto* moods = parts.empty() ? nullptr : parts.front()->Get<NorlUILayout>()) moods->LoadFromLayout(character);
}

void DialogMsgBoxBase::SetCharacter(const std::string& character, DialogAlignment alignment, SndId blip) {
    blipSndId = blip;
    SetCharacter(character);
    if (auto* places = currentCharacter ? currentCharacter->Get<NorlUILayout>() : nullptr) places->LoadFromLayout(EnumName(alignment));
}

// --- the line ---

// Some lines name the buttons to whoever plays with them.
std::string DialogMsgBoxBase::TextOfLine() const {
    const bool hasButtons = Input::LastDevice() == Input::Device::Pointer && VirtualButtons::AreShown();
    const std::string_view hand = hasButtons ? "Buttons" : EnumName(Input::LastDevice());
    return Text("Dialogs", lineId + std::string(hand), Text("Dialogs", lineId, "!BAD_TEXT!"));
}

// One size for the whole line from its first letter on: as designed, unless the screen is too small for all its rows.
void DialogMsgBoxBase::ChooseSize() {
    if (!TextField) return;
    if (designedSize == 0) designedSize = TextField->Settings().size;
    const Vec2 room = TextField->GetRect().Size();
    TextSettings settings = TextField->Settings();
    for (settings.size = designedSize; settings.size > kLeastSize; --settings.size)
        if (MeasureText(nextText, settings, room.x).y <= room.y) break;
    TextField->size = settings.size;
    TextField->MarkText();
}

void DialogMsgBoxBase::FitLine() {
    nextText = words = TextOfLine();
    ChooseSize();
}

bool DialogMsgBoxBase::Reword() {
    if (lineId.empty() || TextOfLine() == words) return false;
    FitLine();
    ShowWhole();
    return true;
}

// Without the line breaks that typing has put in: it wraps at the same places by itself.
void DialogMsgBoxBase::ShowWhole() {
    state = State::Done;
    currentTime = 0;
    if (TextField) TextField->SetText(words);
}

void DialogMsgBoxBase::Write(const DialogsEntry& entry) {
    lineId = entry.Id;
    if (TextField) SizeWatch::Follow(TextField->GetRect(), {this, &DialogMsgBoxBase::FitLine});
    else FitLine();
    state = State::Writing;
    currentTime = 0;
    currentChar = 0;
    if (TextField) TextField->SetText("");
    SetTakesTaps(true);                                               // a line before may have taken none
    if (SkipTextButton) Pointers::Select(&SkipTextButton->Owner());   // so that Enter leads on, too
}

void DialogMsgBoxBase::SetTakesTaps(bool value) {
    SetActive(SkipTextButton, value);
    SetActive(leadsOn, value);
}

void DialogMsgBoxBase::OnFrame() {
    if (!Input::PointerHeld()) Reword();   // a tap acts when it ends, and brings other words only then
    if (state != State::Writing) return;
    // The nearest whole number of letters, so that frames which tremble write them evenly
    for (currentTime += WithoutHitch(Clock::UnscaledDelta()); state == State::Writing && currentTime > TIME_BETWEEN_CHARS / 2;
         currentTime -= TIME_BETWEEN_CHARS)
        Type();
    if (soundBlipCounter < SOUND_BLIP_PER_CHAR_COUNT) return;
    soundBlipCounter = 0;
    PlaySound(blipSndId);
}

void DialogMsgBoxBase::Type() {
    ++soundBlipCounter;
    const std::size_t typed = currentChar;
    if (currentChar < nextText.size()) NextCodePoint(nextText, currentChar);
    if (currentChar >= nextText.size()) return ShowWhole();
    // A word that will not fit begins on the next line, instead of jumping there when half typed.
    const std::string shown = nextText.substr(0, currentChar);
    if (HeightOf(GetCompleteWordUpTo(nextText, static_cast<int>(typed))) > HeightOf(shown) + 1)
        nextText = InsertCROnPrevSpace(std::move(nextText), static_cast<int>(currentChar));
    if (TextField) TextField->SetText(nextText.substr(0, currentChar));
}

float DialogMsgBoxBase::HeightOf(const std::string& text) const {
    return TextField ? MeasureText(text, TextField->Settings(), TextField->GetRect().Size().x).y : 0;
}

std::string DialogMsgBoxBase::GetCompleteWordUpTo(const std::string& text, int index) {
    const auto at = static_cast<std::size_t>(index);
    if (at >= 1 && at < text.size() && text[at] == ' ') return text.substr(0, at);
    return text.substr(0, text.find(' ', at));
}

std::string DialogMsgBoxBase::InsertCROnPrevSpace(std::string text, int index) {
    if (index < 0 || index >= static_cast<int>(text.size())) return text;
    const std::size_t found = text.find_last_of(" \n", static_cast<std::size_t>(index));
    if (found != text.npos) text[found] = '\n';
    return text;
}

void DialogMsgBoxBase::OnSkipDlg() {
    if (auto* dialogs = DialogManager::Instance()) dialogs->EndDialog();
}

void DialogMsgBoxBase::OnSkipText() {
    auto* dialogs = DialogManager::Instance();
    if (dialogs) dialogs->OnPressed();
    if (state == State::Writing) ShowWhole();
    else if (dialogs) dialogs->ShowNextText();
}

void StaysChosen::Describe(Fields<StaysChosen>& f) { f("popup", &StaysChosen::popup).Required(); }

// Another popup above it has the keys.
bool StaysChosen::KeepsKeys() const { return NorlUIMsgBoxManager::Instance()->CurrentPopup() == popup.Get(); }

// --- the two popups ---

void DialogMsgBoxSimple::Describe(Fields<DialogMsgBoxSimple>& f) {
    f.Base<DialogMsgBoxBase>();
    f("alignmentLayout", &DialogMsgBoxSimple::alignmentLayout);
}

void DialogMsgBoxSimple::SetDialogText(const DialogsEntry& entry) {
    const bool isAtSide = entry.alignment == DialogAlignment::LEFT || entry.alignment == DialogAlignment::RIGHT;
    if (alignmentLayout) alignmentLayout->LoadFromLayout(EnumName(isAtSide ? DialogAlignment::BOTTOM : entry.alignment));
    Object* frame = CharacterObjects.empty() || !CharacterObjects.front() ? nullptr : CharacterObjects.front()->Parent();
    if (frame) frame->SetActive(!entry.character.empty());
    if (!entry.character.empty()) SetCharacter(entry.character);
    Write(entry);
}

void DialogMsgBoxWithCharacter::Describe(Fields<DialogMsgBoxWithCharacter>& f) {
    f.Base<DialogMsgBoxBase>();
    f("messageLayout", &DialogMsgBoxWithCharacter::messageLayout);
    f("bottomMessageText", &DialogMsgBoxWithCharacter::bottomMessageText);
    f("topMessageText", &DialogMsgBoxWithCharacter::topMessageText);
}

void DialogMsgBoxWithCharacter::OnAwake() {
    DialogMsgBoxBase::OnAwake();
    if (blocker) originalBlockerAlpha = blocker->GetColor().a;
}

void DialogMsgBoxWithCharacter::SetBlockerAlpha(float alpha) {
    if (blocker) blocker->SetColor(blocker->GetColor().WithAlpha(alpha));
}

void DialogMsgBoxWithCharacter::SetDialogText(const DialogsEntry& entry) {
    SetActive(SkipDialogButton, entry.skippable);
    const bool isOwner = entry.character.starts_with("ClubOwner");
    if (messageLayout) messageLayout->LoadFromLayout(isOwner ? "TextAtTop" : "TextAtBottom");
    TextField = isOwner ? topMessageText : bottomMessageText;
    Write(entry);
    SetCharacter(entry.character, entry.alignment, entry.blipSndId);
}

}   // namespace korvanta
