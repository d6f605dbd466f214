/*
 * Holds the star counts, the coming match with its rival and reward, and the buttons to play, to
 * open the cups and to go back. Show and Hide are static, so a caller needs no instance at hand,
 * while the Update methods work on one that exists.
 */
#pragma once
#include "engine/canvas/button.h"
#include "engine/canvas/image.h"
#include "game/career/map/map_model.h"
#include "game/ui/back_key.h"
#include "game/ui/loading_screens.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

class NorlUITransitionPro;

// Over the career map: the stars, and the match that comes next.
class NodesMapScreen final : public ScreenAfterLoading, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "NodesMapScreen";
    static constexpr float TIME_TO_SHOW_NOTIFICATIONS = 1.5f;   // seconds
    static void Describe(Fields<NodesMapScreen>& f);
    void OnFrame() override;
    bool OnBackKey() override;

    static void Show();
    static void Hide();
    void UpdateStars(int amount);
    void UpdateView();
    void OnPlay();
    void OnCups();
    void OnBack();

    Ref<Object> panelContainer;
    Ref<NorlUIMeshText> txtStars, txtStarsWhite;
    Ref<NorlUITransitionPro> transitionStarIcon, transitionStarText;
    Ref<Button> btnPlay, btnBack, btnCups;
    // The next match
    Ref<NorlUIMeshText> numberText, rivalText, rewardText;
    Ref<RawImage> rivalCrest;

protected:
    void InitCommon() override;
    // A refresh runs the whole of InitCommon again, so what it sets up must bear being set up more
    // than once.
    void OnNorlUIRefresh() override { InitCommon(); }

private:
    void UpdateHUDStarsHandler(int stars);
    void ShowNextMatch();

    NodeMapBase::Node nextNode;
    bool showNotifications = false;
    float currentTime = 0;
};

}   // namespace korvanta
