#pragma once
#include <bit>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/base/event.h"
#include "engine/scene/value_type.h"

namespace engine {

// One data field of a component, record or task, as its class lists it in Describe.
struct Field {
    std::string name;
    const ValueType* type = nullptr;
    std::ptrdiff_t offset = 0;
    bool required = false;
    bool hasRange = false;
    double low = 0, high = 0;
    std::function<void(void* owner)> changed;   // what the owner does when data or a clip changes it while it lives

    // Numbers outside are reported and clamped.
    Field& Range(double from, double to) {
        hasRange = true, low = from, high = to;
        return *this;
    }
    // A link or asset that must be there when the owner is created.
    Field& Required() {
        required = true;
        return *this;
    }

    void* In(void* owner) const { return static_cast<char*>(owner) + offset; }
    const void* In(const void* owner) const { return static_cast<const char*>(owner) + offset; }
};

// A method that data may bind by name to an event, with the event's arguments or with none.
class Operation {
public:
    virtual ~Operation() = default;
    virtual const std::vector<std::type_index>& Parameters() const = 0;
    virtual void Call(Tracked& receiver, void* const* arguments) const = 0;
    std::string name;
};

namespace detail {
template <class T, class Method, class... Args> class MethodOperation final : public Operation {
public:
    explicit MethodOperation(Method method) : method(method) {}
    const std::vector<std::type_index>& Parameters() const override {
        static const std::vector<std::type_index> list{typeid(std::remove_cvref_t<Args>)...};
        return list;
    }
    void Call(Tracked& receiver, void* const* arguments) const override { Call(receiver, arguments, std::index_sequence_for<Args...>{}); }

private:
    template <std::size_t... I> void Call(Tracked& receiver, [[maybe_unused]] void* const* arguments, std::index_sequence<I...>) const {
        (dynamic_cast<T&>(receiver).*method)(*static_cast<std::remove_cvref_t<Args>*>(arguments[I])...);
    }
    Method method;
};
}   // namespace detail

// All fields and operations of a class, its parents' first.
struct FieldList {
    std::vector<Field> fields;
    std::vector<std::shared_ptr<const Operation>> operations;

    const Field* Find(std::string_view name) const;
    std::shared_ptr<const Operation> FindOperation(std::string_view name) const;
};

template <class T> const FieldList& FieldsOf();

// What a class writes its Describe against.
template <class T> class Fields {
public:
    explicit Fields(FieldList& list) : list(list) {}

    template <class M, class C>
    requires std::is_base_of_v<C, T> Field& operator()(std::string_view name, M C::*member, void (T::*changed)() = nullptr) {
        Field field;
        field.name = name;
        field.type = &TypeOfValue<M>();
        field.offset = OffsetOf(static_cast<M T::*>(member));
        if (changed) field.changed = [changed](void* owner) { (static_cast<T*>(owner)->*changed)(); };
        list.fields.push_back(std::move(field));
        return list.fields.back();
    }

    // The parent's fields come first, so that saved records keep their order.
    template <class Parent> void Base() {
        const FieldList& parent = FieldsOf<Parent>();
        const auto shift = OffsetOf(static_cast<char T::*>(std::bit_cast<char Parent::*>(std::ptrdiff_t{0})));
        for (Field field : parent.fields) {
            field.offset += shift;
            if (field.changed) field.changed = [inner = field.changed, shift](void* owner) { inner(static_cast<char*>(owner) + shift); };
            list.fields.push_back(std::move(field));
        }
        list.operations.insert(list.operations.end(), parent.operations.begin(), parent.operations.end());
    }

    template <class R, class C, class... Args> void Operation(std::string_view name, R (C::*method)(Args...)) {
        auto operation = std::make_shared<detail::MethodOperation<T, R (C::*)(Args...), Args...>>(method);
        operation->name = name;
        list.operations.push_back(std::move(operation));
    }

private:
    // A member pointer is the member's offset in the ABI of every compiler we use.
    template <class M> static std::ptrdiff_t OffsetOf(M T::*member) {
        static_assert(sizeof(member) == sizeof(std::ptrdiff_t));
        return std::bit_cast<std::ptrdiff_t>(member);
    }
    FieldList& list;
};

template <class T>
concept Described = requires(Fields<T>& f) {
    T::Describe(f);
};

template <class T> const FieldList& FieldsOf() {
    static const FieldList list = [] {
        FieldList made;
        if constexpr (Described<T>) {
            Fields<T> fields(made);
            T::Describe(fields);
        } else {
            static_assert(
                !requires { &T::Describe; }, "a parent describes fields: write Describe with fields.Base<Parent>()");
        }
        return made;
    }();
    return list;
}

// Sets one field from an attribute or child element; reports what does not fit.
bool SetField(void* owner, const FieldList& list, std::string_view name, std::string_view text, const ReadContext& context);
void SetField(void* owner, const FieldList& list, const XmlNode& child, const ReadContext& context);
// Reports required fields that nothing has filled.
void CheckRequired(const void* owner, const FieldList& list, std::string_view ownerName, const ReadContext& context);
void CopyFields(void* to, const void* from, const FieldList& list);
void RelinkFields(void* owner, const FieldList& list, const CopyMap& copies);

// Records to JSON by field name in declared order, and back; members that are missing keep their values.
Json FieldsToJson(const void* owner, const FieldList& list);
void FieldsFromJson(void* owner, const FieldList& list, const Json& json);
template <class T> Json ToJson(const T& record) { return FieldsToJson(&record, FieldsOf<T>()); }
template <class T> void FromJson(T& record, const Json& json) { FieldsFromJson(&record, FieldsOf<T>(), json); }

}   // namespace engine
