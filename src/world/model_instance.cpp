#include "world/model_instance.h"

#include <cmath>

namespace {

float ToRadians(float degrees) { return degrees / 180 * 3.141592f; }

bool IsMirrored(const Vec3& scale) { return (scale.x < 0) ^ (scale.y < 0) ^ (scale.z < 0); }

bool Contains(const VolumeBox& box, const Vec3& point) {
  return std::abs(point.x) <= box.half.x && std::abs(point.y) <= box.half.y && std::abs(point.z) <= box.half.z;
}

// Positive when the point lies on the inner side of the edge, seen from above.
float GetSide(const Vec3& a, const Vec3& b, const Vec3& point) {
  return (b.z - a.z) * (point.x - a.x) - (b.x - a.x) * (point.z - a.z);
}

void MarkNode(C3dNode& node) {
  node.m_seeThrough = 1;
  for (auto& child : node.m_children) MarkNode(*child);
}

// The corners of a volume box that make up its faces.
constexpr int kBoxTriangles[][3] = {{0, 1, 2}, {2, 3, 0}, {5, 4, 7}, {7, 6, 5}, {1, 5, 6}, {6, 2, 1},
                                    {4, 0, 3}, {3, 7, 4}, {4, 5, 1}, {1, 0, 4}, {3, 2, 6}, {6, 7, 3}};

}  // namespace

void C3dModelInstance::CopyVolumeBoxes(const std::vector<VolumeBoxRecord>& boxes) {
  for (const VolumeBoxRecord& record : boxes) {
    VolumeBox& box = *m_volumeBoxes.emplace_back(std::make_unique<VolumeBox>());
    box.half = record.size;
    box.position = record.position;
    box.rotation = record.rotation;
    box.flag = record.flag;
  }
}

void C3dModelInstance::UpdateMatrix() {
  m_matrix.MakeTranslation(m_centerOffset.x, m_centerOffset.y, m_centerOffset.z);
  m_matrix.Scale(m_scale.x, m_scale.y, m_scale.z);
  m_matrix.RotateY(ToRadians(m_rotation.y));
  m_matrix.RotateX(ToRadians(m_rotation.x));
  m_matrix.RotateZ(ToRadians(m_rotation.z));
  m_matrix.Translate(m_position);
  m_invMatrix.Invert(m_matrix);
  m_isDirty = 0;
}

void C3dModelInstance::Build(const C3dModelRes& model) {
  m_root = std::make_unique<C3dNode>();
  m_root->m_instance = this;
  m_shadeType = model.m_shadeType;
  m_animLength = model.m_animLength;
  m_root->Build(*model.m_nodes.front());
  m_root->UpdatePose(0);

  Box box = kEmptyBox;
  m_root->GetModelBounds(box, {});
  m_centerOffset = {-(box.min.x + box.max.x) / 2, -box.max.y, -(box.min.z + box.max.z) / 2};
  UpdateMatrix();
  m_root->UpdateWorldBounds({}, m_matrix);

  Box placed = kEmptyBox;
  for (int corner = 0; corner < 8; ++corner) {
    m_corners[corner].Transform(GetBoxCorner(box, corner), m_matrix);
    Widen(placed, m_corners[corner]);
  }
  m_boundMin = placed.min;
  m_boundMax = placed.max;
  m_box.center = (m_corners[0] + m_corners[7]) * 0.5f;
  m_box.extent[0] = std::abs((box.max.x - box.min.x) * m_scale.x) / 2;
  m_box.extent[1] = std::abs((box.max.y - box.min.y) * m_scale.y) / 2;
  m_box.extent[2] = std::abs((box.max.z - box.min.z) * m_scale.z) / 2;
  for (int i = 0; i < 3; ++i) {
    m_box.axis[i] = {m_matrix.m[i][0], m_matrix.m[i][1], m_matrix.m[i][2]};
    if (m_box.axis[i].Length() > 0) m_box.axis[i].Normalize();
  }

  for (auto& volume : m_volumeBoxes) {
    volume->matrix.MakeXRotation(ToRadians(volume->rotation.x));
    volume->matrix.RotateY(ToRadians(volume->rotation.y));
    volume->matrix.RotateZ(ToRadians(volume->rotation.z));
    volume->matrix.Translate(volume->position);
    volume->inverse.Invert(volume->matrix);
    Matrix toWorld;
    toWorld.Multiply(volume->matrix, m_matrix);
    const Vec3& half = volume->half;
    for (int i = 0; i < 8; ++i) {
      const bool isHighX = i % 4 == 1 || i % 4 == 2, isHighY = i % 4 >= 2, isHighZ = i >= 4;
      volume->corners[i].Transform({isHighX ? half.x : -half.x, isHighY ? half.y : -half.y, isHighZ ? half.z : -half.z},
                                   toWorld);
    }
  }
}

