#pragma once
#include <cstdint>
#include <string>

namespace korvanta {

// A whole number as the player's language writes it: 12,450 or 12 450.
std::string ShownNumber(std::int64_t number);
std::string ShownNumber(const std::string& number);   // as it stands in a table; what is none stays as it is
std::string ShownDecimals(std::string number);        // "3.8 %" as "3,8 %" where that is the custom

}   // namespace korvanta
