/*
 * Reads clips from XML and plays them on an object tree by writing properties and component
 * fields. ReadClip fills tracks and sorted events; Bind then looks up what a track names below a
 * root and keeps a Target for it. Show takes a time and sets the targets: number tracks go through
 * Move, while text tracks switch from value to value through SetField. Bind must run before Show
 * has anything to do, and again when another clip or root is wanted.
 */
#include "engine/motion/field_mover.h"

#include "engine/base/log.h"
#include "engine/scene/value_types.h"
#include "engine/scene/world.h"

namespace engine {

// --- files ---

void ClipEvent::Describe(Fields<ClipEvent>& f) {
    f("time", &ClipEvent::time).Range(0, 3600);
    f("name", &ClipEvent::name);
}

void FieldClip::Describe(Fields<FieldClip>& f) {
    f("length", &FieldClip::length).Range(0, 3600);
    f("loops", &FieldClip::loops);
}

void FieldClip::Track::Describe(Fields<Track>& f) {
    f("object", &Track::object);
    f("component", &Track::component);
    f("field", &Track::field);
    f("keys", &Track::keys);
}

// The check of the length keeps Repeat from a zero length. Without looping, time stops at the end:
// 5 in a clip of length 2 gives 2.
float FieldClip::Within(float time) const { return loops && length > 0 ? Repeat(time, length) : std::min(time, length); }

static FieldClip::Track ReadTrack(const XmlNode& xml, const ReadContext& context) {
    FieldClip::Track track;
    for (const auto& [key, value] : xml.attributes) {
        if (key != "values") {
            SetField(&track, FieldsOf<FieldClip::Track>(), key, value, context);
            continue;
        }
        // "0 red; 1.5 blue" becomes red at 0 and blue at 1.5. The time ends at the first blank;
        // the value is the rest and may contain blanks itself.
        for (const std::string& part : Split(value, ";", false)) {
            const std::string_view item = Trim(part);
            // Without a blank, find gives npos, which min turns into the item's end: the whole
            // item is then the time and the value is empty.
            const auto blank = std::min(item.find(' '), item.size());
            if (const auto time = ParseNumber(item.substr(0, blank)))
                track.values.emplace_back(static_cast<float>(*time), Trim(item.substr(blank)));
            else context.Problem(Format("values: expected \"time value; time value\", not \"{0}\"", item));
        }
    }
    // The two are equal when both are empty or both are filled. This is reported, but the track is
    // kept.
    if (track.keys.Keys().empty() == track.values.empty()) context.Problem("a <Track> has either keys or values");
    // The field is checked up to its dot: "color.a" needs a field "color". Tracks without a
    // component are first checked in Find.
    const ComponentType* type = track.component.empty() ? nullptr : ComponentType::Find(track.component);
    if (!track.component.empty() && !type) context.Problem(Format("there is no component <{0}>", track.component));
    else if (type && !type->fields->Find(track.field.substr(0, track.field.find('.'))))
        context.Problem(Format("<{0}> has no field \"{1}\"", track.component, track.field));
    return track;
}

static std::shared_ptr<FieldClip> ReadClip(const ResourceFile& resource) {
    const std::string name = resource.Name();
    XmlProblem problem;
    const auto root = ParseXml(resource.Text(), &problem);
    if (!root) return ReportContent(name, problem.line, problem.text), nullptr;
    auto clip = std::make_shared<FieldClip>();
    for (const auto& [key, value] : root->attributes) SetField(clip.get(), FieldsOf<FieldClip>(), key, value, {name, root->line, nullptr});
    for (const XmlNode& child : root->children) {
        const ReadContext context{name, child.line, nullptr};
        if (child.name == "Track") clip->tracks.push_back(ReadTrack(child, context));
        else if (child.name == "Event") TypeOfValue<ClipEvent>().FromXml(&clip->events.emplace_back(), child, context);
        else context.Problem(Format("expected <Track> or <Event>, not <{0}>", child.name));
    }
    // Events may stand in the file out of order; those at the same time keep their file order.
    std::stable_sort(clip->events.begin(), clip->events.end(), [](const ClipEvent& a, const ClipEvent& b) { return a.time < b.time; });
    return clip;
}

void RegisterFieldClips() { Resources::AddLoader<FieldClip>({".clip.xml"}, ReadClip); }

// --- what they move ---

static Object* FindPath(Object& root, std::string_view path) {
    // A path without names gives the root. A missing child gives null, and the names after it are
    // passed over.
    Object* object = &root;
    for (const std::string& name : Split(path, "/", false))
        if (object) object = object->Child(name);
    return object;
}

// Targets point into the clip's tracks, which stay alive because the mover shares the clip. A null
// clip leaves it with nothing to move.
void FieldMover::Bind(Object& root, std::shared_ptr<const FieldClip> newClip) {
    clip = std::move(newClip);
    targets.clear();
    turns.clear();
    if (!clip) return;
    for (const FieldClip::Track& track : clip->tracks) {
        // The last entry, shown, starts one past the last value. No search in Show yields that
        // index, so the first call writes its text.
        Target target{&track, {}, {}, nullptr, Kind::Text, 0, 1, track.values.size()};
        if (Find(root, track, target)) targets.push_back(target);
        else
            Log::Warning("{0}: nothing to move for \"{1}\" {2} {3} below {4}", clip->path, track.object, track.component, track.field,
                         root.ToText());
        // One set of angles per object, shared by its rotation tracks. Move keeps them here
        // because angles read back from a rotation can differ from those that were set.
        if (target.kind == Kind::Rotation &&
            std::none_of(turns.begin(), turns.end(), [&](const auto& turn) { return turn.first == target.object; }))
            turns.emplace_back(target.object, target.object->LocalEuler());
    }
}

bool FieldMover::Find(Object& root, const FieldClip::Track& track, Target& target) const {
    target.object = FindPath(root, track.object);
    if (!target.object) return false;
    const auto dot = std::min(track.field.find('.'), track.field.size());
    const std::string_view name = std::string_view(track.field).substr(0, dot), part = std::string_view(track.field).substr(dot);
    if (track.component.empty()) {
        static constexpr std::pair<std::string_view, Kind> kOwn[] = {
            {"position", Kind::Position}, {"rotation", Kind::Rotation}, {"scale", Kind::Scale}, {"active", Kind::Active}};
        const auto own = std::find_if(std::begin(kOwn), std::end(kOwn), [name](const auto& one) { return one.first == name; });
        if (own == std::end(kOwn)) return false;
        target.kind = own->second;
        target.count = target.kind == Kind::Active ? 1 : 3;
    } else {
        // The first component of that type is taken; the track leaves further ones alone.
        for (Component* component : target.object->Components())
            if (!target.component && TypeOf(*component).name == track.component) target.component = component;
        target.field = target.component ? TypeOf(*target.component).fields->Find(name) : nullptr;
        if (!target.field) return false;
        const ValueType* type = target.field->type;
        // These types are written as a row of floats, with the count beside them. A type found
        // neither here nor below leaves the kind at Text, which number tracks refuse.
        const std::pair<const ValueType*, int> floats[] = {{&TypeOfValue<float>(), 1}, {&TypeOfValue<Vec2>(), 2},
                                                           {&TypeOfValue<Vec3>(), 3},  {&TypeOfValue<Vec4>(), 4},
                                                           {&TypeOfValue<Color>(), 4}, {&TypeOfValue<Area>(), 4}};
        for (const auto& [known, count] : floats)
            if (type == known) target.kind = Kind::Floats, target.count = count;
        if (type == &TypeOfValue<std::int32_t>()) target.kind = Kind::Int;
        if (type == &TypeOfValue<bool>()) target.kind = Kind::Bool;
    }
    // Text values need a component and a whole field: "color" will do, "color.a" will not. The
    // kind becomes Text even for a number field, since SetField reads the text.
    if (!track.values.empty()) return target.component && part.empty() ? (target.kind = Kind::Text, true) : false;
    if (part.empty() || target.kind == Kind::Text) return target.kind != Kind::Text;
    // The part includes its dot, so a letter makes it two long. A letter missing from a list gives
    // npos, so min picks the list that has it: "color.a" gives 3, and that one float is written.
    const auto index = part.size() == 2 ? std::min(std::string_view("xyzw").find(part[1]), std::string_view("rgba").find(part[1]))
                                        : std::string_view::npos;
    if (index >= static_cast<std::size_t>(target.count)) return false;
    target.first = static_cast<int>(index);
    target.count = 1;
    return true;
}

void FieldMover::Show(float time) {
    for (Target& target : targets) {
        // Position, rotation, scale and active have no field, so for them a missing component is
        // normal.
        if (!target.object || (target.field && !target.component)) continue;   // it has gone meanwhile
        if (target.kind != Kind::Text) {
            Move(target, target.track->keys.At(time));
            continue;
        }
        const auto& values = target.track->values;
        std::size_t now = 0;
        while (now + 1 < values.size() && values[now + 1].first <= time) ++now;
        // Before the first time the first value shows; with times 0, 1 and 2, 1.5 gives the
        // second. An unchanged index is skipped, so the text is not parsed again at each call.
        if (std::exchange(target.shown, now) == now) continue;
        void* owner = TypeOf(*target.component).data(*target.component);
        SetField(owner, *TypeOf(*target.component).fields, target.field->name, values[now].second, {clip->path, 0, nullptr});
        if (target.field->changed) target.field->changed(owner);
    }
}

// One value goes to the whole range of the target: "scale" sets x, y and z alike, "scale.y" leaves
// x and z as they are.
void FieldMover::Move(Target& target, float value) {
    const auto mixed = [&target, value](Vec3 old) {
        for (int i = target.first; i < target.first + target.count; ++i) old[i] = value;
        return old;
    };
    Object& object = *target.object;
    switch (target.kind) {
        case Kind::Position: object.SetLocalPosition(mixed(object.LocalPosition())); return;
        case Kind::Scale: object.SetLocalScale(mixed(object.LocalScale())); return;
        case Kind::Active:
            // SetActive is called just on a change, though Show comes here at each call.
            if (object.IsActiveSelf() != (value >= 0.5f)) object.SetActive(value >= 0.5f);
            return;
        case Kind::Rotation:
            // Mixes into the kept angles and stores them again, so that tracks for rotation.x and
            // rotation.y add up instead of undoing each other.
            for (auto& [turning, angles] : turns)
                if (turning == target.object) object.SetLocalEuler(angles = mixed(angles));
            return;
        default: break;
    }
    void* owner = TypeOf(*target.component).data(*target.component);
    void* place = target.field->In(owner);
    if (target.kind == Kind::Floats) std::fill_n(static_cast<float*>(place) + target.first, target.count, value);
    else if (target.kind == Kind::Int) *static_cast<std::int32_t*>(place) = RoundToInt(value);
    else *static_cast<bool*>(place) = value >= 0.5f;
    // The value was written straight into the component's memory, so its owner learns of it
    // through this call.
    if (target.field->changed) target.field->changed(owner);
}

}   // namespace engine
