#include "sample/formats/skeletal_file.h"

#include <tiny_gltf.h>

#include <algorithm>
#include <sstream>

using platform::SkeletalAnimation;
using platform::SkeletalBone;
using platform::SkeletalMesh;

namespace {

class Writer {
 public:
  explicit Writer(const platform::SkeletalModel& model) : model_(model) {}

  Bytes Write() {
    file_.asset.version = "2.0";
    file_.buffers.emplace_back();
    file_.scenes.emplace_back();
    file_.defaultScene = 0;
    for (const platform::SkeletalTexture& texture : model_.textures) PutTexture(texture);
    for (const SkeletalBone& bone : model_.bones) PutBone(bone);
    for (const SkeletalMesh& mesh : model_.meshes) PutMesh(mesh);
    for (const auto& animation : model_.animations) PutAnimation(*animation);
    std::ostringstream stream;
    tinygltf::TinyGLTF().WriteGltfSceneToStream(&file_, stream, false, true);
    const std::string bytes = stream.str();
    return Bytes(bytes.begin(), bytes.end());
  }

 private:
  template <class Number>
  int PutNumbers(const std::vector<Number>& numbers, int type, int componentType) {
    std::vector<unsigned char>& data = file_.buffers[0].data;
    tinygltf::BufferView view;
    view.buffer = 0;
    view.byteOffset = data.size();
    view.byteLength = numbers.size() * sizeof(Number);
    const auto* bytes = reinterpret_cast<const unsigned char*>(numbers.data());
    data.insert(data.end(), bytes, bytes + view.byteLength);
    data.resize((data.size() + 3) / 4 * 4);
    file_.bufferViews.push_back(view);

    tinygltf::Accessor accessor;
    accessor.bufferView = static_cast<int>(file_.bufferViews.size()) - 1;
    accessor.type = type;
    accessor.componentType = componentType;
    accessor.count = numbers.size() / tinygltf::GetNumComponentsInType(type);
    if (componentType == TINYGLTF_COMPONENT_TYPE_FLOAT && tinygltf::GetNumComponentsInType(type) <= 3) {
      const int width = tinygltf::GetNumComponentsInType(type);
      for (int i = 0; i < width; ++i) {
        accessor.minValues.push_back(numbers[i]);
        accessor.maxValues.push_back(numbers[i]);
      }
      for (std::size_t i = 0; i < numbers.size(); ++i) {
        accessor.minValues[i % width] = std::min<double>(accessor.minValues[i % width], numbers[i]);
        accessor.maxValues[i % width] = std::max<double>(accessor.maxValues[i % width], numbers[i]);
      }
    }
    file_.accessors.push_back(accessor);
    return static_cast<int>(file_.accessors.size()) - 1;
  }
  int PutFloats(const std::vector<float>& numbers, int type) {
    return PutNumbers(numbers, type, TINYGLTF_COMPONENT_TYPE_FLOAT);
  }

  void PutTexture(const platform::SkeletalTexture& source) {
    tinygltf::Image image;
    image.name = source.name;
    image.mimeType = "image/png";
    image.width = source.width;
    image.height = source.height;
    image.component = 4;
    image.bits = 8;
    image.pixel_type = TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE;
    for (const std::uint32_t pixel : source.pixels) {
      for (const int shift : {16, 8, 0, 24}) image.image.push_back(static_cast<unsigned char>(pixel >> shift));
    }
    file_.images.push_back(image);
    tinygltf::Texture texture;
    texture.source = static_cast<int>(file_.images.size()) - 1;
    file_.textures.push_back(texture);
    tinygltf::Material material;
    material.pbrMetallicRoughness.baseColorTexture.index = static_cast<int>(file_.textures.size()) - 1;
    file_.materials.push_back(material);
  }

  int PutNode(const tinygltf::Node& node, int parent) {
    const int index = static_cast<int>(file_.nodes.size());
    file_.nodes.push_back(node);
    (parent < 0 ? file_.scenes[0].nodes : file_.nodes[parent].children).push_back(index);
    return index;
  }

  void PutBone(const SkeletalBone& bone) {
    tinygltf::Node node;
    node.name = bone.name;
    const auto& [position, rotation, scale] = bone.rest;
    node.translation = {position.x, position.y, position.z};
    node.rotation = {rotation.x, rotation.y, rotation.z, rotation.w};
    node.scale = {scale.x, scale.y, scale.z};
    PutNode(node, bone.parent);
  }

