/*
 * Turns pairs of name and value into the body of a form and back, with libcurl escaping each part
 * alone, so that a "&" or "=" inside a value cannot be taken for a separator.
 */
#include "engine/net/form.h"

#include <curl/curl.h>

#include "engine/base/text.h"

namespace engine {

static std::string EncodeUrl(std::string_view text) {
    if (text.empty()) return {};
    char* escaped = curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size()));
    std::string encoded = escaped;
    curl_free(escaped);
    return encoded;
}

std::string DecodeUrl(std::string_view text) {
    if (text.empty()) return {};   // a length of 0 means "up to the end" to the library
    int size = 0;
    char* plain = curl_easy_unescape(nullptr, text.data(), static_cast<int>(text.size()), &size);
    std::string decoded(plain, static_cast<std::size_t>(size));
    curl_free(plain);
    return decoded;
}

std::string EncodeForm(const HttpForm& form) {
    std::string encoded;
    for (const auto& [name, value] : form) {
        if (!encoded.empty()) encoded += '&';
        encoded += EncodeUrl(name) + '=' + EncodeUrl(value);
    }
    return encoded;
}

HttpForm DecodeForm(std::string_view encoded) {
    HttpForm form;
    // Plus signs must go before the escapes are read: "a%2Bb+c" becomes "a+b c", while the other
    // order would lose the real plus.
    for (const auto& field : Split(Replace(encoded, "+", " "), "&", false)) {
        const std::string_view text = field;
        // The first "=" divides, so "a=b=c" has the value "b=c". Without one, the whole field is a
        // name with an empty value.
        const auto equals = std::min(text.find('='), text.size());
        form.emplace_back(DecodeUrl(text.substr(0, equals)), DecodeUrl(text.substr(std::min(equals + 1, text.size()))));
    }
    return form;
}

}   // namespace engine
