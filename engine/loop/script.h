#pragma once
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "engine/loop/loop.h"

namespace engine {

// Plays a player: reads a script line by line, feeds input and looks at what the game shows.
//
//   wait MainMenu            until an object of that name is active, a minute at most; "wait AllTaken 600s" is more patient
//   tap PlayButton           in its middle; "tap 100 200" in canvas units from the top left
//   drag A B                 from the middle of one thing to that of another, or between two points
//   press PlayButton         and "release", with whatever stands between them
//   touch 1 PlayButton       finger 1 comes down there, or goes on to there; "touch 1 100 200 up" leaves the screen
//   key Escape               press and release; "key down Left", "key up Left"
//   pad A                    a gamepad's button; "pad LeftX 0.7" its stick or trigger; "pad gone": its battery is empty
//   type "Lantern Town"
//   scroll -3
//   away                     to another window and back; "away 14h": for so long, or the computer has slept
//   minimise 2h              as by a call; the clock on the wall goes on
//   window 572 1334          is pulled to that size in pixels
//   advance 30s              lets the game run; also "advance 5 frames"
//   picture menu.png         of the frame shown last
//   scene KitShowcase        opens a scene
//   animate Runner kick      a trigger or state of the animator below it; "animate Runner move true": a parameter
//   expect text "Play"       somewhere on the screen; "expect no text", "expect Name", "expect no Name"
//   quit                     or "kill": the game ends at once, as when the system stops it
class Script {
public:
    static std::unique_ptr<Script> Read(const std::filesystem::path& file, std::filesystem::path pictures, std::string& problem);

    // Before each frame. False when it has ended, well or not.
    bool Step();
    bool HasFailed() const { return !failure.empty(); }
    const std::string& Failure() const { return failure; }   // the line and why it did not hold

    static std::vector<std::string> SplitWords(std::string_view line);   // "quoted text" is one word

private:
    struct Line {
        int number;
        std::string text;
        std::vector<std::string> words;
    };
    std::string Run(const Line& line);
    std::string SavePicture(const std::string& name) const;
    void Fail(const Line& line, const std::string& why);

    std::vector<Line> lines;
    std::filesystem::path file, pictures;
    std::size_t next = 0;
    double lineSince = 0;   // when the present line was first tried
    double restsUntil = 0;
    std::int64_t restsUntilFrame = 0;
    std::string failure;
};

// What commands answer: "" held, kLater asks again in the next frame, all else is why it did not hold.
inline const std::string kLater = "\1";

}   // namespace engine
