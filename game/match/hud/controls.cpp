/*
 * Puts the human's means of steering on the screen and passes presses on to the match.
 * VirtualButtons looks up every frame what the side has to do and redraws its buttons when that
 * changes; GamepadUI follows the thumb or plays a demonstration. AutoPlayUI hands Team1 to the
 * computer and back, and both others ask its IsOn, so it has to tell them when control changes.
 * SwitchInputTypeButton stores the preferred way to steer in the profile and turns the buttons on
 * or off to match.
 */
#include "game/match/hud/controls.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "engine/base/text.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/look.h"
#include "engine/graph/blackboard.h"
#include "engine/input/input.h"
#include "engine/scene/value_types.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/match/flow/match_manager.h"
#include "game/match/hud/input_manager.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

namespace {

// Of the user's profile; a match may also be played without one.
InputType PreferredInput() {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    return profile ? profile->preferredInputType : InputType::VirtualButtons;
}

// A rectangle that is switched off, or has no canvas above it, counts as not hit. The point is
// brought into the rectangle's own space before the test.
bool IsOver(Vec2 pixels, const Rect& shown) {
    const Canvas* canvas = shown.Owner().IsActive() ? Canvas::Above(shown.Owner()) : nullptr;
    return canvas && shown.Local().Contains(canvas->ScreenToLocal(pixels, shown));
}

void Caption(const Ref<NorlUIMeshText>& label, const std::string& text) {
    if (label) label->SetTags({text});
}

}   // namespace

void HoldButton::Describe(Fields<HoldButton>& f) { f("onPress", &HoldButton::onPress), f("onRelease", &HoldButton::onRelease); }

// --- buttons ---

void VirtualButtons::Describe(Fields<VirtualButtons>& f) {
    using V = VirtualButtons;
    f("buttons", &V::buttons).Required();
    f("shootButtonLabel", &V::shootButtonLabel), f("passButtonLabel", &V::passButtonLabel), f("dribbleButtonLabel", &V::dribbleButtonLabel);
    f("shootIcon", &V::shootIcon), f("passIcon", &V::passIcon);
    f("shootButton", &V::shootButton), f("passButton", &V::passButton), f("dribbleButton", &V::dribbleButton);
    f("shootSprite", &V::shootSprite), f("tackleSprite", &V::tackleSprite), f("saveSprite", &V::saveSprite);
    f("passSprite", &V::passSprite);
    f("switchSprite", &V::switchSprite);
    f.Operation("OnButtonPassDown", &V::OnButtonPassDown), f.Operation("OnButtonPassUp", &V::OnButtonPassUp);
    f.Operation("OnButtonShootDown", &V::OnButtonShootDown), f.Operation("OnButtonShootUp", &V::OnButtonShootUp);
    f.Operation("OnButtonDribbleDown", &V::OnButtonDribbleDown);
}

void VirtualButtons::OnStart() {
    if (PreferredInput() == InputType::VirtualButtons) EnableButtons();
    else DisableButtons();
    // OnFrame redraws just on a change of duty, so the first drawing has to be done here.
    duty = Duty::Attack;
    ShowMeaning();
}

// Two independent wishes decide whether the buttons are seen: isWanted belongs to the match,
// buttonsEnabled to the chosen input type. Each setter touches its own flag and leaves the result
// to Refresh, so hiding them for a while does not lose the choice.
void VirtualButtons::Show() {
    isWanted = true;
    Refresh();
}

void VirtualButtons::Hide() {
    isWanted = false;
    Refresh();
}

void VirtualButtons::EnableButtons() {
    buttonsEnabled = true;
    Refresh();
}

void VirtualButtons::DisableButtons() {
    buttonsEnabled = false;
    Refresh();
}

// Auto-play is asked here but not watched: whoever changes it has to call Refresh, as
// AutoPlayUI::ChangeState does.
void VirtualButtons::Refresh() { buttons->Owner().SetActive(isWanted && buttonsEnabled && !AutoPlayUI::IsOn()); }

bool VirtualButtons::IsOverButtonArea(Vec2 pixels) const { return buttons && IsOver(pixels, *buttons); }

void VirtualButtons::OnFrame() {
    const Duty now = FindDuty();
    if (now == duty) return;
    duty = now;
    ShowMeaning();
}

