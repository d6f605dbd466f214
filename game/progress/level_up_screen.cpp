#include "game/progress/level_up_screen.h"

#include <algorithm>

#include "engine/base/enums.h"
#include "engine/scene/resources.h"
#include "engine/scene/routine.h"
#include "engine/scene/scenes.h"
#include "engine/scene/value_types.h"
#include "game/app/scene_loader.h"
#include "game/core/audio_manager.h"
#include "game/core/pool.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/user_unlocks_data.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/widgets/confetti.h"

namespace korvanta {

void UnlockListItem::Describe(Fields<UnlockListItem>& f) {
    f("icon", &UnlockListItem::icon).Required();
    f("descriptionText", &UnlockListItem::descriptionText).Required();
}

void UnlockListItem::Init(const std::string& id, UnlockTypes unlockType) {
    if (unlockType == UnlockTypes::MINI_GAME) return;
    icon->LoadFromLayout(EnumName(unlockType));
    const std::string name = Text("Cups", id);
    descriptionText->SetMeshText("LevelUpPopup", EnumName(unlockType));
    descriptionText->SetTags({name});
}

void LevelUpScreen::Describe(Fields<LevelUpScreen>& f) {
    using L = LevelUpScreen;
    f("newLevelText", &L::newLevelText).Required();
    f("stadiumImage", &L::stadiumImage).Required();
    f("unlockListParent", &L::unlockListParent).Required();
    f("transition", &L::transition).Required();
    f("confetti", &L::confetti).Required();
    f.Operation("Close", &L::Close);
}

void LevelUpScreen::InitCommon() {
    constexpr int kGrounds = 10;
    const int level = Profile().userLevel;
    transition->TransitionEndEvent.Add(this, &LevelUpScreen::OnTransitionEnd);
    newLevelText->SetTags({level});
    stadiumImage->SetSprite(Resources::Load<Sprite>(Format("Levels/StadiumLevel{0}", std::min(level, kGrounds))));
    PlaySound(SndId::MissionComplete);
    Delay(0.7f, this, [this] { confetti->Burst(); });   // when the title has landed
    for (const auto& unlock : UserUnlocksData::Instance().GetLevelUnlocks(level)) {
        if (!unlock.isBuilt) continue;
        PooledObject* row = TakeFromPool("UnlockListItem", *unlockListParent);
        if (!row) return;
        row->Owner().Get<UnlockListItem>()->Init(unlock.id, unlock.unlockType);
        poolObjects.push_back(row);
    }
}

void LevelUpScreen::OnTransitionEnd(const NorlUIOnTransitionEndEvent&) { canClose = true; }

void LevelUpScreen::Close() {
    if (!canClose) return;
    UserDataManager::Instance().updateUserEnergy = true;
    NorlUIManager::Instance()->DeactivateGUI(GUIName);
    // Over the map or a match the ground comes with the way back to the menu.
    if (Scenes::Active().Name().starts_with("Stadium")) SceneLoader::Instance().ReloadStadium("");
}

void LevelUpScreen::OnDisable() {
    canClose = false;   // another level may come meanwhile, and then it does not open anew
    ReturnToPool(poolObjects);
}

}   // namespace korvanta
