#pragma once
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <stdexcept>
#include <string_view>

#include "engine/base/bytes.h"
#include "game/core/engine.h"
#include "game/data/save/saved.h"

// The format of everything in the profile. A record is a run of blocks: a code that names the field, the size of what
// follows in 16 bits, and the value. Readers skip codes they do not know, so that older games read newer profiles.
// Numbers are little-endian.
namespace korvanta {

// Bytes that grow at their end.
class ByteWriter {
public:
    template <class T>
    requires std::is_arithmetic_v<T>
    void Put(T value) {
        const auto* first = reinterpret_cast<const std::uint8_t*>(&value);
        bytes.insert(bytes.end(), first, first + sizeof value);
    }
    void Put(ByteView more) { bytes.insert(bytes.end(), more.begin(), more.end()); }

    Bytes bytes;
};

// Thrown when a value runs past the end of the bytes.
struct EndOfData : std::runtime_error {
    EndOfData() : std::runtime_error("the data ends early") {}
};

class ByteReader {
public:
    explicit ByteReader(ByteView bytes) : bytes(bytes) {}

    template <class T>
    requires std::is_arithmetic_v<T> T Take() {
        if constexpr (std::same_as<T, bool>) return Take<std::uint8_t>() != 0;
        else {
            T value;
            std::memcpy(&value, Take(sizeof value).data(), sizeof value);
            return value;
        }
    }
    ByteView Take(std::size_t size);
    void Skip(std::size_t size) { Take(size); }
    std::size_t Position() const { return position; }
    std::size_t Left() const { return position < bytes.size() ? bytes.size() - position : 0; }

private:
    ByteView bytes;
    std::size_t position = 0;
};

struct BlockWriter {
    static constexpr std::uint8_t DoNotWriteCode = 0;      // for blocks that need no name: list items and whole records
    static constexpr std::uint8_t CodeEndOfStream = 255;   // closes a section's record
    static constexpr std::size_t MaxSize = 65'535;

    // Answers where the size stands, which EndBlock fills in. Throws std::length_error for more than a block can hold.
    static std::size_t StartBlock(ByteWriter& writer, std::uint8_t code);
    static void EndBlock(ByteWriter& writer, std::size_t dataSizeRefPos);
};

struct BlockReader {
    static std::uint8_t ReadCode(ByteReader& reader) { return reader.Take<std::uint8_t>(); }
    static std::size_t ReadSize(ByteReader& reader) { return reader.Take<std::uint16_t>(); }
};

// A text that may be absent: a byte that says so, its length in groups of seven bits, its UTF-8 bytes.
struct StringVarWriter {
    static void WriteToStream(ByteWriter& writer, const SavedText& text) {
        text.IsAbsent() ? writer.Put(std::uint8_t{0}) : WritePresent(writer, text);
    }
    static void WritePresent(ByteWriter& writer, std::string_view text);
};
struct StringVarReader {
    static SavedText ReadFromStream(ByteReader& reader);
};

}   // namespace korvanta
