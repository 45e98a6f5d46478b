#include <tiny_gltf.h>

#include <algorithm>
#include <cstring>
#include <limits>
#include <stdexcept>

#include "platform/models/gltf_numbers.h"
#include "platform/models/skeletal.h"

namespace platform {
namespace {

Vec3 ToVec3(const double* v) { return {static_cast<float>(v[0]), static_cast<float>(v[1]), static_cast<float>(v[2])}; }

Matrix ToMatrix(const double* v) {
  Matrix matrix;
  for (int row = 0; row < 4; ++row) {
    for (int column = 0; column < 3; ++column) matrix.m[row][column] = static_cast<float>(v[row * 4 + column]);
  }
  return matrix;
}

// Takes a matrix apart.
BonePlace ToPlace(const Matrix& matrix) {
  const auto& m = matrix.m;
  const Vec3 x{m[0][0], m[0][1], m[0][2]}, y{m[1][0], m[1][1], m[1][2]}, z{m[2][0], m[2][1], m[2][2]};
  Vec3 across;
  across.Cross(x, y);
  BonePlace place;
  place.position = {m[3][0], m[3][1], m[3][2]};
  place.scale = {x.Length(), y.Length(), across.Dot(z) < 0 ? -z.Length() : z.Length()};
  if (across.Dot(z) == 0) return place;
  Matrix turned;
  turned.MakeFromRows({}, z * (1 / place.scale.z), y * (1 / place.scale.y), x * (1 / place.scale.x));
  Quat back;
  QuatFromMatrix(back, turned);
  place.rotation = {back.w, -back.x, -back.y, -back.z};
  return place;
}

BonePlace PlaceOf(const tinygltf::Node& node) {
  if (node.matrix.size() == 16) return ToPlace(ToMatrix(node.matrix.data()));
  BonePlace place;
  if (node.translation.size() == 3) place.position = ToVec3(node.translation.data());
  if (node.scale.size() == 3) place.scale = ToVec3(node.scale.data());
  if (node.rotation.size() == 4) {
    const Vec3 v = ToVec3(node.rotation.data());
    place.rotation = {static_cast<float>(node.rotation[3]), v.x, v.y, v.z};
  }
  return place;
}

// Meshes that come without normals get smooth ones.
void MakeNormals(SkeletalMesh& mesh) {
  for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
    SkeletalVertex* corners[3];
    for (int k = 0; k < 3; ++k) corners[k] = &mesh.vertices[mesh.indices[i + k]];
    Vec3 normal;
    normal.Cross(corners[1]->position - corners[0]->position, corners[2]->position - corners[0]->position);
    for (SkeletalVertex* corner : corners) corner->normal = corner->normal + normal;
  }
  for (SkeletalVertex& vertex : mesh.vertices) {
    if (vertex.normal.Length() > 0) vertex.normal.Normalize();
  }
}

// Turns one parsed file into a model. The parser checks no index: all of them go through At.
class Reader {
 public:
  explicit Reader(const tinygltf::Model& file) : file_(file), places_(file.nodes.size(), -1) {}

  std::shared_ptr<SkeletalModel> Read() {
    for (const tinygltf::Image& image : file_.images) ReadImage(image);
    ReadNodes();
    for (std::size_t i = 0; i < file_.nodes.size(); ++i) {
      if (places_[i] >= 0 && file_.nodes[i].mesh >= 0) ReadMesh(file_.nodes[i], places_[i]);
    }
    for (const tinygltf::Animation& animation : file_.animations) ReadAnimation(animation);
    return model_;
  }

 private:
  void ReadImage(const tinygltf::Image& image) {
    SkeletalTexture& texture = model_->textures.emplace_back();
    texture.name = image.name.empty() ? image.uri : image.name;
    const std::size_t size = static_cast<std::size_t>(std::max(image.width, 0)) * std::max(image.height, 0);
    if (size == 0 || image.component != 4 || image.bits != 8 || image.image.size() < size * 4) return;
    texture.width = image.width;
    texture.height = image.height;
    texture.pixels.reserve(size);
    for (const std::uint8_t* rgba = image.image.data(); texture.pixels.size() < size; rgba += 4) {
      texture.pixels.push_back(std::uint32_t{rgba[3]} << 24 | rgba[0] << 16 | rgba[1] << 8 | rgba[2]);
      texture.hasAlpha |= rgba[3] != 255;
    }
  }

