#include <algorithm>

#include "render/texture_mgr.h"
#include "world/ground.h"

// Of the two triangles of the top, and of the walls. They point into the ground, as the light falls.
struct C3dGround15::CellNormals {
  Vec3 low, high, front, right;
  Vec3 Both() const { return low + high; }
};

C3dGround15::~C3dGround15() = default;

void C3dGround15::Create(int width, int height) {
  Clear();
  m_width = width;
  m_height = height;
  m_cells.assign(static_cast<std::size_t>(width) * height, {});
  m_attrLight.assign(m_cells.size() * 4, {});
  m_waterFrame = m_wavePhase = 0;
}

void C3dGround15::Clear() {
  m_width = m_height = 0;
  m_faces.clear();
  m_textures.clear();
  m_attrLight.clear();
  m_cells.clear();
}

void C3dGround15::Build(const CGndRes& ground, const Vec3& lightDir, const Vec3& diffuse, const Vec3& ambient) {
  m_loaded = ground.m_loaded;
  Create(ground.m_width, ground.m_height);
  m_zoom = ground.m_zoom;
  m_lightmaps.Create(ground);
  std::vector<CellNormals> normals(m_cells.size());
  PlaceFaces(ground, normals);
  LightFaces(normals, lightDir, diffuse, ambient);
}

static void PlaceFace(GroundFace& face, const GndSurface& surface, CTexture* texture, CLightmapMgr& lightmaps,
                      const Vec3 (&positions)[4]) {
  face.color = surface.color;
  face.texture = texture;
  const float scaleU = static_cast<float>(texture->m_imageWidth) / static_cast<float>(texture->m_width);
  const float scaleV = static_cast<float>(texture->m_imageHeight) / static_cast<float>(texture->m_height);
  if (surface.lightmap < lightmaps.m_slots.size()) face.lightmap = &lightmaps.m_slots[surface.lightmap];
  if (face.lightmap) face.lightmapTexture = face.lightmap->page;
  for (int i = 0; i < 4; ++i) {
    GroundVertex& corner = face.corner[i];
    corner = {positions[i].x, positions[i].y, positions[i].z, 0, surface.u[i] * scaleU, surface.v[i] * scaleV};
    if (face.lightmap) {
      corner.lu = face.lightmap->uv[i][0];
      corner.lv = face.lightmap->uv[i][1];
    }
  }
}

static Vec3 GetNormal(const Vec3& a, const Vec3& b) {
  Vec3 normal;
  normal.Cross(a, b);
  normal.Normalize();
  return normal;
}

void C3dGround15::PlaceFaces(const CGndRes& ground, std::vector<CellNormals>& normals) {
  for (const std::string& name : ground.m_textures)
    m_textures.emplace_back(CTextureMgr::GetInstance().GetTexture(name));
  m_faces.assign(ground.m_surfaces.size(), {});
  const auto place = [&](int surfaceIndex, const Vec3(&positions)[4]) -> GroundFace* {
    if (surfaceIndex < 0 || static_cast<std::size_t>(surfaceIndex) >= m_faces.size()) return nullptr;
    const GndSurface& surface = ground.m_surfaces[surfaceIndex];
    const bool hasTexture = surface.texture >= 0 && static_cast<std::size_t>(surface.texture) < m_textures.size();
    CTexture* texture = GetDummyTexture();
    if (hasTexture) texture = m_textures[surface.texture];
    PlaceFace(m_faces[surfaceIndex], surface, texture, m_lightmaps, positions);
    return &m_faces[surfaceIndex];
  };

  for (int row = 0; row < m_height; ++row) {
    for (int col = 0; col < m_width; ++col) {
      const std::size_t index = col + static_cast<std::size_t>(row) * m_width;
      const GndCell& source = ground.m_cells[index];
      GroundCell& cell = m_cells[index];
      CellNormals& normal = normals[index];
      const float* h = source.height;
      std::copy_n(h, 4, cell.height);
      const int x = col - m_width / 2, z = row - m_height / 2;
      const float x0 = static_cast<float>(x) * m_zoom, x1 = static_cast<float>(x + 1) * m_zoom;
      const float z0 = static_cast<float>(z) * m_zoom, z1 = static_cast<float>(z + 1) * m_zoom;
      const Vec3 corners[4] = {{x0, 0, z0}, {x1, 0, z0}, {x0, 0, z1}, {x1, 0, z1}};
      std::copy_n(corners, 4, cell.corner);

      cell.top = place(source.top, {{x0, h[0], z0}, {x1, h[1], z0}, {x0, h[2], z1}, {x1, h[3], z1}});
      if (cell.top) {
        if (const LightmapSlot* light = cell.top->lightmap) {
          cell.r = static_cast<std::uint8_t>(std::min(255, 2 * light->r));
          cell.g = static_cast<std::uint8_t>(std::min(255, 2 * light->g));
          cell.b = static_cast<std::uint8_t>(std::min(255, 2 * light->b));
        }
        const Vec3 p0{0, h[0], 0}, p1{m_zoom, h[1], 0}, p2{0, h[2], m_zoom}, p3{m_zoom, h[3], m_zoom};
        normal.low = GetNormal(p2 - p1, p2 - p0);
        normal.high = GetNormal(p3 - p1, p3 - p2);
      }
      if (row < m_height - 1) {
        const float* next = ground.m_cells[index + m_width].height;
        cell.front = place(source.front, {{x0, h[2], z1}, {x1, h[3], z1}, {x0, next[0], z1}, {x1, next[1], z1}});
        normal.front = {0, 0, next[0] <= h[2] ? 1.0f : -1.0f};
      }
      if (col < m_width - 1) {
        const float* next = ground.m_cells[index + 1].height;
        cell.right = place(source.right, {{x1, h[3], z1}, {x1, h[1], z0}, {x1, next[2], z1}, {x1, next[0], z0}});
        normal.right = {next[0] <= h[1] ? 1.0f : -1.0f, 0, 0};
      }
    }
  }
}

