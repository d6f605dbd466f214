/*
 * Looks up a text by table and id, fills its {tags} and shows it on a label, again after each
 * change of language. Localize does the main work: it fetches the text, lists its tag names, sets
 * the size, then passes the text on as it is or by way of the tag methods. Values that come before
 * Init, or while the table is still awaited, are held until Localize has a text to fill. A text
 * disabled during a change of language catches up in Enabled.
 */
#include "game/ui/texts/norl_ui_localized_text.h"

#include "engine/scene/value_types.h"
#include "game/tools/overlays/text_debug.h"
#include "game/ui/norl_ui_panel.h"
#include "game/ui/texts/norl_ui_text_root.h"

namespace korvanta {

void NorlUILocalizedText::Describe(Fields<NorlUILocalizedText>& f) {
    f("customXML", &NorlUILocalizedText::customXML);
    f("uniqueId", &NorlUILocalizedText::uniqueId);
    f("originalText", &NorlUILocalizedText::originalText);
    f("originalFontSize", &NorlUILocalizedText::originalFontSize).Range(0, 1000);
}

void NorlUILocalizedText::Init() {
    // Only an empty field is filled from the label, so a later Init does not take a translated
    // text for the designed one.
    if (originalText.empty()) originalText = Shown().text;
    // 0 stands for "not captured yet". ScaledSize keeps it comparable with what the component can
    // show: where it truncates, 24.6 becomes 24.
    if (originalFontSize == 0) originalFontSize = ScaledSize(Shown().Settings().size);
    // Must come before RefreshText: SetTags, which Localize calls for held values, would otherwise
    // only put them back.
    initialized = true;
    RefreshText();
}

void NorlUILocalizedText::Enabled() {
    if (!lastDisableLanguage.empty() && lastDisableLanguage != NorlUILocalization::Instance().GetCurrentLanguage())
        OnRefreshLanguage(NorlUILocalization::Instance().GetCurrentLanguage());
}

void NorlUILocalizedText::Disabled() { lastDisableLanguage = NorlUILocalization::Instance().GetCurrentLanguage(); }

void NorlUILocalizedText::RefreshText() {
    Localize(GetLocaleXML(), uniqueId);
    // Also records the language now shown, so that Enabled does not repeat the work.
    lastDisableLanguage = NorlUILocalization::Instance().GetCurrentLanguage();
}

void NorlUILocalizedText::OnRefreshLanguage(std::string_view) {
    // What code has written itself is not ours to take back.
    if (!uniqueId.empty() || hasTags) RefreshText();
}

void NorlUILocalizedText::OnInit(const std::shared_ptr<NorlUIScreenParameters>&) {
    initialized = true;
    RefreshText();
}

void NorlUILocalizedText::Localize(std::string_view xml, std::string_view textId) {
    float scale = 1;
    const bool awaits = xml.empty() && !textId.empty();
    // A text that stands under no NorlUI yet is queued once, as its parent may still come. Under a
    // screen there is nothing to wait for, so that is an error.
    if (awaits && !awaitsTable) {
        if (GetNorlUI()) Log::Error("{0}: no table for the text {1}: its screen has no NorlUITextRoot", Shown().ToText(), textId);
        else NorlUILocalization::Instance().AwaitTable(*this), awaitsTable = true;
    }
    if (xml.empty() || textId.empty()) {
        localizedText = originalText;
    } else {
        auto& texts = NorlUILocalization::Instance();
        // A call that brings its own table ends the wait.
        if (std::exchange(awaitsTable, false)) texts.ForgetAwaiting(*this);
        // Serves as fallback and as marker in one: with table "Shop" and id "Title" the label
        // shows "!MISSING Shop.Title!", and the comparison below logs it.
        const std::string missing = Format("!MISSING {0}.{1}!", xml, textId);
        localizedText = texts.GetText(xml, textId, missing);
        if (localizedText == missing) Log::Error("There is no text {0}.{1}", xml, textId);
        scale = texts.GetTextScale(xml, textId, 1);
        // Through copies: the arguments may be these very fields.
        std::string newXML(xml), newId(textId);
        // Kept for the next refresh. From now on GetLocaleXML returns this table and no longer
        // asks the root.
        customXML = std::move(newXML), uniqueId = std::move(newId);
    }
    hasTags = GetTags(localizedText, tagsKeys);

    // The size as designed stays with the look's style, until a text wants another.
    const float size = scale == 1 ? originalFontSize : ScaledSize(originalFontSize * scale);
    // Reckoned from the designed size, so scales do not pile up: 30 at 0.5 gives 15, and the next
    // text at 1 gives 30 again.
    if (Label& label = Shown(); size > 0 && size != label.Settings().size) {
        label.size = size;
        label.MarkText();
    }

    if (awaitsTable) {
        Shown().SetText(localizedText);
    } else if (!hasTags) {
        if (dynamicVars || tagsValues) ReportTags("Text doesn't have tags!");
        Shown().SetText(localizedText);
    } else if (dynamicVars) {
        // Emptied before use, so held values are applied once; later refreshes fill the text from
        // tagsValues.
        SetTags(*std::exchange(dynamicVars, std::nullopt));
    } else {
        UpdateTextFromTags();
    }
}

// Scans from left to right: "Hi {name}, {{b} {}" yields only "name". A doubled brace is stepped
// over as a pair, an empty pair gives no key, and a brace that is never closed counts as plain
// text.
bool NorlUILocalizedText::GetTags(std::string_view text, std::vector<std::string>& tagsKeys) {
    tagsKeys.clear();
    for (std::size_t i = 0; i + 1 < text.size();) {
        const std::size_t end = text[i] == '{' && text[i + 1] != '{' ? text.find('}', i) : text.npos;
        if (end != text.npos) {
            if (end > i + 1) tagsKeys.emplace_back(text.substr(i + 1, end - i - 1));
            i = end + 1;
        } else {
            i += text[i] == '{' && text[i + 1] == '{' ? 2 : 1;
        }
    }
    return !tagsKeys.empty();
}

void NorlUILocalizedText::SetTags(std::vector<NorlUITextValue> values) {
    if (!initialized || awaitsTable) {
        dynamicVars = std::move(values);
        return;
    }
    if (!hasTags) return ReportTags("Text doesn't have tags!");
    if (values.size() != tagsKeys.size())
        return ReportTags(Format("Missing tags values, {0} where given but {1} where required", values.size(), tagsKeys.size()));
    if (!tagsValues) tagsValues.emplace();
    // Drops values of tags that this text does not have. Left in, they would make the counts
    // differ in UpdateTextFromTags, and the text would stay unfilled.
    std::erase_if(*tagsValues, [this](const auto& value) { return std::ranges::find(tagsKeys, value.first) == tagsKeys.end(); });
    for (std::size_t i = 0; i < values.size(); ++i) tagsValues->insert_or_assign(tagsKeys[i], std::move(values[i]));
    UpdateTextFromTags();
    AfterTags();
}

// Stores by name, also before the text is ready. With "{a} of {b}", setting a leaves the text
// unfilled, and setting b completes it.
NorlUILocalizedText& NorlUILocalizedText::SetTag(std::string_view key, NorlUITextValue value) {
    if (initialized && !awaitsTable && !hasTags) {
        ReportTags("Text doesn't have tags!");
        return *this;
    }
    if (!tagsValues) tagsValues.emplace();
    tagsValues->insert_or_assign(std::string(key), std::move(value));
    if (initialized && !awaitsTable) UpdateTextFromTags();
    return *this;
}

void NorlUILocalizedText::UpdateTextFromTags() {
    std::string filled = localizedText;
    bool isComplete = tagsValues.has_value();
    if (tagsValues) {
        // A text that names a tag twice has fewer values than tags, and stays as it is.
        if (tagsKeys.size() != tagsValues->size()) return Shown().SetText(localizedText);
        for (const auto& key : tagsKeys) {
            const auto value = tagsValues->find(key);
            if (value == tagsValues->end()) isComplete = false;
            else filled = Replace(filled, "{" + key + "}", value->second.ToTagText());
        }
    }
    if (isComplete) Shown().SetText(std::move(filled));
    else ShowUnfilled(filled);
}

NorlUILocalizedText::~NorlUILocalizedText() {
    // The localisation must not keep a waiting text that is gone.
    if (awaitsTable) NorlUILocalization::Instance().ForgetAwaiting(*this);
}

bool NorlUILocalizedText::FindTable() {
    if (!Shown().IsRunning() || (GetLocaleXML().empty() && !GetNorlUI())) return false;
    // Cleared here, so that Localize does not call ForgetAwaiting in the midst of this.
    awaitsTable = false;
    RefreshText();   // which says so, when the screen names no table
    return true;
}

std::string NorlUILocalizedText::GetLocaleXML() const {
    if (!customXML.empty()) return customXML;
    const NorlUITextRoot* root = GetTextRoot();
    return root ? root->LocaleXML() : "";
}

NorlUITextRoot* NorlUILocalizedText::GetTextRoot() const {
    // The search begins at the parent: a root on the text's own object does not count.
    const Object* parent = Shown().Owner().Parent();
    return parent ? parent->GetAbove<NorlUITextRoot>() : nullptr;
}

NorlUI* NorlUILocalizedText::GetNorlUI() const {
    for (const Object* object = Shown().Owner().Parent(); object; object = object->Parent()) {
        const auto* panel = object->Get<NorlUIPanel>();
        if (panel && panel->NorlUI()) return panel->NorlUI();
        if (auto* root = object->Get<NorlUI>()) return root;
    }
    return nullptr;
}

void NorlUILocalizedText::ShowDebugFields(bool show) {
    if (debugFieldsVisible == show) return;
    debugFieldsVisible = show;
    Object& object = Shown().Owner();
    if (show) object.Add<NorlUITextDebug>();
    else if (auto* shown = object.Get<NorlUITextDebug>()) Destroy(*shown);
}

}   // namespace korvanta
