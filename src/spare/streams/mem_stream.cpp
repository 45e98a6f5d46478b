#include "spare/streams/mem_stream.h"

#include <algorithm>
#include <utility>

#include "platform/files.h"

bool CMemStream::Open(std::string_view name, const std::string& /*mode*/) {
  contents_ = platform::ReadFile(name);
  offset_ = 0;
  return contents_.has_value();
}

void CMemStream::Assign(Bytes contents) {
  contents_ = std::move(contents);
  offset_ = 0;
}

bool CMemStream::Close() {
  contents_.reset();
  return true;
}

std::span<std::uint8_t> CMemStream::Advance(std::size_t size, std::size_t count) {
  if (!contents_ || size == 0) return {};
  const auto rest = std::span(*contents_).subspan(offset_);
  const auto taken = count > rest.size() / size ? rest : rest.first(size * count);
  offset_ += taken.size();
  return taken;
}

std::size_t CMemStream::Read(void* buffer, std::size_t size, std::size_t count) {
  const auto bytes = Advance(size, count);
  std::ranges::copy(bytes, static_cast<std::uint8_t*>(buffer));
  return bytes.size();
}

std::size_t CMemStream::Write(const void* buffer, std::size_t size, std::size_t count) {
  const auto bytes = Advance(size, count);
  std::copy_n(static_cast<const std::uint8_t*>(buffer), bytes.size(), bytes.begin());
  return bytes.size();
}

int CMemStream::Seek(std::int64_t offset, int origin) {
  if (!contents_ || origin < kFromStart || origin > kFromEnd) return -1;
  const std::int64_t length = std::ssize(*contents_), bases[] = {0, Tell(), length}, base = bases[origin];
  if (offset < -base || offset > length - base) return -1;
  offset_ = base + offset;
  return 0;
}

std::int64_t CMemStream::Tell() const { return contents_ ? static_cast<std::int64_t>(offset_) : -1; }

bool CMemStream::ReadLine(std::span<char16_t> buffer) { return ReadUntil(buffer, u"\n\r\xFFFF"); }
