#include "ui/dialogs/illust_wnd.h"

#include "app/modes/mode.h"
#include "app/modes/mode_messages.h"
#include "res/bitmap_res.h"
#include "ui/buttons/button.h"
#include "ui/interface_bitmap.h"
#include "ui/window_mgr.h"

WindowSpec UIIllustWnd::GetSpec() {
  return {.id = kWndIllust,
          .make = New<UIIllustWnd>,
          .size = {4, 4},
          .place =
              [](Size screen, Size) {
                return Point{200 + (screen.width - 640) / 2, 120 * screen.height / 480};
              },
          .flags = WindowSpec::kBottom,
          .afterMake = [](UIWindow* window) { window->SendMsg(nullptr, UM_SETINFO, kReset); }};
}

// Such pictures are large and seen once.
UIIllustWnd::~UIIllustWnd() { CResourceCache::GetInstance().Unload(GetInterfaceBitmap(m_picturePath)); }

void UIIllustWnd::SetPicture(std::string_view name) {
  m_picturePath = "유저인터페이스\\Illust\\" + std::string(name);
  const CBitmapRes* picture = GetInterfaceBitmap(m_picturePath);
  if (!picture) {
    m_picturePath = "유저인터페이스\\cardbmp\\" + std::string(name);
    picture = GetInterfaceBitmap(m_picturePath);
  }
  Invalidate();
  if (!picture) return;
  const CBitmapRes* title = GetInterfaceBitmap("유저인터페이스\\basic_interface\\titlebar_left.bmp");
  const int height = picture->m_height + (m_hasTitleBar && title ? title->m_height : 0);
  if (picture->m_width != m_w || height != m_h) Resize(picture->m_width, height);
}

void UIIllustWnd::SetForm(MsgArg form) {
  if (form == kReset) {
    m_hasTitleBar = m_frameMode = 0;
    RemoveAllChildren();
  } else if (form == kWithTitle) {
    m_hasTitleBar = 1;
  } else {
    MakeCloseButton({})->Move(m_w - 16, 3);
    m_frameMode = 1;
    Invalidate();
  }
}

void UIIllustWnd::OnDraw() {
  ClearDC(ToColorRef(kColorKey));
  const int top = m_hasTitleBar ? DrawTitleBar(false, {}) : 0;
  DrawBitmap(0, top, GetInterfaceBitmap(m_picturePath), true);
}

void UIIllustWnd::OnMouseMove(int x, int y) {
  if (m_frameMode) UIFrameWnd::OnMouseMove(x, y);
}

MsgArg UIIllustWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if (message == UM_SHOWPICTURE) {
    SetPicture(FromMsgArg<const char>(val1));
  } else if (message == UM_SETINFO) {
    SetForm(val1);
  } else if (message == UM_COMMAND && val1 == kBtnClose) {
    // The game mode decides what is shown, so it also takes the picture away.
    constexpr int kNone = -1;
    CMode* mode = CModeController::GetInstance().GetMode();
    return mode ? mode->SendMsg(MM_ILLUSTRATION, ToMsgArg(""), kNone) : 0;
  } else {
    return m_frameMode ? UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4)
                       : UIWindow::SendMsg(sender, message, val1, val2, val3, val4);
  }
  return 0;
}
