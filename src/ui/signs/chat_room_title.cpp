#include "ui/signs/chat_room_title.h"

#include "app/modes/mode_messages.h"
#include "base/text.h"
#include "res/bitmap_res.h"
#include "ui/ask_mode.h"
#include "ui/controls/control_mouse.h"
#include "ui/controls/title_label.h"
#include "ui/interface_bitmap.h"
#include "ui/window_mgr.h"

void UIChatRoomTitle::OnCreate(int /*cx*/, int /*cy*/) { m_label = MakeTitleLabel(*this); }

MsgArg UIChatRoomTitle::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if (message == UM_COMMAND) return 0;
  if (message != UM_SETINFO) return UIWindow::SendMsg(sender, message, val1, val2, val3, val4);
  m_room = *FromMsgArg<const ChatRoomInfo>(val1);
  m_fontStyle = static_cast<int>(val2);
  SetTitleText(*m_label,
               m_room.type == ChatRoomInfo::kEvent
                   ? m_room.title
                   : FormatToString("%s (%d/%d)", m_room.title, m_room.memberCount, m_room.memberLimit),
               m_fontStyle);
  Invalidate();
  return 0;
}

void UIChatRoomTitle::OnSetCursor(int x, int y) { SetHandCursorInside(*this, x, y); }

void UIChatRoomTitle::OnLBtnDblClk(int /*x*/, int /*y*/) {
  if (m_room.type == ChatRoomInfo::kEvent) return;
  if (m_room.type == ChatRoomInfo::kLocked) {
    UIWindow* window = UIWindowMgr::GetInstance().MakeWindow(kWndPassword);
    if (window) window->SendMsg(this, UM_SETROOMID, m_room.roomId);
  } else {
    AskMode(MM_JOIN_CHATROOM, m_room.roomId);
  }
}

void UIChatRoomTitle::OnDraw() {
  constexpr int kPiece = 12, kArrowHeight = 6;
  ClearDC(ToColorRef(kColorKey));
  const auto get = [](const char* name) { return GetInterfaceBitmap(FormatToString("유저인터페이스\\%s.bmp", name)); };
  const auto drawRow = [&](const char* left, const char* middle, const char* right, bool isLower) {
    const auto draw = [&](int x, const CBitmapRes* piece) {
      if (piece) DrawBitmap(x, isLower ? m_h - piece->m_height - kArrowHeight : 0, piece, false);
    };
    draw(0, get(left));
    const CBitmapRes* end = get(right);
    for (int x = kPiece; x < m_w - kPiece; x += kPiece) draw(x, get(middle));
    draw(m_w - (end ? end->m_width : 0), end);
  };
  drawRow("sysbox_lu", "sysbox_mu", "sysbox_ru", false);
  drawRow("sysbox_ld", "sysbox_md", "sysbox_rd", true);
  if (const CBitmapRes* arrow = get("sysbox_arr_l")) {
    DrawBitmap(m_w / 2 - arrow->m_width / 2, m_h - arrow->m_height, arrow, false);
  }
  DrawBitmap(3, 3, get(m_room.type == ChatRoomInfo::kLocked ? "chat_close" : "chat_open"), true);
}
