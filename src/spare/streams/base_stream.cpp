#include "spare/streams/base_stream.h"

bool CBaseStream::WriteString(std::u16string_view text) {
  const std::size_t bytes = text.size() * sizeof(char16_t);
  return (bytes == 0 || Write(text.data(), 1, bytes) == bytes) && Put(u'\0');
}

bool CBaseStream::ReadUntil(std::span<char16_t> buffer, std::u16string_view ends) {
  if (buffer.empty()) return false;
  std::size_t length = 0;
  bool hasRead = false;
  for (char16_t character = 0; length + 1 < buffer.size() && Get(character);) {
    hasRead = true;
    if (character == 0 || ends.find(character) != ends.npos) break;
    buffer[length++] = character;
  }
  buffer[length] = 0;
  return hasRead;
}
