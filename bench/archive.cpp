#include <libdeflate.h>
#include <zlib.h>

#include <filesystem>
#include <memory>

#include "base/text.h"
#include "bench/compare.h"
#include "bench/rows.h"
#include "fs/archive_set.h"
#include "fs/data_file.h"
#include "sample/formats/archive_writer.h"

namespace {

std::string FileName(std::size_t number) {
  return FormatToString("texture\\folder%03d\\picture%06d.bmp", number % 400, number);
}

// About as easy to pack as the game's pictures: runs, patterns that come back, and noise.
Bytes MakeContent(std::size_t size, std::uint32_t seed) {
  Bytes data;
  data.reserve(size + 64);
  while (data.size() < size) {
    seed = seed * 1664525 + 1013904223;
    const std::size_t length = 4 + (seed >> 28);
    for (std::size_t i = 0; i < length; ++i) {
      const bool isRepeated = seed >> 24 & 1 && data.size() > 200;
      data.push_back(isRepeated ? data[data.size() - 40 - (seed >> 16 & 127)] : seed >> (i % 3 * 8));
    }
  }
  data.resize(size);
  return data;
}

class ArchiveOnDisk {
 public:
  explicit ArchiveOnDisk(const Bytes& archive)
      : path_(platform::GamePath((std::filesystem::temp_directory_path() / "quorvane_speed.nmp").native())) {
    platform::WriteFile(path_, archive);
  }
  ~ArchiveOnDisk() { platform::RemoveFile(path_); }
  const std::string& Path() const { return path_; }

 private:
  std::string path_;
};

bool Unpack(ByteSpan packed, Bytes& destination) {
  uLongf size = destination.size();
  return uncompress(destination.data(), &size, packed.data(), packed.size()) == Z_OK;
}

double ReadEntries(std::size_t fileSize) {
  const std::size_t count = (std::size_t{32} << 20) / fileSize;
  std::map<std::string, Bytes> files;
  std::vector<std::string> names;
  std::vector<Bytes> packed;
  for (std::size_t i = 0; i < count; ++i) {
    const Bytes content = MakeContent(fileSize, static_cast<std::uint32_t>(i));
    names.push_back(FileName(i));
    packed.push_back(Deflate(content));
    files[names.back()] = content;
  }
  const ArchiveOnDisk archive(MakeArchive(files));
  CArchiveSet::GetInstance().AddArchive(archive.Path());
  Bytes unpacked(fileSize);
  const std::unique_ptr<libdeflate_decompressor, void (*)(libdeflate_decompressor*)> library(
      libdeflate_alloc_decompressor(), libdeflate_free_decompressor);
  bool isRead = true;
  const double ratio = CompareTimes(
      [&] {
        for (const std::string& name : names) {
          CDataFile file;
          isRead &= file.Open(name) && file.GetSize() == fileSize;
        }
      },
      [&] {
        for (const Bytes& stream : packed) {
          isRead &= libdeflate_zlib_decompress(library.get(), stream.data(), stream.size(), unpacked.data(), fileSize,
                                               nullptr) == LIBDEFLATE_SUCCESS;
        }
      });
  CDataFile last;
  isRead &= last.Open(names.back()) && last.Text() == std::string(unpacked.begin(), unpacked.end());
  CArchiveSet::GetInstance().Clear();
  return isRead ? ratio : kFailed;
}

}  // namespace

double ReadSmallEntries() { return ReadEntries(4 << 10); }
double ReadLargeEntries() { return ReadEntries(64 << 10); }

double OpenArchive() {
  constexpr std::size_t kCount = 100000, kTableOffsetAt = 30;
  std::map<std::string, Bytes> files;
  for (std::size_t i = 0; i < kCount; ++i) files[FileName(i)] = {1, 2, 3};
  const Bytes bytes = MakeArchive(files);
  ByteReader reader(bytes);
  reader.Seek(kTableOffsetAt);
  reader.Seek(CNPak::kHeaderSize + reader.U32());
  const std::uint32_t packedSize = reader.U32();
  Bytes unpacked(reader.U32());
  const ByteSpan packed = reader.Span(packedSize);

  const ArchiveOnDisk archive(bytes);
  bool isOpened = true;
  const double ratio = CompareTimes(
      [&] {
        CMemMapFile file(archive.Path());
        CNPak pak;
        isOpened &= pak.Open(&file) && pak.GetCount() == kCount;
      },
      [&] { isOpened &= Unpack(packed, unpacked); });
  return isOpened ? ratio : kFailed;
}
