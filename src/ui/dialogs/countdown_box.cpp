#include "ui/dialogs/countdown_box.h"

#include "base/clock.h"
#include "base/text.h"
#include "ui/text/dialog_text.h"
#include "ui/window_mgr.h"

namespace {

int GetSeconds(std::uint32_t ms) { return static_cast<int>(ms / 1000 + (ms % 1000 != 0)); }

}  // namespace

void UICountdownBox::SetText(std::string_view text, std::uint32_t timeout) {
  m_formatText = m_shownText = text;
  m_startTime = NowMs();
  m_endTime = m_startTime + timeout;
  m_secondsLeft = GetSeconds(timeout);
  m_countdown = timeout != 0;
  if (m_countdown) m_shownText = FormatToString(text, m_secondsLeft);
}

// A small box stands in the middle; larger ones keep its corner.
void UICountdownBox::PlaceOnScreen() {
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  Move((windows.m_screenWidth - 640) / 2 + 185, (windows.m_screenHeight - 480) / 2 + 180);
}

void UICountdownBox::Answer(int id) { UIWindowMgr::GetInstance().m_modalResult = id; }

void UICountdownBox::OnProcess() {
  if (!m_countdown) return;
  if (HasPassed(m_endTime)) {
    m_countdown = 0;
    Answer(kBtnYes);
    return;
  }
  const int secondsLeft = GetSeconds(m_endTime - NowMs());
  if (secondsLeft == m_secondsLeft) return;
  m_secondsLeft = secondsLeft;
  m_shownText = FormatToString(m_formatText, secondsLeft);
  SetDialogText(*m_viewer, m_shownText);
}
