#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/json.h"
#include "game/core/engine.h"
#include "game/progress/vocabulary.h"

// Gifts as the server sends them.
namespace korvanta {

Prize ReadPrize(const Json& json);

enum class GIFTCODE_RESULT {
    CLAIM_GIFT_CODE_OK = 0,
    CLAIM_GIFT_CODE_NOT_FOUND = 1,
    CLAIM_GIFT_CODE_ALREADY_CLAIMED = 2,
    CLAIM_GIFT_CODE_USED = 3
};

// What a gift code has brought.
struct PrizePacketDefinition {
    GIFTCODE_RESULT result = GIFTCODE_RESULT::CLAIM_GIFT_CODE_OK;
    Prize prize;
    static PrizePacketDefinition FromJson(const Json& json);
};

// A gift for everybody, with the words that announce it. Its id tells each device whether it has had it.
struct StartupGiftInfo {
    std::int64_t id = 0;
    std::string msg, submsg, rewardImage;
    bool read = false;
    std::string giftStrings;    // the prizes as JSON
    std::vector<Prize> gifts;   // the same, unpacked
    bool DeserializeGifts();    // false for what is no list of prizes
};

struct StartupGiftsResponse {
    std::vector<StartupGiftInfo> startupGiftsInfo;
    static StartupGiftsResponse FromJson(const Json& json);   // with the gifts unpacked, but for broken ones
};

}   // namespace korvanta
