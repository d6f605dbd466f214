#include "engine/scene/tree_reader.h"

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/scene/template.h"

namespace engine {

// --- copying ---

Object* Copier::CopyTree(const Object& original, bool dormant) {
    auto* copy = new Object(original.name);
    copies[&original] = copy;
    copy->tag = original.tag;
    copy->layer = original.layer;
    copy->activeSelf = original.activeSelf;
    copy->dormant = dormant;
    copy->position = original.position, copy->rotation = original.rotation, copy->scale = original.scale;
    copy->components.reserve(original.components.size());
    for (Component* component : original.components) {
        const ComponentType& type = TypeOf(*component);
        Component& twin = copy->Attach(type);
        CopyFields(type.data(twin), type.data(*component), *type.fields);
        twin.SetEnabled(component->IsEnabled());
        copies[component] = &twin;
    }
    copy->children.reserve(original.children.size());
    for (const Object* child : original.children) {
        copy->children.push_back(CopyTree(*child, dormant));
        copy->children.back()->parent = copy;
    }
    return copy;
}

Object* Copier::Copy(const Object& original, bool dormant) {
    Object* copy = CopyTree(original, dormant);
    for (auto& [from, to] : copies)
        if (auto* component = dynamic_cast<Component*>(to)) {
            const ComponentType& type = TypeOf(*component);
            RelinkFields(type.data(*component), *type.fields, copies);
        }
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

Object* TreeReader::Read(const XmlNode& node) {
    if (node.name == "Object") return ReadObject(node);
    if (node.name == "Use") return ReadUse(node);
    ReportContent(file, node.line, Format("expected <Object> or <Use>, not <{0}>", node.name));
    return nullptr;
}

Object* TreeReader::ReadObject(const XmlNode& node) {
    auto* object = new Object(std::string(node.AttributeOr("name", "Object")));
    object->dormant = true;
    Remember(node, *object);
    pending.push_back({object, &node});
    ReadContent(*object, node, *object);
    return object;
}

Object* TreeReader::ReadUse(const XmlNode& node) {
    const std::string path(node.AttributeOr("template", ""));
    const auto used = Resources::Load<Template>(path);
    if (!used) {
        ReportContent(file, node.line, Format("there is no usable template \"{0}\"", path));
        return nullptr;
    }
    Copier copier;
    Object* object = copier.Copy(used->Root(), true);
    Remember(node, *object);

    auto& inner = *innerIds.emplace_back(std::make_unique<IdMap>());
    const std::string* ownId = node.Attribute("id");
    for (const auto& [id, part] : used->Ids()) {
        const auto copy = copier.copies.find(part);
        if (copy == copier.copies.end()) continue;
        inner[id] = copy->second;
        if (ownId) ids[*ownId + "." + id] = copy->second;
    }
    const auto content = inner.find("content");
    auto* below = content == inner.end() ? nullptr : dynamic_cast<Object*>(content->second);
    pending.push_back({object, &node, &inner});
    ReadContent(*object, node, below ? *below : *object);
    return object;
}

void TreeReader::ReadContent(Object& object, const XmlNode& node, Object& childrenBelow) {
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
        // The object's rect may exist already, from its attributes or the used template.
        Component* component = nullptr;
        if (type == ComponentType::ForObjectAttributes())
            for (Component* existing : object.Components())
                if (&TypeOf(*existing) == type) component = existing;
        if (!component) component = &object.Attach(*type);
        Remember(child, *component);
        pending.push_back({component, &child});
    }
}

void TreeReader::Rouse(Object& tree) {
    tree.dormant = false;
    for (Object* child : tree.children) Rouse(*child);
}

void TreeReader::Adopt(Object& child, Object& parent) {
    parent.children.push_back(&child);
    child.parent = &parent;
}

void TreeReader::Remember(const XmlNode& node, Tracked& part) {
    const std::string* id = node.Attribute("id");
    if (id && !ids.emplace(*id, &part).second) ReportContent(file, node.line, Format("the id \"{0}\" stands twice in this file", *id));
}

void TreeReader::Finish() {
    for (const Pending& part : pending) {
        if (auto* object = dynamic_cast<Object*>(part.target.Get())) FillObject(*object, *part.node, part.inner);
        else if (auto* component = dynamic_cast<Component*>(part.target.Get())) FillComponent(*component, *part.node);
    }
    pending.clear();
}

static const ReadContext ContextAt(const std::string& file, const XmlNode& node, const LinkScope& links) { return {file, node.line, &links}; }

void TreeReader::FillObject(Object& object, const XmlNode& node, const IdMap* inner) {
    const ReadContext context = ContextAt(file, node, *this);
    for (const auto& [key, value] : node.attributes) {
        if (key == "id" || (inner && key == "template")) continue;
        if (key.find('.') == key.npos) SetAttribute(object, key, value, context);
        else if (!inner || !SetInner(*inner, key, value, context)) context.Problem(Format("there is no inner part for \"{0}\"", key));
    }
}

void TreeReader::FillComponent(Component& component, const XmlNode& node) {
    const ReadContext context = ContextAt(file, node, *this);
    const ComponentType& type = TypeOf(component);
    for (const auto& [key, value] : node.attributes) {
        if (key == "id") continue;
        if (key == "enabled" && !type.fields->Find("enabled")) component.SetEnabled(value != "false");
        else SetField(type.data(component), *type.fields, key, value, context);
    }
    for (const XmlNode& child : node.children) SetField(type.data(component), *type.fields, child, context.At(child.line));
}

void TreeReader::SetAttribute(Object& object, std::string_view key, std::string_view value, const ReadContext& context) {
    if (key == "name") object.SetName(std::string(value));
    else if (key == "tag") object.tag = value;
    else if (key == "active") object.activeSelf = ReadValue(key, value, true, context);
    else if (key == "position") object.SetLocalPosition(ReadValue(key, value, Vec3(0), context));
    else if (key == "rotation") object.SetLocalRotation(ReadValue(key, value, kNoRotation, context));
    else if (key == "scale") object.SetLocalScale(ReadValue(key, value, Vec3(1), context));
    else if (key == "layer") {
        const int named = LayerByName(value);
        object.SetLayerDeep(named >= 0 ? named : ReadValue(key, value, 0, context));
    } else {
        const ComponentType* type = ComponentType::ForObjectAttributes();
        if (!type || !type->fields->Find(key)) {
            context.Problem(Format("an object has no attribute \"{0}\"", key));
            return;
        }
        Component* rect = nullptr;
        for (Component* component : object.Components())
            if (&TypeOf(*component) == type) rect = component;
        if (!rect) rect = &object.Attach(*type);
        SetField(type->data(*rect), *type->fields, key, value, context);
    }
}

bool TreeReader::SetInner(const IdMap& inner, std::string_view key, std::string_view value, const ReadContext& context) {
    const auto dot = key.rfind('.');
    const auto found = inner.find(key.substr(0, dot));
    if (found == inner.end()) return false;
    const std::string_view field = key.substr(dot + 1);
    if (auto* component = dynamic_cast<Component*>(found->second)) {
        if (field == "enabled") component->SetEnabled(value != "false");
        else SetField(TypeOf(*component).data(*component), *TypeOf(*component).fields, field, value, context);
        return true;
    }
    // An object stands for its components too.
    auto& object = dynamic_cast<Object&>(*found->second);
    for (Component* component : object.Components())
        if (&TypeOf(*component) != ComponentType::ForObjectAttributes() && TypeOf(*component).fields->Find(field)) {
            SetField(TypeOf(*component).data(*component), *TypeOf(*component).fields, field, value, context);
            return true;
        }
    SetAttribute(object, field, value, context);
    return true;
}

}   // namespace engine
