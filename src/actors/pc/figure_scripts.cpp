#include "actors/pc/figure_scripts.h"

#include "data/client_context.h"

namespace {

// Jobs and robes travel as 16 bits.
std::uint64_t PackFrameKey(int robe, int job, int action, int motion) {
  std::uint64_t key = 0;
  for (const int part : {robe, job, action, motion}) key = key << 16 | static_cast<std::uint16_t>(part);
  return key;
}

}  // namespace

std::shared_ptr<FigureScripts> FigureScripts::Share() {
  static std::weak_ptr<FigureScripts> shared;
  if (auto scripts = shared.lock()) return scripts;
  auto scripts = std::make_shared<FigureScripts>();
  shared = scripts;
  return scripts;
}

const FigureScripts::Seat& FigureScripts::GetSeat(int job, int action, int motion) {
  const auto [place, isNew] = m_seats.try_emplace(PackFrameKey(0, job, action, motion));
  Seat& seat = place->second;
  CLuaHost* host = CClientContext::GetInstance().m_luaHost;
  if (!isNew || !host) return seat;
  host->CallFunc("GetBodySprEditInfo", "ddd>dd", job, action, motion, &seat.bodyOffset.x, &seat.bodyOffset.y);
  host->CallFunc("GetHeadSprEditInfo", "ddd>dd", job, action, motion, &seat.headOffset.x, &seat.headOffset.y);
  float depth = 0;
  if (host->CallFunc("GetBodyOow", "ddd>l", job, action, motion, &depth)) seat.bodyDepth = depth;
  if (host->CallFunc("GetHeadOow", "ddd>l", job, action, motion, &depth)) seat.headDepth = depth;
  return seat;
}

bool FigureScripts::IsRobeOnTop(int robe, int sex, int job, int action, int motion) {
  const auto [place, isNew] = m_robesOnTop.try_emplace(PackFrameKey(robe, job, action * 2 + sex, motion), true);
  bool& isOnTop = place->second;
  CLuaHost* host = CClientContext::GetInstance().m_luaHost;
  if (isNew && host) host->CallFunc("DrawOnTop", "ddddd>b", robe, sex, job, action, motion, &isOnTop);
  return isOnTop;
}

const SpriteFiles& FigureScripts::GetOrcFace() {
  if (!m_orcFace) m_orcFace = SpriteFiles::Load("이팩트\\orcface");
  return *m_orcFace;
}
