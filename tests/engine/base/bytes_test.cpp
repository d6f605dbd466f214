/*
 * Holds the byte helpers to published check values and to round trips: Base64, checksums and
 * digests, compression, AES and keys made from phrases. Damaged, cut or oversized input has to
 * come back as no value at all, never as wrong bytes. The tests share no state and can run in any
 * order.
 */
#include "engine/base/bytes.h"

#include <gtest/gtest.h>

#include <algorithm>

using namespace engine;

static Bytes Copy(std::string_view text) { return {text.begin(), text.end()}; }

TEST(Bytes, Base64OfEveryLength) {
    // The lengths cover each remainder of a group of three: one byte left over takes two padding
    // signs, two take one, three none. The last case splits into the values 62, 63, 62, 62, which
    // are the two signs beyond letters and digits.
    const struct {
        const char *plain, *coded;
    } cases[] = {{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}, {"\xFB\xFF\xBE", "+/++"}};
    for (const auto& c : cases) {
        EXPECT_EQ(ToBase64(AsBytes(c.plain)), c.coded);
        EXPECT_EQ(FromBase64(c.coded), Copy(c.plain));
    }
    // White space is skipped wherever it stands, even between the padding signs.
    EXPECT_EQ(FromBase64(" Zm\r\n9v\tYg = = "), Copy("foob"));
    // Padding that is missing, surplus, too early or followed by more data, a sign of the URL
    // alphabet, and bytes outside ASCII.
    for (const char* damaged : {"Zg", "Zg=", "Zg===", "Z===", "=Zg=", "Zg==Zg==", "Zm9v=", "Zm-v", "Zm9v\xC3\xA9zz", "===="})
        EXPECT_FALSE(FromBase64(damaged)) << damaged;
}

TEST(Bytes, DigestsMatchTheirCheckValues) {
    EXPECT_EQ(Crc32(AsBytes("123456789")), 0xCBF43926u);
    // The second argument carries a checksum on, so two pieces give the same as the whole, and an
    // empty piece leaves the value as it was.
    EXPECT_EQ(Crc32(AsBytes("6789"), Crc32(AsBytes("12345"))), 0xCBF43926u);
    EXPECT_EQ(Crc32({}), 0u);
    EXPECT_EQ(Crc32({}, 7), 7u);
    EXPECT_EQ(ToHex(Sha1(AsBytes("abc"))), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(ToHex(Sha256({})), "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855");
}

TEST(Bytes, CompressedDataReadsBackOrIsRefused) {
    Bytes varied(100'000);
    // The low byte of i * i / 128: 0 up to i = 11, 1 from 12, 2 from 16, then changing ever
    // faster. So the packers get more than one repeated byte.
    for (std::size_t i = 0; i < varied.size(); ++i) varied[i] = static_cast<std::uint8_t>(i * i >> 7);
    const struct {
        const char* name;
        Bytes (*pack)(ByteView);
        std::optional<Bytes> (*unpack)(ByteView, std::size_t);
    } forms[] = {{"zlib", Deflate, Inflate}, {"gzip", Gzip, Gunzip}};
    for (const auto& form : forms) {
        // The million zeros are exactly as long as the limit, which must still pass.
        for (const Bytes& plain : {Bytes{}, Copy("a"), Bytes(1'000'000), varied})
            EXPECT_EQ(form.unpack(form.pack(plain), 1'000'000), plain) << form.name;
        EXPECT_FALSE(form.unpack(form.pack(Bytes(1'000'001)), 1'000'000)) << form.name;   // grows beyond the limit

        const Bytes packed = form.pack(varied);
        Bytes damaged = packed;
        // Gzip ends in four bytes of CRC and four of length, so this hits the CRC. Zlib ends in
        // only four bytes of checksum, so there it hits the compressed data.
        damaged[damaged.size() - 6] ^= 1;   // in the check value or before it
        EXPECT_FALSE(form.unpack(damaged, 1'000'000)) << form.name;
        damaged = packed;
        // Even one byte behind a complete stream is refused.
        damaged.push_back(0);
        EXPECT_FALSE(form.unpack(damaged, 1'000'000)) << form.name;
        for (const std::size_t size : {packed.size() - 1, packed.size() / 2, std::size_t{1}, std::size_t{0}})
            EXPECT_FALSE(form.unpack(ByteView(packed).first(size), 1'000'000)) << form.name << size;
    }
    EXPECT_FALSE(Inflate(Gzip(varied)));
}

TEST(Bytes, AesReadsBackOrIsRefused) {
    const AesBlock key{0x2b, 0x7e, 0x15, 0x16, 0x28, 0xae, 0xd2, 0xa6, 0xab, 0xf7, 0x15, 0x88, 0x09, 0xcf, 0x4f, 0x3c};
    AesBlock vector;
    for (std::size_t i = 0; i < vector.size(); ++i) vector[i] = static_cast<std::uint8_t>(i);
    const Bytes block{0x6b, 0xc1, 0xbe, 0xe2, 0x2e, 0x40, 0x9f, 0x96, 0xe9, 0x3d, 0x7e, 0x11, 0x73, 0x93, 0x17, 0x2a};
    const Bytes cipher = EncryptAes(block, key, vector);
    // Padding adds at least one byte, so a full block of 16 grows to 32.
    EXPECT_EQ(cipher.size(), 32u);
    EXPECT_EQ(ToHex(ByteView(cipher).first(16)), "7649abac8119b246cee98e9b12e9197d");
    for (const auto& plain : {Bytes{}, Copy("a secret"), block}) EXPECT_EQ(DecryptAes(EncryptAes(plain, key, vector), key, vector), plain);

    // Not a whole number of blocks.
    EXPECT_FALSE(DecryptAes(ByteView(cipher).first(31), key, vector));
    EXPECT_FALSE(DecryptAes(ByteView(cipher).first(16), key, vector));   // its padding is gone
    // Even an empty text encrypts to one block of padding, so empty input cannot be a cipher text.
    EXPECT_FALSE(DecryptAes({}, key, vector));
}

TEST(Bytes, KeysComeFromPhrases) {
    // One round is the SHA-1 of the phrase, cut from 20 bytes to the 16 of a key.
    EXPECT_EQ(ToHex(KeyFromPhrase("abc", {}, 1)), "a9993e364706816aba3e25717850c26c");
    EXPECT_EQ(KeyFromPhrase("a", AsBytes("bc"), 1), KeyFromPhrase("abc", {}, 1));
    // The salt follows the phrase, as the line above shows. A further round hashes the whole
    // digest of 20 bytes, and only the last result is cut.
    const auto once = Sha1(AsBytes("abc")), twice = Sha1(once);
    EXPECT_TRUE(std::ranges::equal(KeyFromPhrase("abc", {}, 2), std::span(twice).first(16)));

    std::array<std::uint8_t, 32> one{}, other{};
    FillRandom(one);
    FillRandom(other);
    EXPECT_NE(one, other);
}
