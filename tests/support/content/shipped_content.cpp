#include "engine/canvas/look.h"
#include "engine/scene/resources.h"
#include "game/ui/texts/register_texts.h"
#include "tests/support/engine_test.h"

namespace engine {

void EngineTest::UseShippedContent() {
    Resources::SetRoot(kShippedContent);
    ReadLook();
    korvanta::RegisterTexts();   // the kit is made of the game's texts and buttons
}

}   // namespace engine
