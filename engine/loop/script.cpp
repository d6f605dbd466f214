#include "engine/loop/script.h"

#include <map>

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/input/bindings.h"
#include "engine/render/graphics.h"
#include "engine/scene/object.h"
#include "engine/scene/scenes.h"
#include "engine/scene/world.h"

namespace engine {

namespace {

using Words = std::vector<std::string>;

struct Command {
    ScriptCommandKind kind;
    std::function<std::string(const Words&)> run;
};

std::map<std::string, Command>& Commands() {
    static std::map<std::string, Command> commands;
    return commands;
}

std::optional<double> Seconds(const std::string& word) { return ParseNumber(Split(word, "s")[0]); }   // as 30s

// Simulated seconds for which a line is tried
double Patience(const Words& line) { return line.size() == 3 && line[0] == "wait" ? Seconds(line[2]).value_or(0) : 60; }

std::string CannotRead(const std::string& what) { return "cannot read \"" + what + "\""; }

std::string PressKey(const Words& words) {
    const bool isHalf = words.size() == 2 && (words[0] == "down" || words[0] == "up");
    const auto key = words.empty() ? std::nullopt : EnumFromName<Key>(words.back());
    if (!key || (words.size() > 1 && !isHalf)) return CannotRead(Join(words, " "));
    const auto feed = [&](bool down) { Input::Feed({.kind = Input::Signal::Kind::Key, .code = static_cast<int>(*key), .down = down}); };
    if (!isHalf || words[0] == "down") feed(true);
    if (!isHalf || words[0] == "up") feed(false);
    return "";
}

std::string PressPad(const Words& words) {
    if (words.empty()) return CannotRead("");
    if (words[0] == "gone") return Input::Feed({.kind = Input::Signal::Kind::PadGone}), "";
    if (const auto axis = EnumFromName<PadAxis>(words[0]); axis && words.size() == 2) {
        const auto value = ParseNumber(words[1]);
        if (!value) return CannotRead(words[1]);
        Input::Feed({.kind = Input::Signal::Kind::PadAxis, .code = static_cast<int>(*axis), .value = static_cast<float>(*value)});
        return "";
    }
    const auto button = EnumFromName<PadButton>(words[0]);
    if (!button) return CannotRead(words[0]);
    for (const bool down : {true, false})
        Input::Feed({.kind = Input::Signal::Kind::PadButton, .code = static_cast<int>(*button), .down = down});
    return "";
}

std::string Type(const Words& words) {
    if (words.size() != 1) return "type takes one text in quotes";
    Input::Feed({.kind = Input::Signal::Kind::Text, .text = words[0]});
    return "";
}

std::optional<double> Hours(const Words& words) { return words.size() == 1 ? ParseNumber(Split(words[0], "h")[0]) : std::nullopt; }

std::string Away(const Words& words) {
    Clock::SetWallClock(Hours(words).value_or(0) * 3600);
    LookAway();
    return "";
}

// As a phone does when somebody calls.
std::string Minimise(const Words& words) {
    const auto hours = Hours(words);
    if (!hours) return "minimise takes hours, as 2h";
    Input::Feed({.kind = Input::Signal::Kind::LoseAll});
    World::RunAppFocus(false);
    World::RunAppPause(true);
    Clock::SetWallClock(*hours * 3600);
    World::RunAppPause(false);
    World::RunAppFocus(true);
    return "";
}

// As by its edge; a real window keeps its own size and shows the picture in it.
std::string PullWindow(const Words& words) {
    const auto width = words.size() == 2 ? ParseInteger(words[0]) : std::nullopt, height = width ? ParseInteger(words[1]) : std::nullopt;
    if (!height) return "window takes a width and a height in pixels";
    Graphics::SetScreenSize(static_cast<int>(*width), static_cast<int>(*height));
    return "";
}

std::string WaitFor(const Words& words) {
    if (words.empty() || words.size() > 2 || (words.size() == 2 && !Seconds(words[1]))) return CannotRead(Join(words, " "));
    return FindObject(words[0]) ? "" : kLater;
}

std::string OpenScene(const Words& words) {
    if (words.size() != 1) return CannotRead(Join(words, " "));
    Scenes::Clear();   // also what would survive a load: the scene brings what it needs
    Scenes::Load(words[0]);
    return "";
}

void AddCommands() {
    static bool done = false;
    if (std::exchange(done, true)) return;
    AddScriptCommand("key", ScriptCommandKind::Once, PressKey);
    AddScriptCommand("pad", ScriptCommandKind::Once, PressPad);
    AddScriptCommand("type", ScriptCommandKind::Once, Type);
    AddScriptCommand("away", ScriptCommandKind::Once, Away);
    AddScriptCommand("minimise", ScriptCommandKind::Once, Minimise);
    AddScriptCommand("window", ScriptCommandKind::Once, PullWindow);
    AddScriptCommand("scene", ScriptCommandKind::Once, OpenScene);
    AddScriptCommand("wait", ScriptCommandKind::Waits, WaitFor);
}

}   // namespace

void AddScriptCommand(std::string name, ScriptCommandKind kind, std::function<std::string(const Words&)> run) {
    Commands()[std::move(name)] = {kind, std::move(run)};
}

Words Script::SplitWords(std::string_view line) {
    Words words;
    for (std::size_t at = 0; at < line.size();) {
        if (line[at] == ' ' || line[at] == '\t' || line[at] == '\r') {
            ++at;
            continue;
        }
        if (line[at] == '#') break;
        const bool quoted = line[at] == '"';
        const auto end = std::min(quoted ? line.find('"', at + 1) : line.find_first_of(" \t\r", at), line.size());
        words.emplace_back(line.substr(at + quoted, end - at - quoted));
        at = end + quoted;
    }
    return words;
}

std::unique_ptr<Script> Script::Read(const std::filesystem::path& file, std::filesystem::path pictures, std::string& problem) {
    AddCommands();
    const auto text = ReadFile(file);
    if (!text) {
        problem = "There is no script " + file.string();
        return nullptr;
    }
    auto script = std::make_unique<Script>();
    script->file = file;
    script->pictures = std::move(pictures);
    int number = 0;
    for (const auto& line : Split(*text, "\n")) {
        ++number;
        Words words = SplitWords(line);
        if (words.empty()) continue;
        static const Words own{"advance", "picture", "quit", "kill"};
        if (!Commands().contains(words[0]) && std::find(own.begin(), own.end(), words[0]) == own.end()) {
            problem = Format("{0}:{1}: there is no command \"{2}\"", file.string(), number, words[0]);
            return nullptr;
        }
        script->lines.push_back({number, std::string(Trim(line)), std::move(words)});
    }
    return script;
}

std::string Script::SavePicture(const std::string& name) const {
    if (!Graphics::IsOpen()) return "nothing is drawn in this run";
    const Picture picture = Graphics::ReadScreen();
    return picture.Write(pictures / name) ? "" : "cannot write " + (pictures / name).string();
}

std::string Script::Run(const Line& line) {
    const Words arguments(line.words.begin() + 1, line.words.end());
    const std::string& name = line.words[0];
    if (name == "picture") return arguments.size() == 1 ? SavePicture(arguments[0]) : CannotRead(line.text);
    if (name == "advance") {
        if (arguments.size() == 2 && arguments[1].starts_with("frame")) {
            const auto frames = ParseInteger(arguments[0]);
            if (!frames) return CannotRead(arguments[0]);
            restsUntilFrame = Clock::Frame() + *frames;
            return "";
        }
        const auto seconds = arguments.size() == 1 ? Seconds(arguments[0]) : std::nullopt;
        if (!seconds) return CannotRead(line.text);
        restsUntil = Clock::RealNow() + *seconds;
        return "";
    }
    const Command& command = Commands().at(name);
    std::string answer = command.run(arguments);
    // What a script asks for may still be on its way to the screen.
    if (!answer.empty() && (command.kind == ScriptCommandKind::Waits || answer == kLater) &&
        Clock::RealNow() - lineSince < Patience(line.words))
        return kLater;
    return answer == kLater ? "waited in vain" : answer;
}

void Script::Fail(const Line& line, const std::string& why) {
    failure = Format("{0}:{1}: {2}: {3}", file.string(), line.number, line.text, why);
    Log::Error("{0}", failure);
    if (Graphics::IsOpen()) {
        const std::string name = file.stem().string() + "-failed.png";
        if (SavePicture(name).empty()) Log::Error("That moment: {0}", (pictures / name).string());
    }
}

bool Script::Step() {
    if (HasFailed()) return false;
    if (Clock::RealNow() < restsUntil || Clock::Frame() < restsUntilFrame) return true;
    if (next == lines.size()) return true;   // the player leaves the game running; "quit" ends it
    const Line& line = lines[next];
    if (line.words[0] == "quit") return false;
    if (line.words[0] == "kill") std::_Exit(EXIT_SUCCESS);
    if (lineSince == 0) lineSince = std::max(Clock::RealNow(), 1e-9);
    const std::string answer = Run(line);
    if (answer == kLater) return true;
    lineSince = 0;
    ++next;
    if (answer.empty()) return true;
    Fail(line, answer);
    return false;
}

}   // namespace engine
