// A strip of pictures to choose from, as a window of its own.
#include "res/bitmap_res.h"
#include "ui/controls/img_menu.h"
#include "ui/frame_window.h"
#include "ui/interface_bitmap.h"
#include "ui/window_spec.h"
#include "windows/mail/windows.h"

namespace {

class UIImgMenuWnd : public UIFrameWnd {
  static constexpr int kFrame = 3;

  void OnCreate(int cx, int cy) override { m_menu = MakeChild<UIImgMenu>(0, 0, cx, cy); }

  MsgArg OnMessage(const Message& message) override {
    switch (message.id) {
      case UM_SETINFO:
        PassTo(m_menu, message);
        FitToStrip();
        return 0;
      case UM_SETOWNERID:
      case UM_SETID:
      case UM_IMGMENU_MARK:
      case UM_IMGMENU_DISABLE:
        return PassTo(m_menu, message);
      default:
        return UIFrameWnd::OnMessage(message);
    }
  }

  void FitToStrip() {
    const CBitmapRes* strip = GetInterfaceBitmap(m_menu->m_backBitmap);
    if (!strip) return;
    m_menu->Resize(strip->m_width + kFrame, strip->m_height + kFrame);
    Resize(m_menu->m_w, m_menu->m_h);
  }

  UIImgMenu* m_menu = nullptr;
};

}  // namespace

void AddImgMenuWnd() { AddWindowSpec({.id = kWndImgMenu, .make = New<UIImgMenuWnd>, .size = {16, 16}}); }
