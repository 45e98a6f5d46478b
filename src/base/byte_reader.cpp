#include "base/byte_reader.h"

#include <algorithm>

#include "base/text.h"

const std::uint8_t* ByteReader::Take(std::size_t length) {
  if (failed_ || length > Left()) {
    failed_ = true;
    return nullptr;
  }
  position_ += length;
  return data_.data() + position_ - length;
}

std::string ByteReader::Text(std::size_t length) {
  const std::uint8_t* bytes = Take(length);
  return bytes ? ReadField(bytes, length) : std::string();
}

std::string ByteReader::ZeroText() {
  const ByteSpan rest = Rest();
  const auto end = std::find(rest.begin(), rest.end(), 0);
  if (end == rest.end()) {
    failed_ = true;
    return {};
  }
  std::string text(rest.begin(), end);
  Take(text.size() + 1);
  return text;
}

ByteSpan ByteReader::Span(std::size_t length) {
  const std::uint8_t* bytes = Take(length);
  return bytes ? ByteSpan(bytes, length) : ByteSpan();
}

bool ByteReader::Magic(std::string_view expected) {
  const ByteSpan found = Span(expected.size());
  if (!std::equal(found.begin(), found.end(), expected.begin(), expected.end(),
                  [](std::uint8_t a, char b) { return a == static_cast<std::uint8_t>(b); })) {
    failed_ = true;
  }
  return Ok();
}

std::size_t ByteReader::Count(std::int64_t count, std::size_t recordSize) {
  if (failed_ || count < 0 || static_cast<std::uint64_t>(count) > Left() / std::max<std::size_t>(recordSize, 1)) {
    failed_ = true;
    return 0;
  }
  return static_cast<std::size_t>(count);
}

void ByteReader::Seek(std::size_t position) {
  if (position > data_.size()) {
    failed_ = true;
  } else {
    position_ = position;
  }
}

ByteWriter& ByteWriter::Text(std::string_view text, std::size_t length) {
  bytes_.resize(bytes_.size() + length);
  if (length > 0) WriteField(bytes_.data() + bytes_.size() - length, length, text);
  return *this;
}

ByteWriter& ByteWriter::ZeroText(std::string_view text) { return Raw(text).U8(0); }

ByteWriter& ByteWriter::Span(ByteSpan bytes) {
  bytes_.insert(bytes_.end(), bytes.begin(), bytes.end());
  return *this;
}

ByteWriter& ByteWriter::Raw(std::string_view text) {
  bytes_.insert(bytes_.end(), text.begin(), text.end());
  return *this;
}
