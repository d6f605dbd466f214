#pragma once
#include <string>
#include <string_view>

#include "game/app/vocabulary.h"
#include "game/core/singleton.h"

namespace korvanta {

// Who the player is, by the device's sign-in. The id opens his profile on the server: it is never logged whole.
class SocialPlatformManager final : public Singleton<SocialPlatformManager> {
public:
    bool IsLoggedIn() const { return !socialId.empty(); }
    void SetSocialId(std::string_view id, std::string_view socialUserName, bool isAnonymous);
    void SetSocialId(std::string_view id, std::string_view socialUserName, bool isAnonymous, SocialPlatformType socialType);
    void SetNotLoggedIn();
    SocialPlatformType GetSocialType() const { return currentSocialType; }

    std::string socialId, socialName;

private:
    SocialPlatformType currentSocialType = SocialPlatformType::None;
};

}   // namespace korvanta
