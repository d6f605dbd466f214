#include "game/ui/norl_ui_screen.h"

#include "game/ui/norl_ui_manager.h"

namespace korvanta {

void NorlUIScreenBase::OnCreate() {
    norlUI = Owner().Get<NorlUI>();
    if (norlUI) {
        norlUI->InitEvent.Add(this, &NorlUIScreenBase::OnNorlUIInitInternal);
        norlUI->RefreshEvent.Add(this, &NorlUIScreenBase::OnNorlUIRefreshInternal);
        norlUI->AboutToBeHiddenEvent.Add(this, &NorlUIScreenBase::OnAboutToBeHiddenInternal);
    }
    OnAwake();
}

void NorlUIScreenBase::OnNorlUIInitInternal(NorlUI&, const NorlUIParameters& parameters) {
    Init(parameters);
    WaitForShowTransitions(false);
}

void NorlUIScreenBase::OnNorlUIRefreshInternal(NorlUI&) {
    OnNorlUIRefresh();
    WaitForShowTransitions(true);
}

void NorlUIScreenBase::OnAboutToBeHiddenInternal(NorlUI&) {
    if (waitingTransitionsCount > 0) StopListening();   // what ends now is its way out
    waitingTransitionsCount = 0;
    OnAboutToBeHidden();
}

void NorlUIScreenBase::WaitForShowTransitions(bool refresh) {
    if (waitingTransitionsCount > 0) StopListening();   // shown anew meanwhile: each end counts once
    waitingTransitionsCount = 0;
    if (!norlUI || !norlUI->IsWaitingTransition()) {
        OnShowTransitionsEnd(refresh);
        return;
    }
    waitingTransitionRefresh = refresh;
    for (const auto& transition : norlUI->ChildTransitions()) {
        if (!transition || !transition->IsTransitioning()) continue;
        transition->TransitionEndEvent.Add(this, &NorlUIScreenBase::OnShowTransitionEnd);
        ++waitingTransitionsCount;
    }
}

void NorlUIScreenBase::OnShowTransitionEnd(const NorlUIOnTransitionEndEvent&) {
    if (--waitingTransitionsCount != 0) return;
    StopListening();
    OnShowTransitionsEnd(waitingTransitionRefresh);
}

void NorlUIScreenBase::StopListening() {
    for (const auto& transition : norlUI->ChildTransitions())
        if (transition) transition->TransitionEndEvent.Remove(this, &NorlUIScreenBase::OnShowTransitionEnd);
}

void NorlUIScreen::Init(const NorlUIParameters& parameters) {
    norlUIScreenParameters = parameters;
    OnNorlUIInit();
}

void NorlUIScreen::OnNorlUIInit() {
    InitCommon();
    if (NorlUIManager::Instance()->IsOnUIFlowMode()) InitUIFlowMode();
    else InitGameMode();
}

}   // namespace korvanta
