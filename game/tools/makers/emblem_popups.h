#pragma once
#include <string>

#include "engine/canvas/input_field.h"
#include "game/identity/crests/emblem_data_definition.h"
#include "game/tools/makers/makers_rows.h"

// What makers see over the crest editor. Commands of theirs stand in emblem_tools.h.
namespace korvanta {

// The crest as text, to be changed, kept or handed on.
class PopupEmblemJSONLoader final : public MakersPopup<PopupEmblemJSONLoader> {
public:
    static void Describe(Fields<PopupEmblemJSONLoader>& f);
    void Show(const std::string& emblemJson);
    void LoadFromJSON();
    void LoadFromBase64();
    void CopyEncodedJson();

    Ref<InputField> ifJSON, ifBase64;

private:
    void Load(const std::string& json);
};

// All crests that the server has: a press loads one.
class PopupEmblemList final : public MakersScreen<PopupEmblemList> {
public:
    static void Describe(Fields<PopupEmblemList>& f);
    void Show(const EmblemDefShortList& emblems);

    Ref<MakersList> emblemList;
};

// Asks for the id under which a crest is to be found.
class PopupEmblemLoadSaveDialog final : public MakersPopup<PopupEmblemLoadSaveDialog> {
public:
    static void Describe(Fields<PopupEmblemLoadSaveDialog>& f);
    void ShowAsLoad() { Open(true); }
    void ShowAsSave() { Open(false); }
    void OnSave();                                                                     // or load
    void Remember(const std::string& emblemId) { ifEmblemId->SetQuietly(emblemId); }   // it offers that one next
    void Clear() { Remember(""); }

    Ref<InputField> ifEmblemId;
    Ref<Label> cmdLoadSaveText;

private:
    void Open(bool asLoad);
    bool isLoadDialog = false;
};

class PopupEmblemLoading final : public MakersScreen<PopupEmblemLoading> {
public:
    static void Describe(Fields<PopupEmblemLoading>&) {}
};

// The crest as players see it, without and with all that lies on it.
class PopupEmblemShowTextures final : public MakersPopup<PopupEmblemShowTextures> {
public:
    static void Describe(Fields<PopupEmblemShowTextures>& f);
    void Show(std::shared_ptr<Texture> small, std::shared_ptr<Texture> large);
    void ExportToPNG();   // the large one, under the typed name

    Ref<RawImage> imgTex48, imgTex256;
    Ref<InputField> ifFileName;
};

}   // namespace korvanta
