#pragma once
#include <memory>
#include <utility>

#include "game/core/game_event.h"
#include "game/store/vocabulary.h"

// What menus, cards, packs and events tell.
namespace engine {
class Texture;
}

namespace korvanta {

class EventsEntry;

struct EvnBoosterPackSlotOpen final : GameEvent {
    static constexpr const char* NAME = "EvnBoosterPackSlotOpen";
    explicit EvnBoosterPackSlotOpen(int slotIndex) : GameEvent(NAME), slotIndex(slotIndex) {}

    const int slotIndex;
};

struct EvnBoosterPackSlotUnlock final : GameEvent {   // its time has begun to run
    static constexpr const char* NAME = "EvnBoosterPackSlotUnlock";
    explicit EvnBoosterPackSlotUnlock(int slotIndex) : GameEvent(NAME), slotIndex(slotIndex) {}

    const int slotIndex;
};

struct EvnCurrencyValueUpdate final : SharedEvent<EvnCurrencyValueUpdate> {   // coins, gems or energy drinks have changed
    static constexpr const char* NAME = "EvnCurrencyValueUpdate";
};

struct EvnDragPlayerBegin final : PlainEvent<EvnDragPlayerBegin> {
    static constexpr const char* NAME = "EvnDragPlayerBegin";
};

struct EvnDragPlayerEnd final : GameEvent {
    static constexpr const char* NAME = "EvnDragPlayerEnd";
    explicit EvnDragPlayerEnd(bool successfull) : GameEvent(NAME), successfull(successfull) {}

    const bool successfull;
};

struct EvnMasterListReadFinished final : PlainEvent<EvnMasterListReadFinished> {   // every catalog table has been read
    static constexpr const char* NAME = "EvnMasterListReadFinished";
};

struct EvnMissionChallengeCompleted final : PlainEvent<EvnMissionChallengeCompleted> {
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

struct EvnRefreshEvent final : GameEvent {
    static constexpr const char* NAME = "EvnRefreshEvent";
    explicit EvnRefreshEvent(std::shared_ptr<EventsEntry> entry) : GameEvent(NAME), entry(entry) {}

    const std::shared_ptr<EventsEntry> entry;
};

struct EvnShowFlyingObjects final : GameEvent {   // icons fly to the top bar
    static constexpr const char* NAME = "EvnShowFlyingObjects";
    explicit EvnShowFlyingObjects(FlyingObjectTypes flyingObjectType) : GameEvent(NAME), flyingObjectType(flyingObjectType) {}

    const FlyingObjectTypes flyingObjectType;
};

struct EvnUserLevelUp final : SharedEvent<EvnUserLevelUp> {
    static constexpr const char* NAME = "EvnUserLevelUp";
};

struct EvtEmblemChange final : GameEvent {   // heard under another name than its class
    static constexpr const char* NAME = "EmblemChangeEvent";
    explicit EvtEmblemChange(std::shared_ptr<Texture> tex) : GameEvent(NAME), texture(std::move(tex)) {}

    const std::shared_ptr<Texture> texture;
};

}   // namespace korvanta
