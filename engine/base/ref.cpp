/*
 * Gives each Tracked object a slot and a generation, by which a Ref can tell whether its target
 * still lives. Construction takes a freed slot or adds one; Expire empties the slot, raises its
 * generation and frees it for reuse.
 */
#include "engine/base/ref.h"

#include <string>
#include <vector>

#include "engine/base/living.h"

namespace engine {

namespace detail {

static RefSlot noSlot;
constinit RefSlot* refSlots = &noSlot;

// Not destroyed at exit: statics that hold references may die after it would.
static std::vector<RefSlot>& SlotMemory() {
    static auto* slots = new std::vector<RefSlot>(1);
    return *slots;
}

void ThrowDeadReference(const char* type) { throw DeadReference(std::string("used a dead or empty reference to ") + type); }

static std::vector<std::uint32_t>& FreeSlots() {
    static auto* slots = new std::vector<std::uint32_t>;
    return *slots;
}

}   // namespace detail

Tracked::Tracked() {
    auto& slots = detail::SlotMemory();
    auto& free = detail::FreeSlots();
    if (free.empty()) {
        refSlot = static_cast<std::uint32_t>(slots.size());
        slots.push_back({});
        // Growing may have moved the table.
        detail::refSlots = slots.data();
    } else {
        refSlot = free.back();
        free.pop_back();
    }
    slots[refSlot].object = this;
    // Odd while occupied, even while free: 1, then 2 on expiry, 3 for the next object.
    refGeneration = ++slots[refSlot].generation;
}

Tracked::~Tracked() { Expire(*this); }

void Expire(Tracked& object) {
    auto& entry = detail::refSlots[object.refSlot];
    // The destructor comes here again after an early Expire, when the slot may already belong to
    // another object.
    if (entry.generation != object.refGeneration || entry.object != &object) return;
    entry.object = nullptr;
    ++entry.generation;
    detail::FreeSlots().push_back(object.refSlot);
}

std::size_t CountLiving() { return detail::SlotMemory().size() - 1 - detail::FreeSlots().size(); }

}   // namespace engine
