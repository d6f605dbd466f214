/*
 * Wanders through the whole game with random input and ends it with an error once it is stuck.
 * Each frame moves several timers on; about once a second Look compares what can be read with the
 * last sight, and now and then the servers change their behaviour. When the hand is done and the
 * rest is over, one deed follows: a step towards the main menu, play in a match, or pressing about
 * in the menus. The way home is sought after a while or out of boredom, and roaming then goes on,
 * unless GoHome made it final.
 */
#include "game/tools/scripts/roamer.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <vector>

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/canvas/label.h"
#include "engine/canvas/selectable.h"
#include "engine/graph/graph_owner.h"
#include "engine/input/bindings.h"
#include "engine/loop/loop.h"
#include "engine/render/graphics.h"
#include "engine/scene/scenes.h"
#include "engine/scene/world.h"
#include "game/app/main_menu_screen.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/scoreboard.h"
#include "game/squad/cards/player_data_props.h"
#include "game/tools/scripts/server_weather.h"
#include "game/ui/flow/norl_ui_transition_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

namespace {

constexpr float kBored = 45, kPatience = 240;   // seconds without news until the way home is sought, and until there is none

bool IsPlaying() { return Ask(&MatchManager::GetCurrentState) && !Ask(&MatchManager::IsPaused); }

// A lesson lets nobody go home.
bool IsTaught() { return TutorialManager::IsAnyActive() || (MatchManager::IsReady() && StartMatchInfo::IsTutorialRunning()); }

// All that a player can read, but for numbers: clocks run everywhere.
std::string Readable() {
    std::string all;
    for (const Label* label : FindComponents<Label>())
        if (label->IsRunning() && !label->Owner().IsVeiled()) all += label->GetText() + "\n";
    // The letter is taken as unsigned char because isdigit must not get a negative value, which a
    // byte of an accented letter can be. "Time 12:05" becomes "Time :".
    std::erase_if(all, [](unsigned char letter) { return std::isdigit(letter) != 0; });
    return all;
}

std::string ShownGuis() {
    std::string names;
    const auto* screens = NorlUIManager::IfAny();
    if (!screens) return names;
    // Each name gets a space in front, and Look splits at spaces, so a screen's name must not
    // contain one.
    for (const auto& [name, gui] : screens->GetActiveGUIs())
        if (gui && gui->Active()) names += " " + name;
    return names;
}

std::string WhereWeAre() {
    std::string where = Scenes::Active().Name();
    if (const auto* flow = Ask(&NorlUIManager::TransitionManager)) where += ", " + flow->CurrentState();
    if (Ask(&MatchManager::GetCurrentState)) where += ", " + MatchManager::Instance()->Owner().Get<StateMachineOwner>()->CurrentState();
    if (TutorialManager::IsAnyActive()) where += Format(", lesson {0}", EnumName(TutorialManager::Instance()->GetTutorialType()));
    return where + ":" + ShownGuis();
}

std::optional<Vec2> MiddleOf(const Object& object) {
    const Canvas* canvas = Canvas::Above(object);
    const Rect* rect = object.Get<Rect>();
    if (!canvas || !rect || !rect->IsReady()) return std::nullopt;
    return canvas->LocalToScreen(rect->Local().Center(), *rect);
}

// Where a finger touches it; none while something lies over it
std::optional<Vec2> PlaceOf(Object& object) {
    const auto* selectable = object.Get<Selectable>();
    // Only a Selectable that is switched off rules a place out; an object without one may still
    // take taps by a handler of its own.
    const auto middle = selectable && !selectable->IsInteractable() ? std::nullopt : MiddleOf(object);
    const auto hits = middle ? Pointers::HitsAt(*middle) : std::vector<Graphic*>();
    // The first hit decides: if it does not belong to the object's own branch, something else
    // would get the tap.
    return !hits.empty() && hits.front()->Owner().IsBelow(object) ? middle : std::nullopt;
}

template <class Handler> std::vector<Object*> AllWho() {
    std::vector<Object*> all;
    ForEachComponent(false, [&all](Component& one) {
        // The cast asks whether the component also implements the handler, whatever its own class
        // is. An object with two such components is listed twice.
        if (one.IsRunning() && dynamic_cast<Handler*>(&one)) all.push_back(&one.Owner());
        return true;
    });
    return all;
}

// The same button of the same row, whichever copy of the screen it stands on
std::string AddressOf(const Object& object) {
    std::string address;
    // Goes from the object up to its root, so the nearest names come first: a button at index 1
    // under a root called Row gives "Button1/Row0/". The length is checked before each step, so
    // ancestors further up are left out once 100 characters are reached.
    for (const Object* one = &object; one && address.size() < 100; one = one->Parent())
        address += Format("{0}{1}/", one->Name(), one->Parent() ? one->SiblingIndex() : 0);
    return address;
}

}   // namespace

