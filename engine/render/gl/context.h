#pragma once
#include <string>

namespace engine::gl {

// A context of our own that needs no display; false with a reason the player can read.
bool OpenOffscreenContext(std::string& problem);
// The one that a window has made current.
bool AdoptContext(std::string& problem);
void CloseContext();

void ReturnMemory();   // that drivers hold for what they may have to do again: a quiet moment is best

bool IsDesktop();   // else the embedded dialect
bool HasWindow();   // somebody may be looking on
std::string DescribeContext();

}   // namespace engine::gl
