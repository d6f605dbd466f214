/*
 * Builds object trees from XML and copies existing ones. Reading takes two passes: Read and its
 * helpers create the objects and components and note each with its node, then Finish fills in
 * their attributes, so that an id can be looked up wherever in the file it stands. The XML nodes
 * must therefore live until Finish is done. Copying works alike: the whole tree is made first,
 * then its links are turned from the originals to the copies. Trees made here have no scene, and
 * waking them is left to the caller.
 */
#include "engine/scene/tree_reader.h"

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"

namespace engine {

// --- copying ---

Object* Copier::CopyTree(const Object& original) {
    auto* copy = new Object(original.name);
    copies[&original] = copy;
    copy->tag = original.tag;
    copy->layer = original.layer;
    copy->activeSelf = original.activeSelf;
    copy->position = original.position, copy->rotation = original.rotation, copy->scale = original.scale;
    copy->components.reserve(original.components.size());
    for (Component* component : original.components) {
        const ComponentType& type = TypeOf(*component);
        Component& twin = copy->Attach(type);
        // Links copied here still lead to the originals until RelinkTree has run.
        CopyFields(type.data(twin), type.data(*component), *type.fields);
        twin.SetEnabled(component->IsEnabled());
        copies[component] = &twin;
    }
    copy->children.reserve(original.children.size());
    for (const Object* child : original.children) {
        copy->children.push_back(CopyTree(*child));
        copy->children.back()->parent = copy;
    }
    return copy;
}

// Can run only when the whole tree is copied, as a link may lead to a part that is copied later. A
// part outside the tree has no entry in the map.
static void RelinkTree(const Object& tree, const CopyMap& copies) {
    for (Component* component : tree.Components()) RelinkFields(TypeOf(*component).data(*component), *TypeOf(*component).fields, copies);
    for (const Object* child : tree.Children()) RelinkTree(*child, copies);
}

Object* Copier::Copy(const Object& original) {
    Object* copy = CopyTree(original);
    RelinkTree(*copy, copies);
    return copy;
}

// --- reading ---

Tracked* TreeReader::Find(std::string_view id) const {
    const auto found = ids.find(id);
    return found == ids.end() ? nullptr : found->second;
}

std::vector<Object*> TreeReader::ReadChildren(const XmlNode& parent) {
    std::vector<Object*> roots;
    for (const XmlNode& child : parent.children)
        if (Object* object = Read(child)) roots.push_back(object);
    return roots;
}

Object* TreeReader::ReadRoot(const XmlNode& node) {
    Object* root = Read(node);
    // A file whose root is a Use element passes on the ids of the template it uses, so that files
    // using this one reach them too. The root's map is the first, being added before its content
    // is read. Ids the file gives itself win, since insert does not overwrite.
    if (root && node.name == "Use") ids.insert(innerIds.front()->begin(), innerIds.front()->end());
    return root;
}

Object* TreeReader::Read(const XmlNode& node) {
    if (node.name == "Object") return ReadObject(node);
    if (node.name == "Use") return ReadUse(node);
    ReportContent(file, node.line, Format("expected <Object> or <Use>, not <{0}>", node.name));
    return nullptr;
}

Object* TreeReader::ReadObject(const XmlNode& node) {
    auto* object = new Object(std::string(node.AttributeOr("name", "Object")));
    Remember(node, *object);
    ReadContent(*object, node, *object);
    return object;
}

Object* TreeReader::ReadUse(const XmlNode& node) {
    const std::string path(node.AttributeOr("template", ""));
    // Asked before loading: if A uses B and B uses A, A is still being loaded when B gets here.
    const bool isCircle = Resources::IsBeingLoaded<Template>(path);
    const auto used = isCircle ? nullptr : Resources::Load<Template>(path);
    if (!used) {
        ReportContent(file, node.line,
                      Format(isCircle ? "the template \"{0}\" would contain itself" : "there is no usable template \"{0}\"", path));
        return nullptr;
    }
    Copier copier;
    Object* object = copier.Copy(used->Root());
    // Held by pointer, because the pending entries keep the map's address while further maps are
    // added.
    auto& inner = *innerIds.emplace_back(std::make_unique<IdMap>());
    Remember(node, *object, &inner);

    const std::string* ownId = node.Attribute("id");
    for (const auto& [id, part] : used->Ids()) {
        Tracked* copy = copier.copies.at(part);
        inner[id] = copy;
        // With the id "lamp" on this element, the template's "bulb" becomes "lamp.bulb" in this
        // file. Without an id, the element's own attributes can still reach the part through the
        // inner map.
        if (ownId) ids[*ownId + "." + id] = copy;
    }
    // A template may mark with the id "content" the object that takes child objects. Without one,
    // or if the id names a component, they go below the copy's root. Components are attached to
    // the root in either case.
    const auto content = inner.find("content");
    auto* below = content == inner.end() ? nullptr : dynamic_cast<Object*>(content->second);
    ReadContent(*object, node, below ? *below : *object);
    return object;
}

// The object's component of a type, if there is one.
static Component* ComponentOf(const Object& object, const ComponentType* type) {
    for (Component* component : object.Components())
        if (&TypeOf(*component) == type) return component;
    return nullptr;
}

void TreeReader::ReadContent(Object& object, const XmlNode& node, Object& childrenBelow) {
    // The component behind the object's own attributes comes first: the others' hooks may need it.
    const ComponentType* attributes = ComponentType::ForObjectAttributes();
    const auto isItsField = [attributes](const auto& attribute) { return attributes->fields->Find(attribute.first); };
    // A copy of a template may have this component already; it must not get a second one.
    if (attributes && !ComponentOf(object, attributes) && std::any_of(node.attributes.begin(), node.attributes.end(), isItsField))
        object.Attach(*attributes);

    for (const XmlNode& child : node.children) {
        if (child.name == "Object" || child.name == "Use") {
            if (Object* made = Read(child)) Adopt(*made, childrenBelow);
            continue;
        }
        const ComponentType* type = ComponentType::Find(child.name);
        if (!type || !type->create) {
            ReportContent(file, child.line, Format("there is no component <{0}>", child.name));
            continue;
        }
        // The component behind the attributes may exist by now, from the element's attributes or
        // from a template; an element of its type then fills that one.
        Component* existing = type == attributes ? ComponentOf(object, type) : nullptr;
        Remember(child, existing ? *existing : node.name == "Use" ? AttachInside(object, *type) : object.Attach(*type));
    }
}

// In a used template, a component whose type derives from that of one already there replaces it.
// One of the very same type is added beside it.
Component& TreeReader::AttachInside(Object& object, const ComponentType& type) {
    Component& made = object.Attach(type);
    for (Component* old : object.Components())
        if (&TypeOf(*old) != &type && TypeOf(*old).isBaseOf(made)) {
            // The search has to end here: TakePlace changes the list being walked and deletes the
            // old component.
            TakePlace(made, *old, object);
            break;
        }
    return made;
}

// With all that the old one was filled with, and all links that lead to it.
void TreeReader::TakePlace(Component& next, Component& old, Object& tree) {
    const ComponentType& type = TypeOf(old);
    // Copied by the old type's fields, which the new component has as well because its type
    // derives from the old one. The attributes of its own element are set later, in Finish, and so
    // win.
    CopyFields(type.data(next), type.data(old), *type.fields);
    next.SetEnabled(old.IsEnabled());
    RelinkTree(tree, {{&old, &next}});
    // The id maps hold plain pointers, so each entry for the old component must move before it is
    // deleted.
    for (auto& [id, part] : ids)
        if (part == &old) part = &next;
    for (const auto& inner : innerIds)
        for (auto& [id, part] : *inner)
            if (part == &old) part = &next;
    auto& components = tree.components;
    // Relies on the new component having just been attached, hence being last. It gets the old
    // one's position: replacing B in A, B, C, New gives A, New, C.
    components.pop_back();
    *std::ranges::find(components, &old) = &next;
    delete &old;
}

// Linked by hand instead of through Scenes::Link, as the tree belongs to no scene yet.
void TreeReader::Adopt(Object& child, Object& parent) {
    parent.children.push_back(&child);
    child.parent = &parent;
}

// Of two parts with the same id the first keeps it; the second is reported but still filled.
void TreeReader::Remember(const XmlNode& node, Tracked& part, const IdMap* inner) {
    pending.push_back({&part, &node, inner});
    lines[&part] = node.line;
    const std::string* id = node.Attribute("id");
    if (id && !ids.emplace(*id, &part).second) ReportContent(file, node.line, Format("the id \"{0}\" stands twice in this file", *id));
}

void TreeReader::Finish() {
    // Goes in order of creation, so an object is filled before those the file puts below it. A
    // parent's layer thus reaches its children first, and a child's own layer attribute then
    // overrides it.
    for (const Pending& one : pending) {
        if (!one.node->text.empty()) ContextAt(one.node->line).Problem(Format("a text has no place here: \"{0}\"", one.node->text));
        if (auto* object = dynamic_cast<Object*>(one.part)) FillObject(*object, *one.node, one.inner);
        else FillComponent(dynamic_cast<Component&>(*one.part), *one.node);
    }
    pending.clear();
}

// A part copied from a template has no line of its own and is reported at that of the nearest
// object above that has one, such as its Use element.
void TreeReader::CheckRequired(const Object& tree, int line) const {
    const auto lineOf = [this](const Tracked& part, int otherwise) {
        const auto found = lines.find(&part);
        return found == lines.end() ? otherwise : found->second;
    };
    line = lineOf(tree, line);
    for (Component* component : tree.Components()) {
        const ComponentType& type = TypeOf(*component);
        engine::CheckRequired(type.data(*component), *type.fields, component->ToText(), ContextAt(lineOf(*component, line)));
    }
    for (const Object* child : tree.Children()) CheckRequired(*child, line);
}

// Those below follow unless they stand on a layer of their own.
static void MoveToLayer(Object& object, int layer) {
    // When an object moves from layer 0 to 4, a child on 0 follows. A child on 2 stays, and so
    // does all below it, even what stands on 0.
    const int old = std::exchange(object.layer, layer);
    for (Object* child : object.Children())
        if (child->layer == old) MoveToLayer(*child, layer);
}

static void SetComponentField(Component& component, std::string_view key, std::string_view value, const ReadContext& context) {
    const ComponentType& type = TypeOf(component);
    // A field that the type itself calls "enabled" goes before the component's switch.
    if (key == "enabled" && !type.fields->Find(key)) component.SetEnabled(ReadValue(key, value, true, context));
    else SetField(type.data(component), *type.fields, key, value, context);
}

void TreeReader::FillObject(Object& object, const XmlNode& node, const IdMap* inner) {
    const ReadContext context = ContextAt(node.line);
    for (const auto& [key, value] : node.attributes) {
        // These were dealt with when the part was created.
        if (key == "id" || (inner && key == "template")) continue;
        // A key with a dot leads to a part inside a used template, so it is a problem on a plain
        // object.
        if (key.find('.') == key.npos) SetAttribute(object, key, value, context);
        else if (!inner || !SetInner(*inner, key, value, context)) context.Problem(Format("there is no inner part for \"{0}\"", key));
    }
}

void TreeReader::FillComponent(Component& component, const XmlNode& node) {
    const ReadContext context = ContextAt(node.line);
    for (const auto& [key, value] : node.attributes)
        if (key != "id") SetComponentField(component, key, value, context);
    // Child elements of a component are fields too, and are reported at their own lines.
    for (const XmlNode& child : node.children)
        SetField(TypeOf(component).data(component), *TypeOf(component).fields, child, context.At(child.line));
}

void TreeReader::SetAttribute(Object& object, std::string_view key, std::string_view value, const ReadContext& context) {
    if (key == "name") object.SetName(std::string(value));
    else if (key == "tag") object.tag = value;
    else if (key == "active") object.activeSelf = ReadValue(key, value, true, context);
    else if (key == "position") object.SetLocalPosition(ReadValue(key, value, Vec3(0), context));
    else if (key == "rotation") object.SetLocalRotation(ReadValue(key, value, kNoRotation, context));
    else if (key == "scale") object.SetLocalScale(ReadValue(key, value, Vec3(1), context));
    else if (key == "layer") {
        // The names of layers are tried first; what is no name is read as a number.
        const int named = LayerByName(value);
        MoveToLayer(object, named >= 0 ? named : ReadValue(key, value, 0, context));
    } else {
        const ComponentType* type = ComponentType::ForObjectAttributes();
        if (!type || !type->fields->Find(key)) {
            context.Problem(Format("an object has no attribute \"{0}\"", key));
            return;
        }
        // Attached here if need be: ReadContent looks only at an element's own attributes, not at
        // those that reach an inner object through a dotted key.
        Component* existing = ComponentOf(object, type);
        SetComponentField(existing ? *existing : object.Attach(*type), key, value, context);
    }
}

bool TreeReader::SetInner(const IdMap& inner, std::string_view key, std::string_view value, const ReadContext& context) {
    // The last dot counts, since ids may hold dots themselves: "door.handle.width" is the field
    // "width" of the part "door.handle".
    const auto dot = key.rfind('.');
    const auto found = inner.find(key.substr(0, dot));
    if (found == inner.end()) return false;
    const std::string_view field = key.substr(dot + 1);
    if (auto* component = dynamic_cast<Component*>(found->second)) {
        SetComponentField(*component, field, value, context);
        return true;
    }
    // An object stands for its components too.
    auto& object = dynamic_cast<Object&>(*found->second);
    // The first component with such a field gets the value, even if the object has an attribute of
    // that name. The one behind the attributes is left to SetAttribute.
    for (Component* component : object.Components())
        if (&TypeOf(*component) != ComponentType::ForObjectAttributes() && TypeOf(*component).fields->Find(field)) {
            SetComponentField(*component, field, value, context);
            return true;
        }
    // An unknown attribute is reported in there, so the answer is still true and the caller does
    // not report it again.
    SetAttribute(object, field, value, context);
    return true;
}

}   // namespace engine
