#pragma once
#include <string>

#include "engine/base/ref.h"
#include "game/core/engine.h"
#include "game/match/vocabulary.h"

namespace engine {
class Animator;
}

namespace korvanta {

class PlayerLogic;
class PlayerMover;
class PlayerProps;

// Something that a player does over a number of frames. Each player has one of every kind and runs one at a time.
// Whoever starts it sets its parameters first. A run ends by itself (OnFinish), by an interruption (OnCancel) or
// silently (Reset): never by two of them.
class PlayerAction : public Tracked {
public:
    // `reports` is the kind it calls itself; others interrupt it without force only when it is cancellable.
    PlayerAction(PlayerLogic& player, PlayerActionType reports, bool cancellable)
        : player(player), actionType(reports), isCancellable(cancellable) {}

    virtual std::string GetName() const = 0;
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
    PlayerProps& Props() const;   // his match skills
    PlayerMover& Mover() const;
    Animator& Anim() const;

    PlayerLogic& player;

private:
    const PlayerActionType actionType;
    const bool isCancellable;
    bool actionFinished = true;
};

}   // namespace korvanta