// --- what is seen ---

bool Roamer::IsHome() const {
    const auto* screens = NorlUIManager::IfAny();
    const auto* menu = screens ? screens->GetActiveGUIComponent<MainMenuScreen>("MainMenu") : nullptr;
    // The play button must be open to a finger, so a menu with a dialog over it is not home yet.
    return menu && menu->playButton && !IsTaught() && PlaceOf(menu->playButton->Owner());
}

void Roamer::Look() {
    const std::string now = WhereWeAre();
    for (const std::string& name : Split(ShownGuis(), " ", false))
        if (reached.insert(name).second) Log::Info("reached {0}", name);
    std::string newSight = now + Readable();
    // Readable has dropped all digits, so the match's minute is added again: a match whose clock
    // runs counts as news even if no other text changes.
    if (IsPlaying()) newSight += Format("{0}", Ask(&Scoreboard::MatchMinutes));
    if (newSight != sight) since = 0;
    sight = std::move(newSight);
    // There are two ways to be stuck: home was sought for 240 seconds, or nothing new was seen for
    // 240 seconds, whether it was sought or not. Time in a lesson adds nothing to seeks, so there
    // only the second can end it.
    if ((!seeksHome || seeks < kPatience) && since < kPatience) return;
    Log::Error("Nothing leads out of {0}", now);
    Quit();
}

// What lasts, and does not change with time alone
bool Roamer::TellClub(std::string_view when) {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    const auto squad = UserDataManager::Instance().UserDataTeamPlayers();
    // Both parts must be loaded; until then OnFrame asks again each frame, and the line for
    // "found" is logged once.
    if (!profile || !squad) return false;
    std::string packs, cards;
    for (const auto type : profile->boosterPackSlots) packs += std::string(EnumName(type)) + " ";
    for (const auto& card : squad->players) cards += Format("{0}:{1} ", card->playerId, card->absXP);
    for (const auto& id : squad->teamPlayerIds) cards += id + " ";
    Log::Info("club {0}: {1}, level {2} with {3}, {4} coins, {5} gems, match {6}, {7} missions, balls {8}, packs {9}, cards {10}", when,
              std::string(profile->teamName), profile->userLevel, profile->absUserXP, profile->softCurrency, profile->hardCurrency,
              profile->lastNodeMapCompleted, profile->matchMissionsCompleted.size(), profile->balls.bits, packs, cards);
    return true;
}

// --- what is done ---

