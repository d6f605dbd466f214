#pragma once
#include <vector>

#include "engine/base/maths.h"
#include "game/core/singleton.h"

namespace korvanta {

// The colours that players choose from for crests and kits.
class ColorPaletteManager final : public SceneSingleton<ColorPaletteManager> {
public:
    const std::vector<Color>& PatternColors() const { return patternColors; }
    const Color& GetColorFromIdx(int colorIdx) const { return patternColors.at(static_cast<std::size_t>(colorIdx)); }
    int GetIndexFromColor(const Color& color) const;   // 0 for one that is not in it
    Color GetColorRandom() const;                      // black from an empty palette

protected:
    void Initialize() override;

private:
    std::vector<Color> patternColors;
};

}   // namespace korvanta
