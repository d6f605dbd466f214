/*
 * Reads text made of named groups in braces and of assignments ended by semicolons, and reports
 * each to a derived class as it is met. One loop pulls tokens and hands each to a step that looks
 * one token ahead to check what may follow. The names of open groups lie on a stack, so a closing
 * brace can be reported with the name of its group. The first error ends the loop, but calls made
 * before it are not taken back. Names, stack and state outlive a parse, so an unrelated text needs
 * a reset first. A separate writer turns a table into the same syntax.
 */
#include "game/core/parser_base.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/scene/resources.h"
#include "game/core/engine.h"
#include "game/core/generic_parser.h"

namespace korvanta {

void ParserBase::Reset() {
    text.clear();
    file.clear();
    state = State::None;
    groupStack.clear();
    groupName.clear();
    varName.clear();
    ready = false;
}

// Only loads the text; the name is kept to head error messages. On failure the text and name of an
// earlier load stay as they were.
bool ParserBase::LoadFile(std::string_view filename) {
    const auto asset = Resources::Load<TextAsset>(filename);
    if (!asset) {
        OnError("Error opening file: " + std::string(filename));
        return false;
    }
    text = asset->text;
    file = std::string(filename) + ".txt";
    return true;
}

bool ParserBase::ParseFile(std::string_view filename) { return LoadFile(filename) && Parse(text); }

// Sets the state that makes the loop in Parse stop after the current token. File and line are
// given only when the text came from a resource.
void ParserBase::Fail(const std::string& error, const Tokenizer& tokenizer) {
    state = State::Error;
    OnError(file.empty() ? error : Format("{0}:{1}: {2}", file, tokenizer.Line(), error));
}

bool ParserBase::Parse(std::string_view source) {
    Tokenizer tokenizer(source);
    for (;;) {
        const Tokenizer::Token token = tokenizer.GetNextToken();
        if (token.Type == Type::Invalid) {
            Fail("Tokenizer error: invalid token!", tokenizer);
            return false;
        }
        if (token.Type == Type::Eof) {
            // With no reset after an earlier error, even an empty text fails here.
            if (state != State::Error) ready = true;
            return state != State::Error;
        }
        Take(token, tokenizer);
        if (state == State::Error) return false;
    }
}

// For "speed = 5;" the name comes first: the peek sees the assignment sign and only stores
// "speed". The loop then brings the sign itself, and TakeValue consumes the 5 and the semicolon.
void ParserBase::Take(const Tokenizer::Token& token, Tokenizer& tokenizer) {
    if (token.Type == Type::Ident) {
        const Type after = tokenizer.PeekNextToken().Type;
        if (after == Type::Assign) varName = token.Value, state = State::Assign;
        else if (after == Type::OpenBracket) groupName = token.Value, state = State::Group;
        else Fail("Parser error: Open bracket or assignment expected!", tokenizer);
    } else if (token.Type == Type::Assign) {
        TakeValue(tokenizer);
    } else if (token.Type == Type::OpenBracket) {
        // The group is pushed and reported before its content is checked. A name must follow the
        // brace, so an empty group is an error that the derived class hears of after OnOpenGroup.
        groupStack.push_back(groupName);
        OnOpenGroup(groupName);
        if (tokenizer.PeekNextToken().Type != Type::Ident) Fail("Parser error: Identifier expected!", tokenizer);
    } else if (token.Type == Type::CloseBracket) {
        TakeClose(tokenizer);
    }
}

// Peeks before consuming, so a token that is no value stays in place when the error is raised. The
// kind of token picks the OnAssign overload, and a number that cannot be parsed counts as 0.
void ParserBase::TakeValue(Tokenizer& tokenizer) {
    const Tokenizer::Token value = tokenizer.PeekNextToken();
    if (value.Type != Type::String && value.Type != Type::Number && value.Type != Type::Boolean) {
        Fail("Parser error: a number or a string was expected.", tokenizer);
        return;
    }
    tokenizer.GetNextToken();
    if (value.Type == Type::String) OnAssign(varName, value.Value);
    else if (value.Type == Type::Number) OnAssign(varName, static_cast<float>(ParseNumber(value.Value).value_or(0)));
    else OnAssign(varName, value.Value == "true");
    // The value has already been reported by now, so a missing semicolon still leaves the
    // assignment with the derived class.
    if (tokenizer.PeekNextToken().Type != Type::Semicolon) Fail("Parser error: Semicolon expected!", tokenizer);
    else tokenizer.GetNextToken();
}

void ParserBase::TakeClose(Tokenizer& tokenizer) {
    if (groupStack.empty()) {
        Fail("Parser error: Closing a non existent block!", tokenizer);
        return;
    }
    // Taken from the stack because groupName holds the group named last, which may be an inner one
    // that is closed already.
    groupName = groupStack.back();
    groupStack.pop_back();
    OnCloseGroup(groupName);
    const Type after = tokenizer.PeekNextToken().Type;
    // After a closing brace may come a name, the end of the text, or another closing brace while
    // an outer group is still open.
    if (after == Type::CloseBracket && groupStack.empty()) Fail("Parser error: Closing a non existent block!", tokenizer);
    else if (after != Type::Eof && after != Type::CloseBracket && after != Type::Ident)
        Fail("Parser error: Identifier expected!", tokenizer);
}

// Writes one level of the table and calls itself for inner tables with one more tab. A group "a"
// holding the text "x" under "b" gives a, then {, then a tab and b = "x"; and then }, each on its
// own line. An inner pointer must hold a table, as it is followed directly.
static void AppendTable(std::string& out, const BraceTable& table, std::size_t depth) {
    const std::string tabs(depth, '\t');
    for (const auto& [key, value] : table.entries) {
        out += tabs + key;
        if (const auto* inner = std::get_if<std::shared_ptr<BraceTable>>(&value)) {
            out += "\n" + tabs + "{\n";
            AppendTable(out, **inner, depth + 1);
            out += tabs + "}";
        } else if (const auto* words = std::get_if<std::string>(&value)) {
            out += " = \"" + *words + "\";";
        } else if (const auto* number = std::get_if<float>(&value)) {
            out += " = " + ToText(*number) + ";";
        } else {
            out += std::get<bool>(value) ? " = True;" : " = False;";
        }
        out += "\n";
    }
}

// Builds the whole text in memory first, so the file is written in a single call.
bool ParserBase::Write(const std::string& filename, const BraceTable& data) {
    std::string out;
    AppendTable(out, data, 0);
    if (WriteFile(filename, out + "\n")) return true;
    Log::Error("Cannot write {0}", filename);
    return false;
}

}   // namespace korvanta
