#pragma once
#include <memory>
#include <string>

#include "game/core/singleton.h"

namespace engine {
class HttpRequest;
}

namespace korvanta {

class NorlUILocalizedText;

// A strip at the top of the screen that fetches the present language anew, so that translators see their work in the game.
class NorlUILocalizationDebug final : public SceneSingleton<NorlUILocalizationDebug> {
public:
    static void Describe(Fields<NorlUILocalizationDebug>& f);
    void OnFrame() override;
    void OnGui() override;

    static bool DebugShowControls() { return debugShowControls; }
    void SetDebugShowControls(bool show);
    void UpdateFromLocalizationServer();

    std::string applicationId;
    std::string serverAddress;   // the base; "/get?…" follows

protected:
    void Initialize() override;

private:
    static inline bool debugShowControls = false;
    std::shared_ptr<engine::HttpRequest> www;
};

// Writes over a text from which table it comes, and by which id.
class NorlUITextDebug final : public Component {
public:
    static void Describe(Fields<NorlUITextDebug>&) {}
    void OnCreate() override;
    void OnGui() override;

    static Area PlaceLabel(Vec2 middle, float textWidth, Vec2 screen);   // from the top left, all of it on the screen

private:
    NorlUILocalizedText* text = nullptr;   // on the same object
};

// Both, for all texts: on, or off again.
void SwitchTextOrigins();

}   // namespace korvanta
