#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/json.h"
#include "engine/store/database.h"

namespace korvanta::backend {

struct Settings;

// The copies of the players' profiles, one for each social id. Each accepted upload raises the copy's revision; one
// that is based on another revision is refused, so that no device overwrites what another has saved meanwhile.
class UserData {
public:
    static constexpr std::size_t kCopyLimit = 60'000;   // bytes of a copy; the fullest club that can be played has less than half

    UserData(engine::Database& database, const Settings& settings);

    std::string Answer(std::string_view operation, std::string_view data);   // the payload; throws a Refusal
    // Refuses a token that was not made with a salt which this player got at a login, on whatever device.
    void CheckToken(std::int64_t token, const std::string& socialId);
    bool HasRoom() const;    // for new players
    void ForgetVisitors();   // all but the latest of those who signed in and never sent a profile

private:
    struct Copy {
        std::int64_t revision = 0;   // outlives the copy: a device that slept must not take a new one for its own
        std::string json;            // empty when there is none
    };
    Copy Find(const std::string& socialId) const;
    static std::string Found(std::string json);
    std::string FindForMakers(std::string_view statement, const engine::DatabaseValue& value) const;
    std::string Login(const std::string& socialId);
    std::string Update(std::int64_t token, std::int64_t userId, const engine::Json& sent);
    std::string Remove(std::int64_t token, std::int64_t userId, const std::string& socialId);
    void CheckToken(std::int64_t token, std::int64_t userId, const std::string& socialId);

    engine::Database& database;
    const Settings& settings;
    std::uintmax_t clubs = 0;   // that are kept, or were
};

}   // namespace korvanta::backend
