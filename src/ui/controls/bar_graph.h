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
  void SetBackColor(ColorRef color);
  void SetFillColor(ColorRef color);

  int m_style = 0;  // 0 a framed bar with its percentage, else a fill from the bottom
  int m_bgRed = 142, m_bgGreen = 142, m_bgBlue = 142;
  int m_fillRed = 42, m_fillGreen = 75, m_fillBlue = 143;
};

// The graphs below follow two values that belong to somebody else. They draw nothing while there is more than the
// maximum.
class UIBarGraph3 : public UIWindow {
 public:
  void OnDraw() override = 0;
  void SetValue(const int* current, const int* maximum) {
    m_pCur = current;
    m_pMax = maximum;
  }

  const int* m_pCur = nullptr;
  const int* m_pMax = nullptr;

 protected:
  bool HasValues() const { return m_pCur && m_pMax && *m_pMax >= 0 && *m_pCur <= *m_pMax; }
  double GetRatio() const { return *m_pMax != 0 ? static_cast<double>(*m_pCur) / *m_pMax : 0; }
};

class UIBarGraph4 : public UIBarGraph3 {
 public:
  void OnDraw() override;
  void OnMouseHover(int x, int y) override;

  bool m_noWarning = false;  // never red
};

// Where a replay stands, in milliseconds. A click asks the parent to go there.
class UIReplayBarGraph : public UIBarGraph4 {
 public:
  void OnMouseHover(int x, int y) override;
  void OnLBtnUp(int x, int y) override;

  std::uint32_t m_minSeekTotal = 300000;  // shorter replays can only be watched from the start
};

class UIBarGraphPlayerHp : public UIBarGraph3 {
 public:
  void OnDraw() override;
  void SetHp(const int* current, const int* maximum) { SetValue(current, maximum); }
};

class UIBarGraphPlayerSp : public UIBarGraphPlayerHp {
 public:
  void SetSp(const int* current, const int* maximum) { SetValue(current, maximum); }
};
