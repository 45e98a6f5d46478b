#include "res/models/model_parts.h"

#include "render/texture_mgr.h"

Vec3 ReadVec3(ByteReader& file) { return Vec3{file.F32(), file.F32(), file.F32()}; }

ModelFace ReadModelFace(ByteReader& file, bool hasSmoothGroup) {
  ModelFace face;
  for (std::uint16_t& vertex : face.vertex) vertex = file.U16();
  for (std::uint16_t& vertex : face.texVertex) vertex = file.U16();
  face.texture = file.U16();
  file.Skip(2);
  face.twoSided = file.U32();
  if (hasSmoothGroup) face.smoothGroup = file.I32();
  return face;
}

void DropBadFaces(std::vector<ModelFace>& faces, std::size_t vertexCount, std::size_t texVertexCount) {
  std::erase_if(faces, [=](const ModelFace& face) {
    return std::ranges::max(face.vertex) >= vertexCount || std::ranges::max(face.texVertex) >= texVertexCount;
  });
}

std::uint32_t LightCorner(const Vec3& normal, const TexVertex& corner, const Vec3& lightDir, const Vec3& diffuse,
                          const Vec3& ambient, int alpha) {
  const float intensity = std::max(0.0f, lightDir.Dot(normal));
  const float scale = corner.color != 0 ? 128 : 255;
  const auto channel = [&](float diffusePart, float ambientPart) {
    return static_cast<std::uint32_t>(std::clamp(intensity * diffusePart + ambientPart, 0.0f, 1.0f) * scale);
  };
  return static_cast<std::uint32_t>(alpha) << 24 | channel(diffuse.x, ambient.x) << 16 |
         channel(diffuse.y, ambient.y) << 8 | channel(diffuse.z, ambient.z);
}

std::vector<std::string> ReadTextureNames(ByteReader& file) {
  std::vector<std::string> names(file.Count(file.I32(), 40));
  for (std::string& name : names) name = file.Text(40);
  return names;
}

std::vector<CTexture*> ReadNodeTextures(ByteReader& file, const std::vector<std::string>& names) {
  std::vector<CTexture*> textures;
  for (std::size_t left = file.Count(file.I32(), 4); left > 0; --left) {
    const std::uint32_t index = file.U32();
    if (index >= names.size()) {
      file.Fail();
      break;
    }
    textures.push_back(CTextureMgr::GetInstance().GetTexture(names[index]));
    textures.back()->AddRef();
  }
  return textures;
}

// They are left to the manager's purge: a damaged model lets go in the middle of a map, and on the loader thread.
void ReleaseTextures(std::vector<CTexture*>& textures) {
  for (CTexture* texture : textures) texture->Release();
  textures.clear();
}
