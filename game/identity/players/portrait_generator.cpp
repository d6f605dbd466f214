/*
 * Works through a queue of shots, each posed on PlayerUICamera's stage, given some time and then
 * read back from the portrait texture. GeneratePortraitForPlayer and the makers' operations add
 * shots and call Start. ShowNext stages the front shot; OnLateFrame photographs it, drops it and
 * calls ShowNext again until the queue is empty. A shot with a team is a shirt, one without is a
 * portrait. In the game the pictures stay in memory by player id, for makers they become files.
 */
#include "game/identity/players/portrait_generator.h"

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/canvas/button.h"
#include "engine/scene/value_types.h"
#include "game/data/login/user_data_manager.h"
#include "game/identity/kits/change_kit.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/players/player_ui_camera.h"
#include "game/identity/players/players_resources_manager.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/cards/team_master_list.h"

namespace korvanta {

void PortraitGenerator::Describe(Fields<PortraitGenerator>& f) {
    f("generatorMode", &PortraitGenerator::generatorMode);
    f("cmdCreateAll", &PortraitGenerator::cmdCreateAll);
    f("cmdCreateOne", &PortraitGenerator::cmdCreateOne);
    f("end", &PortraitGenerator::end);
    f.Operation("StartCreateAll", &PortraitGenerator::StartCreateAll);
    f.Operation("StartCreateOne", &PortraitGenerator::StartCreateOne);
}

void PortraitGenerator::Initialize() {
    if (generatorMode == PortraitGeneratorMode::FOR_GAME) return;
    TeamMasterList::Instance().ReadMasterList(nullptr, true, {});
    // The buttons become usable once this list has answered, whatever its bool says; the team list
    // above gets an empty callback.
    PlayerAppearanceMasterList::Instance().ReadMasterList(nullptr, false, {this, [this](bool) {
                                                                               for (const auto& button : {cmdCreateAll, cmdCreateOne})
                                                                                   if (button) button->SetInteractable(true);
                                                                           }});
}

// --- a run ---

void PortraitGenerator::Start() {
    if (takingPictures) return;   // reaches the new ones by itself
    jobDone = false;
    takingPictures = true;
    SetActive(end, false);
    // Holds for the first shot only. With three shots the pictures fall due about 1.3, 1.6 and 1.9
    // seconds after the start.
    pictureTimer.Reset(FIRST_PICTURE_TIME);
    ShowNext();
}

// Stages the front shot but leaves it in the queue, so that GeneratePortraitForPlayer still finds
// it there while it waits for its picture. With nothing left it ends the run, which happens
// straight from Start if the queue is empty.
void PortraitGenerator::ShowNext() {
    auto& stage = *PlayerUICamera::Instance();
    if (!shots.empty()) {
        const Shot& shot = shots.front();
        stage.CreateAndShowPlayer(*shot.look, shot.team.get(), shot.team ? CreationMode::FOR_PORTRAIT_SHIRT : CreationMode::FOR_PORTRAIT);
        return;
    }
    takingPictures = false;
    jobDone = true;
    SetActive(end, true);
    stage.ActivateCamera(CreationMode::FOR_UI);
}

void PortraitGenerator::OnLateFrame() {
    if (!takingPictures) return;
    pictureTimer.Update(Clock::UnscaledDelta());
    if (!pictureTimer.Finished()) return;
    // Taken out before ShowNext, which would otherwise stage the same player again.
    const Shot shot = std::move(shots.front());
    shots.pop_front();
    // Shirts are queued by StartCreateAll alone, which is for makers; the game's branch therefore
    // takes portraits only.
    if (generatorMode == PortraitGeneratorMode::FOR_EDITOR) Store(shot.name, shot.team ? TakeShirt() : TakePortrait());
    else runTimePortraitsDict[shot.name] = std::make_shared<Sprite>(std::make_shared<Texture>(TakePortrait()));
    pictureTimer.Reset(PICTURE_TIME);
    ShowNext();
}

// --- pictures ---

// The stage's ground is of one colour, which the lower left corner shows.
Picture PortraitGenerator::TakePortrait() const {
    Picture picture = PlayerUICamera::Instance()->GetPortraitRenderTexture()->Read(0, 0, PORTRAIT_WIDTH, PORTRAIT_HEIGHT);
    // Row 0 is the top one, so the corner is in the last row. The colour is copied before the
    // loop, which clears that very pixel too.
    const Color ground = picture.At(0, PORTRAIT_HEIGHT - 1);
    for (int y = 0; y < PORTRAIT_HEIGHT; ++y)
        for (int x = 0; x < PORTRAIT_WIDTH; ++x)
            if (picture.At(x, y) == ground) picture.Set(x, y, {0, 0, 0, 0});
    return picture;
}

// Without a notch for the chin and the lowest row.
Picture PortraitGenerator::TakeShirt() {
    Picture picture = PlayerUICamera::Instance()->GetPortraitRenderTexture()->Read(0, 0, SHIRT_WIDTH, SHIRT_HEIGHT);
    // Both ends are included: from 55 to 87 makes 33 transparent pixels.
    const auto clear = [&picture](int y, int from, int to) {
        for (int x = from; x <= to; ++x) picture.Set(x, y, {0, 0, 0, 0});
    };
    // The notch narrows downwards: 33 pixels, then 28, then 18.
    clear(0, 55, 87);
    clear(1, 55, 82);
    clear(2, 61, 78);
    clear(SHIRT_HEIGHT - 1, 0, SHIRT_WIDTH - 1);
    return picture;
}

// Reads what the stage shows at this moment, without queue or timer, so the caller must have put
// up the field player or the keeper to match the flag.
void PortraitGenerator::UpdateShirtTexture1(bool isGoalKeeper) {
    const auto texture = std::make_shared<Texture>(TakeShirt());
    auto& user = UserDataManager::Instance();
    if (isGoalKeeper) user.SetTeamGoalKeeperShirtTexture(texture);
    else user.SetTeamShirtTexture(texture);
}

// --- in the game ---

std::shared_ptr<Sprite> PortraitGenerator::GetPlayerPortraitSprite(const std::string& playerId) const {
    const auto found = runTimePortraitsDict.find(playerId);
    return found == runTimePortraitsDict.end() ? nullptr : found->second;
}

// Returns a finished picture at once; otherwise it queues the player and returns null, and the
// caller asks again later. An unknown id is only logged, yet Start still runs: with an empty queue
// it ends at once and Finished() turns true, so nobody waits for a picture that will not come.
std::shared_ptr<Sprite> PortraitGenerator::GeneratePortraitForPlayer(const std::string& playerId) {
    if (auto sprite = GetPlayerPortraitSprite(playerId)) return sprite;
    // The look is cloned because the stage takes it by a reference that it can write through, and
    // a change there must not reach the list's own. A player who is already queued is not added
    // twice.
    const auto look = PlayerAppearanceMasterList::Instance().GetPlayerAppearanceDefinitionFromId(playerId);
    if (!look) Log::Warning("There is no player {0} to take a portrait of", playerId);
    else if (std::ranges::find(shots, playerId, &Shot::name) == shots.end()) shots.push_back({playerId, look->GetClone(), nullptr});
    Start();
    return nullptr;
}

// --- for makers ---

static std::filesystem::path FileFor(const std::string& name) {
    // The name gk_team_default, for example, becomes PlayerPortraits/portrait_gk_team_default.png
    // under the root.
    return Resources::Root() / PlayersResourcesManager::PORTRAITS_DIR /
           (std::string(PlayersResourcesManager::PORTRAITS_PREFIX) + name + ".png");
}

// Names come from tables that a server may have sent.
bool PortraitGenerator::Store(const std::string& name, const Picture& picture) {
    // Checked before a path is built, as separators in a name could lead out of the folder.
    if (!IsFileName(name)) {
        Log::Error("The portrait of \"{0}\" is not stored: this is no name for a file", name);
        return false;
    }
    std::error_code known;   // by the failure to write
    std::filesystem::create_directories(FileFor(name).parent_path(), known);
    const bool isStored = picture.Write(FileFor(name));
    if (!isStored) Log::Error("There is no portrait of {0}", name);
    return isStored;
}

// Queues up to two shots, the field shirt and the keeper's, and leaves out those that have a file
// already. The team in the shot is what marks it as a shirt; the look keeps its defaults but for
// name and keeper flag.
void PortraitGenerator::AddShirts(const std::shared_ptr<TeamData>& team) {
    const std::string& id = team->ShirtsId();
    for (const bool keepsGoal : {false, true}) {
        // The id "default" gives team_default and gk_team_default; another id such as "reds" gives
        // reds and gk_reds.
        const std::string name = (keepsGoal ? "gk_" : "") + (id == "default" ? "team_default" : id);
        if (std::filesystem::exists(FileFor(name))) continue;
        auto look = std::make_shared<PlayerAppearance>();
        look->pid = name;
        look->isGoalKeeper = keepsGoal;
        shots.push_back({name, look, team});
    }
}

// A picture whose file exists is not taken again, so one that is out of date has to be deleted
// first.
void PortraitGenerator::StartCreateAll() {
    for (const auto& entry : PlayerAppearanceMasterList::Instance().Entries())
        if (!std::filesystem::exists(FileFor(entry->Id))) shots.push_back({entry->Id, entry->playerAppearanceDefinition, nullptr});
    const auto& teams = TeamMasterList::Instance();
    for (const auto& team : teams.Entries()) AddShirts(teams.GetTeamData(team->Id));
    // The change kits are not in the master list, so a bare TeamData is made to wear each of them.
    for (const ChangeKit& kit : {kDarkKit, kLightKit}) {
        const auto team = std::make_shared<TeamData>();
        Wear(*team, kit);
        AddShirts(team);
    }
    Start();
}

void PortraitGenerator::StartCreateOne() {
    const auto& players = PlayerAppearanceMasterList::Instance().Entries();
    if (players.empty()) return;
    Log::Info("Create player {0}", players.front()->Id);
    shots.push_back({players.front()->Id, players.front()->playerAppearanceDefinition, nullptr});
    Start();
}

}   // namespace korvanta
