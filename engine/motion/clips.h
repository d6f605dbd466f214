#pragma once
#include <span>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/motion/field_mover.h"
#include "engine/motion/skeleton.h"
#include "engine/scene/fields.h"

namespace engine {

// Moves bones. Keys are sampled at a fixed rate when loaded, so that a look-up is two reads and a mix.
class BoneClip final : public Asset {
public:
    float length = 0;
    int frames = 1;                  // the first at 0, the last at `length`
    bool loops = false;              // the last is the first again
    std::vector<BonePlace> places;   // frame after frame, one for each of the model's bones

    // A time between two frames.
    struct Moment {
        const BonePlace *from = nullptr, *to = nullptr;
        std::size_t bones = 0;
        float share = 0;

        // Bones that the clip does not know are at rest.
        BonePlace PlaceOf(std::size_t bone, const BonePlace& rest) const { return bone < bones ? Lerp(from[bone], to[bone], share) : rest; }
    };
    Moment At(float share) const;   // `share` of the length, 0..1
};

// Plays field clips on what lies below its object.
class ClipPlayer final : public Component {
public:
    static void Describe(Fields<ClipPlayer>& f);
    void OnEnable() override;
    void OnMotion() override;

    void Play();   // from the start
    void Play(std::shared_ptr<FieldClip> newClip);
    void Stop();
    bool IsPlaying() const { return playing; }
    void Seek(float newTime);   // shown at once; a player that rests goes on resting

    std::shared_ptr<FieldClip> clip;
    bool playsOnEnable = true, unscaledTime = false;
    float speed = 1;
    Event<std::string> reached;   // the name of each event passed
    Event<> ended;

private:
    FieldMover mover;
    float time = 0;
    bool playing = false;
    int orders = 0;   // counts what it was told, since listeners may tell it something else
};

}   // namespace engine
