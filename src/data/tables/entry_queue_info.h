#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>

// An instanced battle for which players queue.
struct EntryQueueInfo {
  static constexpr std::size_t kTextSize = 260;  // in files, with the zero byte; longer texts are cut

  int m_id = 0;
  std::string m_name, m_displayName;  // for the server, for the player
  int m_teamSize = 0, m_otherTeamSize = 0;
  std::array<std::uint8_t, 4> m_values{};  // kept with the record, without a meaning here
  std::uint8_t m_levelRule = 0;            // 1: at most the first bound, 2: at least, 3: between both
  int m_levelBound1 = 0, m_levelBound2 = 0;
  std::string m_rewardWin, m_rewardDraw, m_rewardLoss, m_goal, m_imageName;
};

// All battles by id, as the scripts list them.
inline std::map<int, EntryQueueInfo>& GetEntryQueues() {
  static std::map<int, EntryQueueInfo> queues;
  return queues;
}
