#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "game/core/tokenizer.h"

namespace korvanta {

struct BraceTable;

// Reads the brace syntax and tells a derived class what stands in it, one call for each thing.
class ParserBase {
public:
    virtual ~ParserBase() = default;

    void Reset();   // before a text that has nothing to do with the last one
    bool IsReady() const { return ready; }
    bool LoadFile(std::string_view filename);   // a text resource
    bool ParseFile(std::string_view filename);
    bool Parse() { return Parse(text); }
    bool Parse(std::string_view source);

    // Puts a table into a file of this syntax, whole or not at all.
    static bool Write(const std::string& filename, const BraceTable& data);

protected:
    virtual void OnOpenGroup(const std::string& group) = 0;
    virtual void OnCloseGroup(const std::string& group) = 0;
    virtual void OnAssign(const std::string& varName, bool value) = 0;
    virtual void OnAssign(const std::string& varName, const std::string& value) = 0;
    virtual void OnAssign(const std::string& varName, float value) = 0;
    virtual void OnError(const std::string& error) = 0;

private:
    enum class State { None, Group, Assign, Error };
    using Type = Tokenizer::TokenType;

    void Fail(const std::string& error, const Tokenizer& tokenizer);
    void Take(const Tokenizer::Token& token, Tokenizer& tokenizer);
    void TakeValue(Tokenizer& tokenizer);
    void TakeClose(Tokenizer& tokenizer);

    std::string text, file;   // no file: the text came from elsewhere
    State state = State::None;
    std::vector<std::string> groupStack;
    std::string groupName, varName;
    bool ready = false;
};

}   // namespace korvanta
