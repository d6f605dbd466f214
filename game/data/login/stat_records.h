#pragma once
#include <cstdint>
#include <string>

#include "engine/scene/fields.h"
#include "game/core/engine.h"

namespace korvanta {

// One line of usage statistics. The stats service knows the fields by these names.
struct StatObject {
    static void Describe(Fields<StatObject>& f);
    explicit StatObject(std::string type = {}) : type(std::move(type)) {}

    std::string type;
    std::int32_t timestamp = 0;   // seconds since 1970, UTC
    std::string device_code, os_type, os_version, build_version;
    std::int32_t days_played = 0, sessions_number = 0;
    std::string retention_age;
};

struct StatInstall : StatObject {
    static void Describe(Fields<StatInstall>& f);
    StatInstall() : StatObject("stat_install") {}
};

struct StatSession : StatObject {
    static void Describe(Fields<StatSession>& f);
    StatSession() : StatObject("stat_session") {}
};

struct StatEvent : StatObject {
    static void Describe(Fields<StatEvent>& f);
    StatEvent() : StatObject("stat_events") {}

    std::string event_type, event_target;
};

struct StatCheater : StatObject {
    static void Describe(Fields<StatCheater>& f);
    StatCheater() : StatObject("stat_cheaters") {}
};

// What goes to the service and back.
struct GetStatUserIdRequest {
    static void Describe(Fields<GetStatUserIdRequest>&) {}
};

struct GetStatUserIdResponse {
    static void Describe(Fields<GetStatUserIdResponse>& f);
    bool IsUsable() const { return !stat_user_id.empty(); }

    std::string stat_user_id;
};

struct UpdateStatsRequest {
    static void Describe(Fields<UpdateStatsRequest>& f);

    std::string stat_user_id;
    std::int32_t client_version = 1;
    bool developer = false;
    std::string stats_json;
};

struct UpdateStatsResponse {
    static void Describe(Fields<UpdateStatsResponse>& f);
    bool IsUsable() const { return true; }

    enum class Status { Error = 0, Ok = 1, ErrorInvalidStatUserId = 2 };
    Status status = Status::Error;
};

}   // namespace korvanta
