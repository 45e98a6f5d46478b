#include "ui/edits/bitmap_edit_ctrl.h"

#include "ui/interface_bitmap.h"

void UIBitmapEditCtrl::OnDraw() {
  constexpr int kTop = 3;
  ClearDC(ColorRef(0xFFFFFFFF));
  DrawBitmap(0, 0, GetInterfaceBitmap(m_bitmapName), false);
  DrawText(kTop);
}

void UIBitmapEditCtrl::SetBitmap(std::string_view name) {
  m_bitmapName = name;
  TakeSizeOf(name);
}
