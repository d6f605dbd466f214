#pragma once
#include "engine/scene/component.h"
#include "game/app/master_list_sequence.h"
#include "game/core/engine.h"

namespace korvanta {

// Reads the tables as soon as its scene starts, for scenes that are not reached through the game's own start.
class MasterListLoader final : public Component {
public:
    void OnFrame() override;

    bool Finished() const { return step == Step::Finished; }
    void ReadMasterListCatalogs();

private:
    enum class Step { Read, Wait, Finished };
    void OnFinished() { step = Step::Finished; }

    Step step = Step::Read;
    MasterListSequence sequence;
};

}   // namespace korvanta
