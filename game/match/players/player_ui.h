#pragma once
#include <memory>

#include "engine/scene/object.h"
#include "game/core/engine.h"

namespace engine {
class Canvas;
class CanvasGroup;
class Image;
class Label;
class Material;
class MeshRenderer;
class ProgressBar;
class Rect;
class Template;
}   // namespace engine

namespace korvanta {

class NorlUILayout;
class PlayerLogic;
class Team;
struct EvnBallChangeOwner;

// What one sees on and above a player: the ring under his feet, his name, stars and stamina, and whether he has the ball.
// Only the human's side has rings.
class PlayerUI final : public Component {
public:
    static void Describe(Fields<PlayerUI>& f);
    static constexpr auto frameOrder = FrameOrder::Hud;
    void OnStart() override;
    void OnFrame() override;

    void Init(PlayerLogic& ofPlayer, const Team& team, bool keepsGoal);
    void ShowAll();                           // of what play needs; hidden until then
    void ShowControllerMarkerSelected();      // the human steers him
    void ShowControlledMarkerNotSelected();   // he could
    void ShowMarker();
    void HideMarker();
    void ShowStamina();   // until it is hidden
    void ShowStaminaFor(float seconds);
    void HideStamina();
    void ShowInjuryIcon();
    void HideInjuryIcon();
    void HideSelection();   // the marks of who is played, and of who has the ball
    void HideAll();
    void Veil(bool isVeiled);   // all that would be shown, until it may be seen again

    std::shared_ptr<Template> selectorPrefab;
    std::shared_ptr<Material> selectorTeam, selectorControlledPlayer;
    Ref<Rect> playerUIContainer;
    Ref<CanvasGroup> panelGroup;   // on the same
    Ref<Image> ballCursor, injuryIcon;
    Ref<ProgressBar> staminaBar;
    Ref<Label> playerName;
    Ref<Object> plate;         // holds the last two, and keeps their room as long as it is shown
    Ref<NorlUILayout> stars;   // a preset for each quality

private:
    void PlacePanel();
    bool HidesBall(Vec2 head) const;
    void OnBallChangeOwner(const EvnBallChangeOwner& event);

    Ref<PlayerLogic> player;
    Ref<Canvas> canvas;
    Ref<Object> selectorUI;
    bool isGoalKeeper = false, mayShowInjury = true;
    float staminaSeconds = 0, staminaShown = 0;   // hides after so many seconds of real time; 0 stays
};

}   // namespace korvanta
