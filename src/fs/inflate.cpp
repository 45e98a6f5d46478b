#include "fs/inflate.h"

#include <libdeflate.h>

#include <memory>

bool Inflate(ByteSpan packed, std::span<std::uint8_t> destination) {
  struct Free {
    void operator()(libdeflate_decompressor* unpacker) const { libdeflate_free_decompressor(unpacker); }
  };
  static thread_local const std::unique_ptr<libdeflate_decompressor, Free> unpacker(libdeflate_alloc_decompressor());
  return libdeflate_zlib_decompress(unpacker.get(), packed.data(), packed.size(), destination.data(),
                                    destination.size(), nullptr) == LIBDEFLATE_SUCCESS;
}
