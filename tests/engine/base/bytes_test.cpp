#include "engine/base/bytes.h"

#include <gtest/gtest.h>

using namespace engine;

static Bytes Of(std::string_view text) { return {text.begin(), text.end()}; }

TEST(Base64, ReadsWhatItWroteAndRefusesTheRest) {
    for (const std::string_view text : {"", "f", "fo", "foo", "foob", "fooba", "foobar"}) {
        const std::string coded = ToBase64(AsBytes(text));
        EXPECT_EQ(FromBase64(coded), Of(text)) << coded;
    }
    EXPECT_EQ(ToBase64(AsBytes("fooba")), "Zm9vYmE=");
    EXPECT_EQ(FromBase64(" Zm9v\r\nYmE= "), Of("fooba"));
    for (const char* broken : {"Zm9vYmE", "Zm9vYm=E", "Zm9v!mE=", "=", "Z===", "Zm==Zm9v", "Zg==="}) EXPECT_FALSE(FromBase64(broken)) << broken;
}

TEST(Compression, SurvivesItsOwnRoundAndNoticesDamage) {
    Bytes plain;
    for (int i = 0; i < 100'000; ++i) plain.push_back(static_cast<std::uint8_t>(i % 977 * i >> 7));
    const Bytes small = Deflate(plain), file = Gzip(plain);
    EXPECT_LT(small.size(), plain.size());
    EXPECT_EQ(Inflate(small), plain);
    EXPECT_EQ(Gunzip(file), plain);
    EXPECT_EQ(Inflate(Deflate({})), Bytes{});
    EXPECT_FALSE(Inflate(small, plain.size() - 1)) << "larger than allowed";
    EXPECT_FALSE(Inflate(ByteView(small).first(small.size() / 2))) << "cut off";
    Bytes damaged = small;
    damaged[damaged.size() / 2] ^= 0x55;
    EXPECT_FALSE(Inflate(damaged));
    EXPECT_FALSE(Inflate(file)) << "another format";
    EXPECT_FALSE(Inflate({}));
}

TEST(Digests, GiveThePublishedValues) {
    EXPECT_EQ(Crc32(AsBytes("123456789")), 0xCBF43926u);
    EXPECT_EQ(ToHex(Sha1(AsBytes("abc"))), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(ToHex(Sha256(AsBytes("abc"))), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

TEST(Aes, MatchesThePublishedVectorAndRefusesAWrongKey) {
    AesBlock key, vector;
    for (std::size_t i = 0; i < 16; ++i) key[i] = vector[i] = static_cast<std::uint8_t>(i);
    key = {0x2b, 0x7e, 0x15, 0x16, 0x28, 0xae, 0xd2, 0xa6, 0xab, 0xf7, 0x15, 0x88, 0x09, 0xcf, 0x4f, 0x3c};
    const Bytes plain{0x6b, 0xc1, 0xbe, 0xe2, 0x2e, 0x40, 0x9f, 0x96, 0xe9, 0x3d, 0x7e, 0x11, 0x73, 0x93, 0x17, 0x2a};
    const Bytes cipher = EncryptAes(plain, key, vector);
    ASSERT_EQ(cipher.size(), 32u);
    EXPECT_EQ(ToHex(ByteView(cipher).first(16)), "7649abac8119b246cee98e9b12e9197d");
    EXPECT_EQ(DecryptAes(cipher, key, vector), plain);
    key[0] ^= 1;
    EXPECT_NE(DecryptAes(cipher, key, vector), plain);
    EXPECT_FALSE(DecryptAes(ByteView(cipher).first(20), key, vector));
}
