#include "windows/hud/sub_chat_his_wnd.h"

#include "app/home_text.h"
#include "data/client_context.h"
#include "ui/controls/resizer.h"
#include "ui/make_controls.h"
#include "ui/text/chat_his_box.h"
#include "ui/window_mgr.h"
#include "windows/hud/chat_tabs.h"
#include "windows/hud/new_chat_wnd.h"
#include "windows/hud/windows.h"

namespace {

constexpr int kSubChatMargins = 16;  // beside the history, where the resizer lies

}  // namespace

void AddSubChatHisWnd() {
  UIWindowMgr::GetInstance().m_makeSubChatWnd = [](int index) { return new UISubChatHisWnd(index); };
  for (const auto& [id, info] :
       {std::pair(kWndSubChatHisUpper, kSubChatUpperInfo), std::pair(kWndSubChatHisLower, kSubChatLowerInfo)}) {
    AddWindowSpec({.id = id,
                   .make = New<UISubChatHisWnd>,
                   .size = {300, 95},
                   .info = info,
                   .flags = WindowSpec::kHidden,
                   .beforeClose = [](UIWindow* window) { window->StoreInfo(); }});
  }
}

void UISubChatHisWnd::OnCreate(int cx, int cy) {
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  m_history = MakeList<UIChatHisBox>(*this, 2, kChatTabRowHeight, cx - kSubChatMargins, cy - kChatTabRowHeight);
  MakeCloseButton();
  MakeResizer({160, 53}, {windows.m_screenWidth, windows.m_screenHeight});
}

void UISubChatHisWnd::Resize(int cx, int cy) {
  UIFrameWnd::Resize(cx, cy);
  m_history->ResizeAndRewrap(cx - kSubChatMargins, cy - kChatTabRowHeight, true);
}

void UISubChatHisWnd::OnDraw() {
  ClearDC(ToColorRef(kColorKey));
  DrawTitleBar(true, GetEllipsisText(GetTitle(), m_w - 40));
}

bool UISubChatHisWnd::GetTransBox(TransBox& box) {
  box = GetChatBackdrop(*this);
  return true;
}

SubChatWndInfo* UISubChatHisWnd::FindTab() const {
  auto& tabs = CClientContext::GetInstance().m_subChatWndOff;
  const auto tab = tabs.find(m_index);
  return tab != tabs.end() ? &tab->second : nullptr;
}

std::string UISubChatHisWnd::GetTitle() const {
  const SubChatWndInfo* tab = FindTab();
  return tab ? tab->tabName : std::string(HomeText("둘째 기록", "Second history"));
}

void UISubChatHisWnd::AddLine(const ChatTabLine& line) {
  if (const SubChatWndInfo* tab = FindTab(); !tab || line.IsFor(*tab)) line.AddTo(*m_history);
}

// The resizer says so when it is let go. A window that is dragged waits until it is put down.
void UISubChatHisWnd::OnMove() {
  UIFrameWnd::OnMove();
  if (UIWindowMgr::GetInstance().GetCapture() != this) KeepPlace();
}

void UISubChatHisWnd::OnLBtnUp(int x, int y) {
  UIFrameWnd::OnLBtnUp(x, y);
  KeepPlace();
}

void UISubChatHisWnd::KeepPlace() {
  SubChatWndInfo* tab = FindTab();
  if (!tab) return;
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const bool isMoved = windows.GetShownPlace({tab->x, tab->y}, {tab->width, tab->height}) != Point{m_x, m_y};
  if (!isMoved && tab->width == m_w && tab->height == m_h) return;
  if (isMoved) {
    const Point place = windows.GetStoredPlace({m_x, m_y}, {m_w, m_h});
    tab->x = place.x;
    tab->y = place.y;
  }
  tab->width = m_w;
  tab->height = m_h;
  SaveChatTabs();
}

MsgArg UISubChatHisWnd::OnMessage(const Message& message) {
  if (message.id == UM_ADDCHATLINE) AddLine(ChatTabLine(message));
  if (message.id == UM_PAINTBACK) ClearBehind(*this, *m_history);
  return UIFrameWnd::OnMessage(message);
}

// Closing loses nothing: a tab goes back to the others, the second history only hides.
void UISubChatHisWnd::OnCommand(const Command& command) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (command.id == kCmdLineDblClk && command.sender) windows.AddWhisperName(TextFromMsgArg(command.value));
  if (command.id != kBtnClose) return;
  if (m_index == kNoTab) {
    if (m_id == kWndSubChatHisLower) windows.m_onBattleSubChat = 0;
    return SetShow(0);
  }
  if (auto* chat = windows.Get<UINewChatWnd>(kWndNewChat)) chat->TakeTabBack(m_index, *m_history);
  windows.DeleteNamedWindow(m_index);
}
