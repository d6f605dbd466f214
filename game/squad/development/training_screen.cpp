/*
 * Moves each treadmill through free, ready, running and done, with Show drawing the state it
 * enters. A chosen player is known only to his slot until StartTraining has taken the price and
 * written him to the profile. Init reads him back from there, both when the screen opens and when
 * a running slot finds his time over. Stopping and finishing early both end in Leave, which frees
 * the slot. The gym view is told of these changes by slot index.
 */
#include "game/squad/development/training_screen.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/canvas/look.h"
#include "engine/canvas/size_watch.h"
#include "engine/scene/value_types.h"
#include "engine/store/settings.h"
#include "game/core/audio_manager.h"
#include "game/core/string_util.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/players/ui_training_cameras.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/workout.h"
#include "game/squad/development/player_selector_popup.h"
#include "game/store/confirm_buy.h"
#include "game/store/not_enough_currency.h"
#include "game/store/wallet.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

namespace {

// Null when there is no gym view, so each use tests it first; the slots work the same without one.
UITrainingCameras* Gym() { return UITrainingCameras::IfAny(); }

}   // namespace

// --- a treadmill ---

void TrainingSlot::Describe(Fields<TrainingSlot>& f) {
    using T = TrainingSlot;
    f("freePart", &T::freePart).Required(), f("readyPart", &T::readyPart).Required();
    f("runningPart", &T::runningPart).Required(), f("donePart", &T::donePart).Required();
    f("portrait", &T::portrait).Required(), f("afterXP", &T::afterXP).Required();
    f("durationText", &T::durationText).Required(), f("gainText", &T::gainText).Required();
    f("priceText", &T::priceText).Required(), f("offerText", &T::offerText).Required();
    f("nameTag", &T::nameTag).Required(), f("pips", &T::pips), f("growth", &T::growth).Required();
    f("timeText", &T::timeText).Required();
    f("instantText", &T::instantText).Required(), f("doneText", &T::doneText).Required();
    f("timeBar", &T::timeBar).Required();
    f.Operation("ChoosePlayer", &T::ChoosePlayer);
    f.Operation("StartTraining", &T::StartTraining);
    f.Operation("AskToFinish", &T::AskToFinish);
    f.Operation("AskToStop", &T::AskToStop);
    f.Operation("Leave", &T::Leave);
}

// Looked up anew by id at each call, so the slot never holds on to a card that the squad has
// dropped. The result may be null.
std::shared_ptr<PlayerDataProps> TrainingSlot::Card() const { return Squad().GetPlayerData(playerId); }

// Sets the slot from the profile alone. A player who was chosen but not started is not in there,
// so calling this on a ready slot forgets him.
void TrainingSlot::Init(int newIndex) {
    index = newIndex;
    const auto slot = static_cast<std::size_t>(index);
    const int totalXP = GetWorkoutXP(index);
    durationText->SetText(StringUtil::IntToHMS(static_cast<std::int64_t>(GameConstants::TrainingSlotTime[slot])));
    gainText->SetText(Format("+{0} XP", ShownNumber(totalXP)));
    priceText->SetText(ShownNumber(totalXP * GameConstants::TrainingCost));
    // The saved id has to be in place before Card() is asked, since the lookup goes by playerId.
    playerId = Profile().workingOutSlots[slot];
    if (const auto card = Card()) return Show(card->IsTrainingTimeFinished() ? State::Done : State::Running);
    playerId.clear();   // he has left the club meanwhile
    Profile().workingOutSlots[slot] = std::string();
    if (Gym()) Gym()->RemovePlayer(index);
    Show(State::Free);
}

