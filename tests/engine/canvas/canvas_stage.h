/*
 * Sets up a canvas with a fixed camera and offers helpers that act on it as a player would. Input
 * is fed as signals and then frames are run, so a test sees the outcome as soon as a helper
 * returns. Places are given in canvas units from the lower left corner, the same measure for
 * AreaOf and the pointer.
 */
#pragma once
#include "engine/canvas/canvas.h"
#include "engine/canvas/pointer.h"
#include "engine/input/bindings.h"
#include "engine/render/graphics.h"
#include "game/core/register.h"
#include "game/ui/register.h"
#include "tests/support/engine_test.h"

namespace engine {

// A canvas of 400 × 300 units before its own camera: one unit is one pixel.
class CanvasTest : public EngineTest {
protected:
    using Kind = Input::Signal::Kind;

    CanvasTest() {
        korvanta::RegisterCore(), korvanta::RegisterUI();   // the kit's texts and buttons are the game's
        Graphics::SetScreenSize(400, 300);
        canvas = Make(R"(<Object name="Canvas"><Canvas camera="@camera" scalesWithScreen="false"/>
            <Object name="Camera" position="0 0 -10"><Camera id="camera" isOrthographic="true"/></Object></Object>)");
    }

    Object& Add(std::string_view xml) { return Make(xml, canvas.Get()); }

    // From the lower left corner of the canvas.
    static Area AreaOf(const Object& object) {
        // Corner 0 is the lower left and corner 2 the upper right. The canvas has its middle at
        // the world's origin, so half of 400 × 300 is added: a corner at -200, -150 becomes 0, 0.
        // This holds only while the screen keeps that size.
        const auto corners = object.Get<Rect>()->WorldCorners();
        return {corners[0].x + 200, corners[0].y + 150, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
    }
    static Vec2 MiddleOf(const Object& object) { return AreaOf(object).Center(); }

    void MovePointer(Vec2 to) {
        Input::Feed({.kind = Kind::PointerMove, .position = to});
        Frames();
    }
    void Press(Vec2 at) {
        MovePointer(at);
        Input::Feed({.kind = Kind::PointerButton, .down = true, .position = at});
        Frames();
    }
    void Release(Vec2 at) {
        MovePointer(at);
        Input::Feed({.kind = Kind::PointerButton, .down = false, .position = at});
        Frames();
    }
    void Tap(const Object& object) {
        // Read once, so the release hits the same spot even if the object moves or shrinks when
        // pressed.
        const Vec2 middle = MiddleOf(object);
        Press(middle);
        Release(middle);
    }
    void Strike(Key key) {
        // Down and up are both fed before a frame runs.
        for (const bool down : {true, false}) Input::Feed({.kind = Kind::Key, .code = static_cast<int>(key), .down = down});
        Frames(2);
    }
    void Type(std::string text) {
        Input::Feed({.kind = Kind::Text, .text = std::move(text)});
        Frames();
    }

    Ref<Object> canvas;
};

}   // namespace engine
