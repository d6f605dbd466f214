#pragma once
#include <vector>

#include "engine/canvas/image.h"
#include "game/ui/back_key.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

class Confetti;
class PooledObject;
enum class UnlockTypes;

// One thing that the new level brings.
class UnlockListItem final : public Component {
public:
    static void Describe(Fields<UnlockListItem>& f);
    void Init(const std::string& id, UnlockTypes unlockType);

    Ref<NorlUILayout> icon;   // "GAME_SECTION", "SETTING"
    Ref<NorlUIMeshText> descriptionText;
};

// The club has reached a new level and looks down at the ground that comes with it. That is loaded when the screen closes.
class LevelUpScreen final : public NorlUIScreen, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "LevelUpPopup";
    static void Describe(Fields<LevelUpScreen>& f);
    void OnDisable() override;

    void Close();
    bool OnBackKey() override {
        Close();
        return true;
    }

    Ref<NorlUIMeshText> newLevelText;
    Ref<Image> stadiumImage;
    Ref<Object> unlockListParent;
    Ref<NorlUITransition> transition;
    Ref<Confetti> confetti;

protected:
    void InitCommon() override;

private:
    void OnTransitionEnd(const NorlUIOnTransitionEndEvent&);

    std::vector<Ref<PooledObject>> poolObjects;
    bool canClose = false;
};

}   // namespace korvanta
