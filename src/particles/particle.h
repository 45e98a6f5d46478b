#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string_view>

#include "base/math3d.h"
#include "effects/str_player.h"
#include "platform/gpu/blend_factor.h"
#include "render/primitives.h"
#include "render/texture_ref.h"
#include "res/act_res.h"
#include "res/spr_res.h"

// A textured quad. What the numbered fields mean is up to its effect.
class CParticle {
 public:
  struct RenderArgs {
    bool worldMatrix = false;  // m_localMatrix is the whole way into the world
    float vTop = 0, vBottom = 1, uLeft = 0, uRight = 1;
  };
  enum Corner { kTopLeft, kTopRight, kBottomLeft, kBottomRight };
  static constexpr int kPoolKind = 0;

  virtual ~CParticle() = default;
  virtual void Reset() { *this = {}; }

  void SetTexture(std::string_view name);
  void SetColor(int red, int green, int blue);  // -1 leaves a component as it is
  void SetUnitCorners() { m_corners = {{{-1, 1, 1}, {1, 1, 1}, {-1, -1, 1}, {1, -1, 1}}}; }
  void FillCorners(std::span<TLVertex, 4> corners, const RenderArgs& args) const;  // their colour and texture places
  void Render(const RenderArgs& args) const;

  int m_index = 0, m_subIndex = 0;
  int m_group = 0;  // in an effect with two sorts of particles
  bool m_isActive = false;
  TextureRef m_texture;
  int m_renderFlags = -1;
  float m_size = 1;
  Vec3 m_pos, m_velocity, m_offset;
  int m_red = 255, m_green = 255, m_blue = 255, m_alpha = 255;
  int m_intParam0 = 0, m_intParam1 = 0;
  float m_floatParam0 = 0, m_floatParam1 = 0, m_floatParam2 = 0, m_floatParam3 = 0;
  float m_floatParam4 = 0, m_floatParam5 = 0, m_floatParam6 = 0, m_floatParam7 = 0;
  float m_speed = 0, m_angle = 0;
  float m_life = 0;  // seconds; 0: no end
  int m_age = 0;     // ticks
  Matrix m_orientation, m_localMatrix;
  std::array<Vec3, 4> m_corners{};
  int m_srcBlend = kBlendSrcAlpha, m_destBlend = kBlendOne;
  int m_poolKind = kPoolKind;

 protected:
  void QueueQuad(const Matrix& toWorld, CTexture* texture, const RenderArgs& args) const;
};

// Shows the motions of a sprite, each layer as a quad that faces the camera.
class CSpriteParticle : public CParticle {
 public:
  static constexpr int kPoolKind = 1;
  static constexpr int kLayerColors = 0x200;

  void Reset() override { *this = {}; }
  void SetSprName(std::string_view name);
  void SetActName(std::string_view name);
  void AdvanceMotion();  // once a tick
  void Render();

  Vec3 m_drift;
  float m_spin = 0;
  float m_frameDelay = 0;
  int m_spriteFlags = 0;
  ResRef<CSprRes> m_sprRes;
  ResRef<CActRes> m_actRes;
  int m_action = 0, m_motionFrame = 0;
};

// Plays an animation file once. Its last frame stays.
class CEZ2STRParticle : public CParticle {
 public:
  static constexpr int kPoolKind = 2;

  void Reset() override { *this = {}; }
  void SetStr(std::string_view name) {
    m_player.Load(name);
    m_strFrame = 0;
  }
  bool Advance();
  void Render(Vec2 screenShift) const;

  StrPlayer m_player;
  int m_strFrame = 0;
};
