#pragma once
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/scene/object.h"
#include "engine/scene/resources.h"

namespace engine {

struct ClipEvent {
    static void Describe(Fields<ClipEvent>& f);
    float time = 0;
    std::string name;
};

// Moves described fields of components: "<path>.clip.xml".
//   <Clip length="0.5" loops="true">
//     <Track object="Lamp/Bulb" component="SunLight" field="rimStrength" keys="0 0; 0.5 1"/>
//     <Track object="Coin" component="SpriteRenderer" field="sprite" values="0 Sprites/Coin/1; 0.1 Sprites/Coin/2"/>
//     <Track field="position.y" keys="0 0; 0.25 2; 0.5 0"/>
//     <Event time="0.3" name="OpenEvent"/>
//   </Clip>
// An empty object means the player's own; without a component "position", "rotation", "scale" and "active" are the
// object's.
class FieldClip final : public Asset {
public:
    static void Describe(Fields<FieldClip>& f);

    struct Track {
        static void Describe(Fields<Track>& f);
        std::string object, component, field;
        Curve keys;
        std::vector<std::pair<float, std::string>> values;   // each from its time on
    };
    float length = 0;
    bool loops = false;
    std::vector<Track> tracks;
    std::vector<ClipEvent> events;   // by time

    float Within(float time) const;   // the time of the clip that a player shows after so long
    // Visits the events in from <= time < to, round after round; false ends it.
    template <class F> bool VisitEvents(float from, float to, F visit) const {
        for (float begin = 0; begin < to; begin += length) {
            for (const ClipEvent& event : events)
                if (event.time + begin >= from && event.time + begin < to && !visit(event)) return false;
            if (!loops || length <= 0) break;
        }
        return true;
    }
};

// Puts a clip's values where its tracks say, below one object.
class FieldMover {
public:
    void Bind(Object& root, std::shared_ptr<const FieldClip> newClip);
    void Show(float time);
    const FieldClip* Clip() const { return clip.get(); }

private:
    enum class Kind { Position, Rotation, Scale, Active, Floats, Int, Bool, Text };
    struct Target {
        const FieldClip::Track* track;
        Ref<Object> object;
        Ref<Component> component;
        const Field* field;
        Kind kind;
        int first, count;    // which of a vector's numbers
        std::size_t shown;   // of the track's values
    };
    bool Find(Object& root, const FieldClip::Track& track, Target& target) const;
    void Move(Target& target, float value);

    std::shared_ptr<const FieldClip> clip;
    std::vector<Target> targets;
    std::vector<std::pair<Ref<Object>, Vec3>> turns;   // the angles of turning objects, which cannot be read back
};

}   // namespace engine
