/*
 * Keeps the list of catalog tables in their order of reading and starts the read of one table by
 * its number. A caller counts up from 1, waits for the callback after each read, and learns from a
 * true result that the list is exhausted. Apart from that, player appearances are adapted here to
 * the product that PROJECT_TYPE names.
 */
#include "game/data/catalog/project_config_constants.h"

#include "game/career/events/events_master_list.h"
#include "game/career/tournament_master_lists.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/catalog/user_level_progress.h"
#include "game/data/catalog/versions_master_list.h"
#include "game/identity/crests/emblem_catalogs.h"
#include "game/identity/kits/shirt_pattern_master_list.h"
#include "game/identity/players/player_appearance.h"
#include "game/match/flow/injuries_master_list.h"
#include "game/match/players/special_actions_master_list.h"
#include "game/modes/mini_games_master_list.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/rewards/daily_rewards_master_list.h"
#include "game/squad/ball_master_list.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/team_master_list.h"
#include "game/squad/scouting_master_list.h"
#include "game/store/booster_packs_master_list.h"
#include "game/store/shop_master_lists.h"
#include "game/ui/popups/dialogs_master_list.h"
#include "game/ui/popups/tips.h"

namespace korvanta {

// Changes the caller's object in place and returns the same reference, so no untouched copy
// remains. For any other product it comes back as it was.
PlayerAppearance& ProjectConfigConstants::ConfigAppearance(PlayerAppearance& playerAppearance, CreationMode creationMode) {
    if (PROJECT_TYPE != ProjectType::TENVIK_LEAGUE) return playerAppearance;
    playerAppearance.isFemale = true;
    playerAppearance.beardNum = 0;
    playerAppearance.hasTeeth = false;
    playerAppearance.attachNum = 0;
    // A portrait of the shirt shows no hair. In the other modes hair 0 becomes hair 21 with colour
    // 0, while a player who has hair 5 keeps both the 5 and its colour.
    if (creationMode == CreationMode::FOR_PORTRAIT_SHIRT) {
        playerAppearance.hairNum = 0;
    } else if (playerAppearance.hairNum == 0) {
        playerAppearance.hairNum = 21;
        playerAppearance.hairColor = 0;
    }
    return playerAppearance;
}

// A table's number is its place here plus one. The versions table must stay first, because
// MasterListSequence checks the version as soon as table 1 has been read. The vector is built at
// the first call and then shared.
const std::vector<MasterListBase*>& ProjectConfigConstants::MasterLists() {
    static const std::vector<MasterListBase*> lists{
        &VersionsMasterList::Instance(),
        &GameConstantsMasterList::Instance(),
        &PlayerAppearanceMasterList::Instance(),
        &AlbumCategoriesMasterList::Instance(),
        &PlayerPropertiesMasterList::Instance(),
        &BallMasterList::Instance(),
        &BoosterPacksMasterList::Instance(),
        &PackBagsMasterList::Instance(),
        &TeamMasterList::Instance(),
        &TournamentMasterList::Instance(),
        &ShopMasterList::Instance(),
        &EmblemShapesMasterList::Instance(),
        &EmblemPatternsMasterList::Instance(),
        &EmblemLabelsMasterList::Instance(),
        &EmblemDecorationsMasterList::Instance(),
        &PlayerLevelProgressMasterList::Instance(),
        &SpecialActionsMasterList::Instance(),
        &DialogsMasterList::Instance(),
        &EmblemsMasterList::Instance(),
        &TournamentsTeamsMasterList::Instance(),
        &UserLevelProgressMasterList::Instance(),
        &TimeLimitedOffersMasterList::Instance(),
        &PacksOffersMasterList::Instance(),
        &DailyRewardsMasterList::Instance(),
        &InjuriesMasterList::Instance(),
        &EventsMasterList::Instance(),
        &DailyMissionsMasterList::Instance(),
        &ChallengesMasterList::Instance(),
        &MatchMissionsMasterList::Instance(),
        &ShirtPatternMasterList::Instance(),
        &WeeklyOffersMasterList::Instance(),
        &MiniGamesMasterList::Instance(),
        &TipsMasterList::Instance(),
        &ScoutingMasterList::Instance(),
    };
    return lists;
}

// With 34 tables, number 1 reads lists[0] and number 34 reads lists[33], both with the result
// false. Number 35 reads nothing and gives true, so no callback follows it. Numbers outside 1 to
// 35 read nothing and give false.
bool ProjectConfigConstants::CheckMasterlistsDownload(int masterListDownloadedNum, const MasterListVersions* masterListVersions,
                                                      bool forceLocal, const Callback<bool>& OnMasterListRead) {
    const auto& lists = MasterLists();
    const int count = static_cast<int>(lists.size());
    if (masterListDownloadedNum >= 1 && masterListDownloadedNum <= count)
        lists[masterListDownloadedNum - 1]->ReadMasterList(masterListVersions, forceLocal, OnMasterListRead);
    // Compares this call's own copy of the number, so even if a read called back at once and the
    // calls were nested, only the one with number 35 would report the end.
    return masterListDownloadedNum == count + 1;
}

}   // namespace korvanta
