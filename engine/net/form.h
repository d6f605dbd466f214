#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

using HttpForm = std::vector<std::pair<std::string, std::string>>;   // in the order sent

// As it travels: "op=batch&text=a%26b". A plus sign reads as a space.
std::string EncodeForm(const HttpForm& form);
HttpForm DecodeForm(std::string_view encoded);
std::string DecodeUrl(std::string_view text);   // of one part of an address, where a plus sign is itself

}   // namespace engine
