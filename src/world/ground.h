#pragma once

#include <cstdint>
#include <vector>

#include "base/color.h"
#include "base/math3d.h"
#include "render/texture_ref.h"
#include "res/attr.h"
#include "res/gnd_res.h"
#include "world/lightmap_mgr.h"

class CRenderer;

struct GroundVertex {
  float x = 0, y = 0, z = 0;
  std::uint32_t color = 0;
  float u = 0, v = 0, lu = 0, lv = 0;
};

struct GroundFace {
  GroundVertex corner[4];  // the triangles (0, 1, 2) and (1, 3, 2)
  CTexture* texture = nullptr;
  CTexture* lightmapTexture = nullptr;
  LightmapSlot* lightmap = nullptr;
  std::uint32_t color = 0;
  int seeThrough = 0;
};

struct GroundCell {
  float height[4] = {};
  Vec3 corner[4];  // on the water
  GroundFace* top = nullptr;
  GroundFace* right = nullptr;    // the wall to (col + 1, row)
  GroundFace* front = nullptr;    // the wall to (col, row + 1)
  std::uint32_t lastFrame = ~0u;  // drawn in this frame already
  std::uint8_t r = 255, g = 255, b = 255;
};

struct LightColor {
  float r = 1, g = 1, b = 1;
};

using GroundQuad = Vec3[4];  // low x low z, high x low z, low x high z, high x high z

// The ground as its callers see it; this class alone has nothing to draw.
class C3dGround {
 public:
  virtual ~C3dGround() = default;
  virtual void Create(int /*width*/, int /*height*/) {}
  virtual void Build(const CGndRes& /*ground*/, const Vec3& /*lightDir*/, const Vec3& /*diffuse*/,
                     const Vec3& /*ambient*/) {}
  virtual void Clear() {}
  virtual void AfterRender(const Matrix& /*view*/) {}
  virtual void RenderCellsTranslucent(const Matrix& /*view*/, const CellRect& /*cells*/, bool /*isClipped*/) {}
  virtual void RenderCells(const Matrix& /*view*/, const CellRect& /*cells*/, bool /*isClipped*/) {}
  virtual void GetCellHeightRange(int /*col*/, int /*row*/, float& /*min*/, float& /*max*/) const {}
  virtual void GetRectHeightRange(const CellRect& /*cells*/, float& /*min*/, float& /*max*/) const {}
  virtual void MarkRayOccluders(const Ray& /*ray*/, int /*col*/, int /*row*/, float /*maxDistance*/) {}
  virtual bool IsReady() const { return false; }
  virtual void ComputeAttrLight() {}
  virtual int GetAttrLight(int /*ax*/, int /*ay*/, float& /*r*/, float& /*g*/, float& /*b*/) const { return 0; }
  virtual void DrawCellGrid(const Matrix& /*view*/, int /*ax*/, int /*ay*/, Argb /*color*/) {}
  virtual void AdjustCell(float /*value*/, int /*x*/, int /*y*/) {}
  virtual void DrawCellTextureBiased(const Matrix& /*view*/, int /*ax*/, int /*ay*/, Argb /*color*/,
                                     CTexture* /*texture*/, const Vec2* /*uv*/) {}
  virtual bool GetAttrCellQuad(GroundQuad& quad, int ax, int ay) const;

  C3dAttr* m_attr = nullptr;  // twice the ground's resolution
  int m_width = 0, m_height = 0;
  float m_zoom = 10;
  CLightmapMgr m_lightmaps;
  float m_waterLevel = 0;
  int m_waterAnimSpeed = 3, m_wavePitch = 50, m_waveSpeed = 2, m_waterType = 0;
  float m_waveHeight = 1;
  TextureRef m_waterTexture;
  int m_waterFrame = 0, m_wavePhase = 0;
  int m_loaded = 0;
};

class C3dGround15 : public C3dGround {
 public:
  ~C3dGround15() override;
  void Create(int width, int height) override;
  void Build(const CGndRes& ground, const Vec3& lightDir, const Vec3& diffuse, const Vec3& ambient) override;
  void Clear() override;
  void RenderCellsTranslucent(const Matrix& view, const CellRect& cells, bool isClipped) override;
  void RenderCells(const Matrix& view, const CellRect& cells, bool isClipped) override;
  void GetCellHeightRange(int col, int row, float& min, float& max) const override;
  void GetRectHeightRange(const CellRect& cells, float& min, float& max) const override;
  void MarkRayOccluders(const Ray& ray, int col, int row, float maxDistance) override;
  bool IsReady() const override { return true; }
  void ComputeAttrLight() override;
  int GetAttrLight(int ax, int ay, float& r, float& g, float& b) const override;
  void DrawCellGrid(const Matrix& view, int ax, int ay, Argb color) override;
  void DrawCellTextureBiased(const Matrix& view, int ax, int ay, Argb color, CTexture* texture,
                             const Vec2* uv) override;
  bool GetAttrCellQuad(GroundQuad& quad, int ax, int ay) const override;

  void WorldToCell(float x, float z, int& col, int& row) const;
  GroundCell& GetCell(int col, int row) { return m_cells[col + row * m_width]; }
  void GetLightColor(float x, float y, float z, int& r, int& g, int& b) const;
  void SetAttrLight(int ax, int ay, float r, float g, float b);
  void GetLightmapSample(int ax, int ay, std::uint8_t& intensity, std::uint8_t& c0, std::uint8_t& c1,
                         std::uint8_t& c2) const;

  void SetWater(float level, int type, int animSpeed, int wavePitch, int waveSpeed, float waveHeight);
  void AnimateWater();
  CTexture* GetWaterTexture();
  // A texture that lies on a cell to walk on, with a pair of coordinates for each corner.
  void DrawCellTexture(const Matrix& view, int ax, int ay, Argb color, CTexture* texture, const Vec2* uv);
  void RenderFace(const Matrix& view, GroundFace& face, bool isClipped);
  void RenderFaceTranslucent(const Matrix& view, GroundFace& face, bool isClipped);

  std::vector<GroundFace> m_faces;      // by surface of the ground file
  std::vector<LightColor> m_attrLight;  // by cell to walk on
  std::vector<GroundCell> m_cells;      // col + row * width

 private:
  struct CellNormals;
  bool IsInside(int col, int row) const { return col >= 0 && col < m_width && row >= 0 && row < m_height; }
  const GroundCell* GetAttrGroundCell(int ax, int ay) const;
  void PlaceFaces(const CGndRes& ground, std::vector<CellNormals>& normals);
  void LightFaces(const std::vector<CellNormals>& normals, const Vec3& lightDir, const Vec3& diffuse,
                  const Vec3& ambient);
  float GetWaveHeight(int step) const;
  void RenderWater(const Matrix& view, GroundCell& cell, int col, int row);
  void DrawOnCell(const Matrix& view, int ax, int ay, Argb color, CTexture* texture, const Vec2* uv, float depthBias);

  std::vector<TextureRef> m_textures;  // those that the faces point to
};
