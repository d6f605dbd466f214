/*
 * Plays a field clip on its object's fields, frame by frame. OnMotion first updates time and
 * `playing` and shows the fields, and tells listeners last, so that they may call Play, Stop or
 * Seek. Those raise `orders`, by which OnMotion sees that its remaining notices are out of date.
 */
#include "engine/base/clock.h"
#include "engine/motion/clips.h"
#include "engine/scene/value_types.h"

namespace engine {

void ClipPlayer::Describe(Fields<ClipPlayer>& f) {
    f("clip", &ClipPlayer::clip);
    f("playsOnEnable", &ClipPlayer::playsOnEnable);
    f("unscaledTime", &ClipPlayer::unscaledTime);
    f("speed", &ClipPlayer::speed).Range(0, 100);
    f("reached", &ClipPlayer::reached);
    f("ended", &ClipPlayer::ended);
    f.Operation("Play", static_cast<void (ClipPlayer::*)()>(&ClipPlayer::Play));
    f.Operation("Stop", &ClipPlayer::Stop);
}

void ClipPlayer::OnEnable() {
    if (playsOnEnable) Play();
}

void ClipPlayer::Play() {
    playing = clip != nullptr;
    mover.Bind(Owner(), clip);
    Seek(0);
}

void ClipPlayer::Play(std::shared_ptr<FieldClip> newClip) {
    clip = std::move(newClip);
    Play();
}

void ClipPlayer::Stop() {
    playing = false;
    ++orders;
}

void ClipPlayer::Seek(float newTime) {
    ++orders;
    time = newTime;
    // `clip` is public and may have been exchanged since the last binding.
    if (mover.Clip() != clip.get()) mover.Bind(Owner(), clip);
    if (clip) mover.Show(clip->Within(time));
}

void ClipPlayer::OnMotion() {
    if (!playing) return;
    // Held here: listeners may play another.
    const auto shown = clip;
    const float from = time, to = from + (unscaledTime ? Clock::UnscaledDelta() : Clock::Delta()) * speed;
    const bool isOver = !shown->loops && to >= shown->length;
    time = shown->Within(to);
    // Set before the listeners run, so that a Play() from one of them is not undone.
    playing = !isOver;
    mover.Show(time);

    const int order = orders;
    const bool goesOn = shown->VisitEvents(from, isOver ? std::numeric_limits<float>::max() : to, [&](const ClipEvent& event) {
        reached(event.name);
        return order == orders;
    });
    // Not told when a listener has given a new order, since the clip that ended is then no longer
    // the concern.
    if (goesOn && isOver) ended();
}

}   // namespace engine
