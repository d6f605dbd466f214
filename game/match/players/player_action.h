#pragma once
#include <string>

#include "engine/base/ref.h"
#include "game/core/engine.h"
#include "game/match/vocabulary.h"

namespace korvanta {

class PlayerLogic;

// Something that a player does over a number of frames. Each player has one of every kind and runs one at a time.
// A run ends by itself (OnFinish), by an interruption (OnCancel) or silently (Reset): never by two of them.
class PlayerAction : public Tracked {
public:
    explicit PlayerAction(PlayerLogic& player) : player(player) {}

    virtual std::string GetName() const = 0;
    virtual std::string GetDebugName() const { return GetName(); }
    virtual void OnStart() {}
    virtual void OnFinish() {}
    virtual bool OnValidateParameters() { return true; }
    virtual void OnUpdate() {}
    virtual void OnCancel() {}

    PlayerActionType GetActionType() const { return actionType; }
    bool IsCancellable() const { return isCancellable; }
    bool IsActionFinished() const { return actionFinished; }
    void Start();
    void Update();
    void SetActionFinished();
    void Cancel();
    void Reset() { actionFinished = true; }

protected:
    PlayerActionType actionType = PlayerActionType::Idle;   // the kind it reports, not always its place in the list
    PlayerLogic& player;
    bool isCancellable = false;

private:
    bool actionFinished = true;
};

}   // namespace korvanta
