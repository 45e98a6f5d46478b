#pragma once

#include <optional>
#include <span>

#include "effects/effect_prim.h"
#include "effects/words.h"
#include "render/primitives.h"

namespace fx {

// The part of a texture on a quad: its first two corners lie at `near`.
struct TexRect {
  float far = 0, near = 1, left = 0, right = 1;
};

struct Quad {
  int alpha = 255;
  Corners at;  // in their order round it
  Color color{};
  Blend blend = kAdd;
  int texture = 0;
  bool isWorld = false;  // else the corners count from the primitive's place
  bool isFlat = false;   // before everything else
  TexRect uv{};
};

// How a mode of a kind looks. A mode without a row isn't drawn.
struct Look {
  int mode;
  Color color{};
  Blend blend = kAdd;
  bool isFlat = false;

  operator Paint() const { return {color, blend, isFlat}; }
};
const Look* FindLook(std::span<const Look> looks, int mode);
inline Look LookOr(std::span<const Look> looks, int mode, const Look& other = {}) {
  const Look* look = FindLook(looks, mode);
  return look ? *look : other;
}

// Queues the faces of one primitive for one frame, as many as a primitive may have.
class PrimPen {
 public:
  PrimPen(const CEffectPrim& prim, const Matrix& view) : m_prim(prim), m_view(view) {}

  void AddQuad(const Quad& quad);
  void AddQuad(int alpha, const Corners& at, const Paint& paint) {
    AddQuad({.alpha = alpha, .at = at, .color = paint.color, .blend = paint.blend, .isFlat = paint.isFlat});
  }
  // In the primitive's paint, with one of the texture's 21 columns.
  void AddColumnQuad(int column, int alpha, const Corners& at, int texture = 0);
  // With one of the first texture's 21 rows.
  void AddStripQuad(int row, int alpha, const Corners& at, Blend blend, Color color);

  // For kinds that make their own faces. What lies behind the eye is dropped.
  TLVertex Project(const Vec3& point, std::uint32_t argb, float u, float v) const;
  void AddFace(const TLVertex& a, const TLVertex& b, const TLVertex& c, CTexture* texture, Blend blend = kAdd,
               std::optional<int> renderFlags = {});  // else the primitive's
  // Two rows of two points of the world, without the master's colour; the first row lies at `far`.
  void AddStrip(const Corners& at, TexRect uv, std::uint32_t argb, CTexture* texture, int renderFlags);
  void AddScreenFace(const TLVertex& a, const TLVertex& b, const TLVertex& c, CTexture* texture);  // always mixed
  static TLVertex OnScreen(float x, float y, std::uint32_t argb, float u, float v);

  const Matrix& GetView() const { return m_view; }
  int GetFaceCount() const { return m_faceCount; }

 private:
  void AddFaces(const Quad& quad, const std::array<Vec2, 4>& uv);
  void Queue(TriFace face, int flags);

  const CEffectPrim& m_prim;
  const Matrix& m_view;
  int m_faceCount = 0;
};

}  // namespace fx
