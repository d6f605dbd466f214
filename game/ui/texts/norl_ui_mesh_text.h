/*
 * Makes one component both the mesh label and the localised text that writes to it. The ways to
 * set a text all lead to Localize, which remembers table and id for later refreshes.
 */
#pragma once
#include "game/ui/texts/norl_ui_localized_text.h"
#include "game/ui/texts/text_id.h"

namespace korvanta {

class WarpMeshText;

// The localised text of most screens. Bends along a curve where a WarpMeshText stands beside it.
class NorlUIMeshText final : public MeshText, public NorlUILocalizedText {
public:
    static void Describe(Fields<NorlUIMeshText>& f);
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    void SetMeshText(std::string_view xml, std::string_view textId) { Localize(xml, textId); }
    void SetMeshText(TextId text) { Localize(text.table, text.id); }
    // Stays with the table now in force.
    void SetMeshText(std::string_view textId) { Localize(GetLocaleXML(), textId); }
    void Init() override;
    void UpdateWarp();

protected:
    Label& Shown() override { return *this; }
    // Missing values leave their placeholders visible.
    void ShowUnfilled(const std::string& text) override { SetText(text); }
    void ReportTags(const std::string& problem) const override;
    void AfterTags() override { UpdateWarp(); }

private:
    Ref<WarpMeshText> warpText;
};

}   // namespace korvanta
