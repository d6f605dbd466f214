#include "game/tools/makers/popup_player_list.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/canvas/button.h"
#include "engine/canvas/input_field.h"
#include "engine/canvas/rect.h"
#include "engine/scene/value_types.h"
#include "game/data/net/black_norl.h"
#include "game/identity/players/player_appearance.h"
#include "game/tools/makers/player_editor.h"
#include "game/tools/makers/player_editor_menu.h"
#include "game/tools/makers/player_editor_popup_manager.h"
#include "game/tools/makers/popup_loading.h"

namespace korvanta {

void PopupPlayerList::Describe(Fields<PopupPlayerList>& f) {
    using L = PopupPlayerList;
    f("playerItemTemplate", &L::playerItemTemplate).Required();
    f.Operation("OnClose", &L::OnClose), f.Operation("PrevPage", &L::PrevPage), f.Operation("NextPage", &L::NextPage);
}

void PopupPlayerList::LoadPlayerList(std::vector<PlayerDefShort> list) {
    playerList = std::move(list);
    RefreshList();
}

void PopupPlayerList::RefreshList() {
    for (const auto& row : playerItemList) engine::Destroy(row);
    playerItemList.clear();
    const float high = Owner().Get<Rect>()->Size().y;
    const int end = std::min(firstPageIdx + pageItemCount, static_cast<int>(playerList.size()));
    for (int i = firstPageIdx; i < end; ++i) {
        const std::string& id = playerList[i].pid;
        Object& row = Clone(*playerItemTemplate, &Owner());
        row.SetName(Format("Player-{0}", i));
        row.SetLocalPosition({0, high - 100 - 80 * static_cast<float>(i - firstPageIdx), 0});
        row.GetBelow<InputField>()->SetQuietly(id);
        for (Button* button : row.GetAllBelow<Button>())
            if (button->Owner().Name() == "cmdLoad") button->SetListener({this, [this, id] { OnLoadPlayer(id); }});
            else if (button->Owner().Name() == "cmdRemove") button->SetListener({this, [this, id] { OnRemovePlayer(id); }});
        playerItemList.emplace_back(row);
    }
}

void PopupPlayerList::Show(PopupPlayerListOnClose callback) {
    onCloseCb = std::move(callback);
    Owner().SetActive(true);
}

void PopupPlayerList::OnClose() {
    Hide();
    PlayerEditorMenu::Instance()->Show();
    if (onCloseCb) onCloseCb();
}

void PopupPlayerList::PrevPage() {
    if (firstPageIdx >= pageItemCount) firstPageIdx -= pageItemCount;
    RefreshList();
}

void PopupPlayerList::NextPage() {
    if (firstPageIdx + pageItemCount < static_cast<int>(playerList.size())) firstPageIdx += pageItemCount;
    RefreshList();
}

void PopupPlayerList::OnLoadPlayer(const std::string& playerId) {
    PopupLoading::Instance()->Show();
    BlackNorl::Instance()->GetPlayerData(playerId, {this, [this](bool res, std::shared_ptr<PlayerAppearance> look) {
                                                        PopupLoading::Instance()->Hide();
                                                        if (!res) {
                                                            Log::Warning("GetPlayerData returns false. Player not found?");
                                                            return PlayerEditorPopupManager::Instance()->Say("No such player");
                                                        }
                                                        PlayerEditor::Instance()->Show();
                                                        Hide();
                                                        PlayerEditor::Instance()->SetPlayerData(std::move(look));
                                                    }});
}

void PopupPlayerList::OnRemovePlayer(const std::string& playerId) {
    PopupLoading::Instance()->Show();
    BlackNorl::Instance()->RemovePlayer(
        playerId, {this, [this, playerId](bool res, const std::string&) {
                       PopupLoading::Instance()->Hide();
                       if (res) std::erase_if(playerList, [&](const auto& one) { return one.pid == playerId; });
                       PlayerEditorPopupManager::Instance()->Say(Format(res ? "Removed {0}" : "Not removed: {0}", playerId));
                       RefreshList();
                   }});
}

}   // namespace korvanta
