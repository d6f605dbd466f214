#pragma once
#include <map>
#include <memory>
#include <optional>
#include <random>
#include <string>

#include "bench/games/game_thumb.h"
#include "bench/soccer/thumb.h"
#include "game/core/engine.h"
#include "tests/champion/diary.h"
#include "tests/champion/finger.h"
#include "tests/champion/squad_sense.h"

namespace korvanta {

class KrvActionTask;
class NodeMapView;

// Somebody who visits the game for a while and does what a sensible player does on each screen, with fingers alone. It looks at
// the club's things as a player sees them and changes none of them itself.
class Champion final : public Component {
public:
    static void Describe(Fields<Champion>&) {}
    static constexpr auto frameOrder = FrameOrder::Hud;   // it sees what the frame has come to
    void OnFrame() override;

    static inline Diary* diary = nullptr;
    static inline Visit visit;

private:
    // What keeps the whole in view
    void Watch();
    void CompareWithLastVisit(const std::string& now);
    void NoteCareer();
    void NoteTrophies();
    void AddRow(const std::string& what, int unread);   // how the club stands now; a match may still be in the result screen
    void Stop(bool isKilled);
    void Fail(const std::string& why);

    // What to press next: whether there was something
    bool Answer();
    bool AnswerLesson();
    bool TypeName();
    bool DoAtHome();
    bool EndVisit();
    bool Unlock();   // a pack whose slot waits
    bool PrepareMatch();
    bool ChooseOnMap();
    bool ChooseCup();
    bool TapOnMap(const NodeMapView& view, const char* what);
    bool ReadResult();
    bool LineUp();
    bool Grow();
    bool Train();
    bool Scout();
    bool Claim();
    bool PlayEvent();
    bool Shop();

    bool Tap(const char* screen, const std::string& button);
    bool TapOnce(const char* screen, const std::string& button, int times = 1);   // in this part of the visit
    bool TapCard(const char* screen, const std::string& playerId);                // or pulls him into sight
    static bool HasWonAll() { return diary->won >= diary->lastMatch; }
    bool WantsToPlay() const { return !isThirsty && matches < visit.matches && !(HasWonAll() && diary->cups > 0); }
    void PlayMatch();
    void PlayLesson();

    Finger finger;
    std::unique_ptr<Thumb> thumb;
    GameThumb gameThumb;
    std::mt19937 chance;
    std::map<std::string, int> done;   // how often, before the matches or after them
    std::optional<GrowthPlan> growth;
    double rest = 0;        // until he looks again
    double idleSince = 0;   // when something could last be pressed
    double swiped = 0;
    int deeds = 0, matches = 0, losses = 0;
    bool isThirsty = false, hasPlayed = false, wasResultRead = false;
    std::string account;
    Ref<KrvActionTask> inState;   // of the match: while that changes, something happens
};

}   // namespace korvanta
