/*
 * Offers one-purpose methods without arguments, such as NextHair or OpenColorPickerSkinColor, and
 * funnels them into a few private ones that take a part, a channel or an index. What is being
 * edited sits in the widgets and a few plain members, while pdata holds the look as it was loaded
 * or last copied back. CopyFromUIToPlayerData therefore has to run before pdata is stored.
 */
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/canvas/button.h"
#include "engine/canvas/image.h"
#include "engine/canvas/input_field.h"
#include "engine/canvas/label.h"
#include "game/core/singleton.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/players/player_catalog_records.h"

namespace korvanta {

// Names are enough here, since the header uses these types only in member pointers; the full
// definitions are needed where the parts are worn.
class PlayerPartChoice;
class PlayerPartsFactory;

// Makers change a look of the catalog here, and see it on a player.
class PlayerEditor final : public SceneSingleton<PlayerEditor> {
public:
    // The order is part of the contract: the value of a channel is its row in kTints, so a new
    // channel needs a row at the same place.
    enum class Channel { Hair, Beard, Eyebrows, Eyes, Skin, Shirt1, Shirt2, Shorts, Socks, Shoes, Attach, Gloves };

    static void Describe(Fields<PlayerEditor>& f);
    void OnStart() override;
    void OnFrame() override;

    void Show();
    void Hide() { Owner().SetActive(false); }

    // The look
    void SetPlayerData(std::shared_ptr<PlayerAppearance> newData);
    void CopyFromPlayerDataToUI();
    void CopyFromUIToPlayerData();
    void ApplyChangesToPlayer();
    void ClearUI();
    void RandomAppearance();

    // Its parts
    void NextHair();
    void PrevHair();
    void NextBeard();
    void PrevBeard();
    void NextAttach();
    void PrevAttach();
    void NextEyeBrows();
    void PrevEyeBrows();
    void SetPattern(int patternIdx);
    // Redoes the shirt with the pattern already chosen, for when a colour or the player's number
    // has changed.
    void SetBadge() { SetPattern(shirtPattern); }
    void ChangePlayerGoalKeeper();
    void EnableTeeth();
    void DisableTeeth();

    void OpenColorPickerHairColor() { OpenColorPicker(Channel::Hair); }
    void OpenColorPickerBeardColor() { OpenColorPicker(Channel::Beard); }
    void OpenColorPickerEyebrowsColor() { OpenColorPicker(Channel::Eyebrows); }
    void OpenColorPickerEyesColor() { OpenColorPicker(Channel::Eyes); }
    void OpenColorPickerSkinColor() { OpenColorPicker(Channel::Skin); }
    void OpenColorPickerShirtColor1() { OpenColorPicker(Channel::Shirt1); }
    void OpenColorPickerShirtColor2() { OpenColorPicker(Channel::Shirt2); }
    void OpenColorPickerShortsColor() { OpenColorPicker(Channel::Shorts); }
    void OpenColorPickerSocksColor() { OpenColorPicker(Channel::Socks); }
    void OpenColorPickerShoesColor() { OpenColorPicker(Channel::Shoes); }
    void OpenColorPickerAttachColor() { OpenColorPicker(Channel::Attach); }
    void OpenColorPickerGlovesColor() { OpenColorPicker(Channel::Gloves); }

    // The catalog
    void ReloadPlayer();
    void SavePlayer();
    void SetPlayerList(std::vector<PlayerDefShort> list);
    // Neither neighbour checks the range; ShowPlayerAt holds the index within the list.
    void ShowNextPlayer() { ShowPlayerAt(currentPlayerIdx + 1); }
    void ShowPrevPlayer() { ShowPlayerAt(currentPlayerIdx - 1); }
    void OpenPlayerListPopup();
    void ShowPlayerList();
    void BackToEditorMenu();

private:
    struct Part;
    struct Number;
    struct Tint;
    static const Part kHair, kBeard, kAttach, kEyebrows;
    // Declared without a size, so range loops over it work only after its definition.
    static const Number kNumbers[];
    static const Tint kTints[];

    void Step(const Part& part, void (PlayerPartChoice::*step)());
    void Wear(const Part& part);   // as its number says
    void Paint(Channel channel);
    void ShowBody();

    Image& Swatch(Channel channel) const;
    void OpenColorPicker(Channel channel);
    template <class Popup> void OpenPalette(Channel channel, int PlayerEditor::*index);
    template <class Popup> void ResetPalette(Channel channel, int PlayerEditor::*index);

    PlayerAppearance& Data();   // the one that is edited, made when there is none
    void ShowPlayerAt(int index);

    Ref<InputField> playerId, playerNumber, hairNum, beardNum, eyeBrowsNum, attachNum;
    Ref<Image> hairColor, beardColor, skinColor, shirtColor1, shirtColor2, shoesColor, eyesColor, eyebrowsColor, shortsColor, socksColor,
        glovesColor, attachColor;
    std::vector<Ref<Button>> patternShirts;
    Ref<Image> patternSelector;
    Ref<Label> playerGoalkeeperChange;
    std::shared_ptr<Texture> playerNumbersTex;

    // Like the two flags below, this has no field that stores it: the member is the screen's value
    // until it is copied to pdata.
    int shirtPattern = 0;
    // Places in the popups' palettes, not colours. Loading a look sets the swatches but leaves
    // these as they were.
    int skinColorIndex = 0, hairColorIndex = 0, beardColorIndex = 0, eyebrowsColorIndex = 0, eyeColorIndex = 0;
    // Null at first and again after ClearUI; go through Data() unless it is known to be set.
    std::shared_ptr<PlayerAppearance> pdata;
    int currentPlayerIdx = 0;
    std::vector<PlayerDefShort> playerList;
    bool isGoalKeeper = false, hasTeeth = false;

    // Pointer position and figure angle at the moment of the press, from which OnFrame works out
    // each turn.
    float mouseStartX = 0, startRotYAngle = 0;
    Ref<Object> playerGO;
};

}   // namespace korvanta
