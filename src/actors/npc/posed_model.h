#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "render/primitives.h"
#include "res/models/granny_model_res.h"

// A model with bones as one figure plays and shows it. Without its file it does nothing.
class PosedModel {
 public:
  static constexpr int kMostMeshes = 30;
  enum Animation { kStand = 0, kMove = 1, kAttack = 2, kDie = 3, kSit = 6 };
  static int GetAnimationOf(int action);  // for a sprite's action

  // Faces that turn away from the light lose `contrast` of their 255.
  struct Shading {
    Vec3 light;
    int contrast = 0, alpha = 255;
  };

  void Load(std::string_view name);
  C3dGrannyModelRes* GetRes() const { return m_modelRes.get(); }

  void Restart(int animation, bool isOnce);  // in place of all others
  void Play(int animation, bool isOnce);     // over them
  bool HasEnded(int animation) const;
  float GetTimeLeft(int animation) const;  // 0 of one that doesn't play
  void Advance(float speed = 1);           // by the time since the last call; the meshes then show this figure's pose

  Matrix GetPlacement(const Vec3& position, float yaw) const;
  int GetMeshCount() const;
  GrannyMeshData GetMesh(int mesh, const platform::WorldPose* pose = nullptr);  // holds until the next call
  void RenderMesh(const GrannyMeshData& mesh, const Matrix& placement, const Matrix& view, const Shading& shading);
  const platform::WorldPose* GetPose() const { return m_pose; }

 private:
  ResRef<C3dGrannyModelRes> m_modelRes;
  std::unique_ptr<GrannyInstance> m_modelInstance;
  std::array<GrannyControl, CGrannyAnimStore::kIndexes> m_controls;
  const platform::WorldPose* m_pose = nullptr;  // the resource's
  bool m_isLying = false;
  std::uint32_t m_lastClock = 0;
  float m_animTime = 0;
  std::vector<GrannyVertex> m_meshVerts;
  std::vector<TLVertex> m_projected;
};
