/*
 * Films one ball model into a texture that screens show as their picture. Initialize creates the
 * texture, GetUIRenderTexture shares it, and ShowBall puts the model under ballUIParent and
 * switches it and the camera on until Hide. The model is kept while hidden, so showing the same
 * ball again just switches it back on.
 */
#include "game/squad/balls/ball_ui_camera.h"

#include "engine/base/log.h"
#include "engine/render/camera.h"
#include "engine/render/renderers.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/core/layer.h"
#include "game/squad/ball_manager.h"

namespace korvanta {

void BallUICamera::Describe(Fields<BallUICamera>& f) {
    f("CameraUI", &BallUICamera::CameraUI).Required();
    f("ballUIParent", &BallUICamera::ballUIParent).Required();
    f("size", &BallUICamera::size).Range(16, 2048);
}

// The picture is square, 600 by 600 at the default size. Screens fetch it while they are set up,
// so it has to exist by then.
void BallUICamera::Initialize() { CameraUI->Get<Camera>()->target = std::make_shared<RenderTexture>(ToInt(size), ToInt(size)); }

std::shared_ptr<RenderTexture> BallUICamera::GetUIRenderTexture() const { return CameraUI->Get<Camera>()->target; }

void BallUICamera::ShowBall(int ball) {
    if (ball != currentBallId || !ballGO) {
        const std::string name = BallManager::GetBallTemplateName(ball);
        const auto model = Resources::Load<Template>(name);
        const auto* shape = model ? model->Root().GetBelow<MeshRenderer>() : nullptr;
        if (!shape) return Log::Error("There is no ball {0} to show", name);
        // The old model goes only after the new one has been found, so a missing template leaves
        // the stage as it was.
        engine::Destroy(ballGO);
        // Its looks alone: a whole ball would take itself for that of a match.
        Object& shown = Clone(shape->Owner(), ballUIParent.Get());
        // Whatever place and scale the mesh had within its template, here it sits at the parent's
        // origin in size 1.
        shown.SetLocalPosition(Vec3(0));
        shown.SetLocalScale(Vec3(1));
        shown.SetLayerDeep(Layer::BallUINum);
        ballGO = shown;
        currentBallId = ball;
    }
    ballGO->SetActive(true);
    CameraUI->SetActive(true);
}

void BallUICamera::ShowSelectedBall() { ShowBall(BallManager::Instance()->GetSelectedBallId()); }

void BallUICamera::Hide() {
    CameraUI->SetActive(false);
    SetActive(ballGO, false);
}

}   // namespace korvanta
