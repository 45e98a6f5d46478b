// The player's friends and party, and what can be done with them.
#include <algorithm>
#include <array>
#include <cstdint>
#include <iterator>
#include <string>
#include <vector>

#include "actors/pc/pc.h"
#include "app/client_info.h"
#include "app/home_text.h"
#include "app/messages.h"
#include "app/playback.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "game/notices.h"
#include "replay/replay_mgr.h"
#include "res/bitmap_res.h"
#include "ui/ask_mode.h"
#include "ui/dialogs/message_box.h"
#include "ui/frame_window.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/manager/skin_mgr.h"
#include "ui/signs/gage.h"
#include "ui/window_mgr.h"
#include "windows/social/placing.h"
#include "windows/social/whisper_wnd.h"
#include "windows/social/windows.h"
#include "world/world.h"

namespace {

class UIMessengerGroupWnd : public UIFrameWnd {
 public:
  enum Tab { kFriendTab, kPartyTab };

 private:
  static constexpr int kRowHeight = 23, kFrameHeight = 65, kMostEntries = 40;
  static constexpr Size kLeast{220, 180}, kGreatest{255, kFrameHeight + 1000 * kRowHeight};
  // What the menu of an entry offers.
  static constexpr int kLeaveText = 96, kExpelText = 97, kInformationText = 129, kDeleteText = 351, kInviteText = 1330,
                       kHandOverText = 1532;
  static constexpr int kPartyText = 103, kReallyDelete = 356, kReallyLeave = 357, kReallyExpel = 363,
                       kReallyHandOver = 1533, kCannotHandOver = 1534, kOnlyLeaderInvites = 2070;

  enum Action {
    kNote = 187,
    kWhisper,
    kInformation,
    kSettings,
    kRemove,
    kLeaveAsEntry,
    kLock = 333,
    kFormParty = 400,
    kLeaveParty,
    kInviteByName,
    kInviteEntry,  // these two have no button
    kHandOver,
  };
  enum Shown { kAlways, kWhileLocked, kWhileUnlocked, kWithoutParty, kWithParty };
  static constexpr struct Button {
    Action action;
    int column, tips[2];  // by tab
    Shown shown;
  } kButtons[] = {
      {kNote, 0, {98, 98}, kAlways},
      {kWhisper, 1, {99, 99}, kAlways},
      {kInformation, 2, {100, 100}, kAlways},
      {kSettings, 3, {355, 101}, kAlways},
      {kRemove, 4, {351, 97}, kAlways},
      {kLock, 5, {1626, 1626}, kWhileLocked},
      {kLock, 5, {1627, 1627}, kWhileUnlocked},
      {kFormParty, 6, {2054, 2054}, kWithoutParty},
      {kLeaveParty, 7, {2055, 2055}, kWithParty},
      {kInviteByName, 6, {2056, 2056}, kWithParty},
  };

  static bool IsOnline(const FriendInfo& entry) { return entry.m_state == 0; }
  bool IsOwn(const FriendInfo& entry) const { return entry.m_name == m_context.GetCharName(); }
  int GetCount() const { return static_cast<int>(m_entries.size()); }
  int GetTopRow() const { return m_scrollBar->GetPos(); }
  int GetVisibleRows() const { return (m_h - kFrameHeight) / kRowHeight; }
  int GetRowY(int index) const { return kTitleBarHeight + (index - GetTopRow()) * kRowHeight; }
  FriendInfo GetEntry(int index) const { return index >= 0 && index < GetCount() ? m_entries[index] : FriendInfo(); }

  // ---- Layout ----

  void OnCreate(int cx, int cy) override {
    for (UIPcGage*& gauge : m_gauges) gauge = MakeChild<UIPcGage>(0, 0, 60, 5);
    m_scrollBar = Pinned(MakeScrollBar(*this, cx - 15, kTitleBarHeight, cy - 58), kMovesRight | kLengthens);
    for (const Tab tab : {kFriendTab, kPartyTab}) {
      const char* label = GetMsgString(kTextFriends + static_cast<int>(tab));
      m_radios[tab] =
          Pinned(MakeRadio(*this, label, 4 + 60 * tab, cy - 16, GetTextWidth(label) + 13, tab == m_tab), kMovesDown);
    }
    m_titleText = Pinned(MakeLabel(*this, "", 16, 3, cx - 32), kWidens);
    MakeCloseButton("Alt+Z");
    for (std::size_t i = 0; i < m_buttons.size(); ++i) {
      const Button& row = kButtons[i];
      const std::string picture = FormatToString("basic_interface\\mesbtn_0%d", i + 1);
      m_buttons[i] = Pinned(MakeButton(*this, {picture}, row.action, 5 + 26 * row.column, cy - 40), kMovesDown);
      m_buttons[i]->m_disabled = row.action == kInformation || (row.action == kNote && !HasNotes());
    }
    MakeResizer(kLeast, kGreatest, {kRowHeight, kRowHeight});
    Refresh();
  }

