/*
 * Holds one request to a text-based server from its making to its answer. A command gets its
 * address, operation, arguments and receiver when it is built, is started by Execute and then
 * needs Update each frame until IsFinished is true. Without those updates neither an answer nor
 * the time limit is noticed.
 */
#pragma once
#include <memory>
#include <string>

#include "engine/net/http.h"
#include "game/core/engine.h"

namespace korvanta {

enum class CommandState { NotYetExecuted = 0, Executing = 1, Executed = 2, TimeOut = 3 };

// Here the type decides only which answers are logged. What the server is asked to do stands in
// cmdName, so the two have to be chosen to match.
enum class BZCommandType {
    CmdAddPlayer = 0,
    CmdAddPlayerVersion = 1,
    CmdCheckStartupGifts = 2,
    CmdExistSocialId = 3,
    CmdGetAllEmblems = 4,
    CmdGetAllPlayers = 5,
    CmdGetEmblemData = 6,
    CmdGetEmblemList = 7,
    CmdGetPlayerData = 8,
    CmdGetPlayerList = 9,
    CmdGetPlayerVersions = 10,
    CmdGetServerDate = 11,
    CmdGetUserDataBySocId = 12,
    CmdGetUserDataByUserId = 13,
    CmdGetUserDataByUserName = 14,
    CmdOpenPack = 15,
    CmdRedeemGiftCode = 16,
    CmdRedeemGiftCodeSocId = 17,
    CmdRemovePlayer = 18,
    CmdRemoveUser = 19,
    CmdRemoveUserEditorOnly = 20,
    CmdSyncEmblemCatalog = 21,
    CmdSyncPlayerCatalog = 22,
    CmdUpdateEmblem = 23,
    CmdUpdateUserData = 24,
    CmdUserLogin = 25
};

// The payload of an answer, or why there is none.
using BlackNorlRes = Callback<bool, const std::string&>;

// One question to the catalog and user-data server: an operation's name and its arguments in one text.
class BZCommand {
public:
    // One limit for all commands. Update reads it each frame, so a change also counts for those
    // under way.
    static inline float TimeOut = 30;   // seconds
    static constexpr const char* ResBegin = "[res]";
    static constexpr const char* ResEnd = "[/res]";
    static constexpr const char* ResErrBegin = "[err]";
    static constexpr const char* ResErrEnd = "[/err]";

    BZCommand(BZCommandType commandType, std::string url, std::string cmdName, std::string cmdChunk, BlackNorlRes cbRes);
    virtual ~BZCommand() = default;

    void Execute();
    void Update();   // once a frame while it is under way
    // Finished does not mean successful: a failed request ends as Executed too, and only the
    // receiver's bool tells them apart. It turns false again when the command is executed anew.
    bool IsFinished() const { return state == CommandState::Executed || state == CommandState::TimeOut; }
    CommandState GetState() const { return state; }
    BZCommandType GetCommandType() const { return commandType; }
    const std::string& Name() const { return cmdName; }
    const std::string& Chunk() const { return cmdChunk; }

    // The only place that calls the receiver. An override has to call this version, or the
    // receiver, which is private to this class, never hears of the end.
    virtual void CommandResponse(bool res, const std::string& data, float responseTime);

    static std::string PlayerCatalogURL();
    static std::string UserDataCatalogURL();
    static std::string GiftConsoleURL();

private:
    CommandState state = CommandState::NotYetExecuted;
    std::string url;
    std::shared_ptr<HttpRequest> www;
    // True from Execute until the answer or the time limit; outside that span Update does nothing,
    // so each run is answered once.
    bool waiting = false;
    float accumTime = 0;
    // Kept as a double because frame steps are tiny beside a clock reading; only their difference
    // is narrowed to float.
    double lastTime = 0;
    std::string cmdName, cmdChunk;
    BlackNorlRes cbRes;
    BZCommandType commandType;
};

}   // namespace korvanta
