#include "engine/scene/scenes.h"

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/base/xml.h"
#include "engine/scene/resources.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"

namespace engine {

namespace {

struct LoadRequest {
    std::string name;
    bool additive;
};

struct State {
    std::vector<std::unique_ptr<Scene>> scenes;
    Scene kept;
    Ref<Scene> active;
    std::vector<LoadRequest> requests;
    std::vector<Ref<Scene>> unloading;
    Event<Scene&, bool> loaded;
};

State& TheState() {
    static auto* state = new State;
    return *state;
}

const char* const kFolder = "Scenes/";

}   // namespace

void Scenes::Load(std::string_view name) {
    if (!Resources::Exists(kFolder + std::string(name), ".xml")) {
        Log::Error("There is no scene \"{0}\"", name);
        return;
    }
    TheState().requests.push_back({std::string(name), false});
    for (auto& scene : TheState().scenes) {
        scene->leaving = true;
        for (Object* root : scene->roots) World::Silence(*root);
    }
}

void Scenes::LoadAdditive(std::string_view name) {
    if (!Resources::Exists(kFolder + std::string(name), ".xml")) Log::Error("There is no scene \"{0}\"", name);
    else TheState().requests.push_back({std::string(name), true});
}

void Scenes::Unload(Scene& scene) { TheState().unloading.push_back(scene); }
bool Scenes::IsLoading() { return !TheState().requests.empty(); }
Event<Scene&, bool>& Scenes::Loaded() { return TheState().loaded; }

Scene& Scenes::Active() {
    auto& state = TheState();
    if (state.active) return *state.active;
    if (state.scenes.empty()) state.scenes.push_back(std::make_unique<Scene>());
    state.active = *state.scenes.front();
    return *state.active;
}

void Scenes::SetActive(Scene& scene) { TheState().active = scene; }

Scene* Scenes::Find(std::string_view name) {
    for (auto& scene : TheState().scenes)
        if (EqualIgnoringCase(scene->name, name)) return scene.get();
    return nullptr;
}

std::vector<Scene*> Scenes::All() {
    std::vector<Scene*> all;
    for (auto& scene : TheState().scenes) all.push_back(scene.get());
    return all;
}

std::vector<Scene*> Scenes::AllWithKept() {
    std::vector<Scene*> all = All();
    all.insert(all.begin(), &TheState().kept);
    return all;
}

// --- where objects stand ---

void Scenes::Disown(Object& object) {
    CountTreeChange();
    if (object.parent) std::erase(object.parent->children, &object);
    if (object.scene) std::erase(object.scene->roots, &object);
    object.parent = nullptr;
    object.scene = nullptr;
}

void Scenes::Adopt(Object& object, Object* parent) {
    Scene* scene = object.GetScene();
    Disown(object);
    if (parent) {
        object.parent = parent;
        parent->children.push_back(&object);
        scene = parent->GetScene();
    } else {
        if (!scene) scene = &Active();
        object.scene = scene;
        scene->roots.push_back(&object);
    }
    const bool shouldRun = object.activeSelf && (!parent || parent->active);
    if (shouldRun && !object.active) World::Wake(object);
    else if (!shouldRun && object.active) World::Rest(object);
    if (scene && scene->leaving) World::Silence(object);
}

void Scenes::Keep(Object& root) {
    Object& top = root.Root();
    if (top.scene == &TheState().kept) return;
    if (top.scene) std::erase(top.scene->roots, &top);
    top.scene = &TheState().kept;
    TheState().kept.roots.push_back(&top);
}

// --- changes ---

static void EndRoots(std::vector<Object*> roots) {
    for (Object* root : roots) World::End(*root);
}

Scene& Scenes::Read(std::string_view text, std::string_view file, std::string name) {
    auto& state = TheState();
    Scene& scene = *state.scenes.emplace_back(std::make_unique<Scene>());
    scene.name = std::move(name);
    XmlProblem problem;
    const auto xml = ParseXml(text, &problem);
    if (!xml) {
        ReportContent(file, problem.line, problem.text);
        return scene;
    }
    if (xml->name != "Scene") {
        ReportContent(file, xml->line, Format("expected <Scene>, not <{0}>", xml->name));
        return scene;
    }
    TreeReader reader(file);
    const auto roots = reader.ReadChildren(*xml);
    reader.Finish();
    // All of them stand in the scene before the first is created, so that they find each other.
    for (Object* root : roots) {
        TreeReader::Rouse(*root);
        root->scene = &scene;
        scene.roots.push_back(root);
    }
    for (Object* root : roots)
        if (root->IsActiveSelf()) World::Wake(*root);
    return scene;
}

void Scenes::RunChanges() {
    auto& state = TheState();
    for (const auto& scene : std::exchange(state.unloading, {})) {
        if (!scene) continue;
        EndRoots(scene->roots);
        std::erase_if(state.scenes, [&](const auto& one) { return one.get() == scene.Get(); });
    }
    while (!state.requests.empty()) {
        const LoadRequest request = state.requests.front();
        state.requests.erase(state.requests.begin());
        if (!request.additive) {
            const auto leaving = All();
            for (Scene* scene : leaving) EndRoots(scene->roots);
            World::RunDeletions();
            std::erase_if(state.scenes, [&](const auto& one) { return std::find(leaving.begin(), leaving.end(), one.get()) != leaving.end(); });
        }
        const std::string path = kFolder + request.name;
        const auto file = Resources::Load<TextAsset>(path);
        const auto slash = request.name.rfind('/');
        Scene& scene = Read(file ? file->text : "", path, slash == std::string::npos ? request.name : request.name.substr(slash + 1));
        if (!request.additive) SetActive(scene);
        state.loaded(scene, request.additive);
        Resources::ReleaseUnused();
    }
}

void Scenes::Clear() {
    auto& state = TheState();
    state.requests.clear();
    for (Scene* scene : AllWithKept()) EndRoots(scene->roots);
    World::RunDeletions();
    state.scenes.clear();
    state.loaded.Clear();
}

}   // namespace engine
