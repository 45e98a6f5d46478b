#include "platform/models/skeletal.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <map>

namespace platform {
namespace {

using Track = SkeletalAnimation::Track;
using Value = std::array<float, 4>;

// A curve through two keys that leaves and enters them along their tangents.
Value BlendCubic(const float* from, const float* to, int width, float t, float span) {
  const float t2 = t * t, t3 = t2 * t;
  Value value{};
  for (int i = 0; i < width; ++i) {
    const float leave = from[2 * width + i] * span, enter = to[i] * span;
    value[i] = (2 * t3 - 3 * t2 + 1) * from[width + i] + (t3 - 2 * t2 + t) * leave + (3 * t2 - 2 * t3) * to[width + i] +
               (t3 - t2) * enter;
  }
  return value;
}

Quat ToQuat(const float* v) { return {v[3], v[0], v[1], v[2]}; }

Value Sample(const Track& track, float time) {
  const int width = track.target == SkeletalAnimation::Target::Rotation ? 4 : 3;
  const bool isCubic = track.blend == SkeletalAnimation::Blend::Cubic;
  const auto key = [&](std::size_t index) { return track.values.data() + index * width * (isCubic ? 3 : 1); };
  const std::size_t next = std::upper_bound(track.times.begin(), track.times.end(), time) - track.times.begin();
  const std::size_t last = next > 0 ? next - 1 : 0;
  Value value{};
  if (next == 0 || next == track.times.size() || track.blend == SkeletalAnimation::Blend::Step) {
    std::copy_n(key(last) + (isCubic ? width : 0), width, value.begin());
    return value;
  }
  const float span = track.times[next] - track.times[last], t = (time - track.times[last]) / span;
  if (isCubic) return BlendCubic(key(last), key(next), width, t, span);
  if (width == 4) {
    Quat turned;
    QuatSlerp(turned, t, ToQuat(key(last)), ToQuat(key(next)));
    return {turned.x, turned.y, turned.z, turned.w};
  }
  for (int i = 0; i < width; ++i) value[i] = key(last)[i] + (key(next)[i] - key(last)[i]) * t;
  return value;
}

}  // namespace

Matrix BonePlace::ToMatrix() const {
  const float length = std::sqrt(QuatDot(rotation, rotation));
  const float unit[4] = {rotation.x / length, rotation.y / length, rotation.z / length, rotation.w / length};
  Matrix matrix;
  if (length > 0) matrix.MakeFromQuaternion(unit);
  matrix.PreScale(scale.x, scale.y, scale.z);
  matrix.Translate(position);
  return matrix;
}

void DeformMesh(const SkeletalMesh& mesh, std::span<const int> bones, const WorldPose& pose,
                std::span<SkeletalVertex> out) {
  std::vector<Matrix> moves(bones.size());  // from where the mesh was made to where each bone carries it
  for (std::size_t i = 0; i < bones.size(); ++i) moves[i].Multiply(mesh.inverseBinds[i], pose[bones[i]]);
  for (std::size_t i = 0; i < mesh.vertices.size(); ++i) {
    const SkeletalVertex& vertex = mesh.vertices[i];
    const SkeletalMesh::Weights& weights = mesh.weights[i];
    Vec3 position, normal;
    for (int k = 0; k < 4; ++k) {
      if (weights.weight[k] == 0) continue;
      const Matrix& move = moves[weights.bone[k]];
      Vec3 moved, turned;
      moved.Transform(vertex.position, move);
      turned.Transform(vertex.normal, move);
      position = position + moved * weights.weight[k];
      normal = normal + (turned - Vec3{move.m[3][0], move.m[3][1], move.m[3][2]}) * weights.weight[k];
    }
    if (normal.Length() > 0) normal.Normalize();
    out[i] = {position, normal, vertex.u, vertex.v};
  }
}

float SkeletalControl::GetDurationLeft() const {
  if (loops_ == 0) return std::numeric_limits<float>::infinity();
  return std::max(0.0f, start_ + animation_->duration * static_cast<float>(loops_) - clock_);
}

void SkeletalControl::Move(std::span<BonePlace> places) const {
  const float duration = animation_->duration;
  const float time = IsRunning() && duration > 0 ? std::fmod(std::max(0.0f, clock_ - start_), duration) : duration;
  for (std::size_t i = 0; i < bones_.size(); ++i) {
    if (bones_[i] < 0) continue;
    const Track& track = animation_->tracks[i];
    BonePlace& place = places[bones_[i]];
    const Value value = Sample(track, time);
    if (track.target == SkeletalAnimation::Target::Rotation) {
      place.rotation = ToQuat(value.data());
    } else {
      Vec3& moved = track.target == SkeletalAnimation::Target::Position ? place.position : place.scale;
      moved = {value[0], value[1], value[2]};
    }
  }
}

void SkeletalInstance::SetClock(float seconds) {
  for (const auto& control : controls_) control->clock_ = seconds;
}

std::shared_ptr<SkeletalControl> SkeletalInstance::Play(std::shared_ptr<const SkeletalAnimation> animation,
                                                        float start) {
  std::map<std::string_view, int> places;
  for (std::size_t i = 0; i < model_->bones.size(); ++i) places.emplace(model_->bones[i].name, static_cast<int>(i));
  auto control = std::make_shared<SkeletalControl>();
  for (const Track& track : animation->tracks) {
    const auto found = places.find(track.bone);
    control->bones_.push_back(found == places.end() ? -1 : found->second);
  }
  control->animation_ = std::move(animation);
  control->start_ = control->clock_ = start;
  controls_.push_back(control);
  return control;
}

void SkeletalInstance::BuildWorldPose(WorldPose& pose) const {
  const std::vector<SkeletalBone>& bones = model_->bones;
  std::vector<BonePlace> places;
  places.reserve(bones.size());
  for (const SkeletalBone& bone : bones) places.push_back(bone.rest);
  const bool hasRunning =
      std::any_of(controls_.begin(), controls_.end(), [](const auto& control) { return control->IsRunning(); });
  for (const auto& control : controls_) {
    if (hasRunning ? control->IsRunning() : control->isActive_) control->Move(places);
  }
  pose.resize(bones.size());
  for (std::size_t i = 0; i < bones.size(); ++i) {
    const Matrix local = places[i].ToMatrix();
    if (bones[i].parent < 0) {
      pose[i] = local;
    } else {
      pose[i].Multiply(local, pose[bones[i].parent]);
    }
  }
}

void SkeletalInstance::FreeCompletedControls() {
  std::erase_if(controls_, [](const auto& control) { return control.use_count() == 1 && !control->IsRunning(); });
}

}  // namespace platform
