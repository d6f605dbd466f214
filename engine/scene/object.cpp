/*
 * Keeps the scene tree: it creates and moves objects, attaches components, works out activity and
 * world places, and searches the scenes. Creating or moving an object links it through Scenes and
 * then lets World settle it. World matrices are computed on demand: a change marks the object and
 * all below as invalid, and the next read computes the matrix after those above it. An object owns
 * its children and components and deletes them with itself.
 */
#include "engine/scene/object.h"

#include "engine/scene/scenes.h"
#include "engine/scene/world.h"

namespace engine {

// One counter for all trees, so a change in one scene also makes lists taken from another look out
// of date.
static std::uint64_t treeChanges = 0;
std::uint64_t Object::TreeChanges() { return treeChanges; }
void CountTreeChange() { ++treeChanges; }

static int nextObjectId = 0;
// Grows with every Attach, so ages give the order of creation across all objects.
static std::uint64_t nextComponentAge = 0;

Object::Object(std::string name) : name(std::move(name)), id(++nextObjectId) {}

Object::~Object() {
    // Children go before this object's own components. Nothing here takes the object off its
    // parent's list.
    for (Object* child : children) delete child;
    for (Component* component : components) delete component;
}

Object& Object::Create(std::string name, Object* parent, bool active) {
    auto* object = new Object(std::move(name));
    // Set before linking and settling, so that an object created inactive is not activated on the
    // way.
    object->activeSelf = active;
    Scenes::Link(*object, parent);
    World::Settle(*object);
    return *object;
}

Component& Object::Attach(const ComponentType& type) {
    if (!type.create) throw std::logic_error("cannot make a component of the abstract class " + type.name);
    Component* component = type.create().release();
    // These are set after construction, so a component's constructor cannot use its owner, type or
    // age yet.
    component->owner = this;
    component->type = &type;
    component->age = ++nextComponentAge;
    components.push_back(component);
    // On an inactive object the component is only stored; SetActive settles the whole object
    // later.
    if (active) World::Settle(*component);
    return *component;
}

void Object::SetLayerDeep(int newLayer) {
    layer = newLayer;
    for (Object* child : children) child->SetLayerDeep(newLayer);
}

bool Object::IsVeiled() const {
    const Object* object = this;
    while (object && !object->isVeiled) object = object->parent;
    // The walk ends at a veiled object or at null beyond the root, so the pointer itself is the
    // answer.
    return object;
}

// --- activity and the tree ---

void Object::SetActive(bool on) {
    activeSelf = on;
    World::Settle(*this);
}

// Reads the parent's flags as they stand, so the parent must be up to date first; the recursion
// therefore goes downwards, and changed lists parents before their children.
void Object::UpdateActivity(std::vector<Object*>& changed) {
    // Without parent and scene it is a template, or has ended.
    const bool isActive = activeSelf && !ending && (parent ? parent->active : scene && !scene->ending);
    const bool isLeaving = parent ? parent->leaving : scene && scene->leaving;
    if (active == isActive && leaving == isLeaving) return;   // then nothing changes below either
    active = isActive;
    leaving = isLeaving;
    ++Component::arrivals;
    changed.push_back(this);
    for (Object* child : children) child->UpdateActivity(changed);
}

// Component by component; what a scale of zero has flattened stays at zero.
static Vec3 Divide(Vec3 a, Vec3 b) { return {b.x != 0 ? a.x / b.x : 0, b.y != 0 ? a.y / b.y : 0, b.z != 0 ? a.z / b.z : 0}; }

void Object::SetParent(Object* newParent, bool keepWorldPlace) {
    // A root that is given no parent returns here, but an object with neither parent nor scene
    // goes on to be linked.
    if (newParent == parent && (parent || scene)) return;
    if (ending) throw std::logic_error(name + " has ended and cannot be moved");
    // IsBelow counts the object itself, so this also stops it from becoming its own parent.
    if (newParent && newParent->IsBelow(*this)) throw std::logic_error("cannot put " + name + " below itself");

    if (keepWorldPlace) {
        // Read before linking, because afterwards the same local values would be taken relative to
        // the new parent.
        const Vec3 oldPosition = Position(), oldScale = WorldScale();
        const Quat oldRotation = Rotation();
        Scenes::Link(*this, newParent, true);
        SetRotation(oldRotation);
        SetPosition(oldPosition);
        // A world scale of 6 below a parent of world scale 2 becomes a local scale of 3.
        SetLocalScale(Divide(oldScale, parent ? parent->WorldScale() : Vec3(1)));
    } else {
        Scenes::Link(*this, newParent);
    }
    // Needed even after the setters: they return early when a local value stays the same, though
    // the new parent may give another place in the world.
    Moved();
    World::Settle(*this);
}

Object* Object::Child(std::string_view childName) const {
    for (Object* child : children)
        if (child->name == childName) return child;
    return nullptr;
}

Object* Object::FindDeep(std::string_view childName) const {
    // All direct children are tried before going deeper, but then the first child's whole subtree
    // comes before the second's.
    if (Object* child = Child(childName)) return child;
    for (Object* child : children)
        if (Object* found = child->FindDeep(childName)) return found;
    return nullptr;
}

static const std::vector<Object*>& SiblingsOf(const Object& object) {
    static const std::vector<Object*> none;
    if (object.Parent()) return object.Parent()->Children();
    return object.GetScene() ? object.GetScene()->Roots() : none;
}

int Object::SiblingIndex() const {
    const auto& siblings = SiblingsOf(*this);
    // An object without parent and scene has an empty list here and gets 0.
    return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
    auto& siblings = const_cast<std::vector<Object*>&>(SiblingsOf(*this));
    const auto at = std::find(siblings.begin(), siblings.end(), this);
    // Also keeps the shared empty list, which stands in for objects without siblings, from being
    // changed.
    if (at == siblings.end()) return;
    siblings.erase(at);
    // The index counts after the removal: in A, B, C, moving A to 1 gives B, A, C, and any index
    // above 2 puts it last.
    siblings.insert(siblings.begin() + Clamp(index, 0, static_cast<int>(siblings.size())), this);
    CountTreeChange();
    if (parent && parent->placementSource) parent->placementSource->ChildrenChanged();
}

void Object::ToLast() { SetSiblingIndex(static_cast<int>(SiblingsOf(*this).size())); }

bool Object::IsBelow(const Object& other) const {
    for (const Object* object = this; object; object = object->parent)
        if (object == &other) return true;
    return false;
}

Object& Object::Root() {
    Object* object = this;
    while (object->parent) object = object->parent;
    return *object;
}

// The scene is stored in the root alone, so each call walks to the top; null means that the tree
// is in no scene.
Scene* Object::GetScene() const { return const_cast<Object*>(this)->Root().scene; }

// --- place ---

void Object::Moved() const {
    if (!worldValid) return;   // then nothing below has been read either
    worldValid = false;
    // Counts only when a computed place is lost, so ten moves without a read between them count
    // once.
    ++placeVersion;
    for (const Object* child : children) child->Moved();
}

void PlacementSource::Put(Object& object, Vec3 position) {
    // Written directly rather than through SetLocalPosition, which would report the source's own
    // result back to it through Placed.
    if (object.position == position) return;
    object.position = position;
    object.Moved();
}

void Object::SetLocalPosition(Vec3 value) {
    // LocalPosition lets a pending layout finish first, so the comparison is with the settled
    // place and the layout cannot overwrite the new value afterwards.
    if (value == LocalPosition()) return;
    position = value;
    Moved();
    if (placementSource) placementSource->Placed(value);
}

void Object::SetLocalRotation(Quat value) {
    if (value == rotation) return;
    rotation = value;
    Moved();
}

void Object::SetLocalScale(Vec3 value) {
    if (value == scale) return;
    scale = value;
    Moved();
}

// Sets all three with a single Moved, and tells the placement source even if the position is the
// same.
void Object::SetLocalPlace(Vec3 newPosition, Quat newRotation, Vec3 newScale) {
    position = newPosition, rotation = newRotation, scale = newScale;
    Moved();
    if (placementSource) placementSource->Placed(newPosition);
}

const Mat4& Object::WorldMatrix() const {
    if (worldValid) return world;
    // Both before the place is read: layout may move what is above, and layout above what is here.
    if (placementSource) placementSource->Resolve();
    const Mat4* above = parent ? &parent->WorldMatrix() : nullptr;
    world = Placement(position, rotation, scale);
    // The parent stands on the left, so a point goes through the local placement first and then
    // through those above.
    if (above) world = *above * world;
    worldValid = true;
    return world;
}

std::uint32_t Object::PlaceVersion() const {
    // Makes the place valid so that the next move counts; without this, moves of an object nobody
    // has read would leave the number unchanged.
    WorldMatrix();
    return placeVersion;
}

Quat Object::Rotation() const {
    const Quat local = LocalRotation();
    // Built from the local rotations, since the world matrix has scale mixed in.
    return parent ? parent->Rotation() * local : local;
}

Vec3 Object::WorldScale() const { return parent ? parent->WorldScale() * scale : scale; }

void Object::SetPosition(Vec3 value) { SetLocalPosition(parent ? parent->ToLocal(value) : value); }
// World rotation is parent times local, so the parent's inverse on the left gives the local one.
void Object::SetRotation(Quat value) { SetLocalRotation(parent ? glm::inverse(parent->Rotation()) * value : value); }
void Object::LookAt(Vec3 target, Vec3 up) { SetRotation(LookRotation(target - Position(), up)); }

// Step by step, since the matrix of a thing scaled to zero has no inverse.
Vec3 Object::ToLocal(Vec3 point) const {
    if (parent) point = parent->ToLocal(point);
    // Undoes position, rotation and scale in that order: with position 10, scale 2 and no
    // rotation, 16 becomes 3.
    return Divide(glm::inverse(LocalRotation()) * (point - LocalPosition()), scale);
}

// --- look-ups ---

static std::map<std::string, int, std::less<>>& LayerNames() {
    static std::map<std::string, int, std::less<>> names{{"Default", 0}, {"UI", 5}};
    return names;
}

void NameLayer(int layer, std::string name) { LayerNames()[std::move(name)] = layer; }

int LayerByName(std::string_view name) {
    const auto found = LayerNames().find(name);
    return found == LayerNames().end() ? -1 : found->second;
}

// Visits objects in tree order; false ends the walk.
template <class F> static bool Visit(const std::vector<Object*>& objects, bool withInactive, F& visit) {
    // Goes by index and asks for the size each time, so a visit may append to the list without
    // breaking the loop.
    for (std::size_t i = 0; i < objects.size(); ++i) {
        Object* object = objects[i];
        // Skips the whole subtree, which loses nothing: below an inactive object none is active.
        if (!withInactive && !object->IsActive()) continue;
        if (!visit(*object) || !Visit(object->Children(), withInactive, visit)) return false;
    }
    return true;
}

template <class F> static void VisitAll(bool withInactive, F visit) {
    for (Scene* scene : Scenes::AllWithKept())
        if (!Visit(scene->Roots(), withInactive, visit)) return;
}

Object* FindObject(std::string_view name) {
    Object* found = nullptr;
    // Each miss sets found back to null and a hit ends the walk, so after a full walk without a
    // match it is null.
    VisitAll(false, [&](Object& object) { return !(found = object.Name() == name ? &object : nullptr); });
    return found;
}

Object* FindWithTag(std::string_view tag) {
    Object* found = nullptr;
    VisitAll(false, [&](Object& object) { return !(found = object.tag == tag ? &object : nullptr); });
    return found;
}

std::vector<Object*> FindAllWithTag(std::string_view tag) {
    std::vector<Object*> found;
    VisitAll(false, [&](Object& object) {
        if (object.tag == tag) found.push_back(&object);
        return true;
    });
    return found;
}

void ForEachComponent(bool withInactive, const std::function<bool(Component&)>& visit) {
    VisitAll(withInactive, [&](Object& object) {
        const auto& components = object.Components();
        for (std::size_t i = 0; i < components.size(); ++i)
            if (!visit(*components[i])) return false;
        return true;
    });
}

}   // namespace engine
