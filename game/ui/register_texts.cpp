/*
 * Makes the component classes for texts known to ComponentType, apart from the other UI classes;
 * RegisterUI calls this before it registers its own.
 */
#include "game/ui/register_texts.h"

#include "engine/scene/component.h"
#include "game/ui/norl_ui_language_manager.h"
#include "game/ui/norl_ui_mesh_text.h"
#include "game/ui/norl_ui_text.h"
#include "game/ui/norl_ui_text_root.h"
#include "game/ui/warp_mesh_text.h"

namespace korvanta {

void RegisterTexts() {
    ComponentType::Register<NorlUILanguageManager>();
    ComponentType::Register<NorlUIText>();
    ComponentType::Register<NorlUIMeshText>();
    ComponentType::Register<NorlUITextRoot>();
    ComponentType::Register<WarpMeshText>();
    ComponentType::Register<MeshTextCurve>();
}

}   // namespace korvanta
