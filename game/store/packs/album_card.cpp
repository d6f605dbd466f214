/*
 * Fills one place of the album with either a collected player's portrait or an empty slot that
 * shows his name, quality and picture. Both halves are switched on every call, because AlbumScreen
 * takes these cards from a pool and the last player may have been of the other kind.
 */
#include "game/store/packs/album_card.h"

#include "engine/canvas/look.h"
#include "engine/scene/value_types.h"
#include "game/identity/players/players_resources_manager.h"
#include "game/squad/cards/player_data_props.h"

namespace korvanta {

void AlbumCard::Describe(Fields<AlbumCard>& f) {
    f("portrait", &AlbumCard::portrait).Required(), f("slotEmpty", &AlbumCard::slotEmpty).Required();
    f("playerMissingImage", &AlbumCard::playerMissingImage).Required();
    f("playerMissingShirt", &AlbumCard::playerMissingShirt).Required();
    f("playerMissingQuality", &AlbumCard::playerMissingQuality).Required();
    f("playerMissingName", &AlbumCard::playerMissingName).Required();
}

void AlbumCard::InitWithPlayer(const std::shared_ptr<PlayerDataProps>& card, bool isCollected) {
    portrait->Owner().SetActive(isCollected);
    slotEmpty->SetActive(!isCollected);
    Owner().SetName(card->GetName());   // by which scripts know him
    // A collected player needs no more than his portrait; the parts set below lie in the empty
    // slot.
    if (isCollected) return portrait->Init({.card = card});
    playerMissingName->SetText(card->GetName());
    playerMissingQuality->SetColor(LookColor(EnumName(card->quality)));
    auto& pictures = PlayersResourcesManager::Instance();
    const auto face = pictures.GetPortrait(card->appearanceId);
    playerMissingShirt->SetSprite(pictures.GetPortrait("team_default"));
    // Without a picture the texture is cleared and its object hidden, so that no earlier player's
    // face stays behind.
    playerMissingImage->SetTexture(face ? face->texture : nullptr);
    playerMissingImage->Owner().SetActive(face != nullptr);
}

}   // namespace korvanta
