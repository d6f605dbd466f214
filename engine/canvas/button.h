#pragma once
#include "engine/canvas/selectable.h"

namespace engine {

class Button : public Selectable, public PointerClickHandler, public SubmitHandler {
public:
    static void Describe(Fields<Button>& f);

    void Click();   // nothing while it is not interactable
    Event<> onClick;

    // For code that sets up its screen at every showing: what data has bound stays, what code has added before goes.
    void ClearListeners();
    void SetListener(Callback<> listener);

    void OnPointerClick(PointerEvent&) override { Click(); }
    void OnSubmit() override { Click(); }

protected:
    virtual void OnClicked() {}   // before its listeners
};

}   // namespace engine