void Roamer::OnFrame() {
    const float delta = Clock::UnscaledDelta();
    if (!hasToldClub) hasToldClub = TellClub("found");
    roamed += delta, since += delta;
    if (seeksHome && !IsTaught()) seeks += delta;
    if ((sinceLook += delta) > 1) sinceLook = 0, Look();
    // Begins at 0, so the servers get their first weather in the first frame that takes any time.
    if ((untilServers -= delta) < 0) SwitchServers();
    // While the hand is busy the right side is not evaluated, so the rest begins only when the
    // gesture has ended.
    if (hand.GoesOn(delta) || (rest -= delta) > 0) return;
    hand.LetGo();
    // Comes before the check for home: whoever is bored in the main menu sets out and arrives in
    // the same frame, and goes on roaming.
    if (!seeksHome && (roamed > untilHome || since > kBored)) SetOutForHome();
    // IsHome is false during a lesson, so without this line a final way home could not end there.
    if (forGood && IsTaught()) return Quit();
    if (seeksHome && IsHome()) {
        if (forGood) return Quit();
        seeksHome = false;
        // A point on the scale of roamed, not a span: arriving at 200 seconds with a draw of 100
        // means setting out again at 300.
        untilHome = roamed + Random::Range(40.0f, 300.0f);
    }
    if (seeksHome) return SeekHome();
    rest = Random::Value() < 0.03f ? Random::Range(2.0f, 8.0f) : Random::Range(0.02f, 0.8f);
    if (IsPlaying()) Play();
    else Act();
}

void Roamer::Act() {
    const float chance = Random::Value();
    // If nothing can be pressed, the draw falls through to the next line, so 0.3 then becomes a
    // tap anywhere. Taps thus take 12% of the deeds, or 67% on a screen without buttons.
    if (chance < 0.55f && PressSomething()) return;
    if (chance < 0.67f) Hand::Tap(Hand::Somewhere());
    else if (chance < 0.75f) hand.DragAnywhere();
    else if (chance < 0.8f) DragThings();
    else if (chance < 0.88f) PressKey();
    else if (chance < 0.92f) Hand::Press(Key::Escape);
    else if (chance < 0.95f) PressPad();
    else if (chance < 0.98f) PinchOrScroll();
    else if (chance < 0.995f) Leave();
    else Resize();
}

void Roamer::Play() {
    const float chance = Random::Value();
    if (chance < 0.45f) hand.DragAnywhere();
    else if (chance < 0.65f) Hand::Tap(Hand::Somewhere());
    else if (chance < 0.9f) PressKey();
    else if (chance < 0.95f) PressPad();
    else if (chance < 0.98f) PressSomething();
    else if (chance < 0.985f) Hand::Press(Key::Escape);
    else if (chance < 0.995f) Leave();
    else Resize();
}

// First the key that means it, then whatever can be pressed
void Roamer::SeekHome() {
    rest = 0.6f;
    // Of each eight deeds the first three are Escape and the other five press something, with
    // Escape again if nothing can be pressed. The count is not set back between two ways home.
    if (deeds++ % 8 < 3 || !PressSomething()) Hand::Press(Key::Escape);
}

bool Roamer::PressSomething() {
    std::vector<std::pair<float, Object*>> choice;
    // The count of presses plus a random part of up to 2.5 gives the order: something never
    // pressed comes before what was pressed three times, but may come after what was pressed once.
    // An address not met before starts at 0.
    for (Object* one : AllWho<PointerClickHandler>())
        choice.emplace_back(static_cast<float>(presses[AddressOf(*one)]) + Random::Range(0.0f, 2.5f), one);
    // Sorts by the number alone, so the pointers are not compared.
    std::ranges::sort(choice, {}, &std::pair<float, Object*>::first);
    for (const auto& [count, one] : choice) {
        const auto place = PlaceOf(*one);
        if (!place) continue;
        // Counted only when it is really tapped, so something covered keeps its low count and
        // comes early once it is free.
        ++presses[AddressOf(*one)];
        Hand::Tap(*place);
        return true;
    }
    return false;
}

// One onto another, as cards are swapped
void Roamer::DragThings() {
    const auto all = AllWho<DragHandler>();
    if (all.empty()) return hand.DragAnywhere();
    const auto from = PlaceOf(*Random::Pick(all));
    // Only the start has to be open to a finger; the target may be covered, and may even be the
    // same object.
    const auto to = MiddleOf(*Random::Pick(all));
    if (!from || !to) return hand.DragAnywhere();
    const float seconds = Random::Range(0.2f, 1.0f);
    // The second argument is a speed: 300 units in half a second make 600 per second.
    hand.Drag(*from, (*to - *from) / seconds, seconds);
}

