#include "engine/store/settings.h"

#include "engine/base/files.h"

namespace engine {

static std::unique_ptr<KeyStore>& OpenStore() {
    // Not destroyed at exit: what ends later may still ask for settings.
    static auto* store = new std::unique_ptr<KeyStore>;
    return *store;
}

KeyStore& Settings::Store() {
    auto& store = OpenStore();
    if (!store) store = std::make_unique<KeyStore>(DataFolder() / "settings.db");
    return *store;
}

void Settings::Close() {
    if (!OpenStore()) return;
    Save();
    OpenStore() = nullptr;
}

}   // namespace engine