void C3dGround15::LightFaces(const std::vector<CellNormals>& normals, const Vec3& lightDir, const Vec3& diffuse,
                             const Vec3& ambient) {
  const auto light = [&](GroundVertex& vertex, const Vec3& normal, std::uint32_t color) {
    const float slope = std::max(normal.Dot(lightDir), 0.0f);
    const auto scale = [&](int shift, float diffusePart, float ambientPart) {
      const float channel = static_cast<float>(color >> shift & 0xFF);
      return static_cast<std::uint32_t>(channel * std::min(diffusePart * slope + ambientPart, 1.0f)) << shift;
    };
    vertex.color =
        0xFF000000 | scale(16, diffuse.x, ambient.x) | scale(8, diffuse.y, ambient.y) | scale(0, diffuse.z, ambient.z);
  };
  // A corner takes its colour from the cell that begins there.
  const auto colorAt = [this](int col, int row) {
    const GroundFace* top = IsInside(col, row) ? GetCell(col, row).top : nullptr;
    return top ? top->color : 0;
  };

  for (int row = 0; row < m_height; ++row) {
    for (int col = 0; col < m_width; ++col) {
      GroundCell& cell = GetCell(col, row);
      const CellNormals& own = normals[col + static_cast<std::size_t>(row) * m_width];
      const std::uint32_t colors[4] = {colorAt(col, row), colorAt(col + 1, row), colorAt(col, row + 1),
                                       colorAt(col + 1, row + 1)};
      if (cell.top) {
        // Neighbours round a corner off when they meet it at the same height; `corner` is the neighbour's.
        const auto joins = [&](int dx, int dz, int corner, float height) -> const CellNormals* {
          if (!IsInside(col + dx, row + dz) || GetCell(col + dx, row + dz).height[corner] != height) return nullptr;
          return &normals[col + dx + static_cast<std::size_t>(row + dz) * m_width];
        };
        const float* h = cell.height;
        Vec3 corner[4] = {own.low, own.Both(), own.Both(), own.high};
        if (const auto* up = joins(0, -1, 2, h[0])) corner[0].Add(up->Both());
        if (const auto* left = joins(-1, 0, 1, h[0])) corner[0].Add(left->Both());
        if (const auto* upLeft = joins(-1, -1, 3, h[0])) corner[0].Add(upLeft->high);
        if (const auto* right = joins(1, 0, 0, h[1])) corner[1].Add(right->low);
        if (const auto* up = joins(0, -1, 3, h[1])) corner[1].Add(up->high);
        if (const auto* upRight = joins(1, -1, 2, h[1])) corner[1].Add(upRight->Both());
        if (const auto* left = joins(-1, 0, 3, h[2])) corner[2].Add(left->high);
        if (const auto* down = joins(0, 1, 0, h[2])) corner[2].Add(down->low);
        if (const auto* downLeft = joins(-1, 1, 1, h[2])) corner[2].Add(downLeft->Both());
        if (const auto* right = joins(1, 0, 2, h[3])) corner[3].Add(right->Both());
        if (const auto* down = joins(0, 1, 1, h[3])) corner[3].Add(down->Both());
        if (const auto* downRight = joins(1, 1, 0, h[3])) corner[3].Add(downRight->low);
        for (int i = 0; i < 4; ++i) {
          corner[i].Normalize();
          light(cell.top->corner[i], corner[i], colors[i]);
        }
      }
      if (cell.front) {
        for (int i = 0; i < 4; ++i) light(cell.front->corner[i], own.front, colors[i % 2 ? 3 : 2]);
      }
      if (cell.right) {
        for (int i = 0; i < 4; ++i) light(cell.right->corner[i], own.right, colors[i % 2 ? 1 : 3]);
      }
    }
  }
}
