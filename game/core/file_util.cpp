/*
 * Small helpers for checksums, path texts, gzip and a digit string made from text. The path
 * functions only cut strings and never touch the disk.
 */
#include "game/core/file_util.h"

#include <stdexcept>

#include "engine/base/random.h"
#include "engine/base/text.h"

namespace korvanta {

std::uint32_t Crc32::ComputeCrc32(std::string_view str) { return ComputeCrc32(AsBytes(ToAscii(str))); }

std::uint32_t Crc32::ComputeCrc32(std::uint32_t oldCrc, std::uint8_t value) {
    // The running sum keeps its complement: take it off before and put it back after.
    return ~engine::Crc32(ByteView(&value, 1), ~oldCrc);
}

void Crc32::Update(int value) {
    // Keeps the lowest eight bits: 0x141 counts as 0x41.
    const auto byte = static_cast<std::uint8_t>(value);
    Update(ByteView(&byte, 1));
}

static std::size_t LastSlash(std::string_view text) {
    const auto slash = text.rfind('/');
    // A backslash is looked for only when there is no forward slash at all, so "a/b\c" is split at
    // the forward slash.
    return slash == text.npos ? text.rfind('\\') : slash;
}

std::string FileUtil::GetFilePath(std::string_view strFilename) {
    const auto slash = LastSlash(strFilename);
    return std::string(slash == strFilename.npos ? "" : strFilename.substr(0, slash));
}

// Without a slash the position is npos, and npos + 1 wraps to 0, which yields the whole name.
std::string FileUtil::GetFileName(std::string_view strFilename) { return std::string(strFilename.substr(LastSlash(strFilename) + 1)); }
// Cuts at the last point: "a.tar.gz" gives "a.tar". Without a point npos takes the whole text.
std::string FileUtil::ExtractFileExt(std::string_view strFilename) { return std::string(strFilename.substr(0, strFilename.rfind('.'))); }

std::string FileUtil::GetFileExt(std::string_view strFilename) {
    const auto point = strFilename.rfind('.');
    return std::string(strFilename.substr(point == strFilename.npos ? 0 : point));
}

// strExt has to bring its own point: "save.dat" with ".bak" gives "save.bak". A name without a
// point stays as it is.
std::string FileUtil::ChangeFileExt(std::string_view strFilename, std::string_view strExt) {
    const auto point = strFilename.rfind('.');
    return point == strFilename.npos ? std::string(strFilename) : std::string(strFilename.substr(0, point)).append(strExt);
}

std::string ZipUnZipUtil::Unzip(ByteView bytes) {
    const auto plain = Gunzip(bytes);
    if (!plain) throw std::invalid_argument("not gzip data");
    return std::string(AsText(*plain));
}

Bytes Hasher::Hash(std::string_view str) {
    int x[2] = {0, 0};
    // Folds bytes at even places into x[0] and at odd places into x[1]; the last byte of an odd
    // length is left out. The unsigned cast keeps both within 0 to 255, so each fits three digits.
    for (std::size_t i = 0; i < str.size() / 2 * 2; ++i) x[i % 2] ^= static_cast<std::uint8_t>(str[i]);
    const int first = Random::Range(0, 999), second = Random::Range(0, 999);
    // For "ab" with 5 and 42 drawn, the text is "005097042098".
    const std::string text = Format("{0:000}{1:000}{2:000}{3:000}", first, x[0], second, x[1]);
    return {text.begin(), text.end()};
}

}   // namespace korvanta
