#pragma once
#include <string>

#include "engine/scene/component.h"
#include "game/core/engine.h"

// For developers, each on an object of its own: tries one device or service at a time.
namespace korvanta {

// Signs in at the games service.
class GPGSTester final : public Component {
public:
    static void Describe(Fields<GPGSTester>&) {}
    void OnStart() override;
    void OnGui() override;

private:
    void OnAuthenticated(bool success);
    std::string result;
};

// All buttons and axes of a gamepad.
class GamePadTest final : public Component {
public:
    static void Describe(Fields<GamePadTest>&) {}
    void OnGui() override;
};

class SoundManagerTester final : public Component {
public:
    static void Describe(Fields<SoundManagerTester>&) {}
    void OnStart() override;
    void OnGui() override;
};

// Logs how many bytes a crest and a profile take.
class StreamTester final : public Component {
public:
    static void Describe(Fields<StreamTester>&) {}
    void OnStart() override;
};

// Lets the coach speak a second after the main menu was first shown.
class DialogTest final : public Component {
public:
    static void Describe(Fields<DialogTest>&) {}
    void OnStart() override;
    void OnFrame() override;

private:
    void OnChangeState(const std::string& state);

    bool dialogAlreadyShown = false, shouldShowDialog = false;
    float accumTime = 0;
};

}   // namespace korvanta
