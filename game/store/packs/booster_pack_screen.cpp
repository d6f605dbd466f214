#include "game/store/packs/booster_pack_screen.h"

#include "engine/scene/value_types.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/store/booster_pack_content.h"
#include "game/store/booster_pack_manager.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

void BoosterPackScreen::Describe(Fields<BoosterPackScreen>& f) {
    f.Operation("CloseAndContinueToMainMenu", &BoosterPackScreen::CloseAndContinueToMainMenu);
}

void BoosterPackScreen::CloseAndContinueToMainMenu() {
    auto& packs = *BoosterPackManager::Instance();
    if (const auto content = packs.GetNextOpenedPack()) packs.GrantOpenedPack(*content);
    UserDataManager::Instance().Save(false);
    NorlUIManager::Instance()->DeactivateGUI(GUIName);
    Post(EvnShowFlyingObjects(FlyingObjectTypes::UNSPECIFIED));
    Post(EvnPrizeScreenClose::notifier);
}

}   // namespace korvanta
