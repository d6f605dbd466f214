/*
 * Reads the look's tokens from content and registers them as named colours and measures, so
 * ReadLook has to run before those names are used. LookColor then finds a colour by its name.
 */
#include "engine/canvas/look.h"

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/scene/resources.h"

namespace engine {

void ReadLook() {
    const std::string path = "Look/tokens", text = Resources::ReadText(path, ".json");
    if (text.empty()) return;
    Json::Problem problem;
    const auto look = Json::Parse(text, &problem);
    if (!look) return ReportContent(path + ".json", problem.line, problem.text);
    // A value that is no colour is reported and left out; the other names are still read.
    for (const auto& [name, value] : (*look)["colour"].Members())
        if (const auto color = ParseColor(value.AsText())) NameColor(name, *color);
        else ReportContent(path + ".json", 0, Format("{0} is no colour: {1}", name, value.AsText()));
    for (const auto& [name, value] : (*look)["space"].Members()) NameMeasure(name, static_cast<float>(value.AsNumber()));
    // Written in milliseconds but kept in seconds: 150 becomes 0.15.
    for (const auto& [name, value] : (*look)["milliseconds"].Members()) NameMeasure(name, static_cast<float>(value.AsNumber() / 1000));
}

Color LookColor(std::string_view name) {
    const auto color = ParseColor(name);
    // Tests without content have no look at all.
    if (!color && ParseColor("paper")) Log::Error("The look has no colour {0}", name);
    return color.value_or(Color());
}

}   // namespace engine
