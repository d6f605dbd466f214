#pragma once
#include "engine/render/painter.h"

namespace engine {

// Into the target and viewport that are being drawn.
void PaintOverlays(const Camera& camera);
void PaintScreenOverlay();
void PaintWhole(RenderTexture& texture);   // over all of the viewport

}   // namespace engine
