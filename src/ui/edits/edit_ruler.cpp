#include "ui/edits/edit_ruler.h"

#include <algorithm>
#include <utility>

#include "base/code_page.h"

EditRuler::EditRuler(std::string tag, int codePage) : m_tag(std::move(tag)), m_codePage(codePage) {
  m_text.SetFont(0, 12);
}

int EditRuler::GetPlace(std::string_view text, int byte) const {
  return m_text.GetTextPlace(m_tag + std::string(text), static_cast<int>(m_tag.size()) + byte);
}

int EditRuler::GetFittingLength(std::string_view text, int width) const {
  const int tagLength = static_cast<int>(m_tag.size());
  return std::max(m_text.GetFittingLength(m_tag + std::string(text), std::max(width, 0)) - tagLength, 0);
}

int EditRuler::GetNextByte(std::string_view text, int byte) const {
  return byte + CharLength(text.substr(byte), m_codePage);
}

int EditRuler::GetByteFrom(std::string_view text, int x) const {
  const int byte = GetFittingLength(text, x);
  return GetPlace(text, byte) < x ? GetNextByte(text, byte) : byte;
}

int EditRuler::GetNearestByte(std::string_view text, int x) const {
  const int before = GetFittingLength(text, x), behind = GetNextByte(text, before);
  return x - GetPlace(text, before) < GetPlace(text, behind) - x ? before : behind;
}
