#pragma once

#include <string>
#include <utility>

#include "data/client_context.h"
#include "game/game_mode.h"
#include "ui/window_mgr.h"

// Steps that the packets of items, shops and dialogs share.

inline std::string GetIdentifiedItemName(int itemId) {
  ITEM_INFO item;
  item.SetItemId(itemId);
  item.m_isIdentified = 1;
  return item.GetDisplayName();
}

inline std::string GetUnidentifiedItemName(int itemId) {
  ITEM_INFO item;
  item.SetItemId(itemId);
  return item.GetDisplayName();
}

// A trade that went through stays open until the first word about its goods or its money. While it is going on, such
// words are about something else.
inline void FinishExchange(CGameMode& mode) {
  CClientContext& context = CClientContext::GetInstance();
  if (!context.m_isExchanging && std::exchange(mode.m_exchangeOpen, 0)) context.ClearExchangeItems();
}

// For a window that is about to be filled. While a box waits no window closes, so then it is emptied instead.
inline void MakeWindowAnew(int id) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (!windows.DismissWindow(id)) windows.Tell(id, UM_CLEAR);
  windows.MakeWindow(id);
}

// For a window that shows one of the context's lists.
inline void ShowItemWindow(int id) {
  UIWindowMgr::GetInstance().MakeWindow(id);
  UIWindowMgr::GetInstance().Tell(id, UM_REFRESHITEM);
}
