#include "engine/input/bindings.h"

#include <set>

#include "engine/base/enums.h"
#include "engine/base/log.h"
#include "engine/loop/passes.h"

namespace engine {

namespace {

// Enumerators by name, several between commas or blanks.
template <class E> std::vector<E> ReadNames(const XmlNode& node, std::string_view attribute, std::string_view file) {
    std::vector<E> values;
    for (const auto& name : Split(node.AttributeOr(attribute, ""), " ,", false)) {
        if (const auto value = EnumFromName<E>(name)) values.push_back(*value);
        else ReportContent(file, node.line, Format("{0}: there is no \"{1}\"", attribute, name));
    }
    return values;
}

std::shared_ptr<Bindings> Read(const ResourceFile& file) {
    XmlProblem problem;
    const auto xml = ParseXml(file.Text(), &problem);
    if (!xml) {
        ReportContent(file.path, problem.line, problem.text);
        return nullptr;
    }
    auto bindings = std::make_shared<Bindings>();
    for (const XmlNode& node : xml->children) {
        const std::string name(node.AttributeOr("name", ""));
        if (node.name == "Axis") {
            AxisBinding axis{name, ReadNames<Key>(node, "negative", file.path), ReadNames<Key>(node, "positive", file.path)};
            for (const PadAxis pad : ReadNames<PadAxis>(node, "pad", file.path)) axis.pad = static_cast<int>(pad);
            axis.inverted = node.AttributeOr("inverted", "false") == "true";
            bindings->axes.push_back(std::move(axis));
        } else if (node.name == "Button") {
            ButtonBinding button{name, ReadNames<Key>(node, "keys", file.path), {}};
            for (const PadButton pad : ReadNames<PadButton>(node, "pad", file.path)) button.pad.push_back(static_cast<int>(pad));
            bindings->buttons.push_back(std::move(button));
        } else {
            ReportContent(file.path, node.line, Format("expected <Axis> or <Button>, not <{0}>", node.name));
        }
    }
    return bindings;
}

const Bindings* Current() {
    static std::shared_ptr<Bindings> bindings;
    static std::optional<std::filesystem::path> root;
    // Tests change the content folder.
    if (root != Resources::Root()) bindings = Resources::Load<Bindings>("Input/Bindings"), root = Resources::Root();
    return bindings.get();
}

template <class B> const B* FindNamed(const std::vector<B>& list, std::string_view name) {
    for (const B& one : list)
        if (one.name == name) return &one;
    static std::set<std::string, std::less<>> missing;   // each is told once
    if (!missing.contains(name)) Log::Error("Input/Bindings.xml lacks \"{0}\"", *missing.emplace(name).first);
    return nullptr;
}

}   // namespace

const AxisBinding* Bindings::FindAxis(std::string_view name) { return Current() ? FindNamed(Current()->axes, name) : nullptr; }
const ButtonBinding* Bindings::FindButton(std::string_view name) { return Current() ? FindNamed(Current()->buttons, name) : nullptr; }

void RegisterInput() {
    Resources::AddLoader<Bindings>({".xml"}, Read);
    AddPass(Pass::Input, Input::BeginFrame);
}

}   // namespace engine
