/*
 * Finds, loads and caches assets below one content folder. CleanPath brings a path to one
 * spelling, FileOf looks for a real file inside the root, and the loader registered for the
 * asset's type turns it into an asset; without a file, the loader's resolve function may make one
 * from the path. One Library for the whole process holds the root, the loaders, the cache and the
 * marks for paths in progress or damaged. Root and loaders must be set before anything is loaded.
 */
#include "engine/scene/resources.h"

#include <set>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

namespace engine {

namespace {

struct Loader {
    // Tried in this order; the first one with an existing file is used.
    std::vector<std::string> extensions;
    std::function<std::shared_ptr<Asset>(const ResourceFile&)> load;
    // Asked only when no file exists under any of the extensions; may be empty.
    std::function<std::shared_ptr<Asset>(std::string_view)> resolve;
};

using Key = std::pair<std::type_index, std::string>;

struct Library {
    std::filesystem::path root;
    std::unordered_map<std::type_index, Loader> loaders;
    std::map<Key, std::shared_ptr<Asset>> loaded;
    std::set<Key> loading;   // just now, one for the sake of another
    std::set<Key> damaged;   // reported; not tried again
};

Library& TheLibrary() {
    // Never deleted, so it can still be used while other static objects are being destroyed.
    static auto* state = new Library;
    return *state;
}

// One spelling for each path; none for what could lead out of the content folder. "/Name" is taken as "Name".
std::optional<std::string> CleanPath(std::string_view path) {
    // The length is given because the set contains a zero character, at which a plain literal
    // would end.
    if (path.find_first_of(std::string_view("\\\0", 2)) != path.npos) return std::nullopt;
    std::string clean;
    for (const auto& part : Split(path, "/", false)) {
        if (part == ".." || part == ".") return std::nullopt;
        clean += (clean.empty() ? "" : "/") + part;
    }
    return clean.empty() ? std::nullopt : std::optional(clean);
}

// Where the file or folder lies, if it exists: a link in the content folder may lead out of it.
std::optional<std::filesystem::path> PlaceOf(const std::string& cleanPath) {
    const auto& root = TheLibrary().root;
    std::error_code error;
    // Follows links and fails for what does not exist, so a missing file ends up as an error here.
    const auto place = std::filesystem::canonical(root / cleanPath, error);
    if (root.empty() || error) return std::nullopt;
    // Compares part by part: for a root data/content, data/content2 is outside, though its text
    // begins the same. This relies on SetRoot having made the root canonical too.
    const bool isInside = std::mismatch(root.begin(), root.end(), place.begin(), place.end()).first == root.end();
    return isInside ? std::optional(place) : std::nullopt;
}

std::optional<std::filesystem::path> FileOf(const std::string& cleanPath, std::string_view extension) {
    auto file = PlaceOf(cleanPath + std::string(extension));
    std::error_code error;
    return file && std::filesystem::is_regular_file(*file, error) ? file : std::nullopt;
}

}   // namespace

std::string_view Asset::Name() const {
    // "ui/icons/star" gives "star"; a path without a slash is the name itself. The view is into
    // path and lasts only as long as that string.
    const auto slash = path.rfind('/');
    return std::string_view(path).substr(slash == path.npos ? 0 : slash + 1);
}

std::string ResourceFile::Text() const {
    // A file that cannot be read gives the same empty text as an empty one.
    std::string text = ReadFile(file).value_or("");
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);   // some editors begin a text with this mark
    return text;
}

void Resources::SetRoot(std::filesystem::path folder) {
    std::error_code error;
    // On failure this leaves the root empty, and PlaceOf then finds nothing at all.
    TheLibrary().root = std::filesystem::canonical(folder, error);
    if (error) Log::Error("The content folder {0} cannot be read: {1}", folder.string(), error.message());
}
const std::filesystem::path& Resources::Root() { return TheLibrary().root; }

void Resources::AddAnyLoader(std::type_index type, std::vector<std::string> extensions, std::function<Any(const ResourceFile&)> load,
                             std::function<Any(std::string_view)> resolve) {
    // A second loader for the same type replaces the first; assets already cached stay.
    TheLibrary().loaders[type] = {std::move(extensions), std::move(load), std::move(resolve)};
}

