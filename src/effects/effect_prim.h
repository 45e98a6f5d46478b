#pragma once

#include <array>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string_view>
#include <vector>

#include "actors/render_object.h"
#include "effects/words.h"
#include "render/texture_ref.h"

class CQrvEffect;

using Corners = std::array<Vec3, 4>;

// One of the four rings, squares or sparks of a primitive. Many kinds keep other things in these fields than their
// names say.
struct PrimBand {
  static constexpr int kSegments = 21;

  // Kinds of specks keep four of them in a band: four values and a point each.
  std::span<float, 4> Group(int index) { return std::span(m_segHeight).subspan(4 * index).first<4>(); }
  Vec3& GroupPoint(int index) { return m_point[std::array{2, 0, 3, 1}[index]]; }
  void ClearPoints() { m_point = {}; }

  std::uint8_t m_state = 0;  // 1: on
  std::int16_t m_alpha = 0, m_viewAngle = 0, m_arc = 0;
  float m_radius = 0;
  int m_frame = 0;
  std::int16_t m_startAngle = 0;
  std::array<float, kSegments> m_segHeight{};
  std::array<std::uint8_t, kSegments> m_segDone{};
  std::int16_t m_tilt = 0;
  float m_ringRadius = 0;
  Corners m_point{};
};

// What a primitive was some ticks ago.
struct PrimTrail {
  Vec3 m_pos;
  Corners m_corner{};
  float m_radius = 0, m_size = 0, m_angle = 0;
  Matrix m_matrix;
  int m_red = 0, m_green = 0, m_blue = 0;
  float m_alpha = 0;
  std::uint32_t m_argb = 0;
};

// One moving piece of an effect. Its kind says how it steps and draws, and what the fields mean to it; the effect's
// script sets them once. Each tick a speed is added to its value, and an accel to its speed. Angles are degrees.
class CEffectPrim : public CRenderObject {
 public:
  static constexpr int kLongestTrail = 50;
  static constexpr float kNotSet = 0.0001f;  // in the change values
  // Of m_flags; the other bits belong to the kinds.
  static constexpr std::uint32_t kAlphaPingPong = 0x80, kLayerColors = 0x200, kHoldLastMotion = 0x800;

  ~CEffectPrim() override;
  void Init(CQrvEffect* master, int kind, const Vec3& offset);
  bool OnProcess() override;
  void Render(const Matrix& view) override;
  void OnMsg(CGameObject* sender, int message);

  // ---- For the scripts ----
  CEffectPrim& SetTexture(std::string_view name) { return SetTextures({name}); }
  CEffectPrim& SetTextures(std::initializer_list<std::string_view> names);
  CEffectPrim& SetTextureSeries(const char* format, int first, int count);  // the format takes the number
  CEffectPrim& SetSprite(std::string_view stem);                            // with ".spr" and ".act"
  CEffectPrim& SetRgb(int red, int green, int blue) {
    m_red = red, m_green = green, m_blue = blue;
    return *this;
  }
  CEffectPrim& FadeOverLast(int part) { return m_fadeOutFrame = m_lifeTime - m_lifeTime / part, *this; }
  CEffectPrim& FadeLastFrames(int count) { return m_fadeOutFrame = m_lifeTime - count, *this; }
  CEffectPrim& FadeIn(float frames, float most = 254) {
    m_alpha = 0, m_alphaMax = most, m_alphaSpeed = most / frames;
    return *this;
  }
  // An accel that adds up to so many times the speed, or a speed to so many times the value, over its life.
  float OverLife(float times, float value) const { return m_lifeTime != 0 ? times * value / m_lifeTime : 0; }
  CEffectPrim& SetSpeed(float speed, float gain) {
    m_speed = speed, m_speedAccel = OverLife(gain, speed);
    return *this;
  }
  CEffectPrim& SetSpeed2(float speed, float gain) {
    m_speed2 = speed, m_speed2Accel = OverLife(gain, speed);
    return *this;
  }
  // The last word of a sprite's set-up.
  void ShowSprite(std::string_view stem, int trailLength = 1) {
    m_trailLength = trailLength;
    SetSprite(stem).InitTrail();
  }
  CEffectPrim& PitchThenTurn();  // m_matrix, from its pitch and its angle
  CEffectPrim& TurnThenPitch();
  void InitTrail();

