#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/maths.h"
#include "engine/scene/component.h"

namespace engine {

class Scene;

class Object;

// Whoever computes an object's place later (the canvas layout) calls Moved() when it becomes uncertain, and is
// asked to finish before the place is read.
class PlacementSource {
public:
    virtual ~PlacementSource() = default;
    virtual void Resolve() = 0;
    virtual void Placed(Vec3) {}        // somebody else has put the object there, in its parent's space
    virtual void Relinked(bool) {}      // it has another parent; true: and stays where it is in the world
    virtual void ChildrenChanged() {}   // their number or order

protected:
    static void Put(Object& object, Vec3 position);   // the outcome of Resolve
};

// A node of the scene tree: a name, a place, children, and the components that make it something.
class Object final : public Tracked {
public:
    // Active objects run from the start; one made inactive gets its creation hooks when first activated.
    static Object& Create(std::string name, Object* parent = nullptr, bool active = true);
    ~Object() override;

    // Identity
    const std::string& Name() const { return name; }
    void SetName(std::string newName) { name = std::move(newName); }
    int Id() const { return id; }   // unique for the life of the process
    std::string ToText() const { return name + " (Object)"; }
    std::string tag;
    int layer = 0;
    void SetLayerDeep(int newLayer);

    // Goes on as ever, but neither it nor anything below it is seen or touched: for what waits to come or has gone.
    bool isVeiled = false;
    bool IsVeiled() const;   // itself or something above it

    // Activity
    bool IsActiveSelf() const { return activeSelf; }
    bool IsActive() const { return active; }     // itself and all above it, in a scene
    bool IsLeaving() const { return leaving; }   // its scene is about to be replaced: nothing in it goes on
    void SetActive(bool on);

    // The tree. Siblings run and are drawn in order.
    Object* Parent() const { return parent; }
    void SetParent(Object* newParent, bool keepWorldPlace = false);
    const std::vector<Object*>& Children() const { return children; }
    Object* Child(std::string_view childName) const;   // direct children only
    Object* FindDeep(std::string_view childName) const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);   // clamped
    void ToFirst() { SetSiblingIndex(0); }
    void ToLast();
    bool IsBelow(const Object& other) const;   // or the same
    Object& Root();
    Scene* GetScene() const;

    // Components
    template <class T> T& Add() { return static_cast<T&>(Attach(ComponentType::Of<T>())); }
    Component& Attach(const ComponentType& type);
    const std::vector<Component*>& Components() const { return components; }
    template <class T> T* Get() const {
        for (Component* component : components)
            if (T* found = dynamic_cast<T*>(component)) return found;
        return nullptr;
    }
    template <class T> T& GetOrAdd() {
        T* found = Get<T>();
        return found ? *found : Add<T>();
    }
    template <class T> std::vector<T*> GetAll() const {
        std::vector<T*> found;
        Collect(found);
        return found;
    }
    // Depth first, beginning here.
    template <class T> T* GetBelow(bool withInactive = false) const {
        if (!withInactive && !activeSelf) return nullptr;
        if (T* found = Get<T>()) return found;
        for (const Object* child : children)
            if (T* found = child->GetBelow<T>(withInactive)) return found;
        return nullptr;
    }
    template <class T> std::vector<T*> GetAllBelow(bool withInactive = false) const {
        std::vector<T*> found;
        CollectBelow(found, withInactive);
        return found;
    }
    // Upwards, beginning here.
    template <class T> T* GetAbove() const {
        for (const Object* object = this; object; object = object->parent)
            if (T* found = object->Get<T>()) return found;
        return nullptr;
    }

    // Place, in the parent's space and in the world's.
    Vec3 LocalPosition() const { return Settled().position; }
    Quat LocalRotation() const { return Settled().rotation; }
    Vec3 LocalEuler() const { return ToEuler(LocalRotation()); }
    Vec3 LocalScale() const { return scale; }
    void SetLocalPosition(Vec3 value);
    void SetLocalRotation(Quat value);
    void SetLocalEuler(Vec3 degrees) { SetLocalRotation(FromEuler(degrees)); }
    void SetLocalScale(Vec3 value);
    void SetLocalPlace(Vec3 newPosition, Quat newRotation, Vec3 newScale);

