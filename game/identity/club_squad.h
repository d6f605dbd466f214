#pragma once
#include <memory>
#include <vector>

#include "engine/scene/object.h"
#include "game/core/engine.h"

namespace engine {
class MeshRenderer;
}

namespace korvanta {

class PlayerDataProps;

// Some of the club's line-up stand around at home, behind the main menu.
class ClubSquad final : public Component {
public:
    static void Describe(Fields<ClubSquad>& f);
    void OnStart() override;

    void Refresh();   // whoever has come or gone since

    std::vector<Ref<Object>> places;   // the last one is the keeper's
    Ref<engine::MeshRenderer> ball;    // the one that was chosen

private:
    struct Member {
        std::shared_ptr<PlayerDataProps> card;
        Ref<Object> player;
    };
    void ShowBall();
    void Redress();

    std::vector<Member> members;
};

}   // namespace korvanta
