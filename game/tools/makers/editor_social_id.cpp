/*
 * Draws the sign-in panel for developers and passes the chosen account to SocialPlatformManager.
 * The fields it edits are the same ones that SignIn reads, so a change counts from the next SignIn
 * on. Continue closes the panel and sets the account before it starts loading the game; the other
 * way round, loading would begin with the former account.
 */
#include "game/tools/makers/editor_social_id.h"

#include <imgui.h>

#include "engine/scene/scenes.h"
#include "engine/scene/value_types.h"
#include "game/app/game_app_manager.h"
#include "game/data/login/social_platform_manager.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/storage/local_storage.h"
#include "game/tools/tool_window.h"

namespace korvanta {

void EditorSocialId::Describe(Fields<EditorSocialId>& f) {
    f("simulateSocialLogic", &EditorSocialId::simulateSocialLogic);
    f("socialId", &EditorSocialId::socialId);
    f("socialName", &EditorSocialId::socialName);
    f("isVisible", &EditorSocialId::isVisible);
}

void EditorSocialId::OnStart() { Scenes::Keep(Owner().Root()); }

void EditorSocialId::SignIn() const {
    auto& social = SocialPlatformManager::Instance();
    // Without simulation the typed id and name stay in their fields, but empty ones are passed on
    // with the platform None.
    if (simulateSocialLogic) social.SetSocialId(socialId, socialName, false);
    else social.SetSocialId("", "", false, SocialPlatformType::None);
}

void EditorSocialId::Continue() {
    isVisible = false;
    SignIn();
    GameAppManager::Instance()->StartLoadingGame();
}

void EditorSocialId::OnGui() {
    if (!isVisible) return;
    const ToolWindow window(*this, "Sign-in", {100, 120});
    ImGui::TextUnformatted("EDITOR LOGIN OPTIONS\n(NOT USED ON DEVICES)");
    if (ImGui::Button("CLEAR LOCAL USER", {290, 80})) LocalStorage::Instance().DeleteAll(), LocalStorage::Instance().Save();
    ImGui::SameLine();
    // Goes by the socialId in the field, even while simulation is off and the field is hidden.
    if (ImGui::Button("CLEAR REMOTE USER", {290, 80})) UserDataManager::Instance().RemoveServerUserEditorOnly(socialId);
    ImGui::Checkbox("SIMULATE SOCIAL LOGIN", &simulateSocialLogic);
    if (simulateSocialLogic) {
        ToolWindow::Ask("SOCIAL ID", socialId);
        ToolWindow::Ask("SOCIAL NAME", socialName);
    }
    if (ImGui::Button("CONTINUE", {600, 80})) Continue();
}

}   // namespace korvanta
