#pragma once
#include <string>

#include "engine/canvas/image.h"
#include "engine/canvas/label.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/toggle.h"
#include "game/core/engine.h"

namespace korvanta {

// A flag over the album's pages. The chosen one drops to its full size.
class AlbumCategoryToggle final : public Component {
public:
    static void Describe(Fields<AlbumCategoryToggle>& f);
    void OnFrame() override;

    void Init(const std::string& newCategoryId, bool isOn);

    Callback<const std::string&> OnCategorySelected;
    Ref<Toggle> toggle;
    Ref<Image> flagImage;
    Ref<Label> sign;   // on categories without a picture of their own
    Ref<LayoutElement> room;

private:
    void OnToggled(bool isOn);
    std::string categoryId;
    float grown = 0;   // 0 to 1
};

}   // namespace korvanta
