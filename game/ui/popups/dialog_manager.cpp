#include "game/ui/popups/dialog_manager.h"

#include "engine/base/clock.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/core/events/club_events.h"
#include "game/core/events/tutorial_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_msg_box.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"

namespace korvanta {

void DialogManager::Initialize() { Listen<&DialogManager::OnMasterListReadFinished>(*this); }

void DialogManager::OnMasterListReadFinished(const EvnMasterListReadFinished&) {
    dialogsEntries = DialogsMasterList::Instance().Entries();
    finishLoading = true;
}

void DialogManager::StartDialog(const std::string& dialogId, float newDelay, bool fullAlpha) {
    if (currentMsgBox) {
        Log::Warning("DialogManager. Tried to start dialog {0} but dialog {1} is still active", dialogId, currentDialogId);
        EndDialog();
    }
    waitActionToEndDialog = openingDialogWithDelay = false;
    delay = 0;
    currentEntryIndex = -1;
    currentDialogEntry = DialogsMasterList::Instance().GetEntryById(dialogId);
    currentDialogId = currentDialogEntry ? dialogId : "";
    if (!currentDialogEntry) {
        Log::Error("DialogManager. There is no dialog {0}", dialogId);
        return;
    }
    fullBlockerAlpha = fullAlpha;
    if (newDelay > 0) openingDialogWithDelay = true, delay = newDelay;
    else StartDialogNow();
}

void DialogManager::OnFrame() {
    if (delay <= 0) return;
    delay -= Clock::UnscaledDelta();   // also while the match is paused
    if (delay > 0) return;
    openingDialogWithDelay = false;
    StartDialogNow();
}

void DialogManager::StartDialogNow() {
    const auto entry = currentDialogEntry;
    Post(EvnDialogStarted{.dialogId = currentDialogId}, this);
    if (currentDialogEntry != entry) return;   // a listener has begun another one
    rewardShowed = false;
    const auto place = std::ranges::find(dialogsEntries, entry);
    currentEntryIndex = place == dialogsEntries.end() ? -1 : static_cast<int>(place - dialogsEntries.begin());
    LoadAndShowDialogPopup();
    if (currentMsgBox) currentMsgBox->SetDialogText(*entry);
}

// What it has lit must stay so.
static bool IsDimmedByALesson() { return Ask(&TutorialManager::GetState) == TutorialManagerStates::RUNNING_ON_UI; }

void DialogManager::LoadAndShowDialogPopup() {
    lastPopupSize = currentDialogEntry->size;
    auto* popups = NorlUIMsgBoxManager::Instance();
    const char* name = lastPopupSize == DialogSize::SMALL ? "DialogPopupSimple" : "DialogPopup";
    if (popups && popups->IsShowing(name)) NorlUIManager::Instance()->DeactivateGUI(name);   // still on its way out
    NorlUIMsgBox* popup = popups ? popups->ShowPopup({.name = name, .deactivateBackGUIs = false}) : nullptr;
    currentMsgBox = dynamic_cast<DialogMsgBoxBase*>(popup);
    if (auto* big = dynamic_cast<DialogMsgBoxWithCharacter*>(popup))
        fullBlockerAlpha ? big->SetFullBlockerAlpha() : IsDimmedByALesson() ? big->SetNoBlockerAlpha() : big->ResetBlockerAlpha();
}

void DialogManager::ClosePopup() {
    const auto closing = std::exchange(currentMsgBox, nullptr);
    if (!closing) return;
    // Another popup may lie above it, which stays.
    if (NorlUIMsgBoxManager::Instance()->CurrentPopup() == closing.Get()) closing->Close(MsgBoxResult::No);
    else NorlUIManager::Instance()->DeactivateGUI(closing->Owner().Name());
}

void DialogManager::ShowNextText() {
    if (!currentDialogEntry || currentEntryIndex < 0 || currentEntryIndex >= static_cast<int>(dialogsEntries.size())) return;
    if (currentMsgBox && currentMsgBox->Reword()) return;
    const auto line = currentDialogEntry;
    if (!rewardShowed && line->rewardType != PrizeItemType::NONE) {
        rewardShowed = true;                              // first: the prize screen may close at once and lead on
        if (UserDataManager::Instance().UserDataInfo())   // nobody plays where dialogs are only looked at
            RewardsDataManager::Instance().AddReward(line->rewardType, line->count, RewardType::DIALOG_REWARD);
        RewardsViewManager::Instance().ShowPrizeScreen(RewardType::DIALOG_REWARD, line->rewardType, "", line->count, 0);
        return;
    }
    if (waitActionToEndDialog) return;
    rewardShowed = false;
    if (line->endDialog || currentEntryIndex + 1 == static_cast<int>(dialogsEntries.size())) return EndDialog();

    currentDialogEntry = dialogsEntries[++currentEntryIndex];
    const auto next = currentDialogEntry;
    currentDialogId = next->Id;
    Post(EvnNewDialogText{.dialogId = currentDialogId}, this);
    if (currentDialogEntry != next) return;
    if (next->size != lastPopupSize) {
        ClosePopup();
        LoadAndShowDialogPopup();
    }
    if (currentMsgBox) currentMsgBox->SetDialogText(*next);
}

void DialogManager::OnPressed() { pressedAt = Clock::Frame(); }
bool DialogManager::WasPressed() const { return pressedAt == Clock::Frame(); }

void DialogManager::DropWaiting() {
    if (!std::exchange(openingDialogWithDelay, false)) return;
    currentDialogEntry = nullptr;
    currentDialogId = "";
    delay = 0;
}

void DialogManager::HideDialog() { ClosePopup(); }

void DialogManager::EndDialog() {
    ClosePopup();
    currentDialogEntry = nullptr;
    currentEntryIndex = -1;
    delay = 0;
    openingDialogWithDelay = false;
    if (currentDialogId.empty()) return;
    const std::string id = std::exchange(currentDialogId, "");
    Post(EvnDialogEnded{.dialogId = std::string(id.begin(), std::ranges::find(id, '_'))}, this);
}

void DialogManager::StartUIActionDialog(const std::string& dialogId) {
    StartDialog(dialogId);
    if (!currentDialogEntry) return;
    waitActionToEndDialog = true;
    if (currentMsgBox) currentMsgBox->SetTakesTaps(false);
}

}   // namespace korvanta
