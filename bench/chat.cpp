#include <string>

#include "base/errors.h"
#include "bench/compare.h"
#include "bench/rows.h"
#include "data/client_context.h"
#include "game/notices.h"
#include "ui/text/chat_his_box.h"
#include "ui/window_mgr.h"
#include "windows/hud/new_chat_wnd.h"
#include "windows/hud/windows.h"

// Each line goes to three tabs, and the window is painted after it. Its pictures are missing, which is not told.
double AddChatLines() {
  constexpr int kTabs = 3, kLines = 960;
  const BoxHook hookBefore = SetBoxHook([](const auto&, const auto&, BoxButtons) { return BoxResult::Ok; });
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  auto& tabs = CClientContext::GetInstance().m_subChatWndOn;
  for (int tab = 0; tab < kTabs; ++tab) tabs[tab].options.fill(1);
  AddHudWindows();
  windows.ShowWindow(kWndNewChat, 1);
  UINewChatWnd& chat = *windows.Get<UINewChatWnd>(kWndNewChat);

  // Histories lose their older half when they are full, so one of two screens never holds less than one.
  const int full = chat.GetHistory(0).m_maxLines, twoScreens = 2 * chat.GetHistory(0).GetVisibleCount();
  bool isDone = true;
  const auto talk = [&](int mostLines) {
    for (int tab = 0; tab < kTabs; ++tab) chat.GetHistory(tab).m_maxLines = mostLines;
    for (int line = 0; line < kLines; ++line) {
      Chat("Wren : who comes along to the meadow? " + std::to_string(line % 100), 0xFFFFFF, kChatPublic);
      chat.DrawChildren(false);
    }
    const int count = chat.GetHistory(kTabs - 1).GetCount();
    isDone = isDone && count >= mostLines / 2 && count <= mostLines;
  };
  const double ratio = CompareTimes([&] { talk(full); }, [&] { talk(twoScreens); });
  windows.RemoveAllWindows();
  tabs.clear();
  SetBoxHook(hookBefore);
  return isDone ? ratio : kFailed;
}
