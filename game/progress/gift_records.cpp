#include "game/progress/gift_records.h"

#include <stdexcept>

#include "engine/base/log.h"
#include "game/core/mini_json_utils.h"

namespace korvanta {

Prize ReadPrize(const Json& json) {
    return {.type = static_cast<PrizeItemType>(MiniJSONUtils::GetInt32(json, "type", 0)),
            .id = MiniJSONUtils::GetString(json, "id", ""),
            .amount = MiniJSONUtils::GetInt32(json, "amount", 0)};
}

PrizePacketDefinition PrizePacketDefinition::FromJson(const Json& json) {
    return {.result = static_cast<GIFTCODE_RESULT>(MiniJSONUtils::GetInt32(json, "result", 0)), .prize = ReadPrize(json["prize"])};
}

void StartupGiftInfo::DeserializeGifts() {
    Log::Info("TRYING TO PARSE: {0}", msg);
    const auto container = Json::Parse(giftStrings);
    if (!container || !(*container)["content"].IsList()) throw std::invalid_argument("no prizes in \"" + giftStrings + "\"");
    gifts.clear();
    for (const Json& prize : (*container)["content"].Items()) gifts.push_back(ReadPrize(prize));
}

StartupGiftsResponse StartupGiftsResponse::FromJson(const Json& json) {
    StartupGiftsResponse response;
    if (!json["startupGiftsInfo"].IsList()) Log::Error("StartupGiftsResponse.DeserializeGifts: startupGiftsInfo is null");
    for (const Json& item : json["startupGiftsInfo"].Items()) {
        auto& gift = response.startupGiftsInfo.emplace_back();
        gift.id = MiniJSONUtils::GetInt64(item, "id", 0);
        gift.msg = MiniJSONUtils::GetString(item, "msg", "");
        gift.submsg = MiniJSONUtils::GetString(item, "submsg", "");
        gift.rewardImage = MiniJSONUtils::GetString(item, "rewardImage", "");
        gift.read = item["read"].AsBool();
        gift.giftStrings = MiniJSONUtils::GetString(item, "giftStrings", "");
        gift.DeserializeGifts();
    }
    return response;
}

}   // namespace korvanta
