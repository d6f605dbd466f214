/*
 * Cuts tokens one at a time from its own copy of the text, with no list built beforehand. Read
 * does the cutting and moves the position it is handed: GetNextToken hands it the stored one and
 * so advances, PeekNextToken a copy and so changes nothing. Once the text has run out, Eof comes
 * however often a token is asked for.
 */
#include "game/core/tokenizer.h"

#include <algorithm>

#include "engine/base/text.h"
#include "game/core/engine.h"

namespace korvanta {

namespace {

constexpr std::string_view kSpecial = "=\"{};";

bool IsWhite(char32_t c) { return (c >= 9 && c <= 13) || c == 0x85 || c == 0x2028 || c == 0x2029; }
bool IsSpace(char32_t c) {
    return c == ' ' || c == 0xA0 || c == 0x1680 || (c >= 0x2000 && c <= 0x200A) || c == 0x202F || c == 0x205F || c == 0x3000;
}

std::string_view TrimWhite(std::string_view text) {
    // Begin and end start out crossed, so a text of blanks alone leaves them crossed and gives an
    // empty result.
    std::size_t begin = text.size(), end = 0;
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t start = at;
        const char32_t c = NextCodePoint(text, at);
        if (IsWhite(c) || IsSpace(c)) continue;
        begin = std::min(begin, start);
        end = at;
    }
    return begin < end ? text.substr(begin, end - begin) : std::string_view();
}

// "inf", "nan" and hexadecimal numbers are names.
bool IsNumber(std::string_view text) { return text.find_first_not_of("+-.0123456789eE") == text.npos && ParseNumber(text).has_value(); }

}   // namespace

Tokenizer::Tokenizer(std::string_view text) : text(text) {}
void Tokenizer::Reset() { last = next = 0; }
Tokenizer::Token Tokenizer::GetNextToken() {
    // Set behind the blanks, so that Line counts up to where this token begins, not to where the
    // one before it ended.
    last = SkipBlanks(next);
    return Read(next);
}
Tokenizer::Token Tokenizer::PeekNextToken() const {
    std::size_t position = next;
    return Read(position);
}

int Tokenizer::Line() const { return 1 + static_cast<int>(std::ranges::count(std::string_view(text).substr(0, last), '\n')); }

std::size_t Tokenizer::SkipBlanks(std::size_t position) const {
    while (position < text.size()) {
        std::size_t after = position;
        const char32_t c = NextCodePoint(text, after);
        if (!IsWhite(c) && !IsSpace(c)) break;
        position = after;
    }
    return position;
}

Tokenizer::Token Tokenizer::Read(std::size_t& position) const {
    position = SkipBlanks(position);
    if (position >= text.size()) return {TokenType::Eof, ""};

    const char first = text[position];
    if (first == '"') {
        const std::size_t close = text.find('"', position + 1);
        if (close == text.npos) {
            // An unclosed quote uses up the rest of the text, so the next token is Eof.
            position = text.size();
            return {TokenType::Invalid, ""};
        }
        // Taken as it stands, without escapes and in its own case: quotes at 0 and 10 give nine
        // characters from 1.
        Token token{TokenType::String, text.substr(position + 1, close - position - 1)};
        position = close + 1;
        return token;
    }
    if (kSpecial.find(first) != kSpecial.npos) {
        ++position;
        const TokenType type = first == '='   ? TokenType::Assign
                               : first == ';' ? TokenType::Semicolon
                               : first == '{' ? TokenType::OpenBracket
                                              : TokenType::CloseBracket;
        return {type, std::string(1, first)};
    }
    std::size_t end = position;
    while (end < text.size() && kSpecial.find(text[end]) == kSpecial.npos) {
        std::size_t after = end;
        // Only spaces break a word here. Tabs and line ends stay in it, and TrimWhite takes them
        // off its edges, so a name with a line end before its "=" comes out bare, while two words
        // with just a line end between them make one name.
        if (IsSpace(NextCodePoint(text, after))) break;
        end = after;
    }
    const std::string lexeme = ToLower(TrimWhite(std::string_view(text).substr(position, end - position)));
    position = end;
    if (lexeme == "true" || lexeme == "false") return {TokenType::Boolean, lexeme};
    return {IsNumber(lexeme) ? TokenType::Number : TokenType::Ident, lexeme};
}

}   // namespace korvanta
