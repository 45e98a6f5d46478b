#include "windows/guild/guild_wnd.h"

#include <algorithm>
#include <iterator>

#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "ui/ask_mode.h"
#include "ui/controls/control_mouse.h"
#include "ui/edits/edit_ctrl_var_id.h"
#include "ui/make_controls.h"
#include "ui/manager/skin_mgr.h"
#include "ui/window_mgr.h"
#include "windows/guild/windows.h"

namespace {

constexpr int kGuildTabs = 6, kGuildTabPitch = 66, kGuildPageTop = 41;

UIWindow* OpenLastGuildPage() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  WndInfo& layout = windows.GetWndInfo(kGuildInfo);
  if (!layout.IsValid()) layout.SetDefault();
  return windows.MakeWindow(kWndGuildInfoManage + layout.curTab);
}

bool CloseGuildPages() {
  bool wasOpen = false;
  for (int id = kWndGuildInfoManage; id <= kWndGuildTotalInfo; ++id) {
    wasOpen |= UIWindowMgr::GetInstance().DeleteWindow(id);
  }
  return wasOpen;
}

// The next page is made before this one is gone, and has the record to itself from then on.
void HandOverLayout(UIWindow* page) {
  page->StoreInfo();
  static_cast<UIGuildWnd*>(page)->m_wndInfo = nullptr;
}

}  // namespace

void AddGuildWnd() { AddWindowSpec({.id = kWndGuild, .makeOther = OpenLastGuildPage, .closeOther = CloseGuildPages}); }

void AddGuildPage(WindowId id, UIWindow* (*make)()) {
  WindowSpec spec{.id = id,
                  .make = make,
                  .size = {400, 317},
                  .place = PlaceAt(0, 147),
                  .info = kGuildInfo,
                  .beforeClose = HandOverLayout};
  for (int other = kWndGuildInfoManage; other <= kWndGuildTotalInfo; ++other) {
    if (other != id) spec.closeWhenMade.push_back(static_cast<WindowId>(other));
  }
  AddWindowSpec(spec);
}

void UIGuildWnd::OnTakeLayout(const WndInfo& /*info*/) { m_wndInfo->curTab = GetTabIndex(); }
void UIGuildWnd::OnStoreLayout(WndInfo& info) { info.curTab = GetTabIndex(); }

void UIGuildWnd::RequestPage(Page page) {
  if (page < std::ssize(Guild().m_tabListFlags)) Guild().m_tabListFlags[page] = 1;
  AskMode(MM_GUILD_PAGE_REQ, page);
}

MsgArg UIGuildWnd::OnMessage(const Message& message) {
  switch (message.id) {
    case UM_REFRESH:
      Reload();
      InvalidateAll();
      return 0;
    case UM_SELECTTAB:
      SelectTab(message.a);
      return 0;
    case UM_RIGHTCLICK:
      OpenContextMenu();
      return 0;
    case UM_IMGMENU_SELECTED:
      if (message.a >= 0 && message.a < std::ssize(m_menuItems)) std::function(m_menuItems[message.a].run)();
      return 0;
    default:
      return UIFrameWnd::OnMessage(message);
  }
}

void UIGuildWnd::OpenContextMenu() {
  m_menuItems = ListMenuItems();
  std::vector<std::string> texts;
  for (const MenuItem& item : m_menuItems) texts.push_back(item.text);
  OpenMenu(texts);
}

// The button that sends what is typed is there before its field is left.
void UIGuildWnd::OnProcess() {
  auto* edit = dynamic_cast<UIEditCtrlVarId*>(UIWindowMgr::GetInstance().GetFocusEdit());
  if (edit && edit->m_parent == this) edit->ReportTyping();
}

// ---- Tabs ----

void UIGuildWnd::MakeTabs() {
  constexpr int kFirstLabel = 340, kUnknown = -1;
  if (Guild().m_guildState == kUnknown) AskMode(MM_GUILD_TABFLAGS_REQ);
  for (int tab = 0; tab < kGuildTabs; ++tab) {
    MakeLabel(*this, {}, 3 + kGuildTabPitch * tab, 22, 62)->SetTextWithEllipsis(GetMsgString(kFirstLabel + tab));
  }
  MakeCloseButton("Alt+G");
  if (Guild().m_masterName.empty()) AskMode(MM_GUILD_PAGE_REQ, kSummaryPage);
}

void UIGuildWnd::OnLBtnDown(int x, int y) {
  if (y < kTitleBarHeight) return UIFrameWnd::OnLBtnDown(x, y);
  const int tab = x / kGuildTabPitch;
  if (y <= kGuildPageTop && tab != GetTabIndex()) SendMsg(this, UM_SELECTTAB, tab);
}

void UIGuildWnd::SelectTab(MsgArg tab) {
  constexpr int kNeededFlags[kGuildTabs] = {0, 0x01, 0x02, 0, 0x10, 0x80};
  if (tab < 0 || tab >= kGuildTabs || (Guild().m_guildState & kNeededFlags[tab]) != kNeededFlags[tab]) return;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.DeleteWindow(kWndGuild);
  windows.MakeWindow(kWndGuildInfoManage + static_cast<int>(tab));
  windows.PushRecentWindow(kWndGuild);  // Esc knows the pages only by this id
}

// ---- Drawing ----

ColorRef UIGuildWnd::Chip(int column, int row) { return CSkinMgr::GetInstance().GetColorChip(column, row); }

void UIGuildWnd::DrawTabs(int current) {
  DrawBox(0, kTitleBarHeight, m_w, 24, Chip(10, 2));
  for (int tab = 0; tab < kGuildTabs; ++tab) {
    DrawBox(1 + kGuildTabPitch * tab, 18, 64, 23, tab == current ? Chip(2, 2) : Chip(14, 6));
  }
}

void UIGuildWnd::OnDraw() {
  m_cutLabels.clear();
  DrawTabs(GetTabIndex());
  DrawTitleBar(false, {});
  DrawBox(0, kGuildPageTop, m_w, m_h - kGuildPageTop, Chip(14, 6));
  DrawBox(1, kGuildPageTop, m_w - 2, m_h - kGuildPageTop, Chip(2, 2));
  DrawButtonBar(2);
}

void UIGuildWnd::DrawCutText(int x, int y, int width, std::string_view text) {
  if (GetTextWidth(text) <= width) return TextOut(x, y, text);
  TextOut(x, y, GetEllipsisText(text, width));
  m_cutLabels.push_back({{x, y, x + width, y + 15}, std::string(text)});
}

void UIGuildWnd::OnMouseHover(int x, int y) {
  for (const auto& [place, text] : m_cutLabels) {
    if (place.Contains(x, y)) ShowHoverText(*this, text, place.left - 6, place.top - 4);
  }
}

void UIGuildWnd::ShowControl(UIWindow* control, bool isShown) {
  control->SetShow(isShown);
  Invalidate();
}
