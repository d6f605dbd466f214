/*
 * Plays a repeated demonstration of a swipe or a tap. The ShowFor methods hand a direction and a
 * height to Start, and OnFrame then leads through the steps: the hand rests, draws the line, holds
 * at the end, and disappears before the next round. State changes go through Enter, which restarts
 * the timer and switches the hands and the line.
 */
#include "game/match/hud/swipe_ui.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/render/graphics.h"
#include "engine/scene/value_types.h"
#include "game/match/hud/controls.h"

namespace korvanta {

void SwipeUI::Describe(Fields<SwipeUI>& f) {
    using S = SwipeUI;
    f("refT", &S::refT).Required(), f("line", &S::line).Required(), f("lineLook", &S::lineLook).Required();
    f("hand1", &S::hand1).Required(), f("hand2", &S::hand2).Required();
    f("passColor", &S::passColor), f("shootColor", &S::shootColor);
}

void SwipeUI::ShowForPasses1() { Start(SwipeType::Pass, {-0.5f, 0}, 1.0f / 6); }
void SwipeUI::ShowForPasses2() { Start(SwipeType::Pass, {0.5f, 0}, 1.0f / 6); }
void SwipeUI::ShowForPasses3() { Start(SwipeType::Pass, {-0.5f, 0}, 1.0f / 3); }
void SwipeUI::ShowForShoots() { Start(SwipeType::Shoot, {1.0f / 12, 0.25f}, 1.0f / 6); }
void SwipeUI::ShowForTaps() { Start(SwipeType::Tap, {0, 0}, 1.0f / 3); }

// The way and the height at which it begins are shares of the screen; its middle is the screen's. Thumbs on buttons do
// not swipe: it stays above them.
void SwipeUI::Start(SwipeType type, Vec2 way, float height) {
    const Vec2 screen = Graphics::ScreenSize();
    if (VirtualButtons::AreShown()) height = std::max(height, 1.0f / 3);
    swipeType = type;
    deltaPos = way * screen;
    // Centres the swipe: on a screen 1200 wide, a way of -0.5 gives -600 and a start at 900, so
    // the finger ends at 300.
    pos1 = {(screen.x - deltaPos.x) / 2, height * screen.y};
    // A tap gets the colour of shots too, but with no way to go its line has no length.
    lineLook->SetColor(type == SwipeType::Pass ? passColor : shootColor);
    repeatNum = 0;
    Show();
}

void SwipeUI::Show() {
    Enter(State::Step1);
    // Puts the finger back at the start and shrinks the line left from the round before to
    // nothing.
    Draw(0);
}

void SwipeUI::Hide() { Enter(State::None); }

void SwipeUI::Enter(State next) {
    state = next;
    accumTime = 0;
    hand1->SetActive(next == State::Step1);
    hand2->SetActive(next == State::Step2 || next == State::Step3);
    // Reads hand2 after it has been switched above, so the line is active in Step1, Step2 and
    // Step3.
    line->Owner().SetActive(next == State::Step1 || hand2->IsActiveSelf());
}

// The finger, and the line that it has drawn so far
void SwipeUI::Draw(float share) {
    const float ratio = UnitsPerPixel();
    // The share can overshoot 1 in the last frame of Step2; the limit stops the finger at the end
    // of its way.
    const Vec2 way = deltaPos * (std::min(share, 1.0f) * ratio);
    refT->SetAnchoredPosition(pos1 * ratio + way);
    line->SetAnchoredPosition(pos1 * ratio);
    line->SetWidth(glm::length(way));
    line->Owner().SetLocalEuler({0, 0, glm::degrees(std::atan2(way.y, way.x))});
}

void SwipeUI::OnFrame() {
    if (state == State::None) return;
    if (Input::PointerDown()) return Hide();
    // Only the drawing is sped up, since its timer doubles as the share drawn. At 18 and 60 frames
    // a second each frame adds 0.3, so a pass is drawn in four frames.
    const float speed = state != State::Step2 ? 1.0f : swipeType == SwipeType::Pass ? 18.0f : 22.0f;
    accumTime += Clock::Delta() * speed;
    if (state == State::Step2) Draw(accumTime);
    // The count rises at the end of Step3: rounds one to four go on to the pause of Step4, and the
    // fifth ends in None.
    if (state == State::Step1 && accumTime > (swipeType == SwipeType::Tap ? 0.4f : 0.1f)) Enter(State::Step2);
    else if (state == State::Step2 && accumTime > 1) Enter(State::Step3);
    else if (state == State::Step3 && accumTime > 1) Enter(++repeatNum < RepeatCount ? State::Step4 : State::None);
    else if (state == State::Step4 && accumTime > 0.5f) Show();
}

}   // namespace korvanta
