#include "app/modes/mode.h"
#include "app/mouse_device.h"
#include "app/playback.h"
#include "data/drag_info.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/lists/combo_box_wnd.h"
#include "ui/window.h"
#include "ui/window_mgr.h"
#include "ui/window_ref.h"

namespace {

int GetPrimary(const CMouseDevice& mouse) { return mouse.m_isSwapped ? mouse.m_rightState : mouse.m_leftState; }
int GetSecondary(const CMouseDevice& mouse) { return mouse.m_isSwapped ? mouse.m_leftState : mouse.m_rightState; }

bool IsPress(int state) { return state == CMouseDevice::kPressed || state == CMouseDevice::kDoubleClick; }

// Each of a window's answers may delete it: the next ones then go nowhere.
class Listener {
 public:
  Listener(UIWindow* window, int x, int y) : m_window(window) {
    if (!window) return;
    Point origin;
    window->GetGlobalPos(origin.x, origin.y);
    m_x = x - origin.x;
    m_y = y - origin.y;
  }
  void Tell(void (UIWindow::*event)(int x, int y)) const {
    if (UIWindow* window = m_window) (window->*event)(m_x, m_y);
  }
  // It may lie over the window still when something else covers that.
  void TellLeft(const UIWindow* next) {
    const UIWindow* window = m_window;
    const bool isCovered = !next || !next->IsAncestor(window);
    if (isCovered && Rect{0, 0, window->m_w, window->m_h}.Contains(m_x, m_y)) m_x = m_y = -1;
    Tell(&UIWindow::OnMouseMove);
    Tell(&UIWindow::OnSetCursor);
  }
  void TellWheel(int delta) const {
    if (delta != 0 && m_window) m_window->OnWheel(delta);
  }
  // A press through the chat's talk is for the world: the chat doesn't come to lie over other windows by it.
  void Raise() const {
    UIWindow* root = m_window && !m_window->IsPassThrough() ? m_window->GetRoot() : nullptr;
    if (root && root->IsFrameWnd()) UIWindowMgr::GetInstance().BringToFront(root);
  }

 private:
  WindowRef<> m_window;
  int m_x = 0, m_y = 0;
};

// A replay's own double clicks come with its records.
bool TakesDoubleClicks() { return !g_isReplayPlayback || !CModeController::GetInstance().GetGameMode(); }

// The chat's line has the focus nearly all the time, and its window is large.
void RepaintFocused(UIWindow& control) {
  if (auto* edit = dynamic_cast<UIEditCtrl*>(&control); edit && !edit->TakeLineChange()) return;
  control.Invalidate();
  control.GetRoot()->Invalidate();
}

// The button that has opened a list closes it by itself.
bool BelongsToList(const UIWindow* window, const UIWindow* list) {
  if (!window || window == list || window->IsAncestor(list)) return window != nullptr;
  const auto* popUp = dynamic_cast<const UIComboBoxWnd*>(list);
  return popUp && popUp->m_owner && window->m_id == kDropButton && window->IsAncestor(popUp->m_owner);
}

}  // namespace

// It ends beside its window, where it is no click.
void UIWindowMgr::ForgetPress() {
  constexpr int kBeside = -1;
  if (m_captureWnd) m_captureWnd->OnLBtnUp(kBeside, kBeside);
  ReleaseCapture();
}

bool UIWindowMgr::IsInModalWnd(const UIWindow* window) const {
  return !m_modalWnd || window == m_modalWnd || (window && window->IsAncestor(m_modalWnd));
}

// A window may open a box in answer, and whole frames run before it returns. So the mouse is taken as it was.
Handled UIWindowMgr::ProcessInput() {
  if (!m_modalWnd) DeleteDeferred();
  KeepCaret();
  const CMouseDevice mouse = CMouseDevice::GetInstance();
  Handled result = kMouseTaken;
  const bool isPrimary = IsPress(GetPrimary(mouse));
  if (isPrimary || IsPress(GetSecondary(mouse))) OnPress(HitTest(mouse.m_x, mouse.m_y), isPrimary);
  if (GetPrimary(mouse) == CMouseDevice::kUp) ForgetPress();
  if (m_captureWnd) {
    TellCaptured(mouse);
  } else {
    result = TellHovered(mouse);
  }
  if (m_focusEdit) RepaintFocused(*m_focusEdit);
  m_lastMouseX = mouse.m_x;
  m_lastMouseY = mouse.m_y;
  if (m_modalWnd) result = kMouseTaken;
  ProcessGlobalMouse(mouse.m_x, mouse.m_y);
  return result;
}

