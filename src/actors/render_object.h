#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "actors/game_object.h"
#include "actors/sprite_layer.h"

class CommonSprites;

// The bits of CRenderObject::m_renderFlags. An actor forgets them once he is drawn, so effects set them in every tick.
enum DrawEffect : std::uint32_t {
  kDrawAdditive = 0x1,
  kDrawBlueDoubles = 0x2,
  kDrawWeaponFlicker = 0x4,  // player characters only
  kDrawOutline = 0x8,
  kDrawShrinking = 0x10,
  kDrawSquash = 0x20,
  kDrawSpin = 0x40,
  kDrawHop = 0x80,
  kDrawFlash = 0x100,
  kDrawTrail = 0x200,
  kDrawGrowing = 0x400,
  kDrawGrowingCopies = 0x800,
  kDrawAfterImages = 0x1000,
  kDrawJitter = 0x2000,
  kDrawBluePulse = 0x4000,
  kDrawFootprints = 0x8000,  // this and the next two: player characters only
  kDrawSlideOut = 0x10000,
  kDrawSlideIn = 0x20000,
  kDrawRedPulse = 0x40000,
  kDrawGreenDoubles = 0x80000,
  kDrawTilt = 0x100000,
};

// 1 while the server has actors look like the monster of the day.
inline int g_isDisguiseOn = 0;

// What is drawn from a sprite and its actions. The fields are shared with effects and actors, which set many of them.
class CRenderObject : public CGameObject {
 public:
  static constexpr std::uint32_t kNoOverride = 0xFFFF0000;  // in m_overrideArgb

  CRenderObject();
  ~CRenderObject() override;
  bool OnProcess() override { return false; }
  void Render(const Matrix& view) override;
  virtual void AddPickRect(const PickRect& /*rect*/, float /*x*/, float /*y*/) {}
  virtual void SetTlvert(float x, float y);
  virtual void SetAction(int action, int speed, int motionType);
  virtual void ProcessMotion();

  // ---- What it is drawn from ----
  CSprRes* SetSprName(std::string_view name);
  CActRes* SetActName(std::string_view name);
  void SetSpriteFiles(SpriteFiles files);
  void SetPalName(std::string_view name);  // used while m_isPalette is set; empty: none
  const std::string& GetPalName() const { return m_palName; }
  const CPaletteRes* GetPalRes() const { return m_isPalette ? m_palRes.get() : nullptr; }
  CSprRes* GetSprRes() const { return m_sprRes.get(); }
  CActRes* GetActRes() const { return m_actRes.get(); }
  const char* GetActName() const;

  // ---- Motion ----
  void SetMotionRange(int action, int first, int last, int endAction, int endMotion, bool isTimed, int duration,
                      bool isRepeated);
  void SetMotionList(const std::array<std::array<int, 2>, 4>& steps, int endAction, int endMotion, bool isTimed,
                     int duration, bool isRepeated);
  void SetSeqStepTicks(int ticks) { m_seqStepTicks = static_cast<std::uint8_t>(ticks); }
  void SetSeqEndDelay(int milliseconds);
  void PlayMotionSounds();
  int GetMotionCount() const { return m_actRes ? m_actRes->GetMotionCount(m_curAction) : 1; }
  float GetElapsedFrames() const;  // units of 24 ms
  void ChangeMotionSpeed(float value);
  void ScaleMotionSpeed(float factor);

  // ---- Place, direction and colour ----
  int Get8DirEx(float rotation, bool isRounded) const;
  int GetScreenAngle(float rotation) const;
  void TurnTo(float x, float z);
  float GetDistanceTo(float x, float z) const;
  float GetDistance3dTo(float x, float y, float z) const;
  void SetArgb(int a, int r, int g, int b);  // -1 keeps a channel
  void SetAlpha(float alpha);                // kept within 0 to 255
  void AddArgb(int a, int r, int g, int b);
  void PlayWaveHere(std::string_view name) const;  // as the player hears it from where he stands
  void ProjectToScreen(const Matrix& view);
  bool GetTargetPos(std::uint32_t actorId, Vec3& position) const;

  // ---- Drawing: Project once, then for each layer ProjectLayer, RenderFlagEffects and RenderLayer ----
  void RenderBody(const Matrix& view, bool allowDisguise);
  void RenderShadow(const Matrix& view, float zoom);
  Standpoint Project(const Matrix& view);  // sets m_lastPixelRatio; the scale is without ApplySizeChange
  // With the sprite's own palette. None when the layer has no picture or lies off the screen.
  virtual std::optional<SpriteLayer> ProjectLayer(const Standpoint& at, const CSprRes& sprite, const CActLayer& layer,
                                                  const LayerPlacement& placement) const;
  void RenderLayer(const SpriteLayer& layer, const Standpoint& at) const;  // the right way up, then its flash
  static void RenderSprite(const LayerQuad& quad, SpriteMode mode, Vec2 pivot = {});
  static void RenderSpriteUpsideDown(LayerQuad quad, SpriteMode mode, Vec2 center);
  void ReportDrawn(bool isAnyLayerDrawn, const PickRect& rect, const Standpoint& at);  // AddPickRect or SetTlvert
  Standpoint::Light GetGroundLight() const;

  // ---- What m_renderFlags adds; each looks for its own bit ----
  void RenderFlagEffects(SpriteLayer& layer);
  void RenderOutline(const SpriteLayer& layer);
  virtual void RenderAfterImages(const SpriteLayer& layer) const;
  virtual void RenderTrail(SpriteLayer& layer);
  virtual void CalcJitter(SpriteLayer& layer) const;
  void RenderFlash(const LayerQuad& quad) const;
  void RenderPulse(LayerQuad quad, std::uint32_t rgb) const;
  void ApplySizeChange(float& scale) const;
  void ApplyHopSquash(float& top, float& bottom) const;
  void ApplySpin(float& angle) const;
  void GetSpinOffset(int mode, Point& offset, Point& headOffset) const;  // mode 1: the head; above: what it wears
  std::uint16_t GetBobOffset();

  Vec3 m_pos;
  int m_baseAction = 0, m_curAction = 0, m_curMotion = 0, m_oldBaseAction = 0, m_oldMotion = 0;
  int m_isPalette = 0;
  float m_roty = 0;
  float m_zoom = 1, m_shadowZoom = 1, m_motionSpeed = 1, m_lastPixelRatio = 1, m_loopCountOfAction = 1;
  float m_modifyFactorOfMotion = 1, m_attackMotionFactor = 1;
  int m_motionType = 0;  // 1: plays once and holds its last frame
  int m_stateId = 0, m_oldStateId = 0;
  int m_sprShift = 0, m_sprAngle = 0, m_depthShift = 0;
  std::uint32_t m_overrideArgb = kNoOverride;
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
  std::uint32_t m_seqTick = 0, m_seqEndTick = 0;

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

 private:
  void ProcessSpecialMotion(int direction);
  void StartSpecialMotion(bool isTimed, int duration, bool isRepeated);
  void StepMotionList();
  void StepMotionRange();

  std::string m_palName;
  ResRef<CPaletteRes> m_palRes;
  std::shared_ptr<CommonSprites> m_commonSprites;
};

// The direction from one ground point to another, in degrees.
float GetRotationDeg(float x1, float z1, float x2, float z2);
