#include <algorithm>

#include "res/models/model_res.h"

// Faces of one smoothing group that share a vertex share its normal; a face of another group doesn't touch it.
void C3dMesh::CalcNormals() {
  m_faceNormals.resize(m_faces.size());
  m_cornerNormals.resize(m_faces.size() * 3);
  for (auto& group : m_smoothGroups) group.clear();

  for (std::size_t f = 0; f < m_faces.size(); ++f) {
    const ModelFace& face = m_faces[f];
    const Vec3 &v0 = m_vertices[face.vertex[0]], &v1 = m_vertices[face.vertex[1]], &v2 = m_vertices[face.vertex[2]];
    Vec3& normal = m_faceNormals[f];
    normal.Cross(v2 - v1, v2 - v0);
    if (normal.Length() != 0) normal.Normalize();  // a face without area has none
    for (int k = 0; k < 3; ++k) m_cornerNormals[f * 3 + k] = normal;
    if (face.smoothGroup >= 0 && face.smoothGroup < 32) m_smoothGroups[face.smoothGroup].push_back(static_cast<int>(f));
  }

  std::vector<Vec3> sums(m_vertices.size());
  for (const std::vector<int>& group : m_smoothGroups) {
    if (group.empty()) continue;
    std::fill(sums.begin(), sums.end(), Vec3{});
    for (int f : group) {
      const auto& v = m_faces[f].vertex;
      sums[v[0]].Add(m_faceNormals[f]);
      if (v[1] != v[0]) sums[v[1]].Add(m_faceNormals[f]);
      if (v[2] != v[0] && v[2] != v[1]) sums[v[2]].Add(m_faceNormals[f]);
    }
    for (Vec3& sum : sums) {
      if (sum.Length() != 0) sum.Normalize();
    }
    for (int f : group) {
      for (int k = 0; k < 3; ++k) m_cornerNormals[f * 3 + k] = sums[m_faces[f].vertex[k]];
    }
  }
}
