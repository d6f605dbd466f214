#pragma once
#include <string>
#include <string_view>

namespace korvanta {

// Cuts texts of named groups in braces and assignments into tokens:
//   mainMenu { speed = 2.5; title = "Main Menu"; loops = true; }
// Names end at a blank or a special character, not at a line's end, and arrive in lower case.
class Tokenizer {
public:
    enum class TokenType { Invalid, OpenBracket, CloseBracket, Ident, Assign, Semicolon, String, Number, Boolean, Eof };
    struct Token {
        TokenType Type;
        std::string Value;
    };

    explicit Tokenizer(std::string_view text);
    void Reset();
    Token GetNextToken();
    Token PeekNextToken() const;
    int Line() const;   // of the last token

private:
    Token Read(std::size_t& position) const;
    std::size_t SkipBlanks(std::size_t position) const;
    std::string text;
    std::size_t last = 0, next = 0;   // where the last token begins, and behind it
};

}   // namespace korvanta