void UIWindowMgr::TellCaptured(const CMouseDevice& mouse) {
  const Listener captured(m_captureWnd, mouse.m_x, mouse.m_y);
  const bool isStill = mouse.m_x == m_lastMouseX && mouse.m_y == m_lastMouseY;
  const int primary = GetPrimary(mouse);
  if (primary == CMouseDevice::kPressed) {
    captured.Raise();
    captured.Tell(&UIWindow::OnLBtnDown);
  }
  if (primary == CMouseDevice::kDoubleClick && TakesDoubleClicks()) {
    captured.Tell(&UIWindow::OnLBtnDown);
    captured.Tell(&UIWindow::OnLBtnDblClk);
  }
  captured.Tell(&UIWindow::OnSetCursor);
  captured.Tell(isStill ? &UIWindow::OnMouseHover : &UIWindow::OnMouseMove);
  captured.TellWheel(mouse.m_wheel);
  if (primary == CMouseDevice::kReleased) captured.Tell(&UIWindow::OnLBtnUp);
}

Handled UIWindowMgr::TellHovered(const CMouseDevice& mouse) {
  UIWindow* hit = HitTest(mouse.m_x, mouse.m_y);
  if (!IsInModalWnd(hit)) hit = nullptr;
  const Handled result = !hit ? kMouseFree : hit->IsPassThrough() ? kMouseShared : kMouseTaken;
  const bool isStill = mouse.m_x == m_lastMouseX && mouse.m_y == m_lastMouseY;
  const int primary = GetPrimary(mouse), secondary = GetSecondary(mouse);
  const WindowRef<> window(hit), list(GetWindow(kWndComboBox));
  const Listener hovered(hit, mouse.m_x, mouse.m_y);
  if (IsPress(secondary)) m_isCameraTurned = result != kMouseTaken;

  if (primary == CMouseDevice::kDoubleClick && TakesDoubleClicks()) hovered.Tell(&UIWindow::OnLBtnDblClk);
  if (secondary == CMouseDevice::kDoubleClick) hovered.Tell(&UIWindow::OnRBtnDblClk);
  if (primary == CMouseDevice::kPressed) {
    hovered.Raise();
    hovered.Tell(&UIWindow::OnLBtnDown);
  }
  if (secondary == CMouseDevice::kPressed) {
    hovered.Raise();
    hovered.Tell(&UIWindow::OnRBtnDown);
  }
  hovered.Tell(&UIWindow::OnSetCursor);
  hovered.Tell(isStill ? &UIWindow::OnMouseHover : &UIWindow::OnMouseMove);
  hovered.TellWheel(mouse.m_wheel);
  if (secondary == CMouseDevice::kReleased && !m_isCameraTurned) hovered.Tell(&UIWindow::OnRBtnUp);
  if (primary == CMouseDevice::kReleased) hovered.Tell(&UIWindow::OnLBtnUp);

  // A press beside a list that was open closes it.
  if (list && primary == CMouseDevice::kPressed && !BelongsToList(window, list)) DeleteWindow(kWndComboBox);
  RepaintAnimated();

  // What the mouse has left may drop its hover look.
  if (m_hoverWnd && m_hoverWnd != window) Listener(m_hoverWnd, mouse.m_x, mouse.m_y).TellLeft(window);
  m_hoverWnd = window;
  return result;
}

// Windows that show moving figures. The equipment windows and the skill tree know themselves when they have changed.
void UIWindowMgr::RepaintAnimated() {
  for (const WindowId id : {kWndSelectChar, kWndSelCharForUServer}) {
    if (UIWindow* window = GetWindow(id)) window->Invalidate();
  }
}

void UIWindowMgr::ProcessGlobalMouse(int x, int y) {
  ForEachWindow([=](UIWindow* window) { window->OnGlobalMouseMove(x, y); });
}

bool UIWindowMgr::DropOnWindow(int x, int y, DragInfo* drag) {
  UIWindow* window = HitTest(x, y);
  if (!window) return false;
  Point origin;
  window->GetGlobalPos(origin.x, origin.y);
  window->RecordUIItemAction(x - origin.x, y - origin.y, *drag);
  drag->targetWnd = window;
  window->DragAndDrop(x - origin.x, y - origin.y, drag);
  return true;
}
