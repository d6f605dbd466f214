#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "game/core/singleton.h"
#include "game/identity/crests/emblem_data_definition.h"
#include "game/identity/crests/emblem_stage.h"

namespace korvanta {

// Makes textures of crests. It puts the parts on its stage, lets the camera see them for a frame and keeps the picture.
class EmblemGenerator final : public SceneSingleton<EmblemGenerator>, public EmblemStage {
public:
    static void Describe(Fields<EmblemGenerator>& f);
    void OnFrame() override;

    // The answer comes two frames later or more: false and null for what cannot be read. A request made before that takes
    // the place of the one that waits, which then gets none.
    using EmblemGeneratorRes = Callback<bool, std::shared_ptr<Texture>>;
    void GenerateEmblemByJSON(const std::string& emblemJSON, EmblemGeneratorRes onComplete);
    void GenerateEmblemById(const std::string& emblemId, EmblemGeneratorRes onComplete);   // from the makers' catalog

    bool IsIdle() const { return state == State::IDLE; }

    // The one drawn last, as it was drawn
    std::string GetCurrentDefinitionJson() const { return currentDataDefinition.ToJson(); }
    const std::string& GetCurrentEmblemId() const { return currentDataDefinition.eid; }

private:
    void Begin(EmblemGeneratorRes onComplete);
    void Build(const EmblemDataDefinition* definition);   // null: there is none to be had
    void LoadFromData(const EmblemDataDefinition& ed);
    void Clear();

    enum class State { IDLE, WAITING_FOR_DEFINITION, GENERATE_FULL_VERSION, FAILED };
    State state = State::IDLE;
    std::int64_t startFrame = 0;
    int requests = 0;
    EmblemGeneratorRes onComplete;
    EmblemDataDefinition currentDataDefinition;
    std::vector<Ref<Object>> partObjects;   // labels and decorations
};

// The stage on which the player puts his own crest together.
class EmblemCameraRender final : public SceneSingleton<EmblemCameraRender>, public EmblemStage {
public:
    static void Describe(Fields<EmblemCameraRender>& f);
    void Activate() { SetOn(true); }
    void Deactivate() { SetOn(false); }
};

}   // namespace korvanta
