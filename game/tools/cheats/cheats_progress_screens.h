#pragma once
#include <array>
#include <memory>
#include <string>

#include "engine/canvas/input_field.h"
#include "engine/canvas/toggle.h"
#include "engine/scene/object.h"
#include "game/core/engine.h"

// Developers open and reset what the player has reached, over the screen that shows it.
namespace korvanta {

class TournamentsProgressData;

class CheatsCupsScreen final : public Component {
public:
    static constexpr const char* GUIName = "CHEATS_CupsScreen";
    static void Describe(Fields<CheatsCupsScreen>& f);
    void EnableAllCups();
    void ResetAllCups();

private:
    void Close();
};

// The matches of the cup that the fixture screen shows.
class CheatsFixtureScreen final : public Component {
public:
    static constexpr const char* GUIName = "CHEATS_FixtureScreen";
    static void Describe(Fields<CheatsFixtureScreen>& f);
    void EnableAllMatches();
    void ResetAll();

private:
    static std::shared_ptr<TournamentsProgressData> Progress();   // none when no cup was chosen
    static void ShowAndSave();
    void Close();
};

// The career map, up to any match.
class CheatsNodesMap final : public Component {
public:
    static void Describe(Fields<CheatsNodesMap>& f);
    // Completes all matches up to this one, with those of their missions that are chosen.
    static void Complete(int nodeIndex, const std::array<bool, 3>& missions);

    Ref<InputField> txtNodeId;
    Ref<Toggle> tglMission1, tglMission2, tglMission3;

private:
    void OnApplyButton();
    void OnResetButton();
    void Close() { Owner().SetActive(false); }
};

class CheatsSelectBallScreen final : public Component {
public:
    static constexpr const char* GUIName = "CHEATS_SelectBall";
    static void Describe(Fields<CheatsSelectBallScreen>& f);
    void EnableAllBalls();
    void ResetAllBalls();
    void AddRemoveBall();

    Ref<InputField> inputField;

private:
    static void ShowAndSave();
    void Close();
};

class CheatsEmblemEditor final : public Component {
public:
    static constexpr const char* GUIName = "CHEATS_EmblemEditor";
    static void Describe(Fields<CheatsEmblemEditor>& f);

private:
    void ToggleDevMode();
    void EnableAllParts() { SetAllParts(true); }
    void ResetPartsByProgress() { SetAllParts(false); }
    void SetAllParts(bool areEnabled);
    void Close();
};

}   // namespace korvanta