  // Every node is a bone.
  void ReadNodes() {
    struct Found {
      int node, parent;
    };
    std::vector<Found> found;
    const auto& scene = At(file_.scenes, std::max(file_.defaultScene, 0), "scene");
    for (const int root : scene.nodes) found.push_back({root, -1});
    for (std::size_t i = 0; i < found.size(); ++i) {
      const auto [index, parent] = found[i];
      const tinygltf::Node& node = At(file_.nodes, index, "node");
      if (places_[index] >= 0) Refuse(NameOf(index) + " hangs on two others");
      places_[index] = static_cast<int>(i);
      model_->bones.push_back({NameOf(index), parent, PlaceOf(node)});
      for (const int child : node.children) found.push_back({child, static_cast<int>(i)});
    }
  }

  std::string NameOf(int node) const {
    const std::string& name = file_.nodes[node].name;
    return name.empty() ? "node" + std::to_string(node) : name;
  }

  void ReadMesh(const tinygltf::Node& node, int place) {
    const tinygltf::Mesh& source = At(file_.meshes, node.mesh, "mesh");
    for (const tinygltf::Primitive& part : source.primitives) {
      if (part.mode != TINYGLTF_MODE_TRIANGLES && part.mode != -1) continue;
      SkeletalMesh& mesh = model_->meshes.emplace_back();
      mesh.name = source.name.empty() ? node.name : source.name;
      if (node.skin < 0) {
        mesh.bones = {place};
      } else {
        ReadSkin(At(file_.skins, node.skin, "skin"), mesh);
      }
      int uvSet = 0;
      if (part.material >= 0) {
        const tinygltf::TextureInfo& color =
            At(file_.materials, part.material, "material").pbrMetallicRoughness.baseColorTexture;
        uvSet = color.texCoord;
        if (color.index >= 0) {
          mesh.texture = At(file_.textures, color.index, "texture").source;
          At(file_.images, mesh.texture, "image");
        }
      }
      ReadVertices(part, "TEXCOORD_" + std::to_string(uvSet), mesh);
    }
  }

  void ReadSkin(const tinygltf::Skin& skin, SkeletalMesh& mesh) {
    for (const int joint : skin.joints) {
      mesh.bones.push_back(At(places_, joint, "node"));
      if (mesh.bones.back() < 0) Refuse(NameOf(joint) + " is no part of the scene");
    }
    mesh.inverseBinds.resize(mesh.bones.size());
    if (skin.inverseBindMatrices < 0) return;
    const std::vector<double> numbers = ReadNumbers(file_, skin.inverseBindMatrices, 16);
    if (numbers.size() < mesh.bones.size() * 16) Refuse("a skin has too few matrices");
    for (std::size_t i = 0; i < mesh.bones.size(); ++i) mesh.inverseBinds[i] = ToMatrix(&numbers[i * 16]);
  }

