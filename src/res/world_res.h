#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/math3d.h"
#include "res/resource.h"

struct RswModel {
  std::string name, modelFile, nodeName;
  Vec3 position, rotation, scale{1, 1, 1};
  int animType = 0, blockType = 0;
  float animSpeed = 1;
};

struct RswSound {
  std::string name, waveFile;
  Vec3 position;
  float volume = 0;
  int width = 0, height = 0;
  float range = 0;
  float cycle = 0;  // seconds between repeats
};

struct RswEffect {
  std::string name;
  Vec3 position;
  int effectId = 0;
  float interval = 0;
  float param[4] = {};
};

// A node of the quadtree that some world files carry: 1365 nodes, each followed by its four children.
struct RswTreeNode {
  static constexpr int kCount = 1365;
  Vec3 max, min, half, center;
};

class C3dWorldRes : public CRes {
 public:
  std::unique_ptr<CRes> Clone() const override { return std::make_unique<C3dWorldRes>(); }
  bool Load(const std::string& fullName) override;
  void Reset() override;

  std::string m_groundFile, m_attrFile, m_sourceFile;
  std::uint8_t m_major = 0, m_minor = 0;
  float m_waterLevel = 0;
  int m_waterType = 0;
  float m_waveHeight = 0, m_waveSpeed = 0, m_wavePitch = 0;
  int m_waterAnimSpeed = 0;
  int m_lightLongitude = 0, m_lightLatitude = 0;  // degrees
  Vec3 m_diffuse, m_ambient, m_lightDir;
  int m_groundBounds[4] = {};
  std::vector<RswModel> m_models;
  std::vector<RswSound> m_sounds;
  std::vector<RswEffect> m_effects;
  std::vector<RswTreeNode> m_quadTree;  // empty unless the file has one
};
