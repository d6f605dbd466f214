/*
 * Runs the presentation before a match as a small state machine: a wait, a pan of both cameras,
 * then one more frame before the match manager is told. OnStart has to come first, because it
 * notes the z from which each camera sets out. The cameras stay on after the end, until
 * DisableCameras is called.
 */
#include "game/match/flow/match_intro_scene.h"

#include "engine/base/clock.h"
#include "engine/scene/value_types.h"
#include "game/match/flow/match_manager.h"

namespace korvanta {

void MatchIntroScene::Describe(Fields<MatchIntroScene>& f) {
    using M = MatchIntroScene;
    f("cameraFromLeft", &M::cameraFromLeft), f("cameraFromRight", &M::cameraFromRight);
    f("TeamAFirstPlayer", &M::TeamAFirstPlayer), f("TeamBFirstPlayer", &M::TeamBFirstPlayer);
    f("playersADistance", &M::playersADistance), f("playersBDistance", &M::playersBDistance);
    f("panningTime", &M::panningTime), f("waitTime", &M::waitTime), f("panningDelta", &M::panningDelta);
}

void MatchIntroScene::OnStart() {
    DisableCameras();
    if (cameraFromLeft) cameraFromLeftStartZ = cameraFromLeft->Position().z;
    if (cameraFromRight) cameraFromRightStartZ = cameraFromRight->Position().z;
}

void MatchIntroScene::StartMatchIntro() {
    for (const auto& camera : {cameraFromLeft, cameraFromRight}) SetActive(camera, true);
    timer.Reset(waitTime);
    currentState = IntroState::WAITING_TO_START;
}

void MatchIntroScene::DisableCameras() {
    for (const auto& camera : {cameraFromLeft, cameraFromRight}) SetActive(camera, false);
}

void MatchIntroScene::OnFrame() {
    if (!IsActive()) return;
    // The end is reported a frame after the last pan, and the state is cleared first, so IsActive
    // is already false for whoever is called.
    if (currentState == IntroState::WAITING_TO_FINISH) {
        currentState = IntroState::NONE;
        return MatchManager::Instance()->OnIntroSceneEnd();
    }
    timer.Update(Clock::UnscaledDelta());
    if (currentState == IntroState::PANNING) Pan();
    if (!timer.Finished()) return;
    const bool arrived = currentState == IntroState::PANNING;
    currentState = arrived ? IntroState::WAITING_TO_FINISH : IntroState::PANNING;
    if (!arrived) timer.Reset(panningTime);
}

void MatchIntroScene::Pan() const {
    // The cameras travel in opposite directions: with a panningDelta of 12 and the timer at 0.5,
    // the left one stands 6 below its start in z and the right one 6 above.
    const float way = timer.NormalizedTime() * panningDelta;
    const auto move = [](const Ref<Object>& camera, float z) {
        if (camera) camera->SetPosition({camera->Position().x, camera->Position().y, z});
    };
    move(cameraFromLeft, cameraFromLeftStartZ - way);
    move(cameraFromRight, cameraFromRightStartZ + way);
}

}   // namespace korvanta
