#include "ui/edits/edit_ruler.h"

#include <algorithm>

#include "render/dc/dc_text.h"

EditRuler::EditRuler(const std::string& tag, std::string_view text) : m_size(static_cast<int>(text.size())) {
  CDCText measure(nullptr);
  measure.SetFont(0, 12);
  const std::string tagged = tag + std::string(text);
  m_letters = measure.GetLetters(tagged);
  for (platform::Letter& letter : m_letters) letter.byte -= static_cast<int>(tag.size());
  m_width = measure.GetTaggedTextExtent(tagged).width;
}

int EditRuler::GetPlace(int byte) const {
  if (m_letters.empty()) return 0;
  const auto next = std::ranges::lower_bound(m_letters, byte, {}, &platform::Letter::byte);
  if (next == m_letters.begin()) return next->isFromRight ? next->right : next->left;
  return next[-1].isFromRight ? next[-1].left : next[-1].right;
}

int EditRuler::GetNearestByte(int x) const {
  const auto getGap = [x](const platform::Letter& letter) {
    return std::max({letter.left - x, x - letter.right + 1, 0});
  };
  const auto nearest = std::ranges::min_element(m_letters, {}, getGap);
  if (nearest == m_letters.end()) return 0;
  const bool isInLeftHalf = x - nearest->left < nearest->right - x;
  if (isInLeftHalf != nearest->isFromRight) return nearest->byte;
  return nearest + 1 == m_letters.end() ? m_size : nearest[1].byte;
}

std::vector<EditRuler::Band> EditRuler::GetBands(int from, int to) const {
  std::vector<Band> bands;
  for (const platform::Letter& letter : m_letters) {
    if (letter.byte < from || letter.byte >= to) continue;
    if (!bands.empty() && bands.back().right == letter.left) {
      bands.back().right = letter.right;
    } else if (!bands.empty() && bands.back().left == letter.right) {
      bands.back().left = letter.left;
    } else {
      bands.push_back({letter.left, letter.right});
    }
  }
  return bands;
}

int EditRuler::GetByteFrom(int distance) const {
  int found = m_size, least = GetDistance(m_size);
  for (const platform::Letter& letter : m_letters) {
    const int itsDistance = GetDistance(letter.byte);
    if (itsDistance < distance || (least >= distance && itsDistance >= least)) continue;
    found = letter.byte;
    least = itsDistance;
  }
  return found;
}
