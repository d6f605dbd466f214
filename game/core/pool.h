#pragma once
#include <algorithm>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/scene/template.h"
#include "game/core/singleton.h"

namespace korvanta {

template <class T> class ExtendablePool;

// What a pooled component hears.
template <class T> class PoolableObject {
public:
    virtual ~PoolableObject() = default;
    virtual void OnRetrieve(ExtendablePool<T>& pool) = 0;
    virtual void OnReturn() = 0;
};

template <class T> class PoolListener {
public:
    virtual ~PoolListener() = default;
    virtual void OnObjectRetrieved(T& obj) = 0;
    virtual void OnObjectReturned(T& obj) = 0;
};

// Listeners may die while a pool lives on; they may also come and go while they are told.
template <class L, class F> void TellListeners(const std::vector<Ref<L>>& listeners, F&& tell) {
    const auto telling = listeners;
    for (const auto& listener : telling)
        if (L* alive = listener.Get()) tell(*alive);
}

// Idle copies of one template, handed out last in first out; more are made when none is left.
template <class T> class ExtendablePool : public Tracked {
public:
    ExtendablePool(T* prefab, Object* parent) : prefab(prefab), namePrefix(prefab ? prefab->Owner().Name() : ""), parent(parent) {}

    virtual void SetInitialSize(int initialSize) {
        while (poolSize < initialSize) {
            T* made = InstantiatePrefab();
            if (!made) return;
            made->Owner().SetName(Format("{0}-{1}", namePrefix, pool.size()));
            PutAway(*made);
            ++poolSize;
        }
    }
    virtual T* InstantiatePrefab() { return prefab ? &Clone(*prefab) : nullptr; }

    // Active when it comes. Copies that died in the pool are passed over; after three nothing is given.
    virtual T* Retrieve() {
        T* obj = nullptr;
        for (int tries = 0; !obj && tries < 3; ++tries) {
            if (pool.empty()) {
                if (!(obj = InstantiatePrefab())) continue;
                if (parent) obj->Owner().SetParent(parent.Get(), true);
                obj->Owner().SetName(Format("{0}-{1}", namePrefix, poolSize++));
            } else {
                obj = pool.back().Get();
                pool.pop_back();
            }
        }
        if (!obj) return nullptr;
        obj->Owner().SetActive(true);
        obj->OnRetrieve(*this);
        TellListeners(listeners, [obj](auto& listener) { listener.OnObjectRetrieved(*obj); });
        return obj;
    }

    virtual void Return(T* obj) {
        if (!Ref<T>(obj) || !parent || HasAlreadyReturnedObject(*obj)) return;
        obj->OnReturn();
        PutAway(*obj);
        TellListeners(listeners, [obj](auto& listener) { listener.OnObjectReturned(*obj); });
    }

    bool HasAlreadyReturnedObject(const T& obj) const {
        const bool isIdle = std::any_of(pool.begin(), pool.end(), [&obj](const Ref<T>& idle) { return idle == &obj; });
        if (isIdle) Log::Error("Object has already been returned!");
        return isIdle;
    }

    // Ends the idle copies. Those handed out live on and may still come back.
    void Empty() {
        for (const auto& idle : pool)
            if (idle) engine::Destroy(idle->Owner());
        pool.clear();
        poolSize = 0;
    }

    int PoolSize() const { return poolSize; }
    int AvailableElements() const { return static_cast<int>(pool.size()); }
    void AddListener(PoolListener<T>* listener) {
        std::erase(listeners, nullptr);
        listeners.push_back(listener);
    }

protected:
    void PutAway(T& obj) {
        obj.Owner().SetActive(false);
        if (parent) obj.Owner().SetParent(parent.Get(), true);
        pool.push_back(&obj);
    }

    T* prefab;   // a template's, or a living one's
    std::string namePrefix;
    int poolSize = 0;   // made since the pool was last emptied
    Ref<Object> parent;
    std::vector<Ref<T>> pool;
    std::vector<Ref<PoolListener<T>>> listeners;
};

class PooledObject;

class PooledObjectListener {
public:
    virtual ~PooledObjectListener() = default;
    virtual void OnRetrieve(PooledObject& obj) = 0;
    virtual void OnReturn(PooledObject& obj) = 0;
};

// On every pooled copy: knows the way back.
class PooledObject : public Component, public PoolableObject<PooledObject> {
public:
    void OnRetrieve(ExtendablePool<PooledObject>& newPool) override;
    void OnReturn() override;
    void Return();
    void AddListener(PooledObjectListener* l);
    void RemoveListener(PooledObjectListener* l) { std::erase(listeners, l); }

private:
    Ref<ExtendablePool<PooledObject>> pool;
    std::vector<Ref<PooledObjectListener>> listeners;
};

// Copies whole objects, and gives them the component that pools need.
class ExtendablePooledObject final : public ExtendablePool<PooledObject> {
public:
    ExtendablePooledObject(const Object* prefabGO, Object* parent) : ExtendablePool(nullptr, parent), prefabGO(prefabGO) {
        if (prefabGO) namePrefix = prefabGO->Name();
    }
    PooledObject* InstantiatePrefab() override;

private:
    const Object* prefabGO;
};

class Pool final : public Component {
public:
    void Initialize(std::shared_ptr<Template> prefab);
    void SetInitialSize(int initialSize) { internalPool->SetInitialSize(initialSize); }
    PooledObject* Retrieve() { return internalPool->Retrieve(); }
    void Return(PooledObject* obj) { internalPool->Return(obj); }
    void EmptyPool() { internalPool->Empty(); }
    ExtendablePooledObject& Internal() { return *internalPool; }

private:
    std::shared_ptr<Template> source;
    std::unique_ptr<ExtendablePooledObject> internalPool;
};

struct PoolMetaData {
    static void Describe(Fields<PoolMetaData>& f);
    std::string prefabName;
    int poolInitialSize = 0;
};

// A pool for each template in "PoolableObjects", by its name.
class PoolManager final : public SceneSingleton<PoolManager> {
public:
    static void Describe(Fields<PoolManager>& f);

    Pool* GetPool(std::string_view name);
    int GetInitialSizeForPool(std::string_view poolName) const;
    void ClearPools(const std::vector<std::string>& exceptions);

    int defaultInitialSize = 5;
    std::vector<PoolMetaData> metaData;

protected:
    void Initialize() override;

private:
    std::unordered_map<std::string, Ref<Pool>> pools;
};

// For lists that code fills: a copy that stands below the parent as it was designed, null without such a template; and all of
// them back.
PooledObject* TakeFromPool(std::string_view poolName, Object& parent);
void ReturnToPool(std::vector<Ref<PooledObject>>& taken);

}   // namespace korvanta
