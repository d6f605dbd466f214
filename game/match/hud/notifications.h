#pragma once
#include <string_view>

#include "engine/base/maths.h"
#include "engine/canvas/image.h"
#include "game/core/events/match_events.h"
#include "game/core/singleton.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

// A band across the screen: it comes from the left, and goes when its time is over.
class HudBand final : public Component {
public:
    static void Describe(Fields<HudBand>& f);
    static constexpr auto frameOrder = FrameOrder::Hud;
    void OnFrame() override;

    void Show(float seconds);   // once more, when it is there already
    void Hide();
    bool IsShown() const { return secondsLeft > 0; }

    Ref<NorlUITransitionPro> slide;
    bool unscaledTime = false;   // goes on while the match stands still

private:
    float secondsLeft = 0;
};

// What has happened, or what to do now, for so many seconds. A second line in a colour speaks of a card.
class MatchUINotification final : public SceneSingleton<MatchUINotification> {
public:
    static void Describe(Fields<MatchUINotification>& f);

    void Activate(std::string_view lbl1, Color lbl1Color, float at) { Activate(lbl1, lbl1Color, "", lbl1Color, at); }
    void Activate(std::string_view lbl1, Color lbl1Color, std::string_view lbl2, Color lbl2Color, float at);
    void Hide() { band->Hide(); }

    Ref<HudBand> band;
    Ref<NorlUIMeshText> lblNotif1, lblNotif2;
    Ref<Image> card;
    Ref<Object> whistle;
};

// The big banner of a goal, or of whoever has won the cup.
class GoalUIEffect final : public SceneSingleton<GoalUIEffect> {
public:
    static void Describe(Fields<GoalUIEffect>& f);

    void ActivateGoalNotification(float at);
    void ActivateConcededNotification(float at);
    void ActivateChampionNotification(float at);
    void ActivateCustomNotification(std::string_view msg, float at);
    void Hide() { band->Hide(), conceded->Hide(); }

    Ref<HudBand> band, conceded;   // the latter is no party
    Ref<NorlUIMeshText> lblGoal;
};

// The new score in large digits, for 3 s of real time.
class ScoreUIEffect final : public SceneSingleton<ScoreUIEffect> {
public:
    static constexpr float DURATION = 3;
    static void Describe(Fields<ScoreUIEffect>& f);

    void Show();
    void Hide() { band->Hide(); }

    Ref<HudBand> band;
    Ref<NorlUIMeshText> scoreText;
};

// Turns an arrow towards a place on the pitch, at the edge of the screen; hides it while the place is in sight.
void PointFromEdge(Image& arrow, Vec3 place);

// Points from the edge of the screen to the player whom the human steers, when he is out of sight.
class PlayerReferenceUI final : public SceneSingleton<PlayerReferenceUI> {
public:
    static constexpr float MarginX = 32, MarginY = 32;   // pixels
    static void Describe(Fields<PlayerReferenceUI>& f);
    static constexpr auto frameOrder = FrameOrder::Hud;
    void OnStart() override;
    void OnFrame() override;

    void Show();
    void Hide();

    Ref<Image> icon;

private:
    void OnControlledPlayerChanged(const EvnControlledPlayerChanged& event) { playerRef = event.player; }

    Ref<PlayerLogic> playerRef;
};

}   // namespace korvanta
