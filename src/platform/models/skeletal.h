#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/byte_reader.h"
#include "base/math3d.h"

// Models with bones: what a model file holds, and the animations that play on it. Reads glTF binary files, whatever
// they are called.
namespace platform {

struct SkeletalVertex {
  Vec3 position, normal;
  float u = 0, v = 0;
};

struct SkeletalTexture {
  std::string name;
  int width = 0, height = 0;
  bool hasAlpha = false;
  std::vector<std::uint32_t> pixels;  // 0xAARRGGBB; empty when the picture could not be read
};

// Scaled, then turned, then moved.
struct BonePlace {
  Vec3 position;
  Quat rotation;
  Vec3 scale{1, 1, 1};
  Matrix ToMatrix() const;
};

struct SkeletalBone {
  std::string name;
  int parent = -1;  // stands earlier in the list
  BonePlace rest;   // against the parent
};

struct SkeletalMesh {
  // Up to four bones pull at a vertex.
  struct Weights {
    std::uint16_t bone[4] = {};  // index into `bones`
    float weight[4] = {};
  };
  std::string name;
  int texture = -1;
  std::vector<SkeletalVertex> vertices;
  std::vector<std::uint16_t> indices;  // three a triangle
  std::vector<int> bones;              // a rigid mesh has one and moves with it
  std::vector<Matrix> inverseBinds;    // one a bone; skinned meshes only
  std::vector<Weights> weights;        // one a vertex; skinned meshes only
  bool IsRigid() const { return weights.empty(); }
};

struct SkeletalAnimation {
  enum class Target { Position, Rotation, Scale };
  enum class Blend { Step, Linear, Cubic };
  struct Track {
    std::string bone;
    Target target{};
    Blend blend{};
    std::vector<float> times;   // seconds, rising
    std::vector<float> values;  // three or four a key; cubic tracks have a tangent before and after each
  };
  std::string name;
  float duration = 0;
  std::vector<Track> tracks;
};

struct SkeletalModel {
  std::vector<SkeletalTexture> textures;
  std::vector<SkeletalBone> bones;
  std::vector<SkeletalMesh> meshes;
  std::vector<std::shared_ptr<const SkeletalAnimation>> animations;
};

// Whether the file is of the open format at all; other formats can't be read here.
bool IsSkeletalModel(ByteSpan file);
// Null when the file is damaged; `error` tells why.
std::shared_ptr<SkeletalModel> ReadSkeletalModel(ByteSpan file, std::string& error);

// Where each bone stands in the model's space.
using WorldPose = std::vector<Matrix>;

// A mesh as the pose bends it. `bones` are the mesh's bones by their places in the pose, `out` holds at least as many
// vertices as the mesh.
void DeformMesh(const SkeletalMesh& mesh, std::span<const int> bones, const WorldPose& pose,
                std::span<SkeletalVertex> out);

// One animation that plays on an instance.
class SkeletalControl {
 public:
  void SetLoopCount(int loops) { loops_ = loops; }  // 0: without end
  void SetActive(bool isActive) { isActive_ = isActive; }
  float GetDurationLeft() const;  // seconds, by the instance's clock; infinite without end

 private:
  friend class SkeletalInstance;
  bool IsRunning() const { return isActive_ && GetDurationLeft() > 0; }
  void Move(std::span<BonePlace> places) const;

  std::shared_ptr<const SkeletalAnimation> animation_;
  std::vector<int> bones_;  // of the tracks; -1: the model has no such bone
  float start_ = 0, clock_ = 0;
  int loops_ = 1;
  bool isActive_ = true;
};

// A model that moves by itself, while others share its meshes.
class SkeletalInstance {
 public:
  explicit SkeletalInstance(std::shared_ptr<const SkeletalModel> model) : model_(std::move(model)) {}
  const SkeletalModel& GetModel() const { return *model_; }

  void SetClock(float seconds);
  std::shared_ptr<SkeletalControl> Play(std::shared_ptr<const SkeletalAnimation> animation, float start);
  // The later an animation was started, the more it counts; one that has ended holds its last pose until another runs.
  void BuildWorldPose(WorldPose& pose) const;
  void FreeCompletedControls();  // switched off or ended, and held by nobody else

 private:
  std::shared_ptr<const SkeletalModel> model_;
  std::vector<std::shared_ptr<SkeletalControl>> controls_;
};

}  // namespace platform
