#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/math3d.h"
#include "res/models/model_res.h"

class C3dAnimModelRes;

struct C3dAnimModelNode {
  struct Frame {
    std::vector<Vec3> vertices;
    std::vector<TexVertex> texVertices;
  };

  std::string name, parentName;
  C3dAnimModelRes* model = nullptr;
  C3dAnimModelNode* parent = nullptr;
  std::vector<C3dAnimModelNode*> children;
  int vertexCount = 0, texVertexCount = 0;
  std::vector<std::uint32_t> colors;  // three a face
  std::vector<Frame> frames;
  std::vector<ModelFace> faces;
  std::vector<CTexture*> textures;  // one use reference each
  int sharedTexVertices = 0;        // frame 0's serve every frame

  ~C3dAnimModelNode() { Clear(); }
  void Clear();
  void CalcColors(const Matrix& matrix, int frame, const Vec3& lightDir, const Vec3& diffuse, const Vec3& ambient,
                  int shadeType, int alpha);
};

class C3dAnimModelRes : public CRes {
 public:
  std::unique_ptr<CRes> Clone() const override { return std::make_unique<C3dAnimModelRes>(); }
  bool Load(const std::string& fullName) override;
  void Reset() override;
  C3dAnimModelNode* FindNode(std::string_view name) const;

  int m_shadeType = 2, m_frameCount = 0, m_value = 0;
  float m_factor = 1;
  Vec3 m_vector;
  int m_alpha = 255;
  std::vector<std::unique_ptr<C3dAnimModelNode>> m_nodes;
  std::vector<std::string> m_rootNames;
};
