#pragma once
#include "engine/canvas/rect.h"

namespace engine {

// Lets what lies below its object show, and be touched, only within a shape.
class Clip : public Component {
public:
    static void Describe(Fields<Clip>&) {}
    void OnEnable() override;
    void OnDisable() override;
    virtual bool IsByGraphic() const { return false; }
    virtual bool ShowsGraphic() const { return true; }
    virtual Area Shape(const Rect& rect) const { return rect.Local(); }
};

// The shape is its rect, upright on the screen.
class RectMask final : public Clip {
public:
    static void Describe(Fields<RectMask>& f);
    Edges padding;   // inwards; negative lets more show
    Area Shape(const Rect& rect) const override;
};

// The shape is what the graphic on the same object draws at least half opaque.
class Mask final : public Clip {
public:
    static void Describe(Fields<Mask>& f);
    bool showsGraphic = true;   // besides masking
    bool IsByGraphic() const override { return true; }
    bool ShowsGraphic() const override { return showsGraphic; }
};

}   // namespace engine
