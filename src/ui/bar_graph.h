#pragma once

#include <cstdint>

#include "ui/window.h"

class UIBarGraph : public UIWindow {
 public:
  void OnDraw() override;
  void SetPercent(float percent);
  float m_percent = 0;
};

class UIBarGraph2 : public UIBarGraph {
 public:
  void OnDraw() override;
  int m_style = 0;  // 0 a framed bar with its percentage, else a fill from the bottom
  int m_bgRed = 142, m_bgGreen = 142, m_bgBlue = 142;
  int m_fillRed = 42, m_fillGreen = 75, m_fillBlue = 143;
};

// Follows two values that belong to somebody else.
class UIBarGraph3 : public UIWindow {
 public:
  void OnDraw() override = 0;
  void SetValue(const int* current, const int* maximum) { m_pCur = current, m_pMax = maximum; }
  const int* m_pCur = nullptr;
  const int* m_pMax = nullptr;
};

class UIBarGraph4 : public UIBarGraph3 {
 public:
  void OnDraw() override;
  void OnMouseHover(int x, int y) override;
  bool m_noWarning = false;
};

class UIReplayBarGraph : public UIBarGraph4 {
 public:
  void OnMouseHover(int x, int y) override;
  void OnLBtnUp(int x, int y) override;
  std::uint32_t m_minSeekTotal = 300000;
};

class UIBarGraphPlayerHp : public UIWindow {
 public:
  void OnDraw() override;
  void SetHp(const int* current, const int* maximum) { m_pCur = current, m_pMax = maximum; }
  const int* m_pCur = nullptr;
  const int* m_pMax = nullptr;
};

class UIBarGraphPlayerSp : public UIWindow {
 public:
  void OnDraw() override;
  void SetSp(const int* current, const int* maximum) { m_pCur = current, m_pMax = maximum; }
  const int* m_pCur = nullptr;
  const int* m_pMax = nullptr;
};
