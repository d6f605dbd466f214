/*
 * Runs a click through OnClicked first and then the listeners, each call under its own Guard, and
 * swaps listeners while keeping those that are operations.
 */
#include "engine/canvas/button.h"

#include "engine/base/guard.h"
#include "engine/scene/value_types.h"

namespace engine {

void Button::Describe(Fields<Button>& f) {
    f.Base<Selectable>();
    f("onClick", &Button::onClick);
    f.Operation("Click", &Button::Click);
}

void Button::Click() {
    if (!IsRunning() || !IsInteractable()) return;
    const Event<> listeners = onClick;   // they may change the list, or end the button
    // Taken before any call: the loop may run after the button is gone, so it uses locals only.
    const std::string name = ToText();
    Guard("A click on " + name, [this] { OnClicked(); });
    for (const auto& listener : listeners.Callbacks()) Guard("A click on " + name, listener);
}

void Button::ClearListeners() {
    const Event<> before = onClick;
    onClick.Clear();
    // Operations go back in their old order.
    for (const auto& listener : before.Callbacks())
        if (listener.IsOperation()) onClick.Add(listener);
}

void Button::SetListener(Callback<> listener) {
    ClearListeners();
    onClick.Add(std::move(listener));
}

}   // namespace engine
