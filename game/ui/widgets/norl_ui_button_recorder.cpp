/*
 * Takes down button presses with their screen and time, and replays them through the live
 * interface. While playing, OnFrame calls PlayNext, which waits for the right screen and moment
 * and lets Execute find and press the button. Recording and playing share the clock, the current
 * screen and the screen event, so either starts only from State::None. A screen change first lands
 * in newScreen, and OnFrame takes it over once the transition has ended.
 */
#include "game/ui/widgets/norl_ui_button_recorder.h"

#include "engine/base/clock.h"
#include "engine/scene/resources.h"
#include "engine/scene/value_types.h"
#include "game/ui/flow/norl_ui_transition_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

bool NorlUIClickSimulator::CanButtonBePressed(const Button* button) { return button && button->IsInteractable() && button->IsReachable(); }
// Does not check anything itself, so ask CanButtonBePressed first, as Execute does.
void NorlUIClickSimulator::ClickButton(Button& button) { button.OnSubmit(); }

static NorlUITransitionManager* ScreenFlow() {
    auto* manager = NorlUIManager::Instance();
    return manager ? manager->TransitionManager() : nullptr;
}

void NorlUIButtonRecorder::CommandRecord::Describe(Fields<CommandRecord>& f) {
    f("deltaTime", &CommandRecord::deltaTime);
    f("button", &CommandRecord::button);
    f("screen", &CommandRecord::screen);
}

void NorlUIButtonRecorder::Describe(Fields<NorlUIButtonRecorder>& f) {
    f("Loop", &NorlUIButtonRecorder::Loop);
    f("commands", &NorlUIButtonRecorder::commands);
}

void NorlUIButtonRecorder::Begin(State newState) {
    state = newState;
    currentTime = 0;
    currentIndex = 0;
    auto* flow = ScreenFlow();
    currentScreen = newScreen = flow ? flow->CurrentState() : "";
    if (flow) flow->OnChangeState.Add(this, &NorlUIButtonRecorder::OnChangeState);
}

void NorlUIButtonRecorder::End() {
    state = State::None;
    currentTime = 0;
    currentIndex = 0;
    auto* flow = ScreenFlow();
    currentScreen = newScreen = flow ? flow->CurrentState() : "";
    if (flow) flow->OnChangeState.Remove(this, &NorlUIButtonRecorder::OnChangeState);
}

void NorlUIButtonRecorder::StartRecording() {
    if (state != State::None) return;
    commands.clear();
    Begin(State::Recording);
}

void NorlUIButtonRecorder::RecordCommand(std::string button) {
    if (state == State::Recording) commands.push_back({currentTime, std::move(button), currentScreen});
}

void NorlUIButtonRecorder::EndRecording() {
    if (state == State::Recording) End();
}

void NorlUIButtonRecorder::Play() {
    if (state != State::None) return;
    Load();
    Begin(State::Playing);
}

void NorlUIButtonRecorder::Stop() {
    if (state != State::Playing) return;
    End();
    currentScreen = newScreen = "";
}

void NorlUIButtonRecorder::Load() {
    const std::string json = Resources::ReadText(Format("{0}Record", LOAD_RECORD_FOLDER), ".json");
    // When nothing could be read, the commands already in memory stay and Play uses those.
    if (!json.empty()) Deserialize(json);
}

std::string NorlUIButtonRecorder::Serialize() const { return ToJson(*this).ToText(); }

void NorlUIButtonRecorder::Deserialize(std::string_view json) {
    if (const auto parsed = Json::Parse(json)) FromJson(*this, *parsed);
    else Log::Error("The recording of buttons is no JSON");
}

void NorlUIButtonRecorder::OnFrame() {
    // The clock stands still until the transition is over and then restarts at 0, so deltaTime
    // leaves out the length of the transition.
    if (newScreen != currentScreen) {
        if (auto* flow = ScreenFlow(); flow && flow->IsExecutingTransition()) return;
        currentTime = 0;
        currentScreen = newScreen;
    }
    if (state == State::Playing) PlayNext();
    if (state != State::None) currentTime += Clock::UnscaledDelta();
}

void NorlUIButtonRecorder::PlayNext() {
    if (auto* flow = ScreenFlow(); flow && flow->IsExecutingTransition()) return;
    if (currentIndex < commands.size()) {
        // A copy, since the press may run code that changes commands.
        const CommandRecord command = commands[currentIndex];
        // Times count from the arrival of the screen, not from the press before: with 2 and 5
        // seconds on one screen, the second press comes about 3 seconds after the first.
        if (command.screen != currentScreen || currentTime < command.deltaTime) return;
        ++currentIndex;   // also when there is nothing to press
        Execute(command);
    } else if (Loop) {
        // Stop has to come first, because Play does nothing unless the state is None. Without Loop
        // the state stays Playing until someone calls Stop.
        Stop();
        Play();
    }
}

void NorlUIButtonRecorder::Execute(const CommandRecord& command) {
    auto* manager = NorlUIManager::Instance();
    const NorlUI* gui = manager ? manager->GetActiveGUI(command.screen) : nullptr;
    if (!gui) return;
    for (const auto& panel : gui->Panels()) {
        if (!panel) continue;
        for (NorlUIButton* button : panel->Owner().GetAllBelow<NorlUIButton>(true)) {
            if (button->GetFullName() != command.button) continue;
            if (NorlUIClickSimulator::CanButtonBePressed(button)) NorlUIClickSimulator::ClickButton(*button);
            // The first button of that name settles the command, pressed or not.
            return;
        }
    }
}

}   // namespace korvanta
