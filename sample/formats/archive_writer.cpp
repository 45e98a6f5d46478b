#include "sample/formats/archive_writer.h"

#include <libdeflate.h>

#include <memory>

#include "fs/pak.h"

Bytes Deflate(ByteSpan data) {
  constexpr int kLevel = 6;
  struct Free {
    void operator()(libdeflate_compressor* packer) const { libdeflate_free_compressor(packer); }
  };
  static thread_local const std::unique_ptr<libdeflate_compressor, Free> packer(libdeflate_alloc_compressor(kLevel));
  Bytes packed(libdeflate_zlib_compress_bound(packer.get(), data.size()));
  packed.resize(libdeflate_zlib_compress(packer.get(), data.data(), data.size(), packed.data(), packed.size()));
  return packed;
}

Bytes MakeArchive(const std::map<std::string, Bytes>& files, const std::string& folder) {
  constexpr std::uint32_t kVersion = 0x0200, kCountBase = 0;
  ByteWriter entries, table;
  for (const auto& [path, data] : files) {
    const Bytes packed = Deflate(data);
    const bool isPacked = packed.size() < data.size();
    const Bytes& stored = isPacked ? packed : data;
    table.ZeroText(folder + path).U32(stored.size()).U32(stored.size()).U32(data.size());
    table.U8(isPacked ? CNPak::kDeflated : 0).U32(entries.Size());
    entries.Span(stored);
  }
  const Bytes packedTable = Deflate(table.Data());

  ByteWriter archive;
  archive.Raw({CNPak::kMagic, sizeof CNPak::kMagic}).Text("", 14);
  archive.U32(entries.Size()).U32(kCountBase).U32(files.size() + kCountBase + CNPak::kCountBase).U32(kVersion);
  archive.Span(entries.Data()).U32(packedTable.size()).U32(table.Size()).Span(packedTable);
  return archive.Take();
}
