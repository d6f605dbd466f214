/*
 * Adds commands that let chance play the game. "hands" and "roam" seed the random numbers and
 * create an object with a component that does the playing, while "home" and "club" turn to the
 * roamer.
 */
#include "engine/base/random.h"
#include "engine/scene/scenes.h"
#include "game/match/flow/match_manager.h"
#include "game/tools/scripts/random_hands.h"
#include "game/tools/scripts/roamer.h"
#include "game/tools/scripts/subjects.h"

namespace korvanta {

static std::string PlayAnything(const Words& words) {
    const auto seed = NumberAt(words, 0);
    if (!seed) return "hands takes a number to draw from";
    if (!MatchManager::IsAvailable()) return kLater;
    // The seed is set once a match is there, not while waiting for it, so draws made in the
    // meantime do not shift the sequence.
    Random::Seed(static_cast<std::uint64_t>(*seed));
    Object::Create("RandomHands").Add<RandomHands>();
    return "";
}

static std::string Roam(const Words& words) {
    const auto seed = NumberAt(words, 0);
    if (!seed) return "roam takes a number to draw from";
    Random::Seed(static_cast<std::uint64_t>(*seed));
    Object& somebody = Object::Create("Roamer");
    Scenes::Keep(somebody);
    somebody.Add<Roamer>();
    return "";
}

static std::string GoHome(const Words&) {
    auto* roamer = FindComponent<Roamer>();
    // Only a roamer that "roam" or other code has created can be sent home.
    if (!roamer) return "nobody roams";
    roamer->GoHome();
    return "";
}

static std::string TellClub(const Words&) { return Roamer::TellClub("found") ? "" : kLater; }

void AddChanceCommands() {
    AddScriptCommand("hands", Waits, PlayAnything);
    AddScriptCommand("roam", Once, Roam);
    AddScriptCommand("home", Once, GoHome);
    AddScriptCommand("club", Waits, TellClub);
}

}   // namespace korvanta
