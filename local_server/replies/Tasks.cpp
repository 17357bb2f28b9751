#include "replies/Tasks.h"

#include <map>

namespace local_server {

std::vector<int> CurrentMainTasks(const Request& request) {
    const auto& finished = request.role->Of<MainTasks>().finished;
    std::map<int, int> firstOfKind;
    for (const auto& [taskId, row] : request.world.tables.Get("mainLineTaskConfig", "taskId")) {
        if (!finished.contains(taskId)) firstOfKind.emplace(row.Int("taskTypeId"), taskId);
    }
    std::vector<int> tasks;
    for (auto [kind, taskId] : firstOfKind) tasks.push_back(taskId);
    return tasks;
}

}  // namespace local_server
