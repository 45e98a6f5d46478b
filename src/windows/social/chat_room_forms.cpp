// Opening a chat room, changing it, and the password that lets one in.
#include <algorithm>
#include <array>
#include <string>
#include <vector>

#include "app/client_info.h"
#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "data/tables/word_filter.h"
#include "game/notices.h"
#include "ui/ask_mode.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/signs/chat_room_title.h"
#include "ui/window_mgr.h"
#include "ui/window_ref.h"
#include "windows/items/item_drop_cnt_wnd.h"
#include "windows/social/windows.h"

namespace {

constexpr int kEnterPassword = 15;  // text

UIEditCtrl* MakePasswordEdit(UIWindow& parent, int x, int y, int grey) {
  UIEditCtrl* edit = MakeEdit(parent, x, y, 90, 16, 8, grey);
  edit->m_maskChar = '*';
  return edit;
}

class UIChatRoomMakeWnd : public UIFrameWnd {
 public:
  static bool MayOpen() {
    constexpr int kCannotOpen = 661;
    const bool isForbidden = CClientContext::GetInstance().HasActiveStatus29();
    if (isForbidden) Chat(GetMsgString(kCannotOpen), kChatRed);
    return !isForbidden;
  }

 protected:
  enum Privacy { kPublic, kPrivate };
  static constexpr int kOpenRoom = 125, kChangeSettings = 126;  // texts

  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_COMBOBOX_SELECTED) return UIFrameWnd::OnMessage(message);
    // There is only one kind of room to choose.
    if (m_openList == kBtnLimits && message.a >= 0 && message.a < std::ssize(kLimits)) SetLimit(kLimits[message.a]);
    return 0;
  }

  void SetLimit(int limit) {
    m_limit = limit;
    m_limitText->SetText(DescribeLimit(limit));
  }

  void ChoosePrivacy(const UIWindow* radio) {
    if (const int privacy = ChooseRadio(m_publicRadio, radio); privacy >= 0) m_privacy = privacy;
  }

  int m_caption = kOpenRoom;
  ModeMessage m_request = MM_CREATE_CHATROOM;
  UIEditCtrl *m_titleEdit = nullptr, *m_passwordEdit = nullptr;
  std::array<UIRadioBtn*, 2> m_publicRadio{};
  UIBitmapButton* m_closeButton = nullptr;

 private:
  static constexpr int kBtnLimits = 184, kBtnTypes = 185, kGrey = 242;
  static constexpr int kEnterTitle = 13, kBadWord = 14, kPasswordTooShort = 16, kTalkRoom = 130, kPeople = 131,
                       kPrivateText = 200, kPublicText = 201;
  static constexpr std::array kLimits = {2, 3, 5, 10, 15, 20};

  static std::string DescribeLimit(int limit) { return FormatToString("%d %s", limit, GetMsgString(kPeople)); }

  void OnCreate(int /*cx*/, int /*cy*/) override {
    m_closeButton = MakeCloseButton("Alt+C");
    MakeOkCancel(*this, -91);
    m_enterId = kBtnOk;
    MakeButton(*this, {"basic_interface\\txtbox_btn", kEndingsAbc}, kBtnLimits, 119, 46);
    MakeButton(*this, {"basic_interface\\txtbox_btn", kEndingsAbc}, kBtnTypes, 256, 46);
    m_titleEdit = MakeEdit(*this, 45, 24, 228, 16, 36, kGrey);
    m_passwordEdit = MakePasswordEdit(*this, 182, 70, kGrey);
    const int publicWidth = std::max(40, GetTextWidth(GetMsgString(kPublicText)) + 16);
    m_publicRadio = {MakeRadio(*this, GetMsgString(kPublicText), 44, 70, publicWidth, true),
                     MakeRadio(*this, GetMsgString(kPrivateText), 44 + publicWidth, 70, 52)};
    m_limitText = MakeChoiceText(48, DescribeLimit(m_limit));
    MakeChoiceText(187, GetMsgString(kTalkRoom));
    UIWindowMgr::GetInstance().SetFocusEdit(m_titleEdit);
  }

  UIStaticText* MakeChoiceText(int x, std::string_view text) {
    UIStaticText* label = MakeLabel(*this, text, x, 49, 68, 14);
    label->m_useBackColor = 1;
    std::ranges::fill(label->m_backColor, kGrey);
    return label;
  }

  void OnDraw() override {
    DrawPicture(0, 0, "basic_interface\\titlebar_fix");
    DrawPicture(0, kTitleBarHeight, "basic_interface\\chatwin0_bg");
    TextOut(9, 4, GetMsgString(m_caption), 0, 0, 12, ColorRef(0xFFFFFF));
    TextOut(8, 3, GetMsgString(m_caption));
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnOk) Confirm();
    if (command.id == kBtnCancel || command.id == kBtnClose) Close();
    if (command.id == kRadioButton) ChoosePrivacy(command.sender);
    if (command.id == kBtnLimits || command.id == kBtnTypes) OpenList(command.id);
  }

  void OpenList(int button) {
    m_openList = button;
    std::vector<std::string> entries;
    if (button == kBtnTypes) {
      entries = {GetMsgString(kTalkRoom)};
    } else {
      for (const int limit : kLimits) entries.push_back(DescribeLimit(limit));
    }
    OpenDropList(entries, button == kBtnTypes ? 182 : 45, 64, 74, 48);
  }

  // The text that tells it, or 0.
  static int FindMistake(const ChatRoomInfo& room) {
    constexpr std::size_t kShortestPassword = 4;
    if (room.title.empty()) return kEnterTitle;
    if (!CWordFilter::GetInstance().IsAllowedText(room.title)) return kBadWord;
    if (g_serviceType == kServiceAmerica && !CClientContext::IsAsciiText(room.title)) return kTextOnlyEnglish;
    if (room.type == ChatRoomInfo::kOpen || room.password.size() >= kShortestPassword) return 0;
    return room.password.empty() ? kEnterPassword : kPasswordTooShort;
  }

  // After a mistake the player goes on in the field that has it; Enter empties no other.
  void Confirm() {
    const int type = m_privacy == kPrivate ? ChatRoomInfo::kLocked : ChatRoomInfo::kOpen;
    const ChatRoomInfo room{m_titleEdit->GetText(), m_passwordEdit->GetText(), type, 0, m_limit, -1};
    if (const int mistake = FindMistake(room)) {
      const WindowRef self(this);
      NoticeBox(GetMsgString(mistake));
      const bool isOfPassword = mistake == kEnterPassword || mistake == kPasswordTooShort;
      if (self) UIWindowMgr::GetInstance().SetFocusEdit(isOfPassword ? m_passwordEdit : m_titleEdit);
      return;
    }
    AskMode(m_request, ToMsgArg(&room));
    Close();
  }

  UIStaticText* m_limitText = nullptr;
  int m_privacy = kPublic, m_limit = kLimits.back(), m_openList = kBtnLimits;
};

