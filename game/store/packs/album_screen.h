#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/canvas/scroll_view.h"
#include "game/core/pool.h"
#include "game/squad/cards/player_portrait.h"
#include "game/ui/back_key.h"
#include "game/ui/norl_ui_screen.h"

namespace korvanta {

// Every player who can be collected, page by page: whom the club has ever had, and whose places are still free.
class AlbumScreen final : public NorlUIScreen, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "CardsScreen";
    static void Describe(Fields<AlbumScreen>& f);
    void OnDisable() override;
    bool OnBackKey() override;

    void OnCategorySelected(const std::string& categoryId, bool force);
    void ShowCard(const std::shared_ptr<PlayerDataProps>& card);
    void CloseDetails();

    Ref<ScrollView> sectionScrollRect, categoriesScrollRect;
    Ref<Object> albumSection, categorySelectorsParent;
    Ref<Object> cardDetailsArea, cardDetailParent;
    Ref<PlayerPortraitElement> detailCard;
    Ref<NorlUIMeshText> title, count;
    Ref<Image> corner;
    Ref<Object> hint;   // where those come from who are missing

protected:
    void InitCommon() override;

private:
    void LoadCards();

    std::vector<Ref<PooledObject>> albumTogglesList, cardsList;
    std::string currentCategoryId;
};

}   // namespace korvanta