  void OnTakeLayout(const WndInfo& /*info*/) override { m_wndInfo->radio = m_tab; }

  // No higher than its list needs.
  void Resize(int cx, int cy) override {
    cy = std::min(cy, std::max(GetCount() * kRowHeight + kFrameHeight, kLeast.height));
    if (cx == m_w && cy == m_h) return;
    UIFrameWnd::Resize(cx, cy);
    m_scrollBar->SetPos(0);
    UpdateControls();
    Dock(GetCompanion());
  }

  void OnScrolled() override { UpdateControls(); }

  bool IsShown(Shown shown) const {
    if (shown == kAlways) return true;
    if (shown == kWhileLocked || shown == kWhileUnlocked) return (shown == kWhileLocked) == !!m_context.m_bLockMouse;
    return m_tab == kPartyTab && (shown == kWithoutParty) == m_entries.empty();
  }

  std::string GetTitle() const {
    if (m_tab == kFriendTab) return FormatToString("%s(%d/%d)", GetMsgString(kTextFriends), GetCount(), kMostEntries);
    const bool isNamed = !m_entries.empty() && !m_context.m_partyName.empty();  // else it may be one that has invited
    return GetMsgString(kPartyText) + (isNamed ? "(" + m_context.m_partyName + ")" : "");
  }

  void UpdateControls() {
    m_scrollBar->SetRows(GetCount(), GetVisibleRows());
    m_titleText->SetTextWithEllipsis(GetTitle());
    for (std::size_t i = 0; i < m_buttons.size(); ++i) {
      m_buttons[i]->SetShow(IsShown(kButtons[i].shown));
      m_buttons[i]->SetToolTip(GetMsgString(kButtons[i].tips[m_tab]));
    }
    for (int i = 0; i < kMostEntries; ++i) {
      m_gauges[i]->SetShow(i >= GetTopRow() && i < GetTopRow() + GetVisibleRows() && HasGauge(i));
      m_gauges[i]->Move(25, GetRowY(i) + 20);
    }
    Invalidate();
  }

  // ---- The list ----

  void Refresh() {
    const auto& list = m_tab == kPartyTab ? m_context.m_partyList : m_context.m_friendList;
    m_entries.clear();
    std::ranges::copy_if(list, std::back_inserter(m_entries), &FriendInfo::m_recordKind);
    for (int i = 0; i < GetCount(); ++i) {
      const auto* actor = dynamic_cast<const CPc*>(FindActor(m_entries[i].m_accountId));
      const UIPcGage* overHead = actor ? actor->m_hpGauge.Get() : nullptr;
      SetHp(i, overHead ? overHead->m_hp : 0, overHead ? overHead->m_maxHp : 0);
    }
    m_selected = -1;
    UpdateControls();
    m_windows.Tell(kWndQvMap, UM_REFRESH);
  }

  void ChooseTab(const UIWindow* radio) {
    const int tab = ChooseRadio(m_radios, radio);
    if (tab < 0 || tab == m_tab) return;
    m_tab = static_cast<Tab>(tab);
    if (m_wndInfo) m_wndInfo->radio = m_tab;
    Refresh();
  }

  static const CGameActor* FindActor(std::uint32_t accountId) {
    const CGameMode* mode = GetGameMode();
    return mode && mode->m_world ? mode->m_world->FindActorById(accountId) : nullptr;
  }

  // Members of the party who can be seen.
  bool HasGauge(int index) const {
    if (m_tab != kPartyTab || index >= std::min(GetCount(), kMostEntries)) return false;
    const FriendInfo& member = m_entries[index];
    return IsOnline(member) && (member.m_accountId == m_context.m_accountId || FindActor(member.m_accountId));
  }

  void SetHp(int index, int hp, int maxHp) {
    if (!HasGauge(index)) return;
    const bool isPlayer = m_entries[index].m_accountId == m_context.m_accountId;
    m_gauges[index]->SetHp(isPlayer ? m_context.m_hp : hp, isPlayer ? m_context.m_maxHp : maxHp);
  }

