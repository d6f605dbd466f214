#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"

namespace engine {

using IdMap = std::map<std::string, Tracked*, std::less<>>;

// Builds object trees from the XML of templates and scenes. What it cannot use it reports and leaves out.
//
//   <Object name="Panel" tag="" layer="UI" active="true" position="0 1 0" rotation="0 90 0" scale="1 1 1" id="panel">
//     <Lamp brightness="2" target="@panel"/>                      any other element: a component with its fields
//     <Use template="Kit/Button" name="Take" label.text="Take"/>  a copy of another file; `inner.field` sets parts of it
//   </Object>
//
// Objects inside a Use go below its part with the id "content", else below its root.
class TreeReader final : public LinkScope {
public:
    explicit TreeReader(std::string_view file) : file(file) {}

    // The tree is built at rest: nothing in it has been created in the sense of hooks.
    std::vector<Object*> ReadChildren(const XmlNode& parent);
    Object* Read(const XmlNode& node);
    void Finish();   // fills the fields, now that every id is known

    Tracked* Find(std::string_view id) const override;
    IdMap TakeIds() { return std::move(ids); }
    static void Rouse(Object& tree);   // from now on it may wake

private:
    struct Pending {
        Ref<Tracked> target;
        const XmlNode* node;
        const IdMap* inner = nullptr;   // of the used template's copy
    };
    Object* ReadObject(const XmlNode& node);
    Object* ReadUse(const XmlNode& node);
    void ReadContent(Object& object, const XmlNode& node, Object& childrenBelow);
    void Remember(const XmlNode& node, Tracked& part);
    void FillObject(Object& object, const XmlNode& node, const IdMap* inner);
    void FillComponent(Component& component, const XmlNode& node);
    void SetAttribute(Object& object, std::string_view key, std::string_view value, const ReadContext& context);
    bool SetInner(const IdMap& inner, std::string_view key, std::string_view value, const ReadContext& context);
    void Adopt(Object& child, Object& parent);

    std::string file;
    IdMap ids;
    std::vector<Pending> pending;
    std::vector<std::unique_ptr<IdMap>> innerIds;
};

// Copies trees, live or at rest, with the links inside pointing at the copy.
class Copier {
public:
    Object* Copy(const Object& original, bool dormant);   // at rest, without parent
    CopyMap copies;

private:
    Object* CopyTree(const Object& original, bool dormant);
};

}   // namespace engine