  // Parts of a mesh often share one great list of vertices: each takes those it uses.
  void ReadVertices(const tinygltf::Primitive& part, const std::string& uvName, SkeletalMesh& mesh) {
    const std::vector<double> positions = ReadAttribute(part, "POSITION", 3, 0);
    const std::size_t count = positions.size() / 3;
    const std::vector<double> normals = ReadAttribute(part, "NORMAL", 3, count);
    const std::vector<double> uvs = ReadAttribute(part, uvName, 2, count);
    const std::vector<double> joints = ReadAttribute(part, "JOINTS_0", 4, count);
    const std::vector<double> weights = ReadAttribute(part, "WEIGHTS_0", 4, count);
    const bool isSkinned = !mesh.inverseBinds.empty();
    if (count == 0 || (isSkinned && (joints.empty() || weights.empty()))) Refuse("a mesh lacks vertices or weights");

    std::vector<double> corners;
    if (part.indices >= 0) {
      corners = ReadNumbers(file_, part.indices, 1);
    } else {
      for (std::size_t i = 0; i < count; ++i) corners.push_back(static_cast<double>(i));
    }
    corners.resize(corners.size() / 3 * 3);
    std::vector<int> taken(count, -1);
    for (const double corner : corners) {
      if (!(corner >= 0 && corner < static_cast<double>(count))) Refuse("a triangle has no such corner");
      const auto i = static_cast<std::size_t>(corner);
      if (taken[i] < 0) {
        taken[i] = static_cast<int>(mesh.vertices.size());
        if (taken[i] > 0xFFFF) Refuse("a mesh has more than 65536 vertices");
        SkeletalVertex& vertex = mesh.vertices.emplace_back();
        vertex.position = ToVec3(&positions[i * 3]);
        if (!normals.empty()) vertex.normal = ToVec3(&normals[i * 3]);
        if (!uvs.empty()) {
          vertex.u = static_cast<float>(uvs[i * 2]);
          vertex.v = static_cast<float>(uvs[i * 2 + 1]);
        }
        if (isSkinned) mesh.weights.push_back(ReadWeights(&joints[i * 4], &weights[i * 4], mesh.bones.size()));
      }
      mesh.indices.push_back(static_cast<std::uint16_t>(taken[i]));
    }
    if (normals.empty()) MakeNormals(mesh);
  }

  static SkeletalMesh::Weights ReadWeights(const double* joints, const double* weights, std::size_t bones) {
    const double sum = weights[0] + weights[1] + weights[2] + weights[3];
    SkeletalMesh::Weights result;
    for (int k = 0; k < 4; ++k) {
      if (weights[k] == 0) continue;
      if (!(joints[k] >= 0 && joints[k] < static_cast<double>(bones))) Refuse("a vertex hangs on no bone");
      result.bone[k] = static_cast<std::uint16_t>(joints[k]);
      result.weight[k] = static_cast<float>(weights[k] / sum);
    }
    if (sum == 0) result.weight[0] = 1;
    return result;
  }

  // Empty when the mesh has no such attribute. A count of 0 takes what there is.
  std::vector<double> ReadAttribute(const tinygltf::Primitive& part, const std::string& name, int width,
                                    std::size_t count) const {
    const auto found = part.attributes.find(name);
    if (found == part.attributes.end()) return {};
    std::vector<double> numbers = ReadNumbers(file_, found->second, width);
    if (count > 0 && numbers.size() != count * width) Refuse(name + " is not as long as the mesh");
    return numbers;
  }

  void ReadAnimation(const tinygltf::Animation& source) {
    const auto animation = std::make_shared<SkeletalAnimation>();
    animation->name = source.name;
    for (const tinygltf::AnimationChannel& channel : source.channels) {
      using Target = SkeletalAnimation::Target;
      using Blend = SkeletalAnimation::Blend;
      const std::string& path = channel.target_path;
      if (channel.target_node < 0 || (path != "translation" && path != "rotation" && path != "scale")) continue;
      At(file_.nodes, channel.target_node, "node");
      const tinygltf::AnimationSampler& sampler = At(source.samplers, channel.sampler, "sampler");

      SkeletalAnimation::Track& track = animation->tracks.emplace_back();
      track.bone = NameOf(channel.target_node);
      track.target = path == "rotation" ? Target::Rotation : path == "scale" ? Target::Scale : Target::Position;
      track.blend = sampler.interpolation == "STEP"          ? Blend::Step
                    : sampler.interpolation == "CUBICSPLINE" ? Blend::Cubic
                                                             : Blend::Linear;
      const std::vector<double> times = ReadNumbers(file_, sampler.input, 1);
      const int width = track.target == Target::Rotation ? 4 : 3;
      const std::vector<double> values = ReadNumbers(file_, sampler.output, width);
      if (values.size() != times.size() * width * (track.blend == Blend::Cubic ? 3 : 1)) {
        Refuse("a track of \"" + source.name + "\" has not as many values as times");
      }
      track.times.assign(times.begin(), times.end());
      track.values.assign(values.begin(), values.end());
      animation->duration = std::max(animation->duration, track.times.back());
    }
    model_->animations.push_back(animation);
  }

