#pragma once

#include <array>
#include <cstdint>

#include "actors/render_object.h"

class CAbleToMakeEffect;

// What an effect is told by OnMsg.
enum EffectMessage : int {
  EM_SET_POINT = 14,  // Vec3 or null, a second one or null; some effects take a count from its x
  EM_END = 24,
  EM_SET_VALUE = 44,   // a count or a level; or 0xFFFF or 0xFFFE, a preset, a value
  EM_SET_PARAMS = 46,  // four floats
  EM_SET_DURATION = 80,
  EM_FORWARDED = 143,  // effect id, value
};

// One visual effect: lives while its frame count is below its duration.
class CQrvEffect : public CRenderObject {
 public:
  ~CQrvEffect() override;
  void Init(CAbleToMakeEffect* owner, int effectId, float x, float y, float z);
  bool OnProcess() override;
  void Render(const Matrix& /*view*/) override {}
  void OnMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0);

  void SetPoint(const Vec3& point) { OnMsg(nullptr, EM_SET_POINT, ToMsgArg(&point)); }
  void SetValue(int a, int b = 0, int c = 0) { OnMsg(nullptr, EM_SET_VALUE, a, b, c); }
  // The actors that the effect joins. A float would round their ids.
  void SetLink(std::uint32_t sourceId, std::uint32_t targetId) { m_linkSourceId = sourceId, m_linkTargetId = targetId; }
  void SetColorOverride(int red, int green, int blue) { m_colorOverride = {red, green, blue, m_colorOverride[3]}; }

  CAbleToMakeEffect* m_master = nullptr;  // null: the owner is gone, and the effect ends
  int m_effectId = 0;
  int m_stateCnt = 0;
  int m_duration = 0;
  int m_repeatCount = 0;
  Vec3 m_launchArg;            // the place beside the owner
  float m_makerParam[4] = {};  // of the map's record
  std::uint32_t m_linkSourceId = 0, m_linkTargetId = 0;
  std::array<int, 4> m_colorOverride{-1, -1, -1, -1};  // -1 keeps a channel
};
