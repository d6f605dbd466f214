#pragma once
#include <vector>

#include "engine/base/maths.h"
#include "engine/scene/object.h"
#include "game/core/engine.h"

namespace korvanta {

// A smooth curve along control points, walked by distance. It passes near its points, not through them: who wants its
// ends to be reached gives the first and last point twice.
class Spline {
public:
    void Update(std::vector<Vec3> pnts);
    void Update(const std::vector<Ref<Object>>& transfs);   // their places below their parent

    // Segments are numbered from 2 to count - 2. Zero for others.
    Vec3 GetPoint(int i, float t) const;
    // `end` becomes 0 before the beginning, 1 behind the end, else -1.
    Vec3 GetPointAtDistance(float distance, int* end = nullptr) const;
    Vec3 GetForward(float distance, float totalLen) const;
    float CalculateLength();

    float lengthTotal = 0;

private:
    float CalculateLengthInSegment(int index) const;
    int Count() const { return static_cast<int>(point.size()); }

    std::vector<Vec3> point;
    std::vector<float> length;   // of each segment, as it was when the number of points last changed
    int prevCount = -1;
};

}   // namespace korvanta
