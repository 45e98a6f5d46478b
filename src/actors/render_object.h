#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "actors/game_object.h"
#include "base/rect.h"
#include "res/act_res.h"
#include "res/spr_res.h"

class CPaletteRes;

// One of the sprites that make up a figure. The first stands on the ground, the others hang on its attach point.
struct SpritePart {
  const CSprRes* sprite = nullptr;
  const CActRes* actions = nullptr;
  const CPaletteRes* palette = nullptr;  // none: the sprite's own
};

// What is drawn from a sprite and its actions. The fields are shared with effects and actors, which set many of them.
class CRenderObject : public CGameObject {
 public:
  CRenderObject();
  ~CRenderObject() override;
  bool OnProcess() override { return false; }
  void Render(const Matrix& view) override;
  virtual void AddPickRect(const Rect& /*rect*/, float /*x*/, float /*y*/) {}
  virtual void SetTlvert(float x, float y);
  virtual void SetAction(int action, int speed, int motionType);
  virtual void ProcessMotion();

  CSprRes* SetSprName(std::string_view name);
  CActRes* SetActName(std::string_view name);
  CSprRes* GetSprRes() const { return m_sprRes.get(); }
  CActRes* GetActRes() const { return m_actRes.get(); }
  const char* GetActName() const;
  void SetMotionRange(int action, int first, int last, int endAction, int endMotion, bool isTimed, int duration,
                      bool isRepeated);
  void SetMotionList(const std::array<std::array<int, 2>, 4>& steps, int endAction, int endMotion, bool isTimed,
                     int duration, bool isRepeated);
  void SetSeqStepTicks(int ticks) { m_seqStepTicks = static_cast<std::uint8_t>(ticks); }
  void SetSeqEndDelay(int milliseconds);
  void PlayMotionSounds();
  float GetElapsedFrames() const;  // units of 24 ms
  void ChangeMotionSpeed(float value);
  void ScaleMotionSpeed(float factor);
  int Get8DirEx(float rotation, bool isRounded) const;
  int GetScreenAngle(float rotation) const;
  void TurnTo(float x, float z);
  float GetDistanceTo(float x, float z) const;
  float GetDistance3dTo(float x, float y, float z) const;
  void SetArgb(int a, int r, int g, int b);  // -1 keeps a channel
  void AddArgb(int a, int r, int g, int b);
  void PlayWaveHere(std::string_view name) const;  // as the player hears it from where he stands
  void ProjectToScreen(const Matrix& view);
  bool GetTargetPos(std::uint32_t actorId, Vec3& position) const;

  void RenderBody(const Matrix& view, bool allowDisguise);
  virtual std::vector<SpritePart> GetParts() const { return {{m_sprRes.get(), m_actRes.get()}}; }
  void RenderShadow(const Matrix& view, float zoom);

  Vec3 m_pos;
  std::string m_palName;
  int m_baseAction = 0, m_curAction = 0, m_curMotion = 0, m_oldBaseAction = 0, m_oldMotion = 0;
  int m_isPalette = 0;
  float m_roty = 0;
  float m_zoom = 1, m_shadowZoom = 1, m_motionSpeed = 1, m_lastPixelRatio = 1, m_loopCountOfAction = 1;
  float m_modifyFactorOfMotion = 1, m_attackMotionFactor = 1;
  int m_motionType = 0;  // 1: plays once and holds its last frame
  int m_stateId = 0, m_oldStateId = 0;
  int m_sprShift = 0, m_sprAngle = 0, m_depthShift = 0;
  std::uint32_t m_overrideArgb = 0xFFFF0000;
  std::uint32_t m_createTick = 0, m_stateStartTick = 0;
  std::uint32_t m_savedArgb = 0, m_tintArgb = 0, m_argb = 0xFFFFFFFF;
  std::uint8_t m_isLieOnGround = 0, m_isMotionFinished = 0, m_isMotionFreezed = 0, m_isOverrideArgb = 0;
  std::uint8_t m_isVisible = 1, m_isVisibleBody = 1, m_isOnTop = 0, m_isStatusTinted = 0, m_hasShadow = 0,
               m_isPickable = 0;
  int m_isPc = 0;
  int m_screenX = 0, m_screenY = 0;

  // A special motion: a range of one action or a list of steps.
  std::uint8_t m_seqAct = 0, m_seqMotion = 0;
  std::uint8_t m_seqActs[5] = {}, m_seqMotions[5] = {};
  std::uint8_t m_seqLast = 0, m_seqStepTicks = 10, m_seqEndAct = 0, m_seqEndMotion = 0, m_seqStep = 0;
  int m_isSeqRange = 0, m_seqRepeat = 0, m_seqTimed = 0, m_seqEnded = 0, m_isSeqList = 0;
  std::uint32_t m_seqTick = 1, m_seqEndTick = 0;

  std::uint32_t m_renderFlags = 0;
  std::uint8_t m_isDrawn = 1, m_cpcDrawFlag = 0, m_outlinePhase = 0, m_trailPhase = 0, m_shrinkStep = 0, m_growStep = 0,
               m_doubleAlpha = 0;
  std::int16_t m_effectFrame = 0;
  std::uint8_t m_pulseCount = 0, m_footprintLevel = 0;
  std::int16_t m_bobPhase = 0;
  std::uint8_t m_bobAmplitude = 0;
  std::int16_t m_actorValue = 0;
  ResRef<CSprRes> m_sprRes;
  ResRef<CActRes> m_actRes;
  int m_npcSprJob = 0;
};

// The direction from one ground point to another, in degrees.
float GetRotationDeg(float x1, float z1, float x2, float z2);