// Nobody holds the ball of a set piece, but somebody takes it.
VirtualButtons::Duty VirtualButtons::FindDuty() {
    const auto isOurs = [](const PlayerLogic* player) { return player && player->GetTeamSide() == TeamSide::Team1; };
    const auto takes = [&] { return isOurs(MatchManager::Instance()->Board().GetRef<PlayerLogic>(SMBlackBoardIds::targetPlayer)); };
    // Who goes to the line stands there a little later.
    const auto throws = [] {
        return MatchManager::Instance()->Board().GetInt(SMBlackBoardIds::teamSideInt) == static_cast<int>(TeamSide::Team1);
    };
    // The set pieces look at the blackboard instead of the ball. A throw-in goes by the side, the
    // others by the target player.
    switch (Ask(&MatchManager::GetMatchStateType)) {
        case MatchStateType::ThrowIn: return throws() ? Duty::ThrowIn : Duty::Defend;
        case MatchStateType::FreeKick: return takes() ? Duty::FreeKick : Duty::Defend;
        case MatchStateType::PrePenalty:
        case MatchStateType::Penalty:
        // If the taker is not ours, or not known, our side keeps goal.
        case MatchStateType::PenaltyGoal: return takes() ? Duty::Shoot : Duty::Save;
        case MatchStateType::KickToTargets: return Duty::Shoot;
        // A loose ball has no owner and so counts as defending.
        default: return isOurs(Ask(&Ball::GetBallPlayerOwner)) ? Duty::Attack : Duty::Defend;
    }
}

// Which buttons are left follows from the duty: all three in attack, shoot and pass when defending
// or at a free kick, pass alone at a throw-in, shoot alone at a penalty, where it reads Save for
// the keeper's side. Captions and sprites are optional, and are set on hidden buttons too, so they
// are right when shown again.
void VirtualButtons::ShowMeaning() {
    const bool defends = duty == Duty::Defend, saves = duty == Duty::Save;
    Caption(shootButtonLabel, Text("HUD", saves ? "Save" : defends ? "Tackle" : "Shoot"));
    Caption(passButtonLabel, Text("HUD", defends ? "Switch" : "Pass"));
    Caption(dribbleButtonLabel, Text("HUD", "Dribble"));
    if (shootIcon) shootIcon->SetSprite(saves ? saveSprite : defends ? tackleSprite : shootSprite);
    if (passIcon) passIcon->SetSprite(defends ? switchSprite : passSprite);
    SetActive(shootButton, duty != Duty::ThrowIn);
    SetActive(passButton, duty != Duty::Shoot && !saves);
    SetActive(dribbleButton, duty == Duty::Attack);
}

// A thumb may leave them when the match has gone already.
void VirtualButtons::OnButtonPassDown() { Tell(&MatchManager::OnActionPassDown); }
void VirtualButtons::OnButtonPassUp() { Tell(&MatchManager::OnActionPassUp); }
void VirtualButtons::OnButtonShootDown() {
    // The caption says Tackle throughout Defend, but a tackle is sent just while play is running;
    // in other match states the press goes out as a shot.
    const bool tackles = duty == Duty::Defend && Ask(&MatchManager::GetMatchStateType) == MatchStateType::Playing;
    Tell(tackles ? &MatchManager::OnTackleDown : &MatchManager::OnActionShootDown);
}
void VirtualButtons::OnButtonShootUp() { Tell(&MatchManager::OnActionShootUp); }
void VirtualButtons::OnButtonDribbleDown() { Tell(&MatchManager::OnDribbleDown); }

// --- the stick ---

void GamepadUI::Describe(Fields<GamepadUI>& f) {
    using G = GamepadUI;
    f("background", &G::background).Required(), f("stick", &G::stick).Required(), f("ring", &G::ring).Required();
    f("hand1", &G::hand1), f("hand2", &G::hand2), f("dots", &G::dots);
    f("noInputArea", &G::noInputArea);
}

// Every change of state goes through here, so that the timer starts anew and the parts shown fit
// the state.
void GamepadUI::Enter(State next) {
    state = next;
    accumTime = 0;
    background->Owner().SetActive(next != State::None);
    SetActive(hand1, next == State::Tap);
    SetActive(hand2, next == State::Move || next == State::Stay);
    SetActive(dots, next == State::Move || next == State::Stay);
    // The dots point upwards when unturned, hence the swapped arguments: a pull straight up gives
    // 0 degrees, one to the right gives -90. deltaPos has to be set before Enter is called.
    if (dots) dots->SetLocalEuler({0, 0, glm::degrees(std::atan2(-deltaPos.x, deltaPos.y))});
}

void GamepadUI::ShowAtScreenPos(Vec2 pos) {
    tapDownPos = mousePos = pos;
    Enter(State::CheckInput);
    // Done at once, so that the stick does not appear for a frame when the touch is over the
    // interface or no longer held.
    FollowThumb();
}