  bool TakeMemberHp(std::uint32_t accountId, int hp, int maxHp) {
    const auto member = std::ranges::find_if(
        m_entries, [=](const FriendInfo& entry) { return IsOnline(entry) && entry.m_accountId == accountId; });
    if (m_tab != kPartyTab || member == m_entries.end()) return false;
    SetHp(static_cast<int>(member - m_entries.begin()), hp, maxHp);
    UpdateControls();
    return true;
  }

  // ---- Drawing ----

  void OnDraw() override {
    DrawTitleBar(true, {});
    DrawBox(0, kTitleBarHeight, m_w, m_h - 38, CSkinMgr::GetInstance().GetColorChip(2, 2));
    DrawBoxOutline(0, kTitleBarHeight, m_w, m_h - 38, ColorRef(0xC0C0C0));
    DrawButtonBar();
    DrawButtonStrip(m_h - 40);
    for (int i = GetTopRow(); i < std::min(GetTopRow() + GetVisibleRows(), GetCount()); ++i) DrawRow(i, GetRowY(i));
  }

  void DrawButtonStrip(int y) {
    constexpr int kPiece = 7;
    DrawPicture(0, y, "basic_interface\\mesbtn_left");
    for (int x = kPiece; x < m_w - kPiece; x += kPiece) DrawPicture(x, y, "basic_interface\\mesbtn_mid");
    const CBitmapRes* end = GetInterfaceBitmap(GetPicturePath("basic_interface\\mesbtn_right"));
    if (end) DrawBitmap(m_w - end->m_width, y, end, false);
  }

  void DrawRow(int index, int y) {
    const FriendInfo& entry = m_entries[index];
    const bool isLeader = m_tab == kPartyTab && entry.m_role == 0;
    if (index == m_selected) {
      DrawBox(20, y + 3, GetTextWidth(entry.m_name) + 3, 16, CSkinMgr::GetInstance().GetColorChip(6, 2));
    }
    std::string text = entry.m_name;
    if (IsOnline(entry)) {
      DrawPicture(4, y + 4, isLeader ? "basic_interface\\grp_leader" : "basic_interface\\grp_online", true);
      if (!entry.m_mapName.empty()) text += "(" + m_context.GetMapDisplayName(entry.m_mapName) + ")";
    }
    text = GetEllipsisText(text, m_w - 38);
    const ColorRef color = Rgb(entry.m_color.R(), entry.m_color.G(), entry.m_color.B());
    if (isLeader) {
      TextOutWithOutline(22, y + 6, text, 0, color, ColorRef(0xFFFFFF), 0, 12);
    } else {
      TextOut(22, y + 6, text, 0, 0, 12, color);
    }
    if (index < kMostEntries && m_gauges[index]->IsShow()) {
      TextOut(90, y + 18, FormatToString("%d/%d", m_gauges[index]->m_hp, m_gauges[index]->m_maxHp), 0, 0, 10);
    }
  }

  // ---- The mouse ----

  // Selects the name under the mouse, and nothing when a row is hit beside its name.
  FriendInfo PickEntry(int x, int y) {
    if (!Rect{1, kTitleBarHeight, m_w - 20, kTitleBarHeight + GetVisibleRows() * kRowHeight}.Contains(x, y)) return {};
    const int index = GetTopRow() + (y - kTitleBarHeight) / kRowHeight;
    m_selected = index < GetCount() && x > 20 && x < GetTextWidth(m_entries[index].m_name) + 26 ? index : -1;
    Invalidate();
    return GetEntry(m_selected);
  }

  void OnLBtnDown(int x, int y) override {
    if (y < kTitleBarHeight) {
      UIFrameWnd::OnLBtnDown(x, y);
      return FadeCompanionAlike();
    }
    const FriendInfo entry = PickEntry(x, y);
    CGameMode* mode = GetGameMode();
    if (mode && entry.m_recordKind && IsOnline(entry)) mode->AimAtPartyMember(entry.m_accountId);
  }

  void OnMouseMove(int x, int y) override {
    UIFrameWnd::OnMouseMove(x, y);
    Dock(GetCompanion());
  }

  void OnLBtnUp(int x, int y) override {
    UIFrameWnd::OnLBtnUp(x, y);
    FadeCompanionAlike();
  }

  void OnLBtnDblClk(int /*x*/, int /*y*/) override { SendMsg(this, UM_COMMAND, kWhisper); }

  void OnRBtnUp(int x, int y) override {
    if (m_context.m_bLockMouse) return;
    PickEntry(x, y);
    if (m_selected >= 0) SendMsg(this, UM_RIGHTCLICK);
  }

  // ---- The small window at its side ----

  UIWindow* GetCompanion() const {
    if (m_tab == kFriendTab) return m_windows.GetWindow(kWndFriendOption);
    UIWindow* settings = m_windows.GetWindow(kWndPartySetting);
    return settings ? settings : m_windows.GetWindow(kWndPartyInvitationTo);
  }

