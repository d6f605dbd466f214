/*
 * Sets up templates, then a loader that reads .txt, .json and .xml files whole into a TextAsset.
 */
#include "engine/scene/resources.h"
#include "engine/scene/template.h"

namespace engine {

void RegisterTemplates();

void RegisterScene() {
    RegisterTemplates();
    Resources::AddLoader<TextAsset>({".txt", ".json", ".xml"}, [](const ResourceFile& file) {
        auto text = std::make_shared<TextAsset>();
        text->text = file.Text();
        return text;
    });
}

}   // namespace engine
