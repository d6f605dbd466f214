#pragma once
#include <memory>

namespace korvanta {

class PacksOffersEntry;
class PlayerDataProps;
class TimeLimitedOffersEntry;
class WeeklyOffersEntry;

// What the shop's offers do when somebody takes one. Price, goods and whatever remembers the purchase reach the disk together,
// before anything is shown: wherever the game ends, the player has all of it or has paid nothing.

bool IsForSale(const WeeklyOffersEntry& week, const WeeklyOffersEntry& offer);   // not what was sold, or would bring nothing
bool IsForSale(const TimeLimitedOffersEntry& offer);
bool BuyWeeklyOffer(const WeeklyOffersEntry& week, const WeeklyOffersEntry& offer);   // false when there is too little money
bool IsWeeklyOfferSold(const WeeklyOffersEntry& week, const WeeklyOffersEntry& offer);
std::shared_ptr<PlayerDataProps> BuyOfferedPlayer(const TimeLimitedOffersEntry& offer);   // his card; none when nothing was paid
bool TakePackOffer(const PacksOffersEntry& offer);   // false when it was taken before, also on another device

}   // namespace korvanta
