/*
 * Declares the messages that menus, cards and packs send: plain types with a NAME and, where a
 * listener needs more than the fact itself, constant fields. Those built on SharedEvent carry no
 * fields here, while EventOf serves both events with fields and some without.
 */
#pragma once
#include <memory>
#include <utility>

#include "game/core/game_event.h"
#include "game/store/vocabulary.h"

// What menus, cards, packs and events tell.
namespace engine {
// Declaring the class is enough for a shared_ptr member, which spares users of this header the
// texture header.
class Texture;
}

namespace korvanta {

// Code that looks inside the entry has to include its full definition itself.
class EventsEntry;

struct EvnBoosterPackSlotOpen final : EventOf<EvnBoosterPackSlotOpen> {
    static constexpr const char* NAME = "EvnBoosterPackSlotOpen";
    // Constant like the fields of the other events, so no listener can alter what the next one
    // reads.
    const int slotIndex = 0;
};

struct EvnBoosterPackSlotUnlock final : EventOf<EvnBoosterPackSlotUnlock> {   // its time has begun to run
    static constexpr const char* NAME = "EvnBoosterPackSlotUnlock";
    const int slotIndex = 0;
};

// Does not say which of them changed or by how much, so a listener has to read the current values
// itself.
struct EvnCurrencyValueUpdate final : SharedEvent<EvnCurrencyValueUpdate> {   // coins, gems or energy drinks have changed
    static constexpr const char* NAME = "EvnCurrencyValueUpdate";
};

struct EvnDragPlayerBegin final : EventOf<EvnDragPlayerBegin> {
    static constexpr const char* NAME = "EvnDragPlayerBegin";
};

struct EvnDragPlayerEnd final : EventOf<EvnDragPlayerEnd> {
    static constexpr const char* NAME = "EvnDragPlayerEnd";
    // Tells a completed drag from an abandoned one; false unless the sender sets it.
    const bool successfull = false;
};

struct EvnMasterListReadFinished final : EventOf<EvnMasterListReadFinished> {   // every catalog table has been read
    static constexpr const char* NAME = "EvnMasterListReadFinished";
};

struct EvnMissionChallengeCompleted final : EventOf<EvnMissionChallengeCompleted> {
    static constexpr const char* NAME = "EvnMissionChallengeCompleted";
};

struct EvnPlayerEmblemChanged final : SharedEvent<EvnPlayerEmblemChanged> {
    static constexpr const char* NAME = "EvnPlayerEmblemChanged";
};

struct EvnPlayerShirtChanged final : SharedEvent<EvnPlayerShirtChanged> {
    static constexpr const char* NAME = "EvnPlayerShirtChanged";
};

struct EvnPrizeScreenClose final : SharedEvent<EvnPrizeScreenClose> {
    static constexpr const char* NAME = "EvnPrizeScreenClose";
};

struct EvnRefreshEvent final : EventOf<EvnRefreshEvent> {
    static constexpr const char* NAME = "EvnRefreshEvent";
    // Shares ownership, so the entry lives at least as long as the event does. It is null if the
    // sender gives none.
    const std::shared_ptr<EventsEntry> entry;
};

struct EvnShowFlyingObjects final : EventOf<EvnShowFlyingObjects> {   // icons fly to the top bar
    static constexpr const char* NAME = "EvnShowFlyingObjects";
    // Without a value from the sender this is the enumerator with value 0.
    const FlyingObjectTypes flyingObjectType{};
};

struct EvnUserLevelUp final : SharedEvent<EvnUserLevelUp> {
    static constexpr const char* NAME = "EvnUserLevelUp";
};

struct EvtEmblemChange final : EventOf<EvtEmblemChange> {   // heard under another name than its class
    static constexpr const char* NAME = "EmblemChangeEvent";
    // The new texture travels with the event, unlike EvnPlayerEmblemChanged, which carries
    // nothing.
    const std::shared_ptr<Texture> texture;
};

}   // namespace korvanta
