#pragma once
#include "engine/base/event.h"
#include "engine/canvas/rect.h"
#include "game/core/engine.h"

namespace engine {
class LayoutGroup;
}

namespace korvanta {

// Added to a thing of a screen that a lesson is about: lifts it above the lessons' blocker, where alone it can be seen
// clearly and touched, and puts it back as it was.
class HighlightedObject : public Component {
public:
    static void Describe(Fields<HighlightedObject>&) {}
    void OnFrame() override;

    void Highlight();
    void Restore();        // nothing unless it is lifted
    Vec3 Middle() const;   // in the world, for the arrow

    Callback<> onFollow;   // it has followed its screen to another place: so must the arrow

protected:
    virtual void Follow();
    virtual void OnHighlight() {}
    virtual void OnRestore() {}

    Ref<Object> previousParent;
    int prevSiblingIndex = 0;
    Vec3 previousPlace{0};                // on that parent
    Ref<LayoutGroup> parentLayoutGroup;   // rests meanwhile, so that the others stay where they are

private:
    bool isLifted = false;
    bool breathed = false;   // without a lesson
    Vec2 screenSize{0};
    bool isScreenNew = false;
};

}   // namespace korvanta
