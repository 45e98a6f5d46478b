#include <gtest/gtest.h>

#include <cstring>
#include <functional>
#include <numeric>
#include <set>
#include <string>

#include "app/site_config.h"
#include "spare/ciphers/ciphers.h"
#include "spare/ciphers/sequence_random_generator.h"

namespace {

Bytes CountingBytes(std::size_t size) {
  Bytes bytes(size);
  std::iota(bytes.begin(), bytes.end(), 1);
  return bytes;
}

void ExpectEveryBitCounts(const Bytes& input, auto function) {
  std::set results = {function(input)};
  for (std::size_t bit = 0; bit < input.size() * 8; ++bit) {
    Bytes changed = input;
    changed[bit / 8] ^= 1 << bit % 8;
    EXPECT_TRUE(results.insert(function(changed)).second) << "bit " << bit;
  }
}

template <class Cipher, std::size_t kBlockSize>
void CheckBlockCipher(const char* name, std::size_t keySize, std::function<void(Cipher&, ByteSpan)> setKey) {
  SCOPED_TRACE(name);
  const auto encrypt = [&](const Bytes& key, const Bytes& plain) {
    Cipher cipher;
    setKey(cipher, key);
    Bytes secret = plain;
    cipher.Encrypt(std::span<std::uint8_t, kBlockSize>(secret));
    Bytes back = secret;
    cipher.Decrypt(std::span<std::uint8_t, kBlockSize>(back));
    EXPECT_EQ(back, plain);
    return secret;
  };
  const Bytes key = CountingBytes(keySize), plain = CountingBytes(kBlockSize);
  ExpectEveryBitCounts(key, [&](const Bytes& changed) { return encrypt(changed, plain); });
  ExpectEveryBitCounts(plain, [&](const Bytes& changed) { return encrypt(key, changed); });
}

TEST(CipherLibrary, BlocksComeBackAndEveryBitCounts) {
  CheckBlockCipher<WordCipher, 8>("word", 16, [](auto& c, ByteSpan k) { c.SetKey(std::string(k.begin(), k.end())); });
  CheckBlockCipher<SaferCipher, 8>("safer", 16,
                                   [](auto& c, ByteSpan k) { c.SetKey(k.first<8>(), k.last<8>(), 13, true); });
  CheckBlockCipher<FeistelCipher, 8>("12 rounds", 10, &FeistelCipher::SetKey);
  CheckBlockCipher<FeistelCipher, 8>("16 rounds", 16, &FeistelCipher::SetKey);
  CheckBlockCipher<WideCipher, 16>("wide", 32, [](auto& c, ByteSpan k) { c.SetKey(k.first<32>()); });
  CheckBlockCipher<PermutationCipher, 4>("4 bytes", 3, [](auto& c, ByteSpan k) { c.SetKey(k, 4); });
  CheckBlockCipher<PermutationCipher, 7>("7 bytes", 3, [](auto& c, ByteSpan k) { c.SetKey(k, 7); });
  CheckBlockCipher<FealCipher, 8>("feal", 8, [](auto& c, ByteSpan k) { c.SetKey(k.first<8>()); });
  CheckBlockCipher<MistyCipher, 8>("misty", 16, [](auto& c, ByteSpan k) {
    std::array<std::uint16_t, 8> words;
    std::memcpy(words.data(), k.data(), k.size());
    c.SetKey(words);
  });
}

TEST(CipherLibrary, EveryBitCountsInAHash) {
  for (const auto hash : {SboxHash, LongSboxHash}) {
    ExpectEveryBitCounts(CountingBytes(64), [&](ByteSpan data) { return hash(data.first<64>()); });
  }
  for (const std::size_t size : {55, 56, 64, 130}) {
    ExpectEveryBitCounts(CountingBytes(size), TigerHash);
    ExpectEveryBitCounts(CountingBytes(size), [](ByteSpan data) {
      TwoLineHash hash;
      hash.Start();
      hash.Finish(data, data.size());
      return hash.state;
    });
  }
}

TEST(CipherLibrary, ThoseWithoutMadeUpTablesGiveThePublishedResults) {
  TwoLineHash hash{{0x67452301, 0xEFCDAB89, 0x98BADCFE, 0x10325476}};
  hash.Finish(Bytes{'a', 'b', 'c'}, 3);
  EXPECT_EQ(hash.state, (Digest128{0x19124AC1, 0xBAE4669C, 0x0F6B6384, 0x774C1469}));

  using Eight = std::array<std::uint8_t, 8>;
  Eight key = {8, 7, 6, 5, 4, 3, 2, 1}, block = {1, 2, 3, 4, 5, 6, 7, 8};
  SaferCipher safer;
  safer.SetKey(key, key, 6, false);
  EXPECT_EQ(safer.SetKey(key, key, 14, false), -1);
  safer.Encrypt(block);
  EXPECT_EQ(block, (Eight{200, 242, 156, 221, 135, 120, 62, 217}));

  FealCipher feal;
  feal.SetKey(Eight{0x01, 0x23, 0x45, 0x67, 0x89, 0xAB, 0xCD, 0xEF});
  feal.Encrypt(block = {});
  EXPECT_EQ(block, (Eight{0xCE, 0xEF, 0x2C, 0x86, 0xF2, 0x49, 0x07, 0x52}));
}

TEST(CipherLibrary, TheKeystreamGoesOnAcrossCallsAndChunks) {
  KeystreamCipher stream;
  ExpectEveryBitCounts(CountingBytes(20), [&](ByteSpan key) {
    stream.SetKey(key.first<20>());
    return stream.MakeChunk(0)[0];
  });
  std::vector<std::uint32_t> words(1030, 5);
  stream.Apply(std::span(words).first(1000));
  stream.Apply(std::span(words).subspan(1000));
  EXPECT_EQ(words[1023], stream.MakeChunk(0)[1023] ^ 5);
  EXPECT_EQ(words[1024], stream.MakeChunk(1)[0] ^ 5);
  EXPECT_NE(words[1024], words[0]);
}

TEST(CipherLibrary, AValueIsEncipheredUnderTheSitesKey) {
  SiteConfig::GetInstance().Parse("value_key = 1 2 3\n");
  auto block = EncryptValue(0x0504);
  WideCipher wide;
  wide.SetKey(std::array<std::uint8_t, 32>{1, 2, 3});
  wide.Decrypt(block);
  EXPECT_EQ(block, (std::array<std::uint8_t, 16>{4, 5}));
}

TEST(CipherLibrary, ASeedIsSplitByNibbles) {
  CSequenceRandomGenerator generator;
  generator.Seed(0x87654321, 0x10001);
  EXPECT_EQ(generator.m_state, 0x7531u);
  EXPECT_EQ(generator.m_increment, 0x18643u);
}

}  // namespace
