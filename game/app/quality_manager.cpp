#include "game/app/quality_manager.h"

#include "engine/render/camera.h"
#include "game/data/storage/local_storage.h"

namespace korvanta {

namespace {
constexpr const char* kQualityKey = "Quality";
}

void QualityManager::Initialize() {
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
}

}   // namespace korvanta
