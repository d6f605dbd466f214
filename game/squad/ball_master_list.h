#pragma once
#include "game/data/catalog/unlockable_entry.h"

namespace korvanta {

// A ball to play with.
class BallEntry final : public UnlockableEntry {};

class BallMasterList final : public MasterList<BallMasterList, BallEntry> {
public:
    BallMasterList() : MasterList("balls") {}
};

}   // namespace korvanta
