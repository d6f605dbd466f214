/*
 * Keeps the list of enabled colliders and turns the shape and place of each into a rounded box in
 * the world. Body takes origin, scale and axes from the owner's matrix and keeps them until its
 * PlaceVersion changes. Measure, which differs by shape, gives the half size of a core and the
 * rounding around it, so a sphere is a rounded point and a capsule a rounded line.
 */
#include "engine/physics/collider.h"

#include "engine/scene/object.h"
#include "engine/scene/value_types.h"

namespace engine {

static std::vector<Collider*>& Colliders() {
    static std::vector<Collider*> colliders;
    return colliders;
}

static std::uint64_t made = 0;
Collider::Collider() : number(++made) {}

void Collider::Describe(Fields<Collider>& f) {
    f("isTrigger", &Collider::isTrigger);
    f("center", &Collider::center);
}

void Collider::OnEnable() {
    auto& all = Colliders();
    // Sorted by number, so the order stays that of creation however often a collider is switched
    // off and on: number 2 comes back between 1 and 3.
    all.insert(std::upper_bound(all.begin(), all.end(), this, [](const Collider* a, const Collider* b) { return a->number < b->number; }),
               this);
}

void Collider::OnDisable() { std::erase(Colliders(), this); }

const std::vector<Collider*>& Collider::All() { return Colliders(); }

const RoundedBox& Collider::Body() const {
    const Object& owner = Owner();
    if (const std::uint32_t version = owner.PlaceVersion(); version != placeVersion) {
        placeVersion = version;
        const Mat4& world = owner.WorldMatrix();
        origin = Vec3(world[3]);
        scale = {glm::length(Vec3(world[0])), glm::length(Vec3(world[1])), glm::length(Vec3(world[2]))};
        // What is flattened to nothing has no axes of its own.
        const bool isFlat = std::min({scale.x, scale.y, scale.z}) == 0;
        const glm::mat3 turn = isFlat ? glm::mat3_cast(owner.Rotation()) : glm::mat3(world);
        // Gives right-angled axes even for a sheared or mirrored matrix: x is kept, z stands
        // upright on x and the old y, and y is made anew from both.
        const Vec3 x = Normalized(turn[0]), z = Normalized(glm::cross(x, turn[1]));
        body.axes = glm::mat3(x, glm::cross(z, x), z);
    }
    // Sizes and centre are anybody's to change at any time.
    body.center = center == Vec3(0) ? origin : owner.ToWorld(center);
    Measure(scale, body.half, body.rounding);
    return body;
}

void BoxCollider::Describe(Fields<BoxCollider>& f) {
    f.Base<Collider>();
    f("size", &BoxCollider::size);
}

void BoxCollider::Measure(Vec3 scale, Vec3& half, float& rounding) const {
    half = glm::abs(size) * scale * 0.5f;
    rounding = 0;
}

void SphereCollider::Describe(Fields<SphereCollider>& f) {
    f.Base<Collider>();
    f("radius", &SphereCollider::radius).Range(0, 1e6);
}

void SphereCollider::Measure(Vec3 scale, Vec3& half, float& rounding) const {
    half = Vec3(0);
    // A sphere stays a sphere, so the largest scale counts: radius 0.5 under (1, 2, 1) gives 1.
    rounding = radius * std::max({scale.x, scale.y, scale.z});
}

void CapsuleCollider::Describe(Fields<CapsuleCollider>& f) {
    f.Base<Collider>();
    f("radius", &CapsuleCollider::radius).Range(0, 1e6);
    f("height", &CapsuleCollider::height).Range(0, 1e6);
}

void CapsuleCollider::Measure(Vec3 scale, Vec3& half, float& rounding) const {
    rounding = radius * std::max(scale.x, scale.z);
    // The height includes both round ends: height 2 and radius 0.5 leave 0.5 on either side of the
    // centre. Below twice the radius only a sphere remains.
    half = {0, std::max(height * scale.y * 0.5f - rounding, 0.0f), 0};
}

}   // namespace engine
