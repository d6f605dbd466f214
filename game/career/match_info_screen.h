#pragma once
#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/canvas/image.h"
#include "game/career/energy_required_button.h"
#include "game/core/game_event.h"
#include "game/ui/norl_ui_screen.h"

namespace korvanta {

class NorlUIButton;
class NorlUILayout;
class PlayerDataProps;
class PooledObject;
struct PortraitContent;
class TeamData;
class TournamentsTeamsEntry;

// Both line-ups before the match, and the last look at who is fit. Kick-off here is what costs energy drinks.
class MatchInfoScreen final : public NorlUIScreen {
public:
    static constexpr const char *GUIName = "MatchInfoScreen", *PORTRAIT = "MatchPortrait";
    static constexpr int SLOTS = 10;   // the keeper, six on the pitch, three on the bench
    static void Describe(Fields<MatchInfoScreen>& f);
    void OnFrame() override;
    void OnDisable() override;

    void UpdatePlayersStatus();
    void RefreshPortraits();
    void OnBall();
    void OnEditTeam();
    void OnRestorePlayers();

    struct Side {
        static void Describe(Fields<Side>& f);
        Ref<RawImage> crest;
        Ref<NorlUIMeshText> name;
        Ref<NorlUILayout> formation;
        std::vector<Ref<Object>> slots;
    };
    Side home, away;
    Ref<Image> ballImage;
    Ref<EnergyRequiredButton> playButton;
    Ref<NorlUIButton> restoreButton;
    Ref<NorlUIMeshText> restoreCost;

    // A player of a rival, as strong as this match will have him
    static std::shared_ptr<PlayerDataProps> MakeRivalCard(const TeamData& team, const std::string& playerId,
                                                          const TournamentsTeamsEntry* match);

protected:
    void InitCommon() override;
    void OnNorlUIRefresh() override { RefreshPortraits(); }

private:
    using Portraits = std::vector<Ref<PooledObject>>;
    void AddPortrait(const Side& side, int slot, const PortraitContent& content, Portraits& list) const;
    void ShowTeams();
    void ShowUserTeam();
    void ShowRival();
    void UpdateBall();
    void UpdateRestoreCost();
    void OnPlay(bool chargeEnergyDrinks);

    Portraits userPortraitsList, npcPortraitsList;
    int currentBallId = -1, energyDrinkRequirement = 0;
};

}   // namespace korvanta
