/*
 * Draws a panel over a running match with ImGui: a header that tells how the match stands, and
 * below it the page that state names. OnFrame listens for the key C and, while the panel is shown,
 * notes why the players' trees chose as they did; OnGui draws and handles presses in the same
 * pass. The buttons change state and the selected player, playerStat, whom the markers highlight
 * and whose noted reason the stats page looks up in reasons.
 */
#include "game/tools/overlays/debug_ui.h"

#include <algorithm>

#include <imgui.h>

#include "engine/base/enums.h"
#include "engine/canvas/gui.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "game/core/cheats.h"
#include "game/match/flow/match_manager.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/tools/overlays/fps_meter.h"

namespace korvanta {

namespace {

const ImVec4 kCaption{1, 0.79f, 0.16f, 1}, kValue{1, 1, 1, 1};
constexpr float kDark = 0.85f;
// The code places its windows anew in every frame, so ImGui neither lets them be dragged nor
// writes their places to its settings file.
constexpr ImGuiWindowFlags kPlain = ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoMove | ImGuiWindowFlags_NoSavedSettings |
                                    ImGuiWindowFlags_NoFocusOnAppearing | ImGuiWindowFlags_NoNav;

// On a screen that is narrower than most.
float Narrowing() { return std::min(1.0f, Gui::ScreenSize().x / 750); }

// A part of the screen whose places count from its corner.
class Group {
public:
    // Styles and SetNextWindow calls act on the window that the next Begin opens, so they stand
    // before it. The minimum size goes down to 1 because ImGui's usual 32 would stretch the
    // markers, which are 24 pixels high.
    Group(const char* name, Vec2 at, Vec2 size, float darkness) {
        ImGui::PushStyleVar(ImGuiStyleVar_WindowPadding, {0, 0});
        ImGui::PushStyleVar(ImGuiStyleVar_FramePadding, {2, 2});
        ImGui::PushStyleVar(ImGuiStyleVar_WindowMinSize, {1, 1});
        ImGui::PushStyleVar(ImGuiStyleVar_WindowBorderSize, 0);
        ImGui::SetNextWindowPos({at.x, at.y});
        ImGui::SetNextWindowSize({size.x, size.y});
        ImGui::SetNextWindowBgAlpha(darkness);
        ImGui::Begin(name, nullptr, kPlain);
        ImGui::SetWindowFontScale(0.62f * Narrowing());
    }
    // End is due whatever Begin returned. The 4 matches the four PushStyleVar calls of the
    // constructor; change them together.
    ~Group() {
        ImGui::End();
        ImGui::PopStyleVar(4);
    }
    // A copy would end the window and pop the styles a second time.
    Group(const Group&) = delete;
    Group& operator=(const Group&) = delete;
};

void Text(float x, float y, const ImVec4& color, const std::string& text) {
    ImGui::SetCursorPos({x, y});
    ImGui::PushStyleColor(ImGuiCol_Text, color);
    // Unformatted, so that a percent sign in a name is printed as it is.
    ImGui::TextUnformatted(text.c_str());
    ImGui::PopStyleColor();
}

// ImGui derives a button's identity from its text, so callers that repeat a text within one window
// put PushID around it.
bool Button(float x, float y, Vec2 size, const std::string& text) {
    ImGui::SetCursorPos({x, y});
    return ImGui::Button(text.c_str(), {size.x, size.y});
}

std::string NameOf(const PlayerLogic* player, const char* nobody) { return player ? player->GetName() : nobody; }

std::string DeedOf(const PlayerLogic& player) {
    const PlayerAction* action = player.GetCurrentAction();
    // An action can be finished and still be the current one; that reads as idle, just like no
    // action.
    return action && !action->IsActionFinished() ? action->GetName() : "idle";
}

// The order counts: TeamManager is asked for a team only once it is ready. Watch and the pages use
// the singletons without asking again, so OnFrame and OnGui pass through here first.
bool IsInMatch() { return MatchManager::IsReady() && TeamManager::IsReady() && Ball::IsReady() && TeamManager::Instance()->GetTeam2(); }

}   // namespace

int DebugUI::AddDebugString(std::string str) {
    externalDebugStringList.push_back(std::move(str));
    return static_cast<int>(externalDebugStringList.size()) - 1;
}

// An index that AddDebugString never gave, a negative one included, makes at() throw
// std::out_of_range.
void DebugUI::UpdateString(int idx, std::string str) { externalDebugStringList.at(static_cast<std::size_t>(idx)) = std::move(str); }

void DebugUI::OnFrame() {
    if (Cheats::KeyDown(Key::C)) showUI = !showUI;
    if (showUI && IsInMatch()) Watch();
}

// A tree that leaves its player alone has only looked round: that needs no condition.
void DebugUI::Watch() {
    for (const Team* team : {TeamManager::Instance()->GetTeam1(), TeamManager::Instance()->GetTeam2()})
        team->ForAll([this](const PlayerLogic& player) {
            const auto* tree = player.Owner().Get<BehaviourTreeOwner>();
            // A player without a tree yields an empty reason and gets no entry. An entry stays
            // until a later decision with conditions replaces it.
            if (auto reason = tree ? tree->LastReason() : GraphReason(); !reason.conditions.empty()) reasons[&player] = std::move(reason);
        });
}

void DebugUI::OnGui() {
    if (!showUI || state == DebugUIState::EditPlayerStats || !IsInMatch()) return;
    Gui::OpenTools();
    ShowHeader();
    // A press handled in one step already counts for the next: ACTIONS in the header opens its
    // page in this same frame, and PENALTY on that page the aiming pad.
    if (state == DebugUIState::ShowActions) ShowSetPieces();
    if (state == DebugUIState::ShowPenaltyButtons) ShowAimingPad();
    if (state != DebugUIState::ShowPlayers && state != DebugUIState::ShowPlayersStats) return;
    {
        // The header ends at 4 * 24 + 8 = 104; this page is 9 * 24 + 18 = 234 high and ends at
        // 338, where ShowStats begins. The braces close it before the markers open windows of
        // their own.
        const Group page("Players", {0, 4 * butH + 8}, {Gui::ScreenSize().x, 9 * butH + 18}, kDark);
        ShowPlayers(*TeamManager::Instance()->GetTeam1());
        ShowPlayers(*TeamManager::Instance()->GetTeam2());
    }
    ShowMarkers();
    if (state == DebugUIState::ShowPlayersStats && playerStat) ShowStats();
}

void DebugUI::ShowHeader() {
    const Group header("Match", {0, 0}, {Gui::ScreenSize().x, 4 * butH + 8}, kDark);
    const Ball& ball = *Ball::Instance();
    const Team* owner = ball.GetTeamOwner();
    // Only the x places shrink on a narrow screen: at 600 pixels, 460 becomes 368. The rows stay
    // at 8, 33 and 60.
    const auto show = [](float x, float y, const char* caption, float valueX, const std::string& value) {
        Text(x * Narrowing(), y, kCaption, caption);
        Text(valueX * Narrowing(), y, kValue, value);
    };
    show(2, 8, "State:", 60, std::string(EnumName(MatchManager::Instance()->GetMatchStateType())));
    show(360, 8, "Frame Rate:", 460, Format("{0:00} fps", Ask(&FpsMeter::GetFPS)));
    show(550, 8, "Ctrl:", 600, NameOf(TeamManager::Instance()->GetControlledPlayer(), "<none>"));
    const float second = butH + 9, third = 2 * butH + 12;
    show(2, second, "Ball Loc:", 82, std::string(EnumName(ball.GetFieldPosition())));
    show(220, second, "Ball Pos:", 300, NameOf(ball.GetBallPlayerOwner(), "loose"));
    show(400, second, "Ball Team:", 485, owner ? std::string(EnumName(owner->GetTeamSide())) : "<none>");
    show(220, third, "Ball Mov:", 300, std::string(EnumName(ball.MovementMode())));
    show(2, third, "SourcePlayer:", 110, NameOf(ball.sourcePassPlayer.Get(), "<null>"));
    // Turn closes a page that is already open, which leaves the header alone. From the stats,
    // PLAYERS goes back to the list first.
    if (Button(2, 3 * butH + 4, {butW, butH}, "PLAYERS")) Turn(DebugUIState::ShowPlayers);
    if (Button(butW + 6, 3 * butH + 4, {butW, butH}, "ACTIONS")) Turn(DebugUIState::ShowActions);
}

void DebugUI::ShowSetPieces() {
    const Group page("Set pieces", {0, 4 * butH + 8}, {Gui::ScreenSize().x, 4 * butH + 18}, kDark);
    MatchManager& match = *MatchManager::Instance();
    for (const TeamSide side : {TeamSide::Team1, TeamSide::Team2}) {
        const int number = static_cast<int>(side);
        const float left = (3 * butW + 12) * static_cast<float>(number) + 2;
        // Both teams' buttons carry the same texts; the number keeps their identities apart.
        ImGui::PushID(number);
        Text(left, 6, kCaption, Format("Team {0} Actions:", number + 1));
        const auto button = [left](int column, int row, const char* text) {
            return Button(left + static_cast<float>(column) * (butW + butSep), static_cast<float>(row) * (butH + butSep) + 6, {butW, butH},
                          text);
        };
        if (button(1, 1, "GOAL KICK")) match.SetGoalKick(side);
        if (button(1, 2, "KICKOFF")) match.ResetToKickOff(side);
        if (button(0, 3, "FREE KICK") || button(1, 3, "PENALTY")) state = DebugUIState::ShowPenaltyButtons;
        if (button(2, 3, "GOAL")) match.SetGoalForTeam(side, nullptr);
        // No match can be led to these by itself.
        ImGui::PushStyleVar(ImGuiStyleVar_Alpha, 0.4f);
        button(0, 1, "L. CORNER"), button(2, 1, "R. CORNER"), button(0, 2, "L. THROW IN"), button(2, 2, "R. THROW IN");
        ImGui::PopStyleVar();
        ImGui::PopID();
    }
}

// As the shooter sees the goal: a keeper's left is on his right.
void DebugUI::AimAt(int button, GoalCol& col, GoalRow& row) {
    constexpr std::array kCols{GoalCol::Right, GoalCol::Middle, GoalCol::Left};
    constexpr std::array kRows{GoalRow::Top, GoalRow::Middle, GoalRow::Bottom};
    // Button 6 gives 5 % 3 = 2 and 5 / 3 = 1: GoalCol::Left, GoalRow::Middle. Anything but 1 to 9
    // would index outside the arrays.
    col = kCols[(button - 1) % 3];
    row = kRows[(button - 1) / 3];
}

void DebugUI::ShowAimingPad() {
    const Group page("Aim", {0, 4 * butH + 8}, {Gui::ScreenSize().x, 4 * butH + 18}, kDark);
    const float right = 3 * butW + 4;
    const auto slide = [right](const char* name, float y, float& value, float low) {
        Text(right, y, kCaption, name);
        ImGui::SetCursorPos({right, y + butH});
        ImGui::SetNextItemWidth(butW);
        // The text after ## serves as identity and is not shown, as the caption above already
        // names the slider.
        ImGui::SliderFloat(Format("##{0}", name).c_str(), &value, low, 1);
    };
    slide("Force", 6, force, 0.1f);
    slide("Magnus", 2 * butH + 6, magnus, -1);
    for (int number = 1; number <= 9; ++number) {
        const float x = 2 + static_cast<float>((number - 1) % 3) * butW, y = 6 + static_cast<float>((number - 1) / 3) * butH;
        if (!Button(x, y, {butW, butH}, Format("{0}", number))) continue;
        PlayerLogic* shooter = MatchManager::Instance()->GetPenaltyShooter();
        // Leaving in the middle of the loop still closes the window, by the destructor of page.
        if (!shooter) return;   // nobody stands at the spot
        GoalCol col;
        GoalRow row;
        AimAt(number, col, row);
        const Vec3 target = GoalInfo::GetGoalSection(TeamSide::Team2, col, row);
        Log::Info("Kick to: {0} {1} {2} force: {3}", target.x, target.y, target.z, force);
        shooter->CancelAllActions(true);
        return shooter->StartAction_KickToGoal({target, force, magnus});
    }
}

// --- players ---

void DebugUI::ShowPlayers(const Team& team) {
    const int number = static_cast<int>(team.GetTeamSide());
    const float left = team.GetTeamSide() == TeamSide::Team1 ? 2 : Gui::ScreenSize().x / 2 + 2;
    Text(left, 6, kCaption, Format("Team {0} Players:", number + 1));
    const auto show = [&](PlayerLogic* player, const std::string& place, float y) {
        if (!player) return;
        // These buttons all show the same dot, so the player's address tells them apart.
        ImGui::PushID(player);
        if (Button(left, y, {16, 16}, ".")) ChangePlayerStateState(*player);
        ImGui::PopID();
        Text(left + butH + 2, y, kValue, Format("[{0}]: {1} - {2}", place, player->GetName(), DeedOf(*player)));
    };
    show(team.GetGoalKeeper(), "GK", butH + 8);
    // Index 0 stands at 2 * 26 + 6 = 58, below the keeper at 32; index 6, at 214, is the last to
    // begin within the page's 234 pixels. An empty place keeps its row free.
    for (std::size_t i = 0; i < team.GetPlayers().size(); ++i)
        show(team.GetPlayers()[i].Get(), Format("{0}", i), static_cast<float>(i + 2) * (butH + butSep) + 6);
}

void DebugUI::ShowMarkers() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    for (const Team* team : {TeamManager::Instance()->GetTeam1(), TeamManager::Instance()->GetTeam2()})
        team->ForAll([&](PlayerLogic& player) {
            const Vec3 at = camera->WorldToScreen(player.Position());
            if (at.z <= 0 || !player.Owner().IsActive()) return;   // behind the camera
            const std::string text = player.IsGoalKeeper() ? "[GK]" : Format("[{0}]", player.GetPlayerIndex());
            // The camera counts y from the bottom, ImGui from the top: on a screen 1080 high, 300
            // becomes 780. The owner's id gives each marker a window of its own.
            const Group marker(Format("##{0}", player.Owner().Id()).c_str(), {at.x, Gui::ScreenSize().y - at.y}, {36, butH}, 0);
            if (playerStat == &player) ImGui::PushStyleColor(ImGuiCol_Button, ImVec4(0.9f, 0.3f, 0.3f, 1));
            const bool isPressed = Button(0, 0, {36, butH}, text);
            if (playerStat == &player) ImGui::PopStyleColor();
            // Handled after the pop, because it changes playerStat, and the test that pushed the
            // colour must come out the same when popping it.
            if (isPressed) ChangePlayerStateState(player);
        });
}

