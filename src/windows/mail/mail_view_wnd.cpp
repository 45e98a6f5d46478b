// One letter, with what has come in it.
#include <sstream>

#include "app/home_text.h"
#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "game/notices.h"
#include "ui/make_controls.h"
#include "ui/text/chat_his_box3.h"
#include "ui/window_mgr.h"
#include "windows/items/item_base_wnd.h"
#include "windows/items/item_drops.h"
#include "windows/mail/counter_wnd.h"
#include "windows/mail/windows.h"

namespace {

class UIMailViewWnd : public UICounterWnd {
  static constexpr int kBtnTake = 1, kBtnReply = 2, kBtnReturn = 3, kBtnDelete = 4;
  static constexpr Point kSlot{66, 306};

  static MailContents& Mail() { return CClientContext::GetInstance().m_mail; }
  static bool HasParcel() { return IsThere(Mail().item) || Mail().money != 0; }

  void OnCreate(int cx, int cy) override {
    MakeCloseButton();
    m_text = MakeList<UIChatHisBox3>(*this, 10, 68, cx - 20, 228, kNoControl, 244);
    m_text->m_autoScroll = false;
    m_takeButton = MakeButton(*this, "mail\\btn_take", kBtnTake, cx - 52, 344);
    MakeButton(*this, "mail\\btn_reply", kBtnReply, 4, cy - 24);
    MakeButton(*this, "mail\\btn_return", kBtnReturn, 50, cy - 24);
    MakeButton(*this, "btn_del", kBtnDelete, cx - 92, cy - 24);
    MakeButton(*this, "btn_close", kBtnCancel, cx - 46, cy - 24);
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_REFRESH) {
      ShowText(TextFromMsgArg(message.b));
      UIWindowMgr::GetInstance().BringToFront(this);
    } else if (message.id == UM_REFRESHITEM) {
      Mail().item = {};
      Mail().money = 0;
    } else {
      return UICounterWnd::OnMessage(message);
    }
    m_takeButton->SetShow(HasParcel());
    InvalidateAll();
    return 0;
  }

  // The box itself would break lines inside words.
  void ShowText(std::string_view text) {
    constexpr int kMargins = 30;
    m_text->ClearItems();
    std::istringstream paragraphs{std::string(text)};
    for (std::string paragraph; std::getline(paragraphs, paragraph);) {
      std::erase(paragraph, '\r');
      std::vector<std::string> lines;
      SplitColorText(paragraph, lines, m_text->m_w - kMargins);
      if (paragraph.empty()) lines = {" "};
      for (const std::string& line : lines) m_text->AddPrefixedText(line, {}, " ");
    }
  }

  void OnCommand(const Command& command) override {
    switch (command.id) {
      case kBtnTake:
        return AskServer(MM_MAIL_TAKE, Mail().id);
      case kBtnReply:
        return Reply();
      case kBtnReturn:
        return AskServer(MM_MAIL_RETURN, Mail().id, ToMsgArg(Mail().sender.c_str()));
      case kBtnDelete:
        if (!HasParcel()) return AskServer(MM_MAIL_DELETE, Mail().id);
        return ChatRaised(HomeText("먼저 편지에 든 것을 꺼내 주세요.", "Take out first what is in the letter."),
                          kChatRed);
      case kBtnCancel:
        return Close();
      default:
        return UICounterWnd::OnCommand(command);
    }
  }

  void Reply() {
    Close();
    UIWindow* list = UIWindowMgr::GetInstance().MakeWindow(kWndMailList);
    if (list) list->SendMsg(this, UM_MAIL_WRITETO, ToMsgArg(Mail().sender.c_str()));
  }

  void OnRBtnDown(int x, int y) override { DescribeSlot(kSlot, Mail().item, {x, y}); }

  void OnDraw() override {
    DrawCounter(HomeText("편지", "Letter"));
    TextOut(10, 26, HomeText("보낸 이", "From"));
    DrawCutText(66, 26, m_w - 76, Mail().sender);
    TextOut(10, 46, HomeText("제목", "Title"));
    DrawCutText(66, 46, m_w - 76, Mail().title);
    TextOut(10, kSlot.y + 10, HomeText("물건", "Item"));
    DrawSlot(kSlot, Mail().item, 175);
    TextOut(10, 347, HomeText("데나", "Dena"));
    TextOutDena(Mail().money, FormatMoney(Mail().money), 66, 347);
  }

  UIChatHisBox3* m_text = nullptr;
  UIBitmapButton* m_takeButton = nullptr;
};

}  // namespace

void AddMailViewWnd() { AddWindowSpec(GetMailWndSpec(kWndMailView, New<UIMailViewWnd>)); }
