#pragma once
#include <map>
#include <optional>
#include <set>

#include "engine/motion/animator.h"

namespace engine {

// What animators play: "<path>.controller.xml", described in content/README.md. Its parts name each other by index.
class AnimationController final : public Asset {
public:
    static void Describe(Fields<AnimationController>& f);

    // A parameter compared with a number.
    enum class Relation { Equal, NotEqual, Less, Greater, AtMost, AtLeast };
    struct Test {
        int parameter = 0;
        Relation relation = Relation::NotEqual;
        float value = 0;
    };
    struct Transition {
        int target = 0;
        std::vector<Test> when;   // all must hold; triggers among them are taken
        float after = 0;          // rounds of the state that must have passed
        float blend = 0.15f;      // seconds
    };
    // A number, or a parameter's.
    struct Factor {
        float number = 1;
        int parameter = -1;
    };
    struct Part {
        static void Describe(Fields<Part>& f);
        std::string name;   // of a clip
        float at = 0;       // where it shows alone
    };
    struct Behaviour {
        const StateBehaviour::Type* type;
        std::shared_ptr<StateBehaviour> model;   // holds the fields
        std::unique_ptr<StateBehaviour> Make() const;
    };
    struct State {
        std::string name;
        std::vector<Part> clips;   // several are mixed, by `blendBy`
        int blendBy = -1;
        std::shared_ptr<FieldClip> fields;
        Factor speed;
        std::optional<bool> loops;   // else as the clip says
        int mirror = -1;             // shown the other way round when this parameter was set on entry
        std::vector<int> clear;      // parameters put back to their first values on entry
        std::vector<Behaviour> behaviours;
        std::vector<Transition> transitions;   // those from any state stand in front
    };

    std::shared_ptr<Model> moves;        // has the clips that the animator's own model lacks
    std::string head;                    // the bone that looks at things
    float headTurn = 70, headNod = 35;   // at most so far, in degrees
    std::vector<Animator::Parameter> parameters;
    std::vector<State> states;

    int FindState(std::string_view name) const;   // -1 when there is none
    int FindParameter(std::string_view name) const;
    // Once for each problem: names that code or models got wrong.
    void ReportMissing(std::string_view kind, std::string_view name) const;
    void ReportOnce(const std::string& problem) const;

    std::map<std::string, int, std::less<>> statesByName, parametersByName;

private:
    mutable std::set<std::string> reported;
};

}   // namespace engine
