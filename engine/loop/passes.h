#pragma once

namespace engine {

// Where in a frame the rooms do their share, in this order; hooks of components run between them:
//   Input · Services · starts · fixed steps · starts · frame hooks · Graphs · Motion · late hooks · Cameras · Layout ·
//   Gui · Render · deletions · scene changes
// Without frames, while the game is minimised and at its end, only Services and Rest.
enum class Pass { Input, Services, Graphs, Motion, Cameras, Layout, Gui, Render, Rest };

// A room's function, called each frame in its pass; within a pass in the order of registration.
void AddPass(Pass pass, void (*run)());
void RunPass(Pass pass);

}   // namespace engine
