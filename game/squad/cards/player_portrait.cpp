/*
 * Draws a player card as a portrait and keeps its condition up to date. Init stores the card and
 * fills in face, shirt, rating, level and marks; from then on OnFrame asks the card for its
 * condition at intervals, because injuries, suspensions and stamina change with the clock. The
 * card is shared, so showing it can also change it: a healed injury is forgotten and a level-up is
 * marked as seen. Clicks go to the reserve's handler, the line-up's handler or the character
 * screen, in that order.
 */
#include "game/squad/cards/player_portrait.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/look.h"
#include "engine/scene/resources.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/date_util.h"
#include "game/core/math_utils.h"
#include "game/core/ui_effects.h"
#include "game/data/login/user_data_manager.h"
#include "game/identity/players/players_resources_manager.h"
#include "game/match/players/player_props.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_ui.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/development/character_screen.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

namespace {

// Indexed by the number of the PlayerType, so the order here has to follow that enum.
constexpr std::string_view kTypes[] = {"keeper", "defender", "midfielder", "forward"};

void SetText(const Ref<Label>& label, const std::string& text) {
    if (label) label->SetText(text);
}
void SetSprite(const Ref<Image>& image, const std::string& path) {
    if (image) image->SetSprite(Resources::Load<Sprite>(path));
}
// Unlike the overload that takes a path, this one hides the image when there is no sprite, so no
// earlier picture stays behind.
void SetSprite(const Ref<Image>& image, const std::shared_ptr<Sprite>& sprite) {
    if (!image) return;
    SetActive(image, sprite != nullptr);
    if (sprite) image->SetSprite(sprite);
}

}   // namespace

// A keeper is rated by his goalkeeping alone, anyone else by the best of six skills, not by their
// average: a best skill of 0.734 gives 73, however weak the others are.
int GetRating(const std::shared_ptr<PlayerDataProps>& card) {
    const PlayerProps props(card);
    const float best = card->playerType == PlayerType::Gk
                           ? props.GetGoalKeeperSkillNorm()
                           : std::max({props.GetSpeedN(), props.GetShootForceN(), props.GetShootPrecisionN(), props.GetDribblingSkillN(),
                                       props.GetDefenseSkillN(), props.GetPhysicSkillN()});
    return static_cast<int>(std::lround(best * 100));
}

Color GetColorOnPaper(PlayerQuality quality) { return LookColor(NameOf(quality)) * LookColor("edgeTint"); }

PortraitContent RivalPortrait(const TeamData& team, const std::shared_ptr<PlayerDataProps>& card) {
    PortraitContent content{.card = card, .type = PortraitType::NPC, .teamId = team.ShirtsId()};
    const bool keepsGoal = card->playerType == PlayerType::Gk;
    // The colour is set only for a team in a change kit; otherwise the content keeps its default.
    if (!team.changeKit.empty()) content.shirtColor = ColorEx::ConvertFromInt(keepsGoal ? team.gkShirtColor1 : team.shirtColor1);
    return content;
}

void PlayerPortraitElement::Describe(Fields<PlayerPortraitElement>& f) {
    using P = PlayerPortraitElement;
    // OnCreate uses the button and ShowFace the portraitImage without a test, so a portrait cannot
    // do without them.
    f("button", &P::button).Required();
    f("ground", &P::ground).Required();
    f("portraitImage", &P::portraitImage).Required();
    f("portraitTeamImage", &P::portraitTeamImage);
    f("type", &P::type), f("condition", &P::condition), f("stamina", &P::stamina);
    f("ratingText", &P::ratingText), f("nameText", &P::nameText), f("levelText", &P::levelText);
    f("timeleftText", &P::timeleftText), f("levelUI", &P::levelUI);
    f("captainMark", &P::captainMark), f("selectedImage", &P::selectedImage);
    f("checkImage", &P::checkImage), f("tagNew", &P::tagNew);
    f("size", &P::size);
}

