#include "render/primitives.h"

void RPFace::SetVertexPosition(int index, float x, float y, float z, float rhw) {
  TLVertex& vertex = verts[index];
  vertex.x = x;
  vertex.y = y;
  vertex.z = z;
  vertex.rhw = rhw;
}

void RPQuad::Reset() {
  static_cast<RPFace&>(*this) = {};
  for (TLVertex& vertex : quad) vertex = {};
  verts = quad;
  numVerts = 4;
  primType = kTriangleStrip;
}

void RPMesh::AllocVertices(int triangles) {
  vertices.assign(3 * triangles, {});
  verts = vertices.data();
}

void RPMesh::FreeVertices() {
  vertices = {};
  verts = nullptr;
}
