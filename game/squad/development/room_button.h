#pragma once
#include "engine/canvas/image.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

struct EvnUserLevelUp;

// The way to the gym or to the scouts: closed to young clubs, and marked until somebody has been there.
class RoomButton final : public Component {
public:
    enum class Room { Training, Scouting };
    static void Describe(Fields<RoomButton>& f);
    void OnEnable() override;
    void OnDisable() override;
    void OnUserLevelUp(const EvnUserLevelUp&) { Refresh(); }

    void OnClick();

    Room room = Room::Training;
    Ref<Object> locked, marksNew;

private:
    bool IsUnlocked() const;
    void Refresh();
};

}   // namespace korvanta
