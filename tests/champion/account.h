#pragma once
#include <string>

namespace korvanta {

// What a player would miss if it were gone or twice there, and what stands beside it in one line a thing. Empty before the
// profile has been read.
std::string TellAccount();
std::string TellDifference(const std::string& before, const std::string& after);   // between two such accounts
bool HasPaidForNothing(const std::string& before, const std::string& after);

}   // namespace korvanta
