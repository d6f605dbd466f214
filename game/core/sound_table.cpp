/*
 * Builds the game's table of sounds, ties its entries to their clips, and loads and saves the
 * player's sound settings. The constructor of SoundListGame fills the table; OnStart later takes a
 * pointer to it, loads the clips and indexes the entries by name. An id is also a position in the
 * table, and the index points into it, so entries must not be moved, added or removed once OnStart
 * has run.
 */
#include "game/core/sound_table.h"

#include <algorithm>

#include "engine/base/enums.h"
#include "engine/base/log.h"
#include "engine/scene/value_types.h"
#include "engine/sound/sound.h"
#include "game/data/storage/local_storage.h"

namespace korvanta {

void SoundList::Describe(Fields<SoundList>& f) {
    f("soundClips", &SoundList::soundClips);
    f("loadedFromResources", &SoundList::loadedFromResources);
}

// Until this has run, lookups by name or id find nothing, as both the index and the table pointer
// are empty.
void SoundList::OnStart() {
    soundList = GetSoundProps();
    if (!soundList) {
        Log::Error("SoundManager. You should define a SoundProp vector at SoundList... class.");
        return;
    }
    if (loadedFromResources) {
        // Clips listed beforehand are dropped here. With the flag off they stay, and are matched
        // by name below.
        soundClips.clear();
        for (const SoundProp& sound : *soundList)
            soundClips.push_back(
                Resources::Load<SoundClip>(Format(sound.type == SndType::SndMusic ? "Audio/Music/{0}" : "Audio/Sound/{0}", sound.name)));
    }
    // If two entries share a name, the later one wins.
    for (SoundProp& sound : *soundList) soundDic[sound.name] = &sound;
    for (const auto& clip : soundClips) {
        if (!clip) continue;
        // Matched by the clip's own name and not by position, so the order of the clips does not
        // matter. An entry without a match keeps a null clip.
        if (SoundProp* sound = GetSoundPropByName(clip->Name())) sound->audioClip = clip;
        else Log::Warning("Cannot find the sound {0} on the array list of sounds.", clip->Name());
    }
}

SoundProp* SoundList::GetSoundPropByName(std::string_view soundName) {
    const auto found = soundDic.find(std::string(soundName));
    return found == soundDic.end() ? nullptr : found->second;
}

SoundProp* SoundList::GetSoundPropById(int sndId) {
    return soundList && sndId >= 0 && sndId < static_cast<int>(soundList->size()) ? &(*soundList)[sndId] : nullptr;
}

int SoundList::GetSoundIdByName(std::string_view soundName) {
    const SoundProp* sound = GetSoundPropByName(soundName);
    return sound ? sound->id : -1;
}

SoundListGame::SoundListGame() {
    const auto nameOf = [](SndId id) -> std::string {
        switch (id) {
            case SndId::WhistleLong: return "whistle-long";
            case SndId::WhistleMedium: return "whistle-medium";
            case SndId::WhistleShort: return "whistle-short";
            case SndId::NodeLine:
            case SndId::NodeOpen:
            case SndId::MissionComplete: return std::string(EnumName(id));
            default: {
                std::string name(EnumName(id));
                // Turns a capital into its small letter, so BallKick becomes "ballKick".
                name[0] = static_cast<char>(name[0] + 32);
                return name;
            }
        }
    };
    const auto add = [this](std::string name) {
        sounds.push_back({.id = static_cast<int>(sounds.size()), .name = std::move(name), .priority = 1});
    };
    // Stops at the first value without a name, so the enum must run from 0 without gaps.
    for (int id = 0; !EnumName(static_cast<SndId>(id)).empty(); ++id) add(nameOf(static_cast<SndId>(id)));
    // What only data asks for has no number in code.
    for (const std::string& path : Resources::PathsIn(typeid(SoundClip), "Audio/Sound")) {
        // Without a slash, rfind gives npos, and adding 1 wraps it to 0: the whole path is the
        // name.
        const std::string name = path.substr(path.rfind('/') + 1);
        // Extra sounds go behind the enum's, so that every SndId still equals its index, which the
        // lookups below rely on.
        if (std::ranges::find(sounds, name, &SoundProp::name) == sounds.end()) add(name);
    }
    const auto at = [this](SndId id) -> SoundProp& { return sounds[static_cast<std::size_t>(id)]; };
    at(SndId::MusicMainMenu).type = SndType::SndMusic;
    for (const SndId looping : {SndId::MusicMainMenu, SndId::CrowdCheering, SndId::Rainloop}) at(looping).loop = true;
    at(SndId::CrowdCalm).volume = 50;
    at(SndId::CrowdCheering).volume = 10;
    at(SndId::DialogueBlip1).volume = at(SndId::DialogueBlip2).volume = 25;
    // Only what has no note of its own: the others must fit the tune.
    for (const SndId often :
         {SndId::BallCatch, SndId::BallKick, SndId::BallPass, SndId::BallPassSwing, SndId::DialogueBlip1, SndId::DialogueBlip2,
          SndId::PunchHit1, SndId::PunchHit2, SndId::PunchHit3, SndId::PunchHit4, SndId::ShoutFrontKick, SndId::ShoutPunch,
          SndId::ShoutTurnKick, SndId::ShoutTwoLegsKick, SndId::Tackle, SndId::Thunder})
        at(often).sway = 0.08f;
}

void SoundConfigParams::Load() {
    const auto& store = LocalStorage::Instance();
    masterVolume = store.GetFloat("MasterVolume", 1);
    soundVolume = store.GetFloat("FxVolume", 1);
    previousSoundVolume = store.GetFloat("PrevFxVolume", 1);
    musicVolume = store.GetFloat("MusicVolume", 1);
    previousMusicVolume = store.GetFloat("PrevMusicVolume", 1);
    musicOn = store.GetInt("MusicOn", 1) == 1;
    soundOn = store.GetInt("SoundOn", 1) == 1;
}

// Call Load first: before it the fields are zero and false, and saving those would store silence.
void SoundConfigParams::Save() {
    auto& store = LocalStorage::Instance();
    store.SetFloat("MasterVolume", masterVolume);
    store.SetFloat("FxVolume", soundVolume);
    store.SetFloat("PrevFxVolume", previousSoundVolume);
    store.SetFloat("MusicVolume", musicVolume);
    store.SetFloat("PrevMusicVolume", previousMusicVolume);
    // A bool is stored as 1 or 0, which is what Load compares with 1.
    store.SetInt("MusicOn", musicOn);
    store.SetInt("SoundOn", soundOn);
}

}   // namespace korvanta
