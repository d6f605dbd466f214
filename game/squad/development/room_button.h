#pragma once
#include "engine/canvas/image.h"
#include "game/ui/countdown_pace.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

struct EvnUserLevelUp;

// The way to the gym or to the scouts: closed to young clubs, and marked until somebody has been there. The gym's counts who
// has done his workout.
class RoomButton final : public Component {
public:
    enum class Room { Training, Scouting };
    static void Describe(Fields<RoomButton>& f);
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnUserLevelUp(const EvnUserLevelUp&) { Refresh(); }

    void OnClick();

    Room room = Room::Training;
    Ref<Object> locked, marksNew;
    Ref<NorlUIMeshText> news;   // on the mark

private:
    bool IsUnlocked() const;
    void Refresh();

    CountdownPace pace;
};

}   // namespace korvanta
