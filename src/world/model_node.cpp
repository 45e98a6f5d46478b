#include "world/model_node.h"

#include <algorithm>
#include <mutex>

#include "render/renderer.h"
#include "render/texture.h"
#include "res/models/model_parts.h"
#include "res/resource.h"
#include "world/env_effect.h"
#include "world/ground.h"
#include "world/model_instance.h"
#include "world/world.h"

namespace {

// The part of a normal's turn that a matrix with a scale leaves.
Vec3 TurnNormal(const Vec3& normal, const Matrix& matrix) {
  Matrix turn = matrix;
  turn.m[3][0] = turn.m[3][1] = turn.m[3][2] = 0;
  Vec3 turned;
  turned.Transform(normal, turn);
  if (turned.Length() > 0) turned.Normalize();
  return turned;
}

bool IsOffScreen(const TLVertex& c0, const TLVertex& c1, const TLVertex& c2, const CRenderer& renderer) {
  if (std::min({c0.rhw, c1.rhw, c2.rhw}) <= 0) return std::max({c0.rhw, c1.rhw, c2.rhw}) <= 0;
  const auto [left, right] = std::minmax({c0.x, c1.x, c2.x});
  const auto [top, bottom] = std::minmax({c0.y, c1.y, c2.y});
  if (left >= renderer.m_width || right < 0 || top >= renderer.m_height || bottom < 0) return true;
  return g_is3dAccelerator && !(left > renderer.m_clipLeft && top > renderer.m_clipTop &&
                                right < renderer.m_clipRight && bottom < renderer.m_clipBottom);
}

std::uint32_t Tint(int red, int green, int blue, const float* factors) {
  return (static_cast<int>(red * factors[0]) & 0xFF) << 16 | (static_cast<int>(green * factors[1]) & 0xFF) << 8 |
         (static_cast<int>(blue * factors[2]) & 0xFF);
}

}  // namespace

void Widen(Box& box, const Vec3& point) {
  box.min = {std::min(box.min.x, point.x), std::min(box.min.y, point.y), std::min(box.min.z, point.z)};
  box.max = {std::max(box.max.x, point.x), std::max(box.max.y, point.y), std::max(box.max.z, point.z)};
}

Vec3 GetBoxCorner(const Box& box, int corner) {
  return {corner & 1 ? box.max.x : box.min.x, corner & 2 ? box.max.y : box.min.y, corner & 4 ? box.max.z : box.min.z};
}

void C3dNode::Build(const C3dModelNode& node) {
  m_opacity = node.alpha / 255.0f;
  m_name = node.name;
  m_textures = node.textures;
  m_mesh = node.mesh.get();
  m_faces.resize(m_mesh->m_faces.size());
  m_groundLight.resize(9 * m_faces.size());
  m_posTrack = node.posTrack;
  if (m_posTrack.m_keys.empty()) m_posTrack.AddKey(0, node.position.x, node.position.y, node.position.z);
  m_rotTrack = node.rotTrack;
  const Vec3& axis = node.rotationAxis;
  if (m_rotTrack.m_keys.empty()) m_rotTrack.AddAxisAngleKey(0, axis.x, axis.y, axis.z, node.rotationAngle);
  m_scaleTrack.AddKey(0, node.scale.x, node.scale.y, node.scale.z, 1, 0, 0, 0);
  for (const C3dModelNode* part : node.children) {
    C3dNode& child = *m_children.emplace_back(std::make_unique<C3dNode>());
    child.m_parent = this;
    child.m_instance = m_instance;
    child.Build(*part);
  }
}

void C3dNode::UpdatePose(int frame) {
  Matrix position, rotation, scale, turned;
  m_posTrack.GetMatrix(frame, position);
  m_rotTrack.GetMatrix(frame, rotation);
  m_scaleTrack.GetMatrix(frame, scale);
  turned.Multiply(scale, rotation);
  m_localMatrix.Multiply(turned, position);
  for (auto& child : m_children) child->UpdatePose(frame);
}

void C3dNode::GetModelBounds(Box& box, const Matrix& parent) const {
  Matrix local;
  local.Multiply(m_localMatrix, parent);
  Vec3 point;
  for (const Vec3& vertex : m_mesh->m_vertices) {
    point.Transform(vertex, local);
    Widen(box, point);
  }
  for (const auto& child : m_children) child->GetModelBounds(box, local);
}

void C3dNode::UpdateWorldBounds(const Matrix& parent, const Matrix& instance) {
  Matrix local;
  local.Multiply(m_localMatrix, parent);
  Box own = kEmptyBox, placed = kEmptyBox;
  Vec3 point;
  for (const Vec3& vertex : m_mesh->m_vertices) {
    point.Transform(vertex, local);
    Widen(own, point);
  }
  for (int corner = 0; corner < 8; ++corner) {
    point.Transform(GetBoxCorner(own, corner), instance);
    Widen(placed, point);
  }
  m_boundMin = placed.min;
  m_boundMax = placed.max;
  for (auto& child : m_children) child->UpdateWorldBounds(local, instance);
}

C3dNode* C3dNode::FindNode(std::string_view name) {
  if (m_name == name) return this;
  for (auto& child : m_children) {
    if (C3dNode* found = child->FindNode(name)) return found;
  }
  return nullptr;
}

// The part of each texture that its image fills. The main thread makes all textures anew when the player changes their
// detail, also while the loader lights a model.
std::vector<Vec2> C3dNode::GetImageParts() const {
  const std::lock_guard lock(CResourceCache::GetInstance().GetLock());
  std::vector<Vec2> parts;
  parts.reserve(m_textures.size());
  for (const CTexture* texture : m_textures) {
    parts.push_back({static_cast<float>(texture->m_imageWidth) / static_cast<float>(texture->m_width),
                     static_cast<float>(texture->m_imageHeight) / static_cast<float>(texture->m_height)});
  }
  return parts;
}

