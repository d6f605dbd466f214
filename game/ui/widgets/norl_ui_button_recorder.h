#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/canvas/button.h"
#include "game/core/singleton.h"

namespace korvanta {

// Presses buttons for those who are no finger: the back key, recordings, tests.
struct NorlUIClickSimulator {
    static bool CanButtonBePressed(const Button* button);   // it reacts, and nothing lies over its middle
    static void ClickButton(Button& button);
};

// Takes down which buttons were pressed on which screen and when, and presses them again, over and over.
class NorlUIButtonRecorder final : public SceneSingleton<NorlUIButtonRecorder> {
public:
    static constexpr const char* LOAD_RECORD_FOLDER = "NorlUI/BtnClickRecorder/";
    enum class State { None, Recording, Playing };

    struct CommandRecord {
        static void Describe(Fields<CommandRecord>& f);
        float deltaTime = 0;   // seconds since the screen came
        std::string button;    // its full name
        std::string screen;
    };

    static void Describe(Fields<NorlUIButtonRecorder>& f);
    void OnFrame() override;

    void StartRecording();
    void RecordCommand(std::string button);
    void EndRecording();
    void Play();
    void Stop();
    State CurrentState() const { return state; }

    void Load();
    void Save() {}   // tools write the file; the game only reads it
    std::string Serialize() const;
    void Deserialize(std::string_view json);

    bool Loop = true;
    std::vector<CommandRecord> commands;

private:
    void Begin(State newState);
    void End();
    void OnChangeState(const std::string& screen) { newScreen = screen; }
    void PlayNext();
    static void Execute(const CommandRecord& command);

    State state = State::None;
    float currentTime = 0;
    std::size_t currentIndex = 0;
    std::string currentScreen, newScreen;
};

}   // namespace korvanta
