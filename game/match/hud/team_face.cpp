#include "game/match/hud/team_face.h"

#include "engine/base/text.h"
#include "engine/canvas/text_layout.h"
#include "game/identity/crests/emblem_cache.h"
#include "game/identity/icon_factory.h"
#include "game/squad/cards/team_data.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

// Players type the names of their clubs.
static std::string NameOf(const TeamData& team) { return Text("Teams", team.teamId, team.teamName); }
std::string ShownName(const TeamData& team) { return EscapeMarkup(NameOf(team)); }
std::string ShortName(const TeamData& team) { return EscapeMarkup(ToUpper(ToUtf8(ToUtf16(NameOf(team)).substr(0, 3)))); }

// Those that are drawn at run time come before finished pictures of the same name.
static std::shared_ptr<Texture> CrestOf(const std::string& id) {
    if (auto drawn = Ask(&EmblemCache::GetEmblemTexture, id)) return drawn;
    const auto icon = !id.empty() ? Ask(&IconFactory::GetIcon, id) : nullptr;
    return icon ? icon->texture : nullptr;
}

void ShowCrest(const Ref<RawImage>& image, const TeamData& team) {
    if (!image) return;
    image->SetTexture(CrestOf(team.emblemId.empty() ? team.teamId : team.emblemId));
    image->Owner().SetActive(image->MainTexture() != nullptr);
}

}   // namespace korvanta
