/*
 * Makes the component types of the interface known to ComponentType in one call: texts and their
 * effects, and also transitions, layouts, buttons and dialogs. Register takes the class as its
 * template argument, so a new line here needs the header that declares the class.
 */
#include "game/ui/texts/register_texts.h"

#include "engine/scene/component.h"
#include "game/ui/flow/norl_ui_pop_front_transition.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/popups/dialog_msg_box.h"
#include "game/ui/texts/norl_ui_images_over_text.h"
#include "game/ui/texts/norl_ui_language_manager.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/texts/norl_ui_text.h"
#include "game/ui/texts/norl_ui_text_root.h"
#include "game/ui/texts/warp_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"
#include "game/ui/widgets/norl_ui_button_recorder.h"
#include "game/ui/widgets/norl_ui_grid_sizers.h"
#include "game/ui/widgets/norl_ui_layout.h"
#include "game/ui/widgets/ui_mesh_graphic.h"

namespace korvanta {

void RegisterTexts() {
    ComponentType::Register<NorlUILanguageManager>();
    ComponentType::Register<NorlUIText>();
    ComponentType::Register<NorlUIMeshText>();
    ComponentType::Register<NorlUITextRoot>();
    ComponentType::Register<WarpMeshText>();
    // Has its own line although it builds on WarpMeshText: a derived type is registered by itself,
    // not through its base.
    ComponentType::Register<MeshTextCurve>();
    ComponentType::Register<NorlUIImagesOverText>();
    ComponentType::Register<TextCharacterShadow>();
    ComponentType::Register<UIMeshGraphic>();
    ComponentType::Register<UIAnimatedMeshGraphic>();
    ComponentType::Register<UISkinnedMeshGraphic>();

    // From here on the types are no texts, but they share this call; whoever looks for the
    // registration of a transition or a layout finds it here.
    ComponentType::Register<NorlUIPopFrontTransition>();
    ComponentType::Register<NorlUITransitionPro>();
    ComponentType::Register<NorlUILayout>();
    ComponentType::Register<NorlUIGridLayoutGroupAutoCellSizer>();
    ComponentType::Register<NorlUIGridLayoutGroupAutoWidth>();
    ComponentType::Register<NorlUIGridLayoutGroupCellSizer>();
    ComponentType::Register<NorlUIGridLayoutGroupForceColumns>();

    ComponentType::Register<NorlUIButton>();
    ComponentType::Register<NorlUIToggle>();
    ComponentType::Register<NorlUIButtonRepeat>();
    ComponentType::Register<NorlUIPopupButton>();
    ComponentType::Register<NorlUITab>();
    ComponentType::Register<NorlUIProgressBar>();
    ComponentType::Register<NorlUIButtonRecorder>();

    // The message boxes are registered one by one beside their manager.
    ComponentType::Register<DialogManager>();
    ComponentType::Register<DialogMsgBoxSimple>();
    ComponentType::Register<StaysChosen>();
    ComponentType::Register<DialogMsgBoxWithCharacter>();
}

}   // namespace korvanta
