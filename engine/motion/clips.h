#pragma once
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/motion/skeleton.h"
#include "engine/scene/fields.h"

namespace engine {

struct ClipEvent {
    static void Describe(Fields<ClipEvent>& f);
    float time = 0;
    std::string name;
};

// Moves bones. Keys are sampled at a fixed rate when loaded, so that a look-up is two reads and a mix.
class BoneClip final : public Asset {
public:
    std::string clipName;
    float length = 0;
    float rate = 30;
    int frames = 0;
    std::vector<int> bones;              // which of the skeleton's
    std::vector<BonePlace> places;       // frame after frame, one for each of `bones`

    void Sample(float time, bool loops, std::vector<BonePlace>& pose, float weight = 1) const;
};

// Moves described fields of components: "<path>.clip.xml".
//   <Clip length="0.5" loops="true">
//     <Track object="Lamp/Bulb" component="SunLight" field="rimStrength" keys="0 0; 0.5 1"/>
//     <Track object="Coin" component="SpriteRenderer" field="sprite" values="0 Sprites/Coin/1; 0.1 Sprites/Coin/2"/>
//     <Event time="0.3" name="OpenEvent"/>
//   </Clip>
// An empty object means the player's own; "position", "rotation", "scale" and "active" are the object's.
class FieldClip final : public Asset {
public:
    struct Track {
        std::string object, component, field;
        Curve keys;
        std::vector<std::pair<float, std::string>> values;
    };
    float length = 0;
    bool loops = false;
    std::vector<Track> tracks;
    std::vector<ClipEvent> events;
};

// Plays field clips on what lies below its object.
class ClipPlayer final : public Component {
public:
    static void Describe(Fields<ClipPlayer>& f);
    void OnEnable() override;

    void Play(std::shared_ptr<FieldClip> newClip = nullptr);   // none: the one set
    void Stop();
    bool IsPlaying() const { return playing; }
    void Seek(float time);

    std::shared_ptr<FieldClip> clip;
    bool playsOnEnable = true, unscaledTime = false;
    float speed = 1;
    Event<std::string> reached;    // the name of each event passed
    Event<> ended;

private:
    friend class MotionPass;
    float time = 0;
    bool playing = false;
};

}   // namespace engine
