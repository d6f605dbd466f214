/*
 * Converts bytes to and from text forms, packs and unpacks them with zlib, and hashes, encrypts
 * and randomizes them with OpenSSL. Compress and Expand serve both zlib and gzip, told apart by a
 * window setting; Digest and RunAes do the same for the hashes and for both directions of AES.
 * Malformed input comes back as an empty optional, while a library that refuses to work raises an
 * exception.
 */
#include "engine/base/bytes.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#define ZLIB_CONST
#include <zlib.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

namespace engine {

static constexpr std::string_view kBase64 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string ToBase64(ByteView bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        const std::size_t count = std::min<std::size_t>(3, bytes.size() - i);
        std::uint32_t group = 0;
        for (std::size_t k = 0; k < 3; ++k) group = group << 8 | (k < count ? bytes[i + k] : 0);
        // A group of `count` bytes fills count + 1 digits, the rest is padding. The single byte
        // 0x4D makes the group 0x4D0000, whose first digits are 19 and 16: "TQ==".
        for (std::size_t k = 0; k < 4; ++k) text += k <= count ? kBase64[group >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

std::optional<Bytes> FromBase64(std::string_view text) {
    static const auto values = [] {
        std::array<int, 256> table;
        table.fill(-1);
        for (std::size_t i = 0; i < kBase64.size(); ++i) table[static_cast<unsigned char>(kBase64[i])] = static_cast<int>(i);
        return table;
    }();
    Bytes bytes;
    bytes.reserve(text.size() / 4 * 3);
    std::uint32_t group = 0;
    int digits = 0, padding = 0;
    for (const char c : text) {
        if (c == ' ' || (c >= '\t' && c <= '\r')) continue;
        const int value = values[static_cast<unsigned char>(c)];
        // At most two '=' may come, and after the first one no other digit.
        if (c == '=' ? ++padding > 2 : (value < 0 || padding > 0)) return std::nullopt;
        group = group << 6 | static_cast<std::uint32_t>(std::max(value, 0));
        if (++digits % 4) continue;
        // The group is not cleared between rounds: older bits lie above bit 23 and the cast drops
        // them. Each '=' takes one byte away, so "TQ==" yields 0x4D alone.
        for (int k = 0; k < 3 - padding; ++k) bytes.push_back(static_cast<std::uint8_t>(group >> (16 - 8 * k)));
    }
    // Padding counts as digits, so text that stops inside a group of four is malformed. Empty text
    // gives empty bytes.
    if (digits % 4) return std::nullopt;
    return bytes;
}

std::string ToHex(ByteView bytes) {
    std::string text;
    text.reserve(2 * bytes.size());
    for (const std::uint8_t byte : bytes) text += "0123456789abcdef"[byte >> 4], text += "0123456789abcdef"[byte & 15];
    return text;
}

namespace {

// zlib reads 16 added to the window bits as a request for the gzip wrapper.
constexpr int kZlib = MAX_WBITS, kGzip = MAX_WBITS + 16;

Bytes Compress(ByteView bytes, int form) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, form, 8, Z_DEFAULT_STRATEGY) != Z_OK) throw std::bad_alloc();
    // deflateBound gives the largest size the result can have, so one call with Z_FINISH completes
    // the stream.
    Bytes result(deflateBound(&stream, bytes.size()));
    stream.next_in = bytes.data();
    stream.avail_in = static_cast<uInt>(bytes.size());
    stream.next_out = result.data();
    stream.avail_out = static_cast<uInt>(result.size());
    deflate(&stream, Z_FINISH);
    result.resize(stream.total_out);
    deflateEnd(&stream);
    return result;
}

// The output size is unknown beforehand, so the buffer grows until the stream ends, fails or
// passes the limit.
std::optional<Bytes> Expand(ByteView bytes, std::size_t limit, int form) {
    z_stream stream{};
    if (inflateInit2(&stream, form) != Z_OK) throw std::bad_alloc();
    stream.next_in = bytes.data();
    stream.avail_in = static_cast<uInt>(bytes.size());
    Bytes result;
    int state = Z_OK;
    while (state == Z_OK && result.size() <= limit) {
        const std::size_t before = result.size();
        // One byte beyond the limit is allowed, to tell a result that just fits from one too
        // large. With 100 bytes of input and a limit of 1000 the buffer grows to 400, 800, then
        // 1001.
        result.resize(std::min(limit + 1, std::max({std::size_t{256}, 2 * before, 4 * bytes.size()})));
        stream.next_out = result.data() + before;
        stream.avail_out = static_cast<uInt>(result.size() - before);
        state = inflate(&stream, Z_NO_FLUSH);
        result.resize(stream.total_out);
    }
    // A stream cut short, or one with bytes left over behind its end, is refused as well.
    const bool whole = state == Z_STREAM_END && stream.avail_in == 0 && result.size() <= limit;
    inflateEnd(&stream);
    if (!whole) return std::nullopt;
    return result;
}

void Require(bool done) {
    if (!done) throw std::runtime_error("the system's cryptography refused its service");
}

// Size must equal the digest length of the method, since OpenSSL writes that many bytes whatever
// the array holds.
template <std::size_t Size> std::array<std::uint8_t, Size> Digest(ByteView bytes, const EVP_MD* method) {
    std::array<std::uint8_t, Size> digest;
    Require(EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, method, nullptr));
    return digest;
}

