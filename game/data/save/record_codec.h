#pragma once
#include <array>
#include <memory>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/log.h"
#include "game/data/save/bit_shift_storage.h"
#include "game/data/save/block_codec.h"
#include "game/store/vocabulary.h"

// Reads and writes any record that lists its saved fields, in the order they are written:
//   template <> struct SavedFields<MatchResult> {
//       static constexpr auto list = std::tuple(SavedField{1, &MatchResult::userGoals}, SavedField{2, &MatchResult::rivalGoals});
//   };
namespace korvanta {

// A list begins with its length, -1 for an absent one. Not all lists treat that alike, and stored profiles rely on it.
// LeftOutWhenEmpty suits any field: profiles that have never had it stay as they were.
enum class AbsentList { Kept, ReadsAsEmpty, WrittenAsEmpty, LeftOutWhenEmpty };

template <class Record, class Value> struct SavedField {
    constexpr SavedField(std::uint8_t code, Value Record::*member, AbsentList absent = AbsentList::Kept)
        : code(code), member(member), absent(absent) {}

    std::uint8_t code;
    Value Record::*member;
    AbsentList absent;
};

template <class Record> struct SavedFields;

// False when two fields share a code, or one has a code that the format keeps for itself.
template <class Record> consteval bool HasSoundCodes() {
    return std::apply(
        [](const auto&... field) {
            std::array<bool, 256> taken{};
            taken[BlockWriter::DoNotWriteCode] = taken[BlockWriter::CodeEndOfStream] = true;
            return (!std::exchange(taken[field.code], true) && ...);
        },
        SavedFields<Record>::list);
}

// A record inside another one: its fields alone, within the size of the block around it.
template <class Record> struct RecordReader {
    static std::shared_ptr<Record> ReadFromStream(std::size_t deltaSize, ByteReader& reader);   // none when it is no use
};

// --- how ---

namespace detail {

template <class> struct ListOf { static constexpr bool value = false; };
template <class T> struct ListOf<SavedList<T>> {
    static constexpr bool value = true;
    using Item = T;
};
template <class T> struct ListOf<std::vector<T>> : ListOf<SavedList<T>> {};   // never absent
template <class> struct SharedOf { static constexpr bool value = false; };
template <class T> struct SharedOf<std::shared_ptr<T>> {
    static constexpr bool value = true;
    using Record = T;
};
template <class Value>
inline constexpr bool kIsPlain = std::is_arithmetic_v<Value> || std::is_enum_v<Value> || std::is_base_of_v<std::string, Value>;

template <class Value> void WriteValue(ByteWriter& writer, const Value& value, AbsentList absent = AbsentList::Kept);
template <class Record> void WriteFields(ByteWriter& writer, const Record& record);

template <class Item> void WriteList(ByteWriter& writer, const std::vector<Item>& list, bool absent) {
    writer.Put(absent ? -1 : static_cast<std::int32_t>(list.size()));
    for (const Item& item : list) {
        if constexpr (kIsPlain<Item>) WriteValue(writer, item);
        else {
            const std::size_t block = BlockWriter::StartBlock(writer, BlockWriter::DoNotWriteCode);
            WriteValue(writer, item);
            BlockWriter::EndBlock(writer, block);
        }
    }
}

template <class Value> void WriteValue(ByteWriter& writer, const Value& value, [[maybe_unused]] AbsentList absent) {
    if constexpr (std::is_enum_v<Value>) writer.Put(static_cast<std::int32_t>(value));
    else if constexpr (std::is_arithmetic_v<Value>) writer.Put(value);
    else if constexpr (std::is_same_v<Value, BitShiftStorage>) writer.Put(value.bits);
    else if constexpr (std::is_same_v<Value, SavedText>) StringVarWriter::WriteToStream(writer, value);
    else if constexpr (std::is_same_v<Value, std::string>) StringVarWriter::WritePresent(writer, value);
    else if constexpr (requires { value.IsAbsent(); }) WriteList(writer, value, value.IsAbsent() && absent != AbsentList::WrittenAsEmpty);
    else if constexpr (ListOf<Value>::value) WriteList(writer, value, false);
    else if constexpr (SharedOf<Value>::value) WriteFields(writer, *value);
    else WriteFields(writer, value);
}

template <class Value> Value ReadValue(ByteReader& reader, std::size_t size, AbsentList absent = AbsentList::Kept);

template <class Item> SavedList<Item> ReadList(ByteReader& reader, AbsentList absent) {
    const auto count = reader.Take<std::int32_t>();
    if (count < -1) throw std::invalid_argument("a list with a length of " + ToText(std::int64_t{count}));
    if (count == -1) return absent == AbsentList::ReadsAsEmpty ? SavedList<Item>() : SavedList<Item>::Absent();
    // Every item takes a byte at least: more than that cannot follow.
    if (static_cast<std::size_t>(count) > reader.Left()) throw EndOfData();
    SavedList<Item> list;
    list.reserve(static_cast<std::size_t>(count));
    for (std::int32_t i = 0; i < count; ++i) {
        if constexpr (kIsPlain<Item>) list.push_back(ReadValue<Item>(reader, 0));
        else {
            const std::size_t size = BlockReader::ReadSize(reader);
            Item item = ReadValue<Item>(reader, size);
            if constexpr (SharedOf<Item>::value)
                if (!item) continue;
            list.push_back(std::move(item));
        }
    }
    return list;
}

// Only records go by the size of their block; any other value ends where it ends.
template <class Value> Value ReadValue(ByteReader& reader, [[maybe_unused]] std::size_t size, [[maybe_unused]] AbsentList absent) {
    if constexpr (std::is_enum_v<Value>) return static_cast<Value>(reader.Take<std::int32_t>());
    else if constexpr (std::is_arithmetic_v<Value>) return reader.Take<Value>();
    else if constexpr (std::is_same_v<Value, BitShiftStorage>) return {reader.Take<std::uint64_t>()};
    else if constexpr (std::is_base_of_v<std::string, Value>) return StringVarReader::ReadFromStream(reader);
    else if constexpr (ListOf<Value>::value) return ReadList<typename ListOf<Value>::Item>(reader, absent);
    else if constexpr (SharedOf<Value>::value) return RecordReader<typename SharedOf<Value>::Record>::ReadFromStream(size, reader);
    else return *RecordReader<Value>::ReadFromStream(size, reader);
}

template <class Value> bool IsEmpty(const Value& value) {
    if constexpr (requires { value.empty(); }) return value.empty();
    else if constexpr (requires { value == Value{}; }) return value == Value{};
    else {   // a record, or flags
        ByteWriter written, empty;
        WriteValue(written, value), WriteValue(empty, Value{});
        return written.bytes == empty.bytes;
    }
}

template <class Record> void WriteFields(ByteWriter& writer, const Record& record) {
    static_assert(HasSoundCodes<Record>(), "each saved field needs a code of its own, from 1 to 254");
    const auto write = [&](const auto& field) {
        if (field.absent == AbsentList::LeftOutWhenEmpty && IsEmpty(record.*field.member)) return;
        const std::size_t block = BlockWriter::StartBlock(writer, field.code);
        WriteValue(writer, record.*field.member, field.absent);
        BlockWriter::EndBlock(writer, block);
    };
    std::apply([&](const auto&... field) { (write(field), ...); }, SavedFields<Record>::list);
}

// Reads one block into the record, or past it when there is none yet. False for a code that the record does not have.
template <class Record> bool ReadField(ByteReader& reader, std::uint8_t code, std::size_t size, Record* record) {
    const auto read = [&]<class Value>(const SavedField<Record, Value>& field) {
        if (field.code != code) return false;
        Value value = ReadValue<Value>(reader, size, field.absent);
        if (record) record->*field.member = std::move(value);
        return true;
    };
    return std::apply([&](const auto&... field) { return (read(field) || ...); }, SavedFields<Record>::list);
}

inline void SkipUnknown(ByteReader& reader, std::uint8_t code, std::size_t size,
                        std::string_view message = "Code: {0} not recognized, jump to the next one. Jump {1} bytes forward.") {
    Log::Info(message, code, size);
    reader.Skip(size);
}

}   // namespace detail

template <class Record> std::shared_ptr<Record> RecordReader<Record>::ReadFromStream(std::size_t deltaSize, ByteReader& reader) {
    auto record = std::make_shared<Record>();
    const std::size_t end = reader.Position() + deltaSize;
    while (reader.Position() < end) {
        const std::uint8_t code = BlockReader::ReadCode(reader);
        const std::size_t size = BlockReader::ReadSize(reader);
        if (!detail::ReadField(reader, code, size, record.get())) detail::SkipUnknown(reader, code, size);
    }
    return record;
}

}   // namespace korvanta