CTexture* C3dNode::GetTexture(int index) const {
  return m_textures.empty() ? nullptr : m_textures[index % m_textures.size()];
}

void C3dNode::SetLight(const Matrix& parent, const Vec3& lightDir, const Vec3& diffuse, const Vec3& ambient,
                       int shadeType) {
  Matrix world;
  world.Multiply(m_localMatrix, parent);
  const int alpha = static_cast<int>(255 * m_opacity);
  const CWorld* map = CWorld::GetInstance();
  const C3dGround15* ground = map ? map->m_ground.get() : nullptr;
  const std::vector<Vec2> imageParts = GetImageParts();

  for (std::size_t i = 0; i < m_faces.size(); ++i) {
    const ModelFace& face = m_mesh->m_faces[i];
    const Vec2 used = imageParts.empty() ? Vec2{1, 1} : imageParts[face.texture % imageParts.size()];
    for (int k = 0; k < 3; ++k) {
      const TexVertex& texVertex = m_mesh->m_texVertices[face.texVertex[k]];
      std::uint32_t& color = m_faces[i].color[k];
      color = static_cast<std::uint32_t>(alpha) << 24 | 0xFFFFFF;
      if (shadeType == 1 || shadeType == 2) {
        const Vec3& normal = shadeType == 1 ? m_mesh->m_faceNormals[i] : m_mesh->m_cornerNormals[3 * i + k];
        color = LightCorner(TurnNormal(normal, world), texVertex, lightDir, diffuse, ambient, alpha);
      }
      m_faces[i].uv[k] = {used.x * texVertex.u, used.y * texVertex.v};

      int red = 255, green = 255, blue = 255;
      Vec3 point;
      point.Transform(m_mesh->m_vertices[face.vertex[k]], world);
      if (ground) ground->GetLightColor(point.x, point.y, point.z, red, green, blue);
      int* light = &m_groundLight[9 * i + 3 * k];
      light[0] = std::min<int>(255, (color >> 16 & 0xFF) + red);
      light[1] = std::min<int>(255, (color >> 8 & 0xFF) + green);
      light[2] = std::min<int>(255, (color & 0xFF) + blue);
    }
  }
  for (auto& child : m_children) child->SetLight(world, lightDir, diffuse, ambient, shadeType);
}

void C3dNode::Render(const Matrix& parent, bool isMirrored, bool isClipped) {
  Matrix world;
  world.Multiply(m_localMatrix, parent);
  if (!m_faces.empty()) RenderFaces(world, isMirrored, isClipped);
  m_seeThrough = 0;
  for (auto& child : m_children) child->Render(world, isMirrored, isClipped);
}

void C3dNode::RenderFaces(const Matrix& world, bool isMirrored, bool isClipped) {
  static std::vector<TLVertex> screen;  // shared: one node is drawn at a time
  CRenderer& renderer = *CRenderer::GetInstance();
  screen.resize(std::max(screen.size(), m_mesh->m_vertices.size()));
  for (std::size_t i = 0; i < m_mesh->m_vertices.size(); ++i) {
    renderer.ProjectVertex(m_mesh->m_vertices[i], world, screen[i]);
  }

  TLVertex* next = renderer.AllocVertices(static_cast<int>(3 * m_faces.size()));
  for (std::size_t i = 0; i < m_faces.size();) {
    // Neighbours with the same texture become one primitive.
    TLVertex* const first = next;
    const int textureIndex = m_mesh->m_faces[i].texture;
    for (; i < m_faces.size() && m_mesh->m_faces[i].texture == textureIndex; ++i) {
      const ModelFace& face = m_mesh->m_faces[i];
      const TLVertex &c0 = screen[face.vertex[0]], &c1 = screen[face.vertex[1]], &c2 = screen[face.vertex[2]];
      if (isClipped && IsOffScreen(c0, c1, c2, renderer)) continue;
      if (!face.twoSided && IsFrontFace(c0, c1, c2) == isMirrored) continue;
      for (int k = 0; k < 3; ++k, ++next) {
        *next = screen[face.vertex[k]];
        next->u = m_faces[i].uv[k].x;
        next->v = m_faces[i].uv[k].y;
        next->color = GetCornerColor(i, k);
      }
    }
    if (next == first) continue;
    RPFace* primitive = renderer.BorrowTriRP();
    primitive->verts = first;
    primitive->numVerts = static_cast<int>(next - first);
    primitive->texture = GetTexture(textureIndex);
    const bool isBlended =
        m_instance->m_alpha < 255 || (primitive->texture && primitive->texture->m_format == kArgb4444);
    renderer.AddRP(primitive, isBlended ? kRenderBlend : 0);
  }
}

std::uint32_t C3dNode::GetCornerColor(std::size_t face, int corner) const {
  const CEnvEffectMgr& environment = CEnvEffectMgr::GetInstance();
  const std::uint32_t baked = m_faces[face].color[corner];
  const std::uint32_t alpha = m_instance->m_alpha << 24;
  const int red = baked >> 16 & 0xFF, green = baked >> 8 & 0xFF, blue = baked & 0xFF;
  if (g_isPlayerBlind) return alpha | Tint(red, green, blue, environment.m_ambientColor);
  if (m_seeThrough) return 0x80000000 | (baked & 0xFFFFFF);
  if (!environment.m_useGroundLight) return alpha | Tint(red, green, blue, environment.m_modelColor);
  const int* light = &m_groundLight[9 * face + 3 * corner];
  return alpha | Tint(light[0], light[1], light[2], environment.m_modelColor);
}