void GamepadUI::StartAnimAt(Vec2 pos, Vec2 newDeltaPos) {
    tapDownPos = mousePos = pos;
    deltaPos = newDeltaPos;
    Enter(State::Tap);
    Place();
}

void GamepadUI::Hide() { Enter(State::None); }

void GamepadUI::OnFrame() {
    if (state == State::None || !MatchManager::IsReady() || AutoPlayUI::IsOn()) return;
    const bool hasDialog = Ask(&TutorialManager::GetState) == TutorialManagerStates::ON_DIALOG;
    // Hide leaves the state at None, where OnFrame does nothing. After a stop in play somebody has
    // to call ShowAtScreenPos or StartAnimAt again.
    if (hasDialog || MatchManager::Instance()->GetMatchStateType() != MatchStateType::Playing) return Hide();
    // A real touch ends the demonstration, at whatever point it is.
    if (state != State::CheckInput && Input::PointerDown()) ShowAtScreenPos(Input::PointerPosition());
    if (state == State::CheckInput) FollowThumb();
    else ShowHow();
}

void GamepadUI::FollowThumb() {
    const InputManager* input = InputManager::IfAny();
    const bool isPulled = input && input->GetPointer().held && !input->IsMouseOverUI() && !(noInputArea && noInputArea->IsMouseOverArea());
    // Just the picture goes; the state stays CheckInput, so the stick comes back with the next
    // pull.
    background->Owner().SetActive(isPulled);
    if (!isPulled) return;
    tapDownPos = input->GetTapDownPos();
    mousePos = input->GetPointer().position;
    Place();
    // The colour follows what the player really does, while ShowHow, with nobody steering, goes by
    // the length of the pull.
    const PlayerLogic* steered = Ask(&TeamManager::GetControlledPlayer);
    if (steered && steered->IsSprinting()) SetColorSprint();
    else SetColorNormal();
}

void GamepadUI::ShowHow() {
    accumTime += Clock::Delta();
    // The drawn thumb travels for one second: after 0.25 it is a quarter of the way along
    // deltaPos.
    if (state == State::Move) mousePos = Lerp(tapDownPos, tapDownPos + deltaPos, std::min(accumTime, 1.0f));
    Place();
    glm::length(mousePos - tapDownPos) * UnitsPerPixel() > GamepadBkgDiv2 ? SetColorSprint() : SetColorNormal();
    // The demonstration takes about two seconds: half a second of touching, one of drawing, half a
    // second of holding. Then CheckInput takes over, and the picture disappears unless a thumb is
    // down.
    if (state == State::Tap && accumTime > 0.5f) Enter(State::Move);
    else if (state == State::Move && accumTime > 1) Enter(State::Stay);
    else if (state == State::Stay && accumTime > 0.5f) Enter(State::CheckInput);
}

void GamepadUI::Place() {
    // Positions are kept in pixels and turned into canvas units here, so MaxDistance means the
    // same on every screen.
    const Vec2 place = tapDownPos * UnitsPerPixel(), pull = mousePos * UnitsPerPixel() - place;
    background->SetAnchoredPosition(place);
    // A thumb is where it is; only the knob shows how far a drawn one pulls.
    const bool isLimited = state == State::CheckInput && glm::length(pull) > MaxDistance;
    // A pull of (300, 400) is 500 long and is drawn as (60, 80). The demonstration is left
    // unlimited, since its hand has to be seen passing the sprint distance, which is greater than
    // MaxDistance.
    stick->SetAnchoredPosition(isLimited ? Normalized(pull) * MaxDistance : pull);
}

void GamepadUI::SetColorNormal() { ring->SetColor(LookColor("paper")); }
void GamepadUI::SetColorSprint() { ring->SetColor(LookColor("good")); }

// --- the computer plays ---

void AutoPlayUI::Describe(Fields<AutoPlayUI>& f) {
    using A = AutoPlayUI;
    f("autoPlayButton", &A::autoPlayButton).Required();
    f("autoText", &A::autoText), f("speedText", &A::speedText);
    f("playButtonImageGO", &A::playButtonImageGO), f("autoPlayLabelGO", &A::autoPlayLabelGO);
    f.Operation("OnPlayButtonDown", &A::OnPlayButtonDown);
}

void AutoPlayUI::OnStart() { Hide(); }

bool AutoPlayUI::IsOn() {
    // As long as there is no team the human counts as playing.
    const Team* ours = Ask(&TeamManager::GetTeam1);
    return ours && ours->GetControlledBy() == TeamControlledBy::CPU;
}

