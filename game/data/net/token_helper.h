#pragma once
#include <cstdint>

namespace korvanta {

// What shows the user-data server that a request comes from whom it gave the salt to.
class TokenHelper {
public:
    static std::int64_t GetToken(std::int64_t userId, std::int64_t tokenSalt);
};

}   // namespace korvanta
