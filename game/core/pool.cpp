/*
 * Keeps idle copies of templates ready, one pool for each template, and finds the pools by name.
 * The manager loads the templates, makes a pool object below itself for each and then fills them.
 * A copy handed out remembers its pool, so it can be returned without the holder knowing where it
 * came from. The two free functions at the end wrap this for code that fills lists: one takes a
 * copy and places it under a parent, the other gives a whole list back.
 */
#include "game/core/pool.h"

#include "engine/canvas/rect.h"
#include "engine/scene/value_types.h"

namespace korvanta {

// The pool is stored before the listeners are told, so a listener can already return the copy.
void PooledObject::OnRetrieve(ExtendablePool<PooledObject>& newPool) {
    pool = newPool;
    TellListeners(listeners, [this](auto& listener) { listener.OnRetrieve(*this); });
}

// Runs before the pool deactivates the copy and moves it back, so listeners still find it where it
// was used.
void PooledObject::OnReturn() {
    TellListeners(listeners, [this](auto& listener) { listener.OnReturn(*this); });
}

// Does nothing for a copy that was never handed out by a pool, or whose pool is gone.
void PooledObject::Return() {
    if (pool) pool->Return(this);
}

// Clears out listeners that have died, then adds the new one unless it is there already, so nobody
// is told twice.
void PooledObject::AddListener(PooledObjectListener* l) {
    std::erase(listeners, nullptr);
    if (std::find(listeners.begin(), listeners.end(), l) == listeners.end()) listeners.push_back(l);
}

PooledObject* ExtendablePooledObject::InstantiatePrefab() { return prefabGO ? &Clone(*prefabGO).GetOrAdd<PooledObject>() : nullptr; }

// Must run before the other methods, which use internalPool unchecked. Without a template the
// error is logged and a pool is still made, but it hands out nothing.
void Pool::Initialize(std::shared_ptr<Template> prefab) {
    if (!prefab) Log::Error("Could not find prefab");
    // Held for as long as the pool lives, because internalPool keeps only a plain pointer to the
    // template's root.
    source = std::move(prefab);
    Owner().SetPosition(Vec3(0));
    Owner().SetRotation(kNoRotation);
    Owner().SetLocalScale(Vec3(1));
    internalPool = std::make_unique<ExtendablePooledObject>(source ? &source->Root() : nullptr, &Owner());
}

void PoolMetaData::Describe(Fields<PoolMetaData>& f) {
    f("prefabName", &PoolMetaData::prefabName);
    f("poolInitialSize", &PoolMetaData::poolInitialSize).Range(0, 1000);
}

void PoolManager::Describe(Fields<PoolManager>& f) {
    f("defaultInitialSize", &PoolManager::defaultInitialSize).Range(0, 1000);
    f("metaData", &PoolManager::metaData);
}

void PoolManager::Initialize() {
    std::vector<Pool*> made;
    for (auto& prefab : Resources::LoadFolder<Template>("PoolableObjects")) {
        // Copied before the template is moved into the pool below.
        const std::string name = prefab->Root().Name();
        Pool& pool = Object::Create(name, &Owner()).Add<Pool>();
        pool.Initialize(std::move(prefab));
        if (!pools.emplace(name, pool).second) Log::Error("Another pool named {0} already exists.", name);
        made.push_back(&pool);
    }
    // Filled in a second pass, so no copy is made before all pools are registered.
    for (Pool* pool : made) pool->SetInitialSize(GetInitialSizeForPool(pool->Owner().Name()));
}

Pool* PoolManager::GetPool(std::string_view name) {
    const auto found = pools.find(std::string(name));
    if (found != pools.end()) return found->second.Get();
    Log::Error("There is no pool with that name! It should be only the object's name.");
    return nullptr;
}

// The first entry with the name wins; a pool without an entry gets the default size.
int PoolManager::GetInitialSizeForPool(std::string_view poolName) const {
    for (const PoolMetaData& data : metaData)
        if (data.prefabName == poolName) return data.poolInitialSize;
    return defaultInitialSize;
}

void PoolManager::ClearPools(const std::vector<std::string>& exceptions) {
    for (const auto& [name, pool] : pools)
        if (pool && std::find(exceptions.begin(), exceptions.end(), name) == exceptions.end()) pool->EmptyPool();
}

PooledObject* TakeFromPool(std::string_view poolName, Object& parent) {
    Pool* pool = Ask(&PoolManager::GetPool, poolName);
    PooledObject* taken = pool ? pool->Retrieve() : nullptr;
    if (!taken) return nullptr;
    // Where it stood the last time does not count.
    taken->Owner().SetParent(&parent);
    // Set after the parent, since these values are relative to it. OnRetrieve has run by now, so
    // its listeners saw the copy before it was placed.
    taken->Owner().SetLocalPlace(Vec3(0), Quat(1, 0, 0, 0), Vec3(1));
    if (auto* rect = taken->Owner().Get<engine::Rect>()) rect->SetAnchoredPosition3D(Vec3(0));
    return taken;
}

// Copies that have died are skipped. The list ends up empty, so a second call returns nothing
// twice.
void ReturnToPool(std::vector<Ref<PooledObject>>& taken) {
    for (const auto& one : taken)
        if (one) one->Return();
    taken.clear();
}

}   // namespace korvanta
