#pragma once

// Words of looks, kits and crests that other rooms need to speak of them.
namespace korvanta {

enum class EmblemAlignment { None = 0, Left = 1, Right = 2, Center = 3 };   // where the crest sits on the shirt
enum class CreationMode { FOR_GAME = 0, FOR_UI = 1, FOR_PORTRAIT = 2, FOR_PORTRAIT_SHIRT = 3 };
enum class FieldPosition { GK = 0, LD = 1, MD = 2, RD = 3, LF = 4, MF = 5, RF = 6 };

}   // namespace korvanta
