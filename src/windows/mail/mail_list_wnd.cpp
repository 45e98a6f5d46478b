// The player's letters, and the form for a new one.
#include <algorithm>
#include <array>
#include <optional>
#include <string>
#include <utility>

#include "app/home_text.h"
#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "game/notices.h"
#include "ui/dialogs/message_box.h"
#include "ui/edits/edit_ctrl3.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "ui/window_ref.h"
#include "windows/items/item_base_wnd.h"
#include "windows/items/item_drops.h"
#include "windows/items/window_faces.h"
#include "windows/mail/counter_wnd.h"
#include "windows/mail/windows.h"

namespace {

// What is attached lies with the server until the letter goes or the form is given up.
class UIMailListWnd : public UICounterWnd, public MailListFace {
 public:
  void GiveUpForm() {
    if (Context().m_isMailAttachPending) AskServer(MM_MAIL_RESET);
    EmptyForm();
  }

 private:
  enum Page { kList, kForm };
  enum Awaited { kNothing, kItem, kMoney };
  static constexpr int kBtnRefresh = 1, kBtnSend = 2;
  static constexpr int kRows = 10, kPitch = 32, kRowsTop = kPageTop + 4, kMoneyIndex = 0;
  static constexpr Point kSlot{66, 306};

  static CClientContext& Context() { return CClientContext::GetInstance(); }

  void OnCreate(int cx, int cy) override {
    MakeCloseButton();
    MakeTabs({HomeText("받은 편지", "Letters"), HomeText("쓰기", "Write")});
    m_scrollBar = On(kList, MakeScrollBar(*this, cx - 15, kRowsTop, kRows * kPitch));
    On(kList, MakeButton(*this, "mail\\btn_refresh", kBtnRefresh, cx - 68, cy - 24));
    m_nameEdit = On(kForm, MakeField(66, 50, cx - 76, 23));
    m_titleEdit = On(kForm, MakeField(66, 72, cx - 76, 39));
    m_bodyEdit = On(kForm, MakeEdit<DropThrough<UIEditCtrl3>>(*this, 10, 96, cx - 20, 200, 599, 236));
    m_moneyEdit = On(kForm, MakeField(66, 346, 100, 10));
    On(kForm, MakeButton(*this, "btn_send", kBtnSend, cx - 92, cy - 24));
    On(kForm, MakeButton(*this, "btn_cancel", kBtnCancel, cx - 46, cy - 24));
    GiveUpForm();  // a change of map takes the window away without a word
    ShowList();
  }

  void OnPageChosen(int page) override {
    if (page == m_page) return;
    if (page == kForm) return ShowForm(m_nameEdit);
    AskServer(MM_MAIL_LIST);
    ShowList();
  }

  void Cancel() {
    if (m_isSingleNote) return Close();
    GiveUpForm();
    OnPageChosen(kList);
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnRefresh) AskServer(MM_MAIL_LIST);
    if (command.id == kBtnSend) Send();
    if (command.id == kBtnCancel) return Cancel();
    UICounterWnd::OnCommand(command);
  }

  MsgArg OnMessage(const Message& message) override {
    switch (message.id) {
      case UM_REFRESH:
        Refresh();
        return 0;
      case UM_MAIL_WRITETO:
        BeginLetter(std::string(TextFromMsgArg(message.a)), message.b != 0);
        return 0;
      case UM_MAIL_ATTACHREFUSED:
        if (m_awaited == kItem) m_item = {};
        if (m_awaited == kMoney) m_moneyEdit->SetText({});
        m_awaited = kNothing;
        Invalidate();
        return 0;
      default:
        return UICounterWnd::OnMessage(message);
    }
  }

  // New mail leaves the form alone.
  void Refresh() {
    const bool wasSent = m_isSending && !Context().m_isMailRequestPending;
    if (wasSent) EmptyForm();
    if (wasSent && m_isSingleNote) return Close();
    if (wasSent || m_page == kList) ShowList();
  }

  // ---- The list ----

  void ShowList() {
    m_scrollBar->SetRows(static_cast<int>(Context().m_mailList.size()), kRows);
    ShowPage(kList);
  }

  const MailRecord* GetMail(int row) const {
    const std::size_t index = m_scrollBar->GetPos() + row;
    return m_page == kList && row < kRows && index < Context().m_mailList.size() ? &Context().m_mailList[index]
                                                                                 : nullptr;
  }
  const MailRecord* FindMailAt(int y) const { return y < kRowsTop ? nullptr : GetMail((y - kRowsTop) / kPitch); }

  void OnLBtnDown(int x, int y) override {
    const MailRecord* mail = FindMailAt(y);
    if (!mail) return UICounterWnd::OnLBtnDown(x, y);
    m_selectedId = mail->id;
    Invalidate();
  }

  void OnLBtnDblClk(int /*x*/, int y) override {
    if (const MailRecord* mail = FindMailAt(y)) AskServer(MM_MAIL_OPEN, mail->id);
  }

  // ---- The form ----

  void ShowForm(UIEditCtrl* first) {
    ShowPage(kForm);
    UIWindowMgr::GetInstance().SetFocusEdit(first);
  }

  // A name alone is none: an earlier reply that came to nothing leaves it.
  bool HasLetter() const {
    const auto hasText = [](UIEditCtrl* edit) { return !edit->GetText().empty(); };
    return IsThere(m_item) || std::ranges::any_of(std::array{m_titleEdit, m_bodyEdit, m_moneyEdit}, hasText);
  }

