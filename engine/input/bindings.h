#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/input/input.h"
#include "engine/scene/fields.h"
#include "engine/scene/resources.h"

namespace engine {

// The parts of a gamepad, by SDL's numbers.
// clang-format off
enum class PadButton { None = -1, A, B, X, Y, Back, Guide, Start, LeftStick, RightStick, LeftShoulder, RightShoulder, Up, Down, Left, Right };
// clang-format on
enum class PadAxis { None = -1, LeftX, LeftY, RightX, RightY, LeftTrigger, RightTrigger };

struct AxisBinding {
    std::string name;
    std::vector<Key> negative, positive;
    int pad = -1;
    bool inverted = false;
    float deadZone = 0.15f;
};

struct ButtonBinding {
    std::string name;
    std::vector<Key> keys;
    std::vector<int> pad;
};

// Which keys and gamepad parts the game's names stand for: "Input/Bindings.xml".
//   <Bindings>
//     <Axis name="Horizontal" negative="Left" positive="Right" pad="LeftX"/>
//     <Button name="Pass" keys="A" pad="X"/>
//   </Bindings>
class Bindings final : public Asset {
public:
    static const AxisBinding* FindAxis(std::string_view name);
    static const ButtonBinding* FindButton(std::string_view name);

    std::vector<AxisBinding> axes;
    std::vector<ButtonBinding> buttons;
};

void RegisterInput();

}   // namespace engine
