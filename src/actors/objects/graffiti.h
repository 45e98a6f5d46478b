#pragma once

#include <memory>
#include <string>

#include "actors/objects/skill.h"
#include "render/texture.h"

// A player's words, painted on the ground. It is told AM_SET_KIND (its id), then AM_SET_CONTENT.
class CGraffiSkill : public CSkill {
 public:
  static constexpr std::size_t kTextField = 80;  // bytes in a packet

  bool OnProcess() override { return true; }
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
  void Render(const Matrix& view) override;
  void LayoutText();
  void ReleaseTexture() { m_textTexture.reset(); }

  int m_cellX = 0, m_cellY = 0;  // its middle
  std::unique_ptr<CTexture> m_textTexture;
  std::string m_text;
  int m_penX = 0, m_penY = 0;
  float m_angle = 0;
};
