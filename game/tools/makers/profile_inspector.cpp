#include "game/tools/makers/profile_inspector.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/date_time.h"
#include "engine/base/text.h"
#include "engine/device/sign_in.h"
#include "engine/scene/value_types.h"
#include "game/data/catalog/project_config_constants.h"
#include "game/data/net/black_norl.h"
#include "game/data/save/section_codecs.h"
#include "game/data/save/user_data_container.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_properties.h"
#include "game/ui/loading_screens.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"

namespace korvanta {

constexpr std::int64_t kMakersDevice = 1;   // those of players are random

// --- the form ---

// A field that holds a whole number of the profile.
struct UserDataFormManager::Number {
    const char* name;
    Ref<InputField> input;
    std::int32_t UserDataInfo::*field;
};

std::vector<UserDataFormManager::Number> UserDataFormManager::Numbers() const {
    using P = UserDataInfo;
    return {{"The level", playerLevelText, &P::userLevel}, {"The experience", absXPText, &P::absUserXP},
            {"Gems", gemsText, &P::hardCurrency},          {"Coins", skulliesText, &P::softCurrency},
            {"Trophies", trophiesText, &P::trophies},      {"Stars", starsText, &P::stars},
            {"Drinks", energyDrinksText, &P::energyDrinks}};
}

void UserDataFormManager::Describe(Fields<UserDataFormManager>& f) {
    using T = UserDataFormManager;
    f("socialIdText", &T::socialIdText).Required(), f("userDataText", &T::userDataText).Required();
    f("resultGO", &T::resultGO).Required(), f("resultText", &T::resultText).Required(), f("updateButton", &T::updateButton).Required();
    f("userIdText", &T::userIdText).Required(), f("userNameText", &T::userNameText).Required();
    f("playerLevelText", &T::playerLevelText).Required(), f("absXPText", &T::absXPText).Required();
    f("gemsText", &T::gemsText).Required(), f("skulliesText", &T::skulliesText).Required();
    f("revisionText", &T::revisionText).Required();
    f("trophiesText", &T::trophiesText).Required(), f("starsText", &T::starsText).Required();
    f("energyDrinksText", &T::energyDrinksText).Required();
    f("lastChargeText", &T::lastChargeText).Required(), f("xpCansText", &T::xpCansText).Required();
    f("isCheaterToggle", &T::isCheaterToggle).Required();
    f.Operation("GetUserBySocialId", &T::GetUserBySocialId);
    f.Operation("UpdateUserDataContainer", &T::UpdateUserDataContainer);
    f.Operation("OpenTeamPlayers", &T::OpenTeamPlayers);
}

void UserDataFormManager::OnStart() {
    for (MasterListBase* list : ProjectConfigConstants::MasterLists()) list->ReadMasterList(nullptr, true, {});
    HideResult();
    updateButton->SetInteractable(false);
    // Nobody knows his own id by heart.
    SignIn::Activate();
    SignIn::Authenticate({this, [this](bool) { socialIdText->SetText(SignIn::Id()); }});
}

void UserDataFormManager::ShowResult(const std::string& text) {
    resultGO->SetActive(true);
    resultText->SetText(text);
}

void UserDataFormManager::Clear() {
    for (const auto& input : {socialIdText, userNameText}) input->SetText("");
    for (const Number& one : Numbers()) one.input->SetText("");
    for (const auto& label : {revisionText, lastChargeText, xpCansText}) label->SetText("");
    isCheaterToggle->SetIsOn(false);
}

// --- there ---

void UserDataFormManager::GetUserBySocialId() {
    ShowResult("Waiting...");
    BlackNorl::Instance()->GetUserDataBySocId(socialIdText->GetText(), {this, &UserDataFormManager::OnUserDataContainerRes});
}

void UserDataFormManager::OnUserDataContainerRes(bool res, const std::string& error, std::shared_ptr<UserDataContainer> copy) {
    HideResult();
    const auto sections = res ? ProfileSections::Decode(*copy) : ProfileSections();
    updateButton->SetInteractable(sections.IsComplete());
    if (!sections.IsComplete()) {
        currentUserDataContainer = nullptr;
        Clear();
        userDataText->SetText(res ? "This profile cannot be read" : error);
        return;
    }
    currentUserDataContainer = std::move(copy);
    profile = sections;
    userDataText->SetText("");
    Show();
}

void UserDataFormManager::Show() {
    const UserDataInfo& info = *profile.info;
    userIdText->SetText(Format("{0}", currentUserDataContainer->userId));
    userNameText->SetText(currentUserDataContainer->teamName);
    revisionText->SetText(Format("{0}", currentUserDataContainer->baseRevision));
    for (const Number& one : Numbers()) one.input->SetText(Format("{0}", info.*one.field));
    const auto charge = info.lastEnergyDrinksCharge;
    lastChargeText->SetText(charge < 0 ? "" : DateTime(charge).ToText("yyyy-MM-dd"));
    xpCansText->SetText(Format("{0}", info.xpCans.size()));
    isCheaterToggle->SetIsOn(info.isCheater);
}

// --- and back ---

void UserDataFormManager::UpdateUserDataContainer() {
    if (!currentUserDataContainer || sent) return;
    const auto user = ParseInteger(userIdText->GetText());
    if (!user) return ShowResult("The user id is no whole number");
    std::vector<std::int32_t> values;
    for (const Number& one : Numbers()) {
        const auto value = ParseInteger(one.input->GetText());
        if (!value || *value != static_cast<std::int32_t>(*value))
            return ShowResult(Format("Not saved: {0} must be a whole number", one.name));
        values.push_back(static_cast<std::int32_t>(*value));
    }
    ShowResult("Waiting...");
    UserDataInfo& info = *profile.info;
    for (std::size_t i = 0; i < values.size(); ++i) info.*Numbers()[i].field = values[i];
    info.isCheater = isCheaterToggle->IsOn();

    // To his devices the makers are one more on which he has played: else they would not take what is new.
    const std::int64_t now = Clock::LocalNow().Ticks();
    std::erase_if(info.deviceMarks, [](const DeviceMark& mark) { return mark.device == kMakersDevice; });
    info.deviceMarks.push_back({kMakersDevice, now});

    auto copy = std::make_shared<UserDataContainer>(*currentUserDataContainer);
    copy->commitHash = now;
    copy->socId = socialIdText->GetText();
    copy->teamName = userNameText->GetText();
    copy->trophies = info.trophies;   // whoever reads a copy believes this one
    copy->userDataInfoBin = UserDataInfoWriter::WriteToStream(info);
    copy->userDataTeamPlayersBin = UserDataTeamPlayersWriter::WriteToStream(*profile.teamPlayers);
    sent = std::move(copy), sentFor = *user;
    isForAnother = sent->socId != currentUserDataContainer->socId;
    NorlUIMsgBoxManager::Instance()->ShowPopup({.name = WaitPopup::POPUP_NAME});
    // The server takes a profile only from who has signed in as its player.
    BlackNorl::Instance()->CmdLoginUser(sent->socId, {this, &UserDataFormManager::OnSignedIn});
}

void UserDataFormManager::OnSignedIn(bool res, const std::string& answer) {
    if (!BlackNorl::Instance()->TakeTokenSalt(res, answer)) return EndUpdate("the server does not answer");
    if (res && isForAnother) return EndUpdate("this social id belongs to another player");
    BlackNorl::Instance()->CmdUpdateUserData(
        sentFor, sent->ToJson(), {this, [this](bool done, bool matches, std::int64_t, std::int64_t) { OnUpdated(done, matches); }});
}

void UserDataFormManager::OnUpdated(bool res, bool revisionMatches) {
    Log::Info("CmdUpdateUserData res: {0}", res);
    EndUpdate(res ? "" : revisionMatches ? "the server refuses it" : "the server has a newer one; fetch it first");
}

void UserDataFormManager::EndUpdate(const std::string& problem) {
    sent = nullptr;
    if (problem.empty()) HideResult();
    else ShowResult("Not saved: " + problem);
    if (auto* popup = NorlUIMsgBoxManager::Instance()->GetShowingPopup(WaitPopup::POPUP_NAME)) popup->Close(MsgBoxResult::Yes);
}

void UserDataFormManager::OpenTeamPlayers() {
    if (!profile.teamPlayers) return ShowResult("Fetch a player first");
    auto& ui = *NorlUIManager::Instance();
    ui.ExecuteTransition({.name = "teamplayers"});
    auto* screen = ui.GetActiveGUIComponent<UserDataInspectorTeamPlayers>(UserDataInspectorTeamPlayers::GUIName);
    if (!screen) return;
    screen->ClearPlayerList();
    screen->AddPlayers(profile.teamPlayers);
}

// --- the squad ---

void UserDataInspectorTeamPlayers::Describe(Fields<UserDataInspectorTeamPlayers>& f) {
    using T = UserDataInspectorTeamPlayers;
    f("playerContainer", &T::playerContainer).Required(), f("rowTemplate", &T::rowTemplate).Required();
    f("newPlayerId", &T::newPlayerId).Required();
    f.Operation("AddPlayer", &T::AddPlayer);
}

void UserDataInspectorTeamPlayers::AddPlayers(std::shared_ptr<UserDataTeamPlayers> udTeamPlayers) {
    userDataTeamPlayers = std::move(udTeamPlayers);
    for (const auto& card : userDataTeamPlayers->players) {
        Object& row = Clone(*rowTemplate, playerContainer.Get());
        auto& item = *row.GetBelow<PlayerItemInspector>();
        item.playerId->SetText(card->playerId);
        item.playerAbsLevel->SetText(Format("{0}", card->absLevel));
        item.playerAbsXP->SetText(Format("{0}", card->absXP));
        listOfPlayersGO.emplace_back(row);
    }
}

void UserDataInspectorTeamPlayers::ClearPlayerList() {
    for (const auto& row : std::exchange(listOfPlayersGO, {})) Destroy(row);
}

void UserDataInspectorTeamPlayers::AddPlayer() {
    const auto row = PlayerPropertiesMasterList::Instance().GetEntryById(newPlayerId->GetText());
    if (!row || !userDataTeamPlayers) return;
    userDataTeamPlayers->players.push_back(std::make_shared<PlayerDataProps>(row->Id, row->appearanceId));
    ClearPlayerList();
    AddPlayers(userDataTeamPlayers);
}

// A place in the line-up goes to a reserve: without one he stays.
void UserDataInspectorTeamPlayers::RemovePlayer(const std::string& playerId) {
    auto& squad = *userDataTeamPlayers;
    const auto card = std::ranges::find(squad.players, playerId, &PlayerDataProps::playerId);
    const bool isReplaced = squad.IsOnlyReservePlayer(playerId) || std::ranges::any_of(squad.players, [&squad](const auto& other) {
                                return squad.IsOnlyReservePlayer(other->playerId);
                            });
    if (card != squad.players.end() && isReplaced) squad.RemovePlayer(*card);
    ClearPlayerList();
    AddPlayers(userDataTeamPlayers);
}

void PlayerItemInspector::Describe(Fields<PlayerItemInspector>& f) {
    using T = PlayerItemInspector;
    f("playerId", &T::playerId).Required(), f("playerAbsLevel", &T::playerAbsLevel).Required();
    f("playerAbsXP", &T::playerAbsXP).Required();
    f.Operation("RemovePlayer", &T::RemovePlayer);
}

void PlayerItemInspector::RemovePlayer() {
    auto* screen = NorlUIManager::Instance()->GetActiveGUIComponent<UserDataInspectorTeamPlayers>(UserDataInspectorTeamPlayers::GUIName);
    if (screen) screen->RemovePlayer(std::string(playerId->GetText()));
}

}   // namespace korvanta
