#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/math3d.h"
#include "res/models/key_track.h"
#include "res/resource.h"

class CTexture;
class C3dModelRes;

struct TexVertex {
  std::uint32_t color = 0xFFFFFFFF;  // not 0: the corner is lit at half scale
  float u = 0, v = 0;
};

struct ModelFace {
  std::uint16_t vertex[3] = {};
  std::uint16_t texVertex[3] = {};
  std::uint16_t texture = 0;
  std::uint32_t twoSided = 0;
  int smoothGroup = 0;
};

class C3dMesh {
 public:
  void SortFaces();    // by texture
  void CalcNormals();  // of faces, and of corners by smoothing group

  std::vector<Vec3> m_vertices;
  std::vector<TexVertex> m_texVertices;
  std::vector<ModelFace> m_faces;
  std::vector<Vec3> m_faceNormals;
  std::vector<Vec3> m_cornerNormals;                // three a face
  std::array<std::vector<int>, 32> m_smoothGroups;  // faces
};

struct VolumeBoxRecord {
  Vec3 size, position, rotation;
  int flag = 0;
};

struct C3dModelNode {
  std::string name, parentName;
  C3dModelRes* model = nullptr;
  C3dModelNode* parent = nullptr;
  std::vector<C3dModelNode*> children;
  std::unique_ptr<C3dMesh> mesh;
  std::vector<CTexture*> textures;  // one use reference each
  Vec3 position, rotationAxis, scale{1, 1, 1};
  float rotationAngle = 0;
  std::uint8_t alpha = 255;
  PosKeyTrack posTrack;
  RotKeyTrack rotTrack;

  ~C3dModelNode() { Clear(); }
  void Clear();
};

class C3dModelRes : public CRes {
 public:
  std::unique_ptr<CRes> Clone() const override { return std::make_unique<C3dModelRes>(); }
  bool Load(const std::string& fullName) override;
  void Reset() override;
  C3dModelNode* FindNode(std::string_view name) const;

  std::vector<std::unique_ptr<C3dModelNode>> m_nodes;  // in file order
  std::vector<std::string> m_rootNames;
  std::map<std::string, C3dMesh*, std::less<>> m_meshes;
  std::vector<VolumeBoxRecord> m_volumeBoxes;
  int m_animLength = 0;
  int m_shadeType = 0;  // 0 unlit, 1 flat, 2 smooth
  std::uint8_t m_alpha = 255;
  std::string m_path;
};
