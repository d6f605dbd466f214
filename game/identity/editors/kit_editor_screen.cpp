/*
 * Edits the club's kit in teamData and shows the result on a figure that PlayerUICamera renders.
 * editingGoalKeeper decides which half of the kit Pattern, ColorOf and PatternButtons hand out, so
 * both tabs share the same handlers. A handler writes through those references, repaints the piece
 * and turns the figure. On pause the state goes to EditorDraft, from which InitCommon can take it
 * up again; SaveChanges copies it to the profile, announces it, saves and goes back.
 * EmblemLocSelector changes the crest's place in the same teamData and reports by callback.
 */
#include "game/identity/editors/kit_editor_screen.h"

#include <algorithm>

#include "engine/base/json.h"
#include "engine/base/text.h"
#include "engine/motion/tween.h"
#include "engine/scene/value_types.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/math_utils.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/editors/editor_draft.h"
#include "game/identity/kits/shirt_pattern_manager.h"
#include "game/identity/players/player_assets_loader.h"
#include "game/identity/players/player_parts_factory.h"
#include "game/identity/players/player_turning.h"
#include "game/identity/players/player_ui_camera.h"
#include "game/identity/texture_util.h"
#include "game/squad/cards/team_data.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

// --- the crest's place ---

static constexpr EmblemAlignment kPlaces[] = {EmblemAlignment::None, EmblemAlignment::Right, EmblemAlignment::Center,
                                              EmblemAlignment::Left};

void EmblemLocSelector::Describe(Fields<EmblemLocSelector>& f) {
    f("buttons", &EmblemLocSelector::buttons);
    f("butSelectors", &EmblemLocSelector::butSelectors);
}

void EmblemLocSelector::OnCreate() {
    // Button i stands for kPlaces[i], so button 2 sets Center. The second bound leaves surplus
    // buttons without a handler instead of reading past the table.
    for (std::size_t i = 0; i < buttons.size() && i < std::size(kPlaces); ++i)
        buttons[i]->onClick.Add(this, [this, i] { SetLocation(kPlaces[i]); });
}

// Needs a real team, since RefreshButtons reads it straight away. The callback is only stored
// here; it runs from SetLocation.
void EmblemLocSelector::SetTeamData(std::shared_ptr<TeamData> newTeamData, Callback<> locUpdate) {
    teamData = std::move(newTeamData);
    cbLocUpdated = std::move(locUpdate);
    RefreshButtons();
}

void EmblemLocSelector::RefreshButtons() {
    for (std::size_t i = 0; i < butSelectors.size() && i < std::size(kPlaces); ++i)
        butSelectors[i]->SetActive(teamData->emblemAlignment == kPlaces[i]);
}

void EmblemLocSelector::SetLocation(EmblemAlignment place) {
    // A click before SetTeamData has no team to change.
    if (!teamData) return;
    teamData->emblemAlignment = place;
    RefreshButtons();
    cbLocUpdated();
}

// --- the screen ---

void KitEditorScreen::Describe(Fields<KitEditorScreen>& f) {
    using K = KitEditorScreen;
    f("playerTab", &K::playerTab).Required(), f("goalkeeperTab", &K::goalkeeperTab).Required();
    f("toolboxLayout", &K::toolboxLayout).Required();
    f("shirtButtonPrefab", &K::shirtButtonPrefab).Required();
    f("playerShirtButtonsParent", &K::playerShirtButtonsParent).Required();
    f("gkShirtButtonsParent", &K::gkShirtButtonsParent).Required();
    f("playerScrollRect", &K::playerScrollRect).Required(), f("gkScrollRect", &K::gkScrollRect).Required();
    f("colorButtons", &K::colorButtons);
    f("locSelector", &K::locSelector).Required();
    f("figure", &K::figure).Required();
    f("lockedHint", &K::lockedHint).Required();
    f.Operation("OnClose", &K::OnClose);
    f.Operation("SwitchColors", &K::SwitchColors);
}

