#include <initializer_list>

#include "ui/window.h"
#include "ui/window_mgr.h"

// Lists that are open take the arrows alone.
UIWindow* UIWindowMgr::FindOnlyReceiver(int message) const {
  const auto findFirst = [this](std::initializer_list<WindowId> ids, UIWindow* otherwise) {
    for (const WindowId id : ids) {
      if (UIWindow* window = GetWindow(id)) return window;
    }
    return otherwise;
  };
  switch (message) {
    case UM_ARROWLEFT:
    case UM_ARROWRIGHT:
      return findFirst({kWndChangeName, kWndBook}, nullptr);
    case UM_ARROWUP:
    case UM_ARROWDOWN:
      return findFirst({kWndChoose, kWndSayDialog, kWndComboBox, kWndChooseWarp, kWndMakeTargetList}, m_focusEdit);
    case UM_ESCAPE:
      return m_focusEdit ? m_focusEdit : m_modalWnd;
    default:
      return nullptr;
  }
}

void UIWindowMgr::BroadcastMsg(int message, MsgArg value) {
  if (UIWindow* receiver = FindOnlyReceiver(message)) {
    if (!IsGoing(receiver->GetRoot())) receiver->SendMsg(nullptr, message, value);
    return;
  }
  ForEachWindow([=](UIWindow* window) {
    if (window->IsFrameWnd()) window->SendMsg(nullptr, message, value);
  });
}

void UIWindowMgr::RefreshItemWindows() {
  for (const WindowId id : {kWndItem, kWndShortCut, kWndQuikSlot, kWndMergeItem}) Tell(id, UM_REFRESHITEM);
}

void UIWindowMgr::RefreshGuildWindows() {
  for (int id = kWndGuildInfoManage; id <= kWndGuildTotalInfo; ++id) Tell(id, UM_REFRESH);
}

void UIWindowMgr::RefreshStopWatch() { Tell(kWndStopWatch, UM_REFRESH); }
