/*
 * Warns about an unbuilt place the first time it is reached, and remembers file and line.
 */
#include "engine/base/seam.h"

#include <mutex>
#include <set>
#include <string_view>
#include <utility>

#include "engine/base/log.h"

namespace engine {

void ReachSeam(const char* file, int line, const char* duty) {
    static std::mutex mutex;
    static std::set<std::pair<const char*, int>> reached;
    {
        const std::lock_guard lock(mutex);
        if (!reached.emplace(file, line).second) return;
    }
    const std::string_view path = file;
    // Without a slash rfind gives npos, and adding 1 wraps to 0: the whole path.
    Log::Warning("Not built yet: {0} ({1}:{2})", duty, path.substr(path.rfind('/') + 1), line);
}

}   // namespace engine
