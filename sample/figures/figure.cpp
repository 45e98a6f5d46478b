#include "sample/figures/figure.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using platform::SkeletalAnimation;
using platform::SkeletalMesh;

namespace art {
namespace {

constexpr float kPi = std::numbers::pi_v<float>;

Vec3 Rotate(const Vec3& v, const Quat& turn) {
  const Matrix matrix = platform::BonePlace{{}, turn, {1, 1, 1}}.ToMatrix();
  Vec3 turned;
  turned.Transform(v, matrix);
  return turned;
}

// Looked at from both sides of the place, and never beyond the surface's ends, where rings shrink to a point.
Vec3 NormalAt(const Surface& surface, float u, float v) {
  constexpr float kStep = 0.002f;
  v = std::clamp(v, 2 * kStep, 1 - 2 * kStep);
  Vec3 normal;
  normal.Cross(surface(u, v + kStep) - surface(u, v - kStep), surface(u + kStep, v) - surface(u - kStep, v));
  normal.Normalize();
  return normal;
}

}  // namespace

Surface Ball(const Vec3& center, const Vec3& radii, const Vec3& turn) {
  const Quat rotation = Turned(turn.x, turn.y, turn.z);
  return [=](float u, float v) {
    const float around = (u - 0.5f) * 2 * kPi, down = v * kPi;
    const Vec3 place{std::sin(around) * std::sin(down) * radii.x, std::cos(down) * radii.y,
                     std::cos(around) * std::sin(down) * radii.z};
    return center + Rotate(place, rotation);
  };
}

Surface Lathe(const Vec3& center, const std::function<Vec2(float v)>& radiusAndHeight) {
  return [=](float u, float v) {
    const auto [radius, height] = radiusAndHeight(v);
    const float around = (u - 0.5f) * 2 * kPi;
    return center + Vec3{std::sin(around) * radius, height, std::cos(around) * radius};
  };
}

Quat Turned(float x, float y, float z) {
  Quat aboutX, aboutY, aboutZ, first, whole;
  QuatFromAxisAngle(aboutX, {1, 0, 0}, x * kPi / 180);
  QuatFromAxisAngle(aboutY, {0, 1, 0}, y * kPi / 180);
  QuatFromAxisAngle(aboutZ, {0, 0, 1}, z * kPi / 180);
  QuatMultiply(first, aboutY, aboutX);
  QuatMultiply(whole, aboutZ, first);
  return whole;
}

Figure::Figure(const Canvas& picture, const std::string& pictureName) {
  model_.textures.push_back({pictureName, picture.Width(), picture.Height(), false, picture.Pixels()});
}

int Figure::AddBone(const std::string& name, int parent, const Vec3& place) {
  model_.bones.push_back({name, parent, {parent < 0 ? place : place - places_[parent], {}, {1, 1, 1}}});
  places_.push_back(place);
  return static_cast<int>(places_.size()) - 1;
}

int Figure::AddSkin(const std::string& name) {
  SkeletalMesh& mesh = model_.meshes.emplace_back();
  mesh.name = name;
  mesh.texture = 0;
  for (std::size_t i = 0; i < places_.size(); ++i) {
    mesh.bones.push_back(static_cast<int>(i));
    mesh.inverseBinds.emplace_back().MakeTranslation(-places_[i].x, -places_[i].y, -places_[i].z);
  }
  return static_cast<int>(model_.meshes.size()) - 1;
}

int Figure::AddRigid(const std::string& name, int bone) {
  SkeletalMesh& mesh = model_.meshes.emplace_back();
  mesh.name = name;
  mesh.texture = 0;
  mesh.bones = {bone};
  return static_cast<int>(model_.meshes.size()) - 1;
}

void Figure::AddSurface(int mesh, const Surface& surface, int columns, int rows, const Patch& patch, const Pull& pull) {
  SkeletalMesh& out = model_.meshes[mesh];
  const bool isSkinned = !out.inverseBinds.empty();
  const Vec3 origin = isSkinned ? Vec3{} : places_[out.bones[0]];
  const auto first = static_cast<std::uint16_t>(out.vertices.size());
  for (int row = 0; row <= rows; ++row) {
    for (int column = 0; column <= columns; ++column) {
      const float u = static_cast<float>(column) / static_cast<float>(columns);
      const float v = static_cast<float>(row) / static_cast<float>(rows);
      const Vec3 place = surface(u, v);
      out.vertices.push_back({place - origin, NormalAt(surface, u, v), patch.left + (patch.right - patch.left) * u,
                              patch.top + (patch.bottom - patch.top) * v});
      if (isSkinned) out.weights.push_back(pull(place));
      if (row == rows || column == columns) continue;
      const auto corner = static_cast<std::uint16_t>(first + row * (columns + 1) + column);
      const auto below = static_cast<std::uint16_t>(corner + columns + 1);
      for (const int index : {corner + 0, below + 0, corner + 1, corner + 1, below + 0, below + 1}) {
        out.indices.push_back(static_cast<std::uint16_t>(index));
      }
    }
  }
}

void Figure::AddSurface(int mesh, const Surface& surface, int columns, int rows, const Patch& patch, int bone) {
  AddSurface(mesh, surface, columns, rows, patch, [bone](const Vec3&) {
    return SkeletalMesh::Weights{{static_cast<std::uint16_t>(bone)}, {1}};
  });
}

std::shared_ptr<SkeletalAnimation> Figure::Animate(const std::string& name, float seconds,
                                                   const std::function<void(float moment, Bones& bones)>& bend) const {
  constexpr float kKeysASecond = 12;
  const int keys = static_cast<int>(std::lround(seconds * kKeysASecond));
  auto animation = std::make_shared<SkeletalAnimation>();
  animation->name = name;
  animation->duration = seconds;
  for (const platform::SkeletalBone& bone : model_.bones) {
    for (const auto target :
         {SkeletalAnimation::Target::Position, SkeletalAnimation::Target::Rotation, SkeletalAnimation::Target::Scale}) {
      animation->tracks.push_back({bone.name, target, SkeletalAnimation::Blend::Linear, {}, {}});
    }
  }
  for (int key = 0; key <= keys; ++key) {
    const float moment = static_cast<float>(key) / static_cast<float>(keys);
    Bones bones;
    for (const platform::SkeletalBone& bone : model_.bones) bones.push_back(bone.rest);
    bend(moment, bones);
    for (std::size_t i = 0; i < bones.size(); ++i) {
      const auto& [position, rotation, scale] = bones[i];
      const std::vector<float> values[] = {{position.x, position.y, position.z},
                                           {rotation.x, rotation.y, rotation.z, rotation.w},
                                           {scale.x, scale.y, scale.z}};
      for (int k = 0; k < 3; ++k) {
        SkeletalAnimation::Track& track = animation->tracks[i * 3 + k];
        track.times.push_back(moment * seconds);
        track.values.insert(track.values.end(), values[k].begin(), values[k].end());
      }
    }
  }
  std::erase_if(animation->tracks, [](const SkeletalAnimation::Track& track) {  // what stays as it is
    const std::size_t width = track.values.size() / track.times.size();
    return std::equal(track.values.begin() + width, track.values.end(), track.values.begin());
  });
  return animation;
}

}  // namespace art
