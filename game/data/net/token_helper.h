#pragma once
#include <cstdint>

namespace korvanta {

// What shows the user-data server that a request comes from whom it gave the salt to.
class TokenHelper {
public:
    // What a token says of the user's id, in its upper half. The server knows the mask too.
    static constexpr std::uint64_t UpperPart(std::int64_t userId) { return (static_cast<std::uint64_t>(userId) & 0x5BD1E995) << 32; }
    static std::int64_t GetToken(std::int64_t userId, std::int64_t tokenSalt);
};

}   // namespace korvanta
