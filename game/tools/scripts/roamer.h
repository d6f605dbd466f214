#pragma once
#include <map>
#include <set>
#include <string>

#include "engine/scene/component.h"
#include "game/tools/scripts/hand.h"

namespace korvanta {

// Somebody who goes anywhere in the game and presses anything, while the servers come and go. What was pressed least comes
// first, and now and then the way home is sought. Reports as errors what nothing leads out of.
class Roamer final : public Component {
public:
    static void Describe(Fields<Roamer>&) {}
    static constexpr auto frameOrder = FrameOrder::Hud;   // sees the screen as it is shown
    void OnFrame() override;
    void OnAppQuit() override;
    void OnDestroy() override;

    static bool TellClub(std::string_view when);   // logs all of it that lasts; false before it has been loaded

    void GoHome();   // and ends the game there, or in the lesson that holds him

private:
    bool IsHome() const;
    void Look();   // what has been reached, and whether anything still moves
    void Act();
    void Play();
    void SetOutForHome();
    void SeekHome();
    void DragThings();
    void PressKey();
    void PressPad();
    void PinchOrScroll();
    void Leave();
    void Resize();
    bool PressSomething();
    void SwitchServers();

    Hand hand;
    float rest = 0, sinceLook = 0, untilServers = 0;   // seconds
    float roamed = 0, since = 0;                       // in all; since something was new on the screen
    float untilHome = 60, seeks = 0;                   // until the way home is sought; for how long it has been
    bool seeksHome = false, forGood = false, hasToldClub = false;
    int deeds = 0;       // on the way home
    int travelled = 0;   // seconds that the device's clock was put on
    std::string sight;
    std::set<std::string> reached;
    std::map<std::string, int> presses;   // by what was pressed, and where
};

}   // namespace korvanta