void Roamer::PressKey() {
    constexpr std::array kKeys{Key::Left,      Key::Right,     Key::Up, Key::Down, Key::Space, Key::Enter, Key::Tab,
                               Key::Backspace, Key::LeftShift, Key::A,  Key::S,    Key::D,     Key::W};
    constexpr std::array kTexts{"a", "FC", "é", " ", "<b>", "{0}", "100"};
    if (Input::IsTextExpected()) Input::Feed({.kind = Input::Signal::Kind::Text, .text = Random::Pick(kTexts)});
    hand.Hold(Random::Pick(kKeys));
}

void Roamer::PressPad() {
    using Kind = Input::Signal::Kind;
    if (Random::Value() < 0.1f) Input::Feed({.kind = Kind::PadGone});
    if (Random::Value() < 0.4f)
        return Input::Feed({.kind = Kind::PadAxis, .code = Random::Range(0, 6), .value = Random::Range(-1.0f, 1.0f)});
    // One is added so that Right itself can be drawn; a button declared after it in the enum would
    // be left out.
    const int button = Random::Range(0, static_cast<int>(PadButton::Right) + 1);
    for (const bool down : {true, false}) Input::Feed({.kind = Kind::PadButton, .code = button, .down = down});
}

void Roamer::PinchOrScroll() {
    using Kind = Input::Signal::Kind;
    if (Random::Value() < 0.5f) return Input::Feed({.kind = Kind::Wheel, .value = Random::Range(-5.0f, 5.0f)});
    // Drawn once, so that each finger is lifted where it was put down. Both go down before either
    // is lifted, and so touch at the same time.
    const std::array<Vec2, 2> places{Hand::Somewhere(), Hand::Somewhere()};
    for (const bool down : {true, false})
        for (const int finger : {0, 1})
            Input::Feed({.kind = Kind::Touch, .code = finger, .down = down, .position = places[finger], .value = 1});
}

// For another window, or for hours
void Roamer::Leave() {
    Input::Feed({.kind = Input::Signal::Kind::LoseAll});
    World::RunAppFocus(false);
    if (Random::Value() < 0.4f) {
        World::RunAppPause(true);
        const int seconds = Random::Pick(std::array{5, 300, 4'000, 30'000, 100'000, -3'000});
        // The clock moves between pausing and resuming, so the game finds another time when it
        // comes back: nearly 28 hours later with 100,000, or 50 minutes earlier with -3,000.
        Clock::SetWallClock(seconds);
        travelled += seconds;
        World::RunAppPause(false);
    }
    World::RunAppFocus(true);
}

void Roamer::Resize() {
    // With the height fixed at 1334, the width goes from about 0.43 to 0.75 of it.
    constexpr std::array kWidths{572, 640, 750, 1000};
    Graphics::SetScreenSize(Random::Pick(kWidths), 1334);
}

void Roamer::SwitchServers() {
    untilServers = Random::Range(15.0f, 90.0f);
    const auto weather = static_cast<ServerWeather>(Random::Range(0, static_cast<int>(ServerWeather::Count)));
    Log::Info("servers {0}", EnumName(weather));
    SetServerWeather(weather);
}

// --- the end ---

void Roamer::GoHome() {
    forGood = true;
    SetOutForHome();
}

// Without servers the game may wait for them as long as it likes.
void Roamer::SetOutForHome() {
    // Only the time of the search starts anew; since runs on, so a screen unchanged for 200
    // seconds has 40 left before Look gives up.
    seeksHome = true, seeks = 0;
    SetServerWeather(ServerWeather::Fair);
    // Puts off the next random switch, which would otherwise soon replace Fair in the middle of
    // the search.
    untilServers = kPatience;
}

void Roamer::OnAppQuit() {
    Log::Info("roamed {0} s, clock {1} s on", static_cast<int>(roamed), static_cast<int>(roamed) + travelled);
    TellClub("left");
}

void Roamer::OnDestroy() { Input::Reset(); }

}   // namespace korvanta
