#include "game/tools/register.h"

#include "game/tools/cheats_main_menu_screen.h"
#include "game/tools/cheats_progress_screens.h"
#include "game/tools/cheats_squad_screens.h"
#include "game/tools/cheats_time_screens.h"
#include "game/tools/debug_ui.h"
#include "game/tools/fps_meter.h"
#include "game/tools/match_cheats.h"
#include "game/tools/random_hands.h"
#include "game/tools/text_debug.h"

namespace korvanta {

void RegisterTools() {
    ComponentType::Register<CameraPenaltyCheats>();
    ComponentType::Register<CheatChangeStatusElement>();
    ComponentType::Register<CheatMenu>();
    ComponentType::Register<CheatPlayerStatus>();
    ComponentType::Register<CheatUserPlayerList>();
    ComponentType::Register<CheatsCupsScreen>();
    ComponentType::Register<CheatsEmblemEditor>();
    ComponentType::Register<CheatsFixtureScreen>();
    ComponentType::Register<CheatsMainMenuScreen>();
    ComponentType::Register<CheatsNodesMap>();
    ComponentType::Register<CheatsPlayerList>();
    ComponentType::Register<CheatsSelectBallScreen>();
    ComponentType::Register<CheatsTeamScreen>();
    ComponentType::Register<CheatsTimePopup>();
    ComponentType::Register<CheatsTutorialScreen>();
    ComponentType::Register<DebugUI>();
    ComponentType::Register<FpsMeter>();
    ComponentType::Register<NorlUILocalizationDebug>();
    ComponentType::Register<NorlUITextDebug>();
    ComponentType::Register<PlayerListElement>();
    ComponentType::Register<RandomHands>();
    ComponentType::Register<TrailerCheatsManager>();
}

}   // namespace korvanta
