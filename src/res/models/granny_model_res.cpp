#include "res/models/granny_model_res.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "base/code_page.h"
#include "base/errors.h"
#include "base/log.h"
#include "fs/data_file.h"
#include "render/renderer.h"
#include "render/texture_mgr.h"

using platform::SkeletalMesh;
using platform::SkeletalModel;

namespace {

constexpr int kManyTriangles = 10000;
constexpr std::string_view kHairPivot = "hair_pivot";

// "creature_12.gr2" is of type 12. False when the name tells none.
bool ReadModelType(std::string_view path, int& type) {
  const std::size_t mark = path.find('_');
  if (mark == path.npos) return false;
  const std::string_view digits = path.substr(mark + 1, 4);
  type = 0;
  std::from_chars(digits.data(), digits.data() + digits.size(), type);
  return true;
}

bool IsWithin(float place, int size) { return std::trunc(place) >= 0 && std::trunc(place) <= static_cast<float>(size); }

}  // namespace

std::shared_ptr<SkeletalModel> ReadGrannyFile(const CDataFile& file) {
  const std::string name = ToUtf8(file.GetPath(), platform::kNameCodePage);
  if (!platform::IsSkeletalModel(file.Data())) {
    LogOnce(name + ": this model is in a closed format; convert it to binary glTF and keep its name");
    return nullptr;
  }
  std::string error;
  std::shared_ptr<SkeletalModel> model = platform::ReadSkeletalModel(file.Data(), error);
  if (!model) LogOnce(name + ": " + error);
  return model;
}

C3dGrannyModelRes::C3dGrannyModelRes() = default;

C3dGrannyModelRes::~C3dGrannyModelRes() = default;

bool C3dGrannyModelRes::Load(const std::string& path) {
  Free();
  if (!ReadModelType(path, m_modelType)) return false;
  CDataFile file;
  if (!file.Open(path)) {
    ShowErrorMessage("Cannot find File : ", path);
    return false;
  }
  const std::shared_ptr<SkeletalModel> model = ReadGrannyFile(file);
  if (!model) {
    if (platform::IsSkeletalModel(file.Data()))
      ShowErrorMessage("Unable to load file .gr2 (C3dGrannyModelRes :: Load)");
    return false;
  }
  if (model->bones.empty()) {
    ShowErrorMessage("Unable to access file data .gr2");
    return false;
  }
  LoadTextures(*model);
  m_model = model;
  for (const SkeletalMesh& mesh : m_model->meshes) {
    m_meshes.push_back({&mesh, mesh.bones, mesh.texture < 0 ? nullptr : m_textures[mesh.texture].get()});
    if (mesh.indices.size() / 3 > kManyTriangles) ShowErrorMessage("too many vertex granny model!");
  }
  Instantiate()->BuildWorldPose(m_pose);
  m_scaledValue = 1920;
  m_center = {};
  m_pickWidth = m_pickHeight = 10;
  return true;
}

// A texture may be larger than its picture: the meshes' coordinates follow.
void C3dGrannyModelRes::LoadTextures(SkeletalModel& model) {
  for (platform::SkeletalTexture& source : model.textures) {
    std::unique_ptr<CTexture>& texture = m_textures.emplace_back();
    if (source.pixels.empty()) {
      ShowErrorMessage("This sample only works with single-image : ColorMapTextureType textures");
      continue;
    }
    texture = CTextureMgr::GetInstance().CreateTextureFromImage(source.width, source.height, source.pixels.data(),
                                                                source.hasAlpha ? kArgb4444 : kArgb1555, false);
    source.pixels = {};
  }
  for (SkeletalMesh& mesh : model.meshes) {
    const CTexture* texture = mesh.texture < 0 ? nullptr : m_textures[mesh.texture].get();
    if (!texture || texture->m_width <= 0 || texture->m_height <= 0) continue;
    const float u = static_cast<float>(texture->m_imageWidth) / static_cast<float>(texture->m_width);
    const float v = static_cast<float>(texture->m_imageHeight) / static_cast<float>(texture->m_height);
    for (GrannyVertex& vertex : mesh.vertices) {
      vertex.u *= u;
      vertex.v *= v;
    }
  }
}

void C3dGrannyModelRes::Free() {
  m_meshes.clear();
  m_textures.clear();
  m_model.reset();
  m_pose.clear();
}

std::unique_ptr<GrannyInstance> C3dGrannyModelRes::Instantiate() const {
  return m_model ? std::make_unique<GrannyInstance>(m_model) : nullptr;
}

const platform::WorldPose* C3dGrannyModelRes::UpdatePose(float seconds, GrannyInstance& instance) {
  if (!m_model) return nullptr;
  instance.SetClock(seconds);
  instance.BuildWorldPose(m_pose);
  instance.FreeCompletedControls();
  return &m_pose;
}

const SkeletalMesh* C3dGrannyModelRes::GetMesh(int mesh) const {
  return mesh >= 0 && mesh < GetMeshCount() ? m_meshes[mesh].mesh : nullptr;
}

