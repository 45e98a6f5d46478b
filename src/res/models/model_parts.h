#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/byte_reader.h"
#include "res/models/model_res.h"

// What the two kinds of model files have in common.

Vec3 ReadVec3(ByteReader& file);
ModelFace ReadModelFace(ByteReader& file, bool hasSmoothGroup);
// Drops faces whose corners the mesh doesn't have.
void DropBadFaces(std::vector<ModelFace>& faces, std::size_t vertexCount, std::size_t texVertexCount);

// The light that a corner with this normal shows. Colours have channels from 0 to 1.
std::uint32_t LightCorner(const Vec3& normal, const TexVertex& corner, const Vec3& lightDir, const Vec3& diffuse,
                          const Vec3& ambient, int alpha);

std::vector<std::string> ReadTextureNames(ByteReader& file);
// A node's textures, by number; takes a use reference of each.
std::vector<CTexture*> ReadNodeTextures(ByteReader& file, const std::vector<std::string>& names);
void ReleaseTextures(std::vector<CTexture*>& textures);

template <class Node>
Node* FindNodeByName(const std::vector<std::unique_ptr<Node>>& nodes, std::string_view name) {
  const auto node = std::ranges::find_if(nodes, [&](const auto& candidate) { return candidate->name == name; });
  return node == nodes.end() ? nullptr : node->get();
}

// Hangs each node below the first one that bears its parent's name. A damaged file must not make a ring.
template <class Node>
void LinkNodes(const std::vector<std::unique_ptr<Node>>& nodes) {
  for (const auto& node : nodes) {
    Node* parent = node->parentName.empty() ? nullptr : FindNodeByName(nodes, node->parentName);
    const Node* ancestor = parent;
    while (ancestor && ancestor != node.get()) ancestor = ancestor->parent;
    if (!parent || ancestor) continue;
    node->parent = parent;
    parent->children.push_back(node.get());
  }
}
