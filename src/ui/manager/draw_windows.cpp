#include <algorithm>

#include "render/dc/dc.h"
#include "render/renderer.h"
#include "render/screen_draw.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

void UIWindowMgr::ProcessWindows() {
  ForEachWindow([](UIWindow* window) { window->OnProcess(); });
}

void UIWindowMgr::Render() {
  EndCutWord();
  ForEachWindow([this](UIWindow* window) {
    if (window->m_show) DrawWindow(*window);
  });
}

void UIWindowMgr::DrawWindow(UIWindow& window) {
  const WindowSpec* spec = GetWindow(window.m_id) == &window ? FindSpec(window.m_id) : nullptr;
  if (window.m_id == kWndAlwaysRedrawn) window.Invalidate();
  window.DrawChildren(false);
  if (TransBox box; window.GetTransBox(box)) {
    DrawScreenBox(box.x, box.y, box.w, box.h, box.color);
  } else if (window.HasTransBox(box)) {
    window.DrawTransBox();
  }
  const bool isDrawn = spec && spec->drawOnFrame && spec->drawOnFrame(&window);
  if (!isDrawn && window.m_dc) window.m_dc->Present(window.m_x, window.m_y, window.m_w, window.m_h, window.GetColor());
  window.FlushRenderList();
  for (RPQuad* quad : m_rpList) CRenderer::GetInstance()->AddRP(quad, kRenderScreen);
  m_rpList.clear();
}

// ---- What is to be painted anew ----

void UIWindowMgr::InvalidateAllWindows() {
  for (UIWindow* window : m_windowList) window->InvalidateAll();
}

void UIWindowMgr::RefreshAutoWindows() {
  if (m_autoRefreshDone) return;
  m_autoRefreshDone = 1;
  for (UIWindow* window : m_windowList) {
    if (window->IsAutoRefresh()) window->InvalidateAll();
  }
}

void UIWindowMgr::ResetAllStates() {
  const auto reset = [](const auto& self, UIWindow* window) -> void {
    window->SetState(0);
    for (UIWindow* child : window->m_children) self(self, child);
  };
  for (UIWindow* window : m_windowList) reset(reset, window);
}

void UIWindowMgr::AddPendingInvalidate(UIWindow* window) {
  if (std::ranges::find(m_invalidateList, window) == m_invalidateList.end()) m_invalidateList.push_back(window);
}

void UIWindowMgr::RemovePendingInvalidate(UIWindow* window) { m_invalidateList.remove(window); }

void UIWindowMgr::InvalidatePending() {
  for (UIWindow* window : m_invalidateList) window->Invalidate();
  m_invalidateList.clear();
}
