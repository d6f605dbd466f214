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
    Object* root = reader.Read(*xml);
    if (!root) return nullptr;
    reader.Finish();
    auto made = std::make_shared<Template>();
    made->root = root;
    made->ids = reader.TakeIds();
    return made;
}

static void CheckLinks(const Object& object, const ReadContext& context) {
    for (Component* component : object.Components()) {
        const ComponentType& type = TypeOf(*component);
        CheckRequired(type.data(*component), *type.fields, object.Name() + "/" + type.name, context);
    }
    for (const Object* child : object.Children()) CheckLinks(*child, context);
}

static Object& WakeCopy(const Object& original, Object* parent, const Vec3* position, const Quat* rotation) {
    Copier copier;
    Object* copy = copier.Copy(original, false);
    CheckLinks(*copy, {"a copy of " + original.Name(), 0, nullptr});
    if (position) copy->SetLocalPosition(parent ? parent->ToLocal(*position) : *position);
    if (rotation) copy->SetLocalRotation(parent ? glm::inverse(parent->Rotation()) * *rotation : *rotation);
    Scenes::Adopt(*copy, parent);
    return *copy;
}

Object& Clone(const Object& original, Object* parent) { return WakeCopy(original, parent, nullptr, nullptr); }

Object& CloneAt(const Object& original, Vec3 position, Quat rotation, Object* parent) {
    return WakeCopy(original, parent, &position, &rotation);
}

void RegisterTemplates() {
    Resources::AddLoader<Template>({".xml"}, [](const ResourceFile& file) { return Template::Parse(file.Text(), file.path); });
}

}   // namespace engine
