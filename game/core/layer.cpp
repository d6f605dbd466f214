/*
 * Gives the layer numbers of the header their names through one table, and spreads a tag over an
 * object and all below it.
 */
#include "game/core/layer.h"

namespace korvanta {

// A new layer needs a row here besides its number and mask in the header, or its name stays
// unknown to whatever looks layers up by name.
void Layer::Register() {
    // clang-format off
    const std::pair<int, const char*> names[] = {
        {DefaultNum, "Default"}, {UINum, "UI"}, {FieldNum, "Field"}, {GoalInsideNum, "GoalInside"}, {PlayerUITrainingNum, "PlayerUITraining"},
        {ExternalBoundaryNum, "ExternalBoundary"}, {PlayerTeam1Num, "PlayerTeam1"}, {PlayerTeam2Num, "PlayerTeam2"},
        {GoalKeeperTeam1Num, "GoalKeeperTeam1"}, {GoalKeeperTeam2Num, "GoalKeeperTeam2"}, {GoalAndSurroundsTriggerNum, "GoalAndSurroundsTrigger"},
        {EnvironmentNum, "Environment"}, {BallNum, "Ball"}, {PlayerUINum, "PlayerUI"}, {GoalNetNum, "GoalNet"}, {EmblemNum, "Emblem"},
        {GoalPostNum, "GoalPost"}, {BoosterPackUINum, "BoosterPackUI"}, {BallUINum, "BallUI"}, {EmblemGeneratorNum, "EmblemGenerator"},
        {StadiumDecorationsNum, "StadiumDecorations"}, {GoalOutsideNum, "GoalOutside"}, {UILineRendererNum, "UILineRenderer"},
        {FieldBoundariesNum, "FieldBoundaries"}, {TargetsNum, "Targets"}};
    // clang-format on
    for (const auto& [number, name] : names) NameLayer(number, name);
}

// Walks depth first and overwrites the tags that descendants had before.
void LayerUtils::SetTagRecursive(Object& go, std::string_view tag) {
    go.tag = tag;
    for (Object* child : go.Children()) SetTagRecursive(*child, tag);
}

}   // namespace korvanta
