#include <algorithm>

#include "res/bitmap_res.h"
#include "ui/controls/button.h"
#include "ui/interface_bitmap.h"

void UIBitmapButton::OnDraw() {
  const int kind = m_disabled && !m_bitmapName[kDisabled].empty() ? kDisabled : m_state;
  if (kind < kNormal || kind > kDisabled) return;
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

void UIBitmapButton::SetBitmaps(std::string_view baseName) {
  const std::string base(baseName);
  SetBitmapName(base + ".bmp", kNormal);
  SetBitmapName(base + "_a.bmp", kHover);
  SetBitmapName(base + "_b.bmp", kPressed);
}

UIBitmapButton* MakeBitmapButton(UIWindow& parent, std::string_view baseName, int id, int x, int y,
                                 std::string_view toolTip) {
  auto* button = new UIBitmapButton;
  button->SetBitmaps(baseName);
  button->Create(button->m_bitmapW, button->m_bitmapH);
  button->Move(x, y);
  button->m_id = id;
  button->SetToolTip(toolTip);
  parent.AddChild(button);
  return button;
}
