#pragma once

#include <cstdint>

// What a script and a kind of primitive must agree on, beside the fields of CEffectPrim and PrimBand that say it
// themselves. One number means different things to different kinds.
namespace fx {

// ---- The bits of CEffectPrim::m_flags, beside those of CEffectPrim that all kinds heed ----

// DriftingPicture, DriftingKite.
enum PictureFlag : std::uint32_t {
  kPictureOnFoot = 0x1,  // its place is its lower edge; else its middle
  kPictureStopsGrowing = 0x2,
  kPictureFixedPlace = 0x4,  // on the screen, wherever its master is
  kPictureMeanders = 0x8,
};

// Wedge, OtherWedge.
enum WedgeFlag : std::uint32_t { kWedgeBouncesOnce = 0x1 };

// ScreenRing, FlatRing.
enum RingFlag : std::uint32_t { kRingFilled = 0x1 };

// Cone, MovingCone.
enum ConeFlag : std::uint32_t { kConeCloses = 0x1 };

// Pyramid; a BurstingPyramid heeds none.
enum PyramidFlag : std::uint32_t { kPyramidStops = 0x1, kPyramidWithdraws = 0x2 };

// The sprites that fly: SpriteParticle, LooseParticle, SpreadingSprites; and what rolls with the camera.
enum ParticleFlag : std::uint32_t {
  kParticleStartsAtOnce = 0x1,
  kParticleWobbles = 0x2,
  kParticleDarts = 0x4,
  kParticleVeers = 0x8,
  kParticleRollsWithCamera = 0x20,
  kParticleEndsAtTarget = 0x100,
  kParticleFreeFlight = 0x400,  // by its velocity and accel; else forwards at its speed
};

// Quad, CrossedQuads, LooseQuad.
enum QuadFlag : std::uint32_t {
  kQuadScrolls = 0x2,
  kQuadLands = 0x4,
  kQuadUpperHalf = 0x8,
  kQuadReportsPlace = 0x10,
  kQuadBreathes = 0x20,
  kQuadFacesCamera = 0x40,
  kQuadOnFoot = 0x80,
  kQuadFreeVelocity = 0x100,
  kQuadLeansWithCamera = 0x200,
  kQuadHomes = 0x400,
  kQuadCyclesColors = 0x800,
};

}  // namespace fx