  // On the left where the screen ends too soon.
  void Dock(UIWindow* window) const {
    if (!window) return;
    const int right = m_x + m_w + 2;
    MoveOnScreen(*window, right + window->m_w <= m_windows.m_screenWidth ? right : m_x - window->m_w - 2, m_y);
  }

  void FadeCompanionAlike() const {
    if (UIWindow* window = GetCompanion()) {
      window->m_targetAlpha = m_targetAlpha;
      window->m_fadeStartTime = NowMs();
    }
  }

  // ---- Messages ----

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_COMMAND && message.a == kCmdMemberHp) {
      return TakeMemberHp(static_cast<std::uint32_t>(message.b), static_cast<int>(message.c),
                          static_cast<int>(message.d));
    }
    switch (message.id) {
      case UM_REFRESHITEM:
        Refresh();
        return 0;
      case UM_RIGHTCLICK:
        OpenEntryMenu(GetEntry(m_selected));
        return 0;
      case UM_IMGMENU_SELECTED:
        if (message.a >= 0 && message.a < std::ssize(m_menuItems)) RunMenuItem(m_menuItems[message.a]);
        return 0;
      default:
        return UIFrameWnd::OnMessage(message);
    }
  }

  // The list may have changed since the menu was opened.
  void RunMenuItem(Action action) {
    const auto entry = std::ranges::find(m_entries, m_menuName, &FriendInfo::m_name);
    m_selected = entry == m_entries.end() ? -1 : static_cast<int>(entry - m_entries.begin());
    SendMsg(this, UM_COMMAND, action);
  }

  void OpenEntryMenu(const FriendInfo& entry) {
    std::vector<std::string> texts;
    m_menuItems.clear();
    m_menuName = entry.m_name;
    const auto offer = [&](int text, Action action) {
      texts.push_back(FormatMsg(text, entry.m_name));
      m_menuItems.push_back(action);
    };
    if (entry.m_recordKind && m_tab == kFriendTab) {
      offer(kTextOpenWhisperWindow, kWhisper);
      offer(kDeleteText, kRemove);
      const bool isMember = m_context.GetPartyMemberByName(entry.m_name).m_recordKind;
      if (m_context.m_isPartyLeader && IsOnline(entry) && !isMember) offer(kInviteText, kInviteEntry);
    } else if (entry.m_recordKind) {
      offer(kInformationText, kInformation);
      if (IsOwn(entry)) {
        offer(kLeaveText, kLeaveAsEntry);
      } else {
        offer(kTextOpenWhisperWindow, kWhisper);
      }
      if (m_context.m_isPartyLeader && !IsOwn(entry)) {
        offer(kExpelText, kRemove);
        offer(kHandOverText, kHandOver);
      }
    }
    OpenMenu(texts);
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnClose) {
      m_windows.DeleteWindow(kWndMessenger);
    } else if (command.id == kRadioButton) {
      ChooseTab(command.value == 1 || command.value == 2 ? m_radios[command.value - 1] : command.sender);
    } else if (command.id == kLock) {
      m_context.m_bLockMouse = !m_context.m_bLockMouse;
      UpdateControls();
    } else if (!m_context.m_bLockMouse && !RunForList(command.id)) {
      if (const FriendInfo entry = GetEntry(m_selected); entry.m_recordKind) RunForEntry(command.id, entry);
    }
  }

  // ---- Actions. After a question the window may be gone, and the list another. ----

  static bool HasNotes() { return g_serviceType != kServiceKorea; }

  // Enter says no.
  static bool Confirms(int question) {
    return UIWindowMgr::GetInstance().ErrorMsg(GetMsgString(question), UIMessageBox::kOkCancel, false, false, 0,
                                               HomeText("메시지", "Message")) == kBtnYes;
  }

  // Only one of the small windows is open at a time. True when this one was.
  bool CloseCompanions(WindowId id) {
    const bool wasOpen = m_windows.DeleteWindow(id);
    for (const WindowId other : {kWndFriendOption, kWndPartySetting, kWndPartyInvitationTo}) {
      m_windows.DeleteWindow(other);
    }
    return wasOpen;
  }

  bool RunForList(int action) {
    const bool hasParty = m_context.GetPartyMemberCount() > 0;
    const WindowId settings = m_tab == kFriendTab ? kWndFriendOption : kWndPartySetting;
    switch (action) {
      case kSettings:
        if (!CloseCompanions(settings) && (m_tab == kFriendTab || hasParty)) Dock(m_windows.MakeWindow(settings));
        return true;
      case kFormParty:
        if (!CloseCompanions(kWndPartySetting) && m_tab == kPartyTab && !hasParty) {
          Dock(m_windows.MakeWindow(kWndPartySetting2));
        }
        return true;
      case kLeaveParty:
        if (!Confirms(kReallyLeave)) return true;
        AskMode(MM_PARTY_LEAVE);
        UIWindowMgr::GetInstance().DeleteWindow(kWndPartyInvitationTo);
        return true;
      case kInviteByName:
        if (CloseCompanions(kWndPartyInvitationTo)) return true;
        if (m_context.m_isPartyLeader) {
          Dock(m_windows.MakeWindow(kWndPartyInvitationTo));
        } else {
          NoticeBox(GetMsgString(kOnlyLeaderInvites), UIMessageBox::kCancel);
        }
        return true;
      default:
        return false;
    }
  }

  void RunForEntry(int action, const FriendInfo& entry) {
    const MsgArg name = ToMsgArg(entry.m_name.c_str());
    switch (action) {
      case kNote:
        if (HasNotes() && m_windows.MakeWindow(kWndMailList)) {
          m_windows.Tell(kWndMailList, UM_MAIL_WRITETO, name, true);  // it closes after this one
        }
        break;
      case kWhisper:
        if (!IsOwn(entry)) OpenWhisperWith(entry.m_name);
        break;
      case kInformation:
        NoticeBox(GetMsgString(kTextNotAvailable));
        break;
      case kRemove:
        if (m_tab == kFriendTab) {
          if (Confirms(kReallyDelete)) AskMode(MM_FRIEND_REMOVE, entry.m_accountId, entry.m_charId);
        } else if (!IsOwn(entry) && Confirms(kReallyExpel)) {
          AskMode(MM_PARTY_EXPEL, name);
        }
        break;
      case kLeaveAsEntry:
        if (IsOwn(entry) && Confirms(kReallyLeave)) AskMode(MM_PARTY_LEAVE);
        break;
      case kInviteEntry:
        AskMode(MM_PARTY_INVITE, name);
        break;
      case kHandOver:
        if (!IsOnline(entry)) {
          ChatRaised(GetMsgString(kCannotHandOver), kChatRed, kChatParty);
        } else if (Confirms(kReallyHandOver)) {
          AskMode(MM_PARTY_CHANGE_LEADER, entry.m_accountId);
        }
        break;
    }
  }

  CClientContext& m_context = CClientContext::GetInstance();
  UIWindowMgr& m_windows = UIWindowMgr::GetInstance();
  Tab m_tab = kPartyTab;
  std::vector<FriendInfo> m_entries;  // as they were at the last refresh
  int m_selected = -1;
  std::vector<Action> m_menuItems;
  std::string m_menuName;  // of the entry that the menu is for
  std::array<UIPcGage*, kMostEntries> m_gauges{};
  std::array<UIRadioBtn*, 2> m_radios{};
  std::array<UIBitmapButton*, std::size(kButtons)> m_buttons{};
  UIStaticText* m_titleText = nullptr;
};

