#include "ui/edits/composition_wnd.h"

#include <algorithm>

#include "ui/window_mgr.h"

namespace {

constexpr int kHeight = 34, kLeastWidth = 34;

}  // namespace

WindowSpec UICompositionWnd::GetSpec() {
  return {.id = kWndComposition, .make = New<UICompositionWnd>, .size = {kLeastWidth, kHeight}};
}

void UICompositionWnd::OnDraw() {
  DrawSysBox();
  TextOut(10, 12, m_text);
}

MsgArg UICompositionWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if (message != UM_IME_COMPOSITION) return UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4);
  const char* text = FromMsgArg<const char>(val1);
  if (!text) return 0;
  constexpr int kStep = 28, kBorders = 20;  // it doesn't grow with every letter
  m_text = text;
  const int steps = (GetTextWidth(m_text) + kBorders + kStep - 1) / kStep;
  const int width = std::max(steps * kStep, kLeastWidth);
  if (width != m_w) Resize(width, kHeight);
  Invalidate();
  return 0;
}
