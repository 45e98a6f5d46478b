#pragma once

#include <cstdint>
#include <string>

#include "actors/render_object.h"

// A rectangle of the map that sounds while the player is near: a brook, a mill, a flock of birds.
class CSoundMaker : public CRenderObject {
 public:
  CSoundMaker();
  bool OnProcess() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
  void Render(const Matrix& /*view*/) override {}

  std::string m_waveName;
  float m_volume = 100;
  int m_width = 3, m_height = 3;
  float m_range = 1;
  float m_diagonal;
  std::uint32_t m_lastPlayTick, m_cycleMs = 0;

 private:
  Vec3 GetNearestEdge(const Vec3& player) const;
};
