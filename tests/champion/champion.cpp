/*
 * Plays the game by itself through the same touches a player would make, and checks on the way
 * that nothing is lost. Each frame OnFrame lets Watch compare the account with the last one, moves
 * the finger on, and, once it is free, asks Answer for the next press or PlayMatch for the next
 * move. Answer goes from popups to lessons to the screen that is shown. The diary outlives the
 * process: Stop writes it, and the next visit compares its last moments with the profile that was
 * loaded. Fail ends the process with an error.
 */
#include "tests/champion/champion.h"

#include <algorithm>
#include <csignal>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/canvas/input_field.h"
#include "engine/canvas/scroll_view.h"
#include "engine/input/input.h"
#include "engine/loop/loop.h"
#include "engine/render/graphics.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/app/tutorials/tutorial_movement.h"
#include "game/career/cup_run.h"
#include "game/career/cups_screen.h"
#include "game/career/map/map_view.h"
#include "game/career/map/node_map_view.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/profile_records.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/hud/shot_meters.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_portrait.h"
#include "game/squad/development/upgrade_slot.h"
#include "game/squad/lineup/team_screen.h"
#include "game/store/booster_pack_slots.h"
#include "game/ui/norl_ui_manager.h"
#include "tests/champion/account.h"

namespace korvanta {

namespace {

constexpr double kPatience = 130;                 // seconds that he waits for something to press: a match may last as long
constexpr double kLongestVisit = 2500;            // and that any visit may take
constexpr float kLowest = 320, kHighest = 1050;   // between them the map can be pressed

// What lies over a screen or only leads on: of each the first that can be pressed.
struct Way {
    const char *screen, *button;
};
// The order is a ranking. Where a screen has several rows, the later ones are pressed only if the
// earlier cannot be: BasicEventItemPopup is closed only when Buy is out of reach, and a card is
// kept before the next one is asked for.
constexpr Way kWays[]{
    {"DialogPopup", "Blocker"},
    {"DialogPopupSimple", "Blocker"},
    {"ErrorRetryPopup", "Ok"},
    {"WaitPopup", "Ok"},
    {"MessagePopup", "Ok"},
    {"PrizeScreen", "Close"},
    {"PlayerRewardPopup", "Close"},
    {"LevelUpPopup", "Close"},
    {"DailyRewards", "Take"},
    {"StartupGiftMessage", "Ok"},
    {"PackOfferRewardsPopup", "Ok"},
    {"RateUsPopup", "Later"},
    {"MatchNewsPopup", "Ok"},
    {"NewEventPopup", "Cancel"},
    {"BasicEventItemPopup", "Buy"},
    {"BasicEventItemPopup", "Close"},
    {"EvolveInfoPopup", "Close"},
    {"HigherSacrificePopup", "Ok"},
    {"NotEnoughCurrency", "Cancel"},
    {"NotEnoughCurrency", "Close"},
    {"FullSlotsPopup", "Ok"},
    {"ConfirmBuyItemPopup", "Ok"},
    {"ShopConfirmPopup", "Buy"},
    {"NeedSubstitutionPopup", "Substitute"},
    {"CupRulesPopup", "Enter"},
    {"BoosterPackScreen", "Keep"},
    {"BoosterPackScreen", "NextCard"},
    {"BoosterPackDetailsScreen", "Open"},
    {"BoosterPackDetailsScreen", "Start"},
    {"BoosterPackDetailsScreen", "Buy"},
    {"BoosterPackDetailsScreen", "Close"},
    {"VictoryScreen", "Continue"},
    {"ResultScreen", "Continue"},
    {"TrainingScreen", "Collect"},
    {"DailyMissionsScreen", "Claim"},
    {"DailyMissionsScreen", "Open"},
    {"EventsScreen", "Claim"},
    {"MiniGameResultScreen", "Map"},
    {"MiniGameResultScreen", "Leave"},
    {"MiniGameResultScreen", "Skip"},
    {"HowToPlayScreen", "GotIt"},
    {"PauseScreen", "PlayOn"},
    {"PauseScreen_Events", "PlayOn"},
    {"PauseScreen_MiniGames", "PlayOn"},
    {"PauseScreen_Tutorial", "PlayOn"},
};

// Portraits without a player are passed over before their id is read. Null if the player has no
// portrait on this screen.
PlayerPortraitElement* FindPortrait(const char* screen, const std::string& playerId) {
    for (auto* portrait : PartsOf<PlayerPortraitElement>(screen))
        if (portrait->PlayerData() && portrait->PlayerId() == playerId) return portrait;
    return nullptr;
}

// Counts only cans that lie in a scrolling list and of which at least one is left; null if there
// is none of this size.
const CannedXpItem* FindCan(int size) {
    for (const auto* can : PartsOf<CannedXpItem>("CharacterScreen"))
        if (can->canIndex == size && can->cansAmount > 0 && can->Owner().GetAbove<ScrollView>()) return can;
    return nullptr;
}

}   // namespace

// --- in view ---

void Champion::OnFrame() {
    // Watch comes first, so that a change is judged before another press can add to it. Nothing
    // new is begun while the finger is still busy with a gesture.
    Watch();
    finger.Frame();
    if (finger.IsBusy()) return;
    if (Clock::RealNow() >= rest) {
        // The next look comes 0.3 to 0.8 s later: a draw of 0.4 gives 0.3 + 0.2 = 0.5 s.
        rest = Clock::RealNow() + 0.3 + 0.5 * std::uniform_real_distribution<double>()(chance);
        const bool isAnswered = Answer();
        // Only a real press counts as progress. Answer also returns true when it merely waits, and
        // that must not put off the end of his patience.
        if (finger.presses > deeds) {
            deeds = finger.presses;
            idleSince = Clock::RealNow();
            if (thumb) thumb->Rest();
        }
        if (isAnswered) return;
    }
    // Reached on the frames between two looks as well, so a match is played frame by frame while
    // popups are looked for less often.
    if (Ask(&MatchManager::GetCurrentState)) PlayMatch();
    if (Clock::RealNow() - idleSince > kPatience) Fail("nothing can be pressed");
}

void Champion::Watch() {
    // Until the profile has been read, each frame seeds the dice and restarts the idle clock, so
    // loading does not use up his patience. The same seed gives the same draws.
    if (account.empty()) {
        chance.seed(visit.seed);
        idleSince = Clock::RealNow();
    }
    const std::string now = TellAccount();
    if (now != account) {
        // The old account is empty only at the first reading, which is the one moment when the
        // profile still shows what the disk held.
        if (account.empty()) CompareWithLastVisit(now);
        // Who pays has what he pays for in the same moment, or a kill could come between.
        if (HasPaidForNothing(account, now)) Fail("something was paid and nothing came of it: " + TellDifference(account, now));
        account = now;
        // NoteCareer assigns isOver and NoteTrophies only adds to it, so they have to run in this
        // order.
        NoteCareer();
        NoteTrophies();
        const bool isOfMatch = Scoreboard::IsReady() && !Scoreboard::Instance()->IsTimeOver();
        diary->moments.push_back({Clock::RealNow(), now, isOfMatch});
        if (diary->moments.size() > 40) diary->moments.pop_front();
    }
    // The career's end goes before a kill that is due: Stop then gets false and the game quits in
    // the ordinary way.
    if ((visit.kill > 0 && deeds >= visit.kill) || diary->isOver) Stop(!diary->isOver);
    if (Clock::RealNow() > kLongestVisit) Fail(Format("a visit of {0} s goes round in circles", Clock::RealNow()));
}

// What was on the disk is one of the moments that the player has seen, and next to nothing has come after it.
void Champion::CompareWithLastVisit(const std::string& now) {
    constexpr double kUnsaved = 1.5;   // seconds
    // Takes the moments out of the diary, so that this visit starts a list of its own. On a first
    // visit there is nothing to compare.
    const auto moments = std::exchange(diary->moments, {});
    if (moments.empty()) return;
    auto moment = moments.rbegin();
    // Goes from the newest moment back to the one that matches. What is checked is the age of each
    // moment the disk lacks. Take moments at 100, 101 and 103 s: coming back as at 101 loses only
    // the newest and passes, while coming back as at 100 has lost one that is 2 s old, more than
    // 1.5, and fails.
    for (; moment->account != now; ++moment) {
        // Moments from a running match may be lost whatever their age. The oldest moment fails too
        // if it does not match, which keeps the loop inside the list.
        const bool isOld = moments.back().time - moment->time > kUnsaved && !moment->isOfMatch;
        if (isOld || moment + 1 == moments.rend())
            return Fail(Format("the game did not come back as it was {0} s before: {1}", moments.back().time - moment->time,
                               TellDifference(moments.back().account, now)));
    }
}

// Acts only when the map has moved on. A row is written when the match just won was the last of
// its tournament or ends the career. With no next match in the table the career is not over here;
// NoteTrophies decides then.
void Champion::NoteCareer() {
    const int won = Profile().lastNodeMapCompleted;
    if (won <= diary->won) return;
    const auto& matches = TournamentsTeamsMasterList::Instance();
    const auto row = matches.GetEntryByIndex(won), next = matches.GetEntryByIndex(won + 1);
    diary->won = won;
    diary->isOver = won >= diary->lastMatch && next;
    // The 1 stands for the match just won: the profile has it already, but ReadResult counts it
    // only when the result screen is left.
    if (!next || next->TournamentId != row->TournamentId || diary->isOver) AddRow(row->TournamentId, 1);
}

// Behind the last match there are the seasons and the harder cups: he wants all of one, and one of the others.
void Champion::NoteTrophies() {
    const auto& won = Profile().wonEvents;
    const auto seasons =
        static_cast<int>(std::ranges::count_if(won, [](const auto& id) { return std::string_view(id).starts_with("season"); }));
    // The exchange stores the new count and hands back the old one, so each rise gives one row and
    // an unchanged count none.
    if (seasons > std::exchange(diary->seasons, seasons)) AddRow(won[won.size() - 1], 0);
    int cups = 0;
    // Level 1 is what the map already gives, so only the levels above it count: level 3 adds 2,
    // levels 0 and 1 add nothing.
    for (const auto& cup : Profile().tournamentsProgress) cups += std::max(cup->highestDifficultyLevel - 1, 0);
    if (cups > std::exchange(diary->cups, cups)) AddRow(StartMatchInfo::tournamentSelected->Id + " as a knockout", 1);
    diary->isOver |= HasWonAll() && seasons > 0 && cups > 0;
}

// The day runs over all visits: 129,600 s in the diary and 43,200 s in this visit make 172,800 /
// 86,400 = day 2.0. unread is added to matches and wins for a match that has not been counted yet.
void Champion::AddRow(const std::string& what, int unread) {
    diary->curve.push_back(
        Format("{0}: day {1:0.0}, visit {2}, matches {3}, won {4}, level {5}, strength {6:0.00}, cards {7}, coins {8}, gems {9}", what,
               (diary->seconds + Clock::RealNow()) / 86'400, visit.number, diary->matches + unread, diary->wins + unread,
               Profile().userLevel, GetTeamStrength(), Squad().players.size(), Profile().softCurrency, Profile().hardCurrency));
}

void Champion::Stop(bool isKilled) {
    // Adds the last account again with the present time, so that the next visit measures ages from
    // the end of this one and not from the last change.
    diary->moments.push_back({Clock::RealNow(), account});
    diary->seconds += Clock::RealNow() + visit.pause;
    ++diary->visits;
    diary->kills += isKilled;
    // Has to be written before the kill: SIGKILL cannot be caught, so nothing after it runs, in
    // the game or here.
    diary->Write(visit.folder / "diary.json");
    if (isKilled) std::raise(SIGKILL);
    Quit();
}

// Leaves the names of the active screens in the log and, if there is a window to read, a picture.
// _Exit runs no destructors, and the diary is not written, so the file stays as the last finished
// visit left it.
void Champion::Fail(const std::string& why) {
    std::string shown;
    for (const auto& [name, gui] : NorlUIManager::IsReady() ? NorlUIManager::Instance()->GetActiveGUIs() : NorlUIManager::GuiList())
        if (gui && gui->Owner().IsActive()) shown += " " + name;
    if (Graphics::IsOpen()) Graphics::ReadScreen().Write(visit.folder / "problem.png");
    Log::Error("After {0} deeds: {1}. There are{2}", deeds, why, shown);
    std::_Exit(1);
}

// False means that nothing was pressed, so calls can be joined with || into a list of wishes, of
// which the first possible one is done.
bool Champion::Tap(const char* screen, const std::string& button) {
    if (!finger.Tap(screen, button)) return false;
    Log::Info("TAP {0}/{1}", screen, button);
    return true;
}

// Counts the presses of each button separately for the time before and after hasPlayed turns true,
// since it is part of the key. A button used up at the start of a visit can thus be pressed again
// later. Failed tries do not count.
bool Champion::TapOnce(const char* screen, const std::string& button, int times) {
    const std::string what = Format("{0}/{1}/{2}", hasPlayed, screen, button);
    if (done[what] >= times || !Tap(screen, button)) return false;
    ++done[what];
    return true;
}

bool Champion::TapCard(const char* screen, const std::string& playerId) {
    const auto* portrait = FindPortrait(screen, playerId);
    if (!portrait) return false;
    Log::Info("TAP {0}/{1}", screen, playerId);
    // A card outside the visible part of its list is first brought into view, which already counts
    // as an answer; the tap follows at a later look.
    return finger.Reveal(portrait->Owner()) || finger.Tap(portrait->button.Get());
}

// --- what to press next ---

bool Champion::Answer() {
    // Popups come before everything else, since they lie over the screens that the rooms below
    // would press.
    for (const auto& [screen, button] : kWays)
        if (Tap(screen, button)) return true;
    if (TapOnce("RechargeOrVideoAdScreen", "Video")) return true;
    for (const char* popup : {"RechargeOrVideoAdScreen", "NeedSubstitutionPopup"})
        if (Tap(popup, "Close")) return isThirsty = true;
    // During a lesson its answer is final, even if it is false: the other buttons are not tried,
    // and OnFrame goes on to the match.
    if (TutorialManager::IsAnyActive()) return AnswerLesson();
    struct Room {
        const char* screen;
        bool (Champion::*act)();
    };
    // The first of these that is shown decides, and those after it are not asked, so the order
    // matters when several are shown at once. A room returns true if it did something or wants to
    // wait, and false if it has nothing to do.
    constexpr Room kRooms[]{{"ResultScreen", &Champion::ReadResult},
                            {"CharacterScreen", &Champion::Grow},
                            {"TeamScreen", &Champion::LineUp},
                            {"TrainingScreen", &Champion::Train},
                            {"ScoutingScreen", &Champion::Scout},
                            {"DailyMissionsScreen", &Champion::Claim},
                            {"EventsScreen", &Champion::PlayEvent},
                            {"ShopScreen", &Champion::Shop},
                            {"MatchInfoScreen", &Champion::PrepareMatch},
                            {"FixtureScreen", &Champion::PrepareMatch},
                            {"MiniGameScreen", &Champion::PrepareMatch},
                            {"CupsScreen", &Champion::ChooseCup},
                            {"NodesMapScreen", &Champion::ChooseOnMap},
                            {"MainMenu", &Champion::DoAtHome}};
    // He leaves when there is nothing more to do, not while things still move into place.
    const bool isCalm = Clock::RealNow() > idleSince + 2;
    // With nothing to do he first waits until 2 s have passed since the last progress, then goes
    // back, and ends the visit only where there is no way back.
    for (const auto& [screen, act] : kRooms)
        if (IsShown(screen)) return (this->*act)() || !isCalm || Tap(screen, "Back") || EndVisit();
    return false;
}

// The lesson lifts what it speaks of above all else.
bool Champion::AnswerLesson() {
    // A lesson that does not run on the screens is played on the pitch, by PlayLesson.
    if (TutorialManager::Instance()->GetState() != TutorialManagerStates::RUNNING_ON_UI) return false;
    if (TypeName()) return true;
    std::vector<const Object*> cards;
    for (const auto* portrait : PartsOf<PlayerPortraitElement>("TutorialBlocker"))
        if (portrait->canBeReplaced && portrait->button->IsReachable()) cards.push_back(&portrait->Owner());
    // Exactly two reachable cards that can be replaced mean a swap: the first is dragged onto the
    // second. With any other number he presses whatever the lesson leaves within reach.
    if (cards.size() == 2) return finger.Drag(Finger::PlaceOf(*cards[0]), Finger::PlaceOf(*cards[1])), true;
    const auto any = [](const Selectable&) { return true; };
    return finger.Tap(Finger::Find("TutorialBlocker", any)) || finger.Tap(Finger::Find("Match1", any));
}

// Types only into a field that already has the focus. The text goes in before Enter, which is sent
// as a press and a release like that of a real key.
bool Champion::TypeName() {
    const auto fields = PartsOf<InputField>("TutorialBlocker");
    if (fields.empty() || !fields.front()->IsFocused()) return false;
    Input::Feed({.kind = Input::Signal::Kind::Text, .text = "Lantern Town"});
    for (const bool down : {true, false})
        Input::Feed({.kind = Input::Signal::Kind::Key, .code = static_cast<int>(Key::Enter), .down = down});
    return true;
}

bool Champion::DoAtHome() {
    if (Tap("MainMenu", "Open") || Unlock()) return true;
    const bool isLate = !WantsToPlay();
    // From here TapOnce counts afresh, and training, events and the growth of cards become
    // possible.
    if (isLate && !hasPlayed) hasPlayed = true;
    if (isLate && TapOnce("MainMenu", "Shop")) return true;   // before the gym takes the coins
    // These rooms are visited before the first match and again when he is done playing. Each call
    // opens one; the next follows when he is back at home.
    if (isLate || matches == 0)
        for (const char* room : {"Daily", "Training", "Scouting"})
            if (TapOnce("ChallengesAndMissionsButtons", room)) return true;
    if ((isLate || matches == 0) && TapOnce("MainMenu", "Team")) return true;
    // Once the event too has been visited this returns false, and Answer goes on to end the visit.
    return isLate ? TapOnce("MainMenu", "Event") : Tap("MainMenu", "Play");
}

bool Champion::EndVisit() {
    if (!IsShown("MainMenu") || WantsToPlay()) return false;
    Stop(false);
    return true;
}

// Only one pack can be unlocking at a time, so nothing is pressed while a slot is active. Slots
// count from 0 and their buttons from 1: index 0 is "Slot1".
bool Champion::Unlock() {
    const auto& packs = Profile().boosterPackSlots;
    for (int i = 0; i < std::ssize(packs) && Profile().slotActive < 0; ++i)
        if (!IsSlotReadyToOpen(Profile(), i) && Tap("MainMenu", Format("Slot{0}", i + 1))) return true;
    return false;
}

bool Champion::ReadResult() {
    const bool isWon = StartMatchInfo::goalsTeam1 > StartMatchInfo::goalsTeam2;
    for (const char* button : {"Next", "Map", "Cups", "Home"})
        if (Tap("ResultScreen", button)) {
            // Counted only when a button really leads away from the result, so a match counts once
            // however often the screen is looked at. A draw is no win: 1:1 adds to the losses in a
            // row.
            const int match = StartMatchInfo::tournamentTeamsEntry ? StartMatchInfo::tournamentTeamsEntry->Index : 0;
            Log::Info("MATCH {0} {1}:{2}", match, StartMatchInfo::goalsTeam1, StartMatchInfo::goalsTeam2);
            ++matches, ++diary->matches;
            diary->wins += isWon;
            losses = isWon ? 0 : losses + 1;
            return true;
        }
    return false;
}

// Serves three screens, since Tap does nothing on those that are not shown. When he is done
// playing, false sends him back.
bool Champion::PrepareMatch() {
    if (!WantsToPlay()) return false;
    return Tap("MatchInfoScreen", "KickOff") || Tap("FixtureScreen", "Play") || Tap("MiniGameScreen", "Play");
}

// --- the map ---

bool Champion::ChooseOnMap() {
    if (MapViewManager::IsBusy() || MapViewManager::Instance()->mapView->State() != MapView::STATES::NONE) return true;   // he watches
    if (!WantsToPlay()) return false;
    const auto open = [](const NodeMapView* view, NodeMapType type, NodeMapStatus status) {
        return view->GetNode() && view->GetNode()->GetNodeMapType() == type && view->GetNode()->GetNodeMapStatus() == status;
    };
    const auto views = FindComponents<NodeMapView>();
    // TapOnMap counts under the name it is given, so after one press done["game"] keeps him from
    // further minigames in this visit.
    for (const auto* view : views)
        if (open(view, NodeMapType::Minigame, NodeMapStatus::Enabled) && done["game"] == 0) return TapOnMap(*view, "game");
    if (HasWonAll()) return Tap("NodesMapScreen", "Cups");
    const auto next = NodesMapManager::Instance()->GetNextNode();
    const bool isOpen = next->GetNodeMapStatus() == NodeMapStatus::Enabled;
    // After two matches in a row without a win he leaves the next one alone and looks for an
    // earlier one below.
    if (isOpen && losses < 2) return Tap("NodesMapScreen", "Play");
    // Too strong, or behind a gate of stars: an earlier match has some to win yet, or at least experience.
    const NodeMapView* chosen = nullptr;
    // Matches with stars left to win come first, and among equals the later one. With two missions
    // a match has 3 stars: match 4 with 2 of them ranks (true, 4), above match 9 with all 3, which
    // ranks (false, 9).
    const auto rank = [](const NodeMapBase& node) { return std::pair(node.GetStars() < 1 + std::ssize(node.GetMissions()), node.Index()); };
    for (const auto* view : views)
        if (open(view, NodeMapType::Match, NodeMapStatus::Completed) && (!chosen || rank(*view->GetNode()) > rank(*chosen->GetNode())))
            chosen = view;
    return chosen ? TapOnMap(*chosen, "again") : Tap("NodesMapScreen", "Play");
}

// Any, now and then at less than its hardest: some are too hard for him, and he is out.
bool Champion::ChooseCup() {
    const auto& screen = *NorlUIManager::Instance()->GetActiveGUIComponent<CupsScreen>(CupsScreen::GUIName);
    if (screen.IsTransitioning()) return true;
    if (!WantsToPlay()) return false;
    if (!IsPlayingATournament(Profile())) {
        // Depends only on the seed and the matches played, so it stays put while the arrows bring
        // him there one cup at a time. Seed 7 after 2 matches with 4 cups gives 9 % 4 = 1. A cup
        // already begun is played on without choosing.
        const int wanted = static_cast<int>((visit.seed + static_cast<unsigned>(matches)) % Profile().tournamentsProgress.size());
        if (screen.CurrentIndex() != wanted) return Tap("CupsScreen", screen.CurrentIndex() < wanted ? "NextCup" : "PreviousCup");
        if (visit.seed % 4 == 0 && TapOnce("CupsScreen", "Easier")) return true;
    }
    return Tap("CupsScreen", "Play");
}

bool Champion::TapOnMap(const NodeMapView& view, const char* what) {
    const Vec2 place = Finger::PlaceOf(view.btnNode->Owner());
    if (place.y > kLowest && place.y < kHighest) {
        Log::Info("TAP {0} at {1}", what, view.GetNode()->Index());
        if (!finger.Tap(view.btnNode.Get())) return false;
        ++done[what];
        // Starts the count of losses again, so after this match the next one on the map gets
        // another try.
        losses = 0;
        return true;
    }
    // Drags the map so that the node comes to the middle, at 685, and leaves the tap to a later
    // look. A node at 1200 gives -515, a drag from 942.5 to 427.5. The limit of 600 keeps both
    // ends between 385 and 985.
    const float way = Clamp((kLowest + kHighest) / 2 - place.y, -600.0f, 600.0f);
    const Vec2 middle(700, (kLowest + kHighest) / 2);
    finger.Drag(middle - Vec2(0, way / 2), middle + Vec2(0, way / 2), 30);
    return true;
}

// --- matches ---

void Champion::PlayLesson() {
    // A lit area is where the lesson wants him, so it goes before all else; in defence he runs to
    // the ball. Other lessons need a swipe, at most one every 2 s.
    for (const auto* area : FindComponents<TutorialMovementArea>())
        if (area->light && area->light->IsActive()) return thumb->RunTo(area->Owner().Position());
    if (TutorialManager::Teaches(TutorialType::DEFENSE)) return thumb->RunTo(Ball::Instance()->Position());
    const PlayerLogic* me = TeamManager::Instance()->GetControlledPlayer();
    if (!me || Clock::RealNow() < swiped + 2) return;
    swiped = Clock::RealNow();
    // Across to the other one, or at the goal. The pitch is seen from its far end.
    const bool isPass = TutorialManager::Teaches(TutorialType::PASS);
    // For a player at x = -5 the pass goes from (375, 300) to (75, 300); a shot ends at (425,
    // 700). The thumb rests first, so that it does not steer during the swipe.
    const Vec2 from(375, 300), way = isPass ? Vec2(me->Position().x < 0 ? -300 : 300, 0) : Vec2(50, 400);
    thumb->Rest();
    finger.Drag(from, from + way, 7);
}

void Champion::PlayMatch() {
    if (!thumb) thumb = std::make_unique<Thumb>(Profile().preferredInputType);
    const MatchManager& match = *MatchManager::Instance();
    if (match.IsPaused()) return;
    // A new state of the match counts as progress, so his patience is measured for each state by
    // itself and not for the whole match.
    if (match.GetCurrentState() != inState.Get()) inState = match.GetCurrentState(), idleSince = Clock::RealNow();
    switch (match.GetMatchStateType()) {
        case MatchStateType::KickToTargets:
        case MatchStateType::KickBalls: return gameThumb.Frame();
        case MatchStateType::Playing: return TutorialManager::IsAnyActive() ? PlayLesson() : thumb->Frame();
        case MatchStateType::TimeOver: return thumb->Rest();
        default: break;
    }
    // Shows are tapped away; a penalty or a free kick is a press, best when the marker is near a post.
    thumb->Rest();
    // The sign is dropped, so both posts are alike: -0.7 and 0.7 both lie in the range, 0.2 is too
    // central and 0.95 too far out.
    const float aim = std::abs(Ask(&ShootDirectionMeter::GetMarkerPos));
    if (match.GetMatchStateType() == MatchStateType::Penalty && aim > 0.5f && aim < 0.9f)
        return finger.TapAt({375, 650}, std::uniform_int_distribution(20, 40)(chance));
    // The draw has 61 values, so a tap comes on one frame in 61 on average. It also ends a penalty
    // for which the marker has not been caught near a post.
    if (std::uniform_int_distribution(0, 60)(chance) == 0) finger.TapAt({375, 650}, std::uniform_int_distribution(5, 25)(chance));
}

// --- the squad ---

bool Champion::LineUp() {
    constexpr int kChanges = 12;   // enough for an evening
    const auto* lineUp = NorlUIManager::Instance()->GetActiveGUIComponent<TeamScreen>("TeamScreen")->lineUpManager.Get();
    if (const auto change = FindBetterPlayer(); change && done["changes"] < kChanges) {
        // A card that is not on the bench takes several looks: its tap, then Replace, then in
        // replace mode the tap on the one who leaves. From the bench one drag does it all. The
        // count goes up with each try and bounds them even if a change does not come about.
        if (lineUp->IsOnReplaceMode()) return ++done["changes"], TapCard("TeamScreen", change->second);
        const auto *in = FindPortrait("TeamScreen", change->first), *out = FindPortrait("TeamScreen", change->second);
        if (in && out && !in->IsReserve()) {   // from the bench
            ++done["changes"];
            return finger.Drag(Finger::PlaceOf(in->Owner()), Finger::PlaceOf(out->Owner())), true;
        }
        return Tap("TeamScreen", "Replace") || TapCard("TeamScreen", change->first);
    }
    // The plan stays in growth, which Grow works off once the tapped card has opened its screen.
    growth = hasPlayed && done["grown"] < 5 ? FindGrowth() : std::nullopt;
    return growth && TapCard("TeamScreen", growth->target);
}

// Takes one step of the plan a call: first the cans, then the helpers, each from the back of its
// list, and at last Grow. Without a plan he leaves the screen.
bool Champion::Grow() {
    if (!growth) return false;
    if (Tap("CharacterScreen", "Upgrade")) return true;
    if (!growth->cans.empty()) {
        const auto* can = FindCan(growth->cans.back());
        // Returns whether the can was found: true while it is being brought into view, false if it
        // is gone, and then he goes back.
        if (!can || finger.Reveal(can->Owner())) return can;
        growth->cans.pop_back();
        return finger.Tap(can->button.Get());
    }
    if (growth->helpers.empty()) {
        // The plan is dropped before the last press, so the next call finds none. LineUp makes a
        // new one until five are done.
        growth.reset();
        ++done["grown"];
        return Tap("CharacterScreen", "Grow");
    }
    const auto* helper = FindPortrait("CharacterScreen", growth->helpers.back());
    if (!helper || finger.Reveal(helper->Owner())) return helper;
    growth->helpers.pop_back();
    return finger.Tap(helper->button.Get());
}

bool Champion::Train() {
    const std::string student = FindStudent();
    // The popup is handled before the checks below, or it would stay open when there is no
    // student; it is closed if nobody can be picked.
    if (IsShown("PlayerSelectorPopup")) return TapCard("PlayerSelectorPopup", student) || Tap("PlayerSelectorPopup", "Close");
    if (!hasPlayed || student.empty()) return false;   // who trains cannot play
    return TapOnce("TrainingScreen", "Start", 3) || TapOnce("TrainingScreen", "Choose", 3);
}

bool Champion::Scout() { return TapOnce("ScoutingScreen", "Free"); }

// kWays presses Claim and Open before any room gets its turn, so there is only the way back left.
bool Champion::Claim() { return false; }   // what can be claimed has been

bool Champion::PlayEvent() {
    if (Finger::Find("EventsScreen", "Retry"))   // lost: once more, then there are others
        return TapOnce("EventsScreen", "Retry") || Tap("EventsScreen", "Leave");
    // Steps in order of preference, each with its own limit, so that an event cannot hold him for
    // the whole visit.
    return hasPlayed && (TapOnce("EventsScreen", "Next", 2) || TapOnce("EventsScreen", "Free") || TapOnce("EventsScreen", "Play", 5));
}

// What is free, first; then gems and coins become players.
bool Champion::Shop() {
    if (TapOnce("ShopScreen", "TakeAll")) return true;
    struct Ware {
        const char* name;
        int coins, gems;
    };
    constexpr Ware kWares[]{{"Offer6", 9000, 0}, {"packGold", 0, 80}};
    // A ware he cannot pay for is passed over: with 9500 coins and 60 gems he looks at Offer6 but
    // not at packGold, which takes 80 gems. Each is pressed up to three times, after it has been
    // brought into view.
    for (const auto& ware : kWares) {
        if (Profile().softCurrency < ware.coins || Profile().hardCurrency < ware.gems) continue;
        const Object* pack = FindObject(ware.name);   // in its list
        if (pack && (finger.Reveal(*pack) || TapOnce("ShopScreen", ware.name, 3))) return true;
    }
    return false;
}

}   // namespace korvanta
