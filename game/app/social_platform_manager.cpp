/*
 * Holds the player's social id, name and platform type, set together and cleared together.
 */
#include "game/app/social_platform_manager.h"

namespace korvanta {

// Unknown marks an id that came without its platform; None is kept for a player who is not logged
// in.
void SocialPlatformManager::SetSocialId(std::string_view id, std::string_view socialUserName, bool) {
    SetSocialId(id, socialUserName, false, SocialPlatformType::Unknown);
}

void SocialPlatformManager::SetSocialId(std::string_view id, std::string_view socialUserName, bool, SocialPlatformType socialType) {
    // Stars replace the id in the log.
    Log::Info("SocialPlatformManager id: {0} socialUserName: {1}", id.empty() ? "" : "***", socialUserName);
    socialId = id;
    socialName = socialUserName;
    currentSocialType = socialType;
}

void SocialPlatformManager::SetNotLoggedIn() {
    socialId.clear();
    socialName.clear();
    currentSocialType = SocialPlatformType::None;
}

}   // namespace korvanta
