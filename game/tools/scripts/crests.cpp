/*
 * Draws crests through the emblem cache and writes them as pictures, either random ones on a
 * single sheet or those of the teams as separate files. Drawing takes several frames, so both
 * commands return kLater until AreDrawn says that their batch is ready. The ids of that batch stay
 * in a shared list between the tries, and the command clears it when it has finished.
 */
#include <filesystem>

#include "engine/canvas/look.h"
#include "game/identity/crests/emblem_cache.h"
#include "game/identity/crests/emblem_catalogs.h"
#include "game/identity/crests/emblem_data_definition.h"
#include "game/tools/scripts/subjects.h"

namespace korvanta {

// Kept while the crests of one line are drawn; it is asked again in each frame.
static std::vector<std::string> drawn;

// A line passes through here in steps: it waits until the cache has no drawing left to do, hands
// over its batch, and waits again. A filled list tells that the batch was handed over, so
// makeBatch is called once and random crests are not drawn anew in each frame.
static bool AreDrawn(const std::function<EmblemCache::Batch()>& makeBatch) {
    auto* cache = EmblemCache::IfAny();
    if (!cache || !cache->EmblemsWereGenerated()) return false;
    if (!drawn.empty()) return true;
    auto batch = makeBatch();
    // Copied before the batch is moved into the cache.
    drawn = batch.emblemIds;
    cache->GenerateEmblemsIfNecessary(std::move(batch));
    return false;
}

static std::string DrawRandomCrests(const Words& words) {
    const auto amount = words.size() == 3 && words[0] == "crests" ? NumberAt(words, 1) : std::nullopt;
    if (!amount || *amount < 1 || *amount > 100) return "it is: random crests 20 FILE.png";
    const auto makeBatch = [&amount] {
        EmblemCache::Batch batch;
        for (int i = 0; i < *amount; ++i) {
            batch.emblemIds.push_back(Format("random{0}", i));
            batch.emblemsJson.push_back(EmblemDataDefinition::Random().ToJson());
        }
        return batch;
    };
    if (!AreDrawn(makeBatch)) return kLater;

    constexpr int kColumns = 5, kCell = 280;
    const int count = static_cast<int>(drawn.size());
    // The number of rows is rounded up: 20 crests need (20 + 4) / 5 = 4 rows and 21 need 5, so the
    // sheets are 1400 by 1120 and 1400 by 1400.
    Picture sheet(kColumns * kCell, (count + kColumns - 1) / kColumns * kCell, LookColor("plumUp"));
    for (int i = 0; i < count; ++i) {
        auto& cache = *EmblemCache::Instance();
        const auto& id = drawn[i];
        const auto crest = cache.GetEmblemTexture(id);
        if (!crest) return "a crest has not been drawn";
        const Picture& picture = std::as_const(*crest).Pixels();
        for (int y = 0; y < picture.height; ++y)
            for (int x = 0; x < picture.width; ++x) {
                // Each crest begins 12 pixels inside its cell. Number 7 is in column 2 and row 1,
                // so its corner is at 572, 292.
                const int toX = i % kColumns * kCell + 12 + x, toY = i / kColumns * kCell + 12 + y;
                const Color above = picture.At(x, y), below = sheet.At(toX, toY);
                // Lays the crest over the sheet by its opacity: 1 over 0.6 at an opacity of 0.25
                // gives 0.25 + 0.45 = 0.7. The result is opaque.
                const auto mix = [&above](float a, float b) { return a * above.a + b * (1 - above.a); };
                sheet.Set(toX, toY, {mix(above.r, below.r), mix(above.g, below.g), mix(above.b, below.b), 1});
            }
        // The next sheet uses the same ids from "random0" on, so these must leave the cache for
        // new crests to be drawn under them.
        cache.RemoveEmblemFromCache(id);
    }
    drawn.clear();
    return sheet.Write(words[2]) ? "" : "the sheet cannot be written";
}

static std::string DrawTeamCrests(const Words& words) {
    if (words.size() != 2 || words[0] != "crests") return "it is: team crests FOLDER";
    const auto makeBatch = [] { return EmblemCache::Batch{.emblemIds = EmblemsMasterList::Instance().GetEntriesKeys()}; };
    if (!AreDrawn(makeBatch)) return kLater;

    std::error_code error;
    // With an error code this does not throw; a folder that cannot be made shows when the first
    // crest is written.
    std::filesystem::create_directories(words[1], error);
    const auto write = [&words](const std::shared_ptr<Texture>& crest, const std::string& name) {
        return crest && std::as_const(*crest).Pixels().Write(std::filesystem::path(words[1]) / (name + ".png"));
    };
    for (const auto& id : drawn) {
        const auto& cache = *EmblemCache::Instance();
        // Both sizes must be there and be written; a missing texture counts as a failure too.
        if (!write(cache.GetEmblemTexture(id), id) || !write(cache.GetSmallEmblemTexture(id), id + "_small"))
            return "the crest " + id + " cannot be written";
    }
    drawn.clear();
    return "";
}

void AddCrestCommands() {
    AddScriptCommand("random", Waits, DrawRandomCrests);
    AddScriptCommand("team", Waits, DrawTeamCrests);
}

}   // namespace korvanta
