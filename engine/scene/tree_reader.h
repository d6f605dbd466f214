#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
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
// Objects inside a Use go below its part with the id "content", else below its root. A component inside a Use takes the
// place of the copy's component that it derives from.
class TreeReader final : public LinkScope {
public:
    explicit TreeReader(std::string_view file) : file(file) {}

    // The trees stand in no scene, so no hook has run in them.
    std::vector<Object*> ReadChildren(const XmlNode& parent);
    Object* ReadRoot(const XmlNode& node);                        // of a template; when it uses another, that one's ids are its own too
    void Finish();                                                // fills the fields, now that every id is known
    void CheckRequired(const Object& tree, int line = 0) const;   // reports links that must be there and are not

    Tracked* Find(std::string_view id) const override;
    IdMap TakeIds() { return std::move(ids); }

private:
    struct Pending {
        Tracked* part;
        const XmlNode* node;
        const IdMap* inner;   // of the used template's copy
    };
    Object* Read(const XmlNode& node);
    Object* ReadObject(const XmlNode& node);
    Object* ReadUse(const XmlNode& node);
    void ReadContent(Object& object, const XmlNode& node, Object& childrenBelow);
    Component& AttachInside(Object& object, const ComponentType& type);
    void TakePlace(Component& next, Component& old, Object& tree);
    void Remember(const XmlNode& node, Tracked& part, const IdMap* inner = nullptr);
    void FillObject(Object& object, const XmlNode& node, const IdMap* inner);
    void FillComponent(Component& component, const XmlNode& node);
    ReadContext ContextAt(int line) const { return {file, line, this}; }
    void SetAttribute(Object& object, std::string_view key, std::string_view value, const ReadContext& context);
    bool SetInner(const IdMap& inner, std::string_view key, std::string_view value, const ReadContext& context);
    void Adopt(Object& child, Object& parent);

    std::string file;
    IdMap ids;
    std::unordered_map<const Tracked*, int> lines;
    std::vector<Pending> pending;
    std::vector<std::unique_ptr<IdMap>> innerIds;
};

// Copies trees, with the links inside pointing at the copy. Copies stand in no scene.
class Copier {
public:
    Object* Copy(const Object& original);
    CopyMap copies;

private:
    Object* CopyTree(const Object& original);
};

}   // namespace engine
