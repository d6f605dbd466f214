#pragma once
#include <string>

#include "engine/base/event.h"
#include "engine/device/device.h"

namespace engine {

// The games service: knows the player by one account on all devices. The stand-in makes an account at the
// first sign-in and keeps it.
class SignIn {
public:
    static void Activate();                          // before all else
    static void Authenticate(Callback<bool> done);   // signed in or not
    static bool IsSignedIn();
    // Empty unless signed in. Whoever knows the id can load the player's game: it belongs in no log.
    static std::string Id();
    static std::string Name();

    static void SetAccount(std::string_view id, std::string_view name);   // another player of this device; signs out
    static inline Answering answering;
};

}   // namespace engine
