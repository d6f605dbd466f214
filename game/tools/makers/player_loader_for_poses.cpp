#include "game/tools/makers/player_loader_for_poses.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/motion/animator.h"
#include "engine/scene/value_types.h"
#include "game/data/net/black_norl.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/players/player_factory.h"
#include "game/identity/players/player_ui_attitude.h"

namespace korvanta {

void PlayerLoaderForPoses::Describe(Fields<PlayerLoaderForPoses>& f) {
    using P = PlayerLoaderForPoses;
    f("playerId", &P::playerId), f("poseNum", &P::poseNum).Range(1, 18);
    f("idField", &P::idField).Required(), f("poseField", &P::poseField).Required();
}

void PlayerLoaderForPoses::OnStart() {
    idField->SetQuietly(playerId), poseField->SetQuietly(std::to_string(poseNum));
    for (const auto& field : {idField, poseField}) field->onEndEdit.Add(this, &PlayerLoaderForPoses::Choose);
}

void PlayerLoaderForPoses::Choose(const std::string&) {
    playerId = idField->GetText();
    poseNum = static_cast<int>(std::clamp<std::int64_t>(ParseInteger(poseField->GetText()).value_or(poseNum), 1, 18));
    poseField->SetQuietly(std::to_string(poseNum));
    LoadPlayerFromBlackNorl();
}

void PlayerLoaderForPoses::OnFrame() {
    if (frameCounter++ == 0) LoadPlayerFromBlackNorl();
}

void PlayerLoaderForPoses::LoadPlayerFromBlackNorl() {
    BlackNorl::Instance()->GetPlayerData(playerId, {this, [this](bool res, std::shared_ptr<PlayerAppearance> pd) {
                                                        if (res) SetPlayerData(*pd);
                                                        else Log::Warning("GetPlayerData returns false. Player not found?");
                                                    }});
}

void PlayerLoaderForPoses::SetPlayerData(PlayerAppearance& pd) {
    Destroy(player);
    player = PlayerFactory::Instance()->CreatePlayerFromPlayerDataForEditor(pd, pd.isGoalKeeper, nullptr, CreationMode::FOR_UI);
    player->SetParent(&Owner());
    if (auto* own = player->GetBelow<PlayerUIAttitude>()) Destroy(*own);   // he stands as he is told to
    auto& animator = *player->GetBelow<Animator>();
    animator.Rebind();
    animator.SetInt("pose", poseNum);
}

}   // namespace korvanta