  const tinygltf::Model& file_;
  std::vector<int> places_;  // of the nodes among the bones; -1: not in the scene
  std::shared_ptr<SkeletalModel> model_ = std::make_shared<SkeletalModel>();
};

// A model brings everything with it: what it names outside is refused. Later parsers ask for a file's size too, and
// take no callbacks at all where one is missing.
template <class Callbacks>
Callbacks RefuseFiles() {
  Callbacks files{};
  files.FileExists = [](const std::string&, void*) { return false; };
  files.ExpandFilePath = [](const std::string&, void*) { return std::string(); };
  files.ReadWholeFile = [](std::vector<unsigned char>*, std::string*, const std::string&, void*) { return false; };
  files.WriteWholeFile = [](std::string*, const std::string&, const std::vector<unsigned char>&, void*) {
    return false;
  };
  if constexpr (requires { files.GetFileSizeInBytes; }) {
    files.GetFileSizeInBytes = [](std::size_t*, std::string*, const std::string&, void*) { return false; };
  }
  return files;
}

// The parser descends once for each bracket of the text.
void CheckDepth(ByteSpan file) {
  constexpr int kDeepest = 100;
  ByteReader in(file);
  in.Seek(12);
  const std::uint32_t length = in.U32();
  in.Skip(4);
  const ByteSpan text = in.Span(length);
  int depth = 0;
  bool isQuoted = false;
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] == '\\') {
      ++i;
    } else if (text[i] == '"') {
      isQuoted = !isQuoted;
    } else if (!isQuoted) {
      depth += (text[i] == '[' || text[i] == '{') - (text[i] == ']' || text[i] == '}');
      if (depth > kDeepest) Refuse("the text is nested too deeply");
    }
  }
}

// The parser hands over images of buffers without looking where they lie: those wait for DecodeBufferImages.
bool DecodeTextImage(tinygltf::Image* image, int index, std::string* error, std::string* warning, int width, int height,
                     const unsigned char* bytes, int size, void*) {
  return image->bufferView != -1 ||
         tinygltf::LoadImageData(image, index, error, warning, width, height, bytes, size, nullptr);
}

void DecodeBufferImages(tinygltf::Model& file) {
  for (tinygltf::Image& image : file.images) {
    if (image.bufferView == -1) continue;
    const tinygltf::BufferView& view = At(file.bufferViews, image.bufferView, "buffer view");
    ByteReader buffer(At(file.buffers, view.buffer, "buffer").data);
    buffer.Seek(view.byteOffset);
    const ByteSpan bytes = buffer.Span(view.byteLength);
    if (bytes.empty()) Refuse("an image lies outside its buffer");
    std::string error;
    if (!tinygltf::LoadImageData(&image, static_cast<int>(&image - file.images.data()), &error, nullptr, 0, 0,
                                 bytes.data(), static_cast<int>(bytes.size()), nullptr)) {
      Refuse(error);
    }
  }
}

}  // namespace

bool IsSkeletalModel(ByteSpan file) { return file.size() >= 4 && std::memcmp(file.data(), "glTF", 4) == 0; }

std::shared_ptr<SkeletalModel> ReadSkeletalModel(ByteSpan file, std::string& error) {
  try {
    CheckDepth(file);
    tinygltf::TinyGLTF parser;
    parser.SetImageLoader(DecodeTextImage, nullptr);
    parser.SetFsCallbacks(RefuseFiles<tinygltf::FsCallbacks>());
    tinygltf::Model model;
    std::string warnings;
    if (!parser.LoadBinaryFromMemory(&model, &error, &warnings, file.data(), static_cast<unsigned>(file.size()))) {
      return nullptr;
    }
    DecodeBufferImages(model);
    return Reader(model).Read();
  } catch (const std::exception& exception) {
    error = exception.what();
    return nullptr;
  }
}

}  // namespace platform
