#pragma once

#include <string>
#include <vector>

#include "res/models/model_res.h"

// A part of a model that moves as one.
struct SampleNode {
  std::string name, parent;
  std::vector<int> textures;  // by number in the model's list
  Matrix offset;
  Vec3 position, axis{0, 1, 0}, scale{1, 1, 1};
  float angle = 0;
  std::vector<Vec3> vertices;
  std::vector<TexVertex> texVertices;
  std::vector<ModelFace> faces;
  std::vector<RotKey> rotKeys;
  std::vector<PosKey> posKeys;
};

struct SampleModel {
  int animLength = 0;
  int shadeType = 2;
  int alpha = 255;
  std::vector<std::string> textures;
  std::vector<SampleNode> nodes;  // the first is the main one
  std::vector<VolumeBoxRecord> boxes;
};

// Versions 1.1 to 1.5.
Bytes WriteModel(const SampleModel& model, int minor = 5);

// A node of an animated model: all vertices for each frame.
struct SampleAnimNode {
  std::string name, parent;
  std::vector<int> textures;
  std::vector<std::vector<Vec3>> vertices;          // by frame
  std::vector<std::vector<TexVertex>> texVertices;  // by frame, or one set for all
  std::vector<ModelFace> faces;
};

struct SampleAnimModel {
  int shadeType = 2, frameCount = 1, alpha = 255;
  std::vector<std::string> textures;
  std::vector<SampleAnimNode> nodes;
};

// Any version 1.N: 1.2 has more in its header than 1.1, and 1.3 alone has the alpha.
Bytes WriteAnimModel(const SampleAnimModel& model, int minor = 3);
