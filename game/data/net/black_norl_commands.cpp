#include <stdexcept>

#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/device/platform.h"
#include "engine/scene/fields.h"
#include "game/core/string_util.h"
#include "game/data/net/black_norl.h"
#include "game/data/save/user_data_container.h"
#include "game/identity/crests/emblem_data_definition.h"
#include "game/identity/players/player_catalog_records.h"
#include "game/progress/rewards/gift_records.h"
#include "game/store/booster_pack_content.h"
#include "game/tools/makers/player_editor_menu.h"

// Every operation of the catalog and user-data server: what it sends, and what its caller gets.
namespace korvanta {

using Type = BZCommandType;

namespace {

int PlayersVersion() { return PlayerEditorMenu::CurrentPlayersVersion; }

std::string B64(std::string_view text) { return StringUtil::EncodeTo64(text); }
std::string B64(std::int64_t number) { return B64(ToText(number)); }

// The arguments of a command: whole numbers as they are, texts made ready by the caller.
template <class... Values> std::string Chunk(const Values&... values) {
    std::string chunk;
    ((chunk += (chunk.empty() ? "" : ".") + Format("{0}", values)), ...);
    return chunk;
}

// A callback for an answer's text, which is Base64 when it is good.
BlackNorlRes Decoded(BlackNorlRes cb) {
    return [cb](bool res, const std::string& data) {
        if (!res) return cb(false, data);
        std::string text;
        try {
            text = StringUtil::DecodeFrom64(data);
        } catch (const std::exception& error) {
            return cb(false, error.what());
        }
        cb(true, text);
    };
}

// For a record that travels as Base64 of its JSON. `read` may throw: then there is none.
template <class Record, class Read> BlackNorlRes Reading(Callback<bool, std::shared_ptr<Record>> cb, Read read) {
    return Decoded([cb, read](bool res, const std::string& data) {
        std::shared_ptr<Record> record;
        if (res)
            Guard("Reading a server's record", [&] {
                const auto json = Json::Parse(data);
                if (!json || !json->IsObject()) throw std::invalid_argument("no JSON object");
                record = std::make_shared<Record>(read(*json));
            });
        cb(record != nullptr, record);
    });
}
template <class Record> Record Described(const Json& json) {
    Record record;
    FromJson(record, json);
    return record;
}

BlackNorlRes WithoutText(BlackNorlRes cb) {
    return [cb](bool res, const std::string&) { cb(res, ""); };
}

// The makers' tools show no reason: it goes to the log.
BlackNorlRes Logged(const char* what, BlackNorlRes cb) {
    return [what, cb](bool res, const std::string& data) {
        if (!res) Log::Error("{0} failed: {1}", what, data);
        cb(res, data);
    };
}

}   // namespace

void BlackNorl::Send(const char* operation, Type type, std::string url, std::string name, std::string chunk, BlackNorlRes cb) {
    Log::Info("[BlackNorl] {0}. curCommand is null: {1}", operation, curCommand == nullptr);
    ExecuteCommandNowOrQueue(std::make_shared<BZCommand>(type, std::move(url), std::move(name), std::move(chunk), std::move(cb)));
}

void BlackNorl::AskCatalog(const char* operation, Type type, std::string name, std::string chunk, BlackNorlRes cb) {
    Send(operation, type, BZCommand::PlayerCatalogURL(), std::move(name), std::move(chunk), std::move(cb));
}

void BlackNorl::AskUserData(const char* operation, Type type, std::string name, std::string chunk, BlackNorlRes cb) {
    Send(operation, type, BZCommand::UserDataCatalogURL(), std::move(name), std::move(chunk), std::move(cb));
}

// --- signing in and the copy of the profile ---

void BlackNorl::CmdLoginUser(std::string_view socialId, BlackNorlRes cb) {
    AskUserData("CmdLoginUser", Type::CmdUserLogin, "lgin", Chunk(Platform::Current().appVersion, B64(socialId)), std::move(cb));
}

// "salt.copy", or "Item not found.salt" for an account without one
bool BlackNorl::TakeTokenSalt(bool res, std::string_view answer) {
    const auto parts = Split(answer, ".");
    const bool notFound = !res && answer.find("Item not found") != answer.npos;
    const auto salt = res ? ParseInteger(parts[0]) : notFound && parts.size() > 1 ? ParseInteger(parts[1]) : std::nullopt;
    if (salt) SetTokenSalt(*salt);
    return salt.has_value();
}

void BlackNorl::CmdUpdateUserData(std::int64_t userId, std::string_view userDataContainerJson, UpdateUserDataRes cb) {
    const auto answer = [cb](bool res, const std::string& data) {
        Log::Info("[CmdUpdateUserData] res: {0} data: {1}", res, data);
        const auto numbers = Split(data, ".");
        const auto revision = numbers.size() == 2 ? ParseInteger(numbers[0]) : std::nullopt;
        const auto hash = numbers.size() == 2 ? ParseInteger(numbers[1]) : std::nullopt;
        if (res && revision && hash) cb(true, false, *revision, *hash);
        else cb(false, res || data.find("Base Revision did not match") == data.npos, 0, 0);
    };
    AskUserData("CmdUpdateUserData", Type::CmdUpdateUserData, "uptudc", Chunk(GetToken(userId), B64(userId), B64(userDataContainerJson)),
                BlackNorlRes(answer));
}

static BlackNorlRes ReadContainer(const UserDataContainerRes& cb) {
    return [cb](bool res, const std::string& data) {
        std::shared_ptr<UserDataContainer> container;
        std::string failure = res ? "" : data;
        try {
            if (res) container = UserDataContainer::CreateFromSeverJSON(data);
        } catch (const std::exception& error) {
            failure = error.what();
        }
        cb(container != nullptr, failure, container);
    };
}

void BlackNorl::GetUserDataBySocId(std::string_view socialId, UserDataContainerRes cb) {
    AskUserData("GetUserDataBySocId", Type::CmdGetUserDataBySocId, "gudsocid", B64(socialId), ReadContainer(cb));
}

void BlackNorl::GetUserDataByUserId(std::int64_t userId, UserDataContainerRes cb) {
    AskUserData("GetUserDataByUserId", Type::CmdGetUserDataByUserId, "guduid", B64(userId), ReadContainer(cb));
}

void BlackNorl::GetUserDataByUserName(std::string_view userName, UserDataContainerRes cb) {
    AskUserData("GetUserDataByUserName", Type::CmdGetUserDataByUserName, "gudun", B64(userName), ReadContainer(cb));
}

void BlackNorl::CmdExistSocialId(std::string_view socialId, BlackNorlRes cb) {
    AskUserData("CmdExistSocialId", Type::CmdExistSocialId, "esocid", B64(socialId), std::move(cb));
}

void BlackNorl::CmdRemoveUser(std::int64_t userId, std::string_view socialId, BlackNorlRes cb) {
    AskUserData("CmdRemoveUser", Type::CmdRemoveUser, "rmsocid", Chunk(GetToken(userId), B64(userId), B64(socialId)), std::move(cb));
}

void BlackNorl::CmdRemoveUserEditorOnly(std::string_view, BlackNorlRes cb) {
    Log::Info("[BlackNorl] CmdRemoveUserEditorOnly. curCommand is null: {0}", curCommand == nullptr);
    cb(true, "");
}

// --- date, gifts, packs ---

void BlackNorl::GetDateTimeNow(GetServerDateRes cb) {
    const auto answer = [cb](bool res, const std::string& data) {
        const auto number = [&](std::size_t from, std::size_t length) {
            int value = 0;
            for (const char c : data.substr(from, length)) {
                if (c < '0' || c > '9') throw std::out_of_range("no date");
                value = value * 10 + (c - '0');
            }
            return value;
        };
        DateTime date;
        bool good = res && data.size() == 14;
        try {
            if (good) date = DateTime(number(0, 4), number(4, 2), number(6, 2), number(8, 2), number(10, 2), number(12, 2));
        } catch (const std::out_of_range&) {
            good = false;
        }
        cb(good, date);
    };
    AskCatalog("GetDateTimeNow", Type::CmdGetServerDate, "getserverdate", "", BlackNorlRes(answer));
}

void BlackNorl::CheckStartupGifts(std::string_view playerId, GetStartupGiftRes cb) {
    AskCatalog("CheckStartupGifts", Type::CmdCheckStartupGifts, "checkForStartupGifts", Chunk(PlayersVersion(), B64(playerId)),
               Reading(cb, StartupGiftsResponse::FromJson));
}

void BlackNorl::RedeemGiftCode(std::string_view code, GetGiftCodeRes cb) {
    AskCatalog("RedeemGiftCode", Type::CmdRedeemGiftCode, "redeemGiftCode", Chunk(PlayersVersion(), B64(code)),
               Reading(cb, PrizePacketDefinition::FromJson));
}

void BlackNorl::RedeemGiftCodeSocId(std::int64_t userId, std::string_view socialId, std::string_view code, BlackNorlRes cb) {
    Send("RedeemGiftCodeSocId", Type::CmdRedeemGiftCodeSocId, BZCommand::GiftConsoleURL(), "redgc",
         Chunk(GetToken(userId), B64(socialId), B64(code)), Decoded(cb));
}

void BlackNorl::OpenPack(std::int64_t userId, int packType, OpenPackRes cb) {
    AskCatalog("OpenPack", Type::CmdOpenPack, "openpack", Chunk(PlayersVersion(), userId, packType, 1),
               Reading(cb, BoosterPackContent::FromJson));
}

// --- looks ---

void BlackNorl::GetPlayerData(std::string_view playerId, GetPlayerDataRes cb) {
    const auto read = [](const Json& json) {
        Log::Info("{0}", json.ToText());
        return Described<PlayerAppearance>(json);
    };
    AskCatalog("GetPlayerData", Type::CmdGetPlayerData, "getplayerdata", Chunk(PlayersVersion(), B64(playerId)), Reading(cb, read));
}

// A list of records, of which the receiver gets nothing but the records.
template <class List, class Item>
static BlackNorlRes ReadingList(const char* what, Callback<bool, const std::vector<Item>&> cb, std::vector<Item> List::*items) {
    return Logged(what,
                  Reading<List>([cb, items](bool res, std::shared_ptr<List> list) { cb(res, res ? (*list).*items : std::vector<Item>()); },
                                Described<List>));
}

void BlackNorl::GetPlayerList(GetPlayerListRes cb) {
    AskCatalog("GetPlayerList", Type::CmdGetPlayerList, "getplayerlist", Chunk(PlayersVersion()),
               ReadingList("GetPlayerList", cb, &PlayerDefShortList::plist));
}

void BlackNorl::GetAllPlayers(int catalogVersion, GetAllPlayersRes cb) {
    AskCatalog("GetAllPlayers", Type::CmdGetAllPlayers, "getallplayerdata", Chunk(catalogVersion),
               ReadingList("GetAllPlayers", cb, &PlayerDataVisualsList::plist));
}

void BlackNorl::AddPlayer(const PlayerAppearance& playerData, BlackNorlRes cb) {
    AddPlayerJSON(ToJson(playerData).ToText(), std::move(cb));
}

void BlackNorl::AddPlayerJSON(std::string_view playerDataJson, BlackNorlRes cb) {
    const std::string pid = Json::Parse(playerDataJson).value_or(Json())["pid"].AsText();
    AskCatalog("AddPlayer", Type::CmdAddPlayer, "addplayer", Chunk(PlayersVersion(), B64(pid), B64(playerDataJson)), WithoutText(cb));
}

void BlackNorl::RemovePlayer(std::string_view playerId, BlackNorlRes cb) {
    AskCatalog("RemovePlayer", Type::CmdRemovePlayer, "remplayer", Chunk(PlayersVersion(), playerId), WithoutText(cb));
}

void BlackNorl::AddPlayerCatalogVersion(BlackNorlRes cb) {
    AskCatalog("AddPlayerCatalogVersion", Type::CmdAddPlayerVersion, "addplayerversion", "", Decoded(cb));
}

void BlackNorl::GetPlayerCatalogVersions(BlackNorlRes cb) {
    AskCatalog("GetPlayerCatalogVersions", Type::CmdGetPlayerVersions, "getplayerversions", "", Decoded(cb));
}

void BlackNorl::SyncPlayerCatalog(int catalogVersion, std::string_view playerListJson, BlackNorlRes cb) {
    AskCatalog("SyncPlayerCatalog", Type::CmdSyncPlayerCatalog, "syncplayercatalog", Chunk(catalogVersion, B64(playerListJson)),
               Logged("SyncPlayerCatalog", cb));
}

// --- crests ---

void BlackNorl::GetEmblemData(std::string_view emblemId, GetEmblemDataRes cb) {
    AskCatalog("GetEmblemData", Type::CmdGetEmblemData, "getemblem", Chunk(PlayersVersion(), B64(emblemId)),
               Reading(cb, Described<EmblemDataDefinition>));
}

void BlackNorl::GetEmblemList(GetEmblemListRes cb) {
    AskCatalog("GetEmblemList", Type::CmdGetEmblemList, "getemblemlist", Chunk(PlayersVersion()),
               Reading(cb, Described<EmblemDefShortList>));
}

void BlackNorl::GetAllEmblems(int catalogVersion, GetAllEmblemsRes cb) {
    AskCatalog("GetAllEmblems", Type::CmdGetAllEmblems, "getallemblemdata", Chunk(catalogVersion),
               ReadingList("GetAllEmblems", cb, &EmblemDataDefinitionList::elist));
}

void BlackNorl::UpdateEmblem(const EmblemDataDefinition& emblemData, BlackNorlRes cb) {
    const std::string json = ToJson(emblemData).ToText();
    Log::Info("{0}", json);
    AskCatalog("UpdateEmblem", Type::CmdUpdateEmblem, "updateemblem", Chunk(PlayersVersion(), B64(emblemData.eid), B64(json)),
               WithoutText(cb));
}

void BlackNorl::SyncEmblemCatalog(int catalogVersion, std::string_view emblemListJson, BlackNorlRes cb) {
    AskCatalog("SyncEmblemCatalog", Type::CmdSyncEmblemCatalog, "syncemblemcatalog", Chunk(catalogVersion, B64(emblemListJson)),
               Logged("SyncEmblemCatalog", cb));
}

}   // namespace korvanta