void KitEditorScreen::InitCommon() {
    teamData = Squad().GetTeamData();
    // Taken before locSelector and ShowTab read teamData, so that they show the draft's values.
    const bool isDraft = TakeDraft();
    for (std::size_t i = 0; i < colorButtons.size(); ++i)
        colorButtons[i]->button->SetListener({this, [this, i] { OpenColorPicker(static_cast<Piece>(i)); }});
    // Has to come before ShowTab, which walks these lists to mark the chosen pattern and to look
    // for locked ones.
    LoadShirtPatternButtons();
    locSelector->SetTeamData(teamData, {this, [this] {
                                            UpdatePlayerShirt();
                                            Turn();
                                        }});
    const auto show = [this](bool keeper) {
        // The toggle that goes off is ignored, so a change of tabs is handled by the one that goes
        // on.
        return Callback<bool>(this, [this, keeper](bool isOn) {
            if (isOn) ShowTab(keeper);
        });
    };
    playerTab->onValueChanged.Add(show(false));
    goalkeeperTab->onValueChanged.Add(show(true));
    figure->SetTexture(PlayerUICamera::Instance()->GetUIRenderTexture());
    // ShowTab draws the shirt but neither shorts nor socks, so after a draft each figure is shown
    // in turn and painted. The keeper goes first, so that the screen ends on the field player, as
    // it does without a draft.
    if (isDraft)   // both still wear the saved shorts and socks
        for (const bool keeper : {true, false}) ShowTab(keeper), Paint(SHORTS), Paint(SOCKS);
    else ShowTab(false);
}

// Before the next screen comes, which may show somebody on the same stage.
void KitEditorScreen::OnAboutToBeHidden() {
    StopTween(turn);
    PlayerUICamera::Instance()->Hide();
}

// Once about himself, so that the new kit is seen from all sides.
void KitEditorScreen::Turn() {
    // Quick changes would otherwise leave two tweens setting the same angle.
    StopTween(turn);
    turn = StartTween(*this, 0.4f, Ease::OutCubic, [](float share) {
        // The angle runs from -180 at share 0 through 0 at one half to 180 at share 1, so he ends
        // facing the way he began.
        PlayerUICamera::Instance()->playerInfoRotator->Owner().SetLocalEuler({0, 180 - 360 * (1 - share), 0});
    });
}

void KitEditorScreen::LoadShirtPatternButtons() {
    const auto& patterns = *ShirtPatternManager::Instance();
    const auto& profile = Profile();
    // Names and ownership flags count from 1, patternIndex from 0. For i = 0 the button is called
    // ShirtPattern1, loads Sprites/Editors/ShirtPattern1, asks owned.Has(1) and reports pattern 0.
    const auto fill = [this](Buttons& list, Object& parent, int count, const char* iconName, const BitShiftStorage& owned) {
        for (int i = 0; i < count; ++i) {
            auto& button = *Clone(*shirtButtonPrefab, &parent).Get<KitShirtPatternButton>();
            button.Owner().SetName(Format(iconName, i + 1));
            button.icon->SetSprite(Resources::Load<Sprite>("Sprites/Editors/" + button.Owner().Name()));
            button.SetButtonEnabled(owned.Has(i + 1));
            button.SetSelected(false);
            button.patternIndex = i;
            button.onClickCallback = {this, &KitEditorScreen::OnPatternSelected};
            list.emplace_back(button);
        }
    };
    fill(playerPatternButtons, *playerShirtButtonsParent, patterns.GetMaxPlayerShirtPatternsCount(), "ShirtPattern{0}",
         profile.playerShirtPatterns);
    fill(gkPatternButtons, *gkShirtButtonsParent, patterns.GetMaxGoalkeeperShirtPatternsCount(), "GKShirtPattern{0}",
         profile.gkShirtPatterns);
}

