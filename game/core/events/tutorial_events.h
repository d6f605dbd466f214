#pragma once
#include <string>

#include "game/core/game_event.h"

// What coach dialogs and tutorials tell.
namespace korvanta {

struct EvnDialogEnded final : GameEvent {
    static constexpr const char* NAME = "EvnDialogEnded";
    explicit EvnDialogEnded(std::string dialogId) : GameEvent(NAME), dialogId(dialogId) {}

    const std::string dialogId;
};

struct EvnDialogStarted final : GameEvent {
    static constexpr const char* NAME = "EvnDialogStarted";
    explicit EvnDialogStarted(std::string dialogId) : GameEvent(NAME), dialogId(dialogId) {}

    const std::string dialogId;
};

struct EvnNewDialogText final : GameEvent {   // the line that is shown now
    static constexpr const char* NAME = "EvnNewDialogText";
    explicit EvnNewDialogText(std::string dialogId) : GameEvent(NAME), dialogId(dialogId) {}

    const std::string dialogId;
};

struct EvnNextTutorial final : PlainEvent<EvnNextTutorial> {
    static constexpr const char* NAME = "EvnNextTutorial";
};

struct EvnNextTutorialDialog final : PlainEvent<EvnNextTutorialDialog> {
    static constexpr const char* NAME = "EvnNextTutorialDialog";
};

struct EvnRetryTutorial final : SharedEvent<EvnRetryTutorial> {
    static constexpr const char* NAME = "EvnRetryTutorial";
};

struct EvnTutorialMistakeDialog final : PlainEvent<EvnTutorialMistakeDialog> {
    static constexpr const char* NAME = "EvnTutorialMistakeDialog";
};

struct EvnTutorialTimeOut final : PlainEvent<EvnTutorialTimeOut> {
    static constexpr const char* NAME = "EvnTutorialTimeOut";
};

}   // namespace korvanta
