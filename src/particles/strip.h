#pragma once

#include "effects/words.h"
#include "particles/particle.h"

namespace fx {

// Joins particles into a band round the effect: each holds the quad between the edge before it and its own.
class ParticleStrip {
 public:
  // The edge starts on the circle of radius m_size and leans by m_intParam0: at 90 it stands upright.
  void AddEdge(CParticle& p, int angle, float height, float width, float sag = 0) {
    const float reach = width * Cos(p.m_intParam0);
    const Vec3 inner{p.m_size * Cos(angle), height, p.m_size * Sin(angle)};
    const Vec3 outer = inner + Vec3{reach * Cos(angle), sag - width * Sin(p.m_intParam0), reach * Sin(angle)};
    p.m_corners[CParticle::kTopRight] = outer, p.m_corners[CParticle::kBottomRight] = inner;
    if (p.m_index > 0) {
      p.m_corners[CParticle::kTopLeft] = m_prevOuter;
      p.m_corners[CParticle::kBottomLeft] = m_prevInner;
    }
    m_prevInner = inner, m_prevOuter = outer;
  }

  // With one of the 21 columns of its texture.
  static void Render(const CParticle& p, int column) {
    p.Render({.uLeft = column / 21.f, .uRight = (column + 1) / 21.f});
  }

 private:
  Vec3 m_prevInner, m_prevOuter;
};

}  // namespace fx
