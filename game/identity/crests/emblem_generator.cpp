/*
 * Draws one crest at a time on a stage and returns it as a texture. A request goes through Begin,
 * which stores the callback, and Build, which sets up the parts and notes the frame; OnFrame takes
 * the picture two frames later, clears the stage and answers. A definition fetched by id arrives
 * later, so the state waits in between. A new request replaces the one in progress, whose callback
 * is overwritten.
 */
#include "game/identity/crests/emblem_generator.h"

#include <utility>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/value_types.h"
#include "game/core/math_utils.h"
#include "game/data/net/black_norl.h"

namespace korvanta {

namespace {
constexpr int kSharpness = 2;   // drawn so much larger first, so that the edge of the field is smooth
}   // namespace

void EmblemGenerator::Describe(Fields<EmblemGenerator>& f) { f.Base<EmblemStage>(); }
void EmblemCameraRender::Describe(Fields<EmblemCameraRender>& f) { f.Base<EmblemStage>(); }

// --- requests ---

void EmblemGenerator::Begin(EmblemGeneratorRes newOnComplete) {
    // The count marks answers to older requests as stale, also when the newer request comes with
    // its own JSON.
    ++requests;
    onComplete = std::move(newOnComplete);
    // This state keeps OnFrame from acting and IsIdle from being true until Build has run.
    state = State::WAITING_FOR_DEFINITION;
}

void EmblemGenerator::GenerateEmblemByJSON(const std::string& emblemJSON, EmblemGeneratorRes newOnComplete) {
    Begin(std::move(newOnComplete));
    const auto definition = EmblemDataDefinition::FromJson(emblemJSON);
    // The pointer leads into a local value. That is enough, because Build copies the definition
    // before it returns.
    Build(definition ? &*definition : nullptr);
}

void EmblemGenerator::GenerateEmblemById(const std::string& emblemId, EmblemGeneratorRes newOnComplete) {
    Begin(std::move(newOnComplete));
    // An answer that comes after another request is too late.
    BlackNorl::Instance()->GetEmblemData(emblemId,
                                         {this, [this, request = requests](bool, std::shared_ptr<EmblemDataDefinition> definition) {
                                              // A request that was number 5 when it was sent finds
                                              // 6 here if another has begun since, and is dropped.
                                              // The flag of the answer is not used: a null
                                              // definition stands for failure.
                                              if (request == requests) Build(definition.get());
                                          }});
}

void EmblemGenerator::Build(const EmblemDataDefinition* definition) {
    // A request that was displaced halfway may have left its labels and decorations on the stage.
    Clear();
    // The frame is noted for failures too, so their answer also comes from OnFrame and not from
    // within the request.
    startFrame = Clock::Frame();
    state = definition ? State::GENERATE_FULL_VERSION : State::FAILED;
    if (!definition) return;
    renderCamera->target = std::make_shared<RenderTexture>(kSize * kSharpness, kSize * kSharpness);
    SetOn(true);
    LoadFromData(*definition);
}

// The comparison relies on the order of State: idle and waiting come before the two states that
// have an answer to give. A crest built in frame 100 is still left alone in 101 and photographed
// in 102.
void EmblemGenerator::OnFrame() {
    // The camera has seen the crest by the end of the first frame, letters on curves by that of the second.
    if (state < State::GENERATE_FULL_VERSION || Clock::Frame() - startFrame < 2) return;
    // The picture has to be taken first, since the next lines remove the parts and the camera's
    // target.
    const auto fullEmblem = state == State::FAILED ? nullptr : TakePicture();
    Clear();
    SetOn(false);
    renderCamera->target = nullptr;   // crests are rare, and their pictures large
    imgPattern->SetTexture(nullptr);
    // The state is reset before the callback, or a request made from there would be set back to
    // idle.
    state = State::IDLE;
    onComplete(fullEmblem != nullptr, fullEmblem);   // may ask for the next one
}

// --- the stage ---

void EmblemGenerator::LoadFromData(const EmblemDataDefinition& ed) {
    const auto color = [](std::int32_t packed) { return ColorEx::ConvertFromInt(packed); };
    // The definition is copied, and in the copy the ids of shape and pattern are replaced by what
    // was really loaded. GetCurrentDefinitionJson therefore reports the crest as drawn.
    auto& drawn = currentDataDefinition = ed;
    drawn.shapeEntryId = LoadShape(ed.shapeEntryId, color(ed.shapeColor));
    Place(imgShape->Owner(), ed.ShapePlace());
    drawn.patternEntryId = LoadPattern(ed.patternEntryId, color(ed.patternColor1), color(ed.patternColor2));
    Place(imgPattern->Owner(), ed.PatternPlace());

    // The shape takes part in the ordering along with labels and decorations; the pattern is not
    // in the list.
    Order order{{imgShape->Owner(), ed.shapeSilbingIndex}};
    const auto add = [&](Object* part, int siblingIndex) {
        order.emplace_back(*part, siblingIndex);
        partObjects.emplace_back(part);
    };
    for (const auto& def : ed.labels) {
        Object* label = CreateLabelObject(def.labelEntryId, def.labelText, color(def.labelColor1), color(def.labelColor2));
        // A label that cannot be made is skipped, and the rest of the crest is still drawn.
        if (!label) continue;
        Place(*label, def.Place());
        add(label, def.labelSiblingIndex);
    }
    for (const auto& def : ed.decos) {
        Object* decoration = CreateDecorationObject(def.decoEntryId);
        if (!decoration) continue;
        Place(*decoration, def.Place());
        add(decoration, def.decoSiblingIndex);
    }
    Arrange(std::move(order));
}

void EmblemGenerator::Clear() {
    // Only labels and decorations are destroyed. The objects of shape and pattern are used again
    // for the next crest.
    for (const auto& part : partObjects)
        if (part) engine::Destroy(*part);
    partObjects.clear();
}

}   // namespace korvanta
