#pragma once
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/json.h"

// How the catalog and user-data protocol writes its arguments and answers.
namespace korvanta::backend {

// Why a command is not done, as its sender hears it.
struct Refusal : std::runtime_error {
    using runtime_error::runtime_error;
};

std::string Result(std::string_view payload);   // "[res]…[/res]"
std::string Failure(std::string_view reason);   // "[err]…[/err]"
std::string Encoded(std::string_view text);     // as Base64
std::string EncodedJson(const engine::Json& json);

// The arguments of a command, with points between them. What is missing or malformed is refused.
class Arguments {
public:
    Arguments(std::string_view text, std::size_t count);   // the last one takes all that is left

    std::int64_t Number(std::size_t index) const;   // as it stands
    const std::string& Plain(std::size_t index) const { return parts[index]; }
    std::string Text(std::size_t index) const;   // from Base64
    std::int64_t EncodedNumber(std::size_t index) const;
    engine::Json Record(std::size_t index) const;   // a JSON object, from Base64

private:
    std::vector<std::string> parts;
};

}   // namespace korvanta::backend
