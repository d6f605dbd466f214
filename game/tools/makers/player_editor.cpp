/*
 * Edits one player look, which lives in three places: the PlayerAppearance in pdata, the fields
 * and swatches on screen, and the figure dressed through PlayerPartsFactory. A look that is loaded
 * or rolled goes from pdata to the screen and from there onto the figure. Buttons and colour
 * choices change screen and figure only; pdata learns of them when SavePlayer copies the screen
 * back. Tables of member pointers tie widgets to values, so both directions of copying run over
 * the same lists. Server calls show the loading popup and hide it when the reply comes.
 */
#include "game/tools/makers/player_editor.h"

#include <algorithm>

#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/device/clipboard.h"
#include "engine/input/input.h"
#include "engine/scene/value_types.h"
#include "game/core/math_utils.h"
#include "game/data/net/black_norl.h"
#include "game/identity/players/player_assets_loader.h"
#include "game/identity/players/player_parts_factory.h"
#include "game/identity/players/players_resources_manager.h"
#include "game/identity/texture_util.h"
#include "game/tools/makers/color_pickers.h"
#include "game/tools/makers/player_editor_menu.h"
#include "game/tools/makers/player_editor_popup_manager.h"
#include "game/tools/makers/popup_loading.h"
#include "game/tools/makers/popup_player_list.h"