  void PutMesh(const SkeletalMesh& source) {
    std::vector<float> positions, normals, uvs, weights;
    std::vector<std::uint16_t> joints;
    for (const platform::SkeletalVertex& vertex : source.vertices) {
      positions.insert(positions.end(), {vertex.position.x, vertex.position.y, vertex.position.z});
      normals.insert(normals.end(), {vertex.normal.x, vertex.normal.y, vertex.normal.z});
      uvs.insert(uvs.end(), {vertex.u, vertex.v});
    }
    for (const SkeletalMesh::Weights& vertex : source.weights) {
      joints.insert(joints.end(), std::begin(vertex.bone), std::end(vertex.bone));
      weights.insert(weights.end(), std::begin(vertex.weight), std::end(vertex.weight));
    }
    tinygltf::Primitive part;
    part.mode = TINYGLTF_MODE_TRIANGLES;
    part.material = source.texture;
    part.indices = PutNumbers(source.indices, TINYGLTF_TYPE_SCALAR, TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT);
    part.attributes["POSITION"] = PutFloats(positions, TINYGLTF_TYPE_VEC3);
    part.attributes["NORMAL"] = PutFloats(normals, TINYGLTF_TYPE_VEC3);
    part.attributes["TEXCOORD_0"] = PutFloats(uvs, TINYGLTF_TYPE_VEC2);
    if (!source.IsRigid()) {
      part.attributes["JOINTS_0"] = PutNumbers(joints, TINYGLTF_TYPE_VEC4, TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT);
      part.attributes["WEIGHTS_0"] = PutFloats(weights, TINYGLTF_TYPE_VEC4);
    }
    tinygltf::Mesh mesh;
    mesh.name = source.name;
    mesh.primitives.push_back(part);
    file_.meshes.push_back(mesh);

    tinygltf::Node node;
    node.name = source.name + " mesh";
    node.mesh = static_cast<int>(file_.meshes.size()) - 1;
    if (!source.IsRigid()) node.skin = PutSkin(source);
    PutNode(node, source.IsRigid() ? source.bones[0] : -1);
  }

  int PutSkin(const SkeletalMesh& mesh) {
    std::vector<float> matrices;
    for (const Matrix& matrix : mesh.inverseBinds) {
      for (int row = 0; row < 4; ++row) {
        matrices.insert(matrices.end(), {matrix.m[row][0], matrix.m[row][1], matrix.m[row][2], row == 3 ? 1.0f : 0.0f});
      }
    }
    tinygltf::Skin skin;
    skin.joints = mesh.bones;
    skin.inverseBindMatrices = PutFloats(matrices, TINYGLTF_TYPE_MAT4);
    file_.skins.push_back(skin);
    return static_cast<int>(file_.skins.size()) - 1;
  }

  void PutAnimation(const SkeletalAnimation& source) {
    constexpr const char* kPaths[] = {"translation", "rotation", "scale"};
    constexpr const char* kBlends[] = {"STEP", "LINEAR", "CUBICSPLINE"};
    tinygltf::Animation animation;
    animation.name = source.name;
    for (const SkeletalAnimation::Track& track : source.tracks) {
      tinygltf::AnimationSampler sampler;
      sampler.input = PutFloats(track.times, TINYGLTF_TYPE_SCALAR);
      sampler.output = PutFloats(
          track.values, track.target == SkeletalAnimation::Target::Rotation ? TINYGLTF_TYPE_VEC4 : TINYGLTF_TYPE_VEC3);
      sampler.interpolation = kBlends[static_cast<int>(track.blend)];
      animation.samplers.push_back(sampler);
      tinygltf::AnimationChannel channel;
      channel.sampler = static_cast<int>(animation.samplers.size()) - 1;
      channel.target_path = kPaths[static_cast<int>(track.target)];
      const auto isBone = [&](const SkeletalBone& bone) { return bone.name == track.bone; };
      channel.target_node =
          static_cast<int>(std::find_if(model_.bones.begin(), model_.bones.end(), isBone) - model_.bones.begin());
      animation.channels.push_back(channel);
    }
    file_.animations.push_back(animation);
  }

  const platform::SkeletalModel& model_;
  tinygltf::Model file_;
};

}  // namespace

Bytes MakeSkeletalFile(const platform::SkeletalModel& model) { return Writer(model).Write(); }
