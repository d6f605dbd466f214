/*
 * Evaluates a uniform cubic B-spline and walks it by distance. Update stores the control points
 * and measures the segments by sampling; GetPointAtDistance uses those lengths to turn a distance
 * into a segment and a share of it, which GetPoint blends from four points.
 */
#include "game/match/world/spline.h"

namespace korvanta {

namespace {
constexpr int kSamples = 10;   // to measure a segment
}

void Spline::Update(const std::vector<Ref<Object>>& transfs) {
    std::vector<Vec3> places;
    places.reserve(transfs.size());
    for (const auto& transf : transfs) places.push_back(transf->LocalPosition());
    Update(std::move(places));
}

void Spline::Update(std::vector<Vec3> pnts) {
    point = std::move(pnts);
    length.resize(point.size());
    if (Count() <= 1) return;
    if (Count() != prevCount) {
        length.assign(point.size(), 0);
        for (int i = 2; i <= Count() - 2; ++i) length[i] = CalculateLengthInSegment(i);
        prevCount = Count();
    }
    CalculateLength();
}

Vec3 Spline::GetPoint(int i, float t) const {
    // Segment i blends points i - 2 to i + 1, so at least four points are needed and the last
    // segment is count - 2.
    if (i < 2 || Count() <= 3 || i > Count() - 2) return Vec3(0);
    // The weights add up to 1. At t = 0 they are 1/6, 4/6, 1/6 and 0; at t = 1 they are 0, 1/6,
    // 4/6 and 1/6, so neighbouring segments meet.
    const float w0 = (1 - t) * (1 - t) * (1 - t) / 6;
    const float w1 = ((3 * t - 6) * t * t + 4) / 6;
    const float w2 = (((3 - 3 * t) * t + 3) * t + 1) / 6;
    const float w3 = t * t * t / 6;
    const Vec3* from = &point[i - 2];
    return from[0] * w0 + from[1] * w1 + from[2] * w2 + from[3] * w3;
}

float Spline::CalculateLengthInSegment(int index) const {
    float sum = 0;
    Vec3 before = GetPoint(index, 0);
    for (int k = 1; k <= kSamples; ++k) {
        const Vec3 next = GetPoint(index, static_cast<float>(k) / kSamples);
        sum += glm::distance(before, next);
        before = next;
    }
    return sum;
}

float Spline::CalculateLength() {
    lengthTotal = 0;
    for (int i = 2; i <= Count() - 2; ++i) lengthTotal += CalculateLengthInSegment(i);
    return lengthTotal;
}

Vec3 Spline::GetPointAtDistance(float distance, int* end) const {
    if (end) *end = distance < 0 ? 0 : -1;
    if (distance < 0) return GetPoint(2, 0);
    for (int i = 2; i <= Count() - 2; ++i) {
        const float piece = length[i];
        // With lengths 4 and 6, a distance of 7 leaves 3 for the second segment, so t is 0.5.
        // Segments without length are skipped to avoid dividing by zero.
        if (distance <= piece && piece > 0) return GetPoint(i, distance / piece);
        distance -= piece;
    }
    if (end) *end = 1;
    return GetPoint(Count() - 2, 1);
}

Vec3 Spline::GetForward(float distance, float totalLen) const {
    // Looks ahead by a tenth of the distance walked, from 10 to 11 for instance, but not past
    // totalLen.
    return Normalized(GetPointAtDistance(std::min(1.1f * distance, totalLen)) - GetPointAtDistance(distance));
}

}   // namespace korvanta
