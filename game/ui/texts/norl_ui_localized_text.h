#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/canvas/label.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

class NorlUI;
class NorlUITextRoot;
class NorlUIScreenParameters;

// What both text components do: show one text of one table, with values in its {placeholders}, in the player's language.
//   <NorlUIMeshText style="title" uniqueId="Title"/>
// Without a `uniqueId` the text stays as it was designed. Texts of one screen share the table that its root names.
class NorlUILocalizedText {
public:
    static void Describe(Fields<NorlUILocalizedText>& f);
    virtual ~NorlUILocalizedText();

    // The values of all placeholders, in the order in which the text names them. Those that come before the text is
    // first shown are kept until then. Names that other people typed go through EscapeMarkup first.
    void SetTags(std::vector<NorlUITextValue> values);
    NorlUILocalizedText& SetTag(std::string_view key, NorlUITextValue value);
    static bool GetTags(std::string_view text, std::vector<std::string>& tagsKeys);   // "{name}"; "{{" begins none

    void RefreshText();
    bool FindTable();   // whether it need not wait for one any longer
    virtual void OnRefreshLanguage(std::string_view language);
    virtual void OnInit(const std::shared_ptr<NorlUIScreenParameters>& parameters);
    virtual void Init();

    std::string GetLocaleXML() const;   // empty: the text is not translated
    const std::string& GetUniqueId() const { return uniqueId; }
    NorlUITextRoot* GetTextRoot() const;
    NorlUI* GetNorlUI() const;   // the screen that the text stands on
    void ShowDebugFields(bool show);

    std::string customXML, uniqueId;

protected:
    virtual Label& Shown() = 0;
    const Label& Shown() const { return const_cast<NorlUILocalizedText*>(this)->Shown(); }
    virtual float ScaledSize(float size) const { return size; }   // as far as the component can show it
    virtual void ShowUnfilled(const std::string& text) = 0;       // some values are missing
    virtual void ReportTags(const std::string& problem) const = 0;
    virtual void AfterTags() {}

    void Localize(std::string_view xml, std::string_view textId);
    void Enabled();   // the hooks of the components
    void Disabled();

    std::string originalText;
    float originalFontSize = 0;

private:
    void UpdateTextFromTags();

    std::string localizedText;
    std::vector<std::string> tagsKeys;
    std::optional<std::map<std::string, NorlUITextValue, std::less<>>> tagsValues;
    std::optional<std::vector<NorlUITextValue>> dynamicVars;   // came before the text was initialised
    bool hasTags = false, initialized = false, awaitsTable = false, debugFieldsVisible = false;
    std::string lastDisableLanguage;
};

}   // namespace korvanta
