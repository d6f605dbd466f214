#pragma once
#include <memory>
#include <string>

#include "engine/base/date_time.h"
#include "game/core/engine.h"
#include "game/progress/vocabulary.h"
#include "game/store/vocabulary.h"

namespace engine {
class Image;
class Sprite;
}   // namespace engine

// What players read of an event before they enter it, and the entering.
namespace korvanta {

class EventChallenge;
class EventsEntry;

std::string EventHeadline(const EventChallenge& event);   // of a season its own name: "May Matches"
std::string EventPromise(const EventChallenge& event);
std::string EventTimeText(const EventsEntry& entry,
                          const DateTime& now);   // "Ends in 1D 04H", "Starts in …"; empty when it is over, or there for years
std::shared_ptr<engine::Sprite> EventBanner(const std::string& name);

std::shared_ptr<engine::Sprite> EventPrizeIcon(PrizeItemType type, const std::string& amountOrId);   // a player's face
// The club's own below a player's face; of other prizes it is away.
void ShowPrizeShirt(engine::Image& shirt, PrizeItemType type, const std::string& amountOrId);

// The opened one, if it is a single play that was lost: also by who has ended the game in the middle of it.
bool IsEventLost(const EventChallenge& event);

// Another one from the second time on.
struct EventFee {
    int amount = 0;
    CurrencyType currency = CurrencyType::SOFT_CASH;
    static EventFee Of(const EventsEntry& entry);
};
// Takes the fee and opens the event, from its beginning. Without enough money it says so, and nothing happens.
bool EnterEvent(const std::shared_ptr<EventsEntry>& entry);

}   // namespace korvanta
