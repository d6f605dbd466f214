#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "game/ui/popups/dialogs_master_list.h"
#include "game/ui/popups/norl_ui_msg_box.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

// A popup in which somebody speaks: the line appears letter by letter. A tap shows it whole, the next one leads on.
class DialogMsgBoxBase : public NorlUIMsgBox {
public:
    static constexpr float TIME_BETWEEN_CHARS = 1.0f / 60;
    static constexpr int SOUND_BLIP_PER_CHAR_COUNT = 2;
    enum class State { Writing, Done };

    static void Describe(Fields<DialogMsgBoxBase>& f);
    void OnFrame() override;

    virtual void SetDialogText(const DialogsEntry& entry) = 0;
    void SetCharacter(const std::string& character, DialogAlignment alignment, SndId blip);
    void SetCharacter(const std::string& character);
    Object* GetCharacterObject(std::string_view name) const;

    // For lines that are typed: all up to the end of the word at an index; and with a line break before that word.
    static std::string GetCompleteWordUpTo(const std::string& text, int index);
    static std::string InsertCROnPrevSpace(std::string text, int index);

    void OnSkipDlg();
    void OnSkipText();

    // Says the line in other words, when there are such for his language or for what he plays with now. A press that has
    // brought them has done its work.
    bool Reword();
    void SetTakesTaps(bool value);   // else somebody ends the dialog: the player has something to do

    Ref<Button> SkipDialogButton, SkipTextButton;
    Ref<Object> leadsOn;                         // the mark that a tap does
    std::vector<Ref<Object>> CharacterObjects;   // each with the moods of its character as arrangements of its first child

protected:
    void OnAwake() override;
    void Write(const DialogsEntry& entry);

private:
    void Type();
    void ShowWhole();
    void ChooseSize();
    void FitLine();   // to the width that there is
    float HeightOf(const std::string& text) const;
    std::string TextOfLine() const;

    State state = State::Done;
    std::string lineId, words, nextText;   // the last as far as it is laid out
    float currentTime = 0, designedSize = 0;
    std::size_t currentChar = 0;   // how much of the line is shown, in bytes
    Ref<Object> currentCharacter;
    int soundBlipCounter = 0;
    SndId blipSndId = SndId::DialogueBlip1;
};

// Beside a popup's only button: arrows and sticks do not lead away from it. What else can be seen is for fingers.
class StaysChosen final : public Component, public SelectHandler {
public:
    static void Describe(Fields<StaysChosen>& f);
    void OnSelect() override {}
    void OnDeselect() override {}
    bool KeepsKeys() const override;

    Ref<NorlUIMsgBox> popup;
};

// Small, for hints beside what the player shall look at.
class DialogMsgBoxSimple final : public DialogMsgBoxBase {
public:
    static void Describe(Fields<DialogMsgBoxSimple>& f);
    void SetDialogText(const DialogsEntry& entry) override;
    Ref<NorlUILayout> alignmentLayout;   // "CENTER", "TOP", "BOTTOM"
};

// With its speaker in full size.
class DialogMsgBoxWithCharacter final : public DialogMsgBoxBase {
public:
    static void Describe(Fields<DialogMsgBoxWithCharacter>& f);
    void SetDialogText(const DialogsEntry& entry) override;
    void SetFullBlockerAlpha() { SetBlockerAlpha(1); }
    void SetNoBlockerAlpha() { SetBlockerAlpha(0); }
    void ResetBlockerAlpha() { SetBlockerAlpha(originalBlockerAlpha); }

    Ref<NorlUILayout> messageLayout;   // "TextAtTop", "TextAtBottom"
    Ref<NorlUIMeshText> bottomMessageText, topMessageText;

protected:
    void OnAwake() override;

private:
    void SetBlockerAlpha(float alpha);
    float originalBlockerAlpha = 1;
};

}   // namespace korvanta
