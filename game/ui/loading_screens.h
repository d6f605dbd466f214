#pragma once
#include <string>

#include "engine/canvas/image.h"
#include "game/core/singleton.h"
#include "game/ui/back_key.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/popups/norl_ui_msg_box.h"

namespace korvanta {

class NorlUIMeshText;

// While a stadium or the map loads: one tip. A match says more.
class GenericLoadingScreen : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "GenericLoadingScreen";
    static void Describe(Fields<GenericLoadingScreen>& f);

    Ref<Object> tip;   // all of it: not there when there is none
    Ref<Image> tipIcon;
    Ref<NorlUIMeshText> tipText;

protected:
    void InitCommon() override;
};

// Over everything, while the game waits for an answer.
class ProcessingScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUI_NAME = "ProcessingScreen";
    static void Describe(Fields<ProcessingScreen>&) {}
    static void Show();
    static void Hide();
};

// Waits for something, then closes or says what went wrong.
class WaitPopup final : public NorlUIMsgBox, public BackKeyTarget {
public:
    static constexpr const char* POPUP_NAME = "WaitPopup";
    static void Describe(Fields<WaitPopup>& f);

    bool OnBackKey() override { return !OkButton->Owner().IsActive(); }   // nothing but the answer ends the waiting
    void ShowWaitingLayout();
    void ShowErrorLayout(const std::string& error);

    Ref<NorlUIMeshText> errorDesc;
};

// The first screen after a load: brings the top bar, news of a game that could not be saved, and after a second of silence
// the music.
class ScreenAfterLoading : public NorlUIScreen {
public:
    static void Describe(Fields<ScreenAfterLoading>&) {}
    void OnFrame() override;   // a derived screen with hooks of its own calls these
    void OnDisable() override;

protected:
    void InitCommon() override;

private:
    void StartMusic();
    float accumTime = 0;
    bool musicStarted = false;
};

// Hidden until somebody shows it.
class LoadingPanel final : public SceneSingleton<LoadingPanel> {
public:
    static void Describe(Fields<LoadingPanel>& f);
    void OnStart() override { Hide(); }
    void Show() { SetActive(panel, true); }
    void Hide() { SetActive(panel, false); }

    Ref<Object> panel;
};

}   // namespace korvanta
