#pragma once
#include <memory>

#include "engine/render/texture.h"
#include "game/core/singleton.h"

namespace korvanta {

// A hidden stage on which one match ball turns, filmed for screens.
class BallUICamera final : public SceneSingleton<BallUICamera> {
public:
    static void Describe(Fields<BallUICamera>& f);

    void ShowBall(int ball);
    void ShowSelectedBall();
    void Hide();
    std::shared_ptr<RenderTexture> GetUIRenderTexture() const;

    Ref<Object> CameraUI, ballUIParent;
    float size = 600;   // of the picture, in pixels

protected:
    void Initialize() override;

private:
    Ref<Object> ballGO;
    int currentBallId = -1;
};

}   // namespace korvanta
