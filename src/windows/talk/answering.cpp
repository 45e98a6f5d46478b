#include "windows/talk/answering.h"

#include <algorithm>
#include <cstdint>

#include "base/clock.h"
#include "replay/replay_mgr.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"

bool MayAnswerNow() {
  constexpr std::uint32_t kInterval = 300;
  static std::uint32_t lastTime = 0;
  if (g_isReplayPlayback) return true;  // hurried or sought, its answers come closer together
  if (ElapsedMs(lastTime) < kInterval) return false;
  lastTime = NowMs();
  return true;
}

int ReadLeadingNumber(std::string_view text) {
  std::int64_t number = 0;
  for (const char digit : text.substr(0, text.find_first_not_of("0123456789"))) {
    number = std::min<std::int64_t>(number * 10 + (digit - '0'), INT32_MAX);
  }
  return static_cast<int>(number);
}

UIEditCtrl* MakeAnswerLine(UIFrameWnd& window, int maxBytes) {
  UIEditCtrl* edit = MakeEdit(window, 15, 22, window.m_w - 77, 16, maxBytes, 232);
  MakeButton(window, "btn_ok", kBtnOk, window.m_w - 55, window.m_h - 32);
  window.m_enterId = kBtnOk;
  return edit;
}

UIListBox* MakeAnswerList(UIFrameWnd& window) {
  UIListBox* list = MakeList(window, 12, 26, std::max(window.m_w - 24, 20), std::max(window.m_h - 55, 30), kBtnOk, 240);
  MakeOkCancel(window);
  window.m_enterId = kBtnOk;
  return list;
}
