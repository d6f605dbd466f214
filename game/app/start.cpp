#include "game/app/start.h"

#include "engine/input/input.h"
#include "engine/loop/loop.h"
#include "engine/scene/scenes.h"
#include "game/core/engine.h"
#include "game/core/register.h"
#include "game/data/catalog/register.h"
#include "game/data/login/register.h"
#include "game/data/net/game_server.h"
#include "game/data/net/register.h"
#include "game/match/register.h"
#include "game/ui/register.h"

namespace korvanta {

// Ends the game on Escape, as long as no menu asks first.
class QuitOnEscape final : public Component {
public:
    void OnFrame() override {
        if (Input::KeyDown(Key::Escape)) Quit();
    }
};

void StartGame(const StartSettings& settings) {
    GameServer::chosenAddress = settings.server;
    RegisterCore();
    RegisterNet();
    RegisterCatalog();
    RegisterLogin();
    RegisterUI();
    RegisterMatch();
    ComponentType::Register<QuitOnEscape>();
    Scenes::Load("Start");
}

}   // namespace korvanta
