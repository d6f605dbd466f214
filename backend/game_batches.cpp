#include "backend/game_batches.h"

#include "backend/envelope.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "game/data/catalog/catalog_file.h"

namespace korvanta::backend {

using namespace engine;

constexpr std::size_t kCommandLimit = 256;   // in one batch
constexpr int kOk = 0, kError = 1;           // of one command

GameBatches::GameBatches(const std::filesystem::path& content) {
    std::error_code missing;
    for (const auto& entry : std::filesystem::directory_iterator(content / "Catalog", missing)) {
        if (entry.path().extension() != ".json") continue;
        lists.emplace(entry.path().stem().string(), List{entry.path(), CatalogFile::Revision(ReadFile(entry.path()).value_or(""))});
    }
    if (lists.empty()) Log::Error("The backend finds no tables in {0}", (content / "Catalog").string());
}

std::string GameBatches::Answer(std::string_view operation, std::string_view commands) const {
    const auto batch = Json::Parse(commands);
    if (operation != "batch" || !batch || !(*batch)["commands"].IsList()) throw Refusal("No batch");
    if ((*batch)["commands"].Size() > kCommandLimit) throw Refusal("Too many commands");
    Json responses = Json::List();
    for (const Json& command : (*batch)["commands"].Items()) {
        Json response;
        response.Set("id", command["id"]);
        try {
            response.Set("parameters", AnswerCommand(command));
            response.Set("status", kOk);
        } catch (const Refusal& refusal) {
            response.Set("parameters", Json::Object({{"error_description", refusal.what()}}));
            response.Set("status", kError);
        }
        responses.Add(std::move(response));
    }
    return Json::Object(
               {{"status", kOk}, {"time", Clock::UtcNow().ToUnixMilliseconds()}, {"cpuTime", 0}, {"responses", std::move(responses)}})
        .ToText();
}

Json GameBatches::AnswerCommand(const Json& command) const {
    const std::string& name = command["name"].AsText();
    if (name == "master_list_versions_read") return ReadVersions();
    if (name == "master_list_read") return ReadList(command["parameters"]);
    // Other players' teams and the accounts of old are not offered.
    throw Refusal("Unknown command " + name);
}

Json GameBatches::ReadVersions() const {
    Json versions = Json::List();
    for (const auto& [id, list] : lists)
        versions.Add(Json::Object({{"id", id}, {"version", CatalogFile::version}, {"revision", list.revision}}));
    return Json::Object({{"masterListVersions", versions.ToText()}});
}

// What stands open in the file travels as text, with its colours as numbers: looks as they are, the others in Base64.
static std::string ForSending(std::string_view rows) {
    Json sent = Json::List();
    const Json table = Json::Parse(rows).value_or(Json());
    for (Json row : table.Items()) {
        for (const auto& [column, value] : JsonMembers(row.Members())) {
            if (!value.IsObject()) continue;
            const std::string record = CatalogFile::Record(value).ToText(Json::Style::Ascii);
            row.Set(column, column == "playerData" ? record : ToBase64(AsBytes(record)));
        }
        sent.Add(std::move(row));
    }
    return sent.ToText();
}

Json GameBatches::ReadList(const Json& parameters) const {
    const auto list = lists.find(parameters["masterListId"].AsText());
    if (list == lists.end() || parameters["version"].AsInteger(CatalogFile::version) != CatalogFile::version)
        throw Refusal("Unknown master list");
    return Json::Object({{"status", kOk},
                         {"data", ForSending(ReadFile(list->second.file).value_or(""))},
                         {"version", CatalogFile::version},
                         {"revision", list->second.revision}});
}

}   // namespace korvanta::backend
