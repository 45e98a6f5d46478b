#include <algorithm>

#include "res/bitmap_res.h"
#include "ui/buttons/button.h"
#include "ui/interface_bitmap.h"

void UIBitmapButton::OnDraw() {
  const int kind = m_disabled && !m_bitmapName[kDisabled].empty() ? kDisabled : m_state;
  if (kind < kNormal || kind > kDisabled) return;
  if (m_bitmapName[kNormal].empty() && !m_text.empty()) {
    ClearDC(ColorRef(m_state == kNormal ? 0xF0F0F0 : 0xD8D8D8));
    DrawBoxOutline(0, 0, m_w, m_h, ColorRef(0x808080));
    return TextOut(3, 3, m_text);
  }
  // A state without a picture keeps the last one.
  const CBitmapRes* bitmap = GetInterfaceBitmap(m_bitmapName[kind]);
  if (!bitmap) return;
  ClearDC(ToColorRef(kColorKey));
  DrawBitmap(0, 0, bitmap, false);
}

void UIBitmapButton::SetBitmapName(std::string_view name, int kind) {
  const CBitmapRes* bitmap = GetInterfaceBitmap(name);
  if (!bitmap) return;
  m_bitmapW = std::max(m_bitmapW, bitmap->m_width);
  m_bitmapH = std::max(m_bitmapH, bitmap->m_height);
  if (kind >= kNormal && kind <= kDisabled) m_bitmapName[kind] = name;
}