// None when the padding is wrong, which only a decryption can find.
std::optional<Bytes> RunAes(ByteView bytes, const AesBlock& key, const AesBlock& vector, bool encrypt) {
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    Require(context && EVP_CipherInit_ex(context.get(), EVP_aes_128_cbc(), nullptr, key.data(), vector.data(), encrypt));
    // Padding adds 1 to 16 bytes, a full block when the input already ends on one: 16 bytes become
    // 32. The key happens to be as long as a block.
    Bytes result(bytes.size() + key.size());
    int size = 0, rest = 0;
    Require(EVP_CipherUpdate(context.get(), result.data(), &size, bytes.data(), static_cast<int>(bytes.size())));
    // The last block comes out here. A decryption also fails here when its input is empty or no
    // multiple of 16 bytes.
    if (!EVP_CipherFinal_ex(context.get(), result.data() + size, &rest)) return std::nullopt;
    result.resize(static_cast<std::size_t>(size + rest));
    return result;
}

}   // namespace

Bytes Deflate(ByteView bytes) { return Compress(bytes, kZlib); }
std::optional<Bytes> Inflate(ByteView bytes, std::size_t limit) { return Expand(bytes, limit, kZlib); }
Bytes Gzip(ByteView bytes) { return Compress(bytes, kGzip); }
std::optional<Bytes> Gunzip(ByteView bytes, std::size_t limit) { return Expand(bytes, limit, kGzip); }

// Passing the result for one piece as `before` of the next gives the checksum of both joined.
std::uint32_t Crc32(ByteView bytes, std::uint32_t before) {
    // Without bytes zlib would answer the start value instead.
    return bytes.empty() ? before : static_cast<std::uint32_t>(crc32_z(before, bytes.data(), bytes.size()));
}

std::array<std::uint8_t, 20> Sha1(ByteView bytes) { return Digest<20>(bytes, EVP_sha1()); }
std::array<std::uint8_t, 32> Sha256(ByteView bytes) { return Digest<32>(bytes, EVP_sha256()); }

// Encryption adds the padding itself and so has none to reject; value() relies on that.
Bytes EncryptAes(ByteView plain, const AesBlock& key, const AesBlock& vector) { return RunAes(plain, key, vector, true).value(); }
std::optional<Bytes> DecryptAes(ByteView cipher, const AesBlock& key, const AesBlock& vector) { return RunAes(cipher, key, vector, false); }

// The phrase and salt are hashed together, then the digest is hashed again rounds - 1 times; a
// count of 1 or less leaves the first digest. Any change here yields other keys, and data
// encrypted before no longer opens.
AesBlock KeyFromPhrase(std::string_view phrase, ByteView salt, int rounds) {
    Bytes salted(phrase.begin(), phrase.end());
    salted.insert(salted.end(), salt.begin(), salt.end());
    auto digest = Sha1(salted);
    for (int round = 1; round < rounds; ++round) digest = Sha1(digest);
    AesBlock key;
    std::copy_n(digest.begin(), key.size(), key.begin());
    return key;
}

// Throws when the generator fails, so that a caller does not go on with unfilled bytes.
void FillRandom(std::span<std::uint8_t> bytes) { Require(RAND_bytes(bytes.data(), static_cast<int>(bytes.size())) == 1); }

}   // namespace engine
