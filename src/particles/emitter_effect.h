#pragma once

#include <array>
#include <string>

#include "particles/effect.h"

// A source of particles that a map places and its script sets up: fire, spray, fireflies.
class CEmitterEffect : public CEffect {
 public:
  static constexpr int kMostParticles = 2000;

  void Init() override;
  void SetParticleCount(int count);

  Vec3 m_velocityMin{-2, 2, -2}, m_velocityMax{2, -1, 2};  // a second
  Vec3 m_accel{0.7f, -2, 1};
  Vec3 m_spawnBox{-1, 2, -1};
  float m_sizeMin = 3, m_sizeMax = 8;
  float m_lifeMin = 5, m_lifeMax = 10;    // seconds
  float m_rateMin = 20, m_rateMax = 100;  // particles a second
  std::array<int, 4> m_color{255, 255, 255, 255};
  std::string m_textureName = "smoke2.bmp";
  int m_blendSrc = 5, m_blendDest = 2;  // scripts set them, but particles always add their light

 private:
  static constexpr float kTimeStep = 1.f / 60;

  void UpdateParticles() override;
  int EmitCount() override;
  void InitParticle(CParticle& p) override;
  void OnParticleUpdate(CParticle& p) override;

  float m_emitCarry = 0;
  int m_particleCount = 40;
  bool m_prewarm = true;
};
