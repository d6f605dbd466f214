#include "game/data/save/section_codecs.h"

#include "game/data/save/saved_fields.h"
#include "game/squad/cards/saved_card_fields.h"

namespace korvanta {

// A card is made from its two ids, which come first: the catalogs then give whatever an older profile did not store.
template <> std::shared_ptr<PlayerDataProps> RecordReader<PlayerDataProps>::ReadFromStream(std::size_t deltaSize, ByteReader& reader) {
    constexpr std::uint8_t kPlayerId = 1, kAppearanceId = 2;
    std::string playerId;
    std::shared_ptr<PlayerDataProps> card;
    const std::size_t end = reader.Position() + deltaSize;
    while (reader.Position() < end) {
        const std::uint8_t code = BlockReader::ReadCode(reader);
        const std::size_t size = BlockReader::ReadSize(reader);
        if (code == kPlayerId) playerId = StringVarReader::ReadFromStream(reader);
        else if (code == kAppearanceId) card = std::make_shared<PlayerDataProps>(playerId, StringVarReader::ReadFromStream(reader));
        else if (!detail::ReadField(reader, code, size, card.get())) detail::SkipUnknown(reader, code, size);
    }
    return card;
}

// --- whole sections: a version, the size of the rest, the fields, an end mark ---

constexpr std::int32_t kVersion = 100;   // written, and never looked at: new fields need none

template <class Section> static Bytes WriteSection(const Section& section) {
    ByteWriter writer;
    writer.bytes.reserve(BlockWriter::MaxSize + 6);
    writer.Put(kVersion);
    const std::size_t body = BlockWriter::StartBlock(writer, BlockWriter::DoNotWriteCode);
    detail::WriteFields(writer, section);
    writer.Put(BlockWriter::CodeEndOfStream);
    BlockWriter::EndBlock(writer, body);
    return std::move(writer.bytes);
}

template <class Section> static std::shared_ptr<Section> ReadSection(ByteView buffer, std::string_view name) {
    ByteReader reader(buffer);
    if (buffer.size() < 6) throw std::invalid_argument(Format("{0} bytes are no {1}", buffer.size(), name));
    reader.Skip(sizeof kVersion);
    const std::size_t size = BlockReader::ReadSize(reader);
    const std::size_t end = reader.Position() + size;
    auto section = std::make_shared<Section>(-1);
    try {
        while (reader.Position() < end) {
            const std::uint8_t code = BlockReader::ReadCode(reader);
            if (code == BlockWriter::CodeEndOfStream) break;
            const std::size_t blockSize = BlockReader::ReadSize(reader);
            if (detail::ReadField(reader, code, blockSize, section.get())) continue;
            if constexpr (std::is_same_v<Section, UserDataInfo>) detail::SkipUnknown(reader, code, blockSize);
            else detail::SkipUnknown(reader, code, blockSize, "Code: {0} not recognized, jump to the next one");
        }
    } catch (const EndOfData&) {
        Log::Warning("[UserDataManager]: {0} End of Stream exception ------ ", name);
        section->cutOff = true;
    } catch (const std::exception& failure) {
        Log::Error("[UserDataManager] Error reading {0} stream. Message: {1}", name, failure.what());
        return nullptr;
    }
    return section;
}

Bytes UserDataInfoWriter::WriteToStream(const UserDataInfo& udi) { return WriteSection(udi); }
Bytes UserDataEmblemWriter::WriteToStream(const UserDataEmblem& ude) { return WriteSection(ude); }
Bytes UserDataTeamKitWriter::WriteToStream(const UserDataTeamKit& udtk) { return WriteSection(udtk); }
Bytes UserDataTeamPlayersWriter::WriteToStream(const UserDataTeamPlayers& udtp) { return WriteSection(udtp); }
std::shared_ptr<UserDataInfo> UserDataInfoReader::ReadFromStream(ByteView buffer) {
    return ReadSection<UserDataInfo>(buffer, "UserDataInfo");
}
std::shared_ptr<UserDataEmblem> UserDataEmblemReader::ReadFromStream(ByteView buffer) {
    return ReadSection<UserDataEmblem>(buffer, "UserDataEmblem");
}
std::shared_ptr<UserDataTeamKit> UserDataTeamKitReader::ReadFromStream(ByteView buffer) {
    return ReadSection<UserDataTeamKit>(buffer, "UserDataTeamKit");
}
std::shared_ptr<UserDataTeamPlayers> UserDataTeamPlayersReader::ReadFromStream(ByteView buffer) {
    return ReadSection<UserDataTeamPlayers>(buffer, "UserDataTeamPlayers");
}

}   // namespace korvanta
