#pragma once

#include <string>
#include <vector>

#include "sample/formats/model_file.h"

namespace art {

// The part of a texture that lies on a face, as fractions.
struct Uv {
  float left = 0, top = 0, right = 1, bottom = 1;
};

// Builds models from simple bodies. Here y is the height above the ground, x runs east and z north; a front looks
// south. Corners are named as somebody sees them who stands before the face.
class ModelKit {
 public:
  explicit ModelKit(int shadeType = 1);  // 1 flat, 2 smooth

  // What follows belongs to a new part; a part moves with its parent. The place is where its own middle lies.
  ModelKit& Part(const std::string& name, const std::string& parent = "", const Vec3& place = {});
  // Turns the part about an axis through its middle, once in `frames`.
  ModelKit& Spin(const Vec3& axis, int frames);
  // Of the faces that follow. A repeated texture covers `size` units each time.
  ModelKit& Texture(const std::string& name, float size = 0);
  ModelKit& TwoSided(bool isTwoSided = true);
  // Smooth shading joins the faces of one group.
  ModelKit& Group(int group);

  ModelKit& Quad(const Vec3& topLeft, const Vec3& topRight, const Vec3& bottomLeft, const Vec3& bottomRight,
                 const Uv& uv = {});
  ModelKit& Triangle(const Vec3& top, const Vec3& left, const Vec3& right);
  // A quad covered with whole and cut pieces of the texture, beginning at the bottom left.
  ModelKit& Tiled(const Vec3& topLeft, const Vec3& topRight, const Vec3& bottomLeft, const Vec3& bottomRight);
  // All sides but the one below; each shows the texture.
  ModelKit& Box(const Vec3& low, const Vec3& high, bool hasBottom = false);
  // A beam from one place to another, square or lying flat.
  ModelKit& Beam(const Vec3& from, const Vec3& to, float width, float height = 0);
  // Rings of `sides` corners around the y axis: a radius for each height. The texture goes `repeats` times around.
  struct Ring {
    float height, radius;
  };
  ModelKit& Lathe(const Vec3& middle, const std::vector<Ring>& rings, int sides, int repeats = 1, float turn = 0);

  ModelKit& VolumeBox(const Vec3& low, const Vec3& high);

  const SampleModel& Model() const { return model_; }

 private:
  int AddCorner(const Vec3& place, float u, float v);
  void AddFace(int a, int b, int c);

  SampleModel model_;
  std::vector<Vec3> parts_;  // where the middle of each part lies
  int texture_ = 0, group_ = 0;
  float size_ = 0;
  bool isTwoSided_ = false;
};

}  // namespace art