bool AutoPlayUI::IsOverButton(Vec2 pixels) const { return autoPlayButton && IsOver(pixels, *autoPlayButton->Get<Rect>()); }

void AutoPlayUI::Show() {
    SetActive(autoPlayButton, true);
    SetActive(autoPlayLabelGO, IsOn());
}

void AutoPlayUI::Hide() {
    SetActive(autoPlayButton, false);
    SetActive(autoPlayLabelGO, false);
}

// Starts from a known state: the human steers, at normal speed. ChangeState needs both managers
// and the first team to exist; plain Show and Hide do not, which is why OnStart can use Hide.
void AutoPlayUI::ActivateAndShow() {
    ChangeState(AutoPlayStates::OFF);
    Show();
}

void AutoPlayUI::DeactivateAndHide() {
    ChangeState(AutoPlayStates::OFF);
    Hide();
}

// Goes round through OFF, 1, 2, 3: from SPEED_3 the remainder of 4 by 4 is 0, which is OFF.
void AutoPlayUI::OnPlayButtonDown() { ChangeState(static_cast<AutoPlayStates>((static_cast<int>(currentState) + 1) % 4)); }

void AutoPlayUI::ChangeState(AutoPlayStates newState) {
    currentState = newState;
    const bool isOn = newState != AutoPlayStates::OFF;
    // OFF has the value 0, and as a time scale that would bring the match to a standstill.
    const int speed = std::max(1, static_cast<int>(newState));
    TeamManager& teams = *TeamManager::Instance();
    Team& ours = *teams.GetTeam1();
    // Has to be read before SetControlledBy, since IsOn looks at the very setting that changes
    // there.
    const bool wasOn = IsOn();
    ours.SetControlledBy(isOn ? TeamControlledBy::CPU : TeamControlledBy::Human);
    // The human needs somebody to steer when he takes over again, so the player nearest to the
    // ball is handed to him.
    if (!isOn) teams.SetControlledPlayer(PlayerLogicHelper::GetClosestPlayerToBall(ours), ours.HasBall());
    MatchManager::Instance()->SetTimeScale(static_cast<float>(speed));

    SetActive(playButtonImageGO, !isOn);
    SetActive(autoText, !isOn);
    if (speedText) {
        speedText->Owner().SetActive(isOn);
        speedText->SetTags({Format("x{0}", speed)});
    }
    SetActive(autoPlayLabelGO, isOn);
    // Comes after the change of control, because Refresh asks IsOn.
    Tell(&VirtualButtons::Refresh);
    // GamepadUI::OnFrame returns early during auto-play and would leave a visible stick standing.
    // Going from one speed to another needs no second hiding.
    if (isOn && !wasOn) Tell(&GamepadUI::Hide);
}

// --- the choice between them ---

void SwitchInputTypeButton::Describe(Fields<SwitchInputTypeButton>& f) {
    using S = SwitchInputTypeButton;
    f("icon", &S::icon);
    f("handSprite", &S::handSprite), f("buttonsSprite", &S::buttonsSprite), f("gamepadSprite", &S::gamepadSprite);
    f("inputText", &S::inputText);
    f("button", &S::button);
}

void SwitchInputTypeButton::OnStart() {
    // Also brings the buttons, icon and text in line with the stored choice; until then inputType
    // holds just its default.
    SetInputType(PreferredInput());
    if (button) button->onClick.Add({this, &SwitchInputTypeButton::SwitchInput});
}

void SwitchInputTypeButton::SetInputType(InputType it) {
    inputType = it;
    // Without a profile the choice still takes effect, but is kept in this object alone.
    if (const auto profile = UserDataManager::Instance().UserDataInfo()) profile->preferredInputType = it;
    // Swipes and the stick share the else branch: both need the buttons out of the way.
    if (it == InputType::VirtualButtons) Tell(&VirtualButtons::EnableButtons);
    else Tell(&VirtualButtons::DisableButtons);
    if (icon) icon->SetSprite(it == InputType::Swipes ? handSprite : it == InputType::Gamepad ? gamepadSprite : buttonsSprite);
    if (inputText) inputText->SetTags({Text("PauseScreen", EnumName(it), "BAD TEXT")});
}

// Steps through the values 0, 1 and 2 and back to 0; another input type would need a larger
// divisor.
void SwitchInputTypeButton::SwitchInput() { SetInputType(static_cast<InputType>((static_cast<int>(inputType) + 1) % 3)); }

}   // namespace korvanta
