#pragma once
#include <memory>
#include <string>

#include "engine/scene/resources.h"
#include "engine/scene/tree_reader.h"

namespace engine {

// An object tree read from a file that never wakes: it is there to be copied, and to be read.
class Template final : public Asset {
public:
    ~Template() override;

    Object& Root() const { return *root; }
    template <class T> T* Get() const { return root->Get<T>(); }

    // Reads XML as described in content/README.md. Null when the file has no usable object at its root.
    static std::shared_ptr<Template> Parse(std::string_view text, std::string_view file);

    const IdMap& Ids() const { return ids; }   // the file's ids, for those who copy it into another

private:
    Object* root = nullptr;   // owned
    IdMap ids;
};

// A copy with all links inside it pointing at itself, under the same name. Creation and enabling hooks run
// before this returns. Listeners that code has added to the original's events are not copied.
Object& Clone(const Object& original, Object* parent = nullptr);
inline Object& Clone(const Template& original, Object* parent = nullptr) { return Clone(original.Root(), parent); }
Object& CloneAt(const Object& original, Vec3 position, Quat rotation, Object* parent = nullptr);   // a place in the world
// The matching component of the copy.
Component& CloneWith(const Component& original, Object* parent);
template <class T> T& Clone(const T& original, Object* parent = nullptr) requires std::is_base_of_v<Component, T> {
    return static_cast<T&>(CloneWith(original, parent));
}

}   // namespace engine
