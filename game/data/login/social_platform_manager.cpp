#include "game/data/login/social_platform_manager.h"

#include "engine/device/platform.h"

namespace korvanta {

void SocialPlatformManager::SetSocialId(std::string_view id, std::string_view socialUserName, bool) {
    const auto service = [] {
        switch (Platform::Current().kind) {
            case PlatformKind::Editor: return SocialPlatformType::Editor;
            case PlatformKind::IPhone: return SocialPlatformType::GameCenter;
            case PlatformKind::Android: return SocialPlatformType::GPGS;
            default: return SocialPlatformType::Unknown;
        }
    };
    SetSocialId(id, socialUserName, false, service());
}

void SocialPlatformManager::SetSocialId(std::string_view id, std::string_view socialUserName, bool, SocialPlatformType socialType) {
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