void TrainingSlot::Show(State newState) {
    state = newState;
    // This comes before any drawing, so that the portrait, the level bar and the test for the
    // highest level below read the card as the workout leaves it.
    if (state == State::Done) {
        LearnFromWorkout(*Card());
        UserDataManager::Instance().Save();
        if (Gym()) Gym()->Cheer(index);
    }
    freePart->SetActive(state == State::Free);
    readyPart->SetActive(state == State::Ready);
    runningPart->SetActive(state == State::Running);
    donePart->SetActive(state == State::Done);
    portrait->Owner().SetActive(state != State::Free);
    nameTag->SetActive(state != State::Free);
    growth->SetActive(state == State::Ready || state == State::Done);
    // Each state begins with a fresh pace, so nothing left from an earlier countdown decides when
    // the next time is drawn.
    pace = {};
    // A free slot has no card, and everything below dereferences one.
    if (state == State::Free) return;
    const auto card = Card();
    instantText->SetText(Format("{0} <sprite=gem> {1}", Text("TrainingScreen", "Now"), GetWorkoutPrice(*card)));
    doneText->SetText(card->HasReachedMaxLevel() ? Text("TopBarScreen", "HighestLevel") : gainText->GetText());
    portrait->Init({.card = card});
    // Quality counts from 0: with quality 2 the pips 0, 1 and 2 take his colour and the rest stay
    // pale.
    for (int i = 0; i < static_cast<int>(pips.size()); ++i)
        pips[i]->SetColor(i <= static_cast<int>(card->quality) ? GetColorOnPaper(card->quality) : LookColor("paperLine"));
    afterXP->SetData(card);
    if (state != State::Ready) return;
    // Only a forecast for the offer; the card itself is not changed before the run is done.
    const CardLevel after = GetLevelAfterWorkout(*card, index);
    afterXP->SetUpgradeBarXP(after.absLevel, after.absXP);
    // Shortly before his last level a shorter run will do.
    offerText->SetText(Format("{0}\n+{1} XP\n<sprite=coin> {2}", durationText->GetText(), ShownNumber(GetWorkoutGain(*card, index)),
                              priceText->GetText()));
    // If the run brings XP but no new level, the plain level stays. Otherwise the tag shows both
    // levels as counted within his quality, such as "3 › 5".
    if (after.absLevel == card->absLevel) return;
    const int level = PlayerDataProps::GetQualityLevel(card->quality, after.absLevel);
    afterXP->levelText->SetTags({Format("{0} › {1}", card->GetQualityLevel(), level)});
}

void TrainingSlot::OnFrame() {
    if (state != State::Running || !pace.IsDue()) return;
    const auto card = Card();
    // Init sorts out both cases: a card that is gone frees the slot, a finished one leads to Done.
    // The return matters, as the lines below need a card that is still running.
    if (!card || card->IsTrainingTimeFinished()) return Init(index);
    const float left = card->GetWorkingOutRecoveryTimeInSecs();
    timeText->SetText(StringUtil::IntToHMS(static_cast<std::int64_t>(left)));
    // The bar fills as time passes: with 3600 seconds in all and 900 left it stands at 0.75. The
    // lower bound of 1 keeps a slot time of 0 from dividing by zero.
    timeBar->SetValue(1 - left / std::max(1.0f, GameConstants::TrainingSlotTime[index]));
}

void TrainingSlot::ChoosePlayer() {
    auto* popup = NorlUIMsgBoxManager::Instance()->ShowPopup(
        {.name = PlayerSelectorPopup::POPUP_NAME, .text = Text("TrainingScreen", "CanLearn"), .onClose = {this, &TrainingSlot::OnChosen}});
    // The filter asks the slots on the screen, not the profile, so somebody who waits on another
    // treadmill without having started cannot be chosen twice.
    if (auto* selector = dynamic_cast<PlayerSelectorPopup*>(popup))
        selector->Populate(
            [](const PlayerDataProps& card) { return !card.HasReachedMaxLevel() && !TrainingScreen::IsPlayerOnSlot(card.playerId); },
            Squad().captainId);
}

// Nothing is paid or saved here. He only takes his place, and any answer but Yes leaves the slot
// as it was.
void TrainingSlot::OnChosen(NorlUIMsgBox* popup, MsgBoxResult result) {
    const auto* selector = dynamic_cast<PlayerSelectorPopup*>(popup);
    if (!selector || result != MsgBoxResult::Yes) return;
    playerId = selector->PlayerSelectedId();
    if (Gym()) Gym()->AddPlayer(index, playerId);
    Show(State::Ready);
}

