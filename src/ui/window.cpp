#include "ui/window.h"

#include <algorithm>

#include "app/modes/mode.h"
#include "app/modes/mode_messages.h"
#include "base/clock.h"
#include "render/d3d_device.h"
#include "render/dc/dc.h"
#include "render/renderer.h"
#include "ui/window_mgr.h"

UIWindow::UIWindow() : m_fadeStartTime(NowMs()) {}

// Its owner has called OnDestroy before: from here no override could be reached.
UIWindow::~UIWindow() {
  m_dc.reset();
  RemoveAllChildren();
  UIWindowMgr::GetInstance().Forget(this);
}

void UIWindow::Resize(int cx, int cy) {
  m_dc = CreateDCBitmap(cx, cy);
  m_w = cx;
  m_h = cy;
  Invalidate();
}

void UIWindow::Create(int cx, int cy) {
  UIWindow::Resize(cx, cy);
  OnCreate(cx, cy);
  OnCreated(cx, cy);
}

// ---- The tree ----

void UIWindow::AddChild(UIWindow* child) {
  child->m_parent = this;
  m_children.push_back(child);
}

// A control may be removed by the very message that it sends, so the manager deletes it later.
void UIWindow::RemoveChild(UIWindow* child) {
  if (!child) return;
  m_children.remove(child);
  child->m_parent = nullptr;
  UIWindowMgr::GetInstance().DeferDelete(child);
}

void UIWindow::RemoveAllChildren() {
  for (UIWindow* child : std::exchange(m_children, {})) {
    child->OnDestroy();
    delete child;
  }
}

UIWindow* UIWindow::GetRoot() {
  UIWindow* window = this;
  while (window->m_parent) window = window->m_parent;
  return window;
}

bool UIWindow::IsAncestor(const UIWindow* window) const {
  const UIWindow* ancestor = m_parent;
  while (ancestor && ancestor != window) ancestor = ancestor->m_parent;
  return ancestor != nullptr;
}

void UIWindow::GetGlobalPos(int& x, int& y) const {
  for (const UIWindow* window = this; window; window = window->m_parent) {
    x += window->m_x;
    y += window->m_y;
  }
}

UIWindow* UIWindow::HitTest(int x, int y) {
  if (!CanHitTest() || !m_show || !Rect{m_x, m_y, m_x + m_w, m_y + m_h}.Contains(x, y)) return nullptr;
  for (auto child = m_children.rbegin(); child != m_children.rend(); ++child) {
    if (UIWindow* hit = (*child)->HitTest(x - m_x, y - m_y)) return hit;
  }
  return this;
}

UIWindow* UIWindow::GetNextFocusable(UIWindow* child) {
  const auto at = std::find(m_children.begin(), m_children.end(), child);
  if (at == m_children.end() || !child->CanFocus()) return nullptr;
  const auto next = std::find_if(std::next(at), m_children.end(), [](auto* window) { return window->CanFocus(); });
  return next != m_children.end() ? *next : nullptr;
}

UIWindow* UIWindow::GetPrevFocusable(UIWindow* child) {
  const auto at = std::find(m_children.rbegin(), m_children.rend(), child);
  if (at == m_children.rend() || !child->CanFocus()) return nullptr;
  const auto next = std::find_if(std::next(at), m_children.rend(), [](auto* window) { return window->CanFocus(); });
  return next != m_children.rend() ? *next : nullptr;
}

// ---- Drawing ----

bool UIWindow::DrawChildren(bool force) {
  if (m_isDirty) {
    OnDraw();
    m_isDirty = 0;
    force = true;
  }
  // What lies above a child that has changed is laid over it again.
  for (UIWindow* child : m_children) {
    if (child->m_show && child->DrawChildren(force)) force = true;
  }
  if (force && m_parent && m_parent->m_dc && m_dc && m_x >= 0 && m_y >= 0) {
    m_parent->m_dc->PutPixels(m_x, m_y, m_dc->m_width, m_dc->m_height, m_dc->GetBits(), true);
  }
  return force;
}

void UIWindow::InvalidateAll() {
  m_isDirty = 1;
  OnInvalidateAll();
  for (UIWindow* child : m_children) {
    if (child->m_show) child->InvalidateAll();
  }
}

void UIWindow::SetState(int state) {
  m_state = state;
  Invalidate();
}

// The step counts from the fade's start and is taken at each call, so a fade gathers speed.
Argb UIWindow::GetColor() {
  const std::uint32_t step = ElapsedMs(m_fadeStartTime) / 16;
  if (m_alpha < m_targetAlpha) {
    m_alpha += std::min(step, m_targetAlpha - m_alpha);
  } else {
    m_alpha -= std::min(step, m_alpha - m_targetAlpha);
  }
  return Argb(m_alpha << 24 | 0xFFFFFF);
}

void UIWindow::FlushRenderList() {
  if (CRenderer* renderer = CRenderer::GetInstance()) {
    for (RPQuad* quad : m_rpList) renderer->AddRP(quad, kRenderScreen);
  }
  m_rpList.clear();
}

// ---- Messages ----

void UIWindow::DragAndDrop(int /*x*/, int /*y*/, DragInfo* /*drag*/) {
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->SendMsg(MM_END_ITEM_DRAG);
}

void UIWindow::OnSetCursor(int /*x*/, int /*y*/) {
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->SetCursor(kCursorNormal);
}

MsgArg UIWindow::SendMsg(UIWindow* /*sender*/, int message, MsgArg /*val1*/, MsgArg /*val2*/, MsgArg /*val3*/,
                         MsgArg /*val4*/) {
  if ((message == UM_ENTER || message == UM_ESCAPE) && m_parent) m_parent->SendMsg(this, message);
  return 0;
}

// ---- Places on screens larger than 640 x 480 ----

namespace {

Size GetScreenSize() {
  const CRenderer* renderer = CRenderer::GetInstance();
  return renderer ? Size{renderer->m_width, renderer->m_height} : Size{640, 480};
}

}  // namespace

int ScaleToScreenWidth(int x) { return x * GetScreenSize().width / 640; }
int ScaleToScreenHeight(int y) { return y * GetScreenSize().height / 480; }
int CenterOnScreenX(int x) { return x + (GetScreenSize().width - 640) / 2; }