void PlayerPortraitElement::OnCreate() {
    // A portrait may lack these effects; the methods that move it test for them and then do
    // nothing.
    shiverEffect = Owner().Get<ShiverEffect>();
    scaleEffect = Owner().Get<ScaleEffect>();
    translateEffect = Owner().Get<TranslateEffect>();
    button->onClick.Add(this, &PlayerPortraitElement::OnClick);
}

void PlayerPortraitElement::OnEnable() { ToggleShiver(false); }

void PlayerPortraitElement::OnFrame() {
    if (playerData && pace.IsDue()) RefreshPlayerCondition();
}

const std::string& PlayerPortraitElement::PlayerId() const {
    // The method returns a reference, so the empty id has to outlive the call.
    static const std::string nobody;
    return playerData ? playerData->playerId : nobody;
}

// The card must not be null. An element can be filled again for another card, so the state of the
// last one is reset first: with isOutFromSelection still set, RefreshPlayerCondition would return
// at once. The type has to be stored before RefreshLevelUI and the scale before Lift, which read
// them.
void PlayerPortraitElement::Init(const PortraitContent& content) {
    playerData = content.card;
    Owner().SetName(playerData->GetName());   // by which scripts and logs know him
    portraitType = content.type;
    takesClicks = content.takesClicks;
    isOutFromSelection = false;
    canBeReplaced = true;
    ShowFace(content);

    SetSprite(ground, Format("Sprites/Cards/{0}_{1}", size, NameOf(playerData->quality)));
    SetSprite(type, Format("Sprites/Icons/{0}", kTypes[Clamp(static_cast<int>(playerData->playerType), 0, 3)]));
    SetText(ratingText, std::to_string(GetRating(playerData)));
    SetText(nameText, playerData->GetName());
    SetText(levelText, WrittenLevel(*playerData));
    RefreshLevelUI();

    RefreshPlayerCondition();
    SetCaptain(content.isCaptain);
    SetSelected(false);
    SetActive(checkImage, false);
    SetActive(tagNew, content.marksNew && UserDataManager::Instance().IsNewPlayer(PlayerId()));
    scale = content.scale;
    Lift(false);
    if (scaleEffect) scaleEffect->SetScaleModifier(scale);
}

// An empty team id means the user's own shirt. For a team "t7" the keeper's picture is "gk_t7" and
// the others' is "t7"; whatever is not found falls back to "team_default".
std::shared_ptr<Sprite> PortraitShirt(const std::string& teamId, bool keepsGoal) {
    auto& pictures = PlayersResourcesManager::Instance();
    auto& user = UserDataManager::Instance();
    auto shirt = teamId.empty() ? (keepsGoal ? user.portraitGoalKeeperShirt : user.portraitShirt)
                                : pictures.GetPortrait((keepsGoal ? "gk_" : "") + teamId);
    return shirt ? shirt : pictures.GetPortrait("team_default");
}

// A head from the catalog's pictures above the shirt of his team.
void PlayerPortraitElement::ShowFace(const PortraitContent& content) {
    const auto face = PlayersResourcesManager::Instance().GetPortrait(playerData->appearanceId);
    SetActive(portraitImage, face != nullptr);
    if (face) portraitImage->SetTexture(face->texture);
    SetSprite(portraitTeamImage, PortraitShirt(content.teamId, playerData->playerType == PlayerType::Gk));
    if (portraitTeamImage) portraitTeamImage->SetColor(content.shirtColor);
}

void PlayerPortraitElement::RefreshLevelUI() {
    const bool isResult = levelUI && portraitType == PortraitType::INFO && Ask(&NorlUIManager::IsActive, "ResultScreen");
    SetActive(levelUI, isResult);
    // Only here can the level-up run in. Any other portrait of the card uses up the flag below, so
    // that an old level-up does not play later.
    if (isResult) levelUI->SetData(playerData, playerData->xpAdded, false);
    else playerData->ClearJustLeveledUpFlag();
}

// --- condition ---

void PlayerPortraitElement::ShowCondition(const char* sprite, float secondsLeft) {
    SetActive(condition, sprite != nullptr);
    // Stamina gives way to any other condition; RefreshPlayerCondition turns it on again when
    // nothing else applies.
    SetActive(stamina, false);
    SetActive(timeleftText, sprite != nullptr);
    if (!sprite) return;
    SetSprite(condition, Format("Sprites/Cards/{0}", sprite));
    if (timeleftText) timeleftText->SetTags({DateUtil::FormatTimeHMSCountdown(static_cast<std::int32_t>(secondsLeft))});
}