// The price is taken first, and if that fails the slot stays ready with its player on it. The card
// and the profile slot are then both written before the one Save, so a saved run has its time as
// well as its player.
void TrainingSlot::StartTraining() {
    // The same product as in priceText: 300 XP at a cost of 2 make 600.
    const int price = GetWorkoutXP(index) * GameConstants::TrainingCost;
    if (!Pay(Profile(), {.skullies = price})) return NotEnoughCurrency::ShowForSkullies(price);
    const auto slot = static_cast<std::size_t>(index);
    Card()->SetWorkingOut(static_cast<int>(GameConstants::TrainingSlotTime[slot]));
    Profile().workingOutSlots[slot] = playerId;
    UserDataManager::Instance().Save();
    if (Gym()) Gym()->StartRuning(index);
    Show(State::Running);
}

void TrainingSlot::AskToFinish() {
    if (Card()->HasReachedMaxLevel()) return Leave();   // there is nothing left to buy
    AskToBuy({.title = Text("TrainingScreen", "ConfirmInstantTitle"),
              .text = Text("TrainingScreen", "ConfirmInstantMessage"),
              .gems = GetWorkoutPrice(index)},
             {this, &TrainingSlot::Finish});
}

// Whose time ran out while the player thought about it costs nothing.
void TrainingSlot::Finish() {
    if (state == State::Running && !Pay(Profile(), {.gems = GetWorkoutPrice(index)})) return;
    EndWorkout(*Card());
    Leave();
}

void TrainingSlot::AskToStop() {
    NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "ConfirmLossPopup",
                                                .title = Text("TrainingScreen", "ConfirmCancelTitle"),
                                                .text = Text("TrainingScreen", "ConfirmCancelMessage"),
                                                .onClose = {this, [this](NorlUIMsgBox*, MsgBoxResult result) {
                                                                // The run goes on behind the popup; only Yes ends
                                                                // it.
                                                                if (result == MsgBoxResult::Yes) Leave();
                                                            }}});
}

void TrainingSlot::Leave() {
    // The card must be released before playerId is cleared, because Card() would find nobody
    // afterwards.
    if (const auto card = Card()) LeaveGym(*card);
    playerId.clear();
    UserDataManager::Instance().Save();
    if (Gym()) Gym()->RemovePlayer(index);
    PlaySound(SndId::UpgradePlayerRemove);
    Show(State::Free);
}

// --- the gym ---

void TrainingScreen::Describe(Fields<TrainingScreen>& f) { f("slots", &TrainingScreen::slots); }

void TrainingScreen::InitCommon() {
    // The place in the list becomes the slot's index, which picks its time, its XP, its entry in
    // the profile and its place in the gym. Changing the order in the scene therefore changes what
    // each treadmill offers.
    for (std::size_t i = 0; i < slots.size(); ++i) slots[i]->Init(static_cast<int>(i));
    if (Gym()) {
        Gym()->ShowAll();
        // The view is fitted to the size of the first slot, so the list must not be empty when
        // there is a gym.
        SizeWatch::Follow(*slots.front()->Owner().Get<Rect>(), {Gym(), &UITrainingCameras::FitView});
    }
    // The mark is set before the dialog starts, so a dialog that is broken off does not come again
    // on the next visit.
    if (Settings::GetInt("TrainingFirstVisit") != 0) return;
    Settings::SetInt("TrainingFirstVisit", 1);
    DialogManager::Instance()->StartDialog("Training_1_1");
}

void TrainingScreen::OnDisable() {
    if (Gym()) Gym()->HideAll();
}

// Answers only for the screen that is open. Without it the result is false even for somebody whose
// run is saved, so this is no general test for who is training. An empty id matches any free slot.
bool TrainingScreen::IsPlayerOnSlot(const std::string& playerId) {
    const auto* screen = NorlUIManager::Instance()->GetActiveGUIComponent<TrainingScreen>(GUIName);
    return screen && std::ranges::any_of(screen->slots, [&playerId](const auto& slot) { return slot->PlayerId() == playerId; });
}

}   // namespace korvanta
