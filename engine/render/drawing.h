#pragma once

namespace engine {

class Camera;

void DrawFrame();                  // all cameras, in their order, with what is painted over each
void DrawCamera(Camera& camera);   // nothing without a graphics context

}   // namespace engine
