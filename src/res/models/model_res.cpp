#include "res/models/model_res.h"

#include <algorithm>

#include "app/home_text.h"
#include "base/errors.h"
#include "fs/data_file.h"
#include "res/models/model_parts.h"

namespace {

Matrix ReadMatrix(ByteReader& file) {
  Matrix matrix;
  for (auto& row : matrix.m) {
    for (float& element : row) element = file.F32();
  }
  return matrix;
}

std::unique_ptr<C3dMesh> ReadMesh(ByteReader& file, int minor, const Matrix& offset) {
  auto mesh = std::make_unique<C3dMesh>();
  mesh->m_vertices.resize(file.Count(file.I32(), 12));
  for (Vec3& vertex : mesh->m_vertices) vertex.Transform(ReadVec3(file), offset);

  const bool isOldest = minor == 1;
  mesh->m_texVertices.resize(file.Count(file.I32(), isOldest ? 8 : 12));
  for (TexVertex& vertex : mesh->m_texVertices) {
    if (!isOldest) vertex.color = file.U32();
    vertex.u = file.F32();
    vertex.v = file.F32();
  }
  mesh->m_faces.resize(file.Count(file.I32(), isOldest ? 20 : 24));
  for (ModelFace& face : mesh->m_faces) face = ReadModelFace(file, !isOldest);
  DropBadFaces(mesh->m_faces, mesh->m_vertices.size(), mesh->m_texVertices.size());
  mesh->SortFaces();
  mesh->CalcNormals();
  return mesh;
}

std::unique_ptr<C3dModelNode> ReadNode(ByteReader& file, int minor, const std::vector<std::string>& textureNames) {
  auto node = std::make_unique<C3dModelNode>();
  node->name = file.Text(40);
  node->parentName = file.Text(40);
  node->textures = ReadNodeTextures(file, textureNames);
  const Matrix offset = ReadMatrix(file);
  node->position = ReadVec3(file);
  node->rotationAngle = file.F32();
  node->rotationAxis = ReadVec3(file);
  node->scale = ReadVec3(file);
  node->mesh = ReadMesh(file, minor, offset);
  node->rotTrack.Read(file);
  if (minor >= 5) node->posTrack.Read(file);
  return node;
}

}  // namespace

void C3dMesh::SortFaces() { std::ranges::stable_sort(m_faces, {}, &ModelFace::texture); }

void C3dModelNode::Clear() {
  ReleaseTextures(textures);
  mesh.reset();
  children.clear();
}

bool C3dModelRes::Load(const std::string& fullName) {
  Reset();
  CDataFile data;
  if (!data.Open(fullName)) return false;
  ByteReader file = data.Reader();
  if (!file.Magic("NMSM")) {
    ShowErrorMessage(HomeText("잘못된 포맷의 모델파일임.", "A model file has the wrong format."));
    return false;
  }
  const int major = file.U8(), minor = file.U8();
  if (major != 1 || minor > 5) {
    ShowErrorMessage(HomeText("지원되지 않는 버젼입니다. 내용물이 깨져있을 수 있습니다",
                              "A model file's version is not supported. It may be damaged."));
    return false;
  }
  m_animLength = file.I32();
  m_shadeType = file.I32();
  m_alpha = minor >= 4 ? file.U8() : 255;
  file.Skip(16);
  const std::vector<std::string> textureNames = ReadTextureNames(file);
  const std::string mainName = file.Text(40);
  for (std::size_t left = file.Count(file.I32(), 80); left > 0 && file.Ok(); --left) {
    C3dModelNode& node = *m_nodes.emplace_back(ReadNode(file, minor, textureNames));
    node.model = this;
    node.alpha = m_alpha;
    m_meshes[node.name] = node.mesh.get();
  }
  if (minor < 5) {
    PosKeyTrack track;
    track.Read(file);
    if (C3dModelNode* node = FindNode(mainName)) node->posTrack = std::move(track);
  }
  LinkNodes(m_nodes);
  m_rootNames.push_back(mainName);

  const int boxCount = file.I32();
  if (minor >= 2) m_volumeBoxes.resize(file.Count(boxCount, minor == 2 ? 36 : 40));
  for (VolumeBoxRecord& box : m_volumeBoxes) {
    box.size = ReadVec3(file);
    box.position = ReadVec3(file);
    box.rotation = ReadVec3(file);
    if (minor == 2) continue;
    box.flag = file.I32();
    if (box.flag == 0) box.size.Add({3, 0, 3});
  }
  m_path = fullName;
  return file.Ok();
}

void C3dModelRes::Reset() {
  m_meshes.clear();
  m_nodes.clear();
  m_rootNames.clear();
  m_volumeBoxes.clear();
}

C3dModelNode* C3dModelRes::FindNode(std::string_view name) const { return FindNodeByName(m_nodes, name); }
