#pragma once
#include <string>
#include <string_view>

#include "engine/scene/scenes.h"
#include "game/core/singleton.h"
#include "game/match/vocabulary.h"

namespace korvanta {

// Loads stadium, career map and match, with all that belongs to each: pace, loading screen, phase of the game.
class SceneLoader final : public Singleton<SceneLoader> {
public:
    static constexpr const char* MATCH_SCENE = "MatchScene";
    static constexpr const char* NODES_MAP_SCENE = "NodesMap";
    static constexpr const char* GENERIC_LOADING_SCREEN = "GenericLoadingScreen";
    static constexpr const char* MATCH_LOADING_SCREEN = "MatchLoadingScreen";
    static constexpr int ECONOMY_FRAME_RATE = 30, FULL_FRAME_RATE = 60;

    void LoadMenu(std::string_view transition);   // "mainmenu" when empty
    void LoadNodesMap();                          // on top of what is there
    void LoadMatchScene(MatchModeType matchType);
    void LoadMatchScene();
    void StartMatch();
    void LoadStadiumScene();
    void ReloadStadium(std::string_view stadium);   // that of the user's level when empty
    std::string GetStadiumNameByLevel() const;
    bool IsLoadingStadium() const { return isLoadingStadium; }
    bool IsLoadingNodesmap() const { return isLoadingNodesmap; }

protected:
    void Initialize() override;

private:
    void LoadStadium(std::string stadium);
    void OnSceneLoaded(Scene& scene, bool additive);
    void UncoverMenu();
    void MakeActive(Scene& scene);   // and unloads the one it replaces

    std::string currentStadiumScene;
    bool isLoadingStadium = false, isLoadingNodesmap = false;
    bool isStartingMatch = false;   // the screen before it is on its way out
};

}   // namespace korvanta