GrannyMeshData C3dGrannyModelRes::GetMeshData(int mesh, const platform::WorldPose* pose) {
  if (!pose) pose = &m_pose;
  const SkeletalMesh* source = GetMesh(mesh);
  if (!source) return {};
  const GrannyMeshRecord& record = m_meshes[mesh];
  const bool isPosed = std::all_of(record.bones.begin(), record.bones.end(),
                                   [&](int bone) { return bone >= 0 && bone < static_cast<int>(pose->size()); });
  if (!isPosed) return {};

  GrannyMeshData data{source->vertices, source->indices, record.texture, {}};
  if (source->IsRigid()) {
    data.matrix = (*pose)[record.bones[0]];
    if (m_hairPivot && source->name.find(kHairPivot) != std::string::npos) m_hairPivot->matrix = data.matrix;
    return data;
  }
  if (m_deformBuffer.size() < source->vertices.size()) return {};
  platform::DeformMesh(*source, record.bones, *pose, m_deformBuffer);
  data.vertices = m_deformBuffer.first(source->vertices.size());
  return data;
}

std::span<const GrannyVertex> C3dGrannyModelRes::GetRigidMeshVertices(int mesh) const {
  const SkeletalMesh* source = GetMesh(mesh);
  return source && source->IsRigid() ? source->vertices : std::span<const GrannyVertex>();
}

int C3dGrannyModelRes::GetVertexCount(int mesh) const {
  const SkeletalMesh* source = GetMesh(mesh);
  return source ? static_cast<int>(source->vertices.size()) : 0;
}

int C3dGrannyModelRes::GetTriangleCount(int mesh) const {
  const SkeletalMesh* source = GetMesh(mesh);
  return source ? static_cast<int>(source->indices.size() / 3) : 0;
}

std::span<const platform::SkeletalBone> C3dGrannyModelRes::GetSkeleton() const {
  return m_model ? m_model->bones : std::span<const platform::SkeletalBone>();
}

GrannyControl C3dGrannyModelRes::PlayAnimation(int index, GrannyInstance& instance, const GrannyControl& existing,
                                               int loops) const {
  if (existing) {
    existing->SetActive(true);
    return existing;
  }
  const CGrannyAnimStore::Animation animation = CGrannyAnimStore::GetInstance().GetAnimation(m_modelType, index);
  if (!animation) return nullptr;
  GrannyControl control = instance.Play(animation, 0);
  control->SetLoopCount(loops);
  return control;
}

void C3dGrannyModelRes::FreeControl(GrannyControl& control) {
  if (control) control->SetActive(false);
  control.reset();
}

void C3dGrannyModelRes::RebindMeshes(const C3dGrannyModelRes& other) {
  const auto bones = GetSkeleton(), others = other.GetSkeleton();
  for (GrannyMeshRecord& record : m_meshes) {
    for (std::size_t i = 0; i < record.bones.size(); ++i) {
      const std::string& name = bones[record.mesh->bones[i]].name;
      const auto found =
          std::find_if(others.begin(), others.end(), [&](const auto& bone) { return bone.name == name; });
      record.bones[i] = found == others.end() ? 0 : static_cast<int>(found - others.begin());
    }
  }
}

bool C3dGrannyModelRes::FindHairPivot() {
  const auto found = std::find_if(m_meshes.begin(), m_meshes.end(), [](const GrannyMeshRecord& record) {
    return record.mesh->name.find(kHairPivot) != std::string::npos;
  });
  if (!m_hairPivot || found == m_meshes.end()) return false;
  m_hairPivot->mesh = static_cast<int>(found - m_meshes.begin());
  return true;
}

// What the mouse can hit: as wide as the model, and the less high the more it is seen from above.
bool C3dGrannyModelRes::GetScreenRect(GrannyScreenRect& out, const Matrix& a, const Matrix& b, const Vec3& eye) const {
  const CRenderer* renderer = CRenderer::GetInstance();
  if (!renderer) return false;
  Matrix turn, whole;
  turn.MakeZRotation(3.141592f);
  whole.Multiply(b, a);
  Vec3 center, place;
  center.Transform(m_center, turn);
  place.Transform(center, whole);

  Vec3 toEye = eye - center;
  toEye.Normalize();
  const float steepness = std::min(std::fabs(toEye.y), 1.0f);
  const float height = m_pickHeight - (m_pickHeight - m_pickWidth) * steepness;
  const float halfWidth = CalcSqrt(m_pickWidth * m_pickWidth * 0.5f), halfHeight = CalcSqrt(height * height * 0.5f);
  out.oow = 1 / place.z;
  const float scaleX = renderer->m_projScaleX * out.oow, scaleY = renderer->m_projScaleY * out.oow;
  out.x0 = (place.x - halfWidth) * scaleX + renderer->m_centerX;
  out.y0 = (place.y - halfHeight) * scaleY + renderer->m_centerY;
  out.x1 = (place.x + halfWidth) * scaleX + renderer->m_centerX;
  out.y1 = (place.y + halfHeight) * scaleY + renderer->m_centerY;
  return IsWithin(out.x0, renderer->m_width) || IsWithin(out.x1, renderer->m_width) ||
         IsWithin(out.y0, renderer->m_height) || IsWithin(out.y1, renderer->m_height);
}