void DebugUI::ShowStats() {
    const PlayerLogic& player = *playerStat;
    const Group page("Player", {0, 13 * butH + 26}, {Gui::ScreenSize().x, 8 * butH + 8}, kDark);
    Text(2, 6, kCaption, "Player Stats");
    const auto show = [](int row, const char* caption, const std::string& value) {
        const float y = static_cast<float>(row) * (butH + butSep) + 6;
        Text(12, y, kCaption, caption);
        Text(82, y, kValue, value);
    };
    show(1, "Name:", player.GetName());
    show(2, "Type:", std::string(EnumName(player.GetPlayerType())));
    show(3, "Does:", DeedOf(player));
    // Looked up with find, since [] would add an empty entry for a player who has none.
    const auto reason = reasons.find(&player);
    if (reason == reasons.end()) return;
    show(4, "Chose:", reason->second.action);
    ImGui::PushTextWrapPos(Gui::ScreenSize().x - 4);
    show(5, "Because:", Join(reason->second.conditions, ", "));
    ImGui::PopTextWrapPos();
}

// A press on the selected player closes his stats and clears playerStat. With the plain list
// showing it opens them even so, because Turn can lead back there from the stats while playerStat
// is still set.
void DebugUI::ChangePlayerStateState(PlayerLogic& player) {
    const bool closes = state != DebugUIState::ShowPlayers && playerStat == &player;
    state = closes ? DebugUIState::ShowPlayers : DebugUIState::ShowPlayersStats;
    playerStat = closes ? nullptr : &player;
}

}   // namespace korvanta
