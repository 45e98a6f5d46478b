#include <algorithm>

#include "app/modes/mode.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "render/renderer.h"
#include "ui/signs/balloon_text.h"
#include "ui/window_mgr.h"

int CMode::ShowBalloonText(std::string_view text, int x, int y, Argb color) {
  if (text.empty()) return 0;
  m_balloonTime = NowMs();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (m_balloonText) {
    windows.BringToFront(m_balloonText);
  } else {
    m_balloonText = new UITransBalloonText;
    m_balloonText->Create(8, 8);
    windows.AddWindow(m_balloonText);
  }
  m_balloonText->SetText(CClientContext::ReplaceUnderscores(text), 35);
  m_balloonText->m_textColor = ToColorRef(color);
  m_balloonText->SetTransColor(Argb(0x88000000));
  // Its edge may hang out by three pixels.
  const CRenderer& screen = *CRenderer::GetInstance();
  m_balloonText->Move(std::min(std::max(x, -3), screen.m_width - m_balloonText->m_w + 3),
                      std::min(std::max(y, -3), screen.m_height - m_balloonText->m_h + 3));
  return 1;
}

void CMode::UpdateBalloonText() {
  if (!m_balloonText || !HasPassed(m_balloonTime + 100)) return;
  UIWindowMgr::GetInstance().DeferDelete(m_balloonText);
  m_balloonText = nullptr;
}

void CMode::RemoveBalloonText() {
  m_balloonTime = NowMs();
  if (!m_balloonText) return;
  UIWindowMgr::GetInstance().DeleteWindowNow(m_balloonText);
  m_balloonText = nullptr;
}