bool Resources::Exists(std::string_view path, std::string_view extension) {
    const auto clean = CleanPath(path);
    return clean && FileOf(*clean, extension);
}

std::string Resources::ReadText(std::string_view path, std::string_view extension) {
    const auto clean = CleanPath(path);
    const auto file = clean ? FileOf(*clean, extension) : std::nullopt;
    return file ? ResourceFile{*clean, std::string(extension), *file}.Text() : "";
}

// Lets a caller tell a circular request from a missing asset, since LoadAny returns null for both.
bool Resources::IsBeingLoaded(std::type_index type, std::string_view path) {
    const auto clean = CleanPath(path);
    return clean && TheLibrary().loading.contains({type, *clean});
}

Resources::Any Resources::LoadAny(std::type_index type, std::string_view path) {
    auto& state = TheLibrary();
    const auto loader = state.loaders.find(type);
    const auto clean = CleanPath(path);
    if (loader == state.loaders.end() || !clean) return nullptr;
    // The type is part of the key, so one path can be cached once for each asset type.
    const Key key{type, *clean};
    if (const auto found = state.loaded.find(key); found != state.loaded.end()) return found->second;
    // The insertion fails when this key is already in progress, so an asset that asks for itself,
    // directly or through others, gets null instead of endless recursion.
    if (state.damaged.contains(key) || !state.loading.insert(key).second) return nullptr;
    // Takes the mark away on every way out, also when a loader throws. It refers to key, which is
    // declared earlier and so outlives it.
    struct End {
        const Key& key;
        ~End() { TheLibrary().loading.erase(key); }
    } end{key};

    Any asset;
    bool exists = false;
    for (const auto& extension : loader->second.extensions) {
        const auto file = FileOf(*clean, extension);
        if (!file) continue;
        exists = true;
        asset = loader->second.load({*clean, extension, *file});
        break;
    }
    if (!exists && loader->second.resolve) asset = loader->second.resolve(*clean);
    if (!asset) {
        // Only a file that is there but gave no asset is marked; a missing one is looked for again
        // at the next request.
        if (exists) state.damaged.insert(key);
        return nullptr;
    }
    // A path set by the loader or by resolve is kept, so the asset's own path may differ from the
    // one it is cached under.
    if (asset->path.empty()) asset->path = *clean;
    state.loaded[key] = asset;
    return asset;
}

std::vector<std::string> Resources::PathsIn(std::type_index type, std::string_view folder) {
    std::vector<std::string> paths;
    const auto loader = TheLibrary().loaders.find(type);
    const auto clean = CleanPath(folder);
    const auto place = clean ? PlaceOf(*clean) : std::nullopt;
    if (loader == TheLibrary().loaders.end() || !place) return paths;
    const auto& known = loader->second.extensions;
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(*place, error)) {
        const std::string name = entry.path().filename().string();
        // The extension begins at the first dot, so "hero.anim.json" is "hero" with ".anim.json".
        // Without a dot the extension is empty.
        const auto dot = std::min(name.find('.'), name.size());
        if (dot > 0 && std::find(known.begin(), known.end(), name.substr(dot)) != known.end())
            paths.push_back(*clean + "/" + name.substr(0, dot));
    }
    std::sort(paths.begin(), paths.end());
    // The same name with two known extensions is one path; the sorting before it brings such
    // doubles together.
    paths.erase(std::unique(paths.begin(), paths.end()), paths.end());
    return paths;
}

// A use count of one means that only the cache still holds the asset. Assets that hold each other
// are never freed this way.
void Resources::ReleaseUnused() {
    // An asset may be the last holder of others, so one pass can free more for the next.
    while (std::erase_if(TheLibrary().loaded, [](const auto& entry) { return entry.second.use_count() == 1; }) > 0) {
    }
}

// Drops only the cache's hold: whoever has the asset keeps it, and the next request loads it anew.
void Resources::Forget(const Asset& asset) {
    std::erase_if(TheLibrary().loaded, [&](const auto& entry) { return entry.second.get() == &asset; });
}

}   // namespace engine
