#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/canvas/image.h"
#include "game/career/map/map_model.h"
#include "game/ui/back_key.h"
#include "game/ui/loading_screens.h"

namespace korvanta {

class NorlUIButton;
class NorlUITransitionPro;
class PlayerPortraitElement;
class PooledObject;
class RewardsMatchPanel;
class Roadmap;
class TeamData;
class TournamentEntry;
class TournamentsTeamsEntry;

// The fixture shows the match that comes next in the cup that is being played, not one of the map.
struct KnockoutParameter final : NorlUIScreenParameters {};

// A match of the career before anything is decided: who plays, what it asks for, and what it may give.
class FixtureScreen final : public ScreenAfterLoading, public BackKeyTarget {
public:
    static constexpr const char *GUIName = "FixtureScreen", *MISSION = "FixtureMission";
    static inline bool showTransition = false;   // the two sides come in at the next showing
    static void Describe(Fields<FixtureScreen>& f);

    void OnDisable() override;

    static void ShowWithTransition();
    // A pack that the match may bring would find no room: that is said before it is played. `onPlay` hears of a yes, or at
    // once.
    static void AskAboutFullSlots(const TournamentsTeamsEntry* match, Callback<> onPlay);
    void Reset();   // for developers
    void OnPlay();
    void OnLeave();
    bool OnBackKey() override;

    Ref<NorlUIMeshText> cupName, cupProgress, teamAName, teamBName, entryCost;
    Ref<RawImage> teamACrest, teamBCrest;
    Ref<Image> ground;
    Ref<PlayerPortraitElement> captainA, captainB;
    Ref<Roadmap> roadmap;
    Ref<RewardsMatchPanel> rewardsPanel;
    Ref<NorlUIButton> playButton;
    Ref<NorlUITransitionPro> transition;
    Ref<Object> missionsParent;
    Ref<Object> difficulty;   // of a knockout cup
    Ref<NorlUIMeshText> difficultyText;
    std::array<Ref<Image>, 4> difficultyPips = {};

protected:
    void InitCommon() override;
    void OnNorlUIRefresh() override;

private:
    void ShowMatch(const NodeMapBase::Node& node);
    void ShowRoadmap(const NodeMapBase::Node& node);
    void ShowMissions(const NodeMapBase& node);
    void ShowDifficulty();
    void ShowMatchInfo();

    std::vector<Ref<PooledObject>> matchItemsList;
    std::shared_ptr<TournamentEntry> tournamentEntry;
    std::shared_ptr<TournamentsTeamsEntry> matchEntry;   // of this difficulty
    std::shared_ptr<TeamData> teamAData, teamBData;
    int currentMatchIndex = 0;   // within a knockout cup
    bool isKnockout = false;
};

}   // namespace korvanta
