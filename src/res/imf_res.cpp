#include "res/imf_res.h"

#include <algorithm>

#include "base/code_page.h"
#include "base/log.h"
#include "base/text.h"
#include "fs/data_file.h"

bool CImfRes::Load(const std::string& fullName) {
  constexpr float kOldestVersion = 1.01f;
  constexpr std::size_t kFrameBytes = 12;
  CDataFile file;
  if (!file.Open(fullName)) return false;
  ByteReader reader = file.Reader();
  if (!(reader.F32() >= kOldestVersion)) {
    LogLine(ToUtf8(FormatToString("%s 읽기 실패! 이전 버전의 포맷임. 새 버전으로 다시 저장한 후 부를것.", fullName),
                   platform::kNameCodePage));
    return false;
  }
  reader.Skip(4);
  const std::int64_t layerCount = std::int64_t{reader.I32()} + 1;
  if (layerCount < 0 || layerCount > kMaxLayers) return false;
  m_layers.resize(layerCount);
  for (auto& layer : m_layers) {
    const std::size_t actionCount = reader.Count(reader.I32(), 4);
    if (actionCount > kMaxActions) return false;
    layer.resize(actionCount);
    for (auto& action : layer) {
      action.resize(reader.Count(reader.I32(), kFrameBytes));
      for (Frame& frame : action) {
        frame.position = reader.I32();
        frame.x = reader.I32();
        frame.y = reader.I32();
      }
    }
  }
  return reader.Ok();
}

const CImfRes::Frame* CImfRes::FindFrame(int layer, int action, int frame) const {
  return frame >= 0 && frame < GetFrameCount(layer, action) ? &m_layers[layer][action][frame] : nullptr;
}

int CImfRes::GetActionCount(int layer) const {
  return layer >= 0 && layer < GetLayerCount() ? static_cast<int>(m_layers[layer].size()) : 0;
}

int CImfRes::GetFrameCount(int layer, int action) const {
  return action >= 0 && action < GetActionCount(layer) ? static_cast<int>(m_layers[layer][action].size()) : 0;
}

int CImfRes::GetMaxFrameCount(int layer) const {
  int most = 0;
  for (int action = 0; action < GetActionCount(layer); ++action) most = std::max(most, GetFrameCount(layer, action));
  return most;
}

int CImfRes::GetLayerAt(int position, int action, int frame) const {
  // There are as many places as layers, so the layer of that number must know the frame.
  if (!FindFrame(position, action, frame)) return -1;
  for (int layer = 0; layer < GetLayerCount(); ++layer) {
    const Frame* found = FindFrame(layer, action, frame);
    if (found && found->position == position) return layer;
  }
  return -1;
}

int CImfRes::GetPosition(int layer, int action, int frame) const {
  const Frame* found = FindFrame(layer, action, frame);
  return found ? found->position : 0;
}

Point CImfRes::GetOffset(int layer, int action, int frame) const {
  const Frame* found = FindFrame(layer, action, frame);
  return found ? Point{found->x, found->y} : Point{};
}

int CImfRes::DebugSum() const {
  int sum = 0;
  for (const auto& layer : m_layers) {
    for (const auto& action : layer) {
      for (const Frame& frame : action) sum += frame.position ^ frame.x ^ frame.y;
    }
  }
  return sum;
}