  // A letter that lies half-written is given up only when the player says so.
  void BeginLetter(const std::string& name, bool isSingleNote) {
    const WindowRef self(this);
    if (HasLetter()) {
      const std::string_view question =
          HomeText("쓰던 편지를 버리고 새로 쓸까요?", "Throw away the letter that you have begun?");
      const bool isGivenUp = NoticeBox(question, UIMessageBox::kOkCancel) == kBtnYes;
      if (!self) return;
      if (!isGivenUp) return ShowForm(m_bodyEdit);
      GiveUpForm();
    }
    m_isSingleNote = isSingleNote;
    m_nameEdit->SetText(name);
    ShowForm(m_titleEdit);
  }

  void EmptyForm() {
    for (UIEditCtrl* edit : {m_nameEdit, m_titleEdit, m_bodyEdit, m_moneyEdit}) edit->SetText({});
    ForgetAttachment();
  }

  void ForgetAttachment() {
    m_item = {};
    m_awaited = kNothing;
    m_isSending = false;
    Context().m_isMailAttachPending = Context().m_isMailRequestPending = 0;
  }

  // The letter has not gone: what was attached is asked back. What was written stays for a better name, and the sum
  // with it, which is attached anew when the letter is sent again.
  void ClearSendForm(int keepsFocus) override {
    AskServer(MM_MAIL_RESET);
    ForgetAttachment();
    if (!keepsFocus) ShowForm(m_nameEdit);
  }

  bool IsWaiting() const { return m_awaited != kNothing || Context().m_isMailRequestPending; }

  // One at a time: the answer doesn't repeat the amount.
  void Attach(Awaited what, int index, int amount) {
    m_awaited = what;
    Context().m_isMailAttachPending = 1;
    AskServer(MM_MAIL_ATTACH, index, amount);
    Invalidate();
  }

  void OnAttached() override {
    if (std::exchange(m_awaited, kNothing) == kMoney) SendLetter();
  }

  void DragAndDrop(int /*x*/, int /*y*/, DragInfo* drag) override {
    if (m_page != kForm) return EndItemDrag();
    TakeFromInventory(m_id, *drag, [self = WindowRef(this)](const ITEM_INFO& item) {
      if (self) self->AttachItem(item);
    });
  }

  void AttachItem(const ITEM_INFO& item) {
    if (m_page != kForm || IsWaiting()) return;
    if (IsThere(m_item)) {
      return ChatRaised(HomeText("편지에는 물건을 하나만 넣을 수 있습니다.", "A letter takes only one item."),
                        kChatRed);
    }
    m_item = item;
    Attach(kItem, item.m_itemIndex, item.m_count);
  }

  void OnRBtnDown(int x, int y) override {
    if (m_page == kForm) DescribeSlot(kSlot, m_item, {x, y});
  }

  // Money goes first; when it is refused, the letter stays.
  void Send() {
    if (IsWaiting()) return;
    if (m_nameEdit->GetText().empty()) {
      ChatRaised(HomeText("받는 사람을 입력해 주세요.", "Please enter who gets the letter."), kChatRed);
      return ShowForm(m_nameEdit);
    }
    const std::optional<int> money = ReadTypedPayment(m_moneyEdit->GetText());
    if (!money) return;
    if (*money == 0) return SendLetter();
    Attach(kMoney, kMoneyIndex, *money);
  }

  void SendLetter() {
    m_isSending = true;
    Context().m_isMailRequestPending = 1;
    AskServer(MM_MAIL_SEND, ToMsgArg(m_nameEdit->GetText().c_str()), ToMsgArg(m_titleEdit->GetText().c_str()),
              ToMsgArg(m_bodyEdit->GetText().c_str()));
  }

  // ---- Drawing ----

  void OnDraw() override {
    DrawCounter(HomeText("우편", "Mail"));
    if (m_page == kList) {
      DrawList();
    } else {
      DrawForm();
    }
  }

  void DrawList() {
    if (Context().m_mailList.empty()) {
      TextOut(20, kRowsTop + 10, HomeText("편지가 없습니다.", "You have no letters."), 0, 0, 12, kFaint);
    }
    for (int row = 0; const MailRecord* mail = GetMail(row); ++row) {
      const int y = kRowsTop + row * kPitch;
      DrawRowBack(y, kPitch, mail->id == m_selectedId);
      if (!mail->isRead) DrawRoundBox(8, y + 5, 8, 8, Rgb(230, 140, 30));
      DrawCutText(20, y + 2, m_w - 42, mail->title, mail->isRead ? kFaint : ColorRef());
      DrawCutText(20, y + 16, m_w - 125, mail->sender, kFaint);
      DrawCutText(m_w - 98, y + 16, 80, FormatMoment(mail->sendTime), kFaint);
    }
  }

  void DrawForm() {
    TextOut(10, 51, HomeText("받는 이", "To"));
    TextOut(10, 73, HomeText("제목", "Title"));
    TextOut(10, kSlot.y + 10, HomeText("물건", "Item"));
    DrawSlot(kSlot, m_item, 175);
    TextOut(10, 347, HomeText("데나", "Dena"));
  }

  UIEditCtrl *m_nameEdit = nullptr, *m_titleEdit = nullptr, *m_bodyEdit = nullptr, *m_moneyEdit = nullptr;
  ITEM_INFO m_item;
  Awaited m_awaited = kNothing;
  bool m_isSending = false, m_isSingleNote = false;
  std::uint32_t m_selectedId = 0;
};

}  // namespace

void AddMailListWnd() {
  WindowSpec spec = GetMailWndSpec(kWndMailList, New<UIMailListWnd>);
  spec.closeWhenMade = {kWndAuction};  // both wait for an answer by the same mark
  spec.closeAfter = {kWndMailView};
  spec.beforeClose = [](UIWindow* window) { static_cast<UIMailListWnd*>(window)->GiveUpForm(); };
  AddWindowSpec(spec);
}