void C3dModelInstance::SetFrame(int frame) {
  m_root->UpdatePose(frame);
  m_isDirty = 1;
}

void C3dModelInstance::SetLight(const Vec3& lightDir, const Vec3& diffuse, const Vec3& ambient) {
  if (m_isDirty) UpdateMatrix();
  m_root->SetLight(m_matrix, lightDir, diffuse, ambient, m_shadeType);
}

void C3dModelInstance::Render(const Matrix& view, bool isClipped) {
  if (m_isDirty) UpdateMatrix();
  Matrix toView;
  toView.Multiply(m_matrix, view);
  m_root->Render(toView, IsMirrored(m_scale), isClipped);

  // Fades as long as somebody asks for it in each frame.
  if (m_fadeOut) {
    if (m_alpha > 90) m_alpha -= 5;
  } else if (m_alpha < 255) {
    m_alpha += 5;
  }
  m_fadeOut = 0;
}

void C3dModelInstance::Advance() {
  if (m_animType == 0) return;
  SetFrame(m_animFrame);
  const int next = static_cast<int>(m_animSpeed * 100 + m_animFrame);
  if (m_animType == 1) {
    if (next < m_animLength) m_animFrame = next;
    return;
  }
  if (m_animLength <= 0) m_animLength = 1;
  m_animFrame = next % m_animLength;
}

VolumeBox* C3dModelInstance::FindBox(const Vec3& point, Vec3& inBox) {
  if (m_isDirty) UpdateMatrix();
  Vec3 inModel;
  inModel.Transform(point, m_invMatrix);
  for (auto& box : m_volumeBoxes) {
    inBox.Transform(inModel, box->inverse);
    if (Contains(*box, inBox)) return box.get();
  }
  return nullptr;
}

bool C3dModelInstance::IsInside(const Vec3& point) {
  Vec3 inBox;
  return FindBox(point, inBox) != nullptr;
}

void C3dModelInstance::PushOut(Vec3& point) {
  Vec3 inBox;
  const VolumeBox* box = FindBox(point, inBox);
  if (!box) return;
  const Vec3& half = box->half;
  if (box->flag) {
    inBox.y = -half.y - 0.5f;
  } else if (static_cast<int>(half.x - std::abs(inBox.x)) < static_cast<int>(half.z - std::abs(inBox.z))) {
    inBox.x = std::copysign(half.x + 0.5f, inBox.x);
  } else {
    inBox.z = std::copysign(half.z + 0.5f, inBox.z);
  }
  Vec3 inModel, pushed;
  inModel.Transform(inBox, box->matrix);
  pushed.Transform(inModel, m_matrix);
  point = box->flag ? Vec3{point.x, pushed.y, point.z} : pushed;
}

void C3dModelInstance::GetTopHeight(const Vec3& point, float& height) {
  const bool isMirrored = IsMirrored(m_scale);
  for (const auto& box : m_volumeBoxes) {
    for (const auto& triangle : kBoxTriangles) {
      const Vec3 &a = box->corners[triangle[0]], &b = box->corners[triangle[isMirrored ? 2 : 1]],
                 &c = box->corners[triangle[isMirrored ? 1 : 2]];
      if (!(GetSide(a, b, point) > 0 && GetSide(b, c, point) > 0 && GetSide(c, a, point) > 0)) continue;
      Vec3 normal;
      normal.Cross(b - a, c - a);
      const float y = a.y - (normal.x * (point.x - a.x) + normal.z * (point.z - a.z)) / normal.y;
      if (y > point.y - 1 && y < height) height = y;
    }
  }
}

void C3dModelInstance::MarkSeeThrough(const RaySegment& segment) {
  if (m_seeThroughAllowed && IntersectSegmentBox(segment, m_box)) MarkNode(*m_root);
}

void C3dModelInstance::Destroy() {
  m_root.reset();
  m_volumeBoxes.clear();
}
