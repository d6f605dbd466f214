#pragma once

namespace engine {

// What the present frame counts for things that slide, fade or write themselves: a hitch must not make them jump, so it
// counts 25 ms. A frame that lasts no longer than the one before is none: where all are long, all count whole.
float WithoutHitch(float seconds);

}   // namespace engine
