#pragma once
#include <cstddef>

namespace engine {

// How much of all that references can point to is alive: what a closed scene has left behind shows here.
std::size_t CountLiving();

}   // namespace engine
