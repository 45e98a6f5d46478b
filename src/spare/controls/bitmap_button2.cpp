#include "spare/controls/bitmap_button2.h"

#include "data/client_context.h"
#include "ui/buttons/press_end.h"

void UIBitmapButton2::Click(int message) {
  if (m_parent) m_parent->SendMsg(this, message, m_id);
}

void UIBitmapButton2::OnLBtnUp(int x, int y) {
  if (EndPress(*this, x, y)) Click(UM_BMPBTNCLICK);
}

void UIBitmapButton2::OnRBtnDown(int /*x*/, int /*y*/) {
  if (!m_disabled) Click(UM_BMPBTNRCLICK);
}

void UIBitmapButton2::OnRBtnUp(int x, int y) {
  if (EndPress(*this, x, y)) Click(UM_BMPBTNRCLICK);
}

// While items are being exchanged, nothing may move elsewhere.
void UIBitmapButton2::DragAndDrop(int x, int y, DragInfo* drag) {
  if (CClientContext::GetInstance().m_isExchanging) {
    UIWindow::DragAndDrop(x, y, drag);
  } else if (m_parent) {
    m_parent->DragAndDrop(x, y, drag);
  }
}
