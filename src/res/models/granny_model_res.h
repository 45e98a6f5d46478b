#pragma once

#include <array>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/models/skeletal.h"
#include "res/resource.h"

class CDataFile;
class CTexture;

using GrannyVertex = platform::SkeletalVertex;
using GrannyInstance = platform::SkeletalInstance;
using GrannyControl = std::shared_ptr<platform::SkeletalControl>;

struct GrannyMeshRecord {
  const platform::SkeletalMesh* mesh = nullptr;
  std::vector<int> bones;       // the mesh's bones, by their places in the pose that bends it
  CTexture* texture = nullptr;  // null: none was found
};

// A mesh ready to draw. No vertices: nothing to draw.
struct GrannyMeshData {
  std::span<const GrannyVertex> vertices;
  std::span<const std::uint16_t> indices;  // three a triangle
  CTexture* texture = nullptr;
  Matrix matrix;  // from the vertices to the model's space
};

struct GrannyHairPivot {
  int mesh = -1;
  Matrix matrix;
};

struct GrannyScreenRect {
  float x0 = 0, y0 = 0, x1 = 0, y1 = 0, oow = 0;
};

// A model with bones, shared by all actors of its kind: the pose and the deformed vertices are those of the actor that
// asked last.
class C3dGrannyModelRes : public CRes {
 public:
  C3dGrannyModelRes();
  ~C3dGrannyModelRes() override;
  std::unique_ptr<CRes> Clone() const override { return std::make_unique<C3dGrannyModelRes>(); }
  bool Load(const std::string& path) override;
  void Reset() override { Free(); }
  void Free();

  std::unique_ptr<GrannyInstance> Instantiate() const;  // null without a model
  const platform::WorldPose* UpdatePose(float seconds, GrannyInstance& instance);
  // Skinned meshes are written into m_deformBuffer, which must have room for them. No pose: the one updated last.
  GrannyMeshData GetMeshData(int mesh, const platform::WorldPose* pose = nullptr);
  std::span<const GrannyVertex> GetRigidMeshVertices(int mesh) const;  // empty for a skinned mesh
  int GetVertexCount(int mesh) const;
  int GetTriangleCount(int mesh) const;
  int GetMeshCount() const { return static_cast<int>(m_meshes.size()); }
  std::span<const platform::SkeletalBone> GetSkeleton() const;

  // An animation of this kind of model: 0 stand, 1 move, 2 attack, 3 dead, 4 damage; `loops` 0: without end.
  // A control that exists is only switched on again.
  GrannyControl PlayAnimation(int index, GrannyInstance& instance, const GrannyControl& existing, int loops) const;
  static void FreeControl(GrannyControl& control);

  void RebindMeshes(const C3dGrannyModelRes& other);  // to be bent by the other model's poses
  bool FindHairPivot();
  bool GetScreenRect(GrannyScreenRect& out, const Matrix& a, const Matrix& b, const Vec3& eye) const;
  void SetScaledValue(float value) { m_scaledValue = value + value / 5; }

  int m_modelType = 0;
  std::span<GrannyVertex> m_deformBuffer;  // belongs to who draws
  GrannyHairPivot* m_hairPivot = nullptr;  // the same
  Vec3 m_center;
  float m_pickWidth = 0, m_pickHeight = 0;  // of what the mouse can hit; 10 once loaded
  float m_scaledValue = 0;

 private:
  void LoadTextures(platform::SkeletalModel& model);
  const platform::SkeletalMesh* GetMesh(int mesh) const;  // null when there is no such mesh

  std::shared_ptr<const platform::SkeletalModel> m_model;
  std::vector<std::unique_ptr<CTexture>> m_textures;
  std::vector<GrannyMeshRecord> m_meshes;
  platform::WorldPose m_pose;
};

// The model in an opened file. Null when nobody can read it; the log says why.
std::shared_ptr<platform::SkeletalModel> ReadGrannyFile(const CDataFile& file);

// The animations of all kinds of models, each read from a file of its own when it is first asked for.
class CGrannyAnimStore {
 public:
  using Animation = std::shared_ptr<const platform::SkeletalAnimation>;
  static constexpr int kTypes = 100, kIndexes = 20;

  static CGrannyAnimStore& GetInstance();
  Animation GetAnimation(int modelType, int index);  // null when there is none
  bool Load(std::string_view path, int modelType, int index);
  void Clear();

  // The file name of a job's model. The room that knows jobs sets it at start-up.
  static inline std::function<std::string(int job)> s_getJobName;

 private:
  std::array<std::array<Animation, kIndexes>, kTypes> m_animations;
};
