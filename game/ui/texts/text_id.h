#pragma once
#include <string_view>

namespace korvanta {

// A text by its table and id, for lists of texts and for whoever asks for it later.
struct TextId {
    std::string_view table, id;
};

}   // namespace korvanta
