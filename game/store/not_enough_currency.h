#pragma once

namespace korvanta {

// Says that something is too dear. Missing skullies can be had at once for gems, if there are enough; then the player
// buys again. Else the way leads to the shop.
struct NotEnoughCurrency {
    static void ShowForSkullies(int price);   // all that the thing costs
    static void ShowForGems();
};

}   // namespace korvanta
