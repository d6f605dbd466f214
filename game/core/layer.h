/*
 * Defines each game layer twice, as a number and as a mask with just that bit set, and offers
 * helpers that change a whole object tree. The masks are derived from the numbers, so a layer
 * moves by changing its number alone. Register ties the same numbers to names.
 */
#pragma once
#include <string_view>

#include "engine/scene/object.h"
#include "game/core/engine.h"

namespace korvanta {

// The game's layers: objects stand on numbers, queries ask with masks.
class Layer {
public:
    // Numbers must stay distinct and within 0 to 30, so that each mask is a single bit of a
    // positive int. 1 to 4, 6 and 7 have no constant here.
    static constexpr int DefaultNum = 0, UINum = 5, FieldNum = 8, GoalInsideNum = 9, PlayerUITrainingNum = 10, ExternalBoundaryNum = 11,
                         PlayerTeam1Num = 12, PlayerTeam2Num = 13, GoalKeeperTeam1Num = 14, GoalKeeperTeam2Num = 15,
                         GoalAndSurroundsTriggerNum = 16, EnvironmentNum = 17, BallNum = 18, PlayerUINum = 19, GoalNetNum = 20,
                         EmblemNum = 21, GoalPostNum = 22, BoosterPackUINum = 23, BallUINum = 24, EmblemGeneratorNum = 25,
                         StadiumDecorationsNum = 26, GoalOutsideNum = 27, UILineRendererNum = 28, FieldBoundariesNum = 29, TargetsNum = 30;
    // Masks combine with |, as in Ball | GoalPost. Number and mask are both int, so the compiler
    // does not catch a mix-up: BallNum is 18, which read as a mask means layers 1 and 4, while
    // Ball is 1 << 18. All has every bit set, including those of layers without a constant.
    static constexpr int Default = 1 << DefaultNum, UI = 1 << UINum, Field = 1 << FieldNum, GoalInside = 1 << GoalInsideNum,
                         PlayerUITraining = 1 << PlayerUITrainingNum, ExternalBoundary = 1 << ExternalBoundaryNum,
                         PlayerTeam1 = 1 << PlayerTeam1Num, PlayerTeam2 = 1 << PlayerTeam2Num, GoalKeeperTeam1 = 1 << GoalKeeperTeam1Num,
                         GoalKeeperTeam2 = 1 << GoalKeeperTeam2Num, GoalAndSurroundsTrigger = 1 << GoalAndSurroundsTriggerNum,
                         Environment = 1 << EnvironmentNum, Ball = 1 << BallNum, PlayerUI = 1 << PlayerUINum, GoalNet = 1 << GoalNetNum,
                         Emblem = 1 << EmblemNum, GoalPost = 1 << GoalPostNum, BoosterPackUI = 1 << BoosterPackUINum,
                         BallUI = 1 << BallUINum, EmblemGenerator = 1 << EmblemGeneratorNum,
                         StadiumDecorations = 1 << StadiumDecorationsNum, GoalOutside = 1 << GoalOutsideNum,
                         UILineRenderer = 1 << UILineRendererNum, FieldBoundaries = 1 << FieldBoundariesNum, Targets = 1 << TargetsNum,
                         All = -1;

    static void Register();   // makes their names known to templates and scenes
};

class LayerUtils {
public:
    static void SetTagRecursive(Object& go, std::string_view tag);
    static void SetLayerRecursiveExplicit(Object& go, int layer) { go.SetLayerDeep(layer); }
};

}   // namespace korvanta
