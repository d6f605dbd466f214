/*
 * Shows every ball number as an item and puts the touched one into play. InitCommon fills the
 * container from a pool; a touch goes from the item to SelectBall, which stores and saves the
 * choice, and Refresh reads it back and moves the mark, the name and the filmed ball. Leaving
 * hides the stage and returns the items to the pool.
 */
#include "game/squad/balls/select_ball_screen.h"

#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/cheats.h"
#include "game/core/pool.h"
#include "game/data/login/user_data_manager.h"
#include "game/identity/icon_factory.h"
#include "game/squad/ball_manager.h"
#include "game/squad/balls/ball_ui_camera.h"

namespace korvanta {

// --- one ball ---

void ItemBall::Describe(Fields<ItemBall>& f) {
    f("Icon", &ItemBall::Icon).Required();
    f("button", &ItemBall::button).Required();
    f("selected", &ItemBall::selected).Required();
    f("locked", &ItemBall::locked).Required();
    f("grayedMaterial", &ItemBall::grayedMaterial).Required();
}

void ItemBall::SetId(int newId, bool isAvailable) {
    id = newId;
    Owner().SetName(BallManager::GetBallIconName(id));   // by which scripts know it
    Icon->SetSprite(IconFactory::Instance()->GetIcon(BallManager::GetBallIconName(id)));
    Refresh(isAvailable);
    button->SetListener({this, &ItemBall::OnClick});
}

void ItemBall::Refresh(bool isAvailable) {
    // Sets all three in either case, since a pooled item may still carry the look of its last use.
    Icon->SetMaterial(isAvailable ? nullptr : grayedMaterial);
    locked->SetActive(!isAvailable);
    button->SetInteractable(isAvailable);
}

void ItemBall::OnClick() {
    PlaySound(SndId::UiClick);
    // The screen must be set before a touch can come; InitCommon does so right after SetId.
    selectBallScreen->SelectBall(id);
}

// --- all of them ---

void SelectBallScreen::Describe(Fields<SelectBallScreen>& f) {
    using S = SelectBallScreen;
    f("ballNameText", &S::ballNameText).Required(), f("ballCountText", &S::ballCountText).Required();
    f("Container", &S::Container).Required(), f("hint", &S::hint).Required();
    f("view", &S::view).Required();
}

void SelectBallScreen::InitCommon() {
    const BallManager& balls = *BallManager::Instance();
    Pool& pool = *PoolManager::Instance()->GetPool("ItemBall");
    view->SetTexture(BallUICamera::Instance()->GetUIRenderTexture());
    int owned = 0;
    // Takes all numbers in turn, owned or not, because ItemOf expects ball 7 at index 6.
    for (int ball = 1; ball <= balls.GetMaxBallsCount(); ++ball) {
        auto& item = *pool.Retrieve()->Owner().Get<ItemBall>();
        item.SetId(ball, balls.HasBall(ball));
        item.SetBallScreenRef(*this);
        // A mark left from an earlier use has to go before Refresh marks the selected ball.
        item.Unselect();
        item.Owner().SetParent(Container.Get());
        // Each item is put last as it comes, so the container shows them in the order of their
        // numbers.
        item.Owner().ToLast();
        pooledObjects.push_back(item);
        owned += balls.HasBall(ball);
    }
    ballCountText->SetTags({owned, balls.GetMaxBallsCount()});
    hint->SetActive(owned < balls.GetMaxBallsCount());
    Refresh();
}

// Before the next screen comes, which may show the ball too.
void SelectBallScreen::OnAboutToBeHidden() { BallUICamera::Instance()->Hide(); }

void SelectBallScreen::OnDisable() {
    // Items that no longer exist are skipped. The list is emptied afterwards, so that the next
    // InitCommon starts again with ball 1 at index 0.
    for (const auto& item : pooledObjects)
        if (item) item->Owner().Get<PooledObject>()->Return();
    pooledObjects.clear();
}

ItemBall* SelectBallScreen::ItemOf(int ball) const {
    // A number outside the list gives null, and Refresh then marks nothing.
    return ball >= 1 && ball <= std::ssize(pooledObjects) ? pooledObjects[ball - 1].Get() : nullptr;
}

void SelectBallScreen::SelectBall(int ball) {
    BallManager::Instance()->SelectBall(ball);
    UserDataManager::Instance().Save();
    Refresh();
}

void SelectBallScreen::Refresh() {
    const int ball = BallManager::Instance()->GetSelectedBallId();
    // The old mark goes first: when the same ball is touched again, the other order would leave it
    // without one.
    if (selectedItem) selectedItem->Unselect();
    selectedItem = ItemOf(ball);
    if (selectedItem) selectedItem->Select();
    ballNameText->SetText(BallManager::GetBallName(ball));
    BallUICamera::Instance()->ShowSelectedBall();
}

void SelectBallScreen::RefreshScreen() {
    if (!Cheats::IsCheatsOn()) return;
    Refresh();
    for (int ball = 1; ball <= std::ssize(pooledObjects); ++ball) ItemOf(ball)->Refresh(BallManager::Instance()->HasBall(ball));
}

}   // namespace korvanta