UIWindow* OpenMessengerAtLastTab() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const bool isParty = windows.GetWndInfo(kMessengerGroupInfo).radio != UIMessengerGroupWnd::kFriendTab;
  windows.MakeWindow(kWndMessengerGroup);
  windows.Tell(kWndMessengerGroup, UM_COMMAND, kRadioButton, isParty ? 2 : 1);
  return nullptr;
}

// The next one may open in this very frame, and is to stand where this one stood.
bool CloseMessenger() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (UIWindow* window = windows.GetWindow(kWndMessengerGroup)) window->StoreInfo();
  return windows.DeleteWindow(kWndMessengerGroup);
}

}  // namespace

void AddMessengerGroupWnd() {
  const auto mayOpen = [] {
    return !g_isReplayPlayback || CReplayMgr::GetInstance().m_options[CReplayMgr::kPartyOption];
  };
  AddWindowSpec({.id = kWndMessengerGroup,
                 .make = New<UIMessengerGroupWnd>,
                 .size = {140, 155},
                 .place = PlaceLowDialog,
                 .info = kMessengerGroupInfo,
                 .flags = WindowSpec::kSetsShow,
                 .closeWhenMade = {kWndMessenger},
                 .closeAfter = {kWndPartySetting, kWndFriendOption},
                 .mayOpen = mayOpen});
  AddWindowSpec({.id = kWndMessenger, .makeOther = OpenMessengerAtLastTab, .closeOther = CloseMessenger});
}
