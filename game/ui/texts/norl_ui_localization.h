#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/xml.h"
#include "game/core/singleton.h"
#include "game/ui/texts/text_id.h"

namespace korvanta {

class NorlUIMeshText;
class NorlUILocalizedText;
class NorlUIText;

struct NorlUITranslation {
    std::string Id, Text;
    float Scale = 1;   // of the letters; 0: the text says nothing about it
};

// A table of texts, one for each screen and a few that all share.
struct NorlUITranslations {
    std::string Xml;   // its name
    std::vector<NorlUITranslation> Translations;

    // From a <localization> element.
    static NorlUITranslations Parse(const XmlNode& localization);
};

// A whole language in one document, for translators who try out their work in the running game.
struct NorlUILanguage {
    std::string Language;
    std::vector<NorlUITranslations> Xmls;

    // From an <xmls> document; none when it is not one.
    static std::optional<NorlUILanguage> Parse(std::string_view document);
};

enum class NorlUILocalizationNumberFormat { General, Currency, Decimal, Scientific, FixedPoint, Number, NumberNoDecimals, Percent };

// How a language writes numbers. Digits stand in groups of one size; 0: in a row.
struct NorlUINumberFormatInfo {
    int numberDecimalDigits = 2, numberGroupSize = 3;
    std::string numberDecimalSeparator = ".", numberGroupSeparator = ",";
    int currencyDecimalDigits = 2, currencyGroupSize = 3;
    std::string currencyDecimalSeparator = ".", currencyGroupSeparator = ",", currencySymbol = "$";

    std::string Format(std::int64_t number, NorlUILocalizationNumberFormat format) const;
};

// Every text that the player reads, from "Localization/<language>/<table>". What a language lacks is shown in the
// default one.
class NorlUILocalization final : public Singleton<NorlUILocalization> {
public:
    static constexpr const char* DEFAULT_LANGUAGE = "en-US";

    const std::vector<std::string>& Languages();
    const std::string& GetCurrentLanguage() const { return currentLanguage; }
    void SetCurrentLanguage(std::string_view language);   // all texts on the screen follow

    // The second reference holds until the language changes.
    std::string GetText(std::string_view xml, std::string_view id, std::string_view defaultText);
    float GetTextScale(std::string_view xml, std::string_view id, float defaultScale);
    std::unordered_map<std::string, std::string> GetAllTexts(std::string_view xml);   // the current language's alone
    std::vector<std::string> GetAllTextsIds(std::string_view xml);
    bool ExistsXml(std::string_view xml);

    const NorlUINumberFormatInfo& GetNumberFormatInfo();
    std::string FormatNumber(std::int64_t number, NorlUILocalizationNumberFormat format) {
        return GetNumberFormatInfo().Format(number, format);
    }

    // Texts stand here while they are shown.
    void AddActiveNorlUIText(NorlUIText& text);
    void AddActiveNorlUIText(NorlUIMeshText& text);
    void RemoveActiveNorlUIText(NorlUIText& text);
    void RemoveActiveNorlUIText(NorlUIMeshText& text);

    // Pooled rows are made outside any screen: their texts wait until they stand on one.
    void AwaitTable(NorlUILocalizedText& text) { awaiting.push_back(&text); }
    void ForgetAwaiting(NorlUILocalizedText& text) { std::erase(awaiting, &text); }
    void FindAwaitedTables();   // each frame

    void Reset();   // reads all tables anew
    void SetDebugLanguage(NorlUILanguage language);
    bool DebugFieldsVisible() const { return debugFieldsVisible; }
    void SetShowDebugFields(bool show);

protected:
    void Initialize() override;

private:
    struct Hash {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    template <class T> using Map = std::unordered_map<std::string, T, Hash, std::equal_to<>>;
    using Table = Map<NorlUITranslation>;

    const Table* Load(std::string_view xml) { return Load(locale, xml, currentLanguage); }
    const Table* LoadDefaultLocale(std::string_view xml) { return Load(defaultLocale, xml, DEFAULT_LANGUAGE); }
    const Table* Load(Map<Table>& tables, std::string_view xml, std::string_view language);
    std::optional<std::vector<NorlUITranslation>> LoadTranslations(std::string_view xml, std::string_view language) const;
    static const NorlUITranslation* Find(const Table* table, std::string_view id);
    int GetNumber(std::string_view id, int otherwise);
    std::string GetNumberText(std::string_view id, std::string_view otherwise) { return GetText("NumberFormatInfo", id, otherwise); }

