#include <gtest/gtest.h>

#include <string>

#include "app/site_config.h"
#include "net/aes.h"
#include "net/md5.h"

namespace {

std::string FromHex(std::string_view hex) {
  std::string bytes;
  for (std::size_t i = 0; i < hex.size(); i += 2)
    bytes += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
  return bytes;
}

std::string ToHex(std::string_view bytes) {
  std::string hex;
  for (const unsigned char byte : bytes) {
    hex += "0123456789abcdef"[byte >> 4];
    hex += "0123456789abcdef"[byte & 15];
  }
  return hex;
}

std::string Digest(std::initializer_list<std::string> parts) {
  MD5Context context;
  MD5Init(context);
  for (const std::string& part : parts) MD5Update(context, part.data(), static_cast<int>(part.size()));
  MD5Update(context, "x", -1);
  std::uint8_t digest[16];
  MD5Final(context, digest);
  return ToHex({reinterpret_cast<const char*>(digest), 16});
}

}  // namespace

TEST(MD5, GivesThePublishedDigests) {
  EXPECT_EQ(Digest({}), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(Digest({"abc"}), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(Digest({"a", "", "bc"}), "900150983cd24fb0d6963f7d28e17f72");
  const std::string digits = "1234567890";
  EXPECT_EQ(Digest({digits + digits + digits + digits + digits, digits + digits + digits}),
            "57edf4a22be3c955ac49da2e2107b67a");
  EXPECT_EQ(Digest({std::string(55, 'a')}), "ef1772b6dff9a122358552954ad0df65");
  EXPECT_EQ(Digest({std::string(56, 'a')}), "3b0c8ac703f828b04c6c197006d17218");
}

// Keys and blocks of all three lengths.
TEST(CAES, GivesThePublishedBlocks) {
  const std::string key = FromHex("2b7e151628aed2a6abf7158809cf4f3c762e7160f38b4da56a784d9045190cfe");
  const std::string text = FromHex("3243f6a8885a308d313198a2e03707344a4093822299f31d0082efa98ec4e6c8");
  const struct {
    int keyLength, blockLength;
    const char* expected;
  } rows[] = {
      {16, 16, "3925841d02dc09fbdc118597196a0b32"},
      {24, 16, "f9fb29aefc384a250340d833b87ebc00"},
      {32, 16, "1a6e6c2c662e7da6501ffb62bc9e93f3"},
      {16, 24, "b24d275489e82bb8f7375e0d5fcdb1f481757c538b65148a"},
      {24, 24, "725ae43b5f3161de806a7c93e0bca93c967ec1ae1b71e1cf"},
      {32, 24, "0ebacf199e3315c2e34b24fcc7c46ef4388aa475d66c194c"},
      {16, 32, "7d15479076b69a46ffb3b3beae97ad8313f622f67fedb487de9f06b9ed9c8f19"},
      {24, 32, "5d7101727bb25781bf6715b0e6955282b9610e23a43c2eb062699f0ebf5887b2"},
      {32, 32, "a49406115dfb30a40418aafa4869b7c6a886ff31602a7dd19c889dc64f7e4e7a"},
  };
  for (const auto& row : rows) {
    CAES cipher;
    const std::string chain(32, '\0');
    cipher.SetKey(key.data(), chain.data(), row.keyLength, row.blockLength);
    std::string block(row.blockLength, '\0');
    cipher.EncryptOneBlock(text.data(), block.data());
    EXPECT_EQ(ToHex(block), row.expected);
    cipher.DecryptOneBlock(block.data(), block.data());
    EXPECT_EQ(block, text.substr(0, row.blockLength));
  }
}

TEST(CAES, ChainsBlocksAcrossCalls) {
  const std::string text = std::string(32, 'q') + std::string(16, 'r'), key = "0123456789abcdef",
                    chain = "fedcba9876543210";
  for (const int mode : {CAES::kEcb, CAES::kCbc, CAES::kCfb}) {
    std::string whole(48, '\0'), parts(48, '\0'), back(48, '\0');
    CAES cipher;
    cipher.SetKey(key.data(), chain.data(), 16, 16);
    cipher.EncryptData(text.data(), whole.data(), 48, mode);
    EXPECT_EQ(whole.substr(0, 16) == whole.substr(16, 16), mode == CAES::kEcb);
    cipher.SetKey(key.data(), chain.data(), 16, 16);
    for (int i = 0; i < 48; i += 16) cipher.EncryptData(text.data() + i, parts.data() + i, 16, mode);
    EXPECT_EQ(parts, whole);
    cipher.SetKey(key.data(), chain.data(), 16, 16);
    cipher.DecryptData(whole.data(), back.data(), 48, mode);
    EXPECT_EQ(back, text);
  }
}

TEST(CAES, ThrowsWhatIsWrong) {
  const auto textOf = [](auto action) -> std::string {
    try {
      action();
    } catch (const std::exception& error) {
      return error.what();
    }
    return "";
  };
  CAES cipher;
  char data[64] = {};
  EXPECT_EQ(textOf([&] { cipher.EncryptData(data, data, 16, CAES::kEcb); }), "Object not Initialized");
  EXPECT_EQ(textOf([&] { cipher.SetKey(nullptr, data, 20, 20); }), "Empty key");
  EXPECT_EQ(textOf([&] { cipher.SetKey(data, data, 20, 20); }), "Incorrect key length");
  EXPECT_EQ(textOf([&] { cipher.SetKey(data, data, 16, 20); }), "Incorrect block length");
  cipher.SetKey(data, data, 16, 16);
  for (const unsigned length : {0u, 40u}) {
    EXPECT_EQ(textOf([&] { cipher.DecryptData(data, data, length, CAES::kEcb); }), "Data not multiple of Block Size");
  }
}

// The password of 24 bytes needs a key of 24: it runs on into the chain.
TEST(BuiltInKey, ComesFromTheSiteSettings) {
  SiteConfig::GetInstance().Parse(
      "cipher_key = 0x2b 0x7e 0x15 0x16 0x28 0xae 0xd2 0xa6 0xab 0xf7 0x15 0x88 0x09 0xcf 0x4f 0x3c\n"
      "cipher_chain = 0x76 0x2e 0x71 0x60 0xf3 0x8b 0x4d 0xa5 0x6a 0x78 0x4d 0x90 0x45 0x19 0x0c 0xfe\n");
  const std::string text = FromHex("3243f6a8885a308d313198a2e03707344a4093822299f31d");
  std::string block(24, '\0'), back(24, '\0');
  EncryptWithBuiltInKey(text.data(), block.data(), 24);
  EXPECT_EQ(ToHex(block), "725ae43b5f3161de806a7c93e0bca93c967ec1ae1b71e1cf");
  DecryptWithBuiltInKey(block.data(), back.data(), 24);
  EXPECT_EQ(back, text);
}
