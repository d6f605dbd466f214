#pragma once
#include <memory>
#include <string>

#include "engine/canvas/image.h"
#include "engine/canvas/input_field.h"
#include "game/core/timers.h"
#include "game/identity/crests/emblem_data_definition.h"
#include "game/tools/makers/catalog_reading.h"
#include "game/tools/makers/makers_rows.h"

namespace korvanta {

class PopupColorPicker;
class PopupLoading;
class TeamData;
class TeamEditor;
class TeamEditorEmblemSection;
class TeamEditorEmblemsList;
class TeamEditorListScreen;

// What the field players or the keeper of a team wear.
struct KitData {
    int pattern = 0;
    Color color1, color2, shortColor, socksColor;
};

enum class ShirtMode { PLAYER_SHIRT, GK_SHIRT };

// Where a team is chosen or begun.
class TeamEditorMenu final : public MakersScreen<TeamEditorMenu> {
public:
    static void Describe(Fields<TeamEditorMenu>& f);
    void OnListTeams();
    void OnNewTeamButton();
    void OnEditTeamButton();

    Ref<InputField> teamIdInput;
};

// Says what became of the work.
class TeamEditorExportPopup final : public MakersPopup<TeamEditorExportPopup> {
public:
    static void Describe(Fields<TeamEditorExportPopup>& f);
    void Say(const std::string& text);

    Ref<Label> news;
};

// The scene in which makers put rival teams together. What they make leaves it as a row for the table of teams.
class TeamEditorManager final : public SceneSingleton<TeamEditorManager> {
public:
    static void Describe(Fields<TeamEditorManager>& f);
    void OnStart() override;
    void OnFrame() override;

    void CreateNewTeam();
    bool LoadTeam(InputField& typedId);   // false, and the field says so, when no table knows it
    void ShowEditorScreen();
    void OnEmblemSelected(const std::string& emblemId);
    static int GetRandomColorInt();

    static inline std::shared_ptr<TeamData> currentTeam;   // null until one is chosen
    EmblemDefShortList emblemDefList;                      // of the server's crests

    Ref<PopupLoading> loadingScreen;
    Ref<TeamEditorMenu> editorMenuScreen;
    Ref<TeamEditorListScreen> listScreen;
    Ref<TeamEditorEmblemsList> emblemListScreen;
    Ref<TeamEditor> editorScreen;
    Ref<PopupColorPicker> popupColorPicker;
    Ref<TeamEditorExportPopup> exportPopup;
    Ref<TeamEditorEmblemSection> emblemSection;

private:
    CatalogReading loader;
    bool loading = false, emblemsLoaded = false;
};

// One team: who plays, what they wear, and the way out as a row or as a picture.
class TeamEditor final : public MakersScreen<TeamEditor> {
public:
    static constexpr char VALUE_SEPARATOR = '\t';
    static void Describe(Fields<TeamEditor>& f);
    void OnFrame() override;

    void Show();
    void UpdateEditorTeamData();   // shows the current team as soon as its crest is drawn
    void UpdatePlayersInfo();
    void SetPlayerShirtMode() { SetShirtMode(korvanta::ShirtMode::PLAYER_SHIRT); }
    void SetGKShirtMode() { SetShirtMode(korvanta::ShirtMode::GK_SHIRT); }
    void SetShirtMode(korvanta::ShirtMode mode);   // dresses whoever wears it
    korvanta::ShirtMode ShirtMode() const { return shirtMode; }

    const KitData& GetCurrentKitData() const { return shirtMode == korvanta::ShirtMode::PLAYER_SHIRT ? playerKitData : gkKitData; }
    void UpdateKitData(const KitData& kit) { (shirtMode == korvanta::ShirtMode::PLAYER_SHIRT ? playerKitData : gkKitData) = kit; }
    std::string CrestId() const;   // as the table will know it
    std::string ExportRow() const;
    void OnExportButton();
    void CreatePNG();   // of the shirt that is shown, into the game's content

    Ref<InputField> teamIdInput;
    Ref<Label> playersInfoText;
    Ref<Object> PlayerShirtButton, GKShirtButton, ShirtModeSelector;
    Ref<RawImage> figure;

private:
    void UpdateEditorTeamData2();
    void ShowKit();
    void ShowFigure();
    void CreatePNG2();
    std::string TypedId() const;
    TeamData DressedTeam() const;   // the current team in the kits as edited

    void OnBackButton();
    void OnLoadButton();
    void OnNewTeamButton();
    void OnEditPlayerList();

    KitData playerKitData, gkKitData;
    korvanta::ShirtMode shirtMode = korvanta::ShirtMode::PLAYER_SHIRT;
    enum class Coming { Nothing, Crest, Team, Picture } coming = Coming::Nothing;
    CounterTimer pictureTimer;
};

}   // namespace korvanta
