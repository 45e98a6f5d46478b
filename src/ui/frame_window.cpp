#include "ui/frame_window.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "app/mouse_device.h"
#include "base/clock.h"
#include "ui/controls/resizer.h"
#include "ui/controls/scroll_bar.h"
#include "ui/manager/snap_mgr.h"
#include "ui/window_mgr.h"

namespace {

constexpr int kNoWindow = -1, kDraggedAlpha = 128, kSolidAlpha = 255;

int lastPressedId = kNoWindow;

int GetLarger(int own, int group) { return std::abs(own) > std::abs(group) ? own : group; }

}  // namespace

UIFrameWnd::~UIFrameWnd() { CSnapMgr::GetInstance().Remove(this); }

void UIFrameWnd::Move(int x, int y) {
  UIWindow::Move(x, y);
  OnMove();
}

void UIFrameWnd::OnMove() {
  int dx = 0, dy = 0;
  UIWindowMgr::GetInstance().GetSnapOffsets(this, dx, dy, false);
  m_x += dx;
  m_y += dy;
  UIWindowMgr::GetInstance().SaveWndRect(this);
}

void UIFrameWnd::FadeTo(int alpha) {
  m_targetAlpha = alpha;
  m_fadeStartTime = NowMs();
}

void UIFrameWnd::OnLBtnDown(int x, int y) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (m_id != lastPressedId) windows.PushRecentWindow(m_id);
  lastPressedId = m_id;
  windows.SetCapture(this);
  GetGlobalPos(x, y);
  m_grabX = x;
  m_grabY = y;
  SavePos();
  FadeTo(kDraggedAlpha);
  CSnapMgr::GetInstance().BeginGroupMove(this);
}

void UIFrameWnd::OnMouseMove(int x, int y) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  CSnapMgr& snap = CSnapMgr::GetInstance();
  if (windows.GetCapture() != this) return;
  GetGlobalPos(x, y);
  int dx = x - m_grabX, dy = y - m_grabY;
  if (!snap.IsRegistered(this)) {
    Move(m_savedX + dx, m_savedY + dy);
    return;
  }
  MoveRelative(dx, dy);
  Point own;
  windows.GetSnapOffsets(this, own.x, own.y, false);
  const Point group = snap.SnapGroup(this, dx, dy);
  dx += GetLarger(own.x, group.x);
  dy += GetLarger(own.y, group.y);
  MoveRelative(dx, dy);
  windows.SaveWndRect(this);
  snap.MoveGroup(this, dx, dy);
}

void UIFrameWnd::OnLBtnUp(int /*x*/, int /*y*/) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (windows.GetCapture() != this) return;
  lastPressedId = kNoWindow;
  FadeTo(kSolidAlpha);
  windows.ReleaseCapture();
  CSnapMgr::GetInstance().Relink(this);
}

// ---- Messages ----

MsgArg UIFrameWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  return OnMessage({sender, message, val1, val2, val3, val4});
}

MsgArg UIFrameWnd::OnMessage(const Message& message) {
  const int page = m_scrollBar ? std::max(m_scrollBar->m_visible - 1, 1) : 0;
  switch (message.id) {
    case UM_ENTER:
    case UM_ESCAPE:
      if (const int button = message.id == UM_ENTER ? m_enterId : m_escId) SendMsg(this, UM_COMMAND, button);
      break;
    case UM_COMMAND:
      OnCommand({message.sender, static_cast<int>(message.a), message.b, message.c, message.d});
      break;
    case UM_VSCROLL:
      return Scroll(static_cast<int>(message.a));
    case UM_PAGEUP:
      return Scroll(-page);
    case UM_PAGEDOWN:
      return Scroll(page);
    case UM_RESIZE:
      if (message.a == UIResizer::kBottomRight)
        ResizeWithinLimits(static_cast<int>(message.b), static_cast<int>(message.c));
      break;
    case UM_SETINFO:
    case UM_SETLAYOUT:
      if (WndInfo* info = UIWindowMgr::GetInstance().FindWndInfo(message.a)) TakeLayout(*info);
      break;
    case UM_SETWNDSTATE:
      RestoreWndState({FromMsgArg<const std::uint8_t>(message.a), static_cast<std::size_t>(message.b)});
      break;
  }
  return 0;
}

void UIFrameWnd::OnCommand(const Command& command) {
  if (command.id == kBtnClose) Close();
  if (command.id == kBtnMini) ToggleFolded();
}

void UIFrameWnd::Close() { UIWindowMgr::GetInstance().Close(this); }

void UIFrameWnd::UndoUnlessAnswered() {
  if (!std::exchange(m_isAnswered, true)) Undo();
}

void UIFrameWnd::RecordCommand(const Command& command) const {
  RecordUIAction(command.id, static_cast<int>(command.value), static_cast<int>(command.c), static_cast<int>(command.d));
}

MsgArg UIFrameWnd::PassTo(UIWindow* control, const Message& message) {
  return control->SendMsg(message.sender, message.id, message.a, message.b, message.c, message.d);
}

// ---- Scrolling ----

int UIFrameWnd::Scroll(int rows) {
  if (!m_scrollBar) return 0;
  const int top = m_scrollBar->GetPos(), moved = std::clamp(rows, -top, m_scrollBar->m_range - top);
  if (moved == 0) return 0;
  m_scrollBar->SetPos(top + moved);
  m_scrollBar->Invalidate();
  OnScrolled();
  return moved;
}

void UIFrameWnd::OnWheel(int delta) {
  constexpr int kMostRows = 3;
  if (!m_scrollBar) return;
  const int rows = std::clamp(m_scrollBar->m_visible - 1, 1, kMostRows);
  SendMsg(this, UM_VSCROLL, delta < 0 ? rows : -rows);
}

// ---- Pop-ups ----

void UIFrameWnd::OpenDropList(std::span<const std::string> entries, int x, int y, int width, int greatestHeight) {
  constexpr int kLineHeight = 16;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.DeleteWindow(kWndComboBox);
  UIWindow* list = entries.empty() ? nullptr : windows.MakeWindow(kWndComboBox);
  if (!list) return;
  for (const std::string& entry : entries) list->SendMsg(this, UM_ADDITEM, ToMsgArg(entry.c_str()));
  list->SendMsg(this, UM_SETCURSEL);
  list->Resize(width, std::min(kLineHeight * static_cast<int>(entries.size()), greatestHeight));
  list->SendMsg(this, UM_SETOWNERID, m_id);
  GetGlobalPos(x, y);
  list->Move(x, y);
}

void UIFrameWnd::OpenMenu(std::span<const std::string> entries) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.DeleteWindow(kWndMenu);
  UIWindow* menu = entries.empty() ? nullptr : windows.MakeWindow(kWndMenu);
  if (!menu) return;
  for (const std::string& entry : entries) {
    menu->SendMsg(this, entry == "-" ? UM_ADDSEPARATOR : UM_ADDITEM, ToMsgArg(entry.c_str()));
  }
  menu->SendMsg(this, UM_SETOWNERID, m_id);
  menu->SendMsg(this, UM_FITMENU);
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  menu->Move(std::clamp(mouse.m_x + 1, 1, std::max(windows.m_screenWidth - menu->m_w, 1)),
             std::clamp(mouse.m_y + 1, 1, std::max(windows.m_screenHeight - menu->m_h, 1)));
}