    std::string currentLanguage = DEFAULT_LANGUAGE;
    Map<Table> locale, defaultLocale;
    std::vector<std::string> languages;
    std::optional<NorlUILanguage> debugLanguage;
    std::optional<NorlUINumberFormatInfo> numberFormatInfo;
    std::vector<Ref<NorlUIText>> activeTexts;
    std::vector<Ref<NorlUIMeshText>> activeMeshTexts;
    std::vector<NorlUILocalizedText*> awaiting;
    std::uint64_t treeSeen = 0;
    bool debugFieldsVisible = false;
};

// A text in the player's language: Text("Missions", "NoOthers"). tests/check_texts sees to it that those named in code exist;
// one that is missing shows other words, or else its id.
inline std::string Text(std::string_view table, std::string_view id, std::string_view otherwise) {
    return NorlUILocalization::Instance().GetText(table, id, otherwise);
}
inline std::string Text(std::string_view table, std::string_view id) { return Text(table, id, id); }
inline std::string Text(TextId text) { return Text(text.table, text.id); }

// A text that is made when somebody asks for it, in the language of that moment.
class NorlUITextProxy {
public:
    virtual ~NorlUITextProxy() = default;
    virtual std::string ToText() const = 0;
};

// What may stand in a text's placeholder. Whole numbers are written the way the player's language does.
class NorlUITextValue {
public:
    NorlUITextValue(std::nullptr_t) : text("null") {}
    NorlUITextValue(const char* value) : text(value ? value : "null") {}
    NorlUITextValue(std::string value) : text(std::move(value)) {}
    NorlUITextValue(std::string_view value) : text(value) {}
    NorlUITextValue(bool value) : text(value ? "True" : "False") {}
    NorlUITextValue(float value) : text(engine::ToText(value)) {}
    NorlUITextValue(double value) : text(engine::ToText(value)) {}
    template <class T>
    requires(std::is_integral_v<T> && !std::is_same_v<T, char>) NorlUITextValue(T value)
        : isNumber(true), number(static_cast<std::int64_t>(value)) {}
    template <class T>
    requires std::is_base_of_v<NorlUITextProxy, T> NorlUITextValue(T value) : proxy(std::make_shared<T>(std::move(value))) {}

    std::string ToText() const { return proxy ? proxy->ToText() : isNumber ? engine::ToText(number) : text; }
    std::string ToTagText() const;

private:
    std::string text;
    bool isNumber = false;
    std::int64_t number = 0;
    std::shared_ptr<const NorlUITextProxy> proxy;
};

class NorlUILocalizationTextProxy final : public NorlUITextProxy {
public:
    NorlUILocalizationTextProxy(std::string xml, std::string textId)
        : xml(std::move(xml)), textId(std::move(textId)), defaultText(this->xml + "." + this->textId) {}
    NorlUILocalizationTextProxy(std::string xml, std::string textId, std::string defaultText)
        : xml(std::move(xml)), textId(std::move(textId)), defaultText(std::move(defaultText)) {}
    std::string ToText() const override { return NorlUILocalization::Instance().GetText(xml, textId, defaultText); }

private:
    std::string xml, textId, defaultText;
};

class NorlUILocalizationReplaceTextProxy final : public NorlUITextProxy {
public:
    NorlUILocalizationReplaceTextProxy(NorlUITextValue source, std::string text, NorlUITextValue withText)
        : source(std::move(source)), text(std::move(text)), withText(std::move(withText)) {}
    std::string ToText() const override { return Replace(source.ToText(), text, withText.ToText()); }

private:
    NorlUITextValue source;
    std::string text;
    NorlUITextValue withText;
};

class NorlUILocalizationNumberFormatProxy final : public NorlUITextProxy {
public:
    NorlUILocalizationNumberFormatProxy(std::int64_t number, NorlUILocalizationNumberFormat format) : number(number), format(format) {}
    std::string ToText() const override { return NorlUILocalization::Instance().FormatNumber(number, format); }

private:
    std::int64_t number;
    NorlUILocalizationNumberFormat format;
};

}   // namespace korvanta
