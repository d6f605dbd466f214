#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/canvas/image.h"
#include "engine/render/camera.h"
#include "game/core/engine.h"

namespace korvanta {

struct DecorationDataDefinition;
struct EmblemDataDefinition;
struct EmblemPlace;

// Where the parts of a crest lie before a camera of their own. A part that no table knows, or whose picture is missing,
// gives way to the usual one of its kind.
class EmblemStage {
public:
    static void Describe(Fields<EmblemStage>& f);

    void SetOn(bool on);   // canvas and camera

    // Each answers the id of the part that is now seen.
    std::string LoadShape(const std::string& shapeEntryId, const Color& borderColor);
    std::string LoadPattern(const std::string& patternEntryId, const Color& color1, const Color& color2);
    // New objects in the middle of the crest; null when there is nothing to make them from.
    Object* CreateLabelObject(const std::string& labelEntryId, const std::string& text, const Color& background, const Color& letters);
    Object* CreateDecorationObject(const std::string& decorationEntryId);

    static constexpr int kSize = 256;               // of a crest's texture
    std::shared_ptr<Texture> TakePicture() const;   // as the camera saw it last

    static void Place(Object& part, const EmblemPlace& place);
    using Order = std::vector<std::pair<Ref<Object>, int>>;   // parts with their sibling indexes
    static void Arrange(Order order);

    Ref<Object> canvasGO, emblemParent;   // the parts stand on the latter
    Ref<Camera> renderCamera;
    Ref<RawImage> imgShape, imgShapeMask, imgPattern;
};

// The mask for a crest's pattern: it lies on the shape wherever that goes, while the pattern in it keeps its own place.
class EmblemField final : public Component {
public:
    static void Describe(Fields<EmblemField>& f);
    void OnLateFrame() override;

    Ref<Object> shape, content;
};

}   // namespace korvanta
