#include "app/messages.h"
#include "ui/controls/bar_graph.h"
#include "ui/controls/control_mouse.h"
#include "ui/manager/skin_mgr.h"

namespace {

constexpr int kAbove = -16;  // where the hover text stands

int ToPerMille(double ratio) { return static_cast<int>(static_cast<float>(ratio) * 1000); }

}  // namespace

void UIBarGraph4::OnDraw() {
  constexpr double kWarning = 0.25;
  if (!HasValues()) return;
  const CSkinMgr& skin = CSkinMgr::GetInstance();
  ClearDC(skin.GetColorChip(26, 2));
  DrawBox(1, 1, m_w - 2, m_h - 2, skin.GetColorChip(30, 2));
  const double ratio = GetRatio();
  const ColorRef fill = !m_noWarning && ratio < kWarning ? Rgb(255, 0, 0) : skin.GetColorChip(2, 6);
  DrawBox(1, 1, static_cast<int>((m_w - 2) * ratio), m_h - 2, fill);
}

void UIBarGraph4::OnMouseHover(int /*x*/, int /*y*/) {
  if (!HasValues() || *m_pMax == 0) return;
  ShowHoverText(*this, FormatToString("%.1f %%", ToPerMille(GetRatio()) / 10.0), 0, kAbove);
}

// ---- Replays ----

void UIReplayBarGraph::OnMouseHover(int x, int /*y*/) {
  constexpr int kPosition = 1975, kNoPosition = 1976;
  if (!HasValues() || *m_pMax == 0) return;
  const double place = static_cast<double>(x) / m_w, percent = GetRatio() * 100;
  if (m_minSeekTotal < static_cast<std::uint32_t>(*m_pMax) && GetRatio() < place) {
    const int seconds = static_cast<int>(place * *m_pMax) / 1000;
    ShowHoverText(*this, FormatMsg(kPosition, percent, seconds / 3600, seconds / 60 % 60, seconds % 60), 0, kAbove);
  } else {
    ShowHoverText(*this, FormatMsg(kNoPosition, percent), 0, kAbove);
  }
}

void UIReplayBarGraph::OnLBtnUp(int x, int /*y*/) {
  if (!m_parent || !m_pCur || !m_pMax || *m_pMax == 0 || m_minSeekTotal > static_cast<std::uint32_t>(*m_pMax)) return;
  m_parent->SendMsg(nullptr, UM_REPLAY_SEEK, ToPerMille(static_cast<double>(x) / (m_w - 2)), ToPerMille(GetRatio()));
}
