#pragma once
#include <string>
#include <vector>

namespace engine {

// Starts another program of the desktop, which goes on by itself and says nothing. No shell reads the arguments.
bool Launch(std::string program, std::vector<std::string> arguments);

}   // namespace engine
