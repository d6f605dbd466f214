#include "game/data/login/register.h"

#include "game/data/login/analytics_manager.h"
#include "game/data/login/big_query_stats_manager.h"
#include "game/data/login/login_tasks.h"
#include "game/data/login/session_manager.h"
#include "game/data/login/user_data_manager_behaviour_tree.h"

namespace korvanta {

void RegisterLogin() {
    ComponentType::Register<AnalyticsManager>();
    ComponentType::Register<BigQueryStatsManager>();
    ComponentType::Register<SessionManager>();
    ComponentType::Register<UserDataManagerBehaviourTree>();
    RegisterLoginTasks();
}

}   // namespace korvanta
