/*
 * Parses XML into object trees that are kept as patterns, and makes live copies of these or of
 * other objects. A clone is copied in full first; Wake then checks its required fields, links it
 * and settles it, so its first hooks find it in place.
 */
#include "engine/scene/template.h"

#include "engine/base/log.h"
#include "engine/base/xml.h"
#include "engine/scene/scenes.h"
#include "engine/scene/world.h"

namespace engine {

Template::~Template() { delete root; }

std::shared_ptr<Template> Template::Parse(std::string_view text, std::string_view file) {
    XmlProblem problem;
    const auto xml = ParseXml(text, &problem);
    if (!xml) {
        ReportContent(file, problem.line, problem.text);
        return nullptr;
    }
    TreeReader reader(file);
    Object* root = reader.ReadRoot(*xml);
    if (!root) return nullptr;
    reader.Finish();
    auto made = std::make_shared<Template>();
    made->root = root;
    // These point into the tree that the template owns, so both live equally long.
    made->ids = reader.TakeIds();
    return made;
}

static Object& Wake(Object& copy, Object* parent) {
    TreeReader("a copy of " + copy.Name()).CheckRequired(copy);
    Scenes::Link(copy, parent);
    World::Settle(copy);
    return copy;
}

Object& Clone(const Object& original, Object* parent) { return Wake(*Copier().Copy(original), parent); }

Object& CloneAt(const Object& original, Vec3 position, Quat rotation, Object* parent) {
    Object& copy = *Copier().Copy(original);
    // Set before Wake, so that hooks see the final place. Under an unturned, unscaled parent at x
    // = 10, a world x of 12 becomes 2.
    copy.SetLocalPosition(parent ? parent->ToLocal(position) : position);
    copy.SetLocalRotation(parent ? glm::inverse(parent->Rotation()) * rotation : rotation);
    return Wake(copy, parent);
}

Component& CloneWith(const Component& original, Object* parent) {
    Copier copier;
    Wake(*copier.Copy(original.Owner()), parent);
    // The copier has noted a twin for each component of the copied tree.
    return dynamic_cast<Component&>(*copier.copies.at(&original));
}

void RegisterTemplates() {
    Resources::AddLoader<Template>({".xml"}, [](const ResourceFile& file) { return Template::Parse(file.Text(), file.Name()); });
}

}   // namespace engine
