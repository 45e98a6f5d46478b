#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/math3d.h"
#include "res/models/model_res.h"
#include "world/model_node.h"

struct VolumeBox {
  Vec3 half, position, rotation;
  Vec3 corners[8];
  Matrix matrix, inverse;
  int flag = 0;  // points pushed out are lifted onto the top
};

// A model placed in the world.
class C3dModelInstance {
 public:
  C3dModelInstance() = default;
  ~C3dModelInstance() { Destroy(); }

  void SetPosition(const Vec3& v) {
    m_position = v;
    m_isDirty = 1;
  }
  void SetRotation(const Vec3& v) {
    m_rotation = v;
    m_isDirty = 1;
  }
  void SetScale(const Vec3& v) {
    m_scale = v;
    m_isDirty = 1;
  }
  void SetAnimSpeed(float speed) { m_animSpeed = speed == 0 ? 0 : speed / 3; }
  void CopyVolumeBoxes(const std::vector<VolumeBoxRecord>& boxes);
  void Build(const C3dModelRes& model);
  void SetFrame(int frame);
  void SetLight(const Vec3& lightDir, const Vec3& diffuse, const Vec3& ambient);
  void Render(const Matrix& view, bool isClipped);
  void Advance();
  bool IsInside(const Vec3& point);
  void PushOut(Vec3& point);
  void GetTopHeight(const Vec3& point, float& height);
  void MarkSeeThrough(const RaySegment& segment);
  void Destroy();

  std::unique_ptr<C3dNode> m_root;
  std::string m_name;
  Vec3 m_position, m_rotation, m_scale{1, 1, 1};
  int m_shadeType = 0, m_animFrame = 0, m_animType = 2, m_animLength = 0;
  float m_animSpeed = 0;
  Matrix m_matrix, m_invMatrix;
  Vec3 m_centerOffset;
  int m_isDirty = 1;
  OrientedBox m_box;
  Vec3 m_corners[8];
  Vec3 m_boundMin, m_boundMax;
  std::uint32_t m_lastDrawnFrame = 0;
  int m_seeThroughAllowed = 0;
  std::uint8_t m_fadeOut = 0, m_alpha = 255;
  std::vector<std::unique_ptr<VolumeBox>> m_volumeBoxes;
  int m_blockType = 0;

 private:
  void UpdateMatrix();
  VolumeBox* FindBox(const Vec3& point, Vec3& inBox);  // the first that holds the point, and the point in its space
};
