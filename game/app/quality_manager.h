#pragma once
#include "game/app/vocabulary.h"
#include "game/core/singleton.h"

namespace korvanta {

// The graphics quality that the player chose.
class QualityManager final : public Singleton<QualityManager> {
public:
    QualitySetting GetQuality() const { return quality; }
    void SetQuality(QualitySetting q);
    bool HasReplays() const { return quality != QualitySetting::QualityLow; }   // whether a match records itself

protected:
    void Initialize() override;

private:
    void Apply() const;
    QualitySetting quality = QualitySetting::QualityHigh;
};

}   // namespace korvanta
