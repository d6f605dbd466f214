#pragma once

namespace korvanta {

// When a match is over, the human's side stands round the centre spot before the camera, as it feels.
class CurtainCall {
public:
    enum class Mood { Champions, Won, Drawn, Lost };   // champions hold the cup of their tournament
    static void Stage(Mood mood);
    static void MakeRoomForResult();   // after the cup was lifted: the same scene moves up
    static Mood MoodOfResult();        // without a cup
};

}   // namespace korvanta
