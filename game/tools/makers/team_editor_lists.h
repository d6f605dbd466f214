#pragma once
#include <cstdint>
#include <string>

#include "engine/canvas/image.h"
#include "game/tools/makers/makers_rows.h"

namespace korvanta {

// All teams of the table, each to be edited.
class TeamEditorListScreen final : public MakersScreen<TeamEditorListScreen> {
public:
    static void Describe(Fields<TeamEditorListScreen>& f);
    void Show();

    Ref<MakersList> teams;

private:
    void LoadList();
    void Close();
    bool listLoaded = false;
};

enum class TeamEditorReplacingMode { PLAYER, GK, ALTERNATE };   // which part of the line-up

// Who plays for the team: a press on somebody asks for another in his place.
class TeamEditorPlayerList final : public MakersScreen<TeamEditorPlayerList> {
public:
    static void Describe(Fields<TeamEditorPlayerList>& f);
    void Show();
    void Hide();

    void SetReplacePlayer(int index, TeamEditorReplacingMode mode);
    void ReplacePLayer(const std::string& newId);
    TeamEditorReplacingMode ReplacingMode() const { return replacingMode; }

    Ref<MakersList> players, goalkeeper, alternatePlayers;

private:
    void LoadPlayers();
    void CleanAll();

    TeamEditorReplacingMode replacingMode = TeamEditorReplacingMode::PLAYER;
    int currentReplaceIndex = 0;
};

// Everybody who may take that place.
class TeamEditorAllPlayersList final : public MakersScreen<TeamEditorAllPlayersList> {
public:
    static void Describe(Fields<TeamEditorAllPlayersList>& f);
    void Show();
    void Hide();

    Ref<MakersList> list;
};

// All crests that the server has. They are drawn one after the other when the list is first opened.
class TeamEditorEmblemsList final : public MakersScreen<TeamEditorEmblemsList> {
public:
    static void Describe(Fields<TeamEditorEmblemsList>& f);
    void OnFrame() override;
    void Show();

    Ref<MakersList> list;

private:
    void LoadEmblems();
    void NextEmblem();
    void OnEmblemGenerated(bool res, std::shared_ptr<Texture> texture);

    bool emblemsLoaded = false, wait = false;   // ready for the next one
    int currentEmblem = -1;
    std::int64_t frameCount = 0;   // when the last one was done
};

// The team's crest.
class TeamEditorEmblemSection final : public Component {
public:
    static void Describe(Fields<TeamEditorEmblemSection>& f);
    void OnStart() override { loadingGO->SetActive(false); }

    void ShowCurrent();
    void SetEmblem(const std::string& emblemId);
    void LoadEmblem(const std::string& emblemJson);

    Ref<Label> currentEmblemText;
    Ref<RawImage> currentEmblemTexture;
    Ref<Object> loadingGO;

private:
    void OnEmblemGenerated(bool res, std::shared_ptr<Texture> texture);
    void PasteEmblem();   // as the crest editor has copied it

    std::string wanted;   // its id; empty: the one in the definition
};

}   // namespace korvanta
