/*
 * Copies the rows of a player or emblem catalog from one server to another in two steps: ask the
 * source for the list, then send that list as JSON text to the target. Both requests go through
 * the one GameServer, so its URL is set just before each of them. A sync first reads the typed
 * fields, then carries its target inside the callback, and writes progress and outcome to the log
 * field. A failed or empty reply ends the run before the target is addressed.
 */
#include "game/tools/makers/player_catalog_sync_ui.h"

#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/data/net/bz_command.h"
#include "game/data/net/game_server.h"
#include "game/identity/crests/emblem_data_definition.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/players/player_catalog_records.h"

namespace korvanta {

void PlayerCatalogSyncUI::Describe(Fields<PlayerCatalogSyncUI>& f) {
    using S = PlayerCatalogSyncUI;
    f("sourceBackendURL", &S::sourceBackendURL), f("targetBackendURL", &S::targetBackendURL);
    f("sourcePlayerCatalogVer", &S::sourcePlayerCatalogVer), f("sourceEmblemCatalogVer", &S::sourceEmblemCatalogVer);
    f("targetPlayerCatalogVer", &S::targetPlayerCatalogVer), f("targetEmblemCatalogVer", &S::targetEmblemCatalogVer);
    f("ifSourceURL", &S::ifSourceURL).Required(), f("ifSourceCatalogVer", &S::ifSourceCatalogVer).Required();
    f("ifSourceEmblemCatalogVer", &S::ifSourceEmblemCatalogVer).Required(), f("ifTargetURL", &S::ifTargetURL).Required();
    f("ifTargetCatalogVer", &S::ifTargetCatalogVer).Required();
    f("ifTargetEmblemCatalogVer", &S::ifTargetEmblemCatalogVer).Required(), f("ifResultLog", &S::ifResultLog).Required();
    f.Operation("SyncPlayers", &S::SyncPlayers), f.Operation("SyncEmblems", &S::SyncEmblems);
}

void PlayerCatalogSyncUI::OnStart() {
    // The stored values only fill the fields at the start; from then on ReadFields carries them
    // the other way, from the fields into the members.
    ifSourceURL->SetQuietly(sourceBackendURL), ifTargetURL->SetQuietly(targetBackendURL);
    ifSourceCatalogVer->SetQuietly(std::to_string(sourcePlayerCatalogVer));
    ifSourceEmblemCatalogVer->SetQuietly(std::to_string(sourceEmblemCatalogVer));
    ifTargetCatalogVer->SetQuietly(std::to_string(targetPlayerCatalogVer));
    ifTargetEmblemCatalogVer->SetQuietly(std::to_string(targetEmblemCatalogVer));
    // This is a static of BZCommand, so it is not confined to this screen, and nothing here puts
    // the old value back.
    BZCommand::TimeOut = 300;
}

// A copy replaces what was there: it does not begin with a version that was mistyped.
bool PlayerCatalogSyncUI::ReadFields(const InputField& source, int& sourceVersion, const InputField& target, int& targetVersion) {
    sourceBackendURL = ifSourceURL->GetText(), targetBackendURL = ifTargetURL->GetText();
    const auto from = ParseInteger(source.GetText()), to = ParseInteger(target.GetText());
    // Both texts are parsed before either version is written, so one bad text leaves both versions
    // as they were. The two URLs have been taken over by then.
    if (!from || !to) {
        ifResultLog->SetText("A version is no number");
        return false;
    }
    sourceVersion = static_cast<int>(*from), targetVersion = static_cast<int>(*to);
    return true;
}

void PlayerCatalogSyncUI::SyncPlayers() {
    if (!ReadFields(*ifSourceCatalogVer, sourcePlayerCatalogVer, *ifTargetCatalogVer, targetPlayerCatalogVer)) return;
    ifResultLog->SetText("Synchronizing players...");
    GameServer::Instance()->SetURL(sourceBackendURL);
    // The target is captured by value. If SyncEmblems is pressed while this list is on its way,
    // ReadFields may rewrite targetBackendURL, but the callback still holds the URL and version of
    // its own start.
    BlackNorl::Instance()->GetAllPlayers(
        sourcePlayerCatalogVer, {this, [this, target = Target{targetBackendURL, targetPlayerCatalogVer}](bool res, const auto& list) {
                                     OnGetPlayerList(res, list, target);
                                 }});
}

void PlayerCatalogSyncUI::SyncEmblems() {
    if (!ReadFields(*ifSourceEmblemCatalogVer, sourceEmblemCatalogVer, *ifTargetEmblemCatalogVer, targetEmblemCatalogVer)) return;
    ifResultLog->SetText("Synchronizing emblems...");
    GameServer::Instance()->SetURL(sourceBackendURL);
    BlackNorl::Instance()->GetAllEmblems(
        sourceEmblemCatalogVer, {this, [this, target = Target{targetBackendURL, targetEmblemCatalogVer}](bool res, const auto& list) {
                                     OnGetAllEmblems(res, list, target);
                                 }});
}

void PlayerCatalogSyncUI::OnGetPlayerList(bool res, const std::vector<PlayerAppearance>& playerDataList, const Target& target) {
    if (!res) return ShowOutcome(false, "False");
    // Success with no rows is stopped as well, since sending an empty list would replace the
    // target's rows with nothing.
    if (playerDataList.empty()) return ifResultLog->SetText("[OnGetPlayerList] There are not rows in the source catalog. Sync aborted.");
    // The switch has to come after the source has answered and before the rows are sent, or they
    // would go back to the source server.
    GameServer::Instance()->SetURL(target.backendURL);
    BlackNorl::Instance()->SyncPlayerCatalog(target.version, ToJson(PlayerDataVisualsList{playerDataList}).ToText(),
                                             {this, &PlayerCatalogSyncUI::OnSyncPlayerCatalogRes});
}

void PlayerCatalogSyncUI::OnGetAllEmblems(bool res, const std::vector<EmblemDataDefinition>& emblemsList, const Target& target) {
    if (!res) return ShowOutcome(false, "False");
    if (emblemsList.empty()) return ifResultLog->SetText("[OnGetAllEmblems] There are not rows in the source catalog. Sync aborted.");
    GameServer::Instance()->SetURL(target.backendURL);
    BlackNorl::Instance()->SyncEmblemCatalog(target.version, ToJson(EmblemDataDefinitionList{emblemsList}).ToText(),
                                             {this, &PlayerCatalogSyncUI::OnSyncEmblemCatalogRes});
}

void PlayerCatalogSyncUI::ShowOutcome(bool res, const std::string& str) {
    ifResultLog->SetText(Format(res ? "Sync Ok. Res: {0}" : "Sync Error. Res: {0}", str));
}

}   // namespace korvanta
