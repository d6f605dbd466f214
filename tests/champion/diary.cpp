/*
 * Carries the tally of a run from one process to the next as an indented JSON file. Read and Write
 * mirror each other: a key must be spelled alike in both, and a member that only one of them
 * handles is lost between two visits.
 */
#include "tests/champion/diary.h"

#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/base/text.h"

namespace korvanta {

using engine::Json;

Diary Diary::Read(const std::filesystem::path& file) {
    Diary diary;
    const auto text = engine::ReadFile(file);
    const auto json = text ? Json::Parse(*text) : std::nullopt;
    // No file, or one that does not parse, gives a new diary with the defaults of the struct, such
    // as 52 for lastMatch. The caller is not told which of these it was.
    if (!json) return diary;
    const auto number = [&json](const char* key) { return static_cast<int>((*json)[key].AsInteger()); };
    diary.lastMatch = number("lastMatch"), diary.seed = static_cast<unsigned>(number("seed"));
    diary.seconds = (*json)["seconds"].AsNumber();
    diary.visits = number("visits"), diary.kills = number("kills"), diary.matches = number("matches"), diary.wins = number("wins"),
    diary.won = number("won"), diary.seasons = number("seasons"), diary.cups = number("cups");
    for (const auto& row : (*json)["curve"].Items()) diary.curve.push_back(row.AsText());
    for (const auto& moment : (*json)["moments"].Items())
        diary.moments.push_back({moment["time"].AsNumber(), moment["account"].AsText(), moment["isOfMatch"].AsBool()});
    diary.isOver = (*json)["isOver"].AsBool();
    return diary;
}

void Diary::Write(const std::filesystem::path& file) const {
    // Both are lists from the start, so that a diary without rows or moments still writes an empty
    // list under its key.
    Json json, rows = Json::List(), last = Json::List();
    json.Set("lastMatch", lastMatch), json.Set("seed", seed), json.Set("seconds", seconds), json.Set("visits", visits),
        json.Set("kills", kills), json.Set("matches", matches);
    json.Set("wins", wins), json.Set("isOver", isOver);
    for (const auto& row : curve) rows.Add(row);
    for (const auto& moment : moments)
        last.Add(Json::Object({{"time", moment.time}, {"account", moment.account}, {"isOfMatch", moment.isOfMatch}}));
    json.Set("won", won), json.Set("seasons", seasons), json.Set("cups", cups), json.Set("curve", rows), json.Set("moments", last);
    engine::WriteFile(file, json.ToText(Json::Style::Indented));
}

}   // namespace korvanta
