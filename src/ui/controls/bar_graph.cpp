#include "ui/controls/bar_graph.h"

#include <algorithm>
#include <string>

#include "base/text.h"
#include "ui/interface_bitmap.h"

namespace {

constexpr int kEnd = 4;  // width of the rounded ends
constexpr float kWarning = 25;

void DrawPictureBar(UIWindow& graph, std::string_view back, float percent) {
  const auto draw = [&](int x, const std::string& name, bool isTransparent) {
    graph.DrawBitmap(x, 0, GetInterfaceBitmap(std::string(kBasicInterfaceFolder) + name), isTransparent);
  };
  draw(0, std::string(back), false);
  if (percent == 0) return;
  const std::string fill = percent < kWarning ? "gzered" : "gzeblue";
  const int length = (graph.m_w - 2 * kEnd) * static_cast<int>(std::clamp(percent, 0.0f, 100.0f)) / 100;
  draw(0, fill + "_left.bmp", true);
  for (int i = 0; i < length; ++i) draw(kEnd + i, fill + "_mid.bmp", true);
  draw(kEnd + length, fill + "_right.bmp", true);
}

}  // namespace

void UIBarGraph::SetPercent(float percent) {
  m_percent = percent;
  Invalidate();
}

void UIBarGraph::OnDraw() { DrawPictureBar(*this, "gze_bg.bmp", m_percent); }

void UIBarGraphPlayerHp::OnDraw() {
  constexpr int kFont = 1, kSize = 13;
  if (!HasValues()) return;
  DrawPictureBar(*this, "gze_bg1.bmp", static_cast<float>(GetRatio() * 100));
  if (GetRatio() == 0) return;
  const std::string label = FormatToString("%3d  /  %3d", *m_pCur, *m_pMax);
  TextOut((m_w - GetTextWidth(label, 0, kFont, kSize)) / 2, -2, label, 0, kFont, kSize, ColorRef(0));
}

// ---- Of plain colours ----

void UIBarGraph2::SetBackColor(ColorRef color) {
  const Argb back = ToArgb(color);
  m_bgRed = back.R();
  m_bgGreen = back.G();
  m_bgBlue = back.B();
  Invalidate();
}

void UIBarGraph2::SetFillColor(ColorRef color) {
  const Argb fill = ToArgb(color);
  m_fillRed = fill.R();
  m_fillGreen = fill.G();
  m_fillBlue = fill.B();
  Invalidate();
}

void UIBarGraph2::OnDraw() {
  const ColorRef back = Rgb(m_bgRed, m_bgGreen, m_bgBlue), fill = Rgb(m_fillRed, m_fillGreen, m_fillBlue);
  if (m_style != 0) {
    const int height = static_cast<int>(static_cast<float>(m_h) * m_percent / 100);
    ClearDC(back);
    DrawBox(0, m_h - height, m_w, height, fill);
    return;
  }
  DrawBox(0, 0, m_w, m_h, Rgb(0, 255, 255));
  DrawBox(1, 1, m_w - 2, m_h - 2, back);
  DrawBox(1, 1, static_cast<int>(static_cast<float>(m_w - 2) * m_percent / 100), m_h - 2, fill);
  // Skins choose the bar's colours: the outline keeps the number readable on all of them.
  TextOutWithOutline(m_w / 2 - 20, m_h / 2 - 7, FormatToString("%3d%%", static_cast<int>(m_percent)), 0,
                     Rgb(255, 255, 0), ColorRef(0), 1, 16);
}
