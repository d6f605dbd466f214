#pragma once
#include "engine/canvas/rect.h"
#include "game/core/engine.h"

namespace korvanta {

struct EvnCurrencyValueUpdate;
class NorlUIMeshText;

// What the club has to spend, in the top bar of a screen.
class ClubCounters final : public Component {
public:
    static void Describe(Fields<ClubCounters>& f);
    void OnEnable() override;
    void OnDisable() override;

    Ref<NorlUIMeshText> skullies, gems, energy;

private:
    void Refresh();
    void OnClubChanged(const EvnCurrencyValueUpdate&) { Refresh(); }
};

}   // namespace korvanta
