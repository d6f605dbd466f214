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
    friend class Scenes;
    std::string name;
    std::vector<Object*> roots;   // owned, in order
    bool leaving = false;         // about to be replaced: gets no further hooks
};

// Loads scenes from "Scenes/<name>". A load is carried out at the end of the frame, in this order: objects
// created, loaded notice, start, first frame.
class Scenes {
public:
    static void Load(std::string_view name);            // replaces all but what was kept
    static void LoadAdditive(std::string_view name);
    static void Unload(Scene& scene);
    static bool IsLoading();

    static Scene& Active();                             // gets new root objects
    static void SetActive(Scene& scene);
    static Scene* Find(std::string_view name);          // letter case does not count
    static std::vector<Scene*> All();                   // the one for kept objects is not among them

    static void Keep(Object& root);                     // survives all loads, with all below it

    static Event<Scene&, bool>& Loaded();               // with whether it came on top of others

    // For the loop, the scene room and tests.
    static void RunChanges();
    static void Clear();                                // ends everything, kept objects too
    static std::vector<Scene*> AllWithKept();
    static void Adopt(Object& object, Object* parent);  // puts it there, or among the active scene's roots, and wakes or rests it
    static void Disown(Object& object);                 // takes it out of its tree
    static Scene& Read(std::string_view text, std::string_view file, std::string name);   // adds a scene from its text, at once
};

}   // namespace engine
