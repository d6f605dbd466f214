/*
 * Draws crests on demand and keeps their textures by id. Requests become orders in a queue;
 * OnFrame hands the front one to the shared generator, and OnGenerated takes it off, stores the
 * texture and calls the order's callback. A batch is a chain on top of that: it places one order
 * at a time, and the callback of each places the next. Crests of the user or with custom JSON go
 * straight into the same queue, without a look at what is already stored.
 */
#include "game/identity/crests/emblem_cache.h"

#include <utility>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/catalog/project_config_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_info.h"
#include "game/identity/crests/emblem_catalogs.h"
#include "game/identity/crests/emblem_data_definition.h"
#include "game/identity/crests/emblem_generator.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/cards/team_master_list.h"

namespace korvanta {

using TexturePtr = std::shared_ptr<Texture>;

// Empty for what is no Base64.
static std::string DefinitionFrom64(std::string_view base64) { return std::string(AsText(FromBase64(base64).value_or(Bytes()))); }

// Null has two meanings here: the id is not in the map, or it was entered with a null texture
// because it has no definition. Code that must tell them apart asks the map with contains.
static TexturePtr FindIn(const std::unordered_map<std::string, TexturePtr>& textures, const std::string& id) {
    const auto found = textures.find(id);
    return found == textures.end() ? nullptr : found->second;
}

TexturePtr EmblemCache::GetEmblemTexture(const std::string& emblemId) const { return FindIn(teamsEmblemTextureDict, emblemId); }

TexturePtr EmblemCache::GetSmallEmblemTexture(const std::string& emblemId) const {
    const auto small = FindIn(teamsSmallEmblemTextureDict, emblemId);
    return small ? small : GetEmblemTexture(emblemId);
}

// --- one after the other ---

void EmblemCache::Generate(Order order) {
    // Texts come from servers, other users and old profiles.
    if (!EmblemDataDefinition::FromJson(order.json)) order.json = DefinitionFrom64(DefaultEmblem);
    // Nothing is drawn yet: even a first order waits for the next OnFrame, so the callback does
    // not run inside the call that placed the order.
    orders.push_back(std::move(order));
}

void EmblemCache::OnFrame() {
    // Somebody else's request may have taken the place of ours: the first order stays until it has its answer.
    auto* generator = orders.empty() ? nullptr : EmblemGenerator::Instance();
    // The generator stays busy while it works on our order, so the order is not sent twice. If
    // another request displaced ours, no answer comes, and the same front order is sent again once
    // the generator is idle.
    if (generator && generator->IsIdle()) generator->GenerateEmblemByJSON(orders.front().json, {this, &EmblemCache::OnGenerated});
}

void EmblemCache::OnGenerated(bool res, TexturePtr fullEmblem) {
    // The order leaves the queue before its callback runs, since that callback may push the next
    // order of a batch.
    const Order order = std::move(orders.front());
    orders.pop_front();
    // The texture is stored before the callback, which can therefore already fetch it by id. A
    // failed drawing stores nothing, so a later batch tries that id again.
    if (res) Keep(order, fullEmblem);
    order.done(res, fullEmblem);
}

void EmblemCache::Keep(const Order& order, const TexturePtr& texture) {
    teamsEmblemTextureDict[order.emblemId] = texture;
    if (!order.generateSmallVersion) return;
    // The small version is a texture of its own, made from the pixels of the full one; the full
    // one stays as it is.
    teamsSmallEmblemTextureDict[order.emblemId] = std::make_shared<Texture>(
        std::as_const(*texture).Pixels().Resized(ProjectConfigConstants::EMBLEM_WIDTH, ProjectConfigConstants::EMBLEM_HEIGHT));
}

// --- many ---

void EmblemCache::GenerateEmblemsIfNecessary(Batch newBatch) {
    if (!emblemsGenerated) {
        batch.generationDone = std::move(newBatch.generationDone);
        Log::Error("Cannot start a new pregeneration of emblems because I am still working on a previous call");
        return;
    }
    batch = std::move(newBatch);
    currentIdx = 0;
    if (batch.emblemIds.empty()) return;
    // This has to come before the first step: when nothing needs drawing, GenerateNextEmblem runs
    // to its end within the call and sets the flag back to true.
    emblemsGenerated = false;
    GenerateNextEmblem();
}

void EmblemCache::GenerateNextEmblem() {
    while (currentIdx < batch.emblemIds.size()) {
        // The index moves on before the order is placed, because the order's callback enters this
        // method again. With three ids of which the first is stored, the loop passes 0, orders 1
        // and returns with currentIdx at 2, where the callback goes on.
        const std::size_t index = currentIdx++;
        // The list of definitions may be shorter than that of the ids; the rest get an empty text,
        // which sends them to the catalog.
        if (GenerateEmblemIfNecessary(batch.emblemIds[index], index < batch.emblemsJson.size() ? batch.emblemsJson[index] : "")) return;
    }
    batch.generationDone();
    emblemsGenerated = true;
}

bool EmblemCache::GenerateEmblemIfNecessary(const std::string& emblemId, std::string emblemJson) {
    // Null entries count as present as well, so a crest without a definition is looked up and
    // logged once, until it is removed from the cache.
    if (teamsEmblemTextureDict.contains(emblemId)) return false;
    if (emblemJson.empty())
        if (const auto crest = EmblemsMasterList::Instance().GetEntryById(emblemId)) emblemJson = DefinitionFrom64(crest->emblemJsonB64);
    if (emblemJson.empty()) {
        Log::Warning("The catalog has no base64 definition for emblem id: {0}", emblemId);
        teamsEmblemTextureDict[emblemId] = nullptr;
        return false;
    }
    // The callback ignores the result, so one crest that fails does not stop the rest of the
    // batch.
    Generate({emblemId, std::move(emblemJson), batch.generateSmallVersion, {this, [this](bool, TexturePtr) { GenerateNextEmblem(); }}});
    return true;
}

void EmblemCache::GenerateTournamentEmblems() {
    const auto& cups = TournamentMasterList::Instance().Entries();
    const int playing = Profile().currentTournamentPlayedIndex;
    // An index outside the list means that there is no cup to prepare.
    if (playing < 0 || playing >= static_cast<int>(cups.size())) return;
    Batch rivals;
    for (const auto& teamId : TournamentsTeamsMasterList::Instance().GetRivals(cups[playing]->Id)) {
        const auto team = TeamMasterList::Instance().GetEntryById(teamId);
        const auto crest = team ? EmblemsMasterList::Instance().GetEntryById(team->Emblem) : nullptr;
        // A rival is left out if its team or crest is unknown, if the crest is marked as
        // pregenerated, or if it has no definition. The batch uses crest ids, not team ids.
        if (crest && !crest->emblemPregenerated && !crest->emblemJsonB64.empty()) rivals.emblemIds.push_back(crest->Id);
    }
    GenerateEmblemsIfNecessary(std::move(rivals));
}

// --- one ---

void EmblemCache::GenerateUserEmblem(bool generateSmallVersion, UserEmblemGenerationDone generationDone) {
    const auto& user = UserDataManager::Instance();
    UserDataEmblem& emblem = *user.UserDataEmblem();
    // This is a reference into the user's data, so the default is written there and not just used
    // for this drawing.
    if (emblem.emblemDataJson.empty()) emblem.emblemDataJson = DefinitionFrom64(DefaultEmblem);
    GenerateCustomEmblem(engine::ToText(user.UserDataInfo()->userId), emblem.emblemDataJson, std::move(generationDone),
                         generateSmallVersion);
}

void EmblemCache::GenerateCustomEmblem(std::string id, std::string json, UserEmblemGenerationDone generationDone,
                                       bool generateSmallVersion) {
    if (json.empty()) json = DefinitionFrom64(DefaultEmblem);
    const auto done = [this, generationDone = std::move(generationDone)](bool res, TexturePtr texture) {
        // Listeners are told before the caller, after a failure too. By then a successful texture
        // is already in the cache.
        Post(EvnPlayerEmblemChanged::notifier, this);
        generationDone(res, texture);
    };
    Generate({std::move(id), std::move(json), generateSmallVersion, {this, done}});
}

void EmblemCache::RemoveEmblemFromCache(const std::string& id) {
    Log::Info("Clearing Cache for {0}", id);
    if (id.empty()) return Log::Warning("Emblem Cache | Team Id Null");
    // An order for this id that still waits is not withdrawn, and puts the texture back when it
    // succeeds.
    teamsSmallEmblemTextureDict.erase(id);
    teamsEmblemTextureDict.erase(id);
}

}   // namespace korvanta
