#pragma once
#include "engine/base/maths.h"
#include "game/core/engine.h"

namespace korvanta {

class Team;

// What the human sees of play. He plays Team1.
struct ViewRecord {
    int withBall = 0, withMate = 0;                  // frames in which his side runs with the ball; with a team-mate in the picture
    int shots = 0, goalsSeen = 0, keepersSeen = 0;   // of the rivals, and his own goal and keeper as they shoot
    float jolt = 0;                                  // the sharpest, as a share of the picture's height
};

class ViewWatcher {
public:
    explicit ViewWatcher(ViewRecord& record) : record(record) {}
    void Frame(bool isPlaying);

private:
    void NoteMates(const Team& own);
    void NoteShot(const Team& own);
    void NoteJolt();

    ViewRecord& record;
    bool wasShooting = false;
    int steady = 0;   // frames since the picture was cut
    Vec3 middle{0};   // of the picture, on the grass
    Vec2 slid{0};     // since the frame before
};

}   // namespace korvanta
