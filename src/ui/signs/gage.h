#pragma once

#include "ui/window.h"

// Small bars over actors. The mouse passes through them.
class UIGage : public UIWindow {
 public:
  bool CanHitTest() const override { return false; }

  ColorRef m_frameColor = Rgb(20, 25, 155), m_bgColor = Rgb(68, 68, 68);
  ColorRef m_fillColor = Rgb(22, 234, 37), m_fill2Color = Rgb(29, 101, 219), m_fill3Color = Rgb(255, 228, 225);
  ColorRef m_lowColor = Rgb(234, 22, 22), m_low3Color = Rgb(234, 22, 22);  // of the first and the third bar

 protected:
  static int GetPercent(int current, int maximum);
  void DrawFill(int y, int height, int percent, ColorRef color);
};

// How far a cast has come.
class UIRechargeGage : public UIGage {
 public:
  void OnDraw() override;
  void SetValue(int current, int maximum);

  int m_cur = 0, m_max = 100;
};

class UIPcGage : public UIGage {
 public:
  void OnDraw() override;
  void SetHp(int hp, int maxHp);
  void SetSp(int sp, int maxSp);
  void SetTwoBars(int isTwo) { m_twoBars = isTwo; }

  int m_twoBars = 0;
  int m_hp = 0, m_maxHp = 0, m_sp = 0, m_maxSp = 0;
};

class UIMonsterGage : public UIPcGage {
 public:
  UIMonsterGage();
  void OnDraw() override;

  int m_lowThreshold = 25;
  int m_isDisplayOn = 1;  // a status of the monster switches it off
};

// Follows values that belong to somebody else: the player's or a companion's.
class UIPlayerGage : public UIGage {
 public:
  enum Kind { kHpSp = 0, kThirdOnly = 7, kHpSpThird = 8 };

  bool IsAutoRefresh() const override { return true; }
  void OnDraw() override;
  void SetHp(const int* hp, const int* maxHp) {
    m_pHp = hp;
    m_pMaxHp = maxHp;
  }
  void SetSp(const int* sp, const int* maxSp) {
    m_pSp = sp;
    m_pMaxSp = maxSp;
  }
  void SetThirdPair(const int* current, const int* maximum) {
    m_pCur3 = current;
    m_pMax3 = maximum;
  }

  int m_kind = kHpSp;
  const int *m_pHp = nullptr, *m_pMaxHp = nullptr, *m_pSp = nullptr, *m_pMaxSp = nullptr, *m_pCur3 = nullptr,
            *m_pMax3 = nullptr;
};
