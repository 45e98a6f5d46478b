#include "res/models/anim_model_res.h"

#include <algorithm>

#include "base/errors.h"
#include "fs/data_file.h"
#include "render/texture_mgr.h"
#include "res/models/model_parts.h"

namespace {

constexpr std::uint32_t kGuard = 0x12345678;  // before and after each node

std::unique_ptr<C3dAnimModelNode> ReadAnimNode(ByteReader& file, int frameCount,
                                               const std::vector<std::string>& textureNames) {
  auto node = std::make_unique<C3dAnimModelNode>();
  node->frames.resize(frameCount);
  if (file.U32() != kGuard) file.Fail();
  node->name = file.Text(40);
  node->parentName = file.Text(40);
  node->textures = ReadNodeTextures(file, textureNames);

  node->vertexCount = static_cast<int>(file.Count(file.I32(), 12 * node->frames.size()));
  for (auto& frame : node->frames) {
    frame.vertices.resize(node->vertexCount);
    for (Vec3& vertex : frame.vertices) vertex = ReadVec3(file);
  }
  node->texVertexCount = static_cast<int>(file.Count(file.I32(), 12));
  node->sharedTexVertices = file.I32();
  for (auto& frame : node->frames) {
    frame.texVertices.resize(file.Count(node->texVertexCount, 12));
    for (TexVertex& vertex : frame.texVertices) vertex = TexVertex{file.U32(), file.F32(), file.F32()};
    if (node->sharedTexVertices) break;
  }
  node->faces.resize(file.Count(file.I32(), 24));
  for (ModelFace& face : node->faces) face = ReadModelFace(file, true);
  DropBadFaces(node->faces, node->vertexCount, node->texVertexCount);
  node->colors.resize(node->faces.size() * 3);
  if (file.U32() != kGuard) file.Fail();
  return node;
}

}  // namespace

void C3dAnimModelNode::Clear() {
  frames.clear();
  faces.clear();
  colors.clear();
  ReleaseTextures(textures);
}

void C3dAnimModelNode::CalcColors(const Matrix& matrix, int frame, const Vec3& lightDir, const Vec3& diffuse,
                                  const Vec3& ambient, int shadeType, int alpha) {
  if (shadeType == 1 || shadeType == 2) {
    C3dMesh posed;
    posed.m_faces = faces;
    posed.m_vertices = frames[frame].vertices;
    for (Vec3& vertex : posed.m_vertices) vertex.Transform(Vec3(vertex), matrix);
    posed.CalcNormals();
    const std::vector<TexVertex>& texVertices = frames[sharedTexVertices ? 0 : frame].texVertices;
    for (std::size_t corner = 0; corner < colors.size(); ++corner) {
      const Vec3& normal = shadeType == 1 ? posed.m_faceNormals[corner / 3] : posed.m_cornerNormals[corner];
      const TexVertex& texVertex = texVertices[faces[corner / 3].texVertex[corner % 3]];
      colors[corner] = LightCorner(normal, texVertex, lightDir, diffuse, ambient, alpha);
    }
  } else {
    std::ranges::fill(colors, static_cast<std::uint32_t>(alpha) << 24 | 0xFFFFFF);
    if (shadeType != 0) ShowErrorMessage("Invalid Shade Type");
  }
  for (C3dAnimModelNode* child : children) {
    child->CalcColors(matrix, frame, lightDir, diffuse, ambient, shadeType, alpha);
  }
}

bool C3dAnimModelRes::Load(const std::string& fullName) {
  Reset();
  CDataFile data;
  if (!data.Open(fullName)) return false;
  ByteReader file = data.Reader();
  file.Skip(4);
  const int major = file.U8(), minor = file.U8();
  if (major == 1 && minor >= 2) {
    m_factor = file.F32();
    m_vector = ReadVec3(file);
    if (minor == 3) m_alpha = file.I32();
  }
  m_shadeType = file.I32();
  m_frameCount = file.I32();
  m_value = file.I32();
  file.Skip(16);
  const std::vector<std::string> textureNames = ReadTextureNames(file);
  for (const std::string& name : textureNames) CTextureMgr::GetInstance().GetTexture(name);
  m_rootNames.push_back(file.Text(40));

  const std::size_t nodeCount = file.Count(file.I32(), 80);
  file.Count(m_frameCount, nodeCount);  // even empty nodes take memory for each frame
  for (std::size_t i = 0; i < nodeCount && file.Ok(); ++i) {
    m_nodes.push_back(ReadAnimNode(file, m_frameCount, textureNames));
    m_nodes.back()->model = this;
  }
  if (!file.Ok()) {
    ShowErrorMessage("data corrupt");
    return false;
  }
  LinkNodes(m_nodes);
  return true;
}

void C3dAnimModelRes::Reset() {
  m_nodes.clear();
  m_rootNames.clear();
}

C3dAnimModelNode* C3dAnimModelRes::FindNode(std::string_view name) const { return FindNodeByName(m_nodes, name); }
