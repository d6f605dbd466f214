#pragma once
#include "engine/canvas/image.h"
#include "game/core/engine.h"

namespace korvanta {

struct EvtEmblemChange;

// Shows the club's own crest on the image beside it.
class ShowCurrentEmblem final : public Component {
public:
    static void Describe(Fields<ShowCurrentEmblem>&) {}
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;

private:
    void OnEmblemChange(const EvtEmblemChange& evt);
    Ref<RawImage> emblemTex;
};

// Fills the text beside it with the club's name.
class ShowTeamName final : public Component {
public:
    static void Describe(Fields<ShowTeamName>&) {}
    void OnStart() override;
};

}   // namespace korvanta
