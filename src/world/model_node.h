#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/math3d.h"
#include "res/models/model_res.h"

class C3dModelInstance;
class CTexture;

// An old kind of graphics card can't draw faces that reach far beyond the screen: the setup value "ISVOODOO".
inline int g_is3dAccelerator = 0;

struct NodeFace {
  std::uint32_t color[3] = {};
  Vec2 uv[3];
};

// A part of a placed model: its pose, and its faces with the light baked in.
class C3dNode {
 public:
  virtual ~C3dNode() = default;
  virtual void Build(const C3dModelNode& node);
  virtual void SetLight(const Matrix& parent, const Vec3& lightDir, const Vec3& diffuse, const Vec3& ambient,
                        int shadeType);
  virtual void Render(const Matrix& parent, bool isMirrored, bool isClipped);
  void UpdatePose(int frame);
  void GetModelBounds(Box& box, const Matrix& parent) const;
  void UpdateWorldBounds(const Matrix& parent, const Matrix& instance);
  C3dNode* FindNode(std::string_view name);

  C3dModelInstance* m_instance = nullptr;
  C3dMesh* m_mesh = nullptr;
  std::string m_name;
  std::vector<CTexture*> m_textures;
  float m_opacity = 1;
  C3dNode* m_parent = nullptr;
  std::vector<std::unique_ptr<C3dNode>> m_children;
  Matrix m_localMatrix;
  PosKeyTrack m_posTrack;
  RotKeyTrack m_rotTrack;
  ScaleKeyTrack m_scaleTrack;
  std::vector<NodeFace> m_faces;
  std::vector<int> m_groundLight;  // red, green, blue of each corner
  int m_seeThrough = 0;            // half transparent in the next frame
  Vec3 m_boundMin, m_boundMax;

 private:
  void RenderFaces(const Matrix& world, bool isMirrored, bool isClipped);
  std::uint32_t GetCornerColor(std::size_t face, int corner) const;
  CTexture* GetTexture(int index) const;
  std::vector<Vec2> GetImageParts() const;
};

// The box around points.
inline constexpr Box kEmptyBox{{100000, 100000, 100000}, {-100000, -100000, -100000}};
void Widen(Box& box, const Vec3& point);
Vec3 GetBoxCorner(const Box& box, int corner);  // bits of the number: high x, high y, high z
