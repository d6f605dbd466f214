#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "game/core/game_event.h"
#include "game/core/singleton.h"
#include "game/ui/popups/dialogs_master_list.h"

namespace korvanta {

struct EvnMasterListReadFinished;

class DialogMsgBoxBase;

// Lets people of the club talk to the player, one dialog at a time: line after line as he taps, with prizes on the way.
class DialogManager final : public SceneSingleton<DialogManager> {
public:
    void OnFrame() override;

    void StartDialog(const std::string& dialogId, float delay = 0,
                     bool fullAlpha = false);                // by its first line; nothing for an unknown one
    void StartUIActionDialog(const std::string& dialogId);   // stays until somebody ends it: the player has something to do
    void ShowNextText();                                     // or the prize of this line, which then leads on
    void OnPrizeScreenClosed() { ShowNextText(); }
    void OnPressed();          // by a tap or a key
    bool WasPressed() const;   // in this frame: whoever else hears that key leaves it at that
    void DropWaiting();        // what has not begun yet is not said at all, and nobody hears of its end
    void HideDialog();         // it goes on unseen until it is ended
    void EndDialog();

    bool HasActiveDialog() const { return currentDialogEntry || currentEntryIndex != -1; }
    bool OpeningDialogWithDelay() const { return openingDialogWithDelay; }
    bool FinishLoading() const { return finishLoading; }   // dialogs may start

protected:
    void Initialize() override;

private:
    void OnMasterListReadFinished(const EvnMasterListReadFinished&);
    void StartDialogNow();
    void LoadAndShowDialogPopup();
    void ClosePopup();

    std::vector<std::shared_ptr<DialogsEntry>> dialogsEntries;
    std::shared_ptr<DialogsEntry> currentDialogEntry;
    Ref<DialogMsgBoxBase> currentMsgBox;
    int currentEntryIndex = -1;
    std::int64_t pressedAt = -1;
    std::string currentDialogId;
    bool rewardShowed = false;
    float delay = 0;
    bool fullBlockerAlpha = false, openingDialogWithDelay = false, finishLoading = false;
    DialogSize lastPopupSize = DialogSize::BIG;
    bool waitActionToEndDialog = false;
};

}   // namespace korvanta
