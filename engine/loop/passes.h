#pragma once

namespace engine {

// Where in a frame the rooms do their share, in this order; hooks of components run between them:
//   Input · Services · starts · fixed steps · starts · frame hooks · Graphs · Motion · late hooks · Cameras · Layout ·
//   Gui · Render · deletions · scene changes
enum class Pass { Input, Services, Graphs, Motion, Cameras, Layout, Gui, Render };

// A room's function, called each frame in its pass; within a pass in the order of registration.
void AddPass(Pass pass, void (*run)());
void RunPass(Pass pass);

}   // namespace engine
