#pragma once

#include <cstdint>
#include <vector>

#include "platform/gpu/blend_factor.h"

class CTexture;

// A vertex that is projected already: pixels, depth 0 to 1, 1 / view depth.
struct TLVertex {
  float x = 0, y = 0, z = 0, rhw = 0;
  std::uint32_t color = 0;
  std::uint32_t specular = 0xFF000000;  // alpha: the fog factor
  float u = 0, v = 0;
};

// Seen from the front a face runs counterclockwise on the screen. The projection turns what lies behind the eye inside
// out, so each corner there changes the sign.
inline bool IsFrontFace(const TLVertex& c0, const TLVertex& c1, const TLVertex& c2) {
  const float area = (c2.x - c0.x) * (c1.y - c0.y) - (c1.x - c0.x) * (c2.y - c0.y);
  return c0.rhw * c1.rhw * c2.rhw > 0 ? area > 0 : area < 0;
}

// A projected vertex with a second pair of texture coordinates, for the ground's light maps.
struct LightmapVertex {
  float x = 0, y = 0, z = 0, rhw = 0;
  std::uint32_t color = 0;
  std::uint32_t specular = 0xFF000000;
  float u0 = 0, v0 = 0, u1 = 0, v1 = 0;
};

enum PrimType : int { kTriangleList = 4, kTriangleStrip = 5 };

// Which draw list a primitive goes to.
enum RenderFlag : int {
  kRenderBlend = 0x01,  // without it: opaque
  kRenderAdd = 0x02,
  kRenderEffect = 0x04,    // own blend factors and stage mode, in queue order
  kRenderDepth = 0x100,    // writes depth
  kRenderOverlay = 0x200,  // no depth test
  kRenderGround = 0x800,
  kRenderLightmap = 0x1000,
  kRenderScreen = kRenderBlend | kRenderOverlay,
};

struct RPFace {
  TLVertex* verts = nullptr;
  int numVerts = 0;
  CTexture* texture = nullptr;  // null draws untextured
  const std::uint16_t* indices = nullptr;
  int numIndices = 0;
  int srcBlend = 0, destBlend = 0;  // these three serve the effect list only
  int stageMode = 0;                // 0 to 15
  int primType = 0;

  void SetVertexPosition(int index, float x, float y, float z, float rhw);
};

struct RPQuad : RPFace {
  RPQuad() { Reset(); }
  RPQuad(const RPQuad&) = delete;
  RPQuad& operator=(const RPQuad&) = delete;
  void Reset();
  TLVertex quad[4];  // top-left, top-right, bottom-left, bottom-right
};

struct RPMesh : RPFace {
  RPMesh() { primType = kTriangleList; }
  void AllocVertices(int triangles);
  void FreeVertices();
  std::vector<TLVertex> vertices;
};

struct TriFace {
  TLVertex verts[3];
  CTexture* texture = nullptr;
  int srcBlend = 0, destBlend = 0;
};

struct LightmapQuad {
  LightmapVertex verts[4];
  CTexture* texture0 = nullptr;
  CTexture* texture1 = nullptr;
};