void KitEditorScreen::ShowTab(bool keeper) {
    // Set first, because Pattern, PatternButtons, ColorOf and UpdatePlayerShirt below all depend
    // on it.
    editingGoalKeeper = keeper;
    auto& stage = *PlayerUICamera::Instance();
    keeper ? stage.ShowCachedGK(CreationMode::FOR_UI) : stage.ShowCachedPlayer(CreationMode::FOR_UI);
    toolboxLayout->LoadFromLayout(keeper ? "GOALKEEPER" : "PLAYER");
    for (int i = 0; const auto& button : PatternButtons()) button->SetSelected(i++ == Pattern());
    ShowColors();
    (keeper ? gkScrollRect : playerScrollRect)->SetNormalizedPosition({0, 1});
    // Looks at this tab's patterns alone; with an empty list the hint stays hidden.
    lockedHint->SetActive(std::ranges::any_of(PatternButtons(), [](const auto& button) { return !button->IsButtonEnabled(); }));
    UpdatePlayerShirt();
}

// --- a draft ---

// A kit, but for the crest's place
static constexpr std::int32_t TeamData::*kParts[] = {
    &TeamData::shirtPattern,  &TeamData::shirtColor1, &TeamData::shirtColor2, &TeamData::gkShirtPattern, &TeamData::gkShirtColor1,
    &TeamData::gkShirtColor2, &TeamData::shortColor,  &TeamData::socksColor,  &TeamData::gkShortColor,   &TeamData::gkSocksColor};

// Writes a list of eleven numbers: the crest's place at 0, then kParts[i] at i + 1, so
// shirtPattern is at 1 and gkSocksColor at 10. TakeDraft reads by the same positions, so a change
// in the order of kParts changes the meaning of drafts already kept.
static std::string ToDraft(const TeamData& team) {
    Json draft = Json::List({static_cast<int>(team.emblemAlignment)});
    for (const auto part : kParts) draft.Add(team.*part);
    return draft.ToText();
}

void KitEditorScreen::OnAppPause(bool paused) {
    // Hands over the squad's kit as well as the edited one. Quitting comes here too, through
    // OnAppQuit; coming back from a pause does nothing.
    if (paused) EditorDraft::Keep(EditorDraft::KIT, ToDraft(*Squad().GetTeamData()), ToDraft(*teamData));
}

// Returns false and leaves teamData as it was when the text that was read does not parse.
// InitCommon uses the result to decide whether shorts and socks need painting.
bool KitEditorScreen::TakeDraft() {
    const auto draft = Json::Parse(EditorDraft::Read(EditorDraft::KIT, ToDraft(*teamData)));
    if (!draft) return false;
    teamData->emblemAlignment = static_cast<EmblemAlignment>((*draft)[0].AsInteger());
    for (std::size_t i = 0; i < std::size(kParts); ++i) (*teamData).*kParts[i] = static_cast<std::int32_t>((*draft)[i + 1].AsInteger());
    return true;
}

// --- what is edited ---

std::int32_t& KitEditorScreen::Pattern() const { return editingGoalKeeper ? teamData->gkShirtPattern : teamData->shirtPattern; }

// Gives a reference into teamData, so that callers can assign or swap through it. It is valid for
// the tab shown at the time of the call; the default branch serves SOCKS.
std::int32_t& KitEditorScreen::ColorOf(Piece piece) const {
    TeamData& kit = *teamData;
    switch (piece) {
        case SHIRT1: return editingGoalKeeper ? kit.gkShirtColor1 : kit.shirtColor1;
        case SHIRT2: return editingGoalKeeper ? kit.gkShirtColor2 : kit.shirtColor2;
        case SHORTS: return editingGoalKeeper ? kit.gkShortColor : kit.shortColor;
        default: return editingGoalKeeper ? kit.gkSocksColor : kit.socksColor;
    }
}

void KitEditorScreen::ShowColors() {
    // The position in colorButtons is the Piece, so the buttons must stand in the order of that
    // enum.
    for (std::size_t i = 0; i < colorButtons.size(); ++i)
        colorButtons[i]->image->SetColor(ColorEx::ConvertFromInt(ColorOf(static_cast<Piece>(i))));
}

void KitEditorScreen::OnPatternSelected(int patternIndex) {
    // Written before UpdatePlayerShirt, which takes the pattern from teamData and not from the
    // argument.
    Pattern() = patternIndex;
    for (int i = 0; const auto& button : PatternButtons()) button->SetSelected(i++ == patternIndex);
    UpdatePlayerShirt();
    Turn();
}

