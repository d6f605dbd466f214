#include <stdexcept>

#include "engine/base/log.h"
#include "engine/base/seam.h"
#include "engine/base/text.h"
#include "engine/device/platform.h"
#include "game/core/string_util.h"
#include "game/data/net/black_norl.h"
#include "game/data/save/user_data_container.h"

// Every operation of the catalog and user-data server: what it sends, and what its caller gets.
namespace korvanta {

namespace {

constexpr int kPlayersVersion = 100;   // of the catalog of looks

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

void BlackNorl::Send(const char* operation, BZCommandType type, std::string url, std::string name, std::string chunk, BlackNorlRes cb) {
    Log::Info("[BlackNorl] {0}. curCommand is null: {1}", operation, curCommand == nullptr);
    ExecuteCommandNowOrQueue(std::make_shared<BZCommand>(type, std::move(url), std::move(name), std::move(chunk), std::move(cb)));
}

// --- signing in and the copy of the profile ---

void BlackNorl::CmdLoginUser(std::string_view socialId, BlackNorlRes cb) {
    Send("CmdLoginUser", BZCommandType::CmdUserLogin, BZCommand::UserDataCatalogURL(), "lgin", Chunk(Platform::Current().appVersion, B64(socialId)), std::move(cb));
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
    Send("CmdUpdateUserData", BZCommandType::CmdUpdateUserData, BZCommand::UserDataCatalogURL(), "uptudc",
         Chunk(GetToken(userId), B64(userId), B64(userDataContainerJson)), BlackNorlRes(answer));
}

static BlackNorlRes ReadContainer(const UserDataContainerRes& cb) {
    return [cb](bool res, const std::string& data) {
        std::shared_ptr<UserDataContainer> copy;
        std::string problem = res ? "" : data;
        try {
            if (res) copy = UserDataContainer::CreateFromSeverJSON(data);
        } catch (const std::exception& failure) {
            problem = failure.what();
        }
        cb(copy != nullptr, problem, copy);
    };
}

void BlackNorl::GetUserDataBySocId(std::string_view socialId, UserDataContainerRes cb) {
    Send("GetUserDataBySocId", BZCommandType::CmdGetUserDataBySocId, BZCommand::UserDataCatalogURL(), "gudsocid", B64(socialId), ReadContainer(cb));
}

void BlackNorl::GetUserDataByUserId(std::int64_t userId, UserDataContainerRes cb) {
    Send("GetUserDataByUserId", BZCommandType::CmdGetUserDataByUserId, BZCommand::UserDataCatalogURL(), "guduid", B64(userId), ReadContainer(cb));
}

void BlackNorl::GetUserDataByUserName(std::string_view userName, UserDataContainerRes cb) {
    Send("GetUserDataByUserName", BZCommandType::CmdGetUserDataByUserName, BZCommand::UserDataCatalogURL(), "gudun", B64(userName), ReadContainer(cb));
}

void BlackNorl::CmdExistSocialId(std::string_view socialId, BlackNorlRes cb) {
    Send("CmdExistSocialId", BZCommandType::CmdExistSocialId, BZCommand::UserDataCatalogURL(), "esocid", B64(socialId), std::move(cb));
}

void BlackNorl::CmdRemoveUser(std::int64_t userId, std::string_view socialId, BlackNorlRes cb) {
    Send("CmdRemoveUser", BZCommandType::CmdRemoveUser, BZCommand::UserDataCatalogURL(), "rmsocid",
         Chunk(GetToken(userId), B64(userId), B64(socialId)), std::move(cb));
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
    Send("GetDateTimeNow", BZCommandType::CmdGetServerDate, BZCommand::PlayerCatalogURL(), "getserverdate", "", BlackNorlRes(answer));
}

void BlackNorl::CheckStartupGifts(std::string_view playerId, GetStartupGiftRes cb) {
    Send("CheckStartupGifts", BZCommandType::CmdCheckStartupGifts, BZCommand::PlayerCatalogURL(), "checkForStartupGifts", Chunk(kPlayersVersion, B64(playerId)),
         Decoded([cb](bool, const std::string&) {
             SEAM("read the start-up gifts");
             cb(false, nullptr);
         }));
}

void BlackNorl::RedeemGiftCode(std::string_view code, GetGiftCodeRes cb) {
    Send("RedeemGiftCode", BZCommandType::CmdRedeemGiftCode, BZCommand::PlayerCatalogURL(), "redeemGiftCode", Chunk(kPlayersVersion, B64(code)),
         Decoded([cb](bool, const std::string&) {
             SEAM("read the gift");
             cb(false, nullptr);
         }));
}

void BlackNorl::RedeemGiftCodeSocId(std::int64_t userId, std::string_view socialId, std::string_view code, BlackNorlRes cb) {
    Send("RedeemGiftCodeSocId", BZCommandType::CmdRedeemGiftCodeSocId, BZCommand::GiftConsoleURL(), "redgc", Chunk(GetToken(userId), B64(socialId), B64(code)), Decoded(cb));
}

void BlackNorl::OpenPack(std::int64_t userId, int packType, OpenPackRes cb) {
    Send("OpenPack", BZCommandType::CmdOpenPack, BZCommand::PlayerCatalogURL(), "openpack", Chunk(kPlayersVersion, userId, packType, 1),
         Decoded([cb](bool, const std::string&) {
             SEAM("read the pack's content");
             cb(false, nullptr);
         }));
}

// --- looks ---

void BlackNorl::GetPlayerData(std::string_view playerId, GetPlayerDataRes cb) {
    Send("GetPlayerData", BZCommandType::CmdGetPlayerData, BZCommand::PlayerCatalogURL(), "getplayerdata", Chunk(kPlayersVersion, B64(playerId)),
         Decoded([cb](bool, const std::string&) {
             SEAM("read the look");
             cb(false, nullptr);
         }));
}

void BlackNorl::RemovePlayer(std::string_view playerId, BlackNorlRes cb) {
    Send("RemovePlayer", BZCommandType::CmdRemovePlayer, BZCommand::PlayerCatalogURL(), "remplayer", Chunk(kPlayersVersion, playerId), WithoutText(cb));
}

void BlackNorl::AddPlayerCatalogVersion(BlackNorlRes cb) {
    Send("AddPlayerCatalogVersion", BZCommandType::CmdAddPlayerVersion, BZCommand::PlayerCatalogURL(), "addplayerversion", "", Decoded(cb));
}

void BlackNorl::GetPlayerCatalogVersions(BlackNorlRes cb) {
    Send("GetPlayerCatalogVersions", BZCommandType::CmdGetPlayerVersions, BZCommand::PlayerCatalogURL(), "getplayerversions", "", Decoded(cb));
}

void BlackNorl::SyncPlayerCatalog(int catalogVersion, std::string_view playerListJson, BlackNorlRes cb) {
    Send("SyncPlayerCatalog", BZCommandType::CmdSyncPlayerCatalog, BZCommand::PlayerCatalogURL(), "syncplayercatalog", Chunk(catalogVersion, B64(playerListJson)),
         Logged("SyncPlayerCatalog", cb));
}

void BlackNorl::SyncEmblemCatalog(int catalogVersion, std::string_view emblemListJson, BlackNorlRes cb) {
    Send("SyncEmblemCatalog", BZCommandType::CmdSyncEmblemCatalog, BZCommand::PlayerCatalogURL(), "syncemblemcatalog", Chunk(catalogVersion, B64(emblemListJson)),
         Logged("SyncEmblemCatalog", cb));
}

}   // namespace korvanta
