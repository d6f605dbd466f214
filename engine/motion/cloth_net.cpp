/*
 * Makes a net mesh swing when a ball flies into it. Tie cuts the given mesh into a finer one of
 * its own, merges vertices at the same place into knots and joins the knots by threads; those on
 * the outer edge stay put. In a fixed step TakeBall shifts the knots in the ball's way, then Swing
 * carries them on, draws them back to rest and limits the threads, and the result goes into the
 * mesh. The push must come before Swing, which takes a knot's speed from the difference between
 * now and before.
 */
#include "engine/motion/cloth_net.h"

#include "engine/scene/object.h"
#include "engine/scene/value_types.h"

namespace engine {

constexpr float kKnotDistance = 0.4f;   // at most
constexpr float kPocket = 0.7f;         // around a ball that hits, wide enough to be seen from the stands
constexpr float kStillness = 1e-3f;     // less than a millimetre is not seen
constexpr float kFarthest = 3;          // that a ball flies in a step: what goes farther was put there

void ClothNet::Describe(Fields<ClothNet>& f) {
    f.Base<MeshRenderer>();
    f("ball", &ClothNet::ball);
    f("ballRadius", &ClothNet::ballRadius).Range(0.01, 10);
    f("stiffness", &ClothNet::stiffness).Range(0.001, 1);
    f("damping", &ClothNet::damping).Range(0, 1);
}

const Material& ClothNet::StandardMaterial() const {
    static const Material threads("Net");
    return threads;
}

// --- tying ---

using Edge = std::pair<std::uint32_t, std::uint32_t>;
// Smaller index first, so that two triangles sharing an edge find the same key whichever way round
// they run.
static Edge EdgeOf(std::uint32_t a, std::uint32_t b) { return {std::min(a, b), std::max(a, b)}; }

// Halves all edges that are too long; an edge gets the same middle from both its sides. False when there was none.
static bool Halve(Mesh& mesh) {
    std::map<Edge, std::uint32_t> middles;
    const auto lengthOf = [&mesh](Edge edge) {
        return glm::distance(mesh.vertices[edge.first].position, mesh.vertices[edge.second].position);
    };
    for (std::size_t i = 0; i < mesh.triangles.size(); ++i) {
        // The corner after a triangle's third is its first: index 5 is joined to index 3.
        const Edge edge = EdgeOf(mesh.triangles[i], mesh.triangles[i % 3 == 2 ? i - 2 : i + 1]);
        if (lengthOf(edge) <= kKnotDistance || middles.contains(edge)) continue;
        // A copy, because push_back may move the vertices. What is not averaged below comes from
        // the edge's first end.
        Vertex middle = mesh.vertices[edge.first];
        const Vertex& other = mesh.vertices[edge.second];
        middle.position = (middle.position + other.position) * 0.5f;
        middle.uv = (middle.uv + other.uv) * 0.5f;
        middles.emplace(edge, static_cast<std::uint32_t>(mesh.vertices.size()));
        mesh.vertices.push_back(middle);
    }
    if (middles.empty()) return false;
    std::vector<std::uint32_t> halves;
    // The new edges that end in a middle are not in the map, so the recursion ends. With middles
    // on all three sides a triangle is cut once and both parts once more, which makes four. The
    // turns keep the winding.
    const std::function<void(std::uint32_t, std::uint32_t, std::uint32_t)> add = [&](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        // Across the longest that has a middle; what else has one is halved in the parts.
        const std::array<std::array<std::uint32_t, 3>, 3> turns{{{a, b, c}, {b, c, a}, {c, a, b}}};
        const std::array<std::uint32_t, 3>* longest = nullptr;
        for (const auto& turn : turns)
            if (middles.contains(EdgeOf(turn[0], turn[1])) &&
                (!longest || lengthOf(EdgeOf(turn[0], turn[1])) > lengthOf(EdgeOf((*longest)[0], (*longest)[1]))))
                longest = &turn;
        if (!longest) {
            halves.insert(halves.end(), {a, b, c});
            return;
        }
        const std::uint32_t middle = middles.at(EdgeOf((*longest)[0], (*longest)[1]));
        add((*longest)[0], middle, (*longest)[2]);
        add(middle, (*longest)[1], (*longest)[2]);
    };
    for (std::size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) add(mesh.triangles[i], mesh.triangles[i + 1], mesh.triangles[i + 2]);
    mesh.triangles = std::move(halves);
    return true;
}

void ClothNet::OnCreate() { Tie(); }

void ClothNet::Tie() {
    rest.clear(), threads.clear(), knotOf.clear();
    calm = true;
    tied = mesh ? std::make_shared<Mesh>() : nullptr;
    if (!mesh) return;
    tied->vertices = mesh->vertices;
    tied->triangles = mesh->triangles;
    tied->texture = mesh->texture;
    // A side of length 1 takes two rounds: 0.5, then 0.25, which is short enough.
    while (Halve(*tied)) {
    }
    tied->Apply(true);
    // OnFixedStep compares the two: a mesh assigned later differs from tied and is tied afresh.
    mesh = tied;

    std::map<std::array<float, 3>, std::uint32_t> knots;   // sheets that meet share theirs
    for (const Vertex& vertex : mesh->vertices) {
        const Vec3 at = vertex.position;
        // Places are compared exactly. Halving keeps to that, since equal ends give equal middles.
        const auto [knot, isNew] = knots.emplace(std::array{at.x, at.y, at.z}, static_cast<std::uint32_t>(rest.size()));
        if (isNew) rest.push_back(at);
        knotOf.push_back(knot->second);
    }
    std::map<Edge, int> sides;
    for (std::size_t i = 0; i + 2 < mesh->triangles.size(); i += 3) {
        const std::uint32_t a = knotOf[mesh->triangles[i]], b = knotOf[mesh->triangles[i + 1]], c = knotOf[mesh->triangles[i + 2]];
        if (a == b || b == c || c == a) continue;
        // Counted by knots rather than vertices, so a seam between two sheets has two sides and is
        // not taken for the outer edge.
        for (const Edge& edge : {EdgeOf(a, b), EdgeOf(b, c), EdgeOf(c, a)}) ++sides[edge];
    }
    isHeld.assign(rest.size(), false);
    for (const auto& [edge, count] : sides) {
        threads.push_back({edge.first, edge.second, glm::distance(rest[edge.first], rest[edge.second])});
        if (count == 1) isHeld[edge.first] = isHeld[edge.second] = true;   // tied to the frame and the ground
    }
    now = before = rest;
}

// --- swinging ---

void ClothNet::OnFixedStep() {
    if (mesh != tied) Tie();
    // Asked even while the net is calm, since TakeBall has to follow the ball from step to step.
    const bool isPushed = TakeBall();
    if (calm && !isPushed) return;
    Swing();
    float most = 0;
    // Both distances count: a knot swinging through its rest position is near it but still moving.
    for (std::size_t i = 0; i < now.size(); ++i) most = std::max({most, glm::distance(now[i], rest[i]), glm::distance(now[i], before[i])});
    calm = !isPushed && most < kStillness;
    if (calm) now = before = rest;
    for (std::size_t i = 0; i < knotOf.size(); ++i) mesh->vertices[i].position = now[knotOf[i]];
    mesh->Apply(true);
}

bool ClothNet::TakeBall() {
    const Vec3 at = ball ? Owner().ToLocal(ball->Position()) : Vec3(0), from = std::exchange(lastBall, at);
    // In the first step with a ball there is no earlier place, and flying in from the stored one
    // would be a false push.
    const bool knewBall = std::exchange(knowsBall, static_cast<bool>(ball));
    if (!mesh || !ball || !knewBall) return lastWay = Vec3(0), false;
    if (glm::distance(at, from) > kFarthest) return lastWay = Vec3(0), false;
    // Where the net was to stop it, it has already turned back: the net takes the way it would have gone.
    const Vec3 way = at - from, push = glm::dot(way, way) >= glm::dot(lastWay, lastWay) ? way : lastWay;
    // Keeps the real way, not the push, so a stopped ball pushes on for one step: after ways of
    // 0.3 and 0 the push is 0.3, then 0.
    lastWay = way;
    const Vec3 low = mesh->bounds.low - kKnotDistance, high = mesh->bounds.high + kKnotDistance, to = from + push;
    if (glm::any(glm::lessThan(glm::max(from, to), low)) || glm::any(glm::greaterThan(glm::min(from, to), high))) return false;
    // PushAlong divides by the length of the push, so it must not be zero.
    if (glm::dot(push, push) < kStillness * kStillness) return false;
    return PushAlong(from, push);
}

bool ClothNet::PushAlong(Vec3 from, Vec3 way) {
    const float length = glm::length(way), reach = ballRadius + kPocket;
    const Vec3 direction = way / length;
    bool moved = false;
    for (std::size_t i = 0; i < now.size(); ++i) {
        if (isHeld[i]) continue;
        const Vec3 towards = now[i] - from;
        const float along = glm::dot(towards, direction), front = length + ballRadius;
        const Vec3 aside = towards - direction * along;
        const float share = 1 - glm::dot(aside, aside) / (reach * reach);
        if (share <= 0 || along <= 0 || along >= front) continue;
        // Moves the knot towards the plane at the ball's front, less so further aside. With a way
        // of 0.5, radius 0.2 and a knot at 0.3, the front is at 0.7: straight ahead it moves 0.4,
        // but 0.45 aside share is 0.75 and it moves 0.225.
        now[i] += direction * ((front - along) * share * share);
        moved = true;
    }
    return moved;
}

void ClothNet::Swing() {
    for (std::size_t i = 0; i < now.size(); ++i) {
        if (isHeld[i]) continue;
        // Speed is not stored but is what the last step moved, a push by the ball included.
        const Vec3 speed = (now[i] - before[i]) * (1 - damping);
        before[i] = now[i];
        now[i] += speed + (rest[i] - now[i]) * stiffness;
    }
    // Threads give a little, then they pull their neighbours along.
    for (int round = 0; round < 4; ++round)
        for (const Thread& thread : threads) {
            const Vec3 between = now[thread.to] - now[thread.from];
            const float squared = glm::dot(between, between), longest = thread.length * 1.1f;
            if (squared <= longest * longest) continue;
            const float length = std::sqrt(squared);
            const float shares = static_cast<float>(!isHeld[thread.from] + !isHeld[thread.to]);
            if (shares == 0) continue;
            // Two free ends take half of the excess each, and beside a held one the free end takes
            // it whole. A thread of 0.4 may reach 0.44; at 0.54 two free ends move 0.05 each.
            const Vec3 pull = between * ((length - longest) / length / shares);
            if (!isHeld[thread.from]) now[thread.from] += pull;
            if (!isHeld[thread.to]) now[thread.to] -= pull;
        }
}

}   // namespace engine
