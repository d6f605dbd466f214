/*
 * Puts the club's crest on an image and its name into a text. The crest comes from the cache at
 * the start, and later from each EvtEmblemChange that arrives while the component is enabled.
 */
#include "game/identity/crests/show_current_emblem.h"

#include "engine/base/text.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/identity/crests/emblem_cache.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

void ShowCurrentEmblem::OnCreate() { emblemTex = Owner().Get<RawImage>(); }

void ShowCurrentEmblem::OnStart() {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    // An image that has a texture by now keeps it, so a crest brought by an earlier event is not
    // replaced from the cache.
    if (emblemTex->MainTexture() || !profile || !EmblemCache::IsAvailable()) return;
    emblemTex->SetTexture(EmblemCache::Instance()->GetEmblemTexture(engine::ToText(profile->userId)));
}

void ShowCurrentEmblem::OnEnable() {
    if (GameEventDispatcher::IsAvailable()) Listen<&ShowCurrentEmblem::OnEmblemChange>(*this);
}
void ShowCurrentEmblem::OnDisable() {
    if (GameEventDispatcher::IsAvailable()) StopListening<&ShowCurrentEmblem::OnEmblemChange>(*this);
}
void ShowCurrentEmblem::OnEmblemChange(const EvtEmblemChange& evt) { emblemTex->SetTexture(evt.texture); }

void ShowTeamName::OnStart() {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    const std::string name = profile ? profile->teamName : " ";   // makers have none
    // The single space used without a profile is not empty, so it does not turn into the YourTeam
    // text.
    Owner().Get<NorlUIMeshText>()->SetText(EscapeMarkup(name.empty() ? Text("MainMenu", "YourTeam") : name));
}

}   // namespace korvanta
