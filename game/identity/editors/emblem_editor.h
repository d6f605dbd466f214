#pragma once
#include <array>
#include <string>

#include "engine/canvas/toggle.h"
#include "game/core/singleton.h"
#include "game/identity/editors/emblem_part_editor.h"
#include "game/ui/back_key.h"
#include "game/ui/popups/norl_ui_msg_box.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

enum class EmblemSections { SHAPE, PATTERN, LABELS, DECORATIONS };
enum class EmblemEditorMode { DEVS, USER };

// The blocks below the crest: which of them a tab has, and which can do something now.
class EmblemToolbox final : public Component {
public:
    static void Describe(Fields<EmblemToolbox>& f);
    void SetLayout(EmblemSections section);
    void Refresh(EmblemPartEditor& editor);

    Ref<NorlUILayout> toolboxLayout;
    std::vector<Ref<Button>> buttons;   // all of them
    Ref<Button> scaleUpButton, scaleDownButton, layerUpButton, layerDownButton;
    Ref<Image> imgColor1, imgColor2;
};

// Where the player puts his club's crest together, on a stage of its own. It is kept only if he says so at the end.
class EmblemEditor final : public SceneSingleton<EmblemEditor>, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "EmblemEditor";
    static void Describe(Fields<EmblemEditor>& f);
    void OnStart() override;
    void OnFrame() override;
    void OnAppPause(bool paused) override;
    void OnAppQuit() override { OnAppPause(true); }

    bool OnBackKey() override;
    void OnClose();   // asks whether to keep the crest
    void AskForNew();

    void New();
    void Random();                                // a shape and a pattern from all there are
    bool LoadFromJSON(const std::string& json);   // false for what is no crest
    void LoadFromData(const EmblemDataDefinition& ed);
    EmblemDataDefinition GetEmblemDataDefinition() const;

    // Makers have more blocks, and no question at the end.
    void SetEditorMode(EmblemEditorMode newMode);
    void SwitchEditorMode() { SetEditorMode(editorMode == EmblemEditorMode::USER ? EmblemEditorMode::DEVS : EmblemEditorMode::USER); }
    bool OnDevsMode() const { return editorMode == EmblemEditorMode::DEVS; }
    void RefreshPartsBttons();   // while cheats are on
    // From and to the server's catalog. The answer says whether that worked.
    void LoadEmblem(const std::string& emblemId, Callback<bool> onDone);
    void SaveToBackend(const std::string& emblemId, Callback<bool> onDone);
    std::shared_ptr<Texture> GenerateTexture() const;

    EmblemSections CurrentSection() const { return curSection; }

private:
    EmblemPartEditor& Current() const { return *editors[static_cast<std::size_t>(curSection)]; }
    void ShowSection(EmblemSections section);
    void OnConfirmPopupClose(NorlUIMsgBox*, MsgBoxResult result);
    void Keep();
    void UpdateSelectorPos();

    // The tools, by the names of their blocks
    void OpenColorPicker(int index);
    void OpenColorPicker1() { OpenColorPicker(0); }
    void OpenColorPicker2() { OpenColorPicker(1); }
    void SwitchColors() { Current().SwitchColors(); }
    void MoveUp() { Current().Move(0, 1); }
    void MoveDown() { Current().Move(0, -1); }
    void MoveLeft() { Current().Move(-1, 0); }
    void MoveRight() { Current().Move(1, 0); }
    void ScaleUp() { Current().Scale(1); }
    void ScaleDown() { Current().Scale(-1); }
    void Rotate() { Current().Rotate(); }
    void FlipX() { Current().FlipX(); }
    void CenterElement() { Current().Center(); }
    void ChangeOrderUp() { Current().ChangeOrder(1); }
    void ChangeOrderDown() { Current().ChangeOrder(-1); }

    std::vector<Ref<EmblemPartEditor>> editors;   // by section, as the tabs
    std::vector<Ref<Toggle>> tabs;
    Ref<EmblemToolbox> toolbox;
    Ref<NorlUILayout> emblemEditorLayout;
    Ref<RawImage> imgEmblemTexture;
    std::vector<Ref<Rect>> selectors;   // round the chosen piece: top left, top right, bottom left, bottom right
    Ref<Object> lockedHint;
    EmblemSections curSection = EmblemSections::SHAPE;
    EmblemEditorMode editorMode = EmblemEditorMode::USER;
    bool onDevsScene = false;   // nobody plays, and there is no way back
};

}   // namespace korvanta
