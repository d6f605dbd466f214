#pragma once
#include "game/core/engine.h"
#include "game/ui/flow/norl_ui_transition_manager.h"

// Small parts of menus that concern the game as a whole.
namespace korvanta {

// On a text: which version this is, and which servers it talks to.
class ShowBackendURL final : public Component {
public:
    static constexpr const char* BaseVersion = "1.1.3.";
    void OnStart() override;
};

// Ways that many screens share. Those in the transition file win.
class SetGlobalTransitions final : public Component {
public:
    void OnStart() override;
};

// Opens the page on which players see what is known of them.
class PrivacyOptOutHandler final : public Component {
public:
    static void Describe(Fields<PrivacyOptOutHandler>& f);
    void OpenDataURL();
};

}   // namespace korvanta
