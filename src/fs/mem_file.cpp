#include "fs/mem_file.h"

#include <algorithm>

CMemMapFile::CMemMapFile(std::string_view path, platform::MappedFile view)
    : view_(std::move(view)), size_(view_.Data().size()) {
  if (size_ > 0) return;
  file_ = platform::File(path, platform::File::Mode::Read);
  size_ = file_.Size();
}

const std::uint8_t* CMemMapFile::Read(std::uint64_t offset, std::uint64_t length) {
  if (offset > size_ || length > size_ - offset) return nullptr;
  if (!file_) return view_.Data().data() + offset;
  thread_local Bytes buffer;
  buffer.resize(std::max<std::size_t>(length, 1));
  return file_.ReadAt(offset, buffer.data(), length) ? buffer.data() : nullptr;
}
