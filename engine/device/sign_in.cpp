/*
 * Plays a games service with one account kept in the device's store. Activate must come before
 * Authenticate, which notes at the call whether it will succeed and answers later; the first
 * success makes a random account.
 */
#include "engine/device/sign_in.h"

#include "engine/base/bytes.h"
#include "engine/base/text.h"
#include "engine/store/key_store.h"

namespace engine {

static constexpr std::string_view kId = "account.id", kName = "account.name";
static bool isActive = false;
static bool isSignedIn = false;

static void EnsureAccount() {
    if (Device::Memory().Has(kId)) return;
    std::array<std::uint8_t, 18> chance;
    FillRandom(chance);
    const ByteView bytes = chance;
    // 16 bytes become an id of 32 hex digits, the last two bytes the number: 1 and 44 give 300, so
    // Player0300.
    SignIn::SetAccount(ToHex(bytes.first(16)), Format("Player{0:0000}", (chance[16] * 256 + chance[17]) % 10000));
}

void SignIn::Activate() { isActive = true; }

void SignIn::Authenticate(Callback<bool> done) {
    Device::Later(answering.delay, [done, succeeds = isActive && !answering.fails] {
        if (succeeds) EnsureAccount();
        // Must follow EnsureAccount, since SetAccount signs out.
        isSignedIn = succeeds;
        done(succeeds);
    });
}

bool SignIn::IsSignedIn() { return isSignedIn; }
std::string SignIn::Id() { return isSignedIn ? Device::Memory().GetText(kId) : ""; }
std::string SignIn::Name() { return isSignedIn ? Device::Memory().GetText(kName) : ""; }

void SignIn::SetAccount(std::string_view id, std::string_view name) {
    isSignedIn = false;
    Device::Memory().SetText(kId, id);
    Device::Memory().SetText(kName, name);
    Device::Memory().Save();
}

}   // namespace engine
