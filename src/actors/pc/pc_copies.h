#pragma once

#include <cstdint>

#include "actors/pc/pc.h"

// A translucent snapshot of a player's character that stays where it was made and fades. It has its source's id, but
// is no actor of the world: effects add it with CWorld::AddObject and colour it with AM_BLUR_SET_COLOR.
class CPcCopy : public CPc {
 public:
  static constexpr int AM_BLUR_SET_COLOR = AM_MOVE;  // red, green, blue
  static constexpr int AM_BLUR_FREEZE = AM_STAND_AT;

  explicit CPcCopy(const CPc& source);
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
  void Render(const Matrix& view) override;
  void ReportPosition() override {}  // it is in nobody's way
  void ReportRemoval() override {}

  std::uint32_t m_fadeStep = 0x10000000;  // taken from m_argb

 protected:
  bool Fade(bool isStepDue = true);  // false when too little is left
};

// What a fast movement leaves behind.
class CBlurPC : public CPcCopy {
 public:
  using CPcCopy::CPcCopy;
  bool OnProcess() override { return Fade(); }
};

// Stays for a while, and then fades slowly.
class CHalluPC : public CPcCopy {
 public:
  using CPcCopy::CPcCopy;
  bool OnProcess() override;

  int m_frameCount = 0;
};

// Red, with a glowing weapon.
class CHalluPC2 : public CPcCopy {
 public:
  using CPcCopy::CPcCopy;
  bool OnProcess() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
  void Render(const Matrix& view) override;

  int m_frameCount = 0;
};
