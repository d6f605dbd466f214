/*
 * Load, LoadAdditive and Unload put their wishes into one shared state; RunChanges carries them
 * out, unloads first, then the loads in the order they were asked for. A load reads the XML into a
 * new scene, settles its roots together and then tells the listeners. Link and Unlink keep both
 * ends of the tree in step: an object stands either among its parent's children or among a scene's
 * roots. What is handed to Keep moves to a separate scene that replacing loads leave alone.
 */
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

struct SceneState {
    // Held by pointer, so that a scene keeps its address while the list grows; root objects point
    // to it.
    std::vector<std::unique_ptr<Scene>> scenes;
    // Not in the list above, so All(), and with it a replacing load, passes it by.
    Scene kept;
    Ref<Scene> active;
    std::vector<LoadRequest> requests;
    std::vector<Ref<Scene>> unloading;
    Event<Scene&, bool> loaded;
};

SceneState& TheScenes() {
    static auto* state = new SceneState;
    return *state;
}

const char* const kFolder = "Scenes/";

}   // namespace

void Scenes::Load(std::string_view name) {
    auto& state = TheScenes();
    // Checked now, so that a wrong name leaves the present scenes as they are.
    if (!Resources::Exists(kFolder + std::string(name), ".xml")) {
        Log::Error("There is no scene \"{0}\"", name);
        return;
    }
    state.requests.push_back({std::string(name), false});
    for (auto& scene : state.scenes) {
        scene->leaving = true;
        World::Settle(scene->roots);
    }
}

void Scenes::LoadAdditive(std::string_view name) {
    if (!Resources::Exists(kFolder + std::string(name), ".xml")) Log::Error("There is no scene \"{0}\"", name);
    else TheScenes().requests.push_back({std::string(name), true});
}

void Scenes::Unload(Scene& scene) { TheScenes().unloading.push_back(scene); }
bool Scenes::IsLoading() { return !TheScenes().requests.empty(); }
Event<Scene&, bool>& Scenes::Loaded() { return TheScenes().loaded; }

// Finds a scene in any case: the active one, else the first in the list, else a new one without a
// name.
Scene& Scenes::Active() {
    auto& state = TheScenes();
    if (state.active) return *state.active;
    if (state.scenes.empty()) state.scenes.push_back(std::make_unique<Scene>());
    state.active = *state.scenes.front();
    return *state.active;
}

void Scenes::SetActive(Scene& scene) { TheScenes().active = scene; }

Scene* Scenes::Find(std::string_view name) {
    for (auto& scene : TheScenes().scenes)
        if (EqualIgnoringCase(scene->name, name)) return scene.get();
    return nullptr;
}

std::vector<Scene*> Scenes::All() {
    std::vector<Scene*> all;
    for (auto& scene : TheScenes().scenes) all.push_back(scene.get());
    return all;
}

std::vector<Scene*> Scenes::AllWithKept() {
    std::vector<Scene*> all = All();
    all.insert(all.begin(), &TheScenes().kept);
    return all;
}

// --- where objects stand ---

static void TellOfChildren(const Object& parent) {
    if (parent.GetPlacementSource()) parent.GetPlacementSource()->ChildrenChanged();
}

// Leaves the object with neither parent nor scene; the caller has to give it a new place.
void Scenes::Unlink(Object& object) {
    CountTreeChange();
    if (object.parent) {
        std::erase(object.parent->children, &object);
        TellOfChildren(*object.parent);
    }
    if (object.scene) std::erase(object.scene->roots, &object);
    object.parent = nullptr;
    object.scene = nullptr;
}

void Scenes::Link(Object& object, Object* parent, bool keepsPlace) {
    // Asked before Unlink clears the parent and scene; an object that has no scene yet goes to the
    // active one.
    Scene* scene = object.GetScene();
    Unlink(object);
    if (parent) {
        object.parent = parent;
        parent->children.push_back(&object);
    } else {
        object.scene = scene ? scene : &Active();
        object.scene->roots.push_back(&object);
    }
    if (object.placementSource) object.placementSource->Relinked(keepsPlace);
    if (parent) TellOfChildren(*parent);
}

void Scenes::Keep(Object& root) {
    Object& top = root.Root();
    if (top.ending || top.scene == &TheScenes().kept) return;
    Unlink(top);
    top.scene = &TheScenes().kept;
    top.scene->roots.push_back(&top);
    World::Settle(top);
}

// --- changes ---

Scene& Scenes::Read(std::string_view text, std::string_view file, std::string name) {
    // Listed before the text is parsed, so a damaged file still yields a scene, an empty one.
    Scene& scene = *TheScenes().scenes.emplace_back(std::make_unique<Scene>());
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
    scene.roots = reader.ReadChildren(*xml);
    reader.Finish();
    for (Object* root : scene.roots) {
        reader.CheckRequired(*root);
        root->scene = &scene;
    }
    // Together, so that they find each other in their first hooks.
    World::Settle(scene.roots);
    return scene;
}

// The scene is destroyed here, so the reference is dead afterwards. The loop takes the front root
// each time, because last hooks may still change the list.
void Scenes::End(Scene& scene) {
    scene.ending = true;
    while (!scene.roots.empty()) World::End(*scene.roots.front());
    // Not before: last hooks may look for their scene.
    std::erase_if(TheScenes().scenes, [&scene](const auto& one) { return one.get() == &scene; });
}

// A listener that throws does not keep the news from the others.
static void Announce(Scene& scene, bool additive) {
    // A copy, so that a listener may add or remove listeners during the walk.
    const auto listeners = Scenes::Loaded();
    for (const auto& listener : listeners.Callbacks()) {
        try {
            listener(scene, additive);
        } catch (const std::exception& error) {
            Log::Error("A listener to the loading of {0} failed: {1}", scene.Name(), error.what());
        }
    }
}

void Scenes::RunChanges() {
    auto& state = TheScenes();
    if (state.unloading.empty() && state.requests.empty()) return;
    // The list is taken out first: unloads that last hooks ask for wait for the next run.
    for (const auto& scene : std::exchange(state.unloading, {}))
        if (scene) End(*scene);
    // Loads that are asked for meanwhile wait for the next frame.
    for (auto count = state.requests.size(); count > 0; --count) {
        const LoadRequest request = state.requests.front();
        state.requests.erase(state.requests.begin());
        if (!request.additive)
            for (Scene* scene : All()) End(*scene);
        World::RunDeletions();

        const std::string path = kFolder + request.name;
        // The folder constant ends in a slash, so one is always found: "Forest/Cave" gives
        // "Scenes/Forest/Cave", the slash at 13 and the name "Cave".
        const auto slash = path.rfind('/');
        Scene& scene = Read(Resources::ReadText(path, ".xml"), path + ".xml", path.substr(slash + 1));
        if (!request.additive) SetActive(scene);
        Announce(scene, request.additive);
        // What its first hooks or the listeners have doomed never starts.
        World::RunDeletions();
        // Not earlier, so that what both the old and the new scene use need not be read again.
        Resources::ReleaseUnused();
    }
    World::RunDeletions();
}

void Scenes::Clear() {
    auto& state = TheScenes();
    state.requests.clear();
    state.unloading.clear();
    for (Scene* scene : All()) End(*scene);
    // This scene is used again afterwards, so it is marked just while its roots end.
    state.kept.ending = true;
    while (!state.kept.roots.empty()) World::End(*state.kept.roots.front());
    state.kept.ending = false;
    World::RunDeletions();
    Resources::ReleaseUnused();
}

}   // namespace engine
