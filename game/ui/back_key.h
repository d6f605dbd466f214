#pragma once

namespace korvanta {

// A screen, beside its NorlUI, that answers the back key in its own way.
class BackKeyTarget {
public:
    virtual ~BackKeyTarget() = default;
    virtual bool OnBackKey() = 0;   // false: the game does what it does for others
};

}   // namespace korvanta
