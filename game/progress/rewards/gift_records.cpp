/*
 * Turns the server's JSON for prizes, gift code answers and startup gifts into the game's own
 * structs. A startup gift carries its prizes as JSON text inside the JSON, so it is read in two
 * passes: FromJson copies the plain fields, then DeserializeGifts parses giftStrings into gifts.
 */
#include "game/progress/rewards/gift_records.h"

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

bool StartupGiftInfo::DeserializeGifts() {
    Log::Info("TRYING TO PARSE: {0}", msg);
    const auto container = Json::Parse(giftStrings);
    // The old prizes are cleared only after this check, so a text that cannot be read leaves gifts
    // as it was. An empty list passes and gives a gift without prizes.
    if (!container || !(*container)["content"].IsList()) return false;
    gifts.clear();
    for (const Json& prize : (*container)["content"].Items()) gifts.push_back(ReadPrize(prize));
    return true;
}

StartupGiftsResponse StartupGiftsResponse::FromJson(const Json& json) {
    StartupGiftsResponse response;
    if (!json["startupGiftsInfo"].IsList()) Log::Error("StartupGiftsResponse.DeserializeGifts: startupGiftsInfo is null");
    for (const Json& item : json["startupGiftsInfo"].Items()) {
        StartupGiftInfo gift;
        gift.id = MiniJSONUtils::GetInt64(item, "id", 0);
        gift.msg = MiniJSONUtils::GetString(item, "msg", "");
        gift.submsg = MiniJSONUtils::GetString(item, "submsg", "");
        gift.rewardImage = MiniJSONUtils::GetString(item, "rewardImage", "");
        gift.read = item["read"].AsBool();
        gift.giftStrings = MiniJSONUtils::GetString(item, "giftStrings", "");
        // giftStrings has to be filled before this call reads it. The gift is moved away only on
        // success, so the log below still has its id and text.
        if (gift.DeserializeGifts()) response.startupGiftsInfo.push_back(std::move(gift));
        else Log::Error("The gift {0} holds no prizes that can be read: {1}", gift.id, gift.giftStrings);
    }
    return response;
}

}   // namespace korvanta
