#pragma once

#include <algorithm>
#include <cstddef>
#include <deque>
#include <vector>

#include "render/primitives.h"

// Records that are lent until the end of the frame and kept for the next ones.
template <class T>
class FramePool {
 public:
  explicit FramePool(std::size_t count) : m_records(count) {}
  T& Borrow() {
    if (m_lentCount == m_records.size()) m_records.emplace_back();
    return m_records[m_lentCount++];
  }
  void Rewind() { m_lentCount = 0; }

 private:
  std::deque<T> m_records;
  std::size_t m_lentCount = 0;
};

// Vertices for meshes that are built anew each frame. They stay in place until the end of the frame.
class FrameVertices {
 public:
  TLVertex* Alloc(std::size_t count) {
    while (m_block < m_blocks.size() && m_blocks[m_block].capacity() - m_blocks[m_block].size() < count) ++m_block;
    if (m_block == m_blocks.size()) m_blocks.emplace_back().reserve(std::max(count, kBlockSize));
    std::vector<TLVertex>& block = m_blocks[m_block];
    block.resize(block.size() + count);
    return block.data() + block.size() - count;
  }
  void Rewind() {
    for (auto& block : m_blocks) block.clear();
    m_block = 0;
  }

 private:
  static constexpr std::size_t kBlockSize = 10240;
  std::vector<std::vector<TLVertex>> m_blocks;
  std::size_t m_block = 0;
};

struct FramePools {
  FramePool<RPFace> faces{1024};
  FramePool<RPQuad> quads{512};
  FramePool<LightmapQuad> lightmapQuads{4096};
  FrameVertices vertices;
};
