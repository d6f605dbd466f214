/*
 * Declares the messages that carry a tutorial forward. The dialog events hold the id of the dialog
 * as a string of their own, while the tutorial events are bare signals that do not say which
 * tutorial or step they concern.
 */
#pragma once
#include <string>

#include "game/core/game_event.h"

// What coach dialogs and tutorials tell.
namespace korvanta {

struct EvnDialogEnded final : EventOf<EvnDialogEnded> {
    static constexpr const char* NAME = "EvnDialogEnded";
    const std::string dialogId;
};

struct EvnDialogStarted final : EventOf<EvnDialogStarted> {
    static constexpr const char* NAME = "EvnDialogStarted";
    const std::string dialogId;
};

// Carries an id and not the words, so a listener has to look the text up itself.
struct EvnNewDialogText final : EventOf<EvnNewDialogText> {   // the line that is shown now
    static constexpr const char* NAME = "EvnNewDialogText";
    const std::string dialogId;
};

struct EvnNextTutorial final : EventOf<EvnNextTutorial> {
    static constexpr const char* NAME = "EvnNextTutorial";
};

struct EvnNextTutorialDialog final : EventOf<EvnNextTutorialDialog> {
    static constexpr const char* NAME = "EvnNextTutorialDialog";
};

// The only one here on SharedEvent; the others use EventOf even where they have no fields.
struct EvnRetryTutorial final : SharedEvent<EvnRetryTutorial> {
    static constexpr const char* NAME = "EvnRetryTutorial";
};

struct EvnTutorialMistakeDialog final : EventOf<EvnTutorialMistakeDialog> {
    static constexpr const char* NAME = "EvnTutorialMistakeDialog";
};

struct EvnTutorialTimeOut final : EventOf<EvnTutorialTimeOut> {
    static constexpr const char* NAME = "EvnTutorialTimeOut";
};

}   // namespace korvanta
