#pragma once
#include <vector>

#include "engine/canvas/image.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

class SelectBallScreen;

// A ball among all that there are; one that the club has can be touched.
class ItemBall final : public Component {
public:
    static void Describe(Fields<ItemBall>& f);

    void SetId(int newId, bool isAvailable);
    void SetBallScreenRef(SelectBallScreen& screen) { selectBallScreen = screen; }
    void Select() { selected->SetActive(true); }
    void Unselect() { selected->SetActive(false); }
    void Refresh(bool isAvailable);   // for developers

    Ref<Image> Icon;
    Ref<NorlUIButton> button;
    Ref<Object> selected, locked;
    std::shared_ptr<Material> grayedMaterial;   // of a ball that is still to be won

private:
    void OnClick();

    int id = 0;
    Ref<SelectBallScreen> selectBallScreen;
};

// All balls, won or not. A touch takes one to the next match.
class SelectBallScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "SelectBall";
    static void Describe(Fields<SelectBallScreen>& f);
    void OnDisable() override;

    void SelectBall(int ball);
    void Refresh();
    void RefreshScreen();   // for developers: what is owned has changed

    Ref<NorlUIMeshText> ballNameText, ballCountText;
    Ref<Object> Container, hint;   // the second says where the others come from
    Ref<RawImage> view;

protected:
    void InitCommon() override;
    void OnAboutToBeHidden() override;

private:
    ItemBall* ItemOf(int ball) const;

    std::vector<Ref<ItemBall>> pooledObjects;   // that of ball 1 first
    Ref<ItemBall> selectedItem;
};

}   // namespace korvanta
