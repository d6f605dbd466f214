#pragma once
#include <cstdint>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>

namespace engine {

class Tracked;

namespace detail {
struct RefSlot {
    Tracked* object = nullptr;
    std::uint32_t generation = 0;
};
// Never shrinks, so a slot stays readable for as long as any reference exists.
extern constinit RefSlot* refSlots;
[[noreturn]] void ThrowDeadReference(const char* type);
}   // namespace detail

// Thrown by a use of something that no longer exists. It ends the hook that did it and nothing else.
class DeadReference : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

// What others may hold by Ref: each holder sees its death.
class Tracked {
public:
    Tracked();
    Tracked(const Tracked&) : Tracked() {}
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked();

private:
    template <class T> friend class Ref;
    friend void Expire(Tracked& object);
    std::uint32_t refSlot;
    std::uint32_t refGeneration;
};

// Ends every reference now; the memory may live on until the code that runs in it has returned.
void Expire(Tracked& object);

// A link that tests false once its target has died. T is anything derived from Tracked, or an interface
// that such a thing implements (looked up at each use, so keep those out of inner loops).
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) {
        if (target) Take(AsTracked(target));
    }
    Ref(T& target) : Ref(&target) {}
    template <class U>
    requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>) Ref(const Ref<U>& other)
        : slot(other.slot), generation(other.generation) {}

    T* Get() const {
        const auto& entry = detail::refSlots[slot];
        if (entry.generation != generation || !entry.object) return nullptr;
        if constexpr (std::is_same_v<std::remove_const_t<T>, Tracked>) return entry.object;
        else if constexpr (std::is_base_of_v<Tracked, T>) return static_cast<T*>(entry.object);
        else return dynamic_cast<T*>(entry.object);
    }
    T* operator->() const {
        T* target = Get();
        if (!target) detail::ThrowDeadReference(typeid(T).name());
        return target;
    }
    T& operator*() const { return *operator->(); }
    explicit operator bool() const { return Get() != nullptr; }

    // All dead and empty references are equal.
    template <class U> bool operator==(const Ref<U>& other) const {
        return static_cast<const void*>(Target()) == static_cast<const void*>(other.Target());
    }
    bool operator==(std::nullptr_t) const { return !Target(); }
    bool operator==(const T* other) const { return Get() == other; }

private:
    template <class U> friend class Ref;

    static Tracked* AsTracked(T* target) {
        using Plain = std::remove_const_t<T>;
        if constexpr (std::is_base_of_v<Tracked, T>) return const_cast<Plain*>(target);
        else return dynamic_cast<Tracked*>(const_cast<Plain*>(target));
    }
    void Take(Tracked* target) {
        if (!target) return;
        slot = target->refSlot;
        generation = target->refGeneration;
    }
    Tracked* Target() const {
        const auto& entry = detail::refSlots[slot];
        return entry.generation == generation ? entry.object : nullptr;
    }

    std::uint32_t slot = 0;   // slot 0 never holds anything
    std::uint32_t generation = 0;
};

static_assert(sizeof(Ref<Tracked>) == 8);

}   // namespace engine
