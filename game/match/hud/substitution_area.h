#pragma once
#include <string>
#include <vector>

#include "engine/canvas/image.h"
#include "game/core/singleton.h"
#include "game/match/vocabulary.h"
#include "game/squad/lineup/substitution_data.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

class PlayerLogic;

// One change: who comes on, and who goes off.
class SubstitutionNotification final : public Component {
public:
    static void Describe(Fields<SubstitutionNotification>& f);
    void Show(const PlayerLogic& comes, const PlayerLogic& goes);

    Ref<Image> playerInPortrait, playerOutPortrait;
    Ref<NorlUIMeshText> playerInName, playerOutName;
};

// A side's changes, for some seconds of real time.
class SubstitutionArea final : public SceneSingleton<SubstitutionArea> {
public:
    static constexpr float SHOW_DURATION = 5;
    static void Describe(Fields<SubstitutionArea>& f);
    static constexpr auto frameOrder = FrameOrder::Hud;
    void OnFrame() override;

    void SetSubstitutions(TeamSide side, std::vector<SubstitutionData> changes);
    void AddSubstitution(TeamSide side, SubstitutionData change);
    void ShowSubstitutions();   // once they are made; each is noted

    std::vector<Ref<SubstitutionNotification>> notifications;

private:
    void Hide();

    TeamSide teamSide = TeamSide::Team1;
    std::vector<SubstitutionData> substitutions;
    float secondsLeft = 0;
};

}   // namespace korvanta
