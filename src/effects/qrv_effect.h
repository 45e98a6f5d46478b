#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "actors/render_object.h"
#include "effects/str_player.h"

class CAbleToMakeEffect;
class CEffectPrim;

// What an effect is told by OnMsg.
enum EffectMessage : int {
  EM_SET_POINT = 14,   // Vec3 or null, a second one or null; some effects take a count from its x
  EM_END = 24,         // its master is gone; primitives take this one too
  EM_PRIM_ENDED = 25,  // from a primitive; with 1: let go of all of them
  EM_SET_VALUE = 44,   // a count or a level; or kColored or kMarked, a CopyColor, a duration
  EM_SET_PARAMS = 46,  // four floats
  EM_SET_DURATION = 80,
  EM_FORWARDED = 143,  // effect id, value
};

// One running effect. In each frame of its life the script of its id plays sounds, steps an animation and makes
// primitives, which live in the world beside it.
class CQrvEffect : public CRenderObject {
 public:
  static constexpr int kColored = 0xFFFF, kMarked = 0xFFFE;  // in place of a count
  // The colour of the copies that an effect leaves of its owner. For hallucinations, which are white, it is their id.
  enum CopyColor : int {
    kRedCopies = 128,
    kYellowCopies = 130,
    kBlueCopies = 169,
    kBriefWhiteCopies = 243,  // for the duration that comes with it
    kOtherYellowCopies = 250,
  };
  // In the x of m_pos, where an effect that copies its owner has a colour: he only glows, without copies.
  static constexpr float kGlowsRed = -1, kGlowsYellow = -2;

  ~CQrvEffect() override;
  void Init(CAbleToMakeEffect* owner, int effectId, float x, float y, float z);
  bool OnProcess() override;
  void Render(const Matrix& view) override;
  void OnMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0);

  void SetPoint(const Vec3& point) { OnMsg(nullptr, EM_SET_POINT, ToMsgArg(&point)); }
  void SetValue(int a, int b = 0, int c = 0) { OnMsg(nullptr, EM_SET_VALUE, a, b, c); }
  // The actors that the effect joins. A float would round their ids.
  void SetLink(std::uint32_t sourceId, std::uint32_t targetId) { m_linkSourceId = sourceId, m_linkTargetId = targetId; }
  void SetColorOverride(int red, int green, int blue) { m_colorOverride = {red, green, blue, m_colorOverride[3]}; }

  CEffectPrim& LaunchEffectPrim(int kind, const Vec3& offset = {});

  // ---- Its animation. A step answers false when there is none, or when it is over ----
  void LoadStr(std::string_view name) { m_str.Load(name); }
  bool StepStr(float dx, float dy, float dz);
  bool StepStrDefault() { return StepStr(0, -80, 0); }
  void RestartStr();

  CAbleToMakeEffect* m_master = nullptr;  // null: the owner is gone, and the effect ends
  int m_effectId = 0;
  int m_stateCnt = 0, m_duration = 0;  // frames: so far, and in all
  int m_repeatCount = 0, m_burstCount = 1, m_scriptState = 0;
  float m_angle = 0, m_angle2 = 0;  // the first starts as the owner's facing
  Vec3 m_launchArg, m_launchArg2;   // a place beside the owner, or where the effect goes
  Vec3 m_workVec;
  Vec3 m_screenPos;            // where the animation hangs, with its depth
  float m_makerParam[4] = {};  // of the map's record
  std::uint32_t m_linkSourceId = 0, m_linkTargetId = 0;
  // Red, green, blue and the destination blend factor of its primitives; -1 keeps theirs.
  std::array<int, 4> m_colorOverride{-1, -1, -1, -1};
  std::vector<CEffectPrim*> m_primList;  // they tell it when they end
  CEffectPrim* m_curPrim = nullptr;      // the newest, while it lives
  StrPlayer m_str;

 private:
  void SetValues(int value, int copies, int duration);
  void DetachPrims();
};
