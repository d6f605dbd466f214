/*
 * Runs the settings screen: InitCommon fills in the player id and prepares the quality toggles,
 * whose listeners then answer the player. A chosen quality passes through SelectQuality to
 * QualityManager, which stores and applies it, while the sound settings are saved as the screen
 * goes away. Language, gift codes and first lessons are operations that data calls by name.
 */
#include "game/app/settings_screen.h"

#include "engine/scene/value_types.h"
#include "game/app/quality_manager.h"
#include "game/app/scene_loader.h"
#include "game/core/audio_manager.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/rewards/gift_console.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_language_manager.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

// Data finds fields and operations by these strings, so they have to stay as they are even if a
// member is renamed.
void SettingsScreen::Describe(Fields<SettingsScreen>& f) {
    f("playerIdText", &SettingsScreen::playerIdText).Required();
    f("qualityDescText", &SettingsScreen::qualityDescText).Required();
    f("qualityToggles", &SettingsScreen::qualityToggles);
    f.Operation("OnChangeLanguage", &SettingsScreen::OnChangeLanguage);
    f.Operation("OnCredits", &SettingsScreen::OnCredits);
    f.Operation("OnGifts", &SettingsScreen::OnGifts);
}

void SettingsScreen::InitCommon() {
    ShowPlayerId();
    UserDataManager::Instance().Save(true);
    const QualitySetting chosen = QualityManager::Instance().GetQuality();
    for (std::size_t i = 0; i < qualityToggles.size(); ++i) {
        // A toggle's place in the list is its quality: index 2 stands for QualityHigh.
        const auto quality = static_cast<QualitySetting>(i);
        qualityToggles[i]->SetQuietly(quality == chosen);
        qualityToggles[i]->onValueChanged.Add(this, [this, quality](bool on) {
            // A toggle that goes off reports too, and must not select its own quality again.
            if (on) SelectQuality(quality);
        });
    }
    // Brings up the description of the current choice. It also plays the click and stores and
    // applies the same quality once more.
    SelectQuality(chosen);
}

void SettingsScreen::OnAboutToBeHidden() { SoundConfigParams::Save(); }

void SettingsScreen::ShowPlayerId() {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    playerIdText->SetMeshText("Settings", "PlayerId");
    // A dash stands in where there is no profile or no social id.
    playerIdText->SetTags({profile && profile->HasSocialId() ? std::string(profile->userSocId) : "-"});
}

void SettingsScreen::SelectQuality(QualitySetting quality) {
    // Indexed by the value of QualitySetting, 0 to 2, so a new quality needs its entry here as
    // well.
    static constexpr TextId kDescriptions[] = {
        {"Settings", "QualityLowDesc"}, {"Settings", "QualityMedDesc"}, {"Settings", "QualityHighDesc"}};
    PlaySound(SndId::UiClick);
    qualityDescText->SetMeshText(kDescriptions[static_cast<std::size_t>(quality)]);
    QualityManager::Instance().SetQuality(quality);
}

void SettingsScreen::OnChangeLanguage() {
    auto& languages = *NorlUILanguageManager::Instance();
    const auto all = languages.GetLanguages();
    // Wraps around: with 5 languages, index 4 leads to (4 + 1) % 5 = 0. The list must hold at
    // least one language, or the remainder would divide by zero.
    languages.ChangeLanguage(all[(languages.GetCurrentLanguageIndex() + 1) % all.size()]);
    // The id line is set again, text and tag, once the language has changed.
    ShowPlayerId();
}

// There is no way back before the last of them is won.
void SettingsScreen::OnCredits() {
    NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "ConfirmPopup",
                                                .title = Text("Settings", "FirstLessons"),
                                                .text = Text("Settings", "LessonsQuestion"),
                                                .onClose = [](NorlUIMsgBox*, MsgBoxResult result) {
                                                    // Closing the box with another result changes
                                                    // nothing here.
                                                    if (result == MsgBoxResult::Yes)
                                                        SceneLoader::Instance().LoadMatchScene(MatchModeType::TutorialAction);
                                                }});
}

void SettingsScreen::OnGifts() { NorlUIMsgBoxManager::Instance()->ShowPopup({.name = GiftConsoleBox::POPUP_NAME}); }

}   // namespace korvanta
