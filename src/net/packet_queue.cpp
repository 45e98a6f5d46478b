#include <algorithm>
#include <cstring>

#include "net/connection.h"

void CPacketQueue::Append(int count, const void* bytes) {
  if (count <= 0) return;
  if (m_write + count > GetCapacity()) {
    const int size = GetSize();
    std::size_t capacity = std::max<std::size_t>(m_bytes.size(), 1);
    while (capacity < static_cast<std::size_t>(size) + count) capacity *= 2;
    m_bytes.resize(capacity);
    std::memmove(m_bytes.data(), Data(), size);
    m_read = 0;
    m_write = size;
  }
  std::memcpy(m_bytes.data() + m_write, bytes, count);
  m_write += count;
}

bool CPacketQueue::Read(int count, void* destination) { return Peek(count, destination) && Skip(count); }

bool CPacketQueue::Peek(int count, void* destination) const {
  if (count < 0 || GetSize() < count) return false;
  if (count > 0) std::memcpy(destination, Data(), count);
  return true;
}

void CPacketQueue::Reset(int capacity) {
  m_read = m_write = 0;
  m_bytes = Bytes(capacity);
}
