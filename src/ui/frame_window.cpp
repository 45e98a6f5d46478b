#include "ui/frame_window.h"

#include <cstdlib>

#include "base/clock.h"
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
  m_x += dx, m_y += dy;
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
  m_grabX = x, m_grabY = y;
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
  dx += GetLarger(own.x, group.x), dy += GetLarger(own.y, group.y);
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

MsgArg UIFrameWnd::SendMsg(UIWindow* /*sender*/, int message, MsgArg /*val1*/, MsgArg /*val2*/, MsgArg /*val3*/,
                           MsgArg /*val4*/) {
  const int button = message == UM_ENTER ? m_enterId : message == UM_ESCAPE ? m_escId : 0;
  if (button != 0) SendMsg(this, UM_COMMAND, button);
  return 0;
}
