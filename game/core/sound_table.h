#pragma once
#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/scene/component.h"
#include "game/core/engine.h"

namespace engine {
class SoundClip;
}

namespace korvanta {

enum class SndType { SndFX, SndMusic };

// The game's sounds. A sound's name is also its file's.
enum class SndId {
    // clang-format off
    MusicMainMenu, AddCurrency, BallCatch, BallHitPost, BallKick, BallPass, BallPassSwing, CardCommonFound, CardEpicFound, CardLegendaryFound,
    CardReveal, CardSkulliesFound, CardXPBoostFound, CrowdCalm, CrowdCheering, CrowdMiss, DialogueBlip1, DialogueBlip2, EnergyRecharge, FillEnd,
    FillMeter, ForceFieldImpact, Goal, MatchWin, MiniPrizeDing, MiniPrizeDong, OpenPrize, OutOfBounds, PlayerToSacrificeDrop, PunchHit1, PunchHit2,
    PunchHit3, PunchHit4, Purchase, ResultScreen, Rainloop, ShoutFrontKick, ShoutPunch, ShoutTurnKick, ShoutTwoLegsKick, Tackle, TargetHit,
    TargetRaise, Thunder, TutorialSignFall, UiBeep, UiClick, UiClose, UpgradePlayer, UpgradePlayerRemove, WhistleLong, WhistleMedium, WhistleShort,
    NodeLine, NodeOpen, MissionComplete
    // clang-format on
};

struct SoundProp {
    static constexpr int DefPriority = 128, DefVolume = 100;

    int id = 0;
    std::string name;
    SndType type = SndType::SndFX;
    int priority = DefPriority;   // the larger may take a channel from the smaller
    std::shared_ptr<SoundClip> audioClip;
    bool loop = false;
    int volume = DefVolume;   // percent
    float pitch = 1, pan = 0, minDistance = 1, maxDistance = 200;
    float sway = 0;   // of its pitch from one time to the next, as a share of it: what comes often never comes twice alike
};

// A table of sounds on the audio manager's object; loads their clips when it starts.
class SoundList : public Component {
public:
    static void Describe(Fields<SoundList>& f);
    void OnStart() override;

    virtual std::vector<SoundProp>* GetSoundProps() = 0;
    virtual int GetFirstIdNum() const = 0;   // also this list's place among others

    SoundProp* GetSoundPropByName(std::string_view soundName);
    SoundProp* GetSoundPropById(int sndId);
    int GetSoundIdByName(std::string_view soundName);   // -1 when there is none

    std::vector<std::shared_ptr<SoundClip>> soundClips;
    bool loadedFromResources = true;

private:
    std::vector<SoundProp>* soundList = nullptr;
    std::unordered_map<std::string, SoundProp*> soundDic;
};

class SoundListGame final : public SoundList {
public:
    static void Describe(Fields<SoundListGame>& f) { f.Base<SoundList>(); }
    SoundListGame();
    std::vector<SoundProp>* GetSoundProps() override { return &sounds; }
    int GetFirstIdNum() const override { return 0; }

private:
    std::vector<SoundProp> sounds;
};

// The player's sound settings. All silent until loaded.
class SoundConfigParams {
public:
    static void Load();
    static void Save();

    static inline float masterVolume = 0, soundVolume = 0, previousSoundVolume = 0, musicVolume = 0, previousMusicVolume = 0;
    static inline bool musicOn = false, soundOn = false;
};

}   // namespace korvanta
