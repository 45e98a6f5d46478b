#include "login/windows/change_name_wnd.h"

#include <string>

#include "app/messages.h"
#include "base/code_page.h"
#include "data/client_context.h"
#include "login/login_boxes.h"
#include "login/login_records.h"
#include "login/name_rules.h"
#include "login/windows/name_edit.h"
#include "net/packet_builder.h"
#include "ui/controls/button.h"
#include "ui/interface_bitmap.h"
#include "ui/window_ref.h"

WindowSpec UIChangeNameWnd::GetSpec() {
  return {.id = kWndChangeName, .make = New<UIChangeNameWnd>, .size = {184, 105}, .place = [](Size screen, Size) {
            return Point{260 + (screen.width - 640) / 2, 180 + (screen.height - 480) / 2};
          }};
}

void UIChangeNameWnd::OnCreate(int cx, int cy) {
  MakeBitmapButton(*this, "유저인터페이스\\btn_ok", kBtnOk, cx - 93, cy - 24);
  MakeBitmapButton(*this, "유저인터페이스\\btn_cancel", kBtnCancel, cx - 46, cy - 24);
  m_nameEdit = NameEdit::Make(*this, 60, 44);
  m_enterId = kBtnOk;
}

void UIChangeNameWnd::OnDraw() {
  DrawBitmap(0, 0, GetInterfaceBitmap("유저인터페이스\\login_interface\\change_name.bmp"), false);
}

MsgArg UIChangeNameWnd::SendMsg(UIWindow* /*sender*/, int message, MsgArg val1, MsgArg /*val2*/, MsgArg /*val3*/,
                                MsgArg /*val4*/) {
  switch (message) {
    case UM_ENTER:
      return SendMsg(this, UM_COMMAND, m_enterId);
    case UM_SETINFO:
      if (const auto* character = FromMsgArg<const CHARACTER_INFO>(val1)) {
        m_charId = character->charId;
        m_nameEdit->SetText(character->name);
      }
      return 0;
    case UM_COMMAND:
      if (val1 == kBtnOk) TryName();
      if (val1 == kBtnCancel) UIWindowMgr::GetInstance().DeferDelete(this);
      return 0;
    default:
      return 0;
  }
}

bool UIChangeNameWnd::CheckNameWidth(std::string_view name, int limit) {
  constexpr int kKorean = 949;
  int width = 0;
  while (!name.empty()) {
    width += IsLeadByte(kKorean, name[0]) ? 2 : 1;
    name.remove_prefix(CharLength(name, kKorean));
  }
  return width < limit;
}

void UIChangeNameWnd::TryName() {
  constexpr int kTooShort = 21, kTooLong = 531, kReallyRename = 1213;
  const WindowRef self(this);
  const std::string name = m_nameEdit->GetText();
  if (static_cast<int>(name.size()) < kShortestCharName) return ShowNotice(GetMsgString(kTooShort));
  if (!PassesNameRules(name, false)) return;
  if (static_cast<int>(name.size()) >= kCharNameSize || !CheckNameWidth(name, kCharNameSize)) {
    ShowNotice(GetMsgString(kTooLong));
    if (self) m_nameEdit->SetText("");
    return;
  }
  if (IsStaffName(name) || !AskYesNo(FormatMsg(kReallyRename, name)) || !self) return;
  auto& pending = CClientContext::GetInstance().m_charSelectData.pendingRename;
  pending.charId = m_charId, pending.name = name;
  PacketBuilder(0x08FC).U32(m_charId).Text(name, kCharNameSize).Send();
  UIWindowMgr::GetInstance().DeferDelete(this);
}
