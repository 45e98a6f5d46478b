#include "ui/window_mgr.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <utility>

#include "app/modes/mode.h"
#include "render/texture.h"
#include "ui/frame_window.h"
#include "ui/manager/snap_mgr.h"
#include "ui/window.h"
#include "windows/hud/web_browser.h"

UIWindowMgr& UIWindowMgr::GetInstance() {
  static UIWindowMgr instance;
  return instance;
}

// What windows need when they go has to outlive them.
UIWindowMgr::UIWindowMgr() {
  CSnapMgr::GetInstance();
  CModeController::GetInstance();
  ResetReplayPolicy();
}

UIWindowMgr::~UIWindowMgr() { RemoveAllWindows(); }

void UIWindowMgr::SetScreenSize(int width, int height) {
  m_screenWidth = width;
  m_screenHeight = height;
  m_chatWndX = 0;
  m_chatWndY = height - m_chatWndHeight;
  m_largestScreen = {width, height};
}

// ---- The list of windows ----

void UIWindowMgr::AddWindow(UIWindow* window) { m_windowList.push_back(window); }

void UIWindowMgr::AddWindowBottom(UIWindow* window) { m_windowList.push_front(window); }

// Nothing rises above the world map or the making of a character.
void UIWindowMgr::BringToFront(UIWindow* window) {
  if (GetWindow(kWndQvMap) || GetWindow(kWndMakeChar)) return;
  const auto at = std::ranges::find(m_windowList, window);
  if (at != m_windowList.end()) m_windowList.splice(m_windowList.end(), m_windowList, at);
}

void UIWindowMgr::PutUnderFrames(UIWindow* sign) {
  const auto isCovered = [=](UIWindow* window) {
    TransBox ground;
    return window->IsFrameWnd() && window->m_show && !window->GetTransBox(ground) &&
           window->m_x < sign->m_x + sign->m_w && sign->m_x < window->m_x + window->m_w &&
           window->m_y < sign->m_y + sign->m_h && sign->m_y < window->m_y + window->m_h;
  };
  const auto at = std::ranges::find(m_windowList, sign);
  if (at == m_windowList.end()) return;
  auto above = std::ranges::find_if(m_windowList, isCovered);
  if (above == m_windowList.end()) {  // tips stay over it
    above = std::find_if(m_windowList.rbegin(), m_windowList.rend(), std::mem_fn(&UIWindow::IsFrameWnd)).base();
  }
  m_windowList.splice(above, m_windowList, at);
}

void UIWindowMgr::DeferDelete(UIWindow* window) {
  if (!window) return;
  if (m_isServersTurn) CutTalk(window);
  Unregister(window);
  if (m_hoverWnd == window) m_hoverWnd = nullptr;
  if (IsGoing(window)) return;
  m_deleteList.push_back(window);
  auto* frame = dynamic_cast<UIFrameWnd*>(window);
  if (!frame) return;
  if (frame->m_isServers && !m_isServersTurn) RecordClose(*frame);
  frame->UndoUnlessAnswered();
}

bool UIWindowMgr::IsGoing(const UIWindow* window) const {
  return std::ranges::find(m_deleteList, window) != m_deleteList.end();
}

void UIWindowMgr::DeleteWindowNow(UIWindow* window) {
  if (std::ranges::find(m_windowList, window) == m_windowList.end()) return;
  window->StoreInfo();
  window->OnDestroy();
  delete window;
}

// Called by the destructor of every window and control, after those of its controls.
void UIWindowMgr::Forget(UIWindow* window) {
  for (UIWindow** member : {&m_captureWnd, &m_focusEdit, &m_modalWnd, &m_hoverWnd, &m_openMsgBox}) {
    if (*member == window) *member = nullptr;
  }
  if (const auto place = m_places.find(window); place != m_places.end()) {
    *place->second = nullptr;
    m_places.erase(place);
  }
  m_deleteList.remove(window);
  m_invalidateList.remove(window);
  if (window->m_parent) return;
  m_windowList.remove(window);
  for (Windows* walk : m_walks) std::ranges::replace(*walk, window, nullptr);
  std::erase(m_msgBoxes, window);
  std::erase_if(m_closeAfterBox, [=](const auto& entry) { return entry.second == window; });
  m_snapRects.erase(window);
  Unregister(window);
}

