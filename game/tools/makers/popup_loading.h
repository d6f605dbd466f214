#pragma once
#include "game/core/singleton.h"

namespace korvanta {

// Over a makers' editor while a server is at work.
class PopupLoading final : public SceneSingleton<PopupLoading> {
public:
    static void Describe(Fields<PopupLoading>&) {}
    void Show() { Owner().SetActive(true); }
    void Hide() { Owner().SetActive(false); }
};

}   // namespace korvanta
