/*
 * Holds the tables that lead from a class name to its ComponentType and from a C++ type to its
 * fields. The templates in the header fill them: Register<T>() adds the name, and the first
 * Of<T>() remembers the fields. The tables store bare pointers, so what is passed in must outlive
 * them, as the statics in Of<T>() do.
 */
#include "engine/scene/component.h"

#include <cxxabi.h>

#include <cstdlib>

#include "engine/base/log.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"

namespace engine {

void Component::SetEnabled(bool on) {
    if (enabled == on) return;
    enabled = on;
    if (life == Life::Created) World::Settle(*this);   // else its turn is still to come, or over
}

std::string Component::ToText() const { return owner->Name() + " (" + type->name + ")"; }

static std::map<std::string, const ComponentType*, std::less<>>& Registered() {
    // Made at first use, so classes may register while other statics are still being set up.
    static std::map<std::string, const ComponentType*, std::less<>> types;
    return types;
}

void ComponentType::Add(const ComponentType& type) {
    // The first of a name stays. Registering the same class again is silent; another class of that
    // name is logged and not added.
    const auto [place, added] = Registered().emplace(type.name, &type);
    if (!added && place->second->id != type.id) Log::Error("Two component classes are called {0}", type.name);
}

const ComponentType* ComponentType::Find(std::string_view name) {
    const auto found = Registered().find(name);
    return found == Registered().end() ? nullptr : found->second;
}

static const ComponentType* objectAttributes = nullptr;
void ComponentType::UseForObjectAttributes(const ComponentType& type) { objectAttributes = &type; }
const ComponentType* ComponentType::ForObjectAttributes() { return objectAttributes; }

const ComponentType& TypeOf(const Component& component) { return *component.type; }

std::string PlainName(std::type_index type) {
    int status = 0;
    // The buffer comes from malloc, hence free() below, which accepts null after a failure.
    char* readable = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    std::string name = status == 0 ? readable : type.name();
    std::free(readable);
    // Searches backwards from the first '<', so that namespaces of template arguments do not
    // count: "engine::Slot<engine::Coin>" gives "Slot<engine::Coin>".
    const auto colon = name.rfind("::", name.find('<'));
    return colon == name.npos ? name : name.substr(colon + 2);
}

static std::unordered_map<std::type_index, const FieldList*>& LiveFields() {
    static std::unordered_map<std::type_index, const FieldList*> fields;
    return fields;
}

void RememberFields(std::type_index type, const FieldList& fields) { LiveFields()[type] = &fields; }

const FieldList* FieldsOfLive(Tracked& object) {
    const auto found = LiveFields().find(typeid(object));
    return found == LiveFields().end() ? nullptr : found->second;
}

}   // namespace engine
