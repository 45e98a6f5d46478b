#include "ui/window.h"
#include "ui/window_mgr.h"

// Histories beside the main chat window, one for each of its tabs that stands by itself.
UIWindow* UIWindowMgr::MakeSubChatHisWnd(int index, int x, int y, int width, int height) {
  const auto open = m_subChatWnds.find(index);
  UIWindow* window = open != m_subChatWnds.end() ? open->second : nullptr;
  if (!window) {
    if (!m_makeSubChatWnd) return nullptr;
    if (x == -1 && y == -1) {
      x = 10 * index + 100;
      y = 20 * index + 100;
    }
    if (width <= 0 || width > m_screenWidth) width = 300;
    if (height <= 0 || height > m_screenHeight) height = 95;
    window = m_makeSubChatWnd(index);
    window->Create(width, height);
    window->Move(x > m_screenWidth ? m_screenWidth - width : x, y > m_screenHeight ? 100 : y);
    PutWithinReach(*window);
    AddWindow(window);
    m_subChatWnds[index] = window;
  }
  window->SetShow(1);
  return window;
}

void UIWindowMgr::DeleteNamedWindow(int index) {
  const auto window = m_subChatWnds.find(index);
  if (window != m_subChatWnds.end()) DeferDelete(window->second);
}

void UIWindowMgr::HideChatWindow() {
  if (UIWindow* chat = GetWindow(kWndNewChat)) chat->SetShow(0);
}
