#include "windows/talk/answering.h"

#include <algorithm>
#include <cstdint>
#include <string>

#include "app/playback.h"
#include "base/clock.h"
#include "ui/controls/control_mouse.h"
#include "ui/frame_window.h"
#include "ui/lists/list_box.h"
#include "ui/make_controls.h"
#include "ui/text/text_markup.h"

namespace {

// An answer that is too long ends in dots, and is shown whole under the mouse.
class UIAnswerListBox : public UIListBox {
  std::string Shorten(std::string_view words) const {
    return GetEllipsisText(words, (m_isVScroll ? m_w - m_barPlace : m_w) - 4);
  }

  void DrawLine(int line, ColorRef& color) override {
    const std::string& text = m_items[line];
    const std::string words = StripColorCodes(text), shown = Shorten(words);
    if (shown == words) return UIListBox::DrawLine(line, color);
    // All colour codes stay: the last one is also for the lines below.
    std::string colored;
    for (std::size_t at = 0, letter = 0; at < text.size();) {
      const bool isCode = IsColorCode(std::string_view(text).substr(at));
      if (isCode) colored += text.substr(at, kColorCodeLength);
      if (!isCode && letter < shown.size()) colored += shown[letter++];
      at += isCode ? kColorCodeLength : 1;
    }
    if (line == m_curSel) DrawBox(0, GetLineY(line), m_w, m_lineHeight - 1, m_selColor);
    TextOutColorCoded(3, GetLineY(line), colored, 0, color, 0, 12);
  }

  void OnMouseHover(int x, int y) override {
    const int line = HitTestLine(x, y);
    if (line < 0 || line >= GetEndLine()) return;
    const std::string words = StripColorCodes(m_items[line]);
    if (Shorten(words) != words) ShowHoverText(*this, words, 0, GetLineY(line) - 22);
  }
};

}  // namespace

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
  UIListBox* list = MakeList<UIAnswerListBox>(window, 12, 26, std::max(window.m_w - 24, 20),
                                              std::max(window.m_h - 55, 30), kBtnOk, 240);
  MakeOkCancel(window);
  window.m_enterId = kBtnOk;
  return list;
}
