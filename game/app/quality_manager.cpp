/*
 * Keeps the chosen graphics quality in LocalStorage and turns it into the renderer's shadow and
 * sample settings. Initialize reads the stored value, SetQuality stores a new one, and both end in
 * Apply, which writes to the settings that the engine shares.
 */
#include "game/app/quality_manager.h"

#include "engine/loop/loop.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "game/data/storage/local_storage.h"

namespace korvanta {

namespace {
constexpr const char* kQualityKey = "Quality";
}

void QualityManager::Initialize() {
    // High applies as long as nothing is stored under the key.
    quality = static_cast<QualitySetting>(LocalStorage::Instance().GetInt(kQualityKey, static_cast<int>(QualitySetting::QualityHigh)));
    Apply();
}

void QualityManager::SetQuality(QualitySetting q) {
    quality = q;
    LocalStorage::Instance().SetInt(kQualityKey, static_cast<int>(q));
    Apply();
}

void QualityManager::Apply() const {
    RenderQuality& render = engine::Quality();
    switch (quality) {
        case QualitySetting::QualityLow:
            render.shadows = ShadowQuality::Off;
            render.samples = 1;
            break;
        case QualitySetting::QualityMed:
            render.shadows = ShadowQuality::Hard;
            render.shadowMapSize = 1024;
            render.samples = 4;
            break;
        case QualitySetting::QualityHigh:
            render.shadows = ShadowQuality::Soft;
            render.shadowMapSize = 2048;
            render.samples = 4;
            break;
    }
    // Without a graphics card these two cost most of a frame. The few pictures that scripts take may have them.
    if (!engine::Graphics::DrawsInSoftware() || engine::IsOffscreen()) return;
    // High's 2048 becomes 1024, Medium's 1024 stays, and both fall from 4 samples to 1. The kind
    // of shadow is kept, and so is the player's choice, so GetQuality and HasReplays answer as
    // before.
    render.shadowMapSize = std::min(render.shadowMapSize, 1024);
    render.samples = 1;
}

}   // namespace korvanta