std::shared_ptr<UIWindow*> UIWindowMgr::GetPlaceOf(UIWindow* window) {
  if (!window) return nullptr;
  std::shared_ptr<UIWindow*>& place = m_places[window];
  if (!place) place = std::make_shared<UIWindow*>(window);
  return place;
}

// From now on nobody finds the window, and Esc passes it over.
void UIWindowMgr::Unregister(const UIWindow* window) {
  std::erase_if(m_windowById, [&](const auto& entry) {
    if (entry.second != window) return false;
    RemoveRecentId(entry.first);
    return true;
  });
  std::erase_if(m_subChatWnds, [=](const auto& entry) { return entry.second == window; });
  std::erase_if(m_whisperWnds, [=](const auto& entry) { return entry.second == window; });
}

UIWindow* UIWindowMgr::HitTest(int x, int y) const {
  for (auto window = m_windowList.rbegin(); window != m_windowList.rend(); ++window) {
    if (IsGoing(*window)) continue;
    UIWindow* hit = (*window)->HitTest(x, y);
    if (hit && hit->m_show) return hit;
  }
  return nullptr;
}

int UIWindowMgr::ListWindowIds(std::vector<int>* ids) const {
  if (!ids) return 0;
  ids->clear();
  std::ranges::transform(m_windowList, std::back_inserter(*ids), [](const UIWindow* window) { return window->m_id; });
  return static_cast<int>(ids->size());
}

void UIWindowMgr::ForEachWindow(const std::function<void(UIWindow*)>& visit) {
  Windows windows(m_windowList.begin(), m_windowList.end());
  m_walks.push_back(&windows);
  for (std::size_t i = 0; i < windows.size(); ++i) {
    if (windows[i] && !IsGoing(windows[i])) visit(windows[i]);
  }
  m_walks.pop_back();
}

// ---- All at once ----

void UIWindowMgr::DeleteWindowsExcept(const Windows& kept) {
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->RemoveBalloonText();  // it remembers its window
  const auto isKept = [&](const UIWindow* window) { return std::ranges::find(kept, window) != kept.end(); };
  ForEachWindow([&](UIWindow* window) {
    if (!isKept(window)) DeleteWindowNow(window);
  });
  DeleteDeferred();
  ShowHiddenWindows();
}

// Controls that have left their windows stand in no other list.
void UIWindowMgr::DeleteDeferred() {
  while (!m_deleteList.empty()) {
    UIWindow* window = m_deleteList.front();
    m_deleteList.pop_front();
    if (window->m_parent) continue;
    window->StoreInfo();
    window->OnDestroy();
    delete window;
  }
}

void UIWindowMgr::RemoveAllWindows() {
  DeleteWindowsExcept({});
  DeleteBrowser();
  ResetWindowPointers();
}

void UIWindowMgr::RemoveAllWindowsExceptChat() {
  if (!GetWindow(kWndNewChat)) return RemoveAllWindows();
  CutTalk();
  Windows kept;
  for (const int id : {kWndNewChat, kWndSubChatHisUpper, kWndSubChatHisLower, kWndSubChatMini}) {
    if (UIWindow* window = GetWindow(id)) kept.push_back(window);
  }
  for (const auto& [index, window] : m_subChatWnds) kept.push_back(window);
  DeleteWindowsExcept(kept);
}

void UIWindowMgr::ResetWindowPointers() {
  m_windowById.clear();
  m_subChatWnds.clear();
  m_captureWnd = m_focusEdit = m_modalWnd = m_hoverWnd = nullptr;
}

// ---- The browser ----

CWebBrowser* UIWindowMgr::GetBrowser(int width, int height) {
  if (!m_browser) {
    m_browser = std::make_unique<CWebBrowser>();
    if (!m_browser->Open(width, height)) m_browser.reset();
  }
  return m_browser.get();
}

void UIWindowMgr::DeleteBrowser() {
  if (m_browser) m_browser->Close();
  m_browser.reset();
}
