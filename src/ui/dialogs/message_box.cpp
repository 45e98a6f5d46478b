#include "ui/dialogs/message_box.h"

#include "ui/controls/static_bitmap.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/text/dialog_text.h"
#include "ui/window_mgr.h"

void UIMessageBox::Create(std::string_view text, int kind, bool isFirstDefault, std::uint32_t timeout,
                          std::string_view caption, int width, int height, int returnMode, std::string_view picture) {
  m_caption = caption;
  m_returnMode = returnMode;
  SetText(text, timeout);
  UIWindow::Create(width, height);
  PlaceOnScreen();

  int left = 0;
  if (!picture.empty()) {
    auto* bitmap = new UIStaticBitmap;
    bitmap->SetBitmap(picture);
    bitmap->Create(bitmap->m_w, bitmap->m_h);
    bitmap->Move(10, 22);
    AddChild(bitmap);
    left = bitmap->m_x + bitmap->m_w;
  }
  m_viewer = MakeDialogText(*this, left + 10, 22, width - left - 20, height - 55);
  m_viewer->AddText(m_shownText, (width - left) * 2 / 15);
  MakeButtons(kind, isFirstDefault);
}

void UIMessageBox::MakeButtons(int kind, bool isFirstDefault) {
  const int right = m_w - 46, y = m_h - 24;
  m_enterId = kBtnCancel;
  m_escId = kNoControl;
  switch (kind) {
    case kOk:
      MakeButton(*this, "btn_ok", kBtnOk, right, y);
      m_enterId = kBtnOk;
      break;
    case kOkCancel:
      MakeButton(*this, "btn_ok", kBtnYes, right - 45, y);
      MakeButton(*this, "btn_cancel", kBtnNo, right, y);
      m_enterId = isFirstDefault ? kBtnYes : kBtnNo;
      m_escId = kBtnNo;
      break;
    case kCancel:
      MakeButton(*this, "btn_cancel", kBtnCancel, right, y);
      break;
    default:
      break;
  }
}

void UIMessageBox::Answer(int id) {
  if (m_returnMode) {
    UICountdownBox::Answer(id);
  } else if (id == kBtnOk || id == kBtnYes || id == kBtnNo) {
    UIWindowMgr::GetInstance().DeferDelete(this);
  }
}

MsgArg UIMessageBox::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  switch (message) {
    case UM_COMMAND: {
      const int id = static_cast<int>(val1);
      RecordUIAction(id, static_cast<int>(val2), static_cast<int>(val3), static_cast<int>(val4));
      Answer(id);
      return 0;
    }
    case UM_MSGBOX_TEXT:
      m_shownText = FromMsgArg<const char>(val1);
      SetDialogText(*m_viewer, m_shownText);
      return 0;
    case UM_MSGBOX_FORMAT:
      m_formatText = FromMsgArg<const char>(val1);
      return 0;
    default:
      return UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4);
  }
}

void UIMessageBox::OnDraw() {
  DrawTitleBar(true, m_caption);
  DrawBody(kTitleBarHeight);
}
