#pragma once
#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/event.h"
#include "engine/render/texture.h"
#include "game/core/singleton.h"

namespace korvanta {

// All crests that have been drawn, by crest id, team id or, for the club's own, user id; each also small, for shirts.
// They belong to the cache. New ones are drawn one after the other, over some frames.
class EmblemCache final : public SceneSingleton<EmblemCache> {
public:
    // That of a new club: its definition's JSON in Base64.
    static constexpr std::string_view DefaultEmblem =
        "eyJlaWQiOiIiLCJzaGFwZUVudHJ5SWQiOiJzaGFwZTgiLCJzaGFwZUNvbG9yIjowLCJzaGFwZVBvc1giOjAuMCwic2hhcGVQb3NZ"
        "IjowLjAsInNoYXBlU2NhbGUiOjAuOTk5MjUwOTQ4NDI5MTA3Nywic2hhcGVSb3RhdGlvbiI6MC4wLCJzaGFwZVNpbGJpbmdJbmRl"
        "eCI6MCwicGF0dGVybkVudHJ5SWQiOiJwYXR0ZXJuMTEiLCJwYXR0ZXJuQ29sb3IxIjoxNjc3NzIxNSwicGF0dGVybkNvbG9yMiI6"
        "MTY3MTE2ODAsInBhdHRlcm5Qb3NYIjowLjAsInBhdHRlcm5Qb3NZIjo4LjAsInBhdHRlcm5TY2FsZSI6MC44OTk5OTk5NzYxNTgx"
        "NDIxLCJwYXR0ZXJuUm90YXRpb24iOjAuMCwibGFiZWxzIjpbXSwiZGVjb3MiOltdfQ==";

    void OnStart() override { emblemsGenerated = true; }
    void OnFrame() override;

    // Null until it has been drawn, and for a crest that nobody has defined.
    std::shared_ptr<Texture> GetEmblemTexture(const std::string& emblemId) const;
    std::shared_ptr<Texture> GetSmallEmblemTexture(const std::string& emblemId) const;   // the full one where there is no small one

    struct Batch {
        std::vector<std::string> emblemIds;
        std::vector<std::string> emblemsJson;   // their definitions; for those without one that of the catalog
        bool generateSmallVersion = true;
        Callback<> generationDone;   // at once when all are there already
    };
    // Draws those that are not there yet. Refused while another batch runs; its end then calls the refused one back.
    void GenerateEmblemsIfNecessary(Batch batch);
    bool EmblemsWereGenerated() const { return emblemsGenerated; }   // no batch runs
    void GenerateTournamentEmblems();                                // of all rivals in the cup that is being played

    using UserEmblemGenerationDone = Callback<bool, std::shared_ptr<Texture>>;
    void GenerateUserEmblem(bool generateSmallVersion, UserEmblemGenerationDone generationDone);
    // Without JSON, a new club's.
    void GenerateCustomEmblem(std::string id, std::string json, UserEmblemGenerationDone generationDone, bool generateSmallVersion = true);

    void RemoveEmblemFromCache(const std::string& id);

private:
    struct Order {
        std::string emblemId, json;
        bool generateSmallVersion;
        UserEmblemGenerationDone done;
    };
    bool GenerateEmblemIfNecessary(const std::string& emblemId, std::string emblemJson);   // false: there is nothing to wait for
    void GenerateNextEmblem();
    void Generate(Order order);   // from a text that cannot be read, a new club's
    void OnGenerated(bool res, std::shared_ptr<Texture> fullEmblem);
    void Keep(const Order& order, const std::shared_ptr<Texture>& texture);

    std::unordered_map<std::string, std::shared_ptr<Texture>> teamsEmblemTextureDict, teamsSmallEmblemTextureDict;
    Batch batch;
    std::size_t currentIdx = 0;
    bool emblemsGenerated = false;
    std::deque<Order> orders;   // the generator draws one at a time
};

}   // namespace korvanta
