#pragma once
#include <array>
#include <optional>
#include <string_view>
#include <type_traits>
#include <utility>

// Names of enumerators, read from the compiler, so that data can use them without a second list.
namespace engine {

// Enumerations are searched from -1 to 127. One that goes further says so:
// template <> inline constexpr std::pair<int, int> engine::kEnumRange<Wide> = {0, 300};
template <class E> inline constexpr std::pair<int, int> kEnumRange = {-1, 127};

namespace detail {
template <auto Value> constexpr std::string_view EnumeratorName() {
    // "... [with auto Value = Kind::Name; ...]", or "(Kind)5" where no enumerator has the value
    std::string_view text = __PRETTY_FUNCTION__;
    const auto begin = text.find("Value = ") + 8;
    text = text.substr(begin, text.find_first_of(";]", begin) - begin);
    if (text.front() == '(' || text.front() == '-' || (text.front() >= '0' && text.front() <= '9')) return {};
    const auto colon = text.rfind(':');
    return colon == text.npos ? text : text.substr(colon + 1);
}
template <class E, int First, std::size_t... I> constexpr auto EnumeratorNames(std::index_sequence<I...>) {
    return std::array<std::string_view, sizeof...(I)>{EnumeratorName<static_cast<E>(First + static_cast<int>(I))>()...};
}
template <class E>
inline constexpr auto kEnumeratorNames = EnumeratorNames<E, kEnumRange<E>.first>(
    std::make_index_sequence<static_cast<std::size_t>(kEnumRange<E>.second - kEnumRange<E>.first + 1)>{});
}   // namespace detail

// Empty for a value without a name.
template <class E> constexpr std::string_view EnumName(E value) {
    const long long index = static_cast<long long>(value) - kEnumRange<E>.first;
    if (index < 0 || index >= static_cast<long long>(detail::kEnumeratorNames<E>.size())) return {};
    return detail::kEnumeratorNames<E>[index];
}

template <class E> constexpr std::optional<E> EnumFromName(std::string_view name) {
    for (std::size_t i = 0; i < detail::kEnumeratorNames<E>.size(); ++i)
        if (!name.empty() && detail::kEnumeratorNames<E>[i] == name) return static_cast<E>(kEnumRange<E>.first + static_cast<int>(i));
    return std::nullopt;
}

}   // namespace engine
