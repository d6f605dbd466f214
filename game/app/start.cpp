/*
 * Starts the game: hands the settings to server and loader, registers the component classes of all
 * folders, then loads the first scene.
 */
#include "game/app/start.h"

#include "engine/canvas/pointer.h"
#include "engine/scene/scenes.h"
#include "game/app/game_loader.h"
#include "game/app/register.h"
#include "game/career/register.h"
#include "game/core/engine.h"
#include "game/core/register.h"
#include "game/data/login/register.h"
#include "game/data/net/game_server.h"
#include "game/data/net/register.h"
#include "game/identity/register.h"
#include "game/match/register.h"
#include "game/progress/register.h"
#include "game/squad/register.h"
#include "game/store/register.h"
#include "game/tools/register.h"
#include "game/ui/register.h"

namespace korvanta {

void RegisterRooms() {
    RegisterCore();
    RegisterNet();
    RegisterLogin();
    RegisterUI();
    RegisterIdentity();
    RegisterSquad();
    RegisterMatch();
    RegisterStore();
    RegisterCareer();
    RegisterProgress();
    RegisterApp();
    RegisterTools();
}

void StartGame(const StartSettings& settings) {
    // These values are static and set before the scene loads, so that its objects find them in
    // place.
    GameServer::chosenAddress = settings.server;
    // False for the usual Start scene, true when another one, such as NodesMap, opens first.
    GameServer::servesMakers = settings.scene != "Start";
    GameLoader::skipsTutorials = settings.skipTutorials;
    // Has to precede Scenes::Load, because scene data refers to components by their registered
    // classes.
    RegisterRooms();
    Pointers::dragThreshold = 18;   // fingers tremble, and phones allow as much
    Scenes::Load(settings.scene);
}

}   // namespace korvanta
