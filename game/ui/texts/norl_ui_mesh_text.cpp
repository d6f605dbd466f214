/*
 * Ties the localisation logic to the life of a mesh text: creation shows the text, and enabling
 * and disabling enter it in the list of active texts and take it out.
 */
#include "game/ui/texts/norl_ui_mesh_text.h"

#include "engine/scene/value_types.h"
#include "game/core/frame_norl.h"
#include "game/ui/texts/warp_mesh_text.h"

namespace korvanta {

void NorlUIMeshText::Describe(Fields<NorlUIMeshText>& f) {
    f.Base<MeshText>();
    f.Base<NorlUILocalizedText>();
}

void NorlUIMeshText::OnCreate() {
    MeshText::OnCreate();
    Init();
}

void NorlUIMeshText::OnEnable() {
    MeshText::OnEnable();
    NorlUILocalization::Instance().AddActiveNorlUIText(*this);
    Enabled();
}

void NorlUIMeshText::OnDisable() {
    Disabled();
    NorlUILocalization::Instance().RemoveActiveNorlUIText(*this);
    MeshText::OnDisable();
}

void NorlUIMeshText::Init() {
    // Fetched first, because the base Init may apply held tags, and AfterTags then needs it to
    // warp.
    warpText = Owner().Get<WarpMeshText>();
    NorlUILocalizedText::Init();
}

void NorlUIMeshText::UpdateWarp() {
    if (warpText) warpText->ForceWarp();
}

void NorlUIMeshText::ReportTags(const std::string& problem) const { FrameNorl::LogError(problem, ToText()); }

}   // namespace korvanta
