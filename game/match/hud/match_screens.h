#pragma once
#include <memory>
#include <vector>

#include "engine/canvas/image.h"
#include "game/career/vocabulary.h"
#include "game/ui/loading_screens.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

// While a match loads: a tip, and the ground where it will be played.
class MatchLoadingScreen final : public GenericLoadingScreen {
public:
    static constexpr const char* GUIName = "MatchLoadingScreen";
    static void Describe(Fields<MatchLoadingScreen>& f);

    void SetLevelImage(LocationType location);

    std::vector<std::shared_ptr<Sprite>> levelSpritesBackgrounds;   // by location
    Ref<Object> backgroundsParent;                                  // a row of images that passes by

protected:
    void InitCommon() override;
};

// Over the presentation of both line-ups: who plays, for what, and where.
class IntroSequenceScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "IntroSequenceScreen";
    static void Describe(Fields<IntroSequenceScreen>& f);

    Ref<Image> cupImage;
    Ref<NorlUIMeshText> teamAName, teamBName, cupName, locationName;
    Ref<RawImage> teamAEmblem, teamBEmblem;

protected:
    void InitCommon() override;
};

// The result, as soon as the match is over.
class VictoryScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "VictoryScreen";
    static void Describe(Fields<VictoryScreen>& f);

    Ref<NorlUIMeshText> winTitleText, notWinTitleText, teamANameText, teamBNameText, resultText;
    Ref<RawImage> teamAEmblem, teamBEmblem;
    Ref<NorlUILayout> layout;   // "WIN" or "NOT_WIN"

protected:
    void InitCommon() override;

private:
    void OnContinue();
    int fanfare = -1;   // the channel it plays on
};

}   // namespace korvanta
