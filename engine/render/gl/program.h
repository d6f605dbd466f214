#pragma once
#include <span>
#include <string>

#include "engine/base/enum_array.h"
#include "engine/base/maths.h"

namespace engine::gl {

// Values that shaders share by name: "viewProjection" and so on.
enum class Value {
    viewProjection,
    place,
    pose,
    tint,
    uvPlace,
    picture,
    shadowMap,
    shadowPlace,
    sun,
    light,
    shade,
    rim,
    eye,
    time,
    joy,
    amount,
    shine,
    Count
};

// A compiled shader. What does not compile is reported once and draws nothing.
class Program {
public:
    Program(const std::string& name, const std::string& vertex, const std::string& fragment);
    ~Program();
    Program(const Program&) = delete;
    Program& operator=(const Program&) = delete;

    void Use();
    // In the program that was used last.
    void Set(Value value, int number);
    void Set(Value value, float number);
    void Set(Value value, const Vec4& vector);
    void Set(Value value, const Mat4& matrix);
    void Set(Value value, std::span<const Vec4> vectors);

    unsigned long long preparedFor = 0;   // for whoever sets what is the same for many draws

private:
    unsigned program = 0, context = 0;
    EnumArray<int, Value::Count> locations{};
    int Location(Value value) const { return locations[value]; }
};
void ForgetProgram();

}   // namespace engine::gl