// Shows one condition at a time, the first that applies: injury, suspension, workout, then low
// stamina. A player both injured and suspended shows the injury, and the suspension once he has
// healed.
void PlayerPortraitElement::RefreshPlayerCondition() {
    if (isOutFromSelection) return;
    if (playerData->IsInjured()) return ShowCondition("injured", playerData->GetInjuryRecoveryTimeInSecs());
    if (playerData->IsSuspended()) return ShowCondition("suspended", playerData->GetSuspensionRecoveryTimeInSecs());
    if (playerData->IsWorkingOut()) {
        // In the gym his panel says it better.
        if (!NorlUIManager::Instance()->IsActive("TrainingScreen"))
            ShowCondition("workingOut", playerData->GetWorkingOutRecoveryTimeInSecs());
        // Leaves even when nothing was drawn, so a player in training shows no stamina warning.
        return;
    }
    if (playerData->IsLowOnStamina()) return ShowCondition("tired", playerData->GetStaminaRecoveryTimeInSecs());
    ShowCondition(nullptr, 0);
    if (playerData->IsFullOnStamina() || !stamina) return;
    const float left = playerData->GetStamina();
    // Below 0.25 he counts as tired and has left above, so one charge stands for 0.25 to 0.4; 0.6
    // gives three.
    const int charges = left < 0.4f ? 1 : left < 0.55f ? 2 : left < 0.7f ? 3 : 4;
    SetActive(stamina, true);
    SetSprite(stamina, Format("Sprites/Icons/stamina{0}", charges));
}

void PlayerPortraitElement::SetCaptain(bool captain) {
    isCaptain = captain;
    SetActive(captainMark, captain);
}

void PlayerPortraitElement::SetSelected(bool selected) { SetActive(selectedImage, selected); }

void PlayerPortraitElement::SetOut(bool out) {
    isOutFromSelection = out;
    SetActive(checkImage, out);
    // While he was out the refresh was blocked, so the condition catches up here.
    if (!out) RefreshPlayerCondition();
}

// --- movement ---

void PlayerPortraitElement::ScaleUp() {
    if (canBeReplaced && scaleEffect) scaleEffect->ScaleUp();
}
void PlayerPortraitElement::ScaleDown() {
    if (canBeReplaced && scaleEffect) scaleEffect->ScaleDown();
}
void PlayerPortraitElement::MoveTo(Vec3 position) {
    if (translateEffect) translateEffect->MoveToPosition(position);
}
void PlayerPortraitElement::PutAt(Vec3 position) {
    if (translateEffect) translateEffect->PutAt(position);
}
void PlayerPortraitElement::ToggleShiver(bool on) {
    if (!shiverEffect) return;
    // A portrait that cannot be replaced is stopped even when asked to shiver.
    if (on && canBeReplaced) shiverEffect->StartShiver();
    else shiverEffect->StopShiver();
}
void PlayerPortraitElement::Lift(bool on) {
    // Computed from the stored scale, not the current one, so repeated calls do not add up: 0.8
    // lifts to 0.88 and returns to 0.8.
    Owner().SetLocalScale(Vec3(on ? scale * 1.1f : scale));
    Owner().SetLocalEuler({0, 0, on ? -4.0f : 0});
}

void PlayerPortraitElement::OnClick() {
    if (!takesClicks || !playerData) return;
    if (IsReserve()) return OnReserveClick(*this);
    if (OnLineUpClick) return OnLineUpClick(*this);
    // Reached only without a line-up handler; a rival's card opens nothing.
    if (portraitType != PortraitType::NPC) CharacterScreen::Open(PlayerId());
}

// Writes the level within the quality, not the absolute one, into the localized text.
std::string WrittenLevel(const PlayerDataProps& card) { return Format(Text("CharacterScreen", "Level"), card.GetQualityLevel()); }

}   // namespace korvanta
