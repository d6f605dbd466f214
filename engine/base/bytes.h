#pragma once
#include <array>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

using Bytes = std::vector<std::uint8_t>;
using ByteView = std::span<const std::uint8_t>;

inline ByteView AsBytes(std::string_view text) { return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()}; }
inline std::string_view AsText(ByteView bytes) { return {reinterpret_cast<const char*>(bytes.data()), bytes.size()}; }

std::string ToBase64(ByteView bytes);
std::optional<Bytes> FromBase64(std::string_view text);   // skips white space; none when malformed
std::string ToHex(ByteView bytes);

// zlib streams and gzip files. A result larger than `limit` counts as damaged.
Bytes Deflate(ByteView bytes);
std::optional<Bytes> Inflate(ByteView bytes, std::size_t limit = 64u << 20);
Bytes Gzip(ByteView bytes);
std::optional<Bytes> Gunzip(ByteView bytes, std::size_t limit = 64u << 20);

std::uint32_t Crc32(ByteView bytes, std::uint32_t before = 0);
std::array<std::uint8_t, 20> Sha1(ByteView bytes);
std::array<std::uint8_t, 32> Sha256(ByteView bytes);

using AesBlock = std::array<std::uint8_t, 16>;
// AES-128 in CBC mode with PKCS#7 padding.
Bytes EncryptAes(ByteView plain, const AesBlock& key, const AesBlock& vector);
std::optional<Bytes> DecryptAes(ByteView cipher, const AesBlock& key, const AesBlock& vector);
// PBKDF1 with SHA-1, first 16 bytes.
AesBlock KeyFromPhrase(std::string_view phrase, ByteView salt, int rounds);

void FillRandom(std::span<std::uint8_t> bytes);   // from the system, fit for keys and tokens

}   // namespace engine
