#pragma once
#include <memory>

#include "engine/base/event.h"
#include "game/core/singleton.h"

namespace korvanta {

class ShopEntry;

// Sells the rows of the shop for gems.
class ShopManager final : public Singleton<ShopManager> {
public:
    // Charges the price and grants what it buys, or does neither; `callback` hears only of what was bought.
    void Buy(const std::shared_ptr<ShopEntry>& entry, const Callback<bool, std::shared_ptr<ShopEntry>>& callback);
};

}   // namespace korvanta
