#pragma once
#include <array>
#include <memory>
#include <vector>

#include "engine/canvas/scroll_view.h"
#include "engine/canvas/toggle.h"
#include "engine/scene/template.h"
#include "game/identity/editors/color_selector_screen.h"
#include "game/identity/editors/part_button.h"
#include "game/identity/vocabulary.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

class PlayerUICamera;
class TeamData;

// Where the crest sits on the shirt: one button for each place.
class EmblemLocSelector final : public Component {
public:
    static void Describe(Fields<EmblemLocSelector>& f);
    void OnCreate() override;
    void SetTeamData(std::shared_ptr<TeamData> newTeamData, Callback<> locUpdate);
    void SetLocation(EmblemAlignment place);

private:
    void RefreshButtons();

    std::vector<Ref<Button>> buttons;        // none, right, centre, left
    std::vector<Ref<Object>> butSelectors;   // their frames
    std::shared_ptr<TeamData> teamData;
    Callback<> cbLocUpdated;
};

// The club's kit, for field players and for keepers, worn by one of them at once. Leaving it saves it.
class KitEditorScreen final : public NorlUIScreen, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "KitEditor";
    static void Describe(Fields<KitEditorScreen>& f);
    void OnAppPause(bool paused) override;
    void OnAppQuit() override { OnAppPause(true); }
    void OnClose() { SaveChanges(); }
    bool OnBackKey() override;
    void SwitchColors();

protected:
    void InitCommon() override;
    void OnAboutToBeHidden() override;

private:
    using Buttons = std::vector<Ref<KitShirtPatternButton>>;
    enum Piece { SHIRT1, SHIRT2, SHORTS, SOCKS };   // what has a colour

    bool TakeDraft();
    void LoadShirtPatternButtons();
    void ShowTab(bool keeper);
    std::int32_t& Pattern() const;
    std::int32_t& ColorOf(Piece piece) const;
    Buttons& PatternButtons() { return editingGoalKeeper ? gkPatternButtons : playerPatternButtons; }
    void OnPatternSelected(int patternIndex);
    void OpenColorPicker(Piece piece);
    void Paint(Piece piece);   // on the player
    void ShowColors();         // on the blocks
    void UpdatePlayerShirt();
    void Turn();
    void SaveChanges();

    Ref<Toggle> playerTab, goalkeeperTab;
    Ref<NorlUILayout> toolboxLayout;
    std::shared_ptr<Template> shirtButtonPrefab;
    Ref<Object> playerShirtButtonsParent, gkShirtButtonsParent;
    Ref<ScrollView> playerScrollRect, gkScrollRect;
    std::vector<Ref<ColorButton>> colorButtons;   // first and second colour of the shirt, shorts, socks
    Ref<EmblemLocSelector> locSelector;
    Ref<RawImage> figure;
    Ref<Object> lockedHint;

    std::shared_ptr<TeamData> teamData;   // edited here, and nowhere else until the end
    Buttons playerPatternButtons, gkPatternButtons;
    bool editingGoalKeeper = false;
    int turn = 0;
};

}   // namespace korvanta
