#pragma once
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "engine/canvas/label.h"
#include "engine/render/texture.h"
#include "game/core/singleton.h"
#include "game/core/timers.h"
#include "game/identity/crests/emblem_data_definition.h"
#include "game/tools/makers/catalog_reading.h"

namespace korvanta {

// Opens the crest editor in the makers' scene as soon as the tables of parts have been read.
class EmblemEditorMasterListsLoader final : public SceneSingleton<EmblemEditorMasterListsLoader> {
public:
    static void Describe(Fields<EmblemEditorMasterListsLoader>&) {}
    void OnStart() override;
    void OnFrame() override;
    bool Finished() const { return finished; }

private:
    CatalogReading masterLists;
    bool finished = false;
};

// The makers' commands in the crest editor, and what became of the last one.
class EmblemEditorTools final : public SceneSingleton<EmblemEditorTools> {
public:
    static void Describe(Fields<EmblemEditorTools>& f);
    void OnStart() override;
    void OnFrame() override;
    void Say(const std::string& text);

    void LoadEmblem(const std::string& emblemId);   // from the server
    void SaveToBackend(const std::string& emblemId);

    Ref<Label> news;

private:
    void OpenJSONLoader();
    void OpenLoadDialog();
    void OpenSaveDialog();
    void GetEmblemList();
    void OnShowTextures();
    void GeneratePngs();
};

// Stores a picture of every crest that the server has and the game's content lacks.
class EmblemPngGenerator final : public SceneSingleton<EmblemPngGenerator> {
public:
    static constexpr float TEXTURE_TIME = 1, SAVING_TIME = 0.5f;   // seconds: to draw it, and after its file
    static constexpr const char *EMBLEM_EDITOR_PATH = "Emblems/Teams/", *FILE_EXTENSION = ".png";

    static void Describe(Fields<EmblemPngGenerator>& f);
    void OnLateFrame() override;

    void LoadPngs();
    void Finish();   // after the present one
    // With the small one for shirts. False for an id that is no file's name.
    static bool Store(const std::string& emblemId, const Picture& picture);

private:
    void OnGetEmblemListRes(bool res, std::shared_ptr<EmblemDefShortList> list);
    void LoadEmblem();
    void SavePng();
    void Next();
    static std::filesystem::path FileFor(const std::string& emblemId);

    enum class PngGeneratorStates { NONE, LOADING, GENERATING_TEXTURE, SAVING_PNG };
    PngGeneratorStates currentState = PngGeneratorStates::NONE;
    CounterTimer timer{TEXTURE_TIME};
    std::vector<std::string> emblemIds;
    std::string drawn;   // the definition of the one that is being drawn
    std::size_t currentIndex = 0;
    int stored = 0, failed = 0;
};

}   // namespace korvanta
