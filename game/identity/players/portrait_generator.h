#pragma once
#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/render/texture.h"
#include "game/core/singleton.h"
#include "game/core/timers.h"

namespace engine {
class Button;
}

namespace korvanta {

class PlayerAppearance;
class TeamData;

enum class PortraitGeneratorMode { FOR_EDITOR = 0, FOR_GAME = 1 };

// Photographs players on the menus' stage. In the game those whom it has no picture of, and the club's shirts; for makers
// the whole catalog, into the content's folder. A portrait is a head: the shirt is a picture of its own, to stand below it.
class PortraitGenerator final : public SceneSingleton<PortraitGenerator> {
public:
    static constexpr float FIRST_PICTURE_TIME = 1.3f, PICTURE_TIME = 0.3f;   // seconds that a player is given to take his pose
    static constexpr int PORTRAIT_WIDTH = 200, PORTRAIT_HEIGHT = 200, SHIRT_WIDTH = 147, SHIRT_HEIGHT = 44;

    static void Describe(Fields<PortraitGenerator>& f);
    void OnLateFrame() override;

    // Null until he has been photographed: then Finished() is true again.
    std::shared_ptr<Sprite> GeneratePortraitForPlayer(const std::string& playerId);
    std::shared_ptr<Sprite> GetPlayerPortraitSprite(const std::string& playerId) const;
    bool Finished() const { return jobDone; }

    void UpdateShirtTexture1(bool isGoalKeeper);   // of the club's shirt that the stage has shown for a frame

    // For makers: everybody without a picture, and every team's shirts; or the catalog's first player anew.
    void StartCreateAll();
    void StartCreateOne();

    static Picture TakeShirt();                                           // of whoever stands on the stage
    static bool Store(const std::string& name, const Picture& picture);   // into the content's folder

    PortraitGeneratorMode generatorMode = PortraitGeneratorMode::FOR_GAME;
    Ref<Button> cmdCreateAll, cmdCreateOne;   // of the makers' scene
    Ref<Object> end;                          // is seen there after the last picture

protected:
    void Initialize() override;

private:
    // A player by his look's id, or the shirt that a team gives him.
    struct Shot {
        std::string name;
        std::shared_ptr<PlayerAppearance> look;
        std::shared_ptr<TeamData> team;
    };
    void AddShirts(const std::shared_ptr<TeamData>& team);
    void Start();
    void ShowNext();
    Picture TakePortrait() const;

    std::unordered_map<std::string, std::shared_ptr<Sprite>> runTimePortraitsDict;
    std::deque<Shot> shots;   // of this run; the first one is on the stage
    CounterTimer pictureTimer;
    bool takingPictures = false, jobDone = false;
};

}   // namespace korvanta
