#pragma once

#include <cstdint>

#include "actors/able_to_make_effect.h"
#include "render/texture_ref.h"

// The turning circle on the ground at which a skill is being cast. It is told AM_SET_KIND (the caster), AM_INIT (the
// cell's x and y), AM_SET_END_TIME and AM_SET_CONTENT (the skill).
class CGroundScope : public CAbleToMakeEffect {
 public:
  bool OnProcess() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
  void Render(const Matrix& view) override;
  static int GetScopeSize(int skillId);

  std::uint32_t m_casterGid = 0;
  int m_cellX = 0, m_cellY = 0;
  std::uint32_t m_endTime = 0;
  int m_size = 1;                 // cells a side
  float m_angle = 0, m_spin = 0;  // radians, and how many more in each tick

 private:
  TextureRef m_texture;
};
