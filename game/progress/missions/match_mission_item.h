#pragma once
#include "engine/canvas/slider.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

class MatchMissionsEntry;
class MissionProgressData;

// One row of a match's missions: what to do, and a star when it is done. Those that count over several matches show how far
// they are, and those of a higher level are locked.
class MatchMissionItem final : public Component {
public:
    static void Describe(Fields<MatchMissionItem>& f);

    void InitWithWinMatch(bool completed);
    void InitWithEntry(const MatchMissionsEntry& missionEntry);

    Ref<NorlUIMeshText> descriptionText, progressText, levelRequiredText;
    Ref<Object> medalGO, progressGO, blockerGO;   // done; its bar; not open yet
    Ref<ProgressBar> bar;

private:
    void Show(const std::string& description, bool completed);
    void ShowProgress(const MatchMissionsEntry& missionEntry);
};

}   // namespace korvanta
