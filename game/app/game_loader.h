#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "game/app/master_list_sequence.h"
#include "game/core/singleton.h"

namespace korvanta {

struct StartupGiftsResponse;

// Steps whose names end in Wait or begin with Waiting are moved on by an answer.
enum class GameLoaderStep {
    NotInited = 0,
    AuthenticateSocial = 1,
    AuthenticateSocialWaiting = 2,
    ReadServerDateTime = 3,
    WaitingServerDateTime = 4,
    ReadMasterListVersions = 5,
    ReadMasterListVersionsWait = 6,
    ReadMasterListCatalogs = 7,
    ReadMasterListCatalogsWait = 8,
    InitAdsManager = 9,
    UserDataManager = 10,
    UserDataManagerWait = 11,
    GenerateUserEmblem = 13,
    GenerateUserEmblemWait = 14,
    ValidatePlayers = 15,
    CreateUICachedPlayers = 16,
    CreatePlayersShirt = 17,
    CreatePlayersShirtUpdate = 18,
    SetCurrentBall = 19,
    CheckPlayersConsistency = 20,
    LoadingStartupGifts = 21,
    StartupGiftsWaiting = 22,
    CheckStartRewards = 23,
    LoadInitialScene = 24,
    LoadingFinished = 25
};

// Brings the game from its first scene to the main menu. In a frame it takes steps until one waits or much time has gone.
class GameLoader final : public Singleton<GameLoader> {
public:
    void StartLoading() { loaderStep = GameLoaderStep::AuthenticateSocial; }
    void Update();
    bool Finished() const { return loaderStep == GameLoaderStep::LoadingFinished; }
    GameLoaderStep Step() const { return loaderStep; }

    // The ten players of a new club, by their places in the line-up. Nobody can collect them later.
    std::vector<std::string> GetInitialPlayers() const;

private:
    void NextStep() { loaderStep = static_cast<GameLoaderStep>(static_cast<int>(loaderStep) + 1); }
    // For answers: one that comes late, when its step is over, changes nothing.
    bool Leave(GameLoaderStep waiting, GameLoaderStep next);

    void RunStep();
    void AuthenticateSocial();
    void OnSocialAuthenticated(bool success);
    void ReadServerDateTime();
    void ReadMasterListVersions();
    void ReadMasterListCatalogs();
    void LoadUserData();
    void ValidatePlayers();
    void LoadStartupGifts();
    void LoadInitialScene();

    MasterListSequence masterLists;
    bool forceLocal = false;   // the server's versions are unknown
    std::shared_ptr<MasterListVersions> masterListVersions;
    GameLoaderStep loaderStep = GameLoaderStep::NotInited;
    DateTime socialAuthStartTime;
};

}   // namespace korvanta
