// Where maps lie on the picture of the world.
#include <algorithm>
#include <cstdlib>
#include <string>

#include "base/trunc_int.h"
#include "data/client_context.h"
#include "data/records.h"
#include "fs/data_file.h"
#include "render/renderer.h"
#include "ui/frame_window.h"

namespace {

constexpr int kMostGroups = 1000;
constexpr float kPictureWidth = 1280, kPictureHeight = 1024;

void Widen(MapPosRect& box, const MapPosRect& rect) {
  if (!box.isValid) {
    box = rect;
    return;
  }
  box.left = std::min(box.left, rect.left);
  box.top = std::min(box.top, rect.top);
  box.right = std::max(box.right, rect.right);
  box.bottom = std::max(box.bottom, rect.bottom);
}

// The table begins with the count of its groups: "3@".
int ReadGroupCount(std::string_view text) {
  const std::size_t end = text.find('@');
  if (end == text.npos) return 0;
  const std::size_t start = text.find_last_of("\r\n#", end) + 1;
  return std::clamp(std::atoi(std::string(text.substr(start, end - start)).c_str()), 0, kMostGroups);
}

}  // namespace

bool CClientContext::LoadMapPosTable() {
  m_mapPosByName.clear();
  m_mapPosGroups.clear();
  m_mapPosGroupBoxes.clear();
  m_mapPosScaled = 0;
  m_mapPosGroupCount = -1;
  CDataFile file;
  if (!file.Open("mapPosTable.txt")) return false;
  m_mapPosGroupCount = ReadGroupCount(file.Text());
  m_mapPosGroups.resize(m_mapPosGroupCount);

  constexpr std::size_t kValues = 5;  // the map's name, left, top, right, bottom
  for (const auto& [groupText, values] : ReadRecords(file.Text(), kValues)) {
    const int group = std::atoi(groupText.c_str());
    if (group < 0 || group >= m_mapPosGroupCount) continue;
    const auto number = [](const std::string& text) { return std::atoi(text.c_str()); };
    const MapPosRect rect{number(values[1]), number(values[2]), number(values[3]), number(values[4]), 1};
    m_mapPosGroups[group][values[0]] = m_mapPosByName[values[0]] = rect;
    Widen(m_mapPosGroupBoxes[group], rect);
  }
  return true;
}

int CClientContext::ScaleMapPositions() {
  for (auto& group : m_mapPosGroups)
    for (auto& [name, rect] : group) ScaleMapRect(rect);
  for (auto& [group, box] : m_mapPosGroupBoxes) ScaleMapRect(box);
  return 1;
}

void CClientContext::ScaleMapRect(MapPosRect& rect) {
  const CRenderer& screen = *CRenderer::GetInstance();
  const float xScale = static_cast<float>(screen.m_width) / kPictureWidth;
  const float yScale = static_cast<float>(screen.m_height - UIFrameWnd::kTitleBarHeight) / kPictureHeight;
  const auto scale = [](int value, float factor) { return TruncInt(static_cast<float>(value) * factor + 0.5f); };
  rect.left = scale(rect.left, xScale);
  rect.right = scale(rect.right, xScale);
  rect.top = scale(rect.top, yScale) + UIFrameWnd::kTitleBarHeight;
  rect.bottom = scale(rect.bottom, yScale) + UIFrameWnd::kTitleBarHeight;
}
