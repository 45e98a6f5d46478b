#pragma once

#include <cstdint>

// The MD5 digest of RFC 1321, as the login asks for it. The caller owns the context.
struct MD5Context {
  std::uint64_t bitCount = 0;
  std::uint32_t state[4] = {};
  std::uint8_t buffer[64] = {};  // of a block that is not full yet
};

void MD5Init(MD5Context& context);
void MD5Update(MD5Context& context, const void* data, int length);  // nothing for a length of 0 or less
void MD5Final(MD5Context& context, std::uint8_t digest[16]);        // the context must be initialised again
void MD5Transform(MD5Context& context, const void* block);          // one block of 64 bytes
