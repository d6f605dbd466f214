#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/template.h"
#include "game/core/singleton.h"
#include "game/identity/players/player_catalog_records.h"

namespace korvanta {

using PopupPlayerListOnClose = Callback<>;

// The ids of a catalog's looks, page by page, to load or to remove.
class PopupPlayerList final : public SceneSingleton<PopupPlayerList> {
public:
    static constexpr int pageItemCount = 14;
    static void Describe(Fields<PopupPlayerList>& f);

    void LoadPlayerList(std::vector<PlayerDefShort> list);
    void RefreshList();
    void Show(PopupPlayerListOnClose callback);
    void Hide() { Owner().SetActive(false); }
    void OnClose();
    void PrevPage();
    void NextPage();

    void OnLoadPlayer(const std::string& playerId);
    void OnRemovePlayer(const std::string& playerId);

private:
    std::shared_ptr<Template> playerItemTemplate;
    std::vector<Ref<Object>> playerItemList;   // of the shown page
    int firstPageIdx = 0;                      // of the page's first row in the list
    std::vector<PlayerDefShort> playerList;
    PopupPlayerListOnClose onCloseCb;
};

}   // namespace korvanta
