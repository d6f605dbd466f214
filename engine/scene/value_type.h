#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/base/json.h"
#include "engine/base/ref.h"
#include "engine/base/xml.h"

namespace engine {

// Finds what "@id" means in the file that is being read.
class LinkScope {
public:
    virtual ~LinkScope() = default;
    virtual Tracked* Find(std::string_view id) const = 0;
};

// Where a value is read from. Problems are reported with file and line.
struct ReadContext {
    std::string_view file;
    int line = 0;
    const LinkScope* links = nullptr;

    void Problem(const std::string& text) const;
    ReadContext At(int otherLine) const { return {file, otherLine, links}; }
};

// From the parts of an original to those of its copy.
using CopyMap = std::unordered_map<const Tracked*, Tracked*>;

// What can be done with the values of one C++ type when only its name in data is known.
class ValueType {
public:
    virtual ~ValueType() = default;

    virtual std::string Expected() const = 0;   // for messages: "a number", "COMMON or RARE"
    // False when the text is no such value; the value is then unchanged.
    virtual bool FromText(void* value, std::string_view text, const ReadContext& context) const = 0;
    // A child element named after the field. Reports its own problems.
    virtual void FromXml(void* value, const XmlNode& node, const ReadContext& context) const;
    virtual std::string ToText(const void* value) const = 0;

    virtual Json ToJson(const void* value) const = 0;
    virtual bool FromJson(void* value, const Json& json) const = 0;

    virtual void Copy(void* to, const void* from) const = 0;
    virtual bool IsData() const { return true; }   // false for links and events, which mean nothing outside their tree
    virtual bool HoldsLinks() const { return false; }
    virtual void Relink(void*, const CopyMap&) const {}         // links into the original now lead into the copy
    virtual bool IsEmpty(const void*) const { return false; }   // for required fields
};

// The one description of a C++ type. A source that lists fields includes value_types.h, which knows them all;
// without it the linker misses "TypeOfValue<...>".
template <class V> const ValueType& TypeOfValue();

}   // namespace engine
