// For administrators: the chat bans that one player was given from this client.
#include <algorithm>
#include <cstdint>
#include <string>

#include "app/client_info.h"
#include "app/home_text.h"
#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "game/input/menu_entries.h"
#include "res/bitmap_res.h"
#include "ui/ask_mode.h"
#include "ui/frame_window.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "windows/info/cnt_wnd.h"
#include "windows/social/placing.h"
#include "windows/social/windows.h"

namespace {

class UIProhibitListWnd : public UIFrameWnd {
  static constexpr int kTitle = 714, kFirstCommandText = 719;
  enum BanCommand { kBan, kLift, kShorten };

  void OnCreate(int /*cx*/, int /*cy*/) override {
    MakeCloseButton();
    MakeChild<UINoneVisibleButton>(350, 59, 120, 18)->m_id = kBtnCommands;
    auto* button = MakeButton(*this, {"basic_interface\\txtbox_btn", kEndingsAbc}, kBtnCommands, 0, 0, "Command");
    button->Move(270 - button->m_w, 44);
  }

  void OnProcess() override {
    const std::size_t count = CClientContext::GetInstance().m_prohibitionLog.size();
    if (count != m_recordCount) Invalidate();
    m_recordCount = count;
  }

  void OnDraw() override {
    DrawBody(DrawTitleBar(true, GetMsgString(kTitle)));
    for (const bool isRight : {false, true}) {
      const CBitmapRes* corner = GetInterfaceBitmap(GetPicturePath(isRight ? "sysboxs_rd" : "sysboxs_ld"));
      if (corner) DrawBitmap(isRight ? m_w - corner->m_width : 0, m_h - corner->m_height, corner, false);
    }
    const CClientContext& context = CClientContext::GetInstance();
    int row = 0;
    for (const ProhibitionRecord& record : context.m_prohibitionLog) {
      const auto [accountId, actorId, minutes, date, time] = record.words;
      if (accountId != m_targetAccountId || record.serverName != context.m_serverName) continue;
      if (row == 0) {
        TextOut(10, 25, FormatToString("AID : %d        CharacterName : %s", accountId, record.name));
        TextOut(10, 41, FormatToString("ServerName : %s", record.serverName));
      }
      const std::string_view format = HomeText("ProhibitTime : %d분   LogTime : %d년 %d월 %d일   %d시 %d분 %d초",
                                               "ProhibitTime : %d min   LogTime : %d-%02d-%02d   %02d:%02d:%02d");
      TextOut(10, 65 + 18 * row++,
              FormatToString(format, minutes, date >> 16, date >> 8 & 0xFF, date & 0xFF, time >> 16, time >> 8 & 0xFF,
                             time & 0xFF));
    }
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_SETINFO) {
      m_targetAccountId = static_cast<int>(message.a);
      Invalidate();
    } else if (message.id == UM_COMBOBOX_SELECTED) {
      Run(message.a);
    } else if (message.id == UM_COMMAND) {
      return UIFrameWnd::OnMessage(message);
    }
    return 0;
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnClose) Close();
    if (command.id != kBtnCommands) return;
    std::string entries[3];
    int width = 130;
    for (int i : {kBan, kLift, kShorten}) {
      entries[i] = GetMsgString(kFirstCommandText + i);
      width = std::max(width, GetTextWidth(entries[i]) + 10);
    }
    OpenDropList(entries, 160, 44, width, 48);
  }

  // Who may do what is as in the menu on a player.
  void Run(MsgArg command) const {
    constexpr int kAllMinutes = 30000;
    const std::uint32_t ownId = CClientContext::GetInstance().m_accountId;
    if (command < kBan || command > kShorten || !(command == kBan ? IsAdminAccount : IsYellowAccount)(ownId)) return;
    const auto target = static_cast<std::uint32_t>(m_targetAccountId);
    if (command == kBan) UICntWnd::Open(MM_GM_ADD_CHAT_BAN, GetMsgString(kLengthenChatBanText), target);
    if (command == kShorten) UICntWnd::Open(MM_GM_REDUCE_CHAT_BAN, GetMsgString(kShortenChatBanText), target);
    if (command == kLift) AskMode(MM_GM_REDUCE_CHAT_BAN, kAllMinutes, target);
  }

  std::size_t m_recordCount = 0;
  int m_targetAccountId = 0;
};

}  // namespace

void AddProhibitListWnd() {
  AddWindowSpec({.id = kWndProhibitList,
                 .make = New<UIProhibitListWnd>,
                 .size = {500, 400},
                 .place = PlaceScaled(100, 100),
                 .afterMake = [](UIWindow* window) { MoveOnScreen(*window, window->m_x, window->m_y); }});
}
