#include "engine/base/bytes.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#include <zlib.h>

#include <stdexcept>

namespace engine {

std::string ToBase64(ByteView bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');   // one more for the terminator that is written too
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytes.data(), static_cast<int>(bytes.size()));
    text.pop_back();
    return text;
}

static int Base64Digit(char c) {
    if (c >= 'A' && c <= 'Z') return c - 'A';
    if (c >= 'a' && c <= 'z') return c - 'a' + 26;
    if (c >= '0' && c <= '9') return c - '0' + 52;
    if (c == '+') return 62;
    return c == '/' ? 63 : -1;
}

std::optional<Bytes> FromBase64(std::string_view text) {
    Bytes bytes;
    bytes.reserve(text.size() / 4 * 3);
    std::uint32_t bits = 0;
    int digits = 0, padding = 0;
    for (const char c : text) {
        if (c == ' ' || c == '\t' || c == '\r' || c == '\n') continue;
        const int digit = Base64Digit(c);
        if (c == '=' && digits >= 2) ++padding;
        else if (digit < 0 || padding > 0) return std::nullopt;
        bits = bits << 6 | static_cast<std::uint32_t>(std::max(digit, 0));
        if (++digits < 4) continue;
        for (int i = 0; i < 3 - padding; ++i) bytes.push_back(static_cast<std::uint8_t>(bits >> (16 - 8 * i)));
        bits = 0, digits = 0;
        if (padding > 0) padding = 3;   // nothing may follow
    }
    if (digits != 0) return std::nullopt;
    return bytes;
}

std::string ToHex(ByteView bytes) {
    static const char* const digits = "0123456789abcdef";
    std::string text;
    for (const std::uint8_t byte : bytes) (text += digits[byte >> 4]) += digits[byte & 15];
    return text;
}

// --- compression ---

namespace {

constexpr int kZlib = 15, kGzip = 15 + 16;

Bytes Compress(ByteView bytes, int format) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, format, 8, Z_DEFAULT_STRATEGY) != Z_OK) throw std::runtime_error("zlib cannot start");
    Bytes out(deflateBound(&stream, static_cast<uLong>(bytes.size())));
    stream.next_in = const_cast<Bytef*>(bytes.data());
    stream.avail_in = static_cast<uInt>(bytes.size());
    stream.next_out = out.data();
    stream.avail_out = static_cast<uInt>(out.size());
    deflate(&stream, Z_FINISH);
    out.resize(stream.total_out);
    deflateEnd(&stream);
    return out;
}

std::optional<Bytes> Expand(ByteView bytes, int format, std::size_t limit) {
    z_stream stream{};
    if (inflateInit2(&stream, format) != Z_OK) return std::nullopt;
    stream.next_in = const_cast<Bytef*>(bytes.data());
    stream.avail_in = static_cast<uInt>(bytes.size());
    Bytes out;
    int state = Z_OK;
    while (state == Z_OK && out.size() <= limit) {
        const std::size_t before = out.size();
        out.resize(before + std::max<std::size_t>(4096, bytes.size() * 2));
        stream.next_out = out.data() + before;
        stream.avail_out = static_cast<uInt>(out.size() - before);
        state = inflate(&stream, Z_NO_FLUSH);
        out.resize(out.size() - stream.avail_out);
        if (state == Z_BUF_ERROR) break;   // the input ends too early
    }
    inflateEnd(&stream);
    if (state != Z_STREAM_END || out.size() > limit) return std::nullopt;
    return out;
}

}   // namespace

Bytes Deflate(ByteView bytes) { return Compress(bytes, kZlib); }
std::optional<Bytes> Inflate(ByteView bytes, std::size_t limit) { return Expand(bytes, kZlib, limit); }
Bytes Gzip(ByteView bytes) { return Compress(bytes, kGzip); }
std::optional<Bytes> Gunzip(ByteView bytes, std::size_t limit) { return Expand(bytes, kGzip, limit); }

std::uint32_t Crc32(ByteView bytes, std::uint32_t before) {
    return static_cast<std::uint32_t>(crc32_z(before, bytes.data(), bytes.size()));
}

// --- digests and ciphers ---

template <std::size_t N> static std::array<std::uint8_t, N> Digest(ByteView bytes, const EVP_MD* kind) {
    std::array<std::uint8_t, N> digest{};
    if (EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, kind, nullptr) != 1) throw std::runtime_error("no such digest");
    return digest;
}

std::array<std::uint8_t, 20> Sha1(ByteView bytes) { return Digest<20>(bytes, EVP_sha1()); }
std::array<std::uint8_t, 32> Sha256(ByteView bytes) { return Digest<32>(bytes, EVP_sha256()); }

static std::optional<Bytes> RunAes(ByteView in, const AesBlock& key, const AesBlock& vector, bool encrypts) {
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    Bytes out(in.size() + 16);
    int written = 0, last = 0;
    if (EVP_CipherInit_ex(context.get(), EVP_aes_128_cbc(), nullptr, key.data(), vector.data(), encrypts) != 1 ||
        EVP_CipherUpdate(context.get(), out.data(), &written, in.data(), static_cast<int>(in.size())) != 1 ||
        EVP_CipherFinal_ex(context.get(), out.data() + written, &last) != 1)
        return std::nullopt;
    out.resize(static_cast<std::size_t>(written + last));
    return out;
}

Bytes EncryptAes(ByteView plain, const AesBlock& key, const AesBlock& vector) { return RunAes(plain, key, vector, true).value(); }
std::optional<Bytes> DecryptAes(ByteView cipher, const AesBlock& key, const AesBlock& vector) { return RunAes(cipher, key, vector, false); }

AesBlock KeyFromPhrase(std::string_view phrase, ByteView salt, int rounds) {
    Bytes start(phrase.begin(), phrase.end());
    start.insert(start.end(), salt.begin(), salt.end());
    auto digest = Sha1(start);
    for (int i = 1; i < rounds; ++i) digest = Sha1(digest);
    AesBlock key;
    std::copy_n(digest.begin(), key.size(), key.begin());
    return key;
}

void FillRandom(std::span<std::uint8_t> bytes) {
    if (RAND_bytes(bytes.data(), static_cast<int>(bytes.size())) != 1) throw std::runtime_error("the system gives no random bytes");
}

}   // namespace engine
