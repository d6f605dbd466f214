#include "game/data/save/block_codec.h"

#include "engine/base/text.h"

namespace korvanta {

ByteView ByteReader::Take(std::size_t size) {
    if (size > Left()) throw EndOfData();
    const ByteView taken = bytes.subspan(position, size);
    position += size;
    return taken;
}

std::size_t BlockWriter::StartBlock(ByteWriter& writer, std::uint8_t code) {
    if (code != DoNotWriteCode) writer.Put(code);
    const std::size_t dataSizeRefPos = writer.bytes.size();
    writer.Put(std::uint16_t{0});
    return dataSizeRefPos;
}

void BlockWriter::EndBlock(ByteWriter& writer, std::size_t dataSizeRefPos) {
    const std::size_t size = writer.bytes.size() - dataSizeRefPos - 2;
    if (size > MaxSize) throw std::length_error(Format("{0} bytes, where {1} are the most a record holds", size, MaxSize));
    writer.bytes[dataSizeRefPos] = static_cast<std::uint8_t>(size);
    writer.bytes[dataSizeRefPos + 1] = static_cast<std::uint8_t>(size >> 8);
}

void StringVarWriter::WritePresent(ByteWriter& writer, std::string_view text) {
    writer.Put(std::uint8_t{1});
    std::size_t length = text.size();
    for (; length >= 0x80; length >>= 7) writer.Put(static_cast<std::uint8_t>(length | 0x80));
    writer.Put(static_cast<std::uint8_t>(length));
    writer.Put(AsBytes(text));
}

SavedText StringVarReader::ReadFromStream(ByteReader& reader) {
    if (!reader.Take<bool>()) return SavedText::Absent();
    std::uint64_t length = 0;
    for (int shift = 0;; shift += 7) {
        if (shift > 28) throw std::invalid_argument("a text with a malformed length");
        const auto group = reader.Take<std::uint8_t>();
        length |= std::uint64_t{group & 0x7Fu} << shift;
        if (group < 0x80) break;
    }
    return std::string(AsText(reader.Take(length)));
}

}   // namespace korvanta
