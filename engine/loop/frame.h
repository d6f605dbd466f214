#pragma once

namespace engine {

// Makes every class, loader and pass of the engine known. Call once at start.
void RegisterEngine();

// One frame of the whole engine after `unscaledSeconds`: everything but the window.
void RunEngineFrame(double unscaledSeconds);

// Instead of frames, while the game is minimised and at its end: only requests go on, with what their answers bring about, and
// the device's reminders.
void RunEngineAtRest();

}   // namespace engine
