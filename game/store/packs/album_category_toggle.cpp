/*
 * Shows one album category as a flag that grows while it is chosen. Init sets the picture, the
 * sign and the state; a tap that switches the toggle on hands the category's id to
 * OnCategorySelected. OnFrame follows the toggle's state and resizes the layout element until the
 * width has settled.
 */
#include "game/store/packs/album_category_toggle.h"

#include "engine/base/clock.h"
#include "engine/motion/tween.h"
#include "engine/scene/value_types.h"
#include "game/core/string_util.h"
#include "game/identity/icon_factory.h"
#include "game/store/shop_master_lists.h"

namespace korvanta {

constexpr float kSmall = 68, kWide = 112, kGrowing = 0.233f, kHeight = 1.2f;   // the last: of the width

void AlbumCategoryToggle::Describe(Fields<AlbumCategoryToggle>& f) {
    using A = AlbumCategoryToggle;
    f("toggle", &A::toggle).Required(), f("flagImage", &A::flagImage).Required();
    f("sign", &A::sign).Required(), f("room", &A::room).Required();
}

void AlbumCategoryToggle::Init(const std::string& newCategoryId, bool isOn) {
    categoryId = newCategoryId;
    Owner().SetName(categoryId);
    const auto row = AlbumCategoriesMasterList::Instance().GetEntryById(categoryId);
    const std::string layout = row ? row->iconLayout : "Flag";
    const bool isFlag = SameId(layout, "Flag"), isWorld = SameId(layout, "World");
    flagImage->SetSprite(IconFactory::Instance()->GetIcon(isFlag ? categoryId + "_Flag" : "plain_Flag"));
    // The World sign is the last character of the id: "World2" would show "2".
    sign->SetText(isFlag ? "" : isWorld ? categoryId.substr(categoryId.size() - 1) : "'78");
    toggle->SetQuietly(isOn);
    // A toggle out of the pool may still have its old listener, and would then report each tap
    // twice.
    toggle->onValueChanged.Clear();
    toggle->onValueChanged.Add(this, &AlbumCategoryToggle::OnToggled);
}

void AlbumCategoryToggle::OnToggled(bool isOn) {
    if (isOn) OnCategorySelected(categoryId);
}

void AlbumCategoryToggle::OnFrame() {
    const float towards = toggle->IsOn() ? 1.0f : 0.0f, step = Clock::UnscaledDelta() / kGrowing;
    const float width = Lerp(kSmall, kWide, Apply(engine::Ease::OutBack, grown));
    // The width comes from grown before this frame's step, so one more frame must run after grown
    // has arrived.
    if (room->preferredWidth == width && grown == towards) return;
    // Moves by one step at most: a frame of 0.0233 s gives 0.1, so the whole way takes 0.233 s.
    grown = Clamp(towards, grown - step, grown + step);
    room->preferredWidth = room->minWidth = width;
    room->preferredHeight = room->minHeight = width * kHeight;
    room->Changed();
}

}   // namespace korvanta
