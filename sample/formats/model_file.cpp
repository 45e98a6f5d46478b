#include "sample/formats/model_file.h"

#include "sample/formats/put_vec3.h"

namespace {

void PutTexVertex(ByteWriter& file, const TexVertex& vertex, bool isOldest) {
  if (!isOldest) file.U32(vertex.color);
  file.F32(vertex.u).F32(vertex.v);
}

void PutFaces(ByteWriter& file, const std::vector<ModelFace>& faces, bool isOldest) {
  file.I32(static_cast<int>(faces.size()));
  for (const ModelFace& face : faces) {
    for (const std::uint16_t vertex : face.vertex) file.U16(vertex);
    for (const std::uint16_t vertex : face.texVertex) file.U16(vertex);
    file.U16(face.texture).U16(0).U32(face.twoSided);
    if (!isOldest) file.I32(face.smoothGroup);
  }
}

void PutTextureNames(ByteWriter& file, const std::vector<std::string>& names) {
  file.I32(static_cast<int>(names.size()));
  for (const std::string& name : names) file.Text(name, 40);
}

void PutTextureNumbers(ByteWriter& file, const std::vector<int>& textures) {
  file.I32(static_cast<int>(textures.size()));
  for (const int texture : textures) file.I32(texture);
}

void PutPosKeys(ByteWriter& file, const std::vector<PosKey>& keys) {
  file.I32(static_cast<int>(keys.size()));
  for (const PosKey& key : keys) file.I32(key.frame).F32(key.x).F32(key.y).F32(key.z).I32(0);
}

void PutNode(ByteWriter& file, const SampleNode& node, int minor) {
  const bool isOldest = minor == 1;
  file.Text(node.name, 40).Text(node.parent, 40);
  PutTextureNumbers(file, node.textures);
  for (const auto& row : node.offset.m) {
    for (const float element : row) file.F32(element);
  }
  PutVec3(file, node.position);
  file.F32(node.angle);
  PutVec3(file, node.axis);
  PutVec3(file, node.scale);
  file.I32(static_cast<int>(node.vertices.size()));
  for (const Vec3& vertex : node.vertices) PutVec3(file, vertex);
  file.I32(static_cast<int>(node.texVertices.size()));
  for (const TexVertex& vertex : node.texVertices) PutTexVertex(file, vertex, isOldest);
  PutFaces(file, node.faces, isOldest);
  file.I32(static_cast<int>(node.rotKeys.size()));
  for (const RotKey& key : node.rotKeys) file.I32(key.frame).F32(key.x).F32(key.y).F32(key.z).F32(key.w);
  if (minor >= 5) PutPosKeys(file, node.posKeys);
}

}  // namespace

Bytes WriteModel(const SampleModel& model, int minor) {
  ByteWriter file;
  file.Raw("NMSM").U8(1).U8(static_cast<std::uint8_t>(minor)).I32(model.animLength).I32(model.shadeType);
  if (minor >= 4) file.U8(static_cast<std::uint8_t>(model.alpha));
  file.Text("", 16);
  PutTextureNames(file, model.textures);
  file.Text(model.nodes.front().name, 40).I32(static_cast<int>(model.nodes.size()));
  for (const SampleNode& node : model.nodes) PutNode(file, node, minor);
  if (minor < 5) PutPosKeys(file, model.nodes.front().posKeys);
  file.I32(static_cast<int>(model.boxes.size()));
  if (minor < 2) return file.Take();
  for (const VolumeBoxRecord& box : model.boxes) {
    PutVec3(file, box.size);
    PutVec3(file, box.position);
    PutVec3(file, box.rotation);
    if (minor >= 3) file.I32(box.flag);
  }
  return file.Take();
}

Bytes WriteAnimModel(const SampleAnimModel& model, int minor) {
  constexpr std::uint32_t kGuard = 0x12345678;
  ByteWriter file;
  file.Raw("NMSX").U8(1).U8(static_cast<std::uint8_t>(minor));
  if (minor >= 2) file.F32(1).F32(0).F32(0).F32(0);
  if (minor == 3) file.I32(model.alpha);
  file.I32(model.shadeType).I32(model.frameCount).I32(0).Text("", 16);
  PutTextureNames(file, model.textures);
  file.Text(model.nodes.front().name, 40).I32(static_cast<int>(model.nodes.size()));
  for (const SampleAnimNode& node : model.nodes) {
    file.U32(kGuard).Text(node.name, 40).Text(node.parent, 40);
    PutTextureNumbers(file, node.textures);
    file.I32(static_cast<int>(node.vertices.front().size()));
    for (const std::vector<Vec3>& frame : node.vertices) {
      for (const Vec3& vertex : frame) PutVec3(file, vertex);
    }
    file.I32(static_cast<int>(node.texVertices.front().size())).I32(node.texVertices.size() == 1);
    for (const std::vector<TexVertex>& frame : node.texVertices) {
      for (const TexVertex& vertex : frame) PutTexVertex(file, vertex, false);
    }
    PutFaces(file, node.faces, false);
    file.U32(kGuard);
  }
  return file.Take();
}
