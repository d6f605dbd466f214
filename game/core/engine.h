#pragma once

// The game speaks of the engine's things by their plain names.
namespace engine {
template <class T> class Fields;   // what Describe is written against
}
namespace korvanta {
using namespace engine;
}
