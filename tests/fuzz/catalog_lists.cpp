#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/loop/frame.h"
#include "engine/scene/resources.h"
#include "game/data/catalog/master_list.h"
#include "game/data/catalog/project_config_constants.h"

using namespace korvanta;

// A table that a server answers with, or a kept copy of one. The first byte chooses the table, the second whether all of
// it is random or one column of a row that is good.
//
// Watches game/data/catalog/master_list.cpp game/data/catalog/catalog_row.cpp game/core/mini_json_utils.cpp
// game/core/string_util.cpp engine/base/json.cpp
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    static const bool ready = [] {
        Log::SetQuiet(true);
        RegisterEngine();
        Clock::UseSimulated(DateTime(2018, 6, 1, 12));
        Resources::SetRoot("content");
        return true;
    }();
    if (!ready || size < 4) return 0;
    const auto& lists = ProjectConfigConstants::MasterLists();
    MasterListBase& list = *lists[data[0] % lists.size()];
    const std::string text(AsText({data + 4, size - 4}));
    if (data[1] % 4 == 0) {
        if (list.FromJson(text)) list.Init(1, 1, std::string(list.ToJson()));
        return 0;
    }
    Json rows = Json::List();
    static const auto shipped = [&] {
        std::vector<Json> all;
        for (const MasterListBase* one : lists)
            all.push_back(Json::Parse(Resources::ReadText("Catalog/" + one->MasterListId(), ".json")).value_or(Json()));
        return all;
    }();
    const Json& good = shipped[data[0] % lists.size()];
    if (good.Size() > 0) {
        Json row = good.Items()[data[2] % good.Size()];
        const auto member = row.Size() > 0 ? std::string(row.Members()[data[3] % row.Size()].first) : "Id";
        row.Set(member, data[1] % 4 == 1 ? Json(text) : Json::Parse(text).value_or(Json(text)));
        rows.Add(row);
    }
    list.TakeAnswer(Json::Object({{"status", 0}, {"version", 1}, {"revision", 1}, {"data", rows.ToText()}}));
    return 0;
}
