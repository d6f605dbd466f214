/*
 * Runs the menu for the club's name, crest, ball and kit. InitCommon fills it from the profile and
 * shows the render textures of the player's and the ball's stages, and the player is dressed on
 * the second frame after that. A typed name is saved as soon as editing ends, and the running
 * lesson is told of it. The close button remakes the pictures with shirts in them, while hiding
 * puts both stages away and saves.
 */
#include "game/identity/editors/editor_screen.h"

#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/app/game_app_manager.h"
#include "game/app/tutorials/menu_lessons.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/players/player_parts_factory.h"
#include "game/identity/players/player_ui_camera.h"
#include "game/identity/players/ui_training_cameras.h"
#include "game/squad/balls/ball_ui_camera.h"
#include "game/squad/cards/team_data.h"

namespace korvanta {

void EditorScreen::Describe(Fields<EditorScreen>& f) {
    using E = EditorScreen;
    f("nameField", &E::nameField).Required();
    f("closeButton", &E::closeButton).Required();
    // The one field here that is not required: with no buttons in the list, ToggleAllButtons
    // changes just the close button.
    f("changeButtons", &E::changeButtons);
    f("teamNameArea", &E::teamNameArea).Required(), f("editEmblemArea", &E::editEmblemArea).Required();
    f("editBallArea", &E::editBallArea).Required(), f("editKitArea", &E::editKitArea).Required();
    f("figure", &E::figure).Required(), f("ball", &E::ball).Required();
    f("kit", &E::kit).Required();
}

void EditorScreen::InitCommon() {
    closeButton->SetListener({this, &EditorScreen::OnCloseButtonClick});
    // Counts anew at each opening, so that OnFrame dresses the player again.
    frameCounter = 0;
    TellLesson<TutorialEditTeam>(TutorialEditTeam::Step::WAITING_KIT_EDITOR);
    nameField->SetQuietly(Profile().teamName);
    nameField->onEndEdit.Add(this, &EditorScreen::OnInputEndEdit);
    Listen<EvnPlayerEmblemChanged, &EditorScreen::Dress>(*this);   // a new crest is drawn while this screen comes back
    auto& stage = *PlayerUICamera::Instance();
    stage.ShowCachedPlayer(CreationMode::FOR_UI);
    figure->SetTexture(stage.GetUIRenderTexture());
    BallUICamera::Instance()->ShowSelectedBall();
    ball->SetTexture(BallUICamera::Instance()->GetUIRenderTexture());
    const auto team = Squad().GetTeamData();
    // Patterns count from 0 and their sprites from 1: pattern 0 shows ShirtPattern1.
    kit->SetSprite(Resources::Load<Sprite>(Format("Sprites/Editors/ShirtPattern{0}", team->shirtPattern + 1)));
}

void EditorScreen::OnFrame() {
    // The first frame takes the counter to 1, the second to 2 and dresses the player; after that
    // the left test fails and the counter stands still.
    if (frameCounter < 2 && ++frameCounter == 2) Dress();
}

void EditorScreen::Dress() {
    const auto team = Squad().GetTeamData();
    // The number is that of the player whom the camera has cached, so the shirt is made for the
    // one who is seen.
    PlayerPartsFactory::Instance()->ApplyFullShirtTexture(*team, false, std::to_string(PlayerUICamera::Instance()->CachedPlayerNumber()));
}

void EditorScreen::OnInputEndEdit(const std::string& value) {
    auto& name = Profile().teamName;
    // Blanks alone count as no name, but any other value is kept as typed: " Reds " keeps its
    // spaces.
    const std::string seen = Trim(value).empty() ? "" : value;   // a club without a name gets one wherever it is shown
    if (RunningLesson<TutorialEditTeam>() && seen.empty()) {     // but the coach has asked for one
        nameField->SetQuietly(name);
        // Leaves before the name is changed or the lesson is told, so the old name is back in the
        // field, marked, and the lesson goes on waiting.
        return SelectInputField();
    }
    name = seen;
    UserDataManager::Instance().Save();   // the lesson that asks for it comes but once
    TellLesson<TutorialEditTeam>(TutorialEditTeam::Step::WAITING_NAME_CHANGE);
}

void EditorScreen::SelectInputField() {
    nameField->staysMarked = true;
    nameField->Focus();
}

void EditorScreen::ToggleAllButtons(bool value) {
    closeButton->SetInteractable(value);
    for (const auto& button : changeButtons) button->SetInteractable(value);
}

// --- the end ---

bool EditorScreen::OnBackKey() {
    closeButton->Click();   // so that shirts and portraits are made anew
    return true;
}

void EditorScreen::OnAboutToBeHidden() {
    PlayerUICamera::Instance()->Hide();
    BallUICamera::Instance()->Hide();
    UserDataManager::Instance().Save();
}

// Just the pictures are refreshed here; saving and putting the stages away is left to
// OnAboutToBeHidden.
void EditorScreen::OnCloseButtonClick() {
    PlayerUICamera::Instance()->UpdateShirtPlayersTexture();
    UITrainingCameras::Instance()->UpdateShirtPlayersTexture();
    GameAppManager::Instance()->RefreshPlayerShirtPortraits();
}

}   // namespace korvanta
