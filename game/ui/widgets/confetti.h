#pragma once
#include <memory>
#include <vector>

#include "engine/canvas/graphic.h"
#include "engine/render/texture.h"
#include "game/core/engine.h"

namespace korvanta {

// Bits of paper that burst from the middle of its rect, tumble and fall out of the picture.
class Confetti final : public Graphic {
public:
    static void Describe(Fields<Confetti>& f);
    void OnFrame() override;
    void Burst(int amount = 70);
    void FadeAway();   // before something else deserves the eye
    std::shared_ptr<Texture> MainTexture() const override { return sprite ? sprite->texture : nullptr; }

    std::shared_ptr<Sprite> sprite;
    std::vector<Color> colors;
    float speed = 1100;   // canvas units a second at most, at first

protected:
    void Build(GraphicMesh& mesh) override;

private:
    struct Piece {
        Vec2 place, velocity;
        Color color;
        float size, angle, spin, tumble;
    };
    std::vector<Piece> pieces;
    bool fading = false;
};

}   // namespace korvanta
