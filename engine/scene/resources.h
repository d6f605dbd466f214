#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/base/bytes.h"

namespace engine {

// Something loaded by path and shared by all who use it.
class Asset {
public:
    virtual ~Asset() = default;
    std::string path;   // without extension; empty for what was made at run time

    std::string_view Name() const;   // the path's last part
};

struct TextAsset final : Asset {
    std::string text;
};

struct ResourceFile {
    std::string path;   // in the content folder, without extension
    std::string extension;
    std::filesystem::path file;

    std::string Text() const;
    std::string Name() const { return path + extension; }   // for reports
};

// The content folder. Paths are relative to it and carry no extension, which begins at a file name's first
// dot; nothing outside the folder is ever read.
class Resources {
public:
    static void SetRoot(std::filesystem::path folder);
    static const std::filesystem::path& Root();

    // Null when there is none of that kind; what is damaged is reported once.
    template <class T> static std::shared_ptr<T> Load(std::string_view path) {
        return std::static_pointer_cast<T>(LoadAny(typeid(T), path));
    }
    // All of a kind directly in a folder, in name order.
    template <class T> static std::vector<std::shared_ptr<T>> LoadFolder(std::string_view folder) {
        std::vector<std::shared_ptr<T>> found;
        for (const auto& path : PathsIn(typeid(T), folder))
            if (auto asset = Load<T>(path)) found.push_back(std::move(asset));
        return found;
    }
    static bool Exists(std::string_view path, std::string_view extension);
    static std::string ReadText(std::string_view path, std::string_view extension);   // empty when there is none
    // Whether it is being loaded just now: then it would need itself.
    template <class T> static bool IsBeingLoaded(std::string_view path) { return IsBeingLoaded(typeid(T), path); }
    static std::vector<std::string> PathsIn(std::type_index type, std::string_view folder);

    // A loader gets the first existing file of its extensions and answers null for a damaged one, which it
    // has reported. With `resolve`, a path without such a file may still name something (a sprite of a sheet).
    template <class T>
    static void AddLoader(std::vector<std::string> extensions, std::function<std::shared_ptr<T>(const ResourceFile&)> load,
                          std::function<std::shared_ptr<T>(std::string_view path)> resolve = nullptr) {
        AddAnyLoader(typeid(T), std::move(extensions), std::move(load), std::move(resolve));
    }

    // Forgets what nobody holds any more.
    static void ReleaseUnused();
    static void Forget(const Asset& asset);   // the next load reads the file again

private:
    using Any = std::shared_ptr<Asset>;
    static Any LoadAny(std::type_index type, std::string_view path);
    static bool IsBeingLoaded(std::type_index type, std::string_view path);
    static void AddAnyLoader(std::type_index type, std::vector<std::string> extensions, std::function<Any(const ResourceFile&)> load,
                             std::function<Any(std::string_view)> resolve);
};

}   // namespace engine
