#pragma once

#include <cstdint>

// Rijndael with keys and blocks of 16, 24 or 32 bytes. What goes wrong is thrown as a standard exception.
class CAES {
 public:
  enum Mode : int { kEcb = 0, kCbc = 1, kCfb = 2 };

  CAES() = default;
  CAES(int keyLength, int blockLength);  // with the service's own key
  virtual ~CAES() = default;

  void SetKey(const char* key, const char* initialChain, int keyLength, int blockLength);
  void EncryptOneBlock(const char* in, char* out) const;
  void DecryptOneBlock(const char* in, char* out) const;
  void XorBlock(char* block, const char* data) const;
  // Whole blocks only. The chain of CBC and CFB goes on from call to call.
  void EncryptData(const char* in, char* out, unsigned length, int mode);
  void DecryptData(const char* in, char* out, unsigned length, int mode);

 private:
  void CheckKey() const;
  void CheckLength(unsigned length) const;
  void AddRoundKey(std::uint8_t* state, int round) const;
  void ShiftRows(std::uint8_t* state, int direction) const;

  bool m_isInitialized = false;
  int m_blockLength = 0, m_rounds = 0;
  std::uint8_t m_roundKeys[15 * 32] = {};
  char m_chain[32] = {};
};

// One block under the service's own key, which only its operator knows: "cipher_key" and "cipher_chain" in the site's
// settings. The length is 16, 24 or 32.
void EncryptWithBuiltInKey(const char* in, char* out, int length);
void DecryptWithBuiltInKey(const char* in, char* out, int length);
