#include "ui/signs/gage.h"

#include <algorithm>

namespace {

constexpr int kLow = 25;  // percent

}  // namespace

int UIGage::GetPercent(int current, int maximum) {
  return maximum != 0 ? static_cast<int>(std::clamp<std::int64_t>(current * std::int64_t{100} / maximum, 0, 100)) : 0;
}

void UIGage::DrawFill(int y, int height, int percent, ColorRef color) {
  const int width = static_cast<int>(percent * m_w / 100.0 - 2);
  if (width > 0) DrawBox(1, y, width, height, color);
}

void UIRechargeGage::SetValue(int current, int maximum) {
  m_cur = current;
  m_max = maximum;
  Invalidate();
}

void UIRechargeGage::OnDraw() {
  ClearDC(m_frameColor);
  DrawBox(1, 1, m_w - 2, m_h - 2, m_bgColor);
  DrawFill(1, m_h - 2, GetPercent(m_cur, m_max), m_fillColor);
}

// ---- Other characters ----

void UIPcGage::SetHp(int hp, int maxHp) {
  m_hp = hp;
  m_maxHp = maxHp;
  Invalidate();
}

void UIPcGage::SetSp(int sp, int maxSp) {
  m_sp = sp;
  m_maxSp = maxSp;
  Invalidate();
}

void UIPcGage::OnDraw() {
  ClearDC(m_frameColor);
  const int percent = GetPercent(m_hp, m_maxHp);
  const ColorRef color = percent < kLow ? m_lowColor : m_fillColor;
  if (!m_twoBars) {
    DrawBox(1, 1, m_w - 2, m_h - 2, m_bgColor);
    DrawFill(1, m_h - 2, percent, color);
    return;
  }
  const int height = (m_h - 3) / 2, second = m_h / 2 + 1;
  for (const int y : {1, second}) DrawBox(1, y, m_w - 2, height, m_bgColor);
  if (m_maxHp == 0 || m_maxSp == 0) return;
  DrawFill(1, height, percent, color);
  DrawFill(second, height, GetPercent(m_sp, m_maxSp), m_fill2Color);
}

UIMonsterGage::UIMonsterGage() {
  m_twoBars = 1;
  m_frameColor = Rgb(16, 24, 156);
  m_bgColor = Rgb(66, 65, 66);
  m_fillColor = Rgb(255, 0, 231);
  m_lowColor = Rgb(255, 255, 0);
}

void UIMonsterGage::OnDraw() {
  ClearDC(m_frameColor);
  DrawBox(1, 1, m_w - 2, m_h - 2, m_bgColor);
  const int percent = m_maxHp > 0 ? GetPercent(m_hp, m_maxHp) : 0;
  if (percent <= 0) return;
  DrawBox(1, 1, percent * (m_w - 2) / 100, m_h - 2, percent < m_lowThreshold ? m_lowColor : m_fillColor);
}

// ---- The player and companions ----

void UIPlayerGage::OnDraw() {
  // A maximum that lags behind its value is taken to be equal to it.
  const auto getPercent = [](const int* current, const int* maximum) {
    return GetPercent(*current, std::max({*maximum, *current, 1}));
  };
  const bool hasHpSp = m_kind != kThirdOnly, hasThird = m_kind == kThirdOnly || m_kind == kHpSpThird;
  if (hasHpSp && !(m_pHp && m_pMaxHp && m_pSp && m_pMaxSp)) return;
  if (hasThird && !(m_pCur3 && m_pMax3)) return;

  const int bars = m_kind == kHpSpThird ? 3 : 2;
  const int height = (m_h - 3) / bars, second = m_h / bars + 1, third = m_h / 3 + 5;
  ClearDC(m_frameColor);
  for (const int y : {1, second}) DrawBox(1, y, m_w - 2, height, m_bgColor);
  if (bars == 3) DrawBox(1, third, m_w - 2, height, m_bgColor);
  if (hasHpSp) {
    const int hp = getPercent(m_pHp, m_pMaxHp);
    DrawFill(1, height, hp, hp < kLow ? m_lowColor : m_fillColor);
    DrawFill(second, height, getPercent(m_pSp, m_pMaxSp), m_fill2Color);
  }
  if (hasThird) {
    const int percent = getPercent(m_pCur3, m_pMax3);
    const ColorRef color = percent < kLow ? m_low3Color : m_fill3Color;
    if (hasHpSp) {
      DrawFill(third, height, percent, color);
    } else {
      DrawFill(1, m_h - 2, percent, color);
    }
  }
}
