#pragma once
#include <string>

namespace engine::gl {

// A context of our own that needs no display; false with a reason the player can read.
bool OpenOffscreenContext(std::string& problem);
// The one that a window has made current.
bool AdoptContext(std::string& problem);
void CloseContext();

void ReturnMemory();   // what a driver without a graphics card holds in this process and has not used lately

bool IsDesktop();   // else the embedded dialect
std::string DescribeContext();

}   // namespace engine::gl
