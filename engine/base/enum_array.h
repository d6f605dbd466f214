#pragma once
#include <array>
#include <cstddef>

namespace engine {

// Something for each enumerator below the one that counts them: EnumArray<Colour, Mood::TotalNum>.
template <class T, auto Count> struct EnumArray : std::array<T, static_cast<std::size_t>(Count)> {
    using Places = std::array<T, static_cast<std::size_t>(Count)>;
    using Places::operator[];
    constexpr T& operator[](decltype(Count) place) { return Places::operator[](static_cast<std::size_t>(place)); }
    constexpr const T& operator[](decltype(Count) place) const { return Places::operator[](static_cast<std::size_t>(place)); }
};

}   // namespace engine
