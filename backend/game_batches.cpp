/*
 * Hands out the content folder's tables as master lists, in answer to batches of commands. The
 * constructor notes each table's revision and prepares the reply that names them; Read turns a
 * table into its finished reply, at once or at the first request, and AnswerCommand returns these
 * stored texts for Answer to join. As a request may fill in a reply, calls must not overlap; the
 * backend's mutex sees to that.
 */
#include "backend/game_batches.h"

#include "backend/envelope.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "game/data/catalog/catalog_file.h"

namespace korvanta::backend {

using namespace engine;

constexpr std::size_t kBatchSize = 64u << 10;   // the game's own have some hundred bytes
constexpr std::size_t kCommandLimit = 256;      // in one batch
constexpr std::size_t kAnswerSize = 2u << 20;   // all lists together have 1.4 million
constexpr int kOk = 0, kError = 1;              // of one command

GameBatches::GameBatches(const std::filesystem::path& content, bool readsAllNow) {
    Json offered = Json::List();
    const KnowsId knows = IdsIn(content);
    // Given to the iterator so that a missing folder yields no entries instead of an exception;
    // the empty list is logged below.
    std::error_code missing;
    for (const auto& entry : std::filesystem::directory_iterator(content / "Catalog", missing)) {
        if (entry.path().extension() != ".json") continue;
        List list{.file = entry.path(), .revision = CatalogFile::Revision(ReadFile(entry.path()).value_or(""))};
        // Skipped before both the offer and `lists`, so a list that is not announced cannot be
        // fetched either.
        if (readsAllNow && !Read(list, knows)) {
            Log::Error("{0} is not handed out: players keep the one they have", entry.path().filename().string());
            continue;
        }
        const std::string id = entry.path().stem().string();
        offered.Add(Json::Object({{"id", id}, {"version", CatalogFile::version}, {"revision", list.revision}}));
        lists.emplace(id, std::move(list));
    }
    if (lists.empty()) Log::Error("The backend finds no tables in {0}", (content / "Catalog").string());
    versions = Json::Object({{"masterListVersions", offered.ToText()}}).ToText();
}

// What stands open in the file travels as text, with its colours as numbers: looks as they are, the others in Base64.
bool GameBatches::Read(List& list, const KnowsId& knows) {
    // Filled in beforehand for text that parses but is no list, where the parser has no problem to
    // report.
    Json::Problem problem{.line = 1, .text = "a table is a list of rows"};
    const auto table = Json::Parse(ReadFile(list.file).value_or(""), &problem);
    if (!table || !table->IsList()) {
        ReportContent(list.file.string(), problem.line, problem.text);
        return false;
    }
    // Lists read on request come without `knows` and skip this check.
    if (knows && !FindSlips(list.file.stem().string(), table->Items(), knows).empty()) return false;
    Json sent = Json::List();
    for (Json row : table->Items()) {
        // Goes over a copy of the members, because Set changes the row during the loop.
        for (const auto& [column, value] : JsonMembers(row.Members())) {
            if (!value.IsObject()) continue;
            const std::string record = CatalogFile::Record(value).ToText(Json::Style::Ascii);
            row.Set(column, column == "playerData" ? record : ToBase64(AsBytes(record)));
        }
        sent.Add(std::move(row));
    }
    // The rows travel as a JSON text inside the JSON, so the receiver has to parse twice.
    list.reply =
        Json::Object({{"status", kOk}, {"data", sent.ToText()}, {"version", CatalogFile::version}, {"revision", list.revision}}).ToText();
    return true;
}

std::string GameBatches::Answer(std::string_view operation, std::string_view commands) {
    if (commands.size() > kBatchSize) throw Refusal("Too many commands");
    const auto batch = Json::Parse(commands);
    if (operation != "batch" || !batch || !(*batch)["commands"].IsList()) throw Refusal("No batch");
    if ((*batch)["commands"].Size() > kCommandLimit) throw Refusal("Too many commands");
    // Put together as text, because the replies are finished JSON and can be large. This status is
    // for the batch: it stays 0 even if single commands fail, as each has its own.
    std::string answer = Format("{{\"status\":{0},\"time\":{1},\"cpuTime\":0,\"responses\":[", kOk, Clock::UtcNow().ToUnixMilliseconds());
    const char* comma = "";
    for (const Json& command : (*batch)["commands"].Items()) {
        answer += std::exchange(comma, ",") + Format("{{\"id\":{0},", command["id"].ToText());
        try {
            // Looks at what is there already, so the last reply may go past the limit: 300,000
            // bytes can take an answer from 2,000,000 to 2,300,000, and the commands after it are
            // refused.
            if (answer.size() > kAnswerSize) throw Refusal("Too much at once");
            // Must come before anything is added in this block: a Refusal after that would leave
            // two statuses in one response.
            const std::string& parameters = AnswerCommand(command);
            answer.reserve(answer.size() + parameters.size() + 100);   // may be large
            answer += Format("\"status\":{0},\"parameters\":", kOk);
            answer += parameters;
        } catch (const Refusal& refusal) {
            const Json parameters = Json::Object({{"error_description", refusal.what()}});
            answer += Format("\"status\":{0},\"parameters\":{1}", kError, parameters.ToText());
        }
        answer += '}';
    }
    return std::move(answer) + "]}";
}

const std::string& GameBatches::AnswerCommand(const Json& command) {
    const std::string& name = command["name"].AsText();
    if (name == "master_list_versions_read") return versions;
    // Other players' teams and the accounts of old are not offered.
    if (name != "master_list_read") throw Refusal("Unknown command " + name);
    const Json& wanted = command["parameters"];
    const auto list = lists.find(wanted["masterListId"].AsText());
    if (list == lists.end() || wanted["version"].AsInteger(CatalogFile::version) != CatalogFile::version)
        throw Refusal("Unknown master list");
    // A reply that was read once is kept, so later changes to the file are not seen. After a
    // failed read it stays empty, and the next request tries again.
    if (list->second.reply.empty() && !Read(list->second)) throw Refusal("The list cannot be read");
    return list->second.reply;
}

}   // namespace korvanta::backend
