// The pop-up menu of the character that was clicked with the right button.
#include <algorithm>

#include "app/messages.h"
#include "app/mouse_device.h"
#include "login/login_mode.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

namespace {

struct Entry {
  char character;
  int message;
  int command;  // what the character select window is told
};
constexpr Entry kEntries[] = {{'-', 2163, 387}, {'.', 2164, 388}, {'/', 2165, 307}};

}  // namespace

bool CLoginMode::ShowCharMenu(char entry, bool isAppended) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (!isAppended) {
    m_charMenuEntries.clear();
    windows.DeleteWindow(kWndMenu);
    windows.MakeWindow(kWndMenu);
  }
  UIWindow* menu = windows.GetWindow(kWndMenu);
  if (!menu) return false;
  const auto row = std::ranges::find(kEntries, entry, &Entry::character);
  if (row != std::end(kEntries)) {
    m_charMenuEntries.push_back(entry);
    menu->SendMsg(nullptr, UM_ADDITEM, ToMsgArg(GetMsgString(row->message)));
    menu->SendMsg(nullptr, UM_FITMENU);
  }
  if (m_charMenuEntries.empty()) return false;
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  menu->Move(std::clamp(mouse.m_x + 1, 1, std::max(windows.m_screenWidth - menu->m_w, 1)),
             std::clamp(mouse.m_y + 1, 1, std::max(windows.m_screenHeight - menu->m_h, 1)));
  return true;
}

void CLoginMode::RunCharMenu(MsgArg line) {
  if (line < 0 || line >= static_cast<MsgArg>(m_charMenuEntries.size())) return;
  const auto row = std::ranges::find(kEntries, m_charMenuEntries[line], &Entry::character);
  UIWindowMgr::GetInstance().Tell(kWndSelectChar, UM_COMMAND, row->command);
}