  // ---- For the kinds. The two Advance answer false when a run that doesn't loop is over ----
  void UpdateAlpha();
  void TurnAlphaAtLimits();
  bool IsKeyDue();
  bool AdvanceTexFrame();
  bool AdvanceActFrame();
  void ShiftTrail();
  std::uint32_t PackColor(float alpha) const;
  void ApplyColorOverride(int& red, int& green, int& blue) const;
  void GetBlendOverride(int& destBlend) const;
  CTexture* GetTexture(int index) const;  // null beyond those that it has

  CQrvEffect* m_master = nullptr;  // null: it ends with its next step, but may still be drawn
  int m_kind = 0, m_phase = 0;
  std::uint32_t m_flags = 0;
  int m_renderFlags = 1;  // its draw list
  int m_frame = 0, m_lifeTime = 100;
  int m_interval = 0, m_flipInterval = 0, m_moveStartFrame = -1, m_bounceSound = 0, m_arrived = 0;
  std::uint32_t m_sourceId = 0, m_targetId = 0;  // actors

  std::vector<TextureRef> m_textures;
  int m_texCount = 1, m_frameDelay = 4;
  bool m_loop = true;
  float m_texV0 = 0, m_texV1 = 1;

  fx::Paint m_paint;  // of rings' walls and of squares on the ground; prim_settings.h has some
  int m_red = 255, m_green = 255, m_blue = 255;
  int m_redSpeed = 0, m_greenSpeed = 0, m_blueSpeed = 0, m_colorStepCount = 0, m_colorStepDelay = 0;
  float m_alpha = 254, m_alphaSpeed = 0, m_alphaMin = 0, m_alphaMax = 254, m_fadeOutRate = 1;
  int m_fadeOutFrame = -1, m_masterFadeDone = 0;

  int m_useAlphaKeys = 0, m_useSpeedKeys = 0, m_useRadiusKeys = 0, m_keyIndex = 0;
  std::vector<float> m_keyFrames, m_keyValues, m_keyValues2, m_keyValues3;

  int m_changeFrame = -1, m_changed = 0;
  float m_changeValue1 = kNotSet, m_changeValue2 = kNotSet, m_changeValue3 = kNotSet;
  float m_changeValue4 = kNotSet, m_changeValue5 = kNotSet, m_changeValue6 = kNotSet;
  Vec3 m_changeVelocity, m_changeAccel;

  Vec3 m_center, m_centerOffset, m_offset, m_orbit, m_velocity, m_accel, m_rollAxis;
  Matrix m_matrix, m_matrix2;
  float m_speed = 0, m_speedAccel = 0, m_speed2 = 0, m_speed2Accel = 0;
  float m_angle = 0, m_angleSpeed = 0, m_angleAccel = 0, m_arcAngle = 36;
  float m_pitch = 0, m_pitchSpeed = 0, m_pitchAccel = 0;
  float m_roll = 0, m_rollSpeed = 0, m_rollAccel = 0;
  float m_size = 1, m_sizeSpeed = 0, m_sizeAccel = 0;
  float m_radius = 0, m_radiusSpeed = 0, m_radiusAccel = 0;
  float m_innerRadius = 0, m_innerRadiusSpeed = 0, m_innerRadiusAccel = 0;
  float m_outerRadius = 0, m_outerRadiusSpeed = 0, m_outerRadiusAccel = 0;
  float m_width = 0, m_widthSpeed = 0, m_widthAccel = 0;
  float m_height = 0, m_heightSpeed = 0, m_heightAccel = 0, m_heightMax = 100;

  Corners m_corner{};
  std::array<PrimBand, 4> m_band;
  int m_trailLength = 1;
  std::vector<PrimTrail> m_trail;  // newest first; made by InitTrail or ShiftTrail

 private:
  bool IsSteppedWithoutTick() const;
  void TakeAlphaKey();
  void FadeOutOver(int frames, float rate);
  PrimTrail GetPresent() const;
  bool AdvanceFrame(int count, bool holdsLast);
};
