/*
 * Wraps answers for the catalog and user-data protocol and takes its arguments apart. Arguments
 * only splits the text at first; each part is decoded when a getter asks for it, and a malformed
 * one throws a Refusal, which the backend turns into a Failure. Getters do not check the index, so
 * it must be below the count given to the constructor.
 */
#include "backend/envelope.h"

#include "engine/base/bytes.h"
#include "engine/base/text.h"

namespace korvanta::backend {

using namespace engine;

std::string Result(std::string_view payload) { return Format("[res]{0}[/res]", payload); }
std::string Failure(std::string_view reason) { return Format("[err]{0}[/err]", reason); }
std::string Encoded(std::string_view text) { return ToBase64(AsBytes(text)); }
std::string EncodedJson(const Json& json) { return Encoded(json.ToText(Json::Style::Ascii)); }

// With a count of 3, "5.YQ==.x.y" becomes "5", "YQ==" and "x.y". A count of 1 takes the whole
// text, even an empty one; too few points are refused.
Arguments::Arguments(std::string_view text, std::size_t count) {
    while (parts.size() + 1 < count) {
        const auto point = text.find('.');
        if (point == text.npos) throw Refusal("Missing argument");
        parts.emplace_back(text.substr(0, point));
        text.remove_prefix(point + 1);
    }
    parts.emplace_back(text);
}

std::int64_t Arguments::Number(std::size_t index) const {
    const auto number = ParseInteger(parts[index]);
    if (!number) throw Refusal("Invalid argument");
    return *number;
}

std::string Arguments::Text(std::size_t index) const {
    const auto bytes = FromBase64(parts[index]);
    if (!bytes) throw Refusal("Invalid argument");
    return std::string(AsText(*bytes));
}

std::int64_t Arguments::EncodedNumber(std::size_t index) const {
    const auto number = ParseInteger(Text(index));
    if (!number) throw Refusal("Invalid argument");
    return *number;
}

Json Arguments::Record(std::size_t index) const {
    auto json = Json::Parse(Text(index));
    if (!json || !json->IsObject()) throw Refusal("Invalid argument");
    return std::move(*json);
}

}   // namespace korvanta::backend