class UIChatRoomChangeWnd : public UIChatRoomMakeWnd {
 public:
  UIChatRoomChangeWnd() {
    m_caption = kChangeSettings;
    m_request = MM_CHANGE_CHATROOM;
  }

 private:
  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_SETINFO) return UIChatRoomMakeWnd::OnMessage(message);
    const ChatRoomInfo& room = *FromMsgArg<const ChatRoomInfo>(message.a);
    SetLimit(room.memberLimit);
    m_passwordEdit->SetText(room.password);
    m_titleEdit->SetText(room.title);
    UIWindowMgr::GetInstance().SetFocusEdit(m_titleEdit);
    m_titleEdit->SelectAll();
    ChoosePrivacy(m_publicRadio[room.type == ChatRoomInfo::kLocked ? kPrivate : kPublic]);
    m_closeButton->SetToolTip({});
    return 0;
  }
};

class UIPasswordWnd : public UIItemDropCntWnd {
  void SetShow(int show) override { m_show = show; }
  void OnDraw() override { DrawSysBox(); }

  void OnCreate(int cx, int cy) override {
    m_passwordEdit = MakePasswordEdit(*this, 15, 22, 232);
    MakeLabel(*this, GetMsgString(kEnterPassword), 15, 6, cx - 30);
    MakeButton(*this, "btn_ok", kBtnOk, cx - 55, cy - 32);
    m_enterId = kBtnOk;
    m_escId = kBtnCancel;
    UIWindowMgr::GetInstance().SetFocusEdit(m_passwordEdit);
  }

  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) override {
    if (message == UM_SETROOMID) m_roomId = val1;
    return UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4);
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnOk) AskMode(MM_JOIN_CHATROOM, m_roomId, ToMsgArg(m_passwordEdit->GetText().c_str()));
    if (command.id == kBtnOk || command.id == kBtnCancel) Close();
  }

  UIEditCtrl* m_passwordEdit = nullptr;
  MsgArg m_roomId = 0;
};

}  // namespace

void AddChatRoomForms() {
  AddWindowSpec({.id = kWndChatRoomMake,
                 .make = New<UIChatRoomMakeWnd>,
                 .place = PlaceDialog,
                 .mayOpen = UIChatRoomMakeWnd::MayOpen});
  AddWindowSpec({.id = kWndChatRoomChange, .make = New<UIChatRoomChangeWnd>, .place = PlaceDialog});
  AddWindowSpec({.id = kWndPassword, .make = New<UIPasswordWnd>, .size = {176, 46}, .place = PlaceLowDialog});
}
