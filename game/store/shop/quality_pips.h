#pragma once
#include <vector>

#include "engine/canvas/image.h"
#include "game/core/engine.h"
#include "game/squad/vocabulary.h"

namespace korvanta {

// A quality as a row of five pips, on paper.
class QualityPips final : public Component {
public:
    static void Describe(Fields<QualityPips>& f);
    void OnCreate() override { Show(quality); }
    void Show(PlayerQuality shown);

    PlayerQuality quality = PlayerQuality::COMMON;
    std::vector<Ref<Image>> pips;
};

}   // namespace korvanta
