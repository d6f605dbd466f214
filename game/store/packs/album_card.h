#pragma once
#include <memory>

#include "game/squad/cards/player_portrait.h"

namespace korvanta {

// A player's place in the album: his card, or his shape as long as nobody has had him.
class AlbumCard final : public Component {
public:
    static void Describe(Fields<AlbumCard>& f);
    void InitWithPlayer(const std::shared_ptr<PlayerDataProps>& card, bool isCollected);

    Ref<PlayerPortraitElement> portrait;
    Ref<Object> slotEmpty;
    Ref<RawImage> playerMissingImage;
    Ref<Image> playerMissingShirt, playerMissingQuality;   // how rare he is can be seen before
    Ref<Label> playerMissingName;
};

}   // namespace korvanta
