#pragma once

namespace engine {

// Makes every class, loader and pass of the engine known. Call once at start.
void RegisterEngine();

// One frame of the whole engine after `unscaledSeconds`: everything but the window.
void RunEngineFrame(double unscaledSeconds);

}   // namespace engine
