#pragma once
#include <string>

namespace korvanta {

// Who comes on for whom, by their ids.
struct SubstitutionData {
    std::string playerIn, playerOut;
};

}   // namespace korvanta
