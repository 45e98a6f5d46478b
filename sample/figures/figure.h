#pragma once

#include <functional>
#include <string>

#include "platform/models/skeletal.h"
#include "sample/paint/canvas.h"

// Models with bones, put together by code. Lengths are units of the world (a cell is 5 wide), y points up, the face
// looks along z, angles are degrees.
namespace art {

// A surface by its two coordinates from 0 to 1. Where u closes a ring, its seam lies behind.
using Surface = std::function<Vec3(float u, float v)>;

Surface Ball(const Vec3& center, const Vec3& radii, const Vec3& turn = {});
// A vase on the potter's wheel: the radius at each height, from the top down.
Surface Lathe(const Vec3& center, const std::function<Vec2(float v)>& radiusAndHeight);

// The part of the picture that covers a surface, in fractions.
struct Patch {
  float left = 0, top = 0, right = 1, bottom = 1;
};

Quat Turned(float x, float y, float z);  // about x first, z last

class Figure {
 public:
  explicit Figure(const Canvas& picture, const std::string& pictureName);

  int AddBone(const std::string& name, int parent, const Vec3& place);  // in the figure's space

  // Both return the mesh's number. A skinned mesh bends with all bones, a rigid one moves with its own.
  int AddSkin(const std::string& name);
  int AddRigid(const std::string& name, int bone);

  // How much each bone pulls at a place: up to four that are not 0, together 1.
  using Pull = std::function<platform::SkeletalMesh::Weights(const Vec3& place)>;
  void AddSurface(int mesh, const Surface& surface, int columns, int rows, const Patch& patch, const Pull& pull = {});
  void AddSurface(int mesh, const Surface& surface, int columns, int rows, const Patch& patch, int bone);

  const platform::SkeletalModel& GetModel() const { return model_; }

  // An animation from a function that bends the bones for each moment from 0 to 1.
  using Bones = std::vector<platform::BonePlace>;
  std::shared_ptr<platform::SkeletalAnimation> Animate(
      const std::string& name, float seconds, const std::function<void(float moment, Bones& bones)>& bend) const;

 private:
  platform::SkeletalModel model_;
  std::vector<Vec3> places_;  // of the bones, in the figure's space
};

}  // namespace art
