/*
 * Passes text to and from SDL's clipboard once SDL's video part runs, and otherwise uses a string
 * of its own.
 */
#include "engine/device/clipboard.h"

#include <SDL2/SDL.h>

#include "engine/base/log.h"

namespace engine {

static std::string ownText;

void Clipboard::SetText(const std::string& text) {
    ownText = text;
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    if (SDL_SetClipboardText(text.c_str()) != 0) Log::Warning("The clipboard took no text: {0}", SDL_GetError());
}

std::string Clipboard::Text() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return ownText;
    char* text = SDL_GetClipboardText();
    std::string copied = text ? text : "";
    // SDL hands over an allocated copy that the caller must free.
    SDL_free(text);
    return copied;
}

}   // namespace engine
