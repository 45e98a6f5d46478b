#include <gtest/gtest.h>

#include "res/models/model_res.h"

namespace {

// A roof: two faces that share their ridge (vertices 0 and 1).
C3dMesh MakeRoof(int leftGroup, int rightGroup) {
  C3dMesh mesh;
  mesh.m_vertices = {{0, 0, 0}, {0, 0, 1}, {-1, 1, 0}, {1, 1, 0}};
  mesh.m_faces.resize(2);
  mesh.m_faces[0] = {{0, 1, 2}, {}, 0, 0, leftGroup};
  mesh.m_faces[1] = {{1, 0, 3}, {}, 0, 0, rightGroup};
  mesh.CalcNormals();
  return mesh;
}

TEST(MeshNormals, AreSmoothWithinAGroup) {
  const C3dMesh mesh = MakeRoof(0, 0);
  EXPECT_EQ(mesh.m_cornerNormals[0], mesh.m_cornerNormals[4]);
  EXPECT_FLOAT_EQ(mesh.m_cornerNormals[0].x, 0);
  EXPECT_FLOAT_EQ(std::abs(mesh.m_cornerNormals[0].y), 1);
  EXPECT_FLOAT_EQ(mesh.m_cornerNormals[2].Dot(mesh.m_faceNormals[0]), 1);
}

TEST(MeshNormals, KeepTheEdgeBetweenGroups) {
  for (int rightGroup : {1, 32, -1}) {
    const C3dMesh mesh = MakeRoof(0, rightGroup);
    EXPECT_FLOAT_EQ(mesh.m_cornerNormals[0].Dot(mesh.m_faceNormals[0]), 1);
    EXPECT_FLOAT_EQ(mesh.m_cornerNormals[3].Dot(mesh.m_faceNormals[1]), 1);
    EXPECT_NEAR(mesh.m_faceNormals[0].Dot(mesh.m_faceNormals[1]), 0, 1e-6);
  }
}

}  // namespace