void KitEditorScreen::SwitchColors() {
    // Swaps the two shirt colours of the shown tab only. Shorts and socks keep theirs, so the
    // shirt alone is drawn again.
    std::swap(ColorOf(SHIRT1), ColorOf(SHIRT2));
    ShowColors();
    UpdatePlayerShirt();
    Turn();
}

void KitEditorScreen::OpenColorPicker(Piece piece) {
    // In the order of Piece, which is the index.
    static constexpr const char* kIcons[] = {"Sprites/Icons/shirt", "Sprites/Icons/pattern", "Sprites/Editors/shorts",
                                             "Sprites/Editors/socks"};
    ColorSelectorScreen::Open({.current = ColorEx::ConvertFromInt(ColorOf(piece)),
                               .icon = kIcons[piece],
                               .lit = figure,
                               .onClose = {this, [this, piece](std::optional<Color> picked) {
                                               // No colour was picked, so kit and figure stay as
                                               // they are.
                                               if (!picked) return;
                                               // Stored before Paint and ShowColors, since both
                                               // read the colour back through ColorOf.
                                               ColorOf(piece) = ColorEx::ConvertFromColor(*picked);
                                               Paint(piece);
                                               ShowColors();
                                               Turn();
                                           }}});
}

// Shorts and socks are each one texture tinted with one colour. A shirt also depends on its
// pattern, its other colour and the number, so either shirt piece redraws the whole shirt.
void KitEditorScreen::Paint(Piece piece) {
    const Color color = ColorEx::ConvertFromInt(ColorOf(piece));
    auto& rig = *PlayerPartsFactory::Instance();
    const auto& cloth = *PlayerAssetsLoader::Instance();
    if (piece == SHORTS) rig.SetShortsTexture(TextureUtil::ColorizeMultiply(cloth.ShortsTexture, color));
    else if (piece == SOCKS) rig.SetSocksTexture(TextureUtil::ColorizeMultiply(cloth.SocksTexture, color));
    else UpdatePlayerShirt();
}

void KitEditorScreen::UpdatePlayerShirt() {
    const auto& stage = *PlayerUICamera::Instance();
    // The number belongs to the figure on the stage, so ShowTab has to show that figure before it
    // calls this.
    const int number = editingGoalKeeper ? stage.CachedGKNumber() : stage.CachedPlayerNumber();
    PlayerPartsFactory::Instance()->ApplyFullShirtTexture(*teamData, editingGoalKeeper, std::to_string(number));
}

// --- the end ---

bool KitEditorScreen::OnBackKey() {
    // The back key takes the same way out as OnClose, so it saves too.
    OnClose();
    return true;
}

void KitEditorScreen::SaveChanges() {
    auto& user = UserDataManager::Instance();
    // Copied field by field: a new part of the kit has to be added here and in kParts, or it is
    // lost on saving or in a draft.
    UserDataTeamKit& kit = *user.UserDataTeamKit();
    kit.shirtPattern = teamData->shirtPattern, kit.shirtColor1 = teamData->shirtColor1, kit.shirtColor2 = teamData->shirtColor2;
    kit.gkShirtPattern = teamData->gkShirtPattern, kit.gkShirtColor1 = teamData->gkShirtColor1, kit.gkShirtColor2 = teamData->gkShirtColor2;
    kit.shortColor = teamData->shortColor, kit.socksColor = teamData->socksColor;
    kit.gkShortColor = teamData->gkShortColor, kit.gkSocksColor = teamData->gkSocksColor;
    kit.emblemAlignment = teamData->emblemAlignment;
    Post(EvnPlayerShirtChanged::notifier, this);   // those who hear it dress by the profile
    user.Save();
    // Dropped only after the call to Save, so that the draft is still there while the profile is
    // being written.
    EditorDraft::Drop(EditorDraft::KIT);
    NorlUIManager::Instance()->ExecuteTransition({.name = "back"});
}

}   // namespace korvanta
