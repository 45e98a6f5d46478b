#include "base/errors.h"
#include "base/text.h"
#include "fs/data_file.h"
#include "res/models/granny_model_res.h"

namespace {

constexpr const char* kNames[] = {"stand", "move", "attack", "dead", "damage"};
// The job whose model file holds the first animation of each kind of model.
constexpr int kJobs[] = {1288, 722, 1324, 1000, 1000, 1000, 1000, 1286, 1285, 1287};
constexpr int kUnmovedType = 1;  // flags

}  // namespace

CGrannyAnimStore& CGrannyAnimStore::GetInstance() {
  static CGrannyAnimStore store;
  return store;
}

CGrannyAnimStore::Animation CGrannyAnimStore::GetAnimation(int modelType, int index) {
  if (modelType < 0 || modelType >= kTypes || index < 0 || index >= kIndexes) return nullptr;
  const Animation& animation = m_animations[modelType][index];
  if (animation || modelType >= static_cast<int>(std::size(kJobs)) || index >= static_cast<int>(std::size(kNames))) {
    return animation;
  }
  const std::string path = index > 0
                               ? FormatToString("model\\3dmob_bone\\%d_%s.gr2", modelType, kNames[index])
                               : "model\\3dmob\\" + (s_getJobName ? s_getJobName(kJobs[modelType]) : std::string());
  if (modelType != kUnmovedType && FileExists(path)) Load(path, modelType, index);
  return animation;
}

bool CGrannyAnimStore::Load(std::string_view path, int modelType, int index) {
  CDataFile file;
  if (modelType < 0 || modelType >= kTypes || index < 0 || index >= kIndexes || !file.Open(path)) return false;
  const std::shared_ptr<platform::SkeletalModel> model = ReadGrannyFile(file);
  if (!model) return false;
  if (model->bones.empty()) {
    ShowErrorMessage("Unable to access file data .gr2");
    return false;
  }
  if (model->animations.empty()) return true;
  if (model->animations.size() > 1) {
    ShowErrorMessage("This sample only supports single-animation files");
    return false;
  }
  m_animations[modelType][index] = model->animations.front();
  return true;
}

void CGrannyAnimStore::Clear() { m_animations = {}; }
