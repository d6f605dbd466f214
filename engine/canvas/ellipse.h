#pragma once
#include "engine/canvas/graphic.h"

namespace engine {

// Fills its rect with a smooth ellipse of any size, or draws the line round it alone.
class Ellipse final : public Graphic {
public:
    static void Describe(Fields<Ellipse>& f);

protected:
    void Build(GraphicMesh& mesh) override;

private:
    float line = 0;   // its width inwards; 0: all is filled
};

}   // namespace engine
