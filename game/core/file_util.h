#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/bytes.h"
#include "game/core/engine.h"

namespace korvanta {

// The checksum by which saved sections know whether they have changed.
class Crc32 {
public:
    static constexpr std::uint32_t CrcSeed = 0xFFFFFFFF;
    static std::uint32_t ComputeCrc32(ByteView buffer) { return engine::Crc32(buffer); }
    static std::uint32_t ComputeCrc32(std::string_view str);                       // of its ASCII form
    static std::uint32_t ComputeCrc32(std::uint32_t oldCrc, std::uint8_t value);   // one bare step

    void Reset() { crc = 0; }
    void Update(int value);
    void Update(ByteView buffer) { crc = engine::Crc32(buffer, crc); }
    void Update(ByteView buffer, std::size_t offset, std::size_t count) { Update(buffer.subspan(offset, count)); }
    std::int64_t Value() const { return crc; }
    void SetValue(std::int64_t value) { crc = static_cast<std::uint32_t>(value); }

private:
    std::uint32_t crc = 0;
};

// Parts of paths with either kind of slash.
class FileUtil {
public:
    static std::string GetFilePath(std::string_view strFilename);
    static std::string GetFileName(std::string_view strFilename);
    static std::string ExtractFileExt(std::string_view strFilename);   // the name without its extension
    static std::string GetFileExt(std::string_view strFilename);       // with its point
    static std::string ChangeFileExt(std::string_view strFilename, std::string_view strExt);
};

class ZipUnZipUtil {
public:
    static Bytes Zip(std::string_view str) { return Gzip(AsBytes(str)); }
    static std::string Unzip(ByteView bytes);   // throws for what is no gzip data
};

class Hasher {
public:
    static Bytes Hash(std::string_view str);   // twelve digits, half of them random
};

}   // namespace korvanta