namespace korvanta {

using Look = PlayerAppearance;

// --- what shows which field ---

struct PlayerEditor::Part {
    // A part chosen by number: its choice in the rig, the field that shows the number, and the
    // channel that tints it. Member pointers name a place in a class and not in an object, so
    // these constants need neither an editor nor a factory to exist.
    PlayerPartChoice PlayerPartsFactory::*worn;
    Ref<InputField> PlayerEditor::*number;
    Channel color;
};
const PlayerEditor::Part PlayerEditor::kHair{&PlayerPartsFactory::hair, &PlayerEditor::hairNum, Channel::Hair};
const PlayerEditor::Part PlayerEditor::kBeard{&PlayerPartsFactory::beard, &PlayerEditor::beardNum, Channel::Beard};
const PlayerEditor::Part PlayerEditor::kAttach{&PlayerPartsFactory::attach, &PlayerEditor::attachNum, Channel::Attach};
const PlayerEditor::Part PlayerEditor::kEyebrows{&PlayerPartsFactory::eyebrows, &PlayerEditor::eyeBrowsNum, Channel::Eyebrows};

// Pairs a number field with the integer of the look that it shows.
struct PlayerEditor::Number {
    Ref<InputField> PlayerEditor::*field;
    std::int32_t Look::*value;
};
// Both copy methods and ClearUI walk this table, so a row added here is shown, read back and
// cleared with no further code. On the way back each value passes through NumberIn and ends up
// within 0 to 99.
const PlayerEditor::Number PlayerEditor::kNumbers[] = {
    {&PlayerEditor::hairNum, &Look::hairNum},        {&PlayerEditor::beardNum, &Look::beardNum},
    {&PlayerEditor::playerNumber, &Look::playerNum}, {&PlayerEditor::eyeBrowsNum, &Look::eyebrowsNum},
    {&PlayerEditor::attachNum, &Look::attachNum},
};

// Pairs a swatch with the packed colour of the look. Swatch() uses the channel's value as the row
// number: Channel::Eyes is 3, and row 3, counted from 0, is eyesColor. A row out of place would
// tint one part with the colour of another.
struct PlayerEditor::Tint {
    Ref<Image> PlayerEditor::*swatch;
    std::int32_t Look::*value;
};
// By their channels
const PlayerEditor::Tint PlayerEditor::kTints[] = {
    {&PlayerEditor::hairColor, &Look::hairColor},         {&PlayerEditor::beardColor, &Look::beardColor},
    {&PlayerEditor::eyebrowsColor, &Look::eyebrowsColor}, {&PlayerEditor::eyesColor, &Look::eyeColor},
    {&PlayerEditor::skinColor, &Look::skinColor},         {&PlayerEditor::shirtColor1, &Look::shirtColor1},
    {&PlayerEditor::shirtColor2, &Look::shirtColor2},     {&PlayerEditor::shortsColor, &Look::shortsColor},
    {&PlayerEditor::socksColor, &Look::socksColor},       {&PlayerEditor::shoesColor, &Look::shoesColor},
    {&PlayerEditor::attachColor, &Look::attachColor},     {&PlayerEditor::glovesColor, &Look::glovesColor},
};

void PlayerEditor::Describe(Fields<PlayerEditor>& f) {
    using E = PlayerEditor;
    f("playerId", &E::playerId).Required(), f("playerNumber", &E::playerNumber).Required();
    f("hairColor", &E::hairColor).Required(), f("hairNum", &E::hairNum).Required();
    f("beardColor", &E::beardColor).Required(), f("beardNum", &E::beardNum).Required();
    f("eyeBrowsNum", &E::eyeBrowsNum).Required(), f("skinColor", &E::skinColor).Required();
    f("shirtColor1", &E::shirtColor1).Required(), f("shirtColor2", &E::shirtColor2).Required();
    f("shoesColor", &E::shoesColor).Required(), f("eyesColor", &E::eyesColor).Required();
    f("eyebrowsColor", &E::eyebrowsColor).Required(), f("shortsColor", &E::shortsColor).Required();
    f("socksColor", &E::socksColor).Required(), f("glovesColor", &E::glovesColor).Required();
    f("attachNum", &E::attachNum).Required(), f("attachColor", &E::attachColor).Required();
    // The list of buttons may be empty: SetPattern then hides the selector and still dresses the
    // figure.
    f("patternShirts", &E::patternShirts), f("patternSelector", &E::patternSelector).Required();
    f("playerNumbersTex", &E::playerNumbersTex), f("playerGoalkeeperChange", &E::playerGoalkeeperChange).Required();

    f.Operation("NextHair", &E::NextHair), f.Operation("PrevHair", &E::PrevHair);
    f.Operation("NextBeard", &E::NextBeard), f.Operation("PrevBeard", &E::PrevBeard);
    f.Operation("NextAttach", &E::NextAttach), f.Operation("PrevAttach", &E::PrevAttach);
    f.Operation("NextEyeBrows", &E::NextEyeBrows), f.Operation("PrevEyeBrows", &E::PrevEyeBrows);
    f.Operation("OpenColorPickerHairColor", &E::OpenColorPickerHairColor);
    f.Operation("OpenColorPickerBeardColor", &E::OpenColorPickerBeardColor);
    f.Operation("OpenColorPickerEyebrowsColor", &E::OpenColorPickerEyebrowsColor);
    f.Operation("OpenColorPickerEyesColor", &E::OpenColorPickerEyesColor);
    f.Operation("OpenColorPickerSkinColor", &E::OpenColorPickerSkinColor);
    f.Operation("OpenColorPickerShirtColor1", &E::OpenColorPickerShirtColor1);
    f.Operation("OpenColorPickerShirtColor2", &E::OpenColorPickerShirtColor2);
    f.Operation("OpenColorPickerShortsColor", &E::OpenColorPickerShortsColor);
    f.Operation("OpenColorPickerSocksColor", &E::OpenColorPickerSocksColor);
    f.Operation("OpenColorPickerShoesColor", &E::OpenColorPickerShoesColor);
    f.Operation("OpenColorPickerAttachColor", &E::OpenColorPickerAttachColor);
    f.Operation("OpenColorPickerGlovesColor", &E::OpenColorPickerGlovesColor);
    f.Operation("ChangePlayerGoalKeeper", &E::ChangePlayerGoalKeeper);
    f.Operation("EnableTeeth", &E::EnableTeeth), f.Operation("DisableTeeth", &E::DisableTeeth);
    f.Operation("SetBadge", &E::SetBadge), f.Operation("ApplyChangesToPlayer", &E::ApplyChangesToPlayer);
    f.Operation("ClearUI", &E::ClearUI), f.Operation("RandomAppearance", &E::RandomAppearance);
    f.Operation("ReloadPlayer", &E::ReloadPlayer), f.Operation("SavePlayer", &E::SavePlayer);
    f.Operation("ShowNextPlayer", &E::ShowNextPlayer), f.Operation("ShowPrevPlayer", &E::ShowPrevPlayer);
    f.Operation("OpenPlayerListPopup", &E::OpenPlayerListPopup), f.Operation("ShowPlayerList", &E::ShowPlayerList);
    f.Operation("BackToEditorMenu", &E::BackToEditorMenu);
}

void PlayerEditor::OnStart() {
    // Each listener holds its own copy of i, so the button's place in the list is its pattern: the
    // third button calls SetPattern(2).
    for (int i = 0; i < static_cast<int>(patternShirts.size()); ++i) patternShirts[i]->SetListener({this, [this, i] { SetPattern(i); }});
}

void PlayerEditor::Show() {
    // Hair and beard numbers are taken from what the rig wears now; the other fields keep what
    // they last showed.
    const auto& rig = *PlayerPartsFactory::Instance();
    hairNum->SetQuietly(std::to_string(rig.hair.Current()));
    beardNum->SetQuietly(std::to_string(rig.beard.Current()));
    Owner().SetActive(true);
}

// --- the look ---

void PlayerEditor::SetPlayerData(std::shared_ptr<PlayerAppearance> newData) {
    // The look is shared, not copied: CopyFromUIToPlayerData later writes into this same object.
    // With null, Data() makes a fresh look on the next line's way through.
    pdata = std::move(newData);
    CopyFromPlayerDataToUI();
}

void PlayerEditor::CopyFromPlayerDataToUI() {
    const Look& look = Data();
    playerId->SetQuietly(look.pid);
    for (const Number& number : kNumbers) (this->*number.field)->SetQuietly(std::to_string(look.*number.value));
    for (const Tint& tint : kTints) (this->*tint.swatch)->SetColor(ColorEx::ConvertFromInt(look.*tint.value));
    // These have to be set before ApplyChangesToPlayer, which reads the members and the widgets
    // and never looks into pdata.
    shirtPattern = look.shirtPattern, isGoalKeeper = look.isGoalKeeper, hasTeeth = look.hasTeeth;
    ApplyChangesToPlayer();
}

// What is typed but no number counts as 0, as everywhere.
static int NumberIn(const InputField& field) {
    // The clamp comes before the cast to int. "250" gives 99, "-3" gives 0 and "abc" gives 0, so
    // callers need no check of their own for negative numbers.
    return static_cast<int>(std::clamp<std::int64_t>(ParseInteger(field.GetText()).value_or(0), 0, 99));
}

void PlayerEditor::CopyFromUIToPlayerData() {
    // Writes into the look at hand instead of a new one, so values that no widget shows, such as
    // isFemale, stay as they were loaded.
    Look& look = Data();
    // The placeholder "<new>" stands for a player without an id and is stored as an empty one.
    look.pid = playerId->GetText() == "<new>" ? "" : playerId->GetText();
    for (const Number& number : kNumbers) look.*number.value = NumberIn(*(this->*number.field));
    for (const Tint& tint : kTints) look.*tint.value = ColorEx::ConvertFromColor((this->*tint.swatch)->GetColor());
    look.shirtPattern = shirtPattern, look.isGoalKeeper = isGoalKeeper, look.hasTeeth = hasTeeth;
    if (look.beardNum != 0) look.isFemale = false;   // a match paints no beards on women
}

void PlayerEditor::ApplyChangesToPlayer() {
    // Wear may put a corrected number back into its field, so after this method the number fields
    // of the worn parts tell what the figure really wears. It also paints its own channel, which
    // is why hair, beard, eyebrows and attach have no Paint call here.
    Wear(kHair), Wear(kBeard);
    Paint(Channel::Eyes), Paint(Channel::Skin);
    Wear(kEyebrows);
    for (const Channel channel : {Channel::Shorts, Channel::Socks, Channel::Shoes}) Paint(channel);
    ShowBody();
    hasTeeth ? EnableTeeth() : DisableTeeth();
    Wear(kAttach);
    Paint(Channel::Gloves);
    // The shirt is done once for both of its colours, together with the pattern and the player's
    // number.
    SetBadge();
}

void PlayerEditor::ClearUI() {
    constexpr Color kRed{1, 0, 0, 1}, kBlue{0, 0, 1, 1}, kBlack{0, 0, 0, 1}, kWhite{1, 1, 1, 1};
    pdata = nullptr;   // nobody new inherits what is not shown
    playerId->SetQuietly("");
    for (const Number& number : kNumbers) (this->*number.field)->SetQuietly("0");
    // Must follow the loop, which has just put 0 into this field too.
    playerNumber->SetQuietly("10");
    // For the palette channels the remembered place and the swatch are reset together, so that the
    // popup next opens on the colour that is shown.
    ResetPalette<PopupHairColorPicker>(Channel::Hair, &PlayerEditor::hairColorIndex);
    ResetPalette<PopupHairColorPicker>(Channel::Beard, &PlayerEditor::beardColorIndex);
    ResetPalette<PopupHairColorPicker>(Channel::Eyebrows, &PlayerEditor::eyebrowsColorIndex);
    ResetPalette<PopupEyeColorPicker>(Channel::Eyes, &PlayerEditor::eyeColorIndex);
    ResetPalette<PopupSkinColorPicker>(Channel::Skin, &PlayerEditor::skinColorIndex);
    shirtColor1->SetColor(kRed), shirtColor2->SetColor(kBlue);
    shortsColor->SetColor(kBlue), socksColor->SetColor(kBlue), shoesColor->SetColor(kBlack);
    attachColor->SetColor(kWhite), glovesColor->SetColor(kWhite);
    shirtPattern = 0, isGoalKeeper = hasTeeth = false;
    // Comes last because it dresses the figure from the widgets and members set above.
    ApplyChangesToPlayer();
}

static int RandomColor() {
    Color color;
    // Draws red, green and blue independently; alpha keeps whatever a default Color has.
    for (float* part : {&color.r, &color.g, &color.b}) *part = Random::Range(0.0f, 1.0f);
    return ColorEx::ConvertFromColor(color);
}

// Rolls the new look into pdata and then shows it like a loaded one, so the numbers get the same
// correction in Wear.
void PlayerEditor::RandomAppearance() {
    const auto& rig = *PlayerPartsFactory::Instance();
    // A function and not a value, so hair, beard and eyebrows each get a draw of their own.
    const auto hair = [] { return ColorEx::ConvertFromColor(PopupHairColorPicker::Instance()->GetColorRandom()); };
    Look& look = Data();
    look.pid = "<specify player id>";
    // The copy at the end overwrites the screen from pdata, and pdata may not know of these
    // changes yet. Without this line a press on the goalkeeper button just before would be undone.
    look.isGoalKeeper = isGoalKeeper, look.hasTeeth = hasTeeth, look.attachNum = NumberIn(*attachNum);   // these stay as they are shown
    look.hairNum = Random::Range(0, rig.hair.Amount()), look.hairColor = hair();
    look.beardNum = Random::Range(0, rig.beard.Amount()), look.beardColor = hair();
    look.eyeColor = ColorEx::ConvertFromColor(PopupEyeColorPicker::Instance()->GetColorRandom());
    look.skinColor = ColorEx::ConvertFromColor(PopupSkinColorPicker::Instance()->GetColorRandom());
    look.shirtPattern = Random::Range(0, rig.ShirtsAmount());
    look.shirtColor1 = RandomColor(), look.shirtColor2 = RandomColor();
    look.playerNum = Random::Range(0, 23);
    look.eyebrowsNum = Random::Range(0, rig.eyebrows.Amount()), look.eyebrowsColor = hair();
    look.shortsColor = RandomColor(), look.socksColor = RandomColor(), look.shoesColor = RandomColor();
    CopyFromPlayerDataToUI();
}

PlayerAppearance& PlayerEditor::Data() {
    // After ClearUI there is no look; the first one to ask gets a default one, and later calls
    // return the same object.
    if (!pdata) pdata = std::make_shared<PlayerAppearance>();
    return *pdata;
}

// --- its parts ---

void PlayerEditor::NextHair() { Step(kHair, &PlayerPartChoice::Next); }
void PlayerEditor::PrevHair() { Step(kHair, &PlayerPartChoice::Prev); }
void PlayerEditor::NextBeard() { Step(kBeard, &PlayerPartChoice::Next); }
void PlayerEditor::PrevBeard() { Step(kBeard, &PlayerPartChoice::Prev); }
void PlayerEditor::NextAttach() { Step(kAttach, &PlayerPartChoice::Next); }
void PlayerEditor::PrevAttach() { Step(kAttach, &PlayerPartChoice::Prev); }
void PlayerEditor::NextEyeBrows() { Step(kEyebrows, &PlayerPartChoice::Next); }
void PlayerEditor::PrevEyeBrows() { Step(kEyebrows, &PlayerPartChoice::Prev); }

// Shared by the Next and Prev buttons: the rig's choice moves, and the field follows it.
void PlayerEditor::Step(const Part& part, void (PlayerPartChoice::*step)()) {
    PlayerPartChoice& worn = PlayerPartsFactory::Instance()->*part.worn;
    (worn.*step)();
    (this->*part.number)->SetQuietly(std::to_string(worn.Current()));
    // Wear reads its number from the field, so the new choice has to be written there first;
    // otherwise the old number would be put on again.
    Wear(part);
}

void PlayerEditor::Wear(const Part& part) {
    PlayerPartChoice& worn = PlayerPartsFactory::Instance()->*part.worn;
    // The field decides, not the rig's current choice.
    const int wanted = NumberIn(*(this->*part.number));
    worn.Remove();
    // With 12 pieces to choose from, 11 is worn as it is, while 12 or 40 becomes 0. The next line
    // writes the result back, so the field does not go on showing a number that is not worn.
    worn.CreateNew(wanted < worn.Amount() ? wanted : 0);   // nobody can step on from what does not exist
    (this->*part.number)->SetQuietly(std::to_string(worn.Current()));
    // Has to follow CreateNew, since Paint tints the texture of the piece that is now worn.
    Paint(part.color);
}

void PlayerEditor::Paint(Channel channel) {
    auto& rig = *PlayerPartsFactory::Instance();
    const auto& assets = *PlayerAssetsLoader::Instance();
    // Reads the swatch at the time of the call, so callers set the swatch first and paint
    // afterwards.
    const auto tinted = [&](const std::shared_ptr<Texture>& part) {
        return TextureUtil::ColorizeMultiply(part, Swatch(channel).GetColor());
    };
    switch (channel) {
        case Channel::Hair: return rig.hair.SetTexture(tinted(rig.hair.GetTexture()));
        case Channel::Beard: return rig.beard.SetTexture(tinted(rig.beard.GetTexture()));
        case Channel::Attach: return rig.attach.SetTexture(tinted(rig.attach.GetTexture()));
        case Channel::Eyebrows: return rig.eyebrows.SetTexture(tinted(rig.eyebrows.GetTexture()));
        // From here on the base is the loader's texture, not the one the rig wears, so a second
        // colour is not laid over the first.
        case Channel::Eyes: return rig.SetEyeTexture(tinted(assets.EyeTexture));
        // One skin colour goes onto two textures, so that head and arms match.
        case Channel::Skin: return rig.SetHeadAndArmsTexture(tinted(assets.HeadTexture), tinted(assets.ArmsTexture));
        case Channel::Shorts: return rig.SetShortsTexture(tinted(assets.ShortsTexture));
        case Channel::Socks: return rig.SetSocksTexture(tinted(assets.SocksTexture));
        case Channel::Shoes: return rig.SetShoesTexture(tinted(assets.ShoesTexture));
        case Channel::Gloves: return rig.SetGlovesTexture(tinted(assets.GlovesTexture));
        // Both shirt colours are blended into a single texture, so a change to either one redoes
        // the whole shirt.
        case Channel::Shirt1:
        case Channel::Shirt2: return SetBadge();
    }
}

void PlayerEditor::SetPattern(int patternIdx) {
    auto& rig = *PlayerPartsFactory::Instance();
    shirtPattern = patternIdx;
    // A negative index turns into a huge unsigned one, so the single comparison with the size
    // catches both ends: -1 fails it just as an index past the last button does.
    const auto button = static_cast<std::size_t>(patternIdx);
    patternSelector->Owner().SetActive(button < patternShirts.size());
    if (button < patternShirts.size()) patternSelector->Owner().SetPosition(patternShirts[button]->Owner().Position());
    const auto shirt =
        TextureUtil::ColorizeMultiply(rig.GetShirtTexture(patternIdx, isGoalKeeper), shirtColor1->GetColor(), shirtColor2->GetColor());
    // With no texture there is only a message, and the figure keeps the shirt it had.
    if (!shirt) return PlayerEditorPopupManager::Instance()->Say(Format("There is no shirt pattern {0}", patternIdx));
    // Works from the inside out: the shirt is set, the number is put on the texture that this
    // returns, and the result is applied. "123" in the number field is drawn as 99.
    rig.ApplyTexture(rig.SetShirtNumber(std::to_string(NumberIn(*playerNumber)), playerNumbersTex, rig.SetShirtTexture(patternIdx, shirt)));
}

// Brings label and mesh in line with isGoalKeeper, both after a press on the button and when a
// whole look is applied.
void PlayerEditor::ShowBody() {
    auto& rig = *PlayerPartsFactory::Instance();
    playerGoalkeeperChange->SetText(isGoalKeeper ? "GOALKEEPER" : "PLAYER");
    isGoalKeeper ? rig.SetMeshGoalKeeper() : rig.SetMeshPlayer();
}

void PlayerEditor::ChangePlayerGoalKeeper() {
    isGoalKeeper = !isGoalKeeper;
    ShowBody();
}

void PlayerEditor::EnableTeeth() {
    // This clears hasTeeth, so the flag can only be set after it.
    DisableTeeth();
    hasTeeth = true;
    PlayerPartsFactory::Instance()->EnableTeeth();
}

void PlayerEditor::DisableTeeth() {
    hasTeeth = false;
    PlayerPartsFactory::Instance()->DisableTeeth();
}

// --- colours ---

Image& PlayerEditor::Swatch(Channel channel) const { return *(this->*kTints[static_cast<int>(channel)].swatch); }

template <class Popup> void PlayerEditor::OpenPalette(Channel channel, int PlayerEditor::*index) {
    // The member pointer lets one function serve several channels: the popup opens at the place
    // last chosen for this channel, and a choice updates that place, the swatch and the figure.
    // Popup needs an Instance() whose Show takes a place and a callback with place and colour.
    Popup::Instance()->Show(this->*index, {this, [this, channel, index](int place, Color color) {
                                               this->*index = place;
                                               Swatch(channel).SetColor(color);
                                               Paint(channel);
                                           }});
}

// Leaves the figure unpainted; ClearUI resets several channels this way and applies them all
// together at its end.
template <class Popup> void PlayerEditor::ResetPalette(Channel channel, int PlayerEditor::*index) {
    this->*index = 0;
    Swatch(channel).SetColor(Popup::Instance()->GetColorFromIdx(0));
}

void PlayerEditor::OpenColorPicker(Channel channel) {
    switch (channel) {
        case Channel::Hair: return OpenPalette<PopupHairColorPicker>(channel, &PlayerEditor::hairColorIndex);
        case Channel::Beard: return OpenPalette<PopupHairColorPicker>(channel, &PlayerEditor::beardColorIndex);
        case Channel::Eyebrows: return OpenPalette<PopupHairColorPicker>(channel, &PlayerEditor::eyebrowsColorIndex);
        case Channel::Eyes: return OpenPalette<PopupEyeColorPicker>(channel, &PlayerEditor::eyeColorIndex);
        case Channel::Skin: return OpenPalette<PopupSkinColorPicker>(channel, &PlayerEditor::skinColorIndex);
        // Shirt, shorts, socks, shoes, attach and gloves have no palette, so there is no place to
        // remember: the picker starts from the swatch's own colour.
        default:
            PopupColorPicker::Instance()->Show(Swatch(channel).GetColor(), {this, [this, channel](Color color) {
                                                                                Swatch(channel).SetColor(color);
                                                                                Paint(channel);
                                                                            }});
    }
}

// --- the catalog ---

void PlayerEditor::ReloadPlayer() {
    // Data() also makes sure that there is a look, which the direct use of pdata below depends on.
    Data().pid = playerId->GetText();
    PopupLoading::Instance()->Show();
    BlackNorl::Instance()->GetPlayerData(pdata->pid, {this, [this](bool res, std::shared_ptr<PlayerAppearance> look) {
                                                          PopupLoading::Instance()->Hide();
                                                          // The loaded look takes the place of the edited one,
                                                          // so changes that were not saved are gone.
                                                          if (res) return SetPlayerData(std::move(look));
                                                          PlayerEditorPopupManager::Instance()->Say("No such player");
                                                          // Clears the typed id as well, and the next edit
                                                          // starts from a default look.
                                                          ClearUI();
                                                      }});
}

// As the game's tables take it; other servers may know other ids.
static bool FitsTables(std::string_view id) {
    // Accepts 1 to 11 letters from a to z: "alba" passes, while "", "Alba" and "alba2" do not.
    // Finding no character outside the alphabet is reported as npos.
    return !id.empty() && id.size() <= 11 && id.find_first_not_of("abcdefghijklmnopqrstuvwxyz") == id.npos;
}

// Whoever makes somebody new shall notice that the id is taken.
static std::string NewsOfSaved(const std::string& id) {
    // An id counts as taken when the game's own resources have a portrait for it; the server is
    // not asked.
    const bool isTaken = PlayersResourcesManager::Instance().GetPortrait(id) != nullptr;
    return Format(isTaken ? "Saved as a new look for {0}, who plays already" : "Saved {0}; the row is on the clipboard", id);
}

void PlayerEditor::SavePlayer() {
    ApplyChangesToPlayer();   // nothing is stored that was not seen
    // Follows the line above because applying may correct numbers: a hair number beyond the last
    // piece is by now 0 on screen, and 0 is what gets stored.
    CopyFromUIToPlayerData();
    PopupLoading::Instance()->Show();
    // The id and the clipboard row are built now and kept in the callback, since pdata may hold
    // somebody else, or nobody, when the answer comes. The row is the id, a tab and the look as
    // JSON.
    BlackNorl::Instance()->AddPlayer(
        *pdata, {this, [id = pdata->pid, row = pdata->pid + "\t" + ToJson(*pdata).ToText()](bool res, const std::string&) {
                     PopupLoading::Instance()->Hide();
                     auto& news = *PlayerEditorPopupManager::Instance();
                     if (!res) return news.Say(Format("Not saved: the server has refused \"{0}\"", id));
                     // Such a look is stored on the server all the same, but its row does not go
                     // to the clipboard, which keeps its former content.
                     if (!FitsTables(id)) return news.Say("Saved. The game's ids: up to eleven small letters");
                     Clipboard::SetText(row);   // for art/catalog/players.tsv
                     news.Say(NewsOfSaved(id));
                 }});
}

void PlayerEditor::SetPlayerList(std::vector<PlayerDefShort> list) {
    playerList = std::move(list);
    // An old index could lie beyond the end of a shorter list. Nobody is shown yet: a step forward
    // from here goes to entry 1.
    currentPlayerIdx = 0;
}

void PlayerEditor::ShowPlayerAt(int index) {
    // Must come before the clamp, whose upper bound would be -1 for an empty list, below its lower
    // one.
    if (playerList.empty()) return;
    // There is no wrapping round: with 5 players, asking for 5 gives 4 and asking for -1 gives 0,
    // so a step past either end loads the same player again.
    currentPlayerIdx = std::clamp(index, 0, static_cast<int>(playerList.size()) - 1);
    PopupLoading::Instance()->Show();
    BlackNorl::Instance()->GetPlayerData(playerList[currentPlayerIdx].pid, {this, [this](bool res, std::shared_ptr<PlayerAppearance> look) {
                                                                                PopupLoading::Instance()->Hide();
                                                                                // On failure the look on screen stays, though the
                                                                                // index has moved, so a further step goes on past
                                                                                // that player.
                                                                                if (res) SetPlayerData(std::move(look));
                                                                            }});
}

void PlayerEditor::OpenPlayerListPopup() {
    PopupLoading::Instance()->Show();
    BlackNorl::Instance()->GetPlayerList({this, [this](bool res, const std::vector<PlayerDefShort>& list) {
                                              PopupLoading::Instance()->Hide();
                                              if (!res) return PlayerEditorPopupManager::Instance()->Say("The list did not come");
                                              // Waits for the list, so that after a failure the
                                              // maker is still in the editor and sees the message
                                              // there.
                                              Hide();
                                              PopupPlayerList::Instance()->Show({});
                                              PopupPlayerList::Instance()->LoadPlayerList(list);
                                          }});
}

void PlayerEditor::ShowPlayerList() {
    Hide();
    PlayerEditorMenu::Instance()->OnPlayerListClick();
}

void PlayerEditor::BackToEditorMenu() {
    Hide();
    PlayerEditorMenu::Instance()->Show();
}

// Turns the figure while the pointer is dragged sideways.
void PlayerEditor::OnFrame() {
    const float x = Input::PointerPosition().x;
    if (Input::PointerDown()) {
        mouseStartX = x;
        // Looked up at the first press and then kept; if nothing was found, the next press tries
        // again.
        if (!playerGO) playerGO = FindWithTag("Player");
        if (playerGO) startRotYAngle = playerGO->LocalEuler().y;
    }
    // Counted from the press, not added up per frame, so moving back restores the old angle.
    // Pressed at 400 with the figure at 30 and dragged to 350, it stands at 400 - 350 + 30 = 80.
    // Tilt on the other two axes is set to 0.
    if (Input::PointerHeld() && playerGO) playerGO->SetLocalEuler({0, mouseStartX - x + startRotYAngle, 0});
}

}   // namespace korvanta
