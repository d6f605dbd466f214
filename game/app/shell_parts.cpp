/*
 * Gives three small menu components their behaviour: one writes the version line, one adds shared
 * ways between screens, one opens the privacy page. The first two do their work in OnStart, the
 * third waits for an operation that data calls by name. They share no state.
 */
#include "game/app/shell_parts.h"

#include "engine/base/text.h"
#include "engine/device/analytics.h"
#include "engine/device/open_address.h"
#include "engine/device/platform.h"
#include "engine/scene/value_types.h"
#include "game/data/net/game_server.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

void ShowBackendURL::OnStart() {
    auto* label = Owner().Get<NorlUIMeshText>();
    // Without a text on this object, or without a server, the label is left as it was.
    if (!label || !GameServer::IsAvailable()) return;
    const char* format = nullptr;
    switch (GameServer::Instance()->beSelector) {
        case GameServer::BackendSelector::DevEnv: format = "{0} {1}{2}d"; break;
        case GameServer::BackendSelector::SandboxEnv: format = "{0} {1}{2}s"; break;
        case GameServer::BackendSelector::ProdEnv: format = "{0} {1}{2}p"; break;
        default: return;
    }
    label->SetText(Format(format, Text("VersionNotification", "Version"), BaseVersion, Platform::Current().appVersion));
}

void SetGlobalTransitions::OnStart() {
    auto* flow = NorlUIManager::Instance()->TransitionManager();
    const auto add = [flow](const char* from, const char* to, const char* name) {
        flow->AddTransition({.Name = name, .FromGUI = from, .SwitchToGUI = to, .SaveCurrentState = true});
    };
    // All these ways bear one name, so a button can ask for editorsmenu on whichever of the
    // screens it stands.
    for (const char* from : {"LeaderboardScreen", "SettingsScreen", "ShopScreen", "CupRewardsScreen", "TeamScreen", "MissionsScreen",
                             "FixtureScreen", "CupsScreen", "CardsScreen", "BoosterPackScreen", "MatchInfoScreen", "CharacterScreen",
                             "ScoutingScreen", "TrainingScreen", "NodesMapScreen"})
        add(from, "EditorsMenu", "editorsmenu");
    add("LeaderboardScreen", "SettingsScreen", "settingsscreen");
}

void PrivacyOptOutHandler::Describe(Fields<PrivacyOptOutHandler>& f) { f.Operation("OpenDataURL", &PrivacyOptOutHandler::OpenDataURL); }

void PrivacyOptOutHandler::OpenDataURL() {
    // The address arrives through a callback, and the page opens only then. A failure leaves a
    // warning in the log and opens nothing.
    Analytics::AskPrivacyPage([](const std::string& address) { OpenAddress(address); },
                              [](const std::string& reason) { Log::Warning("Failed to get data privacy page URL: {0}", reason); });
}

}   // namespace korvanta
