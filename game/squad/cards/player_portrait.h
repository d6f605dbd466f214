#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/event.h"
#include "engine/canvas/button.h"
#include "engine/canvas/image.h"
#include "game/squad/vocabulary.h"
#include "game/ui/countdown_pace.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

class PlayerDataProps;
class PlayerLevelUI;
class ScaleEffect;
class ShiverEffect;
class TeamData;
class TranslateEffect;

enum class PortraitType { LINE_UP = 0, RESERVE = 1, INFO = 2, NPC = 3 };

// What a player does best, 0 to 100: the number in the corner of his card.
int GetRating(const std::shared_ptr<PlayerDataProps>& card);

// A quality's colour for marks and bars on paper: as dark as the edge of its cards.
Color GetColorOnPaper(PlayerQuality quality);

// Which card a portrait shows, and how.
struct PortraitContent {
    std::shared_ptr<PlayerDataProps> card;
    PortraitType type = PortraitType::INFO;
    std::string teamId = {};   // whose shirt he wears; empty: the club's
    Color shirtColor = {};     // of a plain one
    bool isCaptain = false, marksNew = false, takesClicks = true;
    float scale = 1;
};

// In the kit that his team wears in this match.
PortraitContent RivalPortrait(const TeamData& team, const std::shared_ptr<PlayerDataProps>& card);

// A player as a small card: face, name, quality, and what keeps him from playing. The places on the card that a template
// leaves out stay unseen.
class PlayerPortraitElement final : public Component {
public:
    using ClickHandler = Callback<PlayerPortraitElement&>;

    static void Describe(Fields<PlayerPortraitElement>& f);
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

    void Init(const PortraitContent& content);
    void RefreshPlayerCondition();
    void SetCaptain(bool captain);
    void SetSelected(bool selected);
    void SetOut(bool out);   // greyed out of a selection

    // On the line-up. One that cannot be replaced neither shivers nor grows.
    void ScaleUp();
    void ScaleDown();
    void MoveTo(Vec3 position);
    void PutAt(Vec3 position);
    void ToggleShiver(bool on);
    void Lift(bool on);   // off the table, while a finger holds it

    const std::string& PlayerId() const;
    const std::shared_ptr<PlayerDataProps>& PlayerData() const { return playerData; }
    bool IsReserve() const { return portraitType == PortraitType::RESERVE; }
    bool IsCaptain() const { return isCaptain; }

    Ref<Button> button;
    Ref<Image> ground, type, condition, stamina, portraitTeamImage;
    Ref<RawImage> portraitImage;
    Ref<Label> ratingText, nameText, levelText;
    Ref<NorlUIMeshText> timeleftText;
    Ref<PlayerLevelUI> levelUI;   // after a match, what he has gained
    Ref<Object> captainMark, selectedImage, checkImage, tagNew;
    std::string size = "S";   // of the card's ground: L, M or S

    std::int32_t positionPointIndex = -1, teamIndex = -1;   // where he stands on the line-up; -1 on none
    PortraitType portraitType = PortraitType::INFO;
    bool canBeReplaced = true;
    ClickHandler OnReserveClick, OnLineUpClick;

private:
    void OnClick();
    void ShowFace(const PortraitContent& content);
    void RefreshLevelUI();
    void ShowCondition(const char* sprite, float secondsLeft);

    std::shared_ptr<PlayerDataProps> playerData;
    Ref<ShiverEffect> shiverEffect;
    Ref<ScaleEffect> scaleEffect;
    Ref<TranslateEffect> translateEffect;
    CountdownPace pace;
    bool isCaptain = false, isOutFromSelection = false, takesClicks = true;
    float scale = 1;
};

// Within his quality, as cards write it
std::string WrittenLevel(const PlayerDataProps& card);

// What is seen of a team's shirt below a face; the club's own without an id.
std::shared_ptr<Sprite> PortraitShirt(const std::string& teamId, bool keepsGoal);

}   // namespace korvanta
