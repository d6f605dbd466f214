#include "game/data/login/stat_records.h"

#include "engine/scene/value_types.h"

namespace korvanta {

void StatObject::Describe(Fields<StatObject>& f) {
    f("type", &StatObject::type);
    f("timestamp", &StatObject::timestamp);
    f("device_code", &StatObject::device_code);
    f("os_type", &StatObject::os_type);
    f("os_version", &StatObject::os_version);
    f("build_version", &StatObject::build_version);
    f("days_played", &StatObject::days_played);
    f("sessions_number", &StatObject::sessions_number);
    f("retention_age", &StatObject::retention_age);
}

void StatInstall::Describe(Fields<StatInstall>& f) { f.Base<StatObject>(); }
void StatSession::Describe(Fields<StatSession>& f) { f.Base<StatObject>(); }
void StatCheater::Describe(Fields<StatCheater>& f) { f.Base<StatObject>(); }

void StatEvent::Describe(Fields<StatEvent>& f) {
    f.Base<StatObject>();
    f("event_type", &StatEvent::event_type);
    f("event_target", &StatEvent::event_target);
}

void GetStatUserIdResponse::Describe(Fields<GetStatUserIdResponse>& f) { f("stat_user_id", &GetStatUserIdResponse::stat_user_id); }

void UpdateStatsRequest::Describe(Fields<UpdateStatsRequest>& f) {
    f("stat_user_id", &UpdateStatsRequest::stat_user_id);
    f("client_version", &UpdateStatsRequest::client_version);
    f("developer", &UpdateStatsRequest::developer);
    f("stats_json", &UpdateStatsRequest::stats_json);
}

void UpdateStatsResponse::Describe(Fields<UpdateStatsResponse>& f) { f("status", &UpdateStatsResponse::status); }

}   // namespace korvanta
