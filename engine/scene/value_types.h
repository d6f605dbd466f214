/*
 * Picks at compile time, from the shape of a C++ type, the ValueType that reads, writes and copies
 * it, so that fields can be handled later through bare `void*`. TypeOfValue goes through
 * ValueTypeFor and keeps one instance per type; lists and shared records call it again for what
 * they hold, so nested types come together by themselves. No cast checks its pointer: a value must
 * be of the very type whose ValueType is used on it. After Copy, links and operations still lead
 * into the original, and Relink must follow to turn them to the copy.
 */
#pragma once
#include <array>
#include <map>
#include <memory>
#include <optional>
#include <type_traits>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/enums.h"
#include "engine/base/maths.h"
#include "engine/base/text.h"
#include "engine/scene/fields.h"
#include "engine/scene/resources.h"

// Which C++ types a described field may have, and how each is read, written and copied.
namespace engine {

// These have to be declared ahead of any use. Otherwise a source would instantiate the general
// TypeOfValue below, where a bool would be taken for a record and fail the check for a
// description.
template <> const ValueType& TypeOfValue<bool>();
template <> const ValueType& TypeOfValue<std::int32_t>();
template <> const ValueType& TypeOfValue<std::uint32_t>();
template <> const ValueType& TypeOfValue<std::int64_t>();
template <> const ValueType& TypeOfValue<std::uint64_t>();
template <> const ValueType& TypeOfValue<float>();
template <> const ValueType& TypeOfValue<double>();
template <> const ValueType& TypeOfValue<std::string>();
template <> const ValueType& TypeOfValue<Vec2>();
template <> const ValueType& TypeOfValue<Vec3>();
template <> const ValueType& TypeOfValue<Vec4>();
template <> const ValueType& TypeOfValue<Quat>();   // as Euler angles
template <> const ValueType& TypeOfValue<Color>();
template <> const ValueType& TypeOfValue<Area>();
template <> const ValueType& TypeOfValue<Curve>();
template <> const ValueType& TypeOfValue<DateTime>();
// For fields that hold a mask of layers: f("layers", &Camera::layers).type = &LayerMaskType();
const ValueType& LayerMaskType();

// A value that data write as one text. `Read` answers none for what is no such value.
template <class V, auto Read, auto Write> class PlainType : public ValueType {
public:
    // Only the pointer is kept, so the text must outlive this object; the callers in
    // value_types.cpp pass literals.
    explicit PlainType(const char* expected) : expected(expected) {}
    std::string Expected() const override { return expected; }
    bool FromText(void* value, std::string_view text, const ReadContext&) const override {
        const std::optional<V> read = Read(text);
        // Written only when the whole text was read, so a default already in the field survives a
        // bad text. ReadValue depends on this.
        if (read) *static_cast<V*>(value) = *read;
        return read.has_value();
    }
    std::string ToText(const void* value) const override { return Write(*static_cast<const V*>(value)); }
    Json ToJson(const void* value) const override { return ToText(value); }
    bool FromJson(void* value, const Json& json) const override { return json.IsText() && FromText(value, json.AsText(), {}); }
    void Copy(void* to, const void* from) const override { *static_cast<V*>(to) = *static_cast<const V*>(from); }

private:
    const char* expected;
};

namespace detail {

// An enumerator's name or number in text, its number in JSON.
template <class E> class EnumType final : public ValueType {
public:
    std::string Expected() const override {
        std::string names;
        for (auto name : kEnumeratorNames<E>)
            if (!name.empty()) names += (names.empty() ? "" : ", ") + std::string(name);
        return "one of " + names;
    }
    bool FromText(void* value, std::string_view text, const ReadContext&) const override {
        if (auto named = EnumFromName<E>(text)) return *static_cast<E*>(value) = *named, true;
        const auto number = ParseInteger(text);
        // A number has to belong to a named enumerator. The cast may wrap first: for an enum of
        // one unsigned byte 257 becomes 1, which may have a name, and Set then refuses it because
        // 1 is not 257.
        return number && !EnumName(static_cast<E>(*number)).empty() && Set(value, *number);
    }
    std::string ToText(const void* value) const override {
        const E e = *static_cast<const E*>(value);
        return EnumName(e).empty() ? engine::ToText(static_cast<std::int64_t>(e)) : std::string(EnumName(e));
    }
    Json ToJson(const void* value) const override { return static_cast<std::int64_t>(*static_cast<const E*>(value)); }
    bool FromJson(void* value, const Json& json) const override { return json.IsNumber() && Set(value, json.AsInteger()); }
    void Copy(void* to, const void* from) const override { *static_cast<E*>(to) = *static_cast<const E*>(from); }

private:
    static bool Set(void* value, std::int64_t number) {
        // Casting there and back shows whether the enum's type can hold the number; -1 in an
        // unsigned byte returns as 255.
        if (static_cast<std::int64_t>(static_cast<E>(number)) != number) return false;
        *static_cast<E*>(value) = static_cast<E>(number);
        return true;
    }
};

// Lists of any kind, given the operations that differ between them. In an attribute items stand between commas.
class ListType : public ValueType {
public:
    // The item's type is asked for when needed: a record may hold a list of its own kind.
    using ItemType = const ValueType& (*)();
    explicit ListType(ItemType item) : item(item) {}
    std::string Expected() const override { return "a list, each " + item().Expected(); }
    bool FromText(void* value, std::string_view text, const ReadContext& context) const override;
    void FromXml(void* value, const XmlNode& node, const ReadContext& context) const override;
    std::string ToText(const void* value) const override;
    Json ToJson(const void* value) const override;
    bool FromJson(void* value, const Json& json) const override;
    bool IsData() const override { return item().IsData(); }
    bool HoldsLinks() const override { return item().HoldsLinks(); }
    void Relink(void* value, const CopyMap& copies) const override;
    bool IsEmpty(const void* value) const override { return Size(value) == 0; }

protected:
    virtual std::size_t Size(const void* value) const = 0;
    virtual bool Renew(void* value, std::size_t size) const = 0;   // for new items; false when it cannot hold as many
    virtual void* At(void* value, std::size_t index) const = 0;
    ItemType item;
};

template <class E> class VectorType final : public ListType {
public:
    VectorType() : ListType(&TypeOfValue<E>) {}
    void Copy(void* to, const void* from) const override { *static_cast<std::vector<E>*>(to) = *static_cast<const std::vector<E>*>(from); }

protected:
    std::size_t Size(const void* value) const override { return static_cast<const std::vector<E>*>(value)->size(); }
    // A new vector instead of resize, so no old item shines through where a new one cannot be
    // read. E needs a default constructor.
    bool Renew(void* value, std::size_t size) const override { return *static_cast<std::vector<E>*>(value) = std::vector<E>(size), true; }
    // Needs items with an address of their own, which rules out std::vector<bool>.
    void* At(void* value, std::size_t index) const override { return &(*static_cast<std::vector<E>*>(value))[index]; }
};

template <class E, std::size_t N> class ArrayType final : public ListType {
public:
    ArrayType() : ListType(&TypeOfValue<E>) {}
    void Copy(void* to, const void* from) const override {
        *static_cast<std::array<E, N>*>(to) = *static_cast<const std::array<E, N>*>(from);
    }

protected:
    std::size_t Size(const void*) const override { return N; }
    // Clears nothing, unlike the vector: two items read into an array of three leave the third
    // with its old value. More than N are refused.
    bool Renew(void*, std::size_t size) const override { return size <= N; }
    void* At(void* value, std::size_t index) const override { return &(*static_cast<std::array<E, N>*>(value))[index]; }
};

// A nested record: attributes and child elements are its fields.
class RecordType : public ValueType {
public:
    using FieldSource = const FieldList& (*)();
    explicit RecordType(FieldSource fields) : fields(fields) {}
    std::string Expected() const override { return "an element with fields"; }
    // A record is not read from one text, although ToText writes one; it has to come as an element
    // or as JSON.
    bool FromText(void*, std::string_view, const ReadContext&) const override { return false; }
    void FromXml(void* value, const XmlNode& node, const ReadContext& context) const override;
    std::string ToText(const void* value) const override;
    Json ToJson(const void* value) const override { return FieldsToJson(value, fields()); }
    bool FromJson(void* value, const Json& json) const override;
    // Not looked up: a record may hold its own kind.
    bool HoldsLinks() const override { return true; }
    void Relink(void* value, const CopyMap& copies) const override { RelinkFields(value, fields(), copies); }

protected:
    FieldSource fields;
};

template <class T> class ValueRecordType final : public RecordType {
public:
    ValueRecordType() : RecordType(&FieldsOf<T>) {}
    // Plain assignment, so members that are not described are copied as well. Links inside lead
    // into the original until Relink.
    void Copy(void* to, const void* from) const override { *static_cast<T*>(to) = *static_cast<const T*>(from); }
};

// "@id" of an object or component in the same file.
class LinkType : public ValueType {
public:
    bool FromText(void* value, std::string_view text, const ReadContext& context) const override;
    std::string ToText(const void* value) const override;
    // An id has meaning only while its file is read, so a link is not saved. Null keeps its place
    // in a list of links.
    Json ToJson(const void*) const override { return nullptr; }
    bool FromJson(void*, const Json&) const override { return false; }
    bool IsData() const override { return false; }
    bool HoldsLinks() const override { return true; }
    void Relink(void* value, const CopyMap& copies) const override;

protected:
    virtual Tracked* Get(const void* value) const = 0;
    virtual bool Set(void* value, Tracked* target) const = 0;   // false when the target is of another kind
};
// The component of an object that fits a link, so that "@id" may name the object. Null when it has none.
Tracked* FindLinkTarget(Tracked& target, bool (*fits)(Tracked&));

template <class T> class RefType final : public LinkType {
public:
    std::string Expected() const override { return "\"@\" and the id of a fitting part of this file"; }
    void Copy(void* to, const void* from) const override { *static_cast<Ref<T>*>(to) = *static_cast<const Ref<T>*>(from); }
    bool IsEmpty(const void* value) const override { return !*static_cast<const Ref<T>*>(value); }

protected:
    Tracked* Get(const void* value) const override {
        T* target = static_cast<const Ref<T>*>(value)->Get();
        // When T derives from Tracked the conversion is known at compile time. Otherwise T is an
        // interface beside it, and dynamic_cast crosses over to the Tracked part of the same
        // object; null stays null.
        if constexpr (std::is_base_of_v<Tracked, T>) return target;
        else return dynamic_cast<Tracked*>(target);
    }
    bool Set(void* value, Tracked* target) const override {
        // Every target is a Tracked, so the search is left out for that T. For others the target
        // may be replaced by its object or one of its components. A null target is stored and
        // answered with false.
        if constexpr (!std::is_same_v<T, Tracked>) {
            if (target) target = FindLinkTarget(*target, [](Tracked& t) { return dynamic_cast<T*>(&t) != nullptr; });
        }
        *static_cast<Ref<T>*>(value) = target ? dynamic_cast<T*>(target) : nullptr;
        return target != nullptr;
    }
};

// An asset by its path.
template <class A> class AssetType final : public ValueType {
public:
    std::string Expected() const override { return "the path of a resource, without extension"; }
    bool FromText(void* value, std::string_view text, const ReadContext&) const override {
        auto& asset = *static_cast<std::shared_ptr<A>*>(value);
        if (text.empty()) return asset = nullptr, true;
        asset = Resources::Load<A>(text);
        if (asset) return true;
        // Decided for each asset type when compiled: one without Missing() stays null. The answer
        // is false in both cases, so the failed path can still be reported.
        if constexpr (requires { A::Missing(); }) asset = A::Missing();   // so that it is seen where it is missing
        return false;
    }
    std::string ToText(const void* value) const override {
        const auto& asset = *static_cast<const std::shared_ptr<A>*>(value);
        return asset ? asset->path : "";
    }
    // An asset is saved as its path and asked for from Resources again when read. None is saved as
    // "", which FromText turns back into null.
    Json ToJson(const void* value) const override { return ToText(value); }
    bool FromJson(void* value, const Json& json) const override { return json.IsText() && FromText(value, json.AsText(), {}); }
    void Copy(void* to, const void* from) const override {
        *static_cast<std::shared_ptr<A>*>(to) = *static_cast<const std::shared_ptr<A>*>(from);
    }
    bool IsEmpty(const void* value) const override { return !*static_cast<const std::shared_ptr<A>*>(value); }
};

// A record with identity: copies of its holder share it.
template <class T> class SharedRecordType final : public ValueType {
public:
    std::string Expected() const override { return "an element with fields"; }
    bool FromText(void*, std::string_view, const ReadContext&) const override { return false; }
    void FromXml(void* value, const XmlNode& node, const ReadContext& context) const override {
        // Make replaces the record first, so reading starts from the defaults of T and other
        // holders of the old record keep it unchanged.
        TypeOfValue<T>().FromXml(Make(value), node, context);
    }
    std::string ToText(const void* value) const override { return Get(value) ? TypeOfValue<T>().ToText(Get(value)) : "none"; }
    Json ToJson(const void* value) const override { return Get(value) ? TypeOfValue<T>().ToJson(Get(value)) : Json(); }
    bool FromJson(void* value, const Json& json) const override {
        if (json.IsNull()) return *static_cast<std::shared_ptr<T>*>(value) = nullptr, true;
        return TypeOfValue<T>().FromJson(Make(value), json);
    }
    // Copies the pointer alone, so a change made through one holder shows in the other. HoldsLinks
    // stays false to match: relinking here would bend the original's links too.
    void Copy(void* to, const void* from) const override {
        *static_cast<std::shared_ptr<T>*>(to) = *static_cast<const std::shared_ptr<T>*>(from);
    }
    bool IsEmpty(const void* value) const override { return !Get(value); }

private:
    static const T* Get(const void* value) { return static_cast<const std::shared_ptr<T>*>(value)->get(); }
    static T* Make(void* value) { return (*static_cast<std::shared_ptr<T>*>(value) = std::make_shared<T>()).get(); }
};

// "@id.Operation", several between commas.
struct BoundOperation {
    Ref<Tracked> receiver;
    std::shared_ptr<const Operation> operation;
};
std::vector<BoundOperation> FindOperations(std::string_view text, const std::vector<std::type_index>& arguments,
                                           const ReadContext& context);

template <class... Args> class EventType final : public ValueType {
public:
    std::string Expected() const override { return "\"@id.Operation\""; }
    bool FromText(void* value, std::string_view text, const ReadContext& context) const override {
        // What does not fit is reported by name in there.
        for (auto& bound : FindOperations(text, {typeid(std::remove_cvref_t<Args>)...}, context))
            static_cast<Event<Args...>*>(value)->Add(Callback<Args...>(bound.receiver, std::make_shared<Bound>(bound.operation)));
        // True even when nothing was bound, as the problems are already out. Listeners are added
        // to those the event has.
        return true;
    }
    std::string ToText(const void* value) const override {
        return Format("{0} listeners", static_cast<const Event<Args...>*>(value)->Count());
    }
    Json ToJson(const void*) const override { return nullptr; }
    bool FromJson(void*, const Json&) const override { return false; }
    bool IsData() const override { return false; }
    // What code has added belongs to the original alone; the copy's own code adds its own.
    void Copy(void* to, const void* from) const override {
        // Filled on the side and then moved over, so the listeners that `to` had before are
        // replaced.
        Event<Args...> copy;
        for (const auto& callback : static_cast<const Event<Args...>*>(from)->Callbacks())
            if (callback.IsOperation()) copy.Add(callback);
        *static_cast<Event<Args...>*>(to) = std::move(copy);
    }
    bool HoldsLinks() const override { return true; }
    void Relink(void* value, const CopyMap& copies) const override {
        auto& event = *static_cast<Event<Args...>*>(value);
        if (event.Empty()) return;
        Event<Args...> relinked;
        for (auto callback : event.Callbacks()) {
            // After Copy the receivers are still the original's; without this step the copy's
            // event would call into the original. A receiver outside the copied tree is not in the
            // map and stays.
            const auto copy = copies.find(callback.Receiver().Get());
            if (copy != copies.end()) callback.SetReceiver(copy->second);
            relinked.Add(std::move(callback));
        }
        event = std::move(relinked);
    }

private:
    struct Bound final : Callback<Args...>::Operation {
        explicit Bound(std::shared_ptr<const Operation> operation) : operation(std::move(operation)) {}
        void Call(Tracked& receiver, Args... args) const override {
            // One address per argument, in order, good only during this call. The nullptr at the
            // end keeps the array from having no elements when the event has no arguments. The way
            // through const void* is needed because an argument type may be const.
            void* const arguments[] = {const_cast<void*>(static_cast<const void*>(&args))..., nullptr};
            operation->Call(receiver, arguments);
        }
        std::shared_ptr<const Operation> operation;
    };
};

template <class V> struct ValueTypeFor {
    // Whatever matches none of the specialisations below counts as a record. The check gives a
    // readable message instead of errors from deep inside FieldsOf.
    static_assert(Described<V>, "fields of this type cannot be described: add it to value_types.h or give it a Describe");
    using Type = ValueRecordType<V>;
};
template <class V>
requires std::is_enum_v<V>
struct ValueTypeFor<V> {
    using Type = EnumType<V>;
};
template <class E> struct ValueTypeFor<std::vector<E>> { using Type = VectorType<E>; };
template <class E, std::size_t N> struct ValueTypeFor<std::array<E, N>> { using Type = ArrayType<E, N>; };
template <class T> struct ValueTypeFor<Ref<T>> { using Type = RefType<T>; };
// Assets are named by path, other shared objects are described as records. T must be complete
// here, since std::is_base_of cannot look into a type that is only declared.
template <class T> struct ValueTypeFor<std::shared_ptr<T>> {
    using Type = std::conditional_t<std::is_base_of_v<Asset, T>, AssetType<T>, SharedRecordType<T>>;
};
template <class... Args> struct ValueTypeFor<Event<Args...>> { using Type = EventType<Args...>; };

}   // namespace detail

// The static is built on the first call for each V and lasts to the end, so its address can be
// kept in a field's description. The types declared at the top have their own versions.
template <class V> const ValueType& TypeOfValue() {
    static const typename detail::ValueTypeFor<V>::Type type;
    return type;
}

// A value of a plain type; what does not fit is reported.
template <class T> T ReadValue(std::string_view key, std::string_view text, T otherwise, const ReadContext& context) {
    // Starts as `otherwise` and stays so when FromText fails, so a bad text gives the default and
    // a report. `key` only names the field in the message.
    T value = otherwise;
    if (!TypeOfValue<T>().FromText(&value, text, context))
        context.Problem(Format("{0}: expected {1}, not \"{2}\"", key, TypeOfValue<T>().Expected(), text));
    return value;
}

}   // namespace engine
