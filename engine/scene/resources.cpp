#include "engine/scene/resources.h"

#include <set>

#include "engine/base/files.h"
#include "engine/base/log.h"

namespace engine {

namespace {

struct Loader {
    std::vector<std::string> extensions;
    std::function<std::shared_ptr<Asset>(const ResourceFile&)> load;
    std::function<std::shared_ptr<Asset>(std::string_view)> resolve;
};

struct State {
    std::filesystem::path root;
    std::unordered_map<std::type_index, Loader> loaders;
    std::map<std::pair<std::type_index, std::string>, std::shared_ptr<Asset>> loaded;
    std::set<std::pair<std::type_index, std::string>> damaged;   // reported; not tried again
};

State& TheState() {
    static auto* state = new State;
    return *state;
}

// "/Name" is taken as "Name". Whatever could lead out of the content folder is refused.
std::optional<std::string> CleanPath(std::string_view path) {
    while (!path.empty() && path.front() == '/') path.remove_prefix(1);
    if (path.empty() || path.find('\\') != path.npos || path.find('\0') != path.npos) return std::nullopt;
    for (const auto& part : std::filesystem::path(path))
        if (part == ".." || part == ".") return std::nullopt;
    return std::string(path);
}

}   // namespace

std::string_view Asset::Name() const {
    const auto slash = path.rfind('/');
    return std::string_view(path).substr(slash == path.npos ? 0 : slash + 1);
}

std::string ResourceFile::Text() const { return ReadFile(file).value_or(""); }

void Resources::SetRoot(std::filesystem::path folder) { TheState().root = std::move(folder); }
const std::filesystem::path& Resources::Root() { return TheState().root; }

void Resources::AddAnyLoader(std::type_index type, std::vector<std::string> extensions, std::function<Any(const ResourceFile&)> load,
                             std::function<Any(std::string_view)> resolve) {
    TheState().loaders[type] = {std::move(extensions), std::move(load), std::move(resolve)};
}

bool Resources::Exists(std::string_view path, std::string_view extension) {
    const auto clean = CleanPath(path);
    std::error_code error;
    return clean && std::filesystem::is_regular_file(Root() / (*clean + std::string(extension)), error);
}

Resources::Any Resources::LoadAny(std::type_index type, std::string_view path) {
    auto& state = TheState();
    const auto loader = state.loaders.find(type);
    const auto clean = CleanPath(path);
    if (loader == state.loaders.end() || !clean) return nullptr;
    const std::pair key{type, *clean};
    if (const auto found = state.loaded.find(key); found != state.loaded.end()) return found->second;
    if (state.damaged.contains(key)) return nullptr;

    Any asset;
    bool exists = false;
    for (const auto& extension : loader->second.extensions) {
        if (!Exists(*clean, extension)) continue;
        exists = true;
        asset = loader->second.load({*clean, Root() / (*clean + extension)});
        break;
    }
    if (!exists && loader->second.resolve) asset = loader->second.resolve(*clean);
    if (!asset) {
        if (exists) state.damaged.insert(key);
        return nullptr;
    }
    if (asset->path.empty()) asset->path = *clean;
    state.loaded[key] = asset;
    return asset;
}

std::vector<std::string> Resources::PathsIn(std::type_index type, std::string_view folder) {
    std::vector<std::string> paths;
    const auto loader = TheState().loaders.find(type);
    const auto clean = CleanPath(folder);
    if (loader == TheState().loaders.end() || !clean) return paths;
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(Root() / *clean, error)) {
        // From the first point on: "Login.graph.xml" is no template called "Login.graph".
        const std::string name = entry.path().filename().string();
        const auto point = std::min(name.find('.'), name.size());
        const auto& known = loader->second.extensions;
        if (entry.is_regular_file(error) && std::find(known.begin(), known.end(), name.substr(point)) != known.end())
            paths.push_back(*clean + "/" + name.substr(0, point));
    }
    std::sort(paths.begin(), paths.end());
    paths.erase(std::unique(paths.begin(), paths.end()), paths.end());
    return paths;
}

void Resources::ReleaseUnused() {
    // An asset may be the last holder of others, so one pass can free more for the next.
    while (std::erase_if(TheState().loaded, [](const auto& entry) { return entry.second.use_count() == 1; }) > 0) {
    }
}

void Resources::Forget(const Asset& asset) {
    std::erase_if(TheState().loaded, [&](const auto& entry) { return entry.second.get() == &asset; });
}

}   // namespace engine
