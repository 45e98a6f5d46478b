#include "sample/village/model_kit.h"

#include <algorithm>
#include <cmath>

namespace art {
namespace {

constexpr float kPi = 3.1415927f;

Vec3 Between(const Vec3& a, const Vec3& b, float t) { return a + (b - a) * t; }

}  // namespace

ModelKit::ModelKit(int shadeType) { model_.shadeType = shadeType; }

ModelKit& ModelKit::Part(const std::string& name, const std::string& parent, const Vec3& place) {
  SampleNode node;
  node.name = name;
  node.parent = parent;
  // The place is given in the model; the file wants it relative to the parent.
  Vec3 origin;
  for (std::size_t i = 0; i < model_.nodes.size(); ++i) {
    if (model_.nodes[i].name == parent) origin = parts_[i];
  }
  node.position = {place.x - origin.x, origin.y - place.y, place.z - origin.z};
  parts_.push_back(place);
  model_.nodes.push_back(node);
  return *this;
}

ModelKit& ModelKit::Spin(const Vec3& axis, int frames) {
  constexpr int kSteps = 8;
  for (int i = 0; i <= kSteps; ++i) {
    const float half = kPi * static_cast<float>(i) / kSteps;
    const float sine = std::sin(half);
    model_.nodes.back().rotKeys.push_back(
        {frames * i / kSteps, axis.x * sine, axis.y * sine, axis.z * sine, std::cos(half)});
  }
  model_.animLength = frames;
  return *this;
}

ModelKit& ModelKit::Texture(const std::string& name, float size) {
  const auto known = std::ranges::find(model_.textures, name);
  const int number = static_cast<int>(known - model_.textures.begin());
  if (known == model_.textures.end()) model_.textures.push_back(name);
  std::vector<int>& own = model_.nodes.back().textures;
  const auto used = std::ranges::find(own, number);
  texture_ = static_cast<int>(used - own.begin());
  if (used == own.end()) own.push_back(number);
  size_ = size;
  return *this;
}

ModelKit& ModelKit::TwoSided(bool isTwoSided) {
  isTwoSided_ = isTwoSided;
  return *this;
}

ModelKit& ModelKit::Group(int group) {
  group_ = group;
  return *this;
}

// Corners at one place are one vertex, so that smooth shading runs over them.
int ModelKit::AddCorner(const Vec3& place, float u, float v) {
  SampleNode& node = model_.nodes.back();
  const Vec3& origin = parts_.back();
  const Vec3 vertex{place.x - origin.x, origin.y - place.y, place.z - origin.z};
  const auto known = std::ranges::find_if(node.vertices, [&](const Vec3& other) {
    return std::abs(other.x - vertex.x) + std::abs(other.y - vertex.y) + std::abs(other.z - vertex.z) < 0.001f;
  });
  const int number = static_cast<int>(known - node.vertices.begin());
  if (known == node.vertices.end()) node.vertices.push_back(vertex);
  node.texVertices.push_back({0, u, v});
  return number;
}

// The last three texture corners belong to the face.
void ModelKit::AddFace(int a, int b, int c) {
  SampleNode& node = model_.nodes.back();
  const auto last = static_cast<std::uint16_t>(node.texVertices.size());
  ModelFace face;
  const int vertices[] = {a, b, c};
  for (int i = 0; i < 3; ++i) {
    face.vertex[i] = static_cast<std::uint16_t>(vertices[i]);
    face.texVertex[i] = static_cast<std::uint16_t>(last - 3 + i);
  }
  face.texture = static_cast<std::uint16_t>(texture_);
  face.twoSided = isTwoSided_;
  face.smoothGroup = group_;
  node.faces.push_back(face);
}

ModelKit& ModelKit::Quad(const Vec3& topLeft, const Vec3& topRight, const Vec3& bottomLeft, const Vec3& bottomRight,
                         const Uv& uv) {
  int a = AddCorner(topLeft, uv.left, uv.top), b = AddCorner(bottomLeft, uv.left, uv.bottom),
      c = AddCorner(topRight, uv.right, uv.top);
  AddFace(a, b, c);
  a = AddCorner(topRight, uv.right, uv.top);
  b = AddCorner(bottomLeft, uv.left, uv.bottom);
  c = AddCorner(bottomRight, uv.right, uv.bottom);
  AddFace(a, b, c);
  return *this;
}

ModelKit& ModelKit::Triangle(const Vec3& top, const Vec3& left, const Vec3& right) {
  const Vec3 across = right - left, up = top - left;
  const float at = across.Dot(up) / across.Dot(across);
  const int a = AddCorner(top, at, 0), b = AddCorner(left, 0, 1), c = AddCorner(right, 1, 1);
  AddFace(a, b, c);
  return *this;
}

ModelKit& ModelKit::Tiled(const Vec3& topLeft, const Vec3& topRight, const Vec3& bottomLeft, const Vec3& bottomRight) {
  const float columns = std::max((bottomRight - bottomLeft).Length(), (topRight - topLeft).Length()) / size_;
  const float rows = (topLeft - bottomLeft).Length() / size_;
  for (float row = 0; row < rows - 0.001f; ++row) {
    const float low = row / rows, high = std::min(row + 1, rows) / rows;
    const Vec3 left0 = Between(bottomLeft, topLeft, low), left1 = Between(bottomLeft, topLeft, high);
    const Vec3 right0 = Between(bottomRight, topRight, low), right1 = Between(bottomRight, topRight, high);
    for (float column = 0; column < columns - 0.001f; ++column) {
      const float from = column / columns, to = std::min(column + 1, columns) / columns;
      Quad(Between(left1, right1, from), Between(left1, right1, to), Between(left0, right0, from),
           Between(left0, right0, to), {0, 1 - (high - low) * rows, (to - from) * columns, 1});
    }
  }
  return *this;
}

ModelKit& ModelKit::Box(const Vec3& low, const Vec3& high, bool hasBottom) {
  const Vec3 corners[] = {{low.x, low.y, low.z},   {high.x, low.y, low.z},  {low.x, high.y, low.z},
                          {high.x, high.y, low.z}, {low.x, low.y, high.z},  {high.x, low.y, high.z},
                          {low.x, high.y, high.z}, {high.x, high.y, high.z}};
  // South, east, north, west, top, bottom.
  constexpr int kSides[][4] = {{2, 3, 0, 1}, {3, 7, 1, 5}, {7, 6, 5, 4}, {6, 2, 4, 0}, {6, 7, 2, 3}, {0, 1, 4, 5}};
  for (int side = 0; side < (hasBottom ? 6 : 5); ++side) {
    const auto& [a, b, c, d] = kSides[side];
    if (size_ > 0) {
      Tiled(corners[a], corners[b], corners[c], corners[d]);
    } else {
      Quad(corners[a], corners[b], corners[c], corners[d]);
    }
  }
  return *this;
}

ModelKit& ModelKit::Beam(const Vec3& from, const Vec3& to, float width, float height) {
  Vec3 along = to - from;
  along.Normalize();
  // Upright beams have their sides in the world's directions.
  const Vec3 reference = std::abs(along.y) > 0.99f ? Vec3{0, 0, -1} : Vec3{0, 1, 0};
  Vec3 side, up;
  side.Cross(along, reference);
  side.Normalize();
  up.Cross(side, along);
  side = side * (width / 2);
  up = up * ((height > 0 ? height : width) / 2);
  const auto corner = [&](bool isEnd, float sideways, float upwards) {
    return (isEnd ? to : from) + side * sideways + up * upwards;
  };
  constexpr float kAround[][2] = {{-1, 1}, {1, 1}, {1, -1}, {-1, -1}};
  for (int i = 0; i < 4; ++i) {
    const auto& [s0, u0] = kAround[i];
    const auto& [s1, u1] = kAround[(i + 1) % 4];
    Quad(corner(false, s1, u1), corner(true, s1, u1), corner(false, s0, u0), corner(true, s0, u0));
  }
  Quad(corner(true, -1, 1), corner(true, 1, 1), corner(true, -1, -1), corner(true, 1, -1), {0, 0, 0.2f, 0.2f});
  Quad(corner(false, 1, 1), corner(false, -1, 1), corner(false, 1, -1), corner(false, -1, -1), {0, 0, 0.2f, 0.2f});
  return *this;
}

ModelKit& ModelKit::Lathe(const Vec3& middle, const std::vector<Ring>& rings, int sides, int repeats, float turn) {
  const auto corner = [&](const Ring& ring, int number) {
    // Going round to the right, as seen from outside.
    const float angle = (static_cast<float>(number) / static_cast<float>(sides) * 360 + turn) * kPi / 180;
    return middle + Vec3{std::sin(angle) * ring.radius, ring.height, -std::cos(angle) * ring.radius};
  };
  // The way round has a side every `repeats` steps and a texture every `sides`: no face may reach over a texture's end.
  const auto place = [&](const Ring& ring, int step) {
    const int side = step / repeats;
    return Between(corner(ring, side), corner(ring, side + 1),
                   static_cast<float>(step % repeats) / static_cast<float>(repeats));
  };
  const float count = static_cast<float>(rings.size() - 1);
  for (std::size_t i = 1; i < rings.size(); ++i) {
    const Ring &low = rings[i - 1], &high = rings[i];
    for (int from = 0, to = 0; from < sides * repeats; from = to) {
      to = std::min((from / repeats + 1) * repeats, (from / sides + 1) * sides);
      const float left = static_cast<float>(from % sides) / static_cast<float>(sides);
      const Uv uv{left, 1 - static_cast<float>(i) / count,
                  left + static_cast<float>(to - from) / static_cast<float>(sides),
                  1 - static_cast<float>(i - 1) / count};
      Quad(place(high, from), place(high, to), place(low, from), place(low, to), uv);
    }
  }
  return *this;
}

ModelKit& ModelKit::VolumeBox(const Vec3& low, const Vec3& high) {
  const Vec3 middle = (low + high) * 0.5f, half = (high - low) * 0.5f;
  model_.boxes.push_back({half, {middle.x, -middle.y, middle.z}, {}, 0});
  return *this;
}

}  // namespace art
