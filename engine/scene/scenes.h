#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/event.h"
#include "engine/scene/object.h"

namespace engine {

// A set of root objects that were loaded together and leave together.
class Scene final : public Tracked {
public:
    const std::string& Name() const { return name; }   // the file's name without folder
    const std::vector<Object*>& Roots() const { return roots; }

private:
    friend class Object;
    friend class Scenes;
    std::string name;
    std::vector<Object*> roots;   // owned, in order
    bool leaving = false;         // about to be replaced: nothing in it goes on
    bool ending = false;          // what its last hooks still make here never wakes
};

// Loads scenes from "Scenes/<name>". A load is carried out at the end of the frame, in this order: objects
// created, loaded notice, start, first frame.
class Scenes {
public:
    static void Load(std::string_view name);   // replaces all but what was kept
    static void LoadAdditive(std::string_view name);
    static void Unload(Scene& scene);
    static bool IsLoading();

    static Scene& Active();   // gets new root objects
    static void SetActive(Scene& scene);
    static Scene* Find(std::string_view name);   // letter case does not count
    static std::vector<Scene*> All();            // the one for kept objects is not among them

    static void Keep(Object& root);   // survives all loads, with all below it

    static Event<Scene&, bool>& Loaded();   // with whether it came on top of others

    // For the loop, the scene room and tests.
    static void RunChanges();
    static void Clear();   // ends everything, kept objects too
    static std::vector<Scene*> AllWithKept();
    // Below it, or among the roots of its own or the active scene; no hooks.
    static void Link(Object& object, Object* parent, bool keepsPlace = false);
    static void Unlink(Object& object);                                                   // takes it out of its tree
    static Scene& Read(std::string_view text, std::string_view file, std::string name);   // adds a scene from its text, at once

private:
    static void End(Scene& scene);
};

}   // namespace engine