    Vec3 Position() const { return Vec3(WorldMatrix()[3]); }
    Quat Rotation() const;
    Vec3 Euler() const { return ToEuler(Rotation()); }
    Vec3 WorldScale() const;
    void SetPosition(Vec3 value);
    void SetRotation(Quat value);
    void SetEuler(Vec3 degrees) { SetRotation(FromEuler(degrees)); }
    void LookAt(Vec3 target, Vec3 up = kUp);

    const Mat4& WorldMatrix() const;
    Vec3 Forward() const { return Rotation() * kForward; }
    Vec3 Up() const { return Rotation() * kUp; }
    Vec3 Right() const { return Rotation() * kRight; }
    Vec3 ToWorld(Vec3 point) const { return Vec3(WorldMatrix() * Vec4(point, 1)); }
    Vec3 ToLocal(Vec3 point) const;
    Vec3 DirectionToWorld(Vec3 direction) const { return Rotation() * direction; }
    // Counts changes of the place in the world, so that others see at a glance whether to compute anew.
    std::uint32_t PlaceVersion() const;

    void SetPlacementSource(PlacementSource* newSource) { placementSource = newSource; }
    PlacementSource* GetPlacementSource() const { return placementSource; }
    void Moved() const;

    // Counts every change of any tree, of order or of activity, for those who keep a list made from one.
    static std::uint64_t TreeChanges();

private:
    friend class World;
    friend class Scenes;
    friend class TreeReader;
    friend class Copier;
    friend class PlacementSource;

    explicit Object(std::string name);
    void UpdateActivity(std::vector<Object*>& changed);   // of it and all below, from its place and flags
    const Object& Settled() const {
        if (placementSource && !worldValid) placementSource->Resolve();
        return *this;
    }
    template <class T> void Collect(std::vector<T*>& found) const {
        for (Component* component : components)
            if (T* one = dynamic_cast<T*>(component)) found.push_back(one);
    }
    template <class T> void CollectBelow(std::vector<T*>& found, bool withInactive) const {
        if (!withInactive && !activeSelf) return;
        Collect(found);
        for (const Object* child : children) child->CollectBelow(found, withInactive);
    }

    std::string name;
    int id = 0;
    Object* parent = nullptr;
    Scene* scene = nullptr;   // of roots only
    std::vector<Object*> children;
    std::vector<Component*> components;   // owned
    PlacementSource* placementSource = nullptr;

    Vec3 position{0}, scale{1};
    Quat rotation = kNoRotation;
    mutable Mat4 world{1};
    mutable bool worldValid = false;
    mutable std::uint32_t placeVersion = 1;

    bool activeSelf = true;
    bool active = false;
    bool leaving = false;
    bool ending = false;   // its last hooks run or have run
};

// Takes effect at the end of the frame; until then the object works on.
void Destroy(Object& object);
void Destroy(Component& component);
void DestroyAfter(Object& object, float seconds);   // of scaled time
// Takes effect at once: hooks run, references end, look-ups no longer find it.
void DestroyNow(Object& object);
void DestroyNow(Component& component);
// By a link nothing happens when the thing has gone already.
template <class T> void Destroy(const Ref<T>& target) {
    if (target) Destroy(*target);
}
template <class T> void DestroyNow(const Ref<T>& target) {
    if (target) DestroyNow(*target);
}
// An object, or what a component belongs to, if it is there at all.
template <class T> void SetActive(const Ref<T>& thing, bool on) {
    if (!thing) return;
    if constexpr (std::is_same_v<T, Object>) thing->SetActive(on);
    else thing->Owner().SetActive(on);
}

// Layers have numbers in code and may have names in data.
void NameLayer(int layer, std::string name);
int LayerByName(std::string_view name);   // -1 when there is none

// Among the objects that are active in loaded scenes.
Object* FindObject(std::string_view name);
Object* FindWithTag(std::string_view tag);
std::vector<Object*> FindAllWithTag(std::string_view tag);
void ForEachComponent(bool withInactive, const std::function<bool(Component&)>& visit);   // false ends the walk
template <class T> T* FindComponent(bool withInactive = false) {
    T* found = nullptr;
    ForEachComponent(withInactive, [&found](Component& component) { return !(found = dynamic_cast<T*>(&component)); });
    return found;
}
template <class T> std::vector<T*> FindComponents(bool withInactive = false) {
    std::vector<T*> found;
    ForEachComponent(withInactive, [&found](Component& component) {
        if (T* one = dynamic_cast<T*>(&component)) found.push_back(one);
        return true;
    });
    return found;
}

}   // namespace engine
